// Seconds: 400
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "common/numbers/ScientificNotation.h"
#include "ecs/components/MetaFeatures.h"
#include "farm/glade/rules/GladePrizes.h"
#include "farm/glade/scene/GladeCheats.h"
#include "farm/glade/states/RootGladeStateImplementation.h"
#include "localservices/Users.h"
#include "map/data/MapLevelData.h"
#include "tests/Goods.h"
#include "tests/SurePlayer.h"

using namespace Features::GoldenGlade;

namespace {

struct GladePlayer : SurePlayer {
  /// Has finished the crops before this one.
  explicit GladePlayer(int crop, std::vector<LocalServices::Fault> faults = {}, bool hasPass = false)
      : SurePlayer(LocalServices::Options{.Level = GetLevelNumber(PlayerData(), CropLevelIndex(crop, 0)).Number(),
                                          .Flags = {{"GoldenGladeFeature", true}, {"FarmerPass", hasPass}}}) {
    Services.Faults.assign(faults.begin(), faults.end());
    WaitForMap();
    Player().Credits = 1'000'000;
    PlayUntil("the badge", [this] { return Shows("GladeLobbyBadge"); });
    Play(1);
  }

  /// The game with what the folder holds.
  explicit GladePlayer(const TestFolder& folder)
      : SurePlayer(folder.Path, {.Level = 12, .Flags = {{"GoldenGladeFeature", true}}}) {
    WaitForMap();
    PlayUntil("the badge", [this] { return Shows("GladeLobbyBadge"); });
    Play(1);
  }

  bool IsInGlade() const {
    auto idle = FindRunning<CoreGladeState>(*RootController::Instance());
    return idle && idle->CurrentState() == ControllerState::Running;
  }
  void WaitForGlade() {
    PlayUntil("the idle glade", [this] { return IsInGlade(); });
    Play(1);
  }
  void TapBadge() { Tap("GladeLobbyBadge/_badgeButton"); }
  void EnterGlade() {
    TapBadge();
    WaitForGlade();
  }

  void SignIn() {
    EnterGlade();
    Tap("_menuButton");
    Press("Settings");
    Play(1);
    Tap("_facebookSwitchableButton/_button");
    Press("Connect");
    Press("Ann");
  }

  GladePyramidView& Pyramid() const { return Resolve<GladePyramidsGroupView>()->GetPyramidView(0); }
  /// The stored page's crop, whose pyramid has to stand before the camera.
  int ShownCrop() const {
    CHECK(Pyramid().CropIndex() == GetCurrentGladeCropIndex(Player()));
    CHECK(std::abs(Pyramid().Owner().WorldPosition().x - Find("Cameras/Glade")->WorldPosition().x) < 1);
    return Pyramid().CropIndex();
  }
  /// What the content promises for a row of the first pyramids.
  Goods RowPrize(int row) {
    auto place = "/rowPrizes/" + std::to_string(row);
    auto prices = Services.Inside().Content("costs").at("ProgressLevelCostData").at("mode1").at("levelStartCosts");
    double price = LocalServices::ValueAtLevel(prices, NumberIn<int>(*this, "glade_costs", "/ranges/1/likeLevel"));
    Goods credits(RewardSkuId::Credits,
                  std::llround(NumberIn<double>(*this, "glade_costs", place + "/levels") * price));
    return row < 4 ? credits : credits + Goods::In(*this, "glade_costs", place + "/goods");
  }
  void TapSlot(int level) { TapAt(Pyramid().Challenge(level).Owner(), "Cameras/Glade"); }
  bool SlotShows(int level, const char* layer) const {
    return Pyramid().Challenge(level).Owner().FindBelow(layer)->IsActiveInTree();
  }
  /// Moves a finger by this share of the screen's width; a quick one is a swipe.
  void Drag(float share, double seconds) {
    auto size = Engine::Screen::Size();
    auto at = size * Engine::vec2(share < 0 ? 0.85f : 0.15f, 0.8f);
    Input.PointerDown(at);
    for (int step = 0; step < 5; ++step) {
      Play(seconds / 5);
      Input.PointerMove(at += Engine::vec2(share * size.x / 5, 0));
    }
    Play(0.01);
    Input.PointerUp(at);
    Play(1.2);
  }
  void MarkWon(int crop, int levels) {
    auto& record = *Player().CropsPlayed[size_t(crop)];
    for (int row = 0; row < MaxRowsInPyramid; ++row) {
      if (GetGladeRow(crop, row).First <= levels) SetGladeRowEnabled(record, crop, row);
    }
    for (auto& level : record.GladesPlayed | std::views::take(levels)) {
      level->NumWon = 1;
      level->NumStars = 2;
    }
  }

  Features::Playfield::Data::LevelPropertyBase& Deal(int level) {
    return Resolve<Features::Map::Data::MapLevelData>()
        ->CropFields[size_t(Player().GladeScreenIndex)]
        .Levels[size_t(level)]
        .Original;
  }
  /// Two cards, and a challenge that any of them meets.
  void MakeShort(int level) {
    auto& deal = Deal(level);
    deal.Playfield.assign(2, deal.Stack.front());
    for (int i = 0; i < 2; ++i) {
      deal.Playfield[size_t(i)].Position = {i * 400 - 200, 0};
      deal.Playfield[size_t(i)].UID = 900 + i;
    }
    deal.SimulateBoundStack = deal.SimulateBoundPlayfield = -1;
    deal.Challenge->CardValues = {{.CardColor = Features::Playfield::Data::Cards::CardSuitColorType::WILD}};
  }
  void StartLevel(int level) {
    TapSlot(level);
    WaitForLevel();
  }
  void WaitForMeter() {
    PlayUntil("all credits in the meter",
              [this] { return Reads(ScientificNotation::SetScientificNotationString(Player().Credits)); });
  }
  /// Up to the moment at which the glade's screen is back.
  void WinShortLevel(int level) {
    MakeShort(level);
    StartLevel(level);
    Win();
    Press("Next");
    PlayUntil("the glade", [] { return FindRunning<GladeStateMachine>(*RootController::Instance()); });
  }
};

}  // namespace

TEST_CASE("a player climbs a whole pyramid, and each prize is paid once") {
  GladePlayer game(2);
  game.WritePictures("glade_badge");
  game.TapBadge();
  game.PlayUntil("the curtain", [&] { return game.Shows("_treesAnimator"); });
  game.Play(0.8);
  game.WritePictures("glade_curtain");
  game.WaitForGlade();
  CHECK(game.ShownCrop() == 1);
  CHECK_FALSE(game.Shows("_arrowRightButton"));
  game.TapSlot(5);
  game.Play(1);
  CHECK(game.IsInGlade());
  game.TapSlot(14);
  game.Press("OK");
  game.WaitForGlade();

  const std::map<int, int> lastOfRow{{4, 0}, {8, 1}, {11, 2}, {13, 3}};
  for (int level = 0; level < 14; ++level) {
    CAPTURE(level);
    game.WinShortLevel(level);
    auto wallet = Goods::Of(game);
    if (lastOfRow.contains(level)) {
      CHECK(game.SlotShows(level + 1, "_challengeLock"));
      game.PlayUntil("the row's prize", [&] { return game.FindButton("OK"); });
      game.Play(0.5);
      if (level == 4) game.WritePictures("glade_row_prize");
      level == 8 ? game.PressBack() : (game.Tap("_okButton"), game.Tap("_okButton"));
      wallet = wallet + game.RowPrize(lastOfRow.at(level));
    }
    game.WaitForGlade();
    CHECK(Goods::Of(game) == wallet);
    CHECK(game.SlotShows(level, "_challengeCompleted"));
    CHECK(game.SlotShows(level + 1, "_challengeActive"));
    if (level == 9 || level == 13) game.WritePictures("glade_" + std::to_string(level + 1) + "_won");
  }

  game.WinShortLevel(14);
  auto wallet = Goods::Of(game);
  game.PlayUntil("the chest's prizes", [&] { return game.FindButton("Collect"); });
  game.PressBack();
  game.WritePictures("glade_chest");
  game.Press("Collect");
  game.WaitForGlade();
  CHECK(Goods::Of(game) == wallet + game.RowPrize(4));
  game.WritePictures("glade_finished");

  game.WinShortLevel(3);
  wallet = Goods::Of(game);
  game.WaitForGlade();
  CHECK(Goods::Of(game) == wallet);
  CHECK(game.CountEvents("complete_row") == 4);
  CHECK(game.CountEvents("complete_pyramid") == 1);

  game.Tap("_toFarmButton");
  game.WaitForMap();
  CHECK(game.Find("GladeLobbyBadge")->GetBelow<Engine::Text>()->Get() == "15/15");
  CHECK(game.Shows("_gladeBadge"));
}

TEST_CASE("a glade's level shows its challenge, and a cleared board alone doesn't win it") {
  GladePlayer game(2);
  game.EnterGlade();
  game.TapSlot(4);
  game.Play(1);
  game.WritePictures("glade_level_start");
  game.PressBack();
  CHECK(game.IsInGlade());

  using namespace Features::Playfield::Data;
  using enum Cards::CardSuitColorType;
  game.Deal(0).Challenge = {{{.CardColor = WILD},
                             {.CardSuit = Cards::CardSuitType::HEARTS},
                             {.CardColor = BLACK},
                             {.CardFace = Cards::CardFaceType::QUEEN}},
                            Challange::ChallengeType::LEVEL};
  game.StartLevel(0);
  while (game.World().goldenGladeChallengeProgressIndex().Value == 0) game.MakeMove();
  game.Play(1);
  game.WritePictures("glade_level");
  // From here on it asks for a card that there is not.
  auto impossible = std::make_shared<Challange::ChallengeProperty>(*game.World().goldenGladeChallengeRules().Value);
  impossible->CardValues.back().CardColor = CARROT;
  game.World().ReplaceGoldenGladeChallengeRules(impossible);
  game.Win();
  game.PlayUntil("the level's window", [&] { return game.FindButton("Retry"); });
  game.Play(2);
  game.WaitForMeter();
  game.WritePictures("glade_level_lost");
  game.Press("To the glade");
  game.WaitForGlade();
  CHECK(game.SlotShows(0, "_challengeActive"));
  auto played = GetPlayerGladeLevelProperty(game.Player(), {1, 0});
  CHECK(played->NumStarted == 1);
  CHECK(played->NumWon == 0);

  game.MakeShort(0);
  game.Deal(0).Challenge->ChallengeType = Challange::ChallengeType::STREAK;
  game.StartLevel(0);
  game.MakeMove();
  game.WritePictures("glade_level_streak");
  while (game.World().goldenGladeChallengeProgressIndex().Value == 0) game.MakeMove();
  game.Play(1.5);
  game.WritePictures("glade_level_challenge_done");
  game.Win();
  game.PlayUntil("the level's window", [&] { return game.FindButton("Next"); });
  game.Play(3);
  game.WaitForMeter();
  game.WritePictures("glade_level_won");
}

TEST_CASE("arrows, swipes and drags turn the pages, up to the secret glade and the next glade map") {
  GladePlayer game(12);
  game.EnterGlade();
  CHECK_FALSE(game.Shows("_arrowLeftButton"));
  game.Drag(-0.4f, 0.6);
  CHECK(game.ShownCrop() == 1);
  game.Drag(-0.7f, 0.6);
  CHECK(game.ShownCrop() == 2);
  game.Tap("_arrowLeftButton");
  game.Tap("_arrowLeftButton");
  game.Play(1);
  CHECK(game.ShownCrop() == 1);

  game.Drag(0.2f, 0.1);
  CHECK(game.Player().SecretGoldenCarrotShown);
  game.Drag(-0.2f, 0.1);  // it closes the popup, and turns no page behind it
  game.WaitForGlade();
  CHECK(game.ShownCrop() == 0);
  game.WritePictures("glade_secret");
  game.WinShortLevel(0);
  game.Press("Collect");
  game.WaitForGlade();
  CHECK(game.ShownCrop() == 0);

  for (int crop = 1; crop <= 11; ++crop) {
    game.Tap("_arrowRightButton");
    game.Play(crop == 11 ? 3 : 0);  // another glade map is a new screen
    game.WaitForGlade();
    CHECK(game.ShownCrop() == crop);
  }
  CHECK(game.Player().GladeMapIndex == 1);
  game.Tap("_arrowRightButton");
  game.Play(1);
  game.WritePictures("glade_not_yet");
  game.Press("OK");
  game.WaitForGlade();
  game.Tap("_arrowLeftButton");
  game.Play(3);
  game.WaitForGlade();
  CHECK(game.ShownCrop() == 10);

  game.Tap("_creditsMeterView/_rootTransform/_button");
  game.Play(3);
  CHECK_FALSE(game.IsInGlade());
  game.PressBack();
  game.WaitForGlade();
  game.Tap("_menuButton");
  game.Press("To the map");
  game.WaitForMap();
}

TEST_CASE("a prize that the player left before is paid at the next visit") {
  GladePlayer game(2);
  game.MarkWon(1, 5);
  auto paid = Goods::Of(game) + game.RowPrize(0);
  for (int visit = 0; visit < 2; ++visit) {
    game.TapBadge();
    if (visit == 0) game.Press("OK");
    game.WaitForGlade();
    CHECK(Goods::Of(game) == paid);
    game.Tap("_toFarmButton");
    game.WaitForMap();
    game.Play(1);
  }
}

TEST_CASE("the badge leads to a finished pyramid whose chest was never opened") {
  GladePlayer game(3);
  game.MarkWon(1, 15);
  SetGladeRowAwarded(game.Player(), 1, MaxRowsInPyramid - 1);
  SetGoldenChestDue(game.Player(), 1);
  auto paid = Goods::Of(game) + game.RowPrize(4);
  game.TapBadge();
  game.Press("Collect");
  game.WaitForGlade();
  CHECK(Goods::Of(game) == paid);
  game.Tap("_toFarmButton");
  game.WaitForMap();
  game.Play(1);
  game.EnterGlade();
  CHECK(game.ShownCrop() == 2);
}

TEST_CASE("a game that is killed before or after the chest opens pays it once") {
  TestFolder played, before, after;
  auto kill = [&](const TestFolder& left) {
    Workers::WaitUntilIdle();
    copy(played.Path, left.Path, std::filesystem::copy_options::recursive);
  };
  std::int64_t credits = 0;
  {
    GladePlayer game(played);
    game.MarkWon(1, 14);
    SetGladeRowAwarded(game.Player(), 1, MaxRowsInPyramid - 1);
    game.EnterGlade();
    game.WinShortLevel(14);
    game.Play(2);
    kill(before);
    game.PlayUntil("the chest's prizes", [&] { return game.FindButton("Collect"); });
    kill(after);
    credits = game.Player().Credits;
  }
  for (auto* left : {&before, &after}) {
    GladePlayer game(*left);
    game.TapBadge();
    if (left == &before) game.Press("Collect");
    game.WaitForGlade();
    CHECK(game.Player().Credits == credits);
  }
}

TEST_CASE("a held finger stops a page, and the glade can be left while one turns") {
  GladePlayer game(4);
  game.EnterGlade();
  auto corner = Engine::Screen::Size() * Engine::vec2(0.15f, 0.8f);
  game.Input.PointerDown(corner);
  game.Tap("_arrowRightButton");
  game.Play(1);
  CHECK(GetCurrentGladeCropIndex(game.Player()) == 1);
  game.Input.PointerUp(corner);
  game.Play(1);
  game.ShownCrop();  // it has come to rest on the stored page

  game.Tap("_arrowRightButton");
  game.Tap("_toFarmButton");
  game.WaitForMap();
}

TEST_CASE("beyond the last pyramid there is more to come") {
  GladePlayer game(MaxGladeCropIndex + 2);
  game.MarkWon(MaxGladeCropIndex, 1);
  game.EnterGlade();
  CHECK(game.ShownCrop() == MaxGladeCropIndex);
  game.Tap("_arrowRightButton");
  game.Play(1);
  game.WritePictures("glade_coming_soon");
  game.PressBack();
  game.WaitForGlade();
  game.WinShortLevel(1);
  game.WaitForGlade();
  CHECK(GetNumberOfWonLevelsInGlade(game.Player(), MaxGladeCropIndex) == 2);
}

TEST_CASE("a glade that can't be loaded leaves the player on the map") {
  GladePlayer game(2);
  LogCapture log;
  BreakAssets(*game.Runner->Game(), {"GladeCanvas"});
  game.TapBadge();
  game.Press("OK");
  game.WaitForMap();
}

TEST_CASE("without its costs the glade stays shut, until they can be fetched") {
  LogCapture log;
  GladePlayer game(2, {{.Path = "brm-level-costs", .Count = LocalServices::Fault::kAlways}});
  game.TapBadge();
  game.PlayUntil("the alert", [&] { return game.FindButton("OK"); }, 120);
  game.Press("OK");
  game.WaitForMap();
  game.Services.Faults.clear();
  game.EnterGlade();
}

TEST_CASE("a player signs in from the glade's menu") {
  GladePlayer game(2);
  game.SignIn();
  game.Play(5);
  game.PlayUntil("the idle glade", [&] { return game.IsInGlade() || (game.PressBack(), false); }, 1);
  game.Tap("_toFarmButton");
  game.PlayUntil("the map", [&] { return game.Shows("MapCanvas"); });
}

TEST_CASE("a player who signs in from the glade with an account of before may be asked for the age") {
  GladePlayer game(2);
  LocalServices::Users(game.Services.Inside()).Register({"facebookId", "1001"}, 0);
  game.Services.Faults = {{.Path = "login-service/v2/login", .Status = 400, .Body = R"({"code": "10116"})"},
                          {.Path = "consents/public/",
                           .Status = 200,
                           .Body = R"({"consents": [{"consent": "age-consent", "status": "required"}]})"}};
  game.SignIn();
  game.PlayUntil("the question", [&] { return game.Shows("AgeGatePopup"); });
  game.WritePictures("glade_age");
  game.Tap("_inputField");
  game.Input.TextTyped("25");
  game.Play(0.5);
  game.Tap("_confirmButton");
  auto device = game.Resolve<IRepository<UnsyncedData>>();
  game.PlayUntil("the login", [&] { return device->Get()->CredentialType == "facebookId"; });
}

TEST_CASE("the glade's menu leads to the shop and back, and to the map") {
  GladePlayer game(2);
  game.EnterGlade();
  game.Tap("_menuButton");
  game.Press("Shop");
  game.PlayUntil("the shop", [&] { return game.Shows("StorePopup"); });
  game.Play(2);
  game.PressBack();
  game.PlayUntil("the menu", [&] { return game.Shows("MenuPopup"); });
  game.Play(1);
  game.Tap("_quitButton");
  game.WaitForMap();
}

TEST_CASE("the missions' badge opens their popup in the glade") {
  GladePlayer game(3, {}, true);
  game.EnterGlade();
  game.Tap("_arrowRightButton");
  game.Play(1);
  game.WritePictures("glade_missions_badge");
  Engine::Click(game.Find("_bottomLeftAligner")->GetBelow<Engine::Button>()->Owner());
  game.Play(3);
  CHECK(game.Shows("MissionsPopup"));
  game.WritePictures("glade_missions");
}

TEST_CASE("a developer's three taps win a slot and those before it") {
  GladePlayer game(2);
  game.EnterGlade();
  auto container = game.Runner->Game();
  container->Bind<SkipChallengeLevelCheatController>();
  auto pyramids = FindRunning<GladePyramidController>(*RootController::Instance());
  pyramids->Children().Run(Factory<SkipChallengeLevelCheatController>(container), pyramids).Forget();
  for (int slot : {10, 9, 10, 9}) game.TapSlot(slot);
  CHECK(GetNumberOfWonLevelsInGlade(game.Player(), 1) == 0);
  for (int slot : {9, 9}) game.TapSlot(slot);
  CHECK(GetNumberOfWonLevelsInGlade(game.Player(), 1) == 10);
  CHECK(game.SlotShows(10, "_challengeActive"));
  CHECK_FALSE(GetLevelOfDuePrize(game.Player(), 1));
}

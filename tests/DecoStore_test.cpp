// Seconds: 300
#include <doctest/doctest.h>

#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "farm/deco/api/DecoFeatures.h"
#include "farm/deco/service/DecoStoreTutorialFacade.h"
#include "farm/deco/views/DecoStoreItemView.h"
#include "tests/AccountPlayer.h"
#include "tests/FarmPlayer.h"
#include "tests/Goods.h"
#include "tutorials/map/api/MapLessonsSwitch.h"

using namespace Features::Deco;
using Features::Farm::IsDecorationPlaced, LocalServices::Fault;

namespace {

/// A player who knows the farm stands before the open store for the first time, or after former runs on the map.
struct DecoPlayer : FarmPlayer {
  explicit DecoPlayer(const std::filesystem::path& folder = {}, LocalServices::Options options = {.Level = 28})
      : FarmPlayer(folder, std::move(options)) {
    if (auto* device = PictureTest::WantedPictures())
      Screen.Resize(device == std::string("tablet") ? Engine::vec2(2048, 1536) : Engine::vec2(2340, 1080));
    WaitForBadge();
    if (Resolve<DecoStoreTutorialFacade>()->IsDecoStoreLobbyBadgeComplete()) return;  // the folder's player knows it
    SkipFarmLessons();
    // The badge comes with the next visit to the map.
    EnterFarm();
    WaitForIdleFarm();
    Resolve<Tutorial::MapLessonsSwitch>()->IsOn = true;
    PressBack();
    PlayUntil("the badge's lesson", [this] { return IsInLesson(); });
    Play(1.5);
    Draw("lesson_badge");
    AnswerPrompt(*this);
    WaitForStore();
  }
  void Draw(const std::string& name) {
    if (auto* device = PictureTest::WantedPictures()) Screen.Write("deco_game_" + name + "_" + device);
  }
  StoreState& State() const { return *Resolve<IRepository<StoreState>>()->Get(); }
  DecoStoreFeatureStatus StoreStatus() const { return Resolve<IDecoStoreFeature>()->Status(); }

  void WaitForStore() {
    PlayUntil("the store", [this] { return Shows("DecoStorePopup"); });
    Play(1);
  }
  void OpenStore() {
    Touch("DecoCollectionBadge/_badgeButton");
    WaitForStore();
  }
  /// The lessons of the first visit, up to the first purchase. Who is in a hurry buys before the button is pointed at.
  /// Returns the ribbons from before.
  int BuyFirstItem(bool isInHurry = false) {
    PlayUntil("the first lesson", [this] { return IsInLesson(); });
    Play(1.5);
    Draw("lesson_scroll");
    AnswerPrompt(*this);
    WaitForButton("Collect");
    Draw("starter_pack");
    TouchButton("Collect");
    PlayUntil("the second lesson", [this] { return IsInLesson(); });
    Play(1.5);
    Draw("lesson_item");
    AnswerPrompt(*this, isInHurry ? 0.1 : 0.7);
    PlayUntil("the first purchase", [&] {
      return Shows("_buyButton") && Find("_buyButton")->Get<Engine::Button>()->CanBeUsed() &&
             (isInHurry || IsInLesson());
    });
    if (!isInHurry) Play(0.7);
    Draw("lesson_buy");
    int ribbons = State().DecoCurrency;
    Touch("_buyButton");
    return ribbons;
  }
  void LearnStore(bool isInHurry = false) {
    int ribbons = BuyFirstItem(isInHurry);
    WaitForButton("Play");  // the store is explained on the farm
    Draw("info_on_farm");
    PressBack();
    WaitForIdleFarm();
    CHECK(State().DecoCurrency == ribbons - PriceOf(101));
    CHECK(IsDecorationPlaced(Season(), 101));
  }
  int PriceOf(int decoId) {
    return int(NumberIn(*this, "deco_store", "/items/" + std::to_string(decoId - 101) + "/cost"));
  }
  void Receive(Ref<IReward> reward) {
    Resolve<IFinanceProcessor>()->Process(reward, SkuChangeSource::InLevel, true);
    Play(1);
  }
  void WinRibbons(int amount) { Receive(std::make_shared<RewardWithAmount>(RewardSkuId::DecoCurrency, amount)); }

  Engine::Node* CardOf(int decoId) const {
    for (auto* card : Screen.Scene.Root().AllBelow<Features::Deco::DecoStoreItemView>(Engine::Search::ActiveOnly)) {
      if (card->Id() == decoId) return &card->Owner();
    }
    return nullptr;
  }
  /// The store is open. Cards that lie outside of the screen are scrolled to.
  void TouchCard(int decoId) {
    auto* card = CardOf(decoId);
    REQUIRE(card);
    auto* row = Find("DecoStorePopup/Stage/Row")->Get<Engine::ScrollView>();
    auto& content = *row->Content();
    float room = content.Size().x - row->Owner().Size().x;
    float left = card->Position().x - row->Owner().Size().x / 2;
    if (room > 0) row->SetNormalizedPosition(0, std::clamp(left / room, 0.f, 1.f));
    Play(0.3);
    Touch(*card);
  }
  void Buy(int decoId) {
    TouchCard(decoId);
    PlayUntil("the question", [this] { return Shows("_buyButton"); });
    Play(1);
    Touch("_buyButton");
  }
  void Collect(const std::string& picture) {
    WaitForButton("Collect");
    Play(1.5);  // the gift opens
    Draw(picture);
    TouchButton("Collect");
  }
  void LoseAnswersTo(const std::string& call) {
    Services.Faults.push_back(
        {.Path = "brm-deco-store-service/public/v1/" + call, .Is = Fault::Kind::AnswerLost, .Count = Fault::kAlways});
  }
  void TryAgain() {
    WaitForButton("Try again");
    Draw("lost");
    Services.Faults.clear();
    TouchButton("Try again");
  }
};

/// What the store's first milestones pay.
Goods PrizesOfMilestones(GameTest& game, int milestones) {
  Goods prizes;
  for (int i = 0; i < milestones; ++i)
    prizes = prizes + Goods::In(game, "deco_store", "/milestones/" + std::to_string(i));
  return prizes;
}
Goods WorthOfRibbons(GameTest& game, int ribbons) {
  auto number = [&](const char* name) { return NumberIn<double>(game, "deco_store", name); };
  return Goods::WorthOf(game, number("/leastLevels") + ribbons * number("/levelsPerRibbon"));
}

}  // namespace

TEST_CASE("a player learns the deco store, buys the whole collection, and has the last ribbons exchanged") {
  DecoPlayer game;
  game.LearnStore();
  game.Draw("farm");

  game.WinRibbons(5000);
  auto wallet = Goods::Of(game);
  int ribbons = game.State().DecoCurrency;
  game.Receive(std::make_shared<DecoCouponReward>(108));
  for (int decoId = 102; decoId <= 110; ++decoId) {
    game.OpenStore();
    if (decoId == 105) game.Draw("store");
    if (decoId == 108) {
      game.TouchCard(decoId);  // a coupon is used at once
    } else {
      game.Buy(decoId);
      ribbons -= game.PriceOf(decoId);
    }
    bool hasPrize = decoId == 103 || decoId == 105 || decoId == 108 || decoId == 110;
    if (hasPrize) game.Collect("prize_" + std::to_string(decoId));
    if (decoId == 110) {
      game.PlayUntil("the celebration", [&] { return game.Shows("DecoCollectionCompletePopup"); });
      game.Play(1);
      game.Draw("celebration");
    }
    game.WaitForIdleFarm();
    CHECK_MESSAGE(IsDecorationPlaced(game.Season(), decoId), decoId);
  }
  game.Draw("whole_farm");
  CHECK(Goods::Of(game) == wallet + PrizesOfMilestones(game, 4));
  CHECK(game.State().DecoCurrency == ribbons);

  game.Services.Skip(14);
  game.Collect("exchange");
  game.Play(3);
  CHECK(Goods::Of(game) == wallet + PrizesOfMilestones(game, 4) + WorthOfRibbons(game, ribbons));
}

TEST_CASE("a game that is killed while the first decoration is being placed doesn't teach to buy once more") {
  TestFolder device, killed;
  {
    DecoPlayer game(device.Path);
    int ribbons = game.BuyFirstItem();
    game.PlayUntil("the purchase", [&] { return game.State().DecoCurrency < ribbons; });
    CopyAsKilled(device, killed);
  }
  DecoPlayer game(killed.Path);
  auto tutorials = game.Resolve<IRepository<ITutorialDataPart>>();
  auto& hasLearned = tutorials->Get()->TutorialFlags->DecoCollection->DecoStorePopup2Completed;
  CHECK(hasLearned);
  hasLearned = false;
  REQUIRE(game.State().DecoCurrency < game.PriceOf(102));
  game.OpenStore();
  game.PlayUntil("the lesson, whatever the ribbons", [&] { return game.IsInLesson(); });
  game.Play(1.5);
  game.Draw("lesson_without_ribbons");
  AnswerPrompt(game);
  game.Play(2);
  CHECK(!game.Shows("_buyButton"));  // only those who can pay are led on
  CHECK(!game.IsInLesson());
}

TEST_CASE("what is bought or claimed while the answers are lost is charged and paid once") {
  DecoPlayer game;
  game.LearnStore();
  game.WinRibbons(500);
  auto ribbons = game.State().DecoCurrency;

  game.OpenStore();
  game.LoseAnswersTo("purchase");
  game.Buy(102);
  game.TryAgain();
  game.WaitForIdleFarm();
  CHECK(game.State().DecoCurrency == ribbons - game.PriceOf(102));
  CHECK(IsDecorationPlaced(game.Season(), 102));

  auto wallet = Goods::Of(game);
  game.LoseAnswersTo("claim-milestone-prize");
  game.OpenStore();
  game.Buy(103);
  game.Collect("prize");
  game.TryAgain();
  game.WaitForIdleFarm();
  CHECK(Goods::Of(game) == wallet + PrizesOfMilestones(game, 1));

  ribbons = game.State().DecoCurrency;
  game.LoseAnswersTo("claim-exchange-prize");
  game.Services.Skip(14);
  game.Collect("prize");
  game.TryAgain();
  game.Play(3);
  CHECK(Goods::Of(game) == wallet + PrizesOfMilestones(game, 1) + WorthOfRibbons(game, ribbons));
}

TEST_CASE("who gives up after a lost answer, or closes the game there, gets everything later and once") {
  TestFolder folder;
  Goods wallet;
  {
    DecoPlayer game(folder.Path);
    game.LearnStore();
    game.WinRibbons(500);
    auto ribbons = game.State().DecoCurrency;
    game.OpenStore();
    game.LoseAnswersTo("purchase");
    game.Buy(102);
    game.WaitForButton("Try again");
    game.PressBack();
    game.Services.Faults.clear();
    CHECK(game.Shows("DecoStorePopup"));
    game.PressBack();
    game.WaitForIdleFarm();
    game.PressBack();
    game.EnterFarm();
    game.WaitForIdleFarm();
    CHECK(IsDecorationPlaced(game.Season(), 102));

    wallet = Goods::Of(game);
    game.OpenStore();
    CHECK(game.State().DecoCurrency == ribbons - game.PriceOf(102));
    game.LoseAnswersTo("claim-milestone-prize");
    game.Buy(103);
    game.Collect("prize");
    game.WaitForButton("Try again");
  }
  DecoPlayer game(folder.Path);
  CHECK(Goods::Of(game) == wallet);
  game.OpenStore();
  game.Collect("prize");
  game.Play(3);
  CHECK(Goods::Of(game) == wallet + PrizesOfMilestones(game, 1));
  game.PressBack();
  game.OpenStore();
  game.Play(2);
  CHECK(!game.FindButton("Collect"));
}

TEST_CASE("the back key leads out of the store's windows, and a second tap does nothing") {
  DecoPlayer game;
  game.LearnStore();
  game.Touch("DecoCollectionBadge/_badgeButton");
  game.OpenStore();
  auto isIdle = [&] {
    return game.Shows("DecoStorePopup") && !game.Shows("_buyButton") && !game.Shows("_actionButton");
  };
  auto touchTwice = [&](const char* path) {
    game.Touch(path);
    if (game.Shows(path)) game.Touch(path);
    game.Play(1);
  };
  game.TouchCard(102);
  game.Touch(*game.CardOf(102));  // a double tap
  game.PlayUntil("the question", [&] { return game.Shows("_buyButton"); });
  game.Play(1);
  game.PressBack();
  CHECK(isIdle());

  touchTwice("DecoStorePopup/Stage/_infoButton");
  CHECK(game.Shows("_actionButton"));
  game.PressBack();
  CHECK(isIdle());

  game.Buy(110);  // for more than the player has
  game.Play(1.5);
  CHECK(game.Shows("_actionButton"));
  game.PressBack();
  CHECK(isIdle());

  game.WinRibbons(500);
  auto ribbons = game.State().DecoCurrency;
  game.TouchCard(102);
  game.PlayUntil("the question", [&] { return game.Shows("_buyButton"); });
  game.Play(1);
  touchTwice("_buyButton");
  game.WaitForIdleFarm();
  CHECK(game.State().DecoCurrency == ribbons - game.PriceOf(102));

  game.OpenStore();
  game.PressBack();
  game.WaitForIdleFarm();
  CHECK(!game.Shows("DecoStorePopup"));

  game.PressBack();
  game.WaitForMap();
  game.Services.IsReachable = false;
  game.Play(3);
  game.Touch("DecoCollectionBadge/_badgeButton");
  game.WaitForButton("Try again");
  game.PressBack();
  CHECK(!game.FindButton("Try again"));
  CHECK(game.IsOnMap());
}

TEST_CASE("a coupon that was not used by the event's end still brings its decoration") {
  DecoPlayer game;
  game.LearnStore();
  game.Receive(std::make_shared<DecoCouponReward>(108));
  auto wallet = Goods::Of(game);
  auto ribbons = game.State().DecoCurrency;
  game.Services.Skip(14);
  game.WaitForStore();
  game.Draw("end");
  game.PlayUntil("the decoration", [&] { return IsDecorationPlaced(game.Season(), 108); });
  game.Collect("end_exchange");
  game.WaitForIdleFarm();
  CHECK(Goods::Of(game) == wallet + WorthOfRibbons(game, ribbons));
}

TEST_CASE("the farm's badge shows the decorations that were won, one after the other") {
  FarmPlayer game({}, {.Level = 28});
  game.WaitForBadge();
  for (int id : {102, 103}) {
    Ref<IReward> decoration = std::make_shared<DecoItemReward>(id);
    game.Resolve<IFinanceProcessor>()->Process(decoration, SkuChangeSource::InLevel, true);
  }
  game.Tap("_menuButton");
  game.Play(1);
  game.PressBack();
  auto* bubble = game.Find("FarmLobbyBadge/_badgeTooltipView");
  auto shows = [&](const char* picture) {
    auto* image = bubble->FindBelow("_decoImage1")->Get<Engine::Image>();
    return bubble->IsActiveInTree() && image->Picture().Name() == picture;
  };
  game.PlayUntil("the first", [&] { return shows("deco_icon_102"); });
  game.PlayUntil("the second", [&] { return shows("deco_icon_103"); });
  game.Play(0.2);
  game.WritePictures("farm_badge_deco");
  CHECK(bubble->FindBelow("Pictures")->Position().x == 0);
  game.PlayUntil("the bubble's end", [&] { return !bubble->IsActiveInTree(); });
}

TEST_CASE("an ended store that can't be reached asks once on each screen") {
  TestFolder folder;
  {
    DecoPlayer game(folder.Path);
    game.LearnStore();
    game.Receive(std::make_shared<DecoCouponReward>(108));
  }
  FarmPlayer game(folder.Path, {.Level = 28});
  game.Services.Skip(14);
  game.PlayUntil("the map", [&] { return game.Shows("MapCanvas"); });
  CHECK(game.Resolve<IDecoStoreFeature>()->Status() == DecoStoreFeatureStatus::Ended);
  game.Services.Faults.push_back(
      {.Path = "brm-deco-store-service", .Is = Fault::Kind::NoAnswer, .Count = Fault::kAlways});
  game.WaitForButton("Try again");
  game.PressBack();
  game.Play(10);
  CHECK(!game.FindButton("Try again"));
  game.Services.Faults.clear();
  game.EnterFarm();
  game.PlayUntil("the store", [&] { return game.Shows("DecoStorePopup"); });
  game.PlayUntil("the decoration", [&] { return IsDecorationPlaced(game.Season(), 108); });
}

TEST_CASE("a won level brings ribbons") {
  DecoPlayer game;
  game.LearnStore(true);
  auto ribbons = game.State().DecoCurrency;
  game.Resolve<Tutorial::MapLessonsSwitch>()->IsOn = false;
  game.PressBack();
  game.WaitForMap();
  game.Play(2);
  game.Draw("map");
  game.TapStone(game.CurrentLevel());
  game.Play(3);
  game.Draw("level_start");
  game.WaitForLevel();
  game.Win();
  game.PlayUntil("the window", [&] { return game.FindButton("Next"); });
  game.Play(2);
  game.Draw("won");
  game.Play(4);
  AnswerPrompt(game);  // the gems are explained
  game.Play(3);
  game.Draw("won_later");
  CHECK(game.State().DecoCurrency > ribbons);
  game.Press("Next");
  game.Play(6);
  game.Draw("after_level");
}

TEST_CASE("a map that is open when the season ends shows the gems and ribbons of the next one") {
  DecoPlayer game;
  game.LearnStore(true);
  game.Resolve<Tutorial::MapLessonsSwitch>()->IsOn = false;
  game.PressBack();
  game.WaitForBadge();
  game.WinGems(5);
  game.WinRibbons(5);
  auto checkMeters = [&] {
    game.Play(2);
    CHECK(game.Find("GemsMeter/_rootTransform/_gemsCountText")->Get<Engine::Text>()->Get() ==
          std::to_string(game.Season().Gems));
    CHECK(game.Find("DecoCurrencyMeter/_decoCountText")->Get<Engine::Text>()->Get() ==
          std::to_string(game.State().DecoCurrency));
  };
  checkMeters();
  game.Services.Skip(28);
  // The farm's end and the store's come in either order.
  game.PlayUntil("the first end", [&] { return game.FindButton("Collect") || game.FindButton("Continue"); });
  bool isStoreFirst = game.FindButton("Collect");
  if (isStoreFirst) game.TouchButton("Collect");
  for (auto* label : {"Continue", "Collect"}) game.TouchButton(label);
  game.Play(2);
  if (!isStoreFirst) game.TouchButton("Collect");
  game.WaitForMap();
  game.Services.Skip(0.01);
  game.PlayUntil("the next season", [&] { return game.Shows("GemsMeter") && game.Shows("DecoCurrencyMeter"); });
  checkMeters();
}

TEST_CASE("the story's last gift holds the coupon of a decoration") {
  TestFolder folder;
  LocalServices::Options options{.Level = 28, .Flags = {{"FarmerPass", true}, {"Narrative", true}}};
  DecoPlayer(folder.Path, options).LearnStore();
  FarmPlayer game(folder.Path, options);
  game.WaitForBadge();
  game.PlayUntil("the story's badge", [&] { return game.Shows("NarrativeLobbyBadge"); });
  Ref<IReward> pieces = std::make_shared<RewardWithAmount>(RewardSkuId::NarrativeEnergy, 10);
  game.Resolve<IFinanceProcessor>()->Process(pieces, SkuChangeSource::MissionCompleted);
  game.Play(1);
  game.Touch("NarrativeLobbyBadge/_badgeButton");
  auto state = [&] { return GetDecoItem(*game.Resolve<IRepository<StoreState>>()->Get(), 108)->State; };
  game.PlayUntil("the gift", [&] {
    if (IsPrompting(game)) AnswerPrompt(game);
    return game.Shows("_takeRewardButton");
  });
  game.Play(3);
  if (PictureTest::WantedPictures()) game.WritePictures("deco_story");
  game.Touch("_takeRewardButton");
  game.PlayUntil("the coupon", [&] { return state() == DecoItemState::Claimable; });
}

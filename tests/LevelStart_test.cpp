// Seconds: 30
#include <doctest/doctest.h>
#include <fmt/format.h>

#include <fstream>
#include <numeric>

#include "base/LogCapture.h"
#include "common/configurations/SegmentedOptionProvider.h"
#include "common/player/PlayerFixture.h"
#include "common/player/queries/LevelNumbers.h"
#include "common/player/queries/SetToLevel.h"
#include "common/player/records/TutorialRecords.h"
#include "common/player/world/GameConstants.h"
#include "engine/ui/Canvas.h"
#include "localservices/Json.h"
#include "map/data/MapLevelDataExtension.h"
#include "map/level-start/api/ICostOptionProvider.h"
#include "map/level-start/api/LevelCostLoaders.h"
#include "map/level-start/api/LevelStartFlags.h"
#include "map/level-start/modes/ModesFixture.h"
#include "map/level-start/popup/LevelProposalChoiceStateImplementation.h"
#include "playfield/flow/RootPlayFieldState.h"
#include "tests/StateTest.h"

// The level-start popup by touches, between a store and a level that only note what they are given.

using namespace Common;
using namespace Features::LevelProposal;
using Features::Playfield::RequestPlayfieldStatePayload;
using Features::Playfield::Data::LevelPropertyBase;
using namespace Features::Map::Data::LevelCost;

namespace {
constexpr auto kPlay = "PlayLevelProposalView/_playBtn", kClose = "BackGroundLevelProposalView/_closeBtn";
constexpr auto kPlus = "_plusButton", kMinus = "_minusButton", kBuy = "_buyButton";

struct Notes : Object {
  std::vector<RequestStoreStateEvent> Stores;
  std::vector<RequestPlayfieldStatePayload> Levels;
  bool FailsToPrepare = false;
};
struct NotingStore : StoreRootState {
  explicit NotingStore(Ref<Notes> notes) : Noted(std::move(notes)) {}
  Task<> OnInitialize(RequestStoreStateEvent request, CancellationToken) override {
    Noted->Stores.push_back(request);
    GoToPreviousState();
    return {};
  }
  Ref<Notes> Noted;
};
struct NotingPreparer : Object, ILevelRequestPreparer {
  explicit NotingPreparer(Ref<Notes> notes) : Noted(std::move(notes)) {}
  void Prepare(RequestPlayfieldStatePayload& level) override {
    if (Noted->FailsToPrepare) throw Error("A feature fails.");
    Noted->Levels.push_back(level);
  }
  Ref<Notes> Noted;
};

struct BalanceReports : Object, IFinanceAnalytics {
  void BalanceUpdate(const SkuChangeInfo&, const SkuAmounts&) override {}
  void BalanceUpdate(const SkuChangeInfo&, const LevelCostDiscountData&, const LevelCostDiscountData&) override {}
  void EnableSendingAnalytics() override { AreHeldBack = false; }
  void DisableSendingAnalytics() override { AreHeldBack = true; }
  bool AreHeldBack = false;
};

struct Doubles {
  void Install(Container& container) const {
    container.Unbind<ISegmentationProvider>();
    container.Bind(Flags).As<ISegmentationProvider>();
    container.Unbind<IAnalyticsStream>();
    container.Bind(Analytics).As<IAnalyticsStream>();
    container.Unbind<IFinanceAnalytics>();
    container.Bind(Balances).As<IFinanceAnalytics>();
    container.Bind(Noted);
    container.Unbind<StoreRootState>();
    container.Bind<NotingStore>().As<StoreRootState>();
    container.Bind<NotingPreparer>().Joins<LevelRequestPreparers>().Single();
    container.Bind(std::make_shared<OptionsProvider<Features::Modes::ModesConfigData>>(Features::Modes::ServersModes()))
        .As<IOptionsRegistrator>();
  }
  Ref<FeatureList> Flags = std::make_shared<FeatureList>();
  Ref<EventLog> Analytics = std::make_shared<EventLog>();
  Ref<BalanceReports> Balances = std::make_shared<BalanceReports>();
  Ref<Notes> Noted = std::make_shared<Notes>();
};

struct Popup : Doubles, StateTest {
  /// The player stands on this level of the first map.
  explicit Popup(int level, std::vector<std::string_view> flags = {}, bool isLeague = false)
      : StateTest([this](Container& container) { Install(container); }) {
    Flags->Active.assign(flags.begin(), flags.end());
    SetProgressToLevel(Player(), Player(), MainMapLevelNumber(level), 2);
    Player().LevelIndex = GetCropLevelIndex(MainMapLevelNumber(level));
    Player().Credits = 10'000;
    Player().TutorialPowerUpRemoveCardsAtStartShown = Player().TutorialPowerUpClearPlayablesShown = true;
    Player().TutorialPowerUpWildDropShown = true;

    for (int count : GameConstants::ProgressLevelsPerCrop().first(8)) {
      Levels->CropFields.emplace_back().Levels.resize(size_t(count));
    }
    Deal().Playfield.resize(10);
    Hold(Levels);
    Hold(std::make_shared<Features::Map::Data::TutorialLevelData>());
    Hold(std::make_shared<Features::Map::Data::TutorialWinStreakLevelData>());
    Hold(std::make_shared<Features::LevelCost::ProgressLevelCostData>());
    Run<Features::LevelCost::SetUpProgressLevelCostDataController>({0, "FirstMapLevelsCost"});
    SetPrices();
    isLeague ? Run<MasterLeagueLevelProposalPrewarmController>(Canvas())
             : Run<LevelProposalPrewarmController>(Canvas());
  }
  ~Popup() { Noted->Levels.clear(); }

  /// A level costs 2,000, three cards that remove others 3,000, and in the second mode twice as much.
  void SetPrices() {
    auto stored = Resolve<ICostOptionProvider<ProgressLevelsCostConfig>>();
    auto costs = stored->Config();
    auto& tables = costs.ProgressLevelCosts.Find(0)->BaseConfig;
    float times = 1;
    for (auto* mode : {&*tables.FirstModeCostsConfig, &*tables.SecondModeCostsConfig}) {
      mode->LevelStartCosts = {{1, 2000 * times}};
      mode->LevelCostWithFreeRoundDiscounts = {{1, 2000 * (times - 1)}};
      mode->RemoveCardsCosts = mode->ClearPlayablesCosts = {{1, 1000 * times}};
      ++times;
    }
    stored->SaveConfig(costs);
  }
  template <class T>
  void Hold(Ref<T> value) {
    Top().Resources().Attach(Resolve<ObjectHolderAcrossControllersChildren<T>>()->GetDisposableFromBindObject(value));
  }
  template <class T>
  void Run(typename T::ArgsType args) {
    RunToEnd(Top().Children().Run(Factory<T>(Runner->Game()), args));
  }
  LevelPropertyBase& Deal() const {
    auto& index = Player().LevelIndex;
    return Levels->CropFields.at(size_t(index.CropIndex)).Levels.at(size_t(index.Index)).Original;
  }
  void KnowModes() const {
    Player().TutorialFlags->TutorialMode2InfoComplete = true;
    Player().TutorialFlags->TutorialMode3InfoComplete = GetLatestLevel(Player(), Player()).Number() >= 30;
  }

  void Propose(bool skip = false, bool refreshSkip = false, int stars = 0) {
    Open<LevelProposalChoiceState>(std::make_shared<MainMapLevelProposalStateEvent>(
        Player().LevelIndex, stars, Engine::vec2(0), Canvas(), nullptr, skip, refreshSkip));
  }
  /// A finger on the middle of the node that is shown under this name.
  void Touch(std::string_view path, double seconds = 1) {
    auto* node = Shown(path);
    REQUIRE_MESSAGE(node, "Nothing is shown as ", std::string(path));
    Input.Tap(ScreenPointOf(*node));
    Play(seconds);
  }
  static Engine::vec2 ScreenPointOf(const Engine::Node& node) {
    auto* camera = node.GetAbove<Engine::Canvas>()->ViewCamera();
    return Engine::vec2(camera ? camera->WorldToScreen(node.WorldPosition()) : node.WorldPosition());
  }
  Engine::Node* Shown(std::string_view path) const {
    auto first = path.substr(0, path.find('/'));
    auto search = [&](this auto& self, Engine::Node& node) -> Engine::Node* {
      if (!node.IsActive()) return nullptr;
      if (node.Name() == first) return first == path ? &node : node.FindBelow(path.substr(first.size() + 1));
      for (auto& child : node.Children()) {
        if (auto* found = self(*child)) return found;
      }
      return nullptr;
    };
    auto* found = search(*Canvas());
    return found && found->IsActiveInTree() ? found : nullptr;
  }
  std::string TextOf(std::string_view path) const {
    auto* node = Shown(path);
    return node ? node->Get<Engine::Text>()->Get() : "(not shown)";
  }
  bool HasStarted() const {
    return ExitedTo() && ExitedTo()->ControllerType.Is<Features::Playfield::RootPlayFieldState>();
  }

  Ref<Features::Map::Data::MapLevelData> Levels = std::make_shared<Features::Map::Data::MapLevelData>();
};

const std::vector<std::string_view> kPowerUps{FeaturesID::PowerUpFeature};
const std::vector<std::string_view> kModes{FeaturesID::PowerUpFeature, FeaturesID::NewGamePriceModesOpening,
                                           FeaturesID::LevelCostWithFreeRoundDiscountEnabled};
}  // namespace

TEST_CASE("the plain popup shows the level and takes its price once") {
  Popup game(12);
  game.Deal().Playfield[0].AddonType = Features::Playfield::Data::Cards::CardAddonType::SUICIDE;
  game.Player().CreditsMultiplierRounds = 2;
  game.Propose(false, false, 2);
  game.WritePictures("level_start_plain");
  CHECK(game.TextOf("_levelNumberText") == "12");
  CHECK(game.TextOf("_levelCostText").ends_with("2,000"));
  CHECK(game.Shown("_bombObject"));
  CHECK(!game.Shown("AdOfferBadgeLevelProposalView"));
  CHECK(!game.Shown("_ladderObject"));
  CHECK(game.Shown("_activeStars_1"));
  CHECK(!game.Shown("_activeStars_2"));

  auto& play = *game.Shown(kPlay)->Get<Engine::Button>();
  game.Input.Tap(game.ScreenPointOf(play.Owner()));
  game.Touch(kPlay, 0.05);
  play.Clicked();
  game.Play(1);
  CHECK(game.HasStarted());
  CHECK(game.Player().Credits == 8000);
  CHECK(game.Player().CreditsMultiplierRounds == 1);
  CHECK(GetPlayerLevelProperty(game.Player(), game.Player().LevelIndex)->NumStarted == 1);
  REQUIRE(game.Noted->Levels.size() == 1);
  CHECK(game.Noted->Levels[0].StartLevelConfig.CreditsMultiplierFactor == 2);
  CHECK(game.Resolve<Features::Playfield::Data::LevelEndedData>()->ActualLevelCost == 2000);
}

TEST_CASE("a closed popup costs nothing, can be opened again, and forgets what was picked in it") {
  Popup game(32, kPowerUps);
  auto tapBeside = [&] {
    game.Input.Tap({2, 2});
    game.Play(1);
  };
  std::function<void()> ways[] = {[&] { game.Touch(kClose); }, [&] { game.PressBack(); }, tapBeside};
  for (auto& close : ways) {
    game.Propose();
    REQUIRE(game.Shown(kPlay));
    game.Touch("_firstPowerUpView/_powerUpBtn");
    close();
    CHECK(game.HasGoneBack());
    CHECK(!game.Shown("LevelProposalStructureView"));
  }
  CHECK(game.Player().Credits == 10'000);
  game.Propose();
  game.Touch(kPlay);
  CHECK(!game.Noted->Levels.at(0).StartLevelConfig.PowerUpRemoveCardsAtStart);
}

TEST_CASE("a level is paid with a free round, credits, both, or not at all") {
  const struct {
    GamePriceMode Mode;
    int Credits, FirstRounds, SecondRounds;
    int CreditsLeft, FirstRoundsLeft, SecondRoundsLeft;
    bool Starts;
  } cases[] = {
      {GamePriceMode::Mode1, 5000, 2, 2, 5000, 1, 2, true}, {GamePriceMode::Mode1, 1999, 0, 2, 1999, 0, 2, false},
      {GamePriceMode::Mode2, 5000, 2, 2, 5000, 2, 1, true}, {GamePriceMode::Mode2, 4000, 0, 0, 0, 0, 0, true},
      {GamePriceMode::Mode2, 5000, 2, 0, 3000, 1, 0, true}, {GamePriceMode::Mode2, 1999, 2, 0, 1999, 2, 0, false},
  };
  Popup game(26, kModes);
  game.KnowModes();
  auto& player = game.Player();
  for (auto& c : cases) {
    for (bool skip : {false, true}) {
      INFO("case ", &c - cases, ", skipped: ", skip);
      game.Resolve<Features::Modes::IModesFacade>()->SetMode(c.Mode);
      player.Credits = c.Credits;
      player.FreeRounds = c.FirstRounds;
      player.FreeRoundsMode2 = c.SecondRounds;
      game.Noted->Stores.clear();
      game.Balances->AreHeldBack = false;
      game.Propose(skip);
      if (!skip) game.Touch(kPlay);
      CHECK(game.HasStarted() == c.Starts);
      CHECK(game.Balances->AreHeldBack == c.Starts);
      CHECK(player.Credits == c.CreditsLeft);
      CHECK(player.FreeRounds == c.FirstRoundsLeft);
      CHECK(player.FreeRoundsMode2 == c.SecondRoundsLeft);
      REQUIRE(game.Noted->Stores.size() == (c.Starts ? 0 : 1));
      if (c.Starts) continue;
      CHECK(game.Noted->Stores[0].PersonalOfferTriggerBeforeOpen == PersonalOfferTrigger::OutOfCreditsOnLevelStart);
      CHECK(game.HasGoneBack());
    }
  }
}

TEST_CASE("a level that doesn't start gives back all that it took") {
  Popup game(22, kPowerUps);
  auto& player = game.Player();
  player.CreditsMultiplierRounds = 1;
  game.Propose();
  game.Touch("_firstPowerUpView/_powerUpBtn");

  SUBCASE("when its request can't be made") {
    LogCapture log;
    game.Noted->FailsToPrepare = true;
    game.Touch(kPlay);
    CHECK(game.HasGoneBack());
  }
  SUBCASE("when the level itself fails") {
    game.Touch(kPlay);
    CHECK(player.PowerUpRemoveCardsAtStart == 2);
    game.Noted->Levels.at(0).OnFailedToStart();
    game.Noted->Levels.at(0).OnFailedToStart();
  }
  CHECK(player.Credits == 10'000);
  CHECK(player.CreditsMultiplierRounds == 1);
  CHECK(player.PowerUpRemoveCardsAtStart == 3);
  CHECK(GetPlayerLevelProperty(player, player.LevelIndex)->NumStarted == 0);
  CHECK(!game.Balances->AreHeldBack);
}

TEST_CASE("a request that can't be served goes back") {
  Popup game(12);
  LogCapture log;
  SUBCASE("its skipping no longer holds") { game.Propose(true, true); }
  SUBCASE("the level has no deal") {
    game.Levels->CropFields.clear();
    game.Propose(true);
  }
  SUBCASE("the level lies on another map") {
    game.Player().MapIndex = 1;
    game.Propose();
  }
  SUBCASE("the map has no costs") {
    game.Player().MapIndex = 1;
    game.Propose(true);
  }
  CHECK(game.HasGoneBack());
  CHECK(game.Player().Credits == 10'000);
}

TEST_CASE("power-ups are picked, explained and bought in the popup") {
  Popup game(32, kPowerUps);
  auto& player = game.Player();
  player.PowerUpClearPlayables = 0;
  game.Propose();
  game.Touch("_firstPowerUpView/_powerUpBtn");
  game.WritePictures("level_start_power_ups");
  game.Touch("_infoButton");
  game.WritePictures("level_start_power_ups_described");
  game.Touch("_infoButton");

  game.Touch("_wildDropPowerUpView/_powerUpBtn");
  CHECK(game.IsIn<PowerUpGenericPopupState>());
  game.PressBack();

  game.Touch("_windmillPowerUpView/_powerUpBtn");
  game.WritePictures("power_up_purchase");
  player.Credits = 2999;
  game.Touch(kBuy);
  CHECK(int(game.Noted->Stores.at(0).PurchaseSourceType) == 41);
  game.Touch("PowerUpPurchasePopup/_closeButton");
  player.Credits = 10'000;
  game.Touch("_windmillPowerUpView/_powerUpBtn");
  auto& buy = *game.Shown(kBuy)->Get<Engine::Button>();
  game.Touch(kBuy, 0.05);
  buy.Clicked();
  game.Play(1);
  CHECK(player.Credits == 7000);
  CHECK(std::ranges::count(game.Analytics->Names(), "booster_purchased") == 1);

  game.Touch(kPlay);
  auto& start = game.Noted->Levels.at(0).StartLevelConfig;
  CHECK((start.PowerUpRemoveCardsAtStart && start.PowerUpClearPlayables && !start.PowerUpWildDrop));
  CHECK(player.PowerUpRemoveCardsAtStart == 2);
  CHECK(player.PowerUpClearPlayables == 2);
}

TEST_CASE("changing the mode changes the price and gives bought packs back") {
  Popup game(26, kModes);
  game.KnowModes();
  auto& player = game.Player();
  player.PowerUpRemoveCardsAtStart = 0;
  game.Propose(false, false, 2);
  game.Touch("_firstPowerUpView/_powerUpBtn");
  game.Touch(kBuy);
  CHECK(player.Credits == 7000);
  CHECK(game.Shown("_firstPowerUpView/_powerUpCheckMark"));
  game.WritePictures("level_start_classic");

  game.Touch(kPlus);
  CHECK(game.TextOf("_modeNameText") == "Silver");
  CHECK(game.TextOf("_levelCostText").ends_with("4,000"));
  CHECK(player.Credits == 10'000);
  CHECK(!game.Shown("_firstPowerUpView/_powerUpCheckMark"));

  game.Touch(kPlus);
  CHECK(game.TextOf("_descriptionText") == "Opens at level 30");
  game.WritePictures("level_start_silver");
  game.Touch("_wildDropPowerUpView/_powerUpBtn");
  CHECK(!game.Shown("_descriptionText"));

  game.Touch("ModePowerUpsLevelProposalView/_infoButton");
  game.WritePictures("power_ups_info");
  game.PressBack();
  game.Touch("ModeLevelProposalView/_infoButton");
  game.WritePictures("modes_info");
  game.Touch("InfoModesPopup/_closeButton");
  CHECK(!game.Shown("InfoModesPopup"));

  game.Touch(kMinus, 0.05);
  game.Touch(kPlus, 0.05);
  game.Touch(kPlay);  // nobody has seen this price yet
  CHECK(player.Credits == 10'000);
  game.Touch(kPlay);
  CHECK(game.Noted->Levels.at(0).LevelCostByMode.Mode == GamePriceMode::Mode2);
  CHECK(player.Credits == 6000);
}

TEST_CASE("the signs of the price modes say how much more these pay") {
  using LocalServices::Json;
  auto read = [](const std::string& file) { return Json::parse(std::ifstream("content/services/" + file)); };
  // What a draw brings on average.
  auto average = [](const Json& draws, const char* prize) {
    double sum = 0, weights = 0;
    for (auto& draw : draws) {
      double weight = draw.at("weight");
      sum += weight * draw.at(prize).front().at("skuData").at("amount").get<double>();
      weights += weight;
    }
    return sum / weights;
  };
  auto gems = read("configurations/my_farm_loot_config.json").at("lootModes");
  auto ribbons = read("configurations/deco_currency_spinner.json").at("spinners");
  auto energy = read("dice.json").at("energyModeMultiplier");
  auto clover = read("contests.json").at("contests").at("Tournament").at("additionalData").at("modeMultipliers");

  const std::pair<const char*, std::function<double(size_t)>> rewards[] = {
      {"DynamicAreaMyFarm", [&](size_t mode) { return average(gems[mode].at("lootConfig"), "reward"); }},
      {"DynamicDecoCurrency", [&](size_t mode) { return average(ribbons[mode].at("weightedRewards"), "rewards"); }},
      {"DynamicAreaDice", [&](size_t mode) { return energy.at(std::to_string(mode)).get<double>(); }},
      {"DynamicAreaTournaments", [&](size_t mode) { return clover.at(std::to_string(mode)).get<double>(); }}};

  Popup game(32, kModes);
  game.Propose();
  for (size_t mode : {0, 1, 2}) {
    auto& signs = *game.Canvas()->FindBelow("Mode" + std::to_string(mode + 1));
    for (auto& [area, amount] : rewards) {
      CAPTURE(area);
      CHECK(signs.Find(std::string(area) + "/Value")->Get<Engine::Text>()->Get() ==
            fmt::format("×{:.2g}", amount(mode) / amount(0)));
    }
  }
}

TEST_CASE("a feature's part dresses the popup, also that of the leagues") {
  struct Dresser : LevelProposalPart {
    Task<> OnInitialize(ILevelProposalPopup* popup, CancellationToken) override {
      using enum DynamicAreaFeatureType;
      auto& modes = *popup->Content().ModeRequest;
      modes.WinStreakType = WinStreakType::CRM;
      modes.EnabledFeaturesList = {DynamicDecoCurrency, DynamicAreaDice, DynamicAreaTournaments, DynamicAreaMyFarm};
      auto& view = dynamic_cast<LevelProposalModeView&>(popup->View());
      view.EnableDynamicArea();
      view.AdOfferBadge().Show();
      view.CostView().ShowLevelDiscount("1,750");
      view.CostView().UpdateDiscountTimer(3725);
      return {};
    }
    Task<> Running(CancellationToken) override { return {}; }
  };
  Popup game(26, kModes, true);
  game.KnowModes();
  game.Runner->Game()->Bind<Dresser>().Joins<LevelProposalParts>();
  game.Propose();
  game.WritePictures("level_start_dressed");
  CHECK(game.Shown("MasterLeaguesBackGroundLevelProposalView"));
  CHECK(game.Shown("_winStreakPartView"));
  CHECK(game.Shown("DynamicAreaDice"));
  CHECK(!game.Shown("DynamicDecoCurrency"));
  CHECK(game.TextOf("_levelDiscountTimerText") == "62m5s");
}

TEST_CASE("the line below a level tells how far its crop is") {
  Popup game(16);
  auto behaviours = game.Runner->Game()->ResolveAll<ILevelProposalGameEventSpecificBehaviour>();
  auto lineOf = [&](int level) {
    auto request = std::make_shared<MainMapLevelProposalStateEvent>(GetCropLevelIndex(MainMapLevelNumber(level)), 0,
                                                                    Engine::vec2(0), nullptr, nullptr);
    auto pieces = RunToEnd(FindBehaviour(behaviours, *request)->GetProgressInfo(request));
    return std::accumulate(pieces.begin(), pieces.end(), std::string());
  };
  CHECK(lineOf(15) == "From here on in this crop, you won 1 level.");
  CHECK(lineOf(16) == "Win this level to open the next one.");
  CHECK(lineOf(5) == "Play again for more stars.");
  SetProgressToLevel(game.Player(), game.Player(), MainMapLevelNumber(4), 3);
  GetPlayerLevelProperty(game.Player(), GetCropLevelIndex(MainMapLevelNumber(3)))->NumStars = 3;
  CHECK(lineOf(3) == "Three stars! Nobody could do better.");
  CHECK(lineOf(4) == "Win this level to ripen more of your crop.");
}

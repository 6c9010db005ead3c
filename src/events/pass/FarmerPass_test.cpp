#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "common/finance/FinanceProcessor.h"
#include "common/player/PlayerFixture.h"
#include "common/player/records/TutorialRecords.h"
#include "common/rewards/RewardValue.h"
#include "events/pass/FarmerPassFacade.h"
#include "events/pass/MissionRules.h"
#include "events/pass/MissionsMilestonesService.h"
#include "events/pass/MissionsPopupRelays.h"
#include "events/pass/MissionsService.h"
#include "events/pass/api/FarmerPassFlags.h"
#include "framework/controllers/TestTree.h"
#include "net/http/ScriptedHttp.h"

using namespace Common;
using namespace Features::Missions;

namespace {

/// Keeps the pass's own goods in its record, and counts all others.
struct PassPurse : Object, IFinanceProcessor {
  explicit PassPurse(Ref<IRepository<FarmerPassData>> pass) : Pass(std::move(pass)) {}
  bool IsEnough(const IPrice&) const override { return true; }
  Subscription SubscribeEnoughChanged(Ref<const IPrice>, std::function<void(bool)>) override { return {}; }
  bool Process(Ref<IPrice> price, const SkuChangeInfo&, bool) override {
    Add(*price, -1);
    return true;
  }
  bool Process(Ref<IReward> reward, const SkuChangeInfo&, bool) override {
    auto* list = dynamic_cast<RewardListContainer*>(reward.get());
    for (auto& each : list ? list->RewardsList : RewardList{reward}) Add(*each, 1);
    return true;
  }
  void Add(const ITransaction& goods, int sign) {
    int amount = sign * dynamic_cast<const ITransactionWithAmount&>(goods).Amount;
    Granted[goods.Kind] += amount;
    if (goods.Kind == RewardSkuId::MissionPoints) Pass->Get()->MissionPointsBalance += amount;
    if (goods.Kind == RewardSkuId::GoldenTicket) Pass->Get()->GoldenTicketAmount += amount;
  }
  Ref<IRepository<FarmerPassData>> Pass;
  std::map<RewardSkuId, int> Granted;
};

struct PassRun : ISegmentConfig {
  std::string Hash;
  JsonText Value;
  double Start = 1, End = 2'000'000;
  const std::string& GetName() const override { return Hash; }
  const JsonText* GetRawValue() const override { return Value.Text.empty() ? nullptr : &Value; }
  const std::string& GetHash() const override { return Hash; }
  double GetStartTimestamp() const override { return Start; }
  double GetEndTimestamp() const override { return End; }
  void RequestUpdateState() override {}
  void RequestUpdateAndUnstickState() override {}
};

struct Surroundings : Object,
                      ILoginState,
                      ITickerProvider,
                      INarrativeEnergy,
                      Features::Narrative::INarrativeForMissions {
  int Energy = 0;
  bool IsLoggedIn() const override { return true; }
  std::int32_t EnergyBalance() const override { return Energy; }
  std::int32_t EnergyCap() const override { return 10; }
  void AddEnergy(std::int32_t change) override { Energy += change; }
  bool IsFeatureLoaded() const override { return true; }
  double TimeToEndSeconds() const override { return 100; }
  void RequestNarrativeEnergyCollectedEvent(const RewardList&, const std::string&, const std::string&) override {}
};

struct UnusedHarvest : Object, Features::Harvest::IHarvestTimerController {
  void SetHarvestReady() override {}
  double GetHarvestTimeLeft() const override { return 0; }
  void ResetHarvestTimer() override {}
};

struct InstalledAssets : Object, IShadowPreloadAssetsController {
  bool IsPreloadInProcess(const std::string&) const override { return false; }
  Task<> WaitForPreloadComplete(std::string) override { return {}; }
  Ref<DownloadReporter> GetCurrentProgressStatus(const std::string&) const override { return nullptr; }
  Task<bool> NeedToPreloadAsset(std::string, CancellationToken) override { co_return false; }
  Task<> PreloadAsset(std::string, CancellationToken) override { return {}; }
};

std::string MissionText(const std::string& id, const std::string& type = "levels", int amount = 3,
                        int end = 2'000'000) {
  return R"({"id": ")" + id + R"(", "missionType": ")" + type + R"(", "missionAmount": )" + std::to_string(amount) +
         R"(, "endTime": )" + std::to_string(end) + R"(000, "progress": 99, "skuRewards": {"130": {}, "junk": {},
         "4200291": {"skuData": {"amount": 200}}, "4200282": {"skuData": {"amount": 1, "missionPoints": 7}}}})";
}

/// The rules of the pass on a real record. Each free side pays one undo and each premium side one wild card.
struct PassGame : PlayerFixture {
  explicit PassGame(std::string folder = "") : PlayerFixture(std::move(folder)) {
    auto options = std::make_shared<OptionsRoot>();
    Config->RegisterInRoot(*options);
    std::make_shared<OptionsProvider<MissionsConfig>>()->RegisterInRoot(*options);
    Services->Unbind<OptionsRoot>();
    Services->Bind(options);
    Services->Bind<Surroundings>(World)
        .As<ILoginState, ITickerProvider, INarrativeEnergy, Features::Narrative::INarrativeForMissions>();
    Services->Bind<IUserSessionNotifier>(Sessions);
    Services->Bind<Http::ScriptedHttp>(Server).As<Http::IHttpService>().Id("authorized");
    Services->Bind(std::make_shared<ServerSideInfo>("https://s/"));
    Services->Bind<PassPurse>().As<IFinanceProcessor>().Single();
    Services->Bind<DeviceInfo>().As<IDeviceInfo>().Single();
    Services->Bind<CommonAnalytics>().Single();
    Services->Bind<InstalledAssets>().As<IShadowPreloadAssetsController>().Single();
    Services->Bind<UnusedHarvest>().As<Features::Harvest::IHarvestTimerController>().Single();
    Services->Bind<MissionsService>()
        .As<IMissionsDataProvider, IMissionsDataUpdater>()
        .Joins<FarmerPassSteps>("MissionsService")
        .Single();
    Services->Bind<FarmerPassConfigHandler>()
        .As<IFarmerPassConfigHandler>()
        .Joins<FarmerPassSteps>("FarmerPassConfigHandler")
        .Single();
    Services->Bind<MissionsMilestonesService>().As<IMilestonesDataProvider, IMilestonesDataUpdater>().Single();
    BindSingles<MissionsConfigService, MissionNarrativeEnergyRewardsConversionHandler, FarmerPassNotifier,
                MissionsAnalyticsService, FarmerPassAssetsFacade, FarmerPassFacade>();
    Start();
    Player().TutorialFlags->TutorialFarmerPassPopupShown = true;
    Features->Active = {std::string(FeaturesID::FarmerPass), std::string(FeaturesID::FarmerPassPremiumEnabled)};
    Missions = Services->Resolve<MissionsService>();
    Trail = Services->Resolve<MissionsMilestonesService>();
    Facade = Services->Resolve<FarmerPassFacade>();
    Configure("A", {100, 250, 500});
  }
  ~PassGame() {
    Facade->Dispose();
    Workers::WaitUntilIdle();
    FrameLoop::Main().Step(0);
  }
  template <class... T>
  void BindSingles() {
    (Services->Bind<T>().Single(), ...);
  }

  void Configure(const std::string& name, std::vector<int> targets) {
    MilestonesConfig config;
    auto run = std::make_shared<PassRun>();
    run->Hash = name + ToJson(targets);
    config.Raw = run;
    config.ConfigName = name;
    auto add = [&](int target, bool isRegular) {
      auto one = [](std::string sku) {
        return ParseJson<NamedRewardMap>("{\"" + sku + R"(": {"skuData": {"amount": 1}}})");
      };
      config.Milestones.push_back(
          {.Target = target, .TrailType = "FREE", .RewardsDto = one("132"), .IsRegular = isRegular, .Weight = 1});
      config.Milestones.push_back(
          {.Target = target, .TrailType = "PREMIUM", .RewardsDto = one("130"), .IsRegular = isRegular, .Weight = 1});
    };
    for (int target : targets) add(target, true);
    add(300, false);
    Config->ChangeValue(config);
  }
  static Http::HttpResponse AnswerWith(const std::string& rows, int status = 200) {
    return {200, {}, R"({"status": )" + std::to_string(status) + R"(, "missions": {"regularV4": )" + rows + "}}"};
  }
  /// The pass starts anew and fetches these rows.
  void Fetch(const std::string& rows, int status = 200) {
    Server->Answers = {AnswerWith(rows, status)};
    Facade->Dispose();
    Facade->Init();
    PassFrames();
  }
  static void PassFrames() {
    for (int frame = 0; frame < 3; ++frame) FrameLoop::Main().Step(0.01);
  }
  std::string ActiveIds() const {
    std::string ids;
    for (auto& mission : Missions->GetActiveMissions()) ids += mission->Id;
    return ids;
  }
  /// A field of each event of this type.
  std::string Reported(const std::string& type, const std::string& field) const {
    std::string values;
    for (auto& event : Analytics->Events) {
      if (event.Name == type) values += event.Fields[field].Text;
    }
    return values;
  }
  FarmerPassData& Pass() { return *Player().FarmerPassData; }
  int Granted(RewardSkuId kind) const { return Services->Resolve<PassPurse>()->Granted[kind]; }

  Ref<Surroundings> World = std::make_shared<Surroundings>();
  Ref<IUserSessionNotifier> Sessions = std::make_shared<IUserSessionNotifier>();
  Ref<Http::ScriptedHttp> Server = std::make_shared<Http::ScriptedHttp>();
  Ref<OptionsProvider<MilestonesConfig>> Config = std::make_shared<OptionsProvider<MilestonesConfig>>();
  Ref<MissionsService> Missions;
  Ref<MissionsMilestonesService> Trail;
  Ref<FarmerPassFacade> Facade;
};

std::vector<int> TargetsOf(const MilestoneList& milestones) {
  std::vector<int> targets;
  for (auto& milestone : milestones) targets.push_back(milestone->Target);
  return targets;
}

}  // namespace

TEST_CASE("fetched rows are merged into the stored ones") {
  PassGame game;
  auto a = MissionText("a"), b = MissionText("b", "play_hearts"), c = MissionText("c");
  game.Fetch("[[" + b + "," + a + "," + b + "], [" + MissionText("old", "levels", 3, 5) + "], [" + c + "]]");
  CHECK(game.ActiveIds() == "bc");
  CHECK(game.Player().MissionsData->RegularGroupData0->RegularMissionsRow.size() == 2);
  auto hearts = game.Missions->GetActiveMissions()[0];
  CHECK(hearts->Progress == 0);
  CHECK(hearts->RewardsDto.size() == 2);
  CHECK(game.Facade->IsReadyToUse());

  game.Fetch("[]", 500);
  CHECK(game.ActiveIds() == "bc");
  CHECK(game.Server->Requests.back().Content->Content.contains(R"("missionId": "c")"));

  game.Fetch("[[" + a + "," + b + "], []]");
  game.Missions->TryToStoreMissionsCardProgress(MissionType::SpecificSuitHearts, 1);  // before anybody has looked
  CHECK(hearts->StoredProgress == 1);
  CHECK(game.ActiveIds() == "b");
  CHECK(game.Reported("mission_v3_technical", "mission_uuid") == R"("c")");

  LogCapture log;
  game.Fetch("[[" + MissionText("b", "frog_levels") + "], [" + MissionText("none", "levels", 0) + "," + a + "]]");
  CHECK(game.ActiveIds() == "a");
  CHECK(game.ActiveIds() == "a");
  CHECK(game.Reported("mission_v3_technical", "mission_uuid") == R"("c""none""b")");
  CHECK(log.Lines(LogLevel::Error).size() == 1);
}

TEST_CASE("missions that were asked for before another user came aren't that user's") {
  PassGame game;
  game.Fetch("[]");
  game.Server->Answers = {PassGame::AnswerWith("[[" + MissionText("former") + "]]"),
                          PassGame::AnswerWith("[[" + MissionText("own") + "]]")};
  game.Missions->LookForNextRun();
  game.Sessions->UserChanged("another");
  game.PassFrames();
  CHECK(game.ActiveIds() == "own");
}

TEST_CASE("a completed mission waits for its claim, pays once and makes way for the next") {
  PassGame game;
  game.World->Energy = 10;
  game.Fetch("[[" + MissionText("a") + "," + MissionText("b", "streaks") + "]]");
  game.Pass().MissionPointsBalance = game.Pass().MissionPointsViewedFreemium = 90;
  game.Missions->TryToApplyMissionsProgress(MissionType::CompleteLevels, kEmptyGuid, 3);
  CHECK(game.Missions->GetMissionPointsForCompletedMissions() == 207);
  CHECK(!game.Missions->ShouldCollectUncollectedMissionsRewards());
  game.Clock->Now += 86'400;
  CHECK(game.Missions->ShouldCollectUncollectedMissionsRewards());
  game.Fetch("[[" + MissionText("b", "streaks") + "]]");

  game.Facade->ClaimMissionsRewardsAndSaveProgress();
  game.Facade->ClaimMissionsRewardsAndSaveProgress();
  CHECK(game.Pass().MissionPointsBalance == 297);
  CHECK(game.ActiveIds() == "b");
  CHECK(!game.Missions->ShouldCollectUncollectedMissionsRewards());
  CHECK(game.Reported("my_trail_progression", "milestone_bar_status") ==
        R"("bar_completed""bar_started""bar_completed""bar_started")");
  CHECK(game.Reported("my_trail_progression", "milestone_bar_current_progress") == "10015015040");
  CHECK(game.Trail->GetCompletedMilestones().size() == 2);
}

TEST_CASE("energy that the story puzzle has no room for is converted, that of the next missions first") {
  for (auto [balance, active, next] : {std::tuple{8, 2, 0}, {7, 2, 1}, {6, 2, 2}, {9, 1, 0}, {10, 0, 0}}) {
    CAPTURE(balance);
    PassGame game;
    game.World->Energy = balance;
    game.Fetch("[[" + MissionText("a") + "," + MissionText("b") + "], [" + MissionText("c") + "," + MissionText("d") +
               "]]");
    auto energyOf = [](const MissionList& missions) {
      return GetRewardValue(missions.at(0)->RewardsList, RewardSkuId::NarrativeEnergy) +
             GetRewardValue(missions.at(1)->RewardsList, RewardSkuId::NarrativeEnergy);
    };
    CHECK(energyOf(game.Missions->GetActiveMissions()) == active);
    CHECK(energyOf(game.Missions->GetNextMissionsToActivate()) == next);
    game.World->Energy = 0;
    game.World->RestoreNarrativesRequested();
    CHECK(energyOf(game.Missions->GetActiveMissions()) == 2);
  }
}

TEST_CASE("a changed configuration keeps what is reached; another name, or the end, resets the pass") {
  PassGame game;
  game.Configure("A", {100, 250, 500, 800});
  game.Fetch("[]");
  game.Pass().MissionPointsBalance = 260;
  game.Configure("A", {100, 300, 600, 900, 1200});
  CHECK(TargetsOf(game.Pass().RegularMilestonesTrail) == std::vector{100, 250, 500, 600, 900, 1200});
  CHECK(game.Pass().RegularMilestonesTrail[3]->StartTarget == 500);

  auto handler = game.Services->Resolve<IFarmerPassConfigHandler>();
  handler->SetConfigurationUpdateRestrictionTo(true);
  game.Analytics->Events.clear();
  game.Configure("B", {40});
  game.Pass().GoldenTicketAmount = 1;  // bought, and not used yet
  CHECK(game.Pass().ConfigName == "A");
  handler->SetConfigurationUpdateRestrictionTo(false);
  auto told = game.Analytics->Names();
  CHECK(std::vector(told.end() - 3, told.end()) ==
        std::vector<std::string>{"farmer_pass_stop", "farmer_pass_reset_data", "farmer_pass_start"});
  CHECK(game.Granted(RewardSkuId::FreeUndo) == 2);  // milestones that nobody had come to collect
  CHECK(game.Granted(RewardSkuId::FreeWild) == 2);  // and what the ticket was bought for
  CHECK(game.Pass().MissionPointsBalance == 0);
  CHECK(game.Pass().GoldenTicketAmount == 0);

  handler->SetConfigurationUpdateRestrictionTo(true);
  game.Clock->Now = 2'000'001;
  game.World->TickElapsed();
  CHECK(game.Trail->HasRegularMilestones());
  game.Pass().MissionPointsBalance = 40;
  game.Trail->ClaimMilestonesRewardsAndFireBonusEvents();
  game.Pass().GoldenTicketAmount = 1;
  game.Trail->ActivateGoldenTrail();  // its congratulation was open as the pass ended
  CHECK(game.Pass().IsGoldenTrailActive);
  handler->SetConfigurationUpdateRestrictionTo(false);
  game.World->TickElapsed();
  CHECK(!game.Pass().IsActive);
  CHECK(game.Granted(RewardSkuId::FreeWild) == 3);
  CHECK(!game.Trail->GetCurrentMilestone());

  game.Configure("C", {40, 90});  // known two days before it begins
  game.Pass().MissionPointsBalance = 70;
  game.Trail->ClaimMilestonesRewardsAndFireBonusEvents();
  game.Pass().MissionPointsBalance = 95;
  game.Clock->Now = 1'000'000;
  game.Configure("C", {40, 90});
  CHECK(game.Pass().IsActive);
  // What was won since counts, and what is paid isn't due again.
  CHECK(game.Trail->GetCompletedMilestones().size() == 1);
}

TEST_CASE("a pass ends with its withdrawn configuration, and with no other that is missing") {
  PassGame game;
  game.Fetch("[]");
  MilestonesConfig config;
  bool isOver = false;
  SUBCASE("withdrawn") { isOver = true; }
  SUBCASE("awaited by another account") { game.Repository<UnsyncedData>()->Get()->UserID = "other"; }
  SUBCASE("unreadable") {
    auto run = std::make_shared<PassRun>();
    run->Value = {"{}"};
    config.Raw = run;
  }
  SUBCASE("ended by the device's wrong clock") {
    game.Clock->IsSynchronized = false;
    game.Clock->Now = 2'000'001;
    game.World->TickElapsed();
  }
  game.Config->ChangeValue(config);
  CHECK(game.Pass().IsActive == !isOver);
}

TEST_CASE("the popup is asked for once rewards have waited for a day") {
  PassGame game;
  game.BindSingles<MissionsShowPopupObserver>();
  game.Services->Bind<MissionsAutoShowPopupController>();
  game.Fetch("[[" + MissionText("a") + "]]");
  std::vector<MissionsPopupRequestSource> requests;
  auto listening = game.Services->Resolve<MissionsShowPopupObserver>()->MissionsPopupRequested.Subscribe(
      [&](auto source) { requests.push_back(source); });
  auto visitHub = [&](double secondsLater) {
    game.Clock->Now += secondsLater;
    TestTree hub;
    hub.Children().InitAndRun(Factory<MissionsAutoShowPopupController>(game.Services)).Forget();
    FrameLoop::Main().Step(0.01);
    game.World->TickElapsed();
  };
  game.Missions->TryToApplyMissionsProgress(MissionType::CompleteLevels, kEmptyGuid, 3);
  visitHub(86'399);
  CHECK(requests.empty());
  visitHub(1);
  game.World->TickElapsed();  // the hub has gone
  game.Facade->ClaimMissionsRewardsAndSaveProgress();
  visitHub(2'000'000);
  CHECK(requests == std::vector{MissionsPopupRequestSource::AutoOpen});
  CHECK(game.Reported("farmer_pass_collecting", "uncollected_rewards_from") == R"("missions")");
}

TEST_CASE("doors go on behind the trail, and are paid by the claim after its last milestone") {
  PassGame game;
  game.Fetch("[]");
  game.Pass().MissionPointsBalance = 1400;
  game.Trail->GenerateMysteryDoorsByBalance(1400);
  CHECK(TargetsOf(game.Pass().MysteryDoorsTrail) == std::vector{800, 1100, 1400, 1700});
  for (int paid : {3, 6, 6}) {
    game.Trail->ClaimMilestonesRewardsAndFireBonusEvents();
    game.Trail->SaveViewedMissionPoints();
    CHECK(game.Granted(RewardSkuId::FreeUndo) == paid);
  }
  CHECK(game.Reported("bonus", "bonus_type")
            .starts_with(R"("my_trail_milestone""my_trail_milestone""my_trail_completed""my_trail_door")"));
  CHECK(game.Trail->GetMilestone(130, 0)->CurrentProgressValue == 30);
}

TEST_CASE("each side of each regular milestone is paid once, in whatever order the trail is used") {
  for (int seed = 0; seed < 25; ++seed) {
    CAPTURE(seed);
    PassGame game;
    game.Fetch("[]");
    auto& trail = *game.Trail;
    Random random(seed);
    for (int step = 0; step < 16; ++step) {
      switch (random.Next(0, 6)) {
        case 0: game.Pass().MissionPointsBalance = std::min(game.Pass().MissionPointsBalance + 170, 700); break;
        case 1: trail.SaveViewedMissionPoints(); break;
        case 2: trail.ClaimMilestonesRewardsAndFireBonusEvents(); break;
        case 3: trail.ClaimMilestonesPremiumRewardsAndFireBonusEvents(); break;
        case 4: trail.CompletePremiumMilestoneTutorial(); break;
        default: trail.CanPurchaseGoldenTicket() ? trail.PurchaseGoldenTicket(0, "") : trail.ActivateGoldenTrail();
      }
    }
    game.Pass().MissionPointsBalance = 700;
    if (trail.CanPurchaseGoldenTicket()) trail.PurchaseGoldenTicket(0, "");
    trail.ActivateGoldenTrail();
    trail.ClaimMilestonesRewardsAndFireBonusEvents();
    CHECK(game.Granted(RewardSkuId::FreeUndo) == 3);
    CHECK(game.Granted(RewardSkuId::FreeWild) == 3);
    CHECK(game.Pass().GoldenTicketAmount == 0);
  }
}

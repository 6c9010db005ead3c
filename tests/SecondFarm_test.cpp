// Seconds: 120
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "farm/v2/api/FarmV2Flags.h"
#include "farm/v2/hud/FarmV2TaskManager.h"
#include "farm/v2/states/FarmV2States.h"
#include "tests/SurePlayer.h"

using namespace Features::FarmV2;

namespace {

constexpr auto kProgressPath = "brm-my-farm-service/public/v1/progress";

/// The second farm, offered as soon as the server says so.
struct SecondFarmer : SurePlayer {
  struct FollowsServer : FarmV2FlagTest {
    explicit FollowsServer(Ref<ISegmentationProvider> flags) : Flags(std::move(flags)) {}
    bool IsEnabled() const override { return Flags->IsActiveFeature(FeaturesID::MyFarmV2); }
    Ref<ISegmentationProvider> Flags;
  };
  explicit SecondFarmer(const std::filesystem::path& folder = {})
      : SurePlayer(folder, {.Level = 12, .Flags = {{"MyFarmV2", true}}}) {
    auto& game = *Runner->Game();
    game.Bind<FollowsServer>().As<FarmV2FlagTest>().Single();
  }
  FarmV2Status Status() const { return Resolve<FarmV2Feature>()->Status(); }
  void Enter() {
    WaitForMap();
    PlayUntil("the badge", [this] { return Status() == FarmV2Status::Active && Shows("FarmV2PermanentBadge"); });
    Play(1);
    Touch(*Find("FarmV2PermanentBadge/_badgeButton"));
  }
  void WaitForFarm() {
    PlayUntil("the second farm", [this] {
      auto core = FindRunning<FarmV2CoreState>(*RootController::Instance());
      return core && core->CurrentState() == ControllerState::Running && !Shows("CloudsPreloader");
    });
    Play(1.5);
  }
  /// What the area's item shows.
  std::string LookOf(int areaId, int taskId) const {
    auto* body = Find("Area_" + std::to_string(areaId) + "/task_" + std::to_string(taskId) + "/Body");
    return body->GetBelow<Engine::SpriteRenderer>(Engine::Search::ActiveOnly)->Picture().Name();
  }
};

}  // namespace

TEST_CASE("no player is offered the second farm, whatever the server says") {
  SurePlayer game({.Level = 12, .Flags = {{"MyFarmV2", true}}});
  game.WaitForMap();
  game.Play(3);
  CHECK(game.Resolve<FarmV2Feature>()->Status() == FarmV2Status::Disable);
  CHECK_FALSE(game.Shows("FarmV2PermanentBadge"));
  CHECK_FALSE(game.Resolve<FarmV2Feature>()->IsFeatureAvailable());
}

TEST_CASE("the second farm shows what the player has built, and leads back to the map") {
  SecondFarmer game;
  game.Enter();
  game.WaitForFarm();
  game.WritePictures("farm_v2");
  CHECK(game.LookOf(1, 5) == "gate_1");  // a finished area
  CHECK(game.LookOf(2, 3) == "tractor_1");
  CHECK(game.LookOf(2, 4) == "paddock_0");
  CHECK(game.LookOf(3, 1) == "mill_0");
  CHECK(game.Find("Place_1")->Children().size() == 1);
  CHECK(game.Find("Place_7")->Children().empty());

  int clicks = 0;
  auto listening = game.Resolve<FarmV2FarmV2TaskManagerBadgeObserver>()->BadgeClicked.Subscribe([&] { ++clicks; });
  game.Touch(*game.Find("TaskManagerBadge/_badgeButton"));
  CHECK(clicks == 1);
  game.Touch(*game.Find("_crossButton"));
  game.WaitForMap();
  CHECK_FALSE(game.Shows("FarmV2Canvas"));

  game.Services.Skip(28);  // the season's time is over while the player looks at the farm
  game.Enter();
  game.WaitForFarm();
  game.PlayUntil("the end of the tasks' badge", [&] { return !game.Shows("TaskManagerBadge"); });
  game.PressBack();
  game.WaitForMap();
}

TEST_CASE("a second farm that can't be shown leads back to the map, and the badge has another try") {
  SecondFarmer game;
  LogCapture log;
  SUBCASE("its world is broken") {
    game.WaitForMap();
    BreakAssets(*game.Runner->Game(), {"FarmV2PermanentFarm"});
    game.Enter();
    game.PlayUntil("the message", [&] { return game.FindButton("OK"); });
    game.Play(1);
    game.Touch(game.FindButton("OK")->Owner());
    game.WaitForMap();
  }
  SUBCASE("the service refuses it at first") {
    game.Services.Faults.push_back({.Path = kProgressPath, .Count = 1, .Status = 400, .Body = R"({"code":-1})"});
    game.WaitForMap();
    game.Play(2);
    CHECK(game.Status() == FarmV2Status::Disable);
    game.Resolve<FarmV2Feature>()->TriggerUpdateFarmStatusByUserAction();
    game.Enter();
    game.WaitForFarm();
  }
}

TEST_CASE("without its service the second farm can be worked on with a fixed answer") {
  GameTest game;
  game.Play(2);
  auto mock = std::make_shared<FarmV2MockNetworkModule>(game.Resolve<IAssetProvider>());
  auto first = RunToEnd(mock->GetProgress({})), second = RunToEnd(mock->GetProgress({}));
  CHECK(first.IsSuccess());
  CHECK(first.Response->PermanentAreas.size() == 3);
  CHECK(first.Response == second.Response);
  CHECK_THROWS(RunToEnd(mock->ClaimRewards(1, {})));
}

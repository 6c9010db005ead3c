// Seconds: 60
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "common/finance/FinanceProcessor.h"
#include "common/player/records/TutorialRecords.h"
#include "farm/season/service/FarmFeature.h"
#include "farm/season/service/FarmMockNetworkModules.h"
#include "farm/season/service/FarmProgressService.h"
#include "tests/SurePlayer.h"

using namespace Features::Farm;
using LocalServices::Fault;

namespace {

constexpr auto kProgressPath = "brm-my-farm-progression-service/public/v2/progress";

/// The season's assets are missing until a download works.
struct SlowDownloads : Object, IShadowPreloadAssetsController {
  int FailuresLeft = 0;
  bool IsLoaded = false;
  bool IsPreloadInProcess(const std::string&) const override { return false; }
  Task<> WaitForPreloadComplete(std::string) override { return {}; }
  Ref<DownloadReporter> GetCurrentProgressStatus(const std::string&) const override { return nullptr; }
  Task<bool> NeedToPreloadAsset(std::string key, CancellationToken) override { co_return key == "Farm_1" && !IsLoaded; }
  Task<> PreloadAsset(std::string, CancellationToken token) override {
    co_await Delay(1, token);
    IsLoaded = FailuresLeft-- <= 0;
  }
};

/// The game with a farm service of the test's own, which has not been started.
struct Farmer : SurePlayer {
  explicit Farmer(bool hasSecondFarm = false)
      : SurePlayer({.Level = 12, .Flags = {{"MyFarm", true}, {"MyFarmV2", hasSecondFarm}}}) {
    WaitForMap();
    Play(2);
    std::dynamic_pointer_cast<IDisposable>(Resolve<IFarmService>())->Dispose();
    Stored = Resolve<SeasonProgressRepository>();
    Progress = Resolve<IFarmProgressService>();
    Service = std::make_shared<FarmService>(FarmService::Needs{
        Stored, Resolve<ISegmentationProvider>(), Progress, Resolve<PlayerChange>(),
        Resolve<Features::GemsAccumulation::IGemsAccumulationConfigService>(), Downloads, Resolve<Engine::Catalogue>(),
        Resolve<IFarmAnalytics>(), Resolve<Features::Farm::IFarmAlerts>()});
    Listening = Service->UpdateStatus.Subscribe([this](FarmStatus status) { Statuses.push_back(status); });
  }
  ~Farmer() { Service->Dispose(); }

  template <class T>
  T Await(Task<T> task) {
    std::optional<T> result;
    [](Task<T> running,
       std::optional<T>& into) -> Task<> { into = co_await std::move(running); }(std::move(task), result).Forget();
    PlayUntil("an answer", [&] { return result.has_value(); });
    return *result;
  }

  Ref<SlowDownloads> Downloads = std::make_shared<SlowDownloads>();
  Ref<SeasonProgressRepository> Stored;
  Ref<IFarmProgressService> Progress;
  Ref<FarmService> Service;
  std::vector<FarmStatus> Statuses;
  Subscription Listening;
};

using enum FarmStatus;

}  // namespace

TEST_CASE("the season's assets get two attempts, and the player can ask for two more") {
  Farmer game;
  LogCapture log;
  game.Downloads->FailuresLeft = 3;
  game.Service->Init();
  game.Play(4);
  CHECK(game.Statuses == std::vector{FarmAssetsLoadingInProgress, FarmAssetsLoadingFailed});
  CHECK(game.Service->AreGemsAvailable());
  CHECK(game.CountEvents("season_prefab_load_failed") == 1);

  auto downloaded = game.CountEvents("farm_assets_downloaded");
  game.Service->TriggerUpdateFarmStatusByUserAction();
  game.Play(0.5);
  game.Service->TriggerUpdateFarmStatusByUserAction();
  game.Play(4);
  CHECK(game.Service->FarmStatus() == Active);
  CHECK(game.CountEvents("farm_assets_downloaded") == downloaded + 1);
}

TEST_CASE("an update that is overtaken in its download leaves the status to the newer one, until the season ends") {
  Farmer game;
  game.Service->Init();
  game.Play(0.5);
  game.Progress->GemsExchange();
  game.Play(3);
  CHECK(game.Statuses == std::vector{FarmAssetsLoadingInProgress, Active});
  auto& player = game.Player();
  CHECK(game.Service->IsLootCardsAvailable(GameLevelType::MastersLeague, player, player));
  CHECK(!game.Service->IsLootCardsAvailable(GameLevelType::Glade, player, player));
  player.LevelIndex = CropLevelIndex(0, 0);
  CHECK(!game.Service->IsLootCardsAvailable(GameLevelType::MainMap, player, player));

  game.Services.Skip(28);
  game.Play(3);
  CHECK(game.Service->FarmStatus() == Ended);
  CHECK(!game.Service->AreGemsAvailable());
}

TEST_CASE("the second farm's flag switches the season off without a call") {
  Farmer game(true);
  game.Service->Init();
  game.Play(2);
  CHECK(game.Service->FarmStatus() == Disable);
  CHECK(!HasProgress(*game.Stored));
}

TEST_CASE("another user finds nothing of the former one's farm") {
  Farmer game;
  auto history = game.Resolve<IRepository<FarmHistoryResponse>>();
  history->Update(std::make_shared<FarmHistoryResponse>());
  game.Service->Init();
  game.Resolve<IUserSessionNotifier>()->UserChanged("7");
  CHECK(!HasProgress(*game.Stored));
  CHECK(!history->Get());
}

TEST_CASE("the stored season stands in for a missing answer, and goes when the server knows none") {
  Farmer game;
  game.Services.Faults.push_back({.Path = "game-event-stream", .Is = Fault::Kind::NoAnswer, .Count = Fault::kAlways});
  Ref<IReward> gems = std::make_shared<RewardWithAmount>(RewardSkuId::Gems, 5);
  game.Resolve<IFinanceProcessor>()->Process(gems, SkuChangeSource::InLevel, false);
  CHECK(game.Await(game.Progress->GetSeasonProgress({}))->Gems == 5);  // the server would say 0
  CHECK(game.CountEvents("unsynchronized_update_request") == 1);
  game.Services.Faults.clear();
  game.PlayUntil("the event", [&] { return !game.Resolve<IGameEventStream>()->HasUnsyncedEvent(); }, 300);

  for (int code : {-7, -1}) {
    game.Services.Faults.push_back(
        {.Path = kProgressPath, .Count = 1, .Status = 400, .Body = R"({"code":)" + std::to_string(code) + "}"});
    CHECK(!game.Await(game.Progress->GetSeasonProgress({})));
    CHECK(HasProgress(*game.Stored) == (code != -1));
  }
  CHECK(game.Progress->GetTimeToEnd() == 0);
}

TEST_CASE("a new season ends the former one's lessons and share of the harvest") {
  Farmer game;
  auto farm = game.Resolve<Features::Harvest::IDailyHarvestFarm>();
  int cleared = 0;
  auto listening = farm->ProgressCleared.Subscribe([&](auto&) { ++cleared; });
  game.Player().TutorialFlags->Farm->GemsInLevelComplete = true;
  game.Await(game.Progress->GetSeasonProgress({}));
  CHECK(game.Player().TutorialFlags->Farm->GemsInLevelComplete);
  CHECK(cleared == 0);

  game.Services.Faults.push_back(
      {.Path = kProgressPath, .Count = 1, .Status = 200, .Body = R"({"seasonId":2,"new":7})"});
  game.Await(game.Progress->GetSeasonProgress({}));
  CHECK(!game.Player().TutorialFlags->Farm->GemsInLevelComplete);
  CHECK(cleared == 1);
  CHECK(ToJson(*game.Stored->Get()).contains(R"("new":7)"));

  game.Resolve<IUserSessionNotifier>()->UserChanged("7");
  CHECK(cleared == 1);  // the player's record may still be the former user's, who may keep it
}

TEST_CASE("answers to tasks, skins and claims are merged into the stored season") {
  Farmer game;
  auto mock = std::make_shared<FarmSeasonProgressMockNetworkModule>(game.Resolve<IAssetProvider>());
  Ref<IFarmProgressService> progress = std::make_shared<FarmProgressService>(
      FarmProgressService::Needs{game.Resolve<IRepository<ITutorialDataPart>>(), mock, game.Stored,
                                 game.Resolve<IRepository<FarmHistoryResponse>>(), game.Resolve<ITimeService>()});
  auto steps = game.Resolve<IFarmTutorialStepConditionChecker>();
  CHECK((steps->IsStepCanBeExecuted(2) && !steps->IsStepCanBeExecuted(3)));
  int gemsWhenTold = 0;
  auto listening = progress->TaskCompleted.Subscribe([&] { gemsWhenTold = game.Stored->Get()->Gems; });
  CHECK(game.Await(progress->CompleteTask(1, {})).Request->TaskId == 1);
  CHECK(gemsWhenTold == 480);
  CHECK((steps->IsStepWasAlreadyPassed(2) && steps->IsStepCanBeExecuted(3)));
  game.Await(progress->SetSkin(1, 1, {}));
  CHECK(game.Stored->Get()->ChapterTaskSkins.size() == 1);
  game.Await(progress->ClaimChapterRewards({}));
  CHECK(game.Stored->Get()->CurrentChapter->ChapterId == 2);
}

TEST_CASE("a chapter's bonus reports its turbo harvest in seconds") {
  Farmer game;
  auto rewards = ParseJson<std::vector<RewardListData>>(R"([{"skuId":251,"skuData":{"duration":5400999}}])");
  game.Resolve<IFarmAnalytics>()->SendFarmChapterBonus(1, rewards, "source");
  CHECK(game.CountEvents(R"("duration":5400})") == 1);
}

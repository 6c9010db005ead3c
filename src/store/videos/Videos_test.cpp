/*
 * Runs the real service, limits and adapter together against a kit that does nothing by itself.
 * Each case builds a Cinema, which wires them over one player record, and then plays the kit's
 * part by sending callbacks through a listener proxy. Two times are moved separately: Pass drives
 * frames and ticks, while the cases set Clock->Now by hand for cooldowns and midnights.
 */
#include <doctest/doctest.h>

#include <string>

#include "base/Fields.h"
#include "base/FrameLoop.h"
#include "base/LogCapture.h"
#include "base/RunToEnd.h"
#include "base/WallClock.h"
#include "common/options/Options.h"
#include "common/player/PlayerFixture.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/VideoAdRecords.h"
#include "common/player/repositories/FeatureRepositories.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "common/time/RealTime.h"
#include "store/videos/RewardedVideoService.h"
#include "store/videos/VideoAdConfig.h"
#include "store/videos/VideoAdLimitsHandler.h"
#include "store/videos/adapter/MarlockVideoAdAdapter.h"
#include "store/videos/adapter/MarlockVideoAdResultEventsListener.h"
#include "store/videos/api/IVideoAdService.h"
#include "store/videos/api/VideoAdFlags.h"
#include "store/videos/kit/TukListenerProxy.h"
#include "store/videos/kit/TukSdk.h"

using namespace Common;
using namespace Common::VideoAdService;
using enum VideoAdAvailability;
using Result = VideoAdShowResult;

namespace {
constexpr auto kHarvest = VideoAdPlacement::Harvest, kLevelStart = VideoAdPlacement::LevelStart;

/// Says nothing by itself.
struct SilentKit : Wendmoor::ITukSdk {
  // Makes the next shows fail inside the kit's own call, before any callback could come.
  bool Throws = false;
  void Initialize(const std::string&, const std::string&, Wendmoor::PrivacyConsent,
                  Weak<Wendmoor::ITukListener>) override {}
  // Ready at all times, so an UnavailableVideo in these cases can come only from the adapter's
  // state.
  bool IsRewardedVideoReady(std::string_view) const override { return true; }
  void ShowRewardedVideo(std::string_view) override {
    if (Throws) throw InvalidOperation("no activity");
  }
  void SetUserId(const std::string&) override {}
  void SetPrivacyConsent(Wendmoor::PrivacyConsent) override {}
  void SetDebugLogEnabled(bool) override {}
};

struct Cinema : PlayerFixture {
  Cinema() {
    Start();
    Features->Active = {std::string(FeaturesID::VideoAd)};
    // The gaps matter as much as the values: levelStart has no cooldown and so rests for 0
    // minutes, store has a cap but no rewards, and cropMaster is absent and gets the empty
    // settings. The total cap of 3 is below the sum of the placement caps.
    auto provider =
        std::make_shared<OptionsProvider<VideoAdConfig>>(ParseJson<VideoAdConfig>(R"({"totalCap": 3, "placeConfigs": {
        "harvest": {"cap": 2, "cooldown": 10, "rewards": {"251": {"skuData": {"duration": 1000}}}},
        "levelStart": {"cap": 2, "rewards": {"4200265": {"skuData": {"discount": 12.5}}}}, "store": {"cap": 1}}})"));
    auto config = std::make_shared<OptionsMonitor<VideoAdConfig>>(OptionsSteps<VideoAdConfig>{.Providers = {provider}});
    auto save = std::make_shared<IRequestSaveNotifier>();
    Record = std::make_shared<PartMemberRepository<VideoAdPlayerData, &UnmappedPlayerDataPart::VideoAd, false>>(
        Repository<IUnmappedPlayerDataPart>());
    Limits =
        std::make_shared<VideoAdLimitsHandler>(VideoAdLimitsHandler::Needs{Record, config, Features, Clock, Ticker});
    auto adapter =
        std::make_shared<MarlockVideoAdAdapter>(MarlockVideoAdAdapter::Needs{Kit, Results, Record, Clock, save});
    Videos = std::make_shared<RewardedVideoService>(
        RewardedVideoService::Needs{adapter, Limits, Notifier, config, Features, Record, save});
    Limits->Initialize().Forget();
    // The flag is already on here; the service still refuses because it has not heard of the kit's
    // start.
    CHECK(Videos->IsRewardedVideoAvailable(kHarvest) == UnavailableFeature);
    // Adapter before service, as in the installer. The default settings bring the timeout of 30
    // seconds.
    adapter->OnMarlockInitialize({});
    Videos->OnMarlockInitialize({});
  }
  // A destructor's body runs before the members go, so this last step still finds them alive.
  ~Cinema() { Pass(1); }

  // Leaves Clock->Now where it is: a case can stand one second before midnight, pass 20 seconds
  // and still be in the old day.
  void Pass(int seconds) const {
    while (seconds--) {
      FrameLoop::Main().Step(1);
      Ticker->TickElapsed();
    }
  }
  /// The kit claims a completion at every closing: only the reward's own callback counts.
  Result Watch(VideoAdPlacement placement, bool toTheEnd = true) {
    // The show must be waiting before the callbacks are sent, because the adapter subscribes to
    // Results only for the length of a show.
    auto show = Videos->ShowRewardedVideo(placement, {});
    Wendmoor::TukListenerProxy proxy(Results);
    Wendmoor::TukListenerProxy::Ad ad{"", "REWARDED_VIDEO", "", ""};
    proxy.OnOpened(ad);
    if (toTheEnd) proxy.OnRewardedVideoCompleted(ad);
    // Sent after a completion too. The adapter keeps the first result, so Completed stands and
    // this closing changes nothing.
    proxy.OnClosed(ad, true);
    return RunToEnd(std::move(show));
  }

  HandSetClock Zone{{}};
  Ref<ITickerProvider> Ticker = std::make_shared<ITickerProvider>();
  Ref<SilentKit> Kit = std::make_shared<SilentKit>();
  Ref<MarlockVideoAdResultEventsListener> Results = std::make_shared<MarlockVideoAdResultEventsListener>();
  Ref<IVideoAdServiceNotifier> Notifier = std::make_shared<IVideoAdServiceNotifier>();
  Ref<IRepository<VideoAdPlayerData>> Record;
  Ref<VideoAdLimitsHandler> Limits;
  Ref<RewardedVideoService> Videos;
};
}  // namespace

TEST_CASE("only completed videos count against cooldowns and caps, and the caps begin anew at midnight") {
  Cinema cinema;
  auto availability = [&](VideoAdPlacement placement) { return cinema.Videos->IsRewardedVideoAvailable(placement); };
  CHECK(availability(VideoAdPlacement::Store) == UnavailablePlacementRewards);
  // With no settings the cap is 0, and 0 videos watched already reach it. The limits are asked
  // before the rewards, hence this answer and not the one of the store.
  CHECK(availability(VideoAdPlacement::CropMaster) == UnavailableLimited);

  CHECK(cinema.Watch(kHarvest) == Result::Completed);
  // The cooldown of 10 minutes is 600 s, so one second is still left; the next step takes it away.
  cinema.Clock->Now += 599;
  CHECK(availability(kHarvest) == UnavailableLimited);
  cinema.Clock->Now += 1;
  CHECK(cinema.Watch(kHarvest, false) == Result::Closed);
  // The closed video left the counts at 1 of 2 for the placement and 1 of 3 in total, and started
  // no new cooldown.
  CHECK(availability(kHarvest) == Available);

  cinema.Watch(kLevelStart);
  cinema.Watch(kLevelStart);
  // Harvest itself is at 1 of 2 and rested; the total of 3 out of 3 is what stops it.
  CHECK(availability(kHarvest) == UnavailableLimited);
  cinema.Clock->Now = GetNextMidnight(cinema.Clock->Now) - 1;
  // Twenty ticks are one CheckLimitsDelay, so the reset is tried, but it is still the old day.
  cinema.Pass(20);
  CHECK(availability(kLevelStart) == UnavailableLimited);
  // Now one second past midnight; the counts clear only at the next check, which the ticks below
  // bring.
  cinema.Clock->Now += 2;
  cinema.Pass(20);
  CHECK(availability(kLevelStart) == Available);

  for (auto placement : {kHarvest, kLevelStart, kLevelStart}) cinema.Watch(placement);
  CHECK(availability(kLevelStart) == UnavailableLimited);
  cinema.Clock->Now -= 3 * 86'400;  // it was set right
  // The last reset now lies three days ahead, more than the one day allowed, so this check clears
  // the counts.
  cinema.Pass(20);
  CHECK(availability(kLevelStart) == Available);
}

TEST_CASE("a silent kit keeps the videos busy for half a minute, and then the next show takes over") {
  Cinema cinema;
  auto silent = cinema.Videos->ShowRewardedVideo(kHarvest, {});
  CHECK(cinema.Record->Get()->StartedPlacement == kHarvest);
  // Refused before the record is touched, so the started placement stays that of the first show.
  CHECK(RunToEnd(cinema.Videos->ShowRewardedVideo(kLevelStart, {})) == Result::Busy);
  cinema.Pass(29);
  // The limits and rewards of this placement would allow it, and the kit is ready; only the
  // adapter is still in Showing.
  CHECK(cinema.Videos->IsRewardedVideoAvailable(kLevelStart) == UnavailableVideo);
  cinema.Pass(1);
  // The timeout has merely unlocked the adapter. It is this new show that cancels the silent one,
  // whose result is read on the next line.
  CHECK(cinema.Watch(kLevelStart) == Result::Completed);
  CHECK(RunToEnd(std::move(silent)) == Result::Canceled);
  CHECK(cinema.Record->Get()->StartedPlacement == VideoAdPlacement::None);
}

TEST_CASE("a kit that throws fails the one show and not all later ones") {
  Cinema cinema;
  LogCapture log;
  cinema.Kit->Throws = true;
  CHECK(RunToEnd(cinema.Videos->ShowRewardedVideo(kHarvest, {})) == Result::Failed);
  CHECK(log.Lines(LogLevel::Error).size() == 1);
  // The failure was not counted, and the adapter went back to Ready.
  CHECK(cinema.Videos->IsRewardedVideoAvailable(kHarvest) == Available);
}

TEST_CASE("a video that the game's end cut short is reported once") {
  Cinema cinema;
  int reports = 0;
  // Held in a local so that the subscription lasts through both calls below.
  auto listening =
      cinema.Notifier->UnfinishedVideo.Subscribe([&](auto placement, auto) { reports += placement == kHarvest; });
  // Stands for a record left by an earlier run. Cinema's own start found None there and reported
  // nothing.
  cinema.Record->Get()->StartedPlacement = kHarvest;
  cinema.Videos->OnMarlockInitialize({});
  cinema.Videos->OnMarlockInitialize({});
  CHECK(reports == 1);
}

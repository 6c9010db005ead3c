/*
 * Fills contracts with the least that lets their callers go on: fixed answers, calls without
 * effect, requests that fail at once and screens that lead straight back. Services and states are
 * bound only after the container was asked for their contract, so InstallStandIns has to run after
 * the installers of the real ones. The hints, the later controllers and the open loading segments
 * are bound without that question. OpenSegments does its work later, when the bootstrap
 * initializes it.
 */
#include "app/standins/StandIns.h"

#include "app/playfield/WaitingStates.h"
#include "app/splash/DynamicHints.h"
#include "app/standins/LaterControllers.h"
#include "base/Container.h"
#include "base/Log.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/flags/FeaturesID.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/session/Session.h"
#include "common/startup/Initialize.h"
#include "common/startup/LoadingProgress.h"
#include "common/time/ITimeService.h"
#include "common/time/RealTime.h"
#include "events/leagues/api/RootMasterLeagueState.h"
#include "farm/glade/api/RootGladeState.h"
#include "map/scene/api/RootMapState.h"
#include "net/http/HttpService.h"
#include "presentation/flows/MenuDoors.h"
#include "presentation/flows/Screen.h"
#include "session/login/api/Session.h"

namespace Common {
namespace {

Ref<ILogger> Log() { return GetLogger("StandIns"); }

// Device time plus an offset that can be moved forward. What a server says about time is ignored,
// and accordingly the clock reports itself as not synchronized.
struct DeviceTime : ITimeService {
  double GetCurrentTime() const override { return RealTime::GetCurrentUtcTime() + _forward; }
  // Builds on GetCurrentTime, so the forward time is included: at 1000 seconds UTC, moved forward
  // by 60 and with an offset of 7200, this gives 8260.
  double GetCurrentTimeInLocalTimezone() const override { return GetCurrentTime() + GetCurrentUtcOffsetInSeconds(); }
  void UpdateActualBootTime(std::int64_t) override {}
  void SynchronizeWithZebResponseTime(const std::string&, const std::string&) override {}
  bool IsTimeSynchronizedWithServer() const override { return false; }
  void ValidateBootTime() override {}
  // Steps add up: 60 and then 30 move the clock by 90, until ResetForwardTime brings it back to
  // device time.
  void AddForwardTime(double seconds) override { _forward += seconds; }
  void ResetForwardTime() override { _forward = 0; }

 private:
  double _forward = 0;
};

// Drops each event on arrival. Nothing is queued, so Flush has nothing to send.
struct NoAnalytics : IAnalyticsStream {
  void SendAsync(EventStream::Event, bool) override {}
  void SendAuthorized(EventStream::Event, bool) override {}
  void SendUnauthorized(EventStream::Event, bool) override {}
  void SendAsyncByLogin(EventStream::Event, bool) override {}
  void Flush() override {}
};
struct Offline : IUserOnlineStatusProvider {
  bool IsOnline() const override { return false; }
};
// Switches on the one feature that FirstHints supplies with data; for other names the answer is
// false.
struct FirstFeatures : ISegmentationProvider {
  bool IsActiveFeature(std::string_view feature) const override { return feature == FeaturesID::DynamicHints; }
};
// What the server will send.
DynamicHintsConfig FirstHints() {
  DynamicHintsConfig config;
  config.Hints = {
      "Play a card that is one higher or one lower than the top of your pile.",
      "Kings go on aces, and aces on kings.",
      "Face-down cards turn over once nothing lies on them.",
      "A wild card goes on everything, and everything goes on a wild card.",
      "Look ahead: a long streak is worth more than a quick card.",
      "Your crops ripen while you are away.",
  };
  return config;
}
struct NothingAccepted : IPrivacyPolicyFacade {
  // The method has the same name as its return type, hence the qualifier in front. In the body the
  // plain name still means the type, because a lookup before :: passes over functions.
  Common::PrivacyPolicyState PrivacyPolicyState() const override { return PrivacyPolicyState::AnyNotAccepted; }
};
struct NoMaintenance : IBlackoutMaintenanceActivityProvider {
  bool IsBlackoutMaintenanceActive() const override { return false; }
};
struct OneDevice : IMultipleTabsActivityProvider {
  bool IsSessionBlockedByMultipleTabs() const override { return false; }
};
struct NoPiggy : Features::Playfield::IPiggyPlayfieldStatusProvider {
  bool WasPiggyInitialized() const override { return false; }
};

/// A screen that isn't built yet: the flow goes back at once.
template <class TState>
class ClosedState : public TState {
 protected:
  // Leaves during its own initialization, so the state has to be entered from one that it can go
  // back to.
  Task<> OnInitialize(typename TState::ArgsType, CancellationToken) override {
    Log()->Information("Not built yet: " + std::string(ShortName(TypeName<TState>)));
    // The explicit this-> is needed because the base class depends on the template parameter;
    // without it the compiler wouldn't look for the method there.
    this->GoToPreviousState();
    return {};
  }
};

// Stays logged out and raises neither the user nor the session notice, so subscribers simply don't
// hear from it.
struct NoSession : ILoginState, IUserSessionNotifier {
  bool IsLoggedIn() const override { return false; }
};
struct NoServer : Http::IHttpService {
  Task<Http::HttpResponse> SendRequestAsync(Http::HttpRequest, CancellationToken) override {
    throw Http::NoResponseError("There is no connection to the services yet.");
    // Not reached, but it makes the function a coroutine. The error above therefore arrives
    // through the task, where callers that await a response expect it, and not at the call.
    co_return {};
  }
};

// Binds one shared instance, and only if the contract is still free. Contract comes first in the
// argument list, then the class that fills in for it.
template <class Contract, class StandIn>
void BindService(Container& container) {
  if (!container.Has<Contract>()) container.Bind<StandIn>().template As<Contract>().Single();
}

// Does the same for a screen. TState is both the contract and the base of the ClosedState bound to
// it, so it must be a state with an ArgsType and a GoToPreviousState.
template <class TState>
void BindState(Container& container) {
  if (!container.Has<TState>()) container.Bind<ClosedState<TState>>().template As<TState>();
}

// The stretches of the loading that belong to code still to come. Whoever builds one takes its line out.
struct OpenSegment {
  LoadingSegment Segment;
  const char* Name;
};
// Each entry is finished without any work behind it. A segment that gets real loading code must
// leave the table, or it would be reported as finished before that code is done.
constexpr OpenSegment kOpenSegments[] = {
    {LoadingSegment::LoadingMap, "LoadingMap"},
    {LoadingSegment::LoadingMapConfigs, "LoadingMapConfigs"},
    {LoadingSegment::UpdateBonuses, "UpdateBonuses"},
    {LoadingSegment::MapControllers, "MapControllers"},
    {LoadingSegment::InitializeStateMachines, "InitializeStateMachines"},
    {LoadingSegment::InitializeParticles, "InitializeParticles"},
    {LoadingSegment::InitializePools, "InitializePools"},
    {LoadingSegment::FinishLoading, "FinishLoading"},
};

// MapStandIn.cpp has a class of this name too. They don't clash, because both are in unnamed
// namespaces.
class OpenSegments : public Object, public IBootstrapInitialize {
 public:
  explicit OpenSegments(Ref<ILoadingProgressService> progress) : _progress(std::move(progress)) {}
  Task<> Initialize() override {
    // Runs through without waiting for anything, so the segments are finished by the time the task
    // is returned.
    for (auto& [segment, name] : kOpenSegments) {
      Log()->Information(std::string("Nothing loads there yet: ") + name);
      _progress->FinishSegment(segment);
    }
    return {};
  }

 private:
  Ref<ILoadingProgressService> _progress;
};
}  // namespace

void InstallStandIns(Container& container) {
  BindService<ITimeService, DeviceTime>(container);
  BindService<IAnalyticsStream, NoAnalytics>(container);
  BindService<IUserOnlineStatusProvider, Offline>(container);
  BindService<ISegmentationProvider, FirstFeatures>(container);
  // Bound as a ready object and without asking the container first, unlike the services around it.
  container.Bind(std::make_shared<OptionsProvider<DynamicHintsConfig>>(FirstHints())).As<IOptionsRegistrator>();
  BindService<IPrivacyPolicyFacade, NothingAccepted>(container);
  BindService<IBlackoutMaintenanceActivityProvider, NoMaintenance>(container);
  BindService<IMultipleTabsActivityProvider, OneDevice>(container);
  BindService<Features::Playfield::IPiggyPlayfieldStatusProvider, NoPiggy>(container);
  BindState<StoreRootState>(container);
  BindState<SettingsState>(container);
  // Only ILoginState is asked for, but both contracts are bound. Whoever binds a login before this
  // must therefore bring an IUserSessionNotifier as well.
  if (!container.Has<ILoginState>()) {
    container.Bind<NoSession>().As<ILoginState, IUserSessionNotifier>().Single();
  }
  if (!container.Has<Http::IHttpService>()) container.Bind<NoServer>().As<Http::IHttpService>().Id("authorized");
  // From here on each controller is bound as its own type and without a check, so a real one
  // doesn't push it aside just by being bound earlier.
  container.Bind<ServicesInitializeController>();
  container.Bind<SessionRestartController>();
  container.Bind<ApplicationMetricsController>();
  container.Bind<SetUpProgressLevelCostDataController>();
  container.Bind<FeaturesPreloadStartController>();
  container.Bind<BlackoutMaintenanceModePopupController>();
  container.Bind<MultipleTabsPopupController>();
  container.Bind<OpenSegments>().As<IBootstrapInitialize>().Single();
}

}  // namespace Common

/*
 * Declares the controller that reports harvest impressions to the event stream while the map is in
 * use. OnInitialize sets up the listeners and sends the first event; after that the listeners do
 * the work, so Running has nothing to do.
 */
#pragma once
#include "common/analytics/IZebEventStream.h"
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/player/records/UnsyncedData.h"
#include "common/session/Session.h"
#include "map/harvest/DailyHarvestService.h"
#include "map/harvest/api/HarvestStates.h"

namespace Features::Harvest {

class HarvestEventSenderControllerImplementation : public HarvestEventSenderController {
 public:
  struct Needs {
    Ref<Common::CommonEventFactory> Events;
    Ref<EventStream::IZebEventStream> Stream;
    Ref<Common::IApplicationLifecycleNotifier> Lifecycle;
    Ref<Common::IUserSessionNotifier> Session;
    Ref<Common::IRepository<Common::UnsyncedData>> Device;
    Ref<IHarvestTimerController> Timer;
    Ref<ITurboHarvestTimer> Turbo;
  };
  explicit HarvestEventSenderControllerImplementation(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

 private:
  // Reads the repository afresh at each call, which lets a session change be noticed by comparing
  // with _wasFacebookUser.
  bool IsFacebookUser() const { return _use.Device->Get()->CredentialType == "facebookId"; }
  Task<> SendHarvestImpressionEvent(const char* trigger);

  Needs _use;
  // The status at map entry or at the latest session change, whichever came last.
  bool _wasFacebookUser = false;
};

}  // namespace Features::Harvest

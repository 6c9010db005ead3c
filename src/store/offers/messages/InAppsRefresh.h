/*
 * Declares the path from a moment to a fetch. InAppsRefreshService hears of a moment from
 * InAppTriggerNotifier, has it translated into a trigger and fetches through InAppsService. The
 * controller at the end is a second way in: it runs the same Refresh with a trigger that it gets
 * as its payload.
 */
#pragma once
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "framework/controllers/KeepsPayload.h"
#include "store/offers/api/InAppStates.h"
#include "store/offers/api/InAppTriggerNotifier.h"
#include "store/offers/messages/InAppsService.h"

namespace Features::Offers {

// Completes a bare trigger with its condition. The level is read from the player's record at each
// call, so the same data can give another trigger after a level is won.
class InAppsConditionalTriggerProvider : public Object, public IInAppsConditionalTriggerProvider {
 public:
  explicit InAppsConditionalTriggerProvider(Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> player)
      : _player(std::move(player)) {}
  InAppsConditionalTrigger GetConditionalTrigger(const InAppsTriggerData& data) const override;

 private:
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> _player;
};

/// Fetches the messages of each moment that a flow announces, so that they are there when it comes.
class InAppsRefreshService : public Object, public Common::IBootstrapInitialize {
 public:
  struct Needs {
    Ref<InAppTriggerNotifier> Moments;
    Ref<InAppsService> InApps;
    Ref<IInAppsConditionalTriggerProvider> Triggers;
    // Heard for its updates; whether messages are on is asked of InApps.
    Ref<Common::ISegmentationProvider> Flags;
  };
  explicit InAppsRefreshService(Needs needs) : _use(std::move(needs)) {}

  Task<> Initialize() override;
  /// Does nothing while messages are switched off.
  Task<> Refresh(InAppsConditionalTrigger trigger, CancellationToken token);

 private:
  InAppsConditionalTrigger TriggerOf(InAppMoment moment) const;
  void OnReached(InAppMoment moment);
  void OnWithdrawn(InAppMoment moment);

  Needs _use;
  // Kept per moment, so that a repeated one cancels its own earlier fetch and leaves the others
  // running.
  std::map<InAppMoment, CancellationSource> _fetches;
  bool _isLoginDue = false;  // on a first run the flags come after the login
  std::vector<Subscription> _subscriptions;
};

class InAppsRefreshControllerImplementation : public KeepsPayload<InAppsRefreshController> {
 public:
  explicit InAppsRefreshControllerImplementation(Ref<InAppsRefreshService> service) : _service(std::move(service)) {}

 private:
  // Awaited, unlike the fetch of a moment: the controller runs until it is over, and cancelling
  // the controller cancels it.
  Task<> Running(CancellationToken token) override { return _service->Refresh(Payload(), std::move(token)); }

  Ref<InAppsRefreshService> _service;
};

}  // namespace Features::Offers

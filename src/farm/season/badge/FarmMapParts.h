#pragma once
#include "common/lifecycle/ITickerProvider.h"
#include "farm/season/api/RootFarmState.h"
#include "farm/season/badge/FarmBadgeNotificationService.h"
#include "farm/season/states/FarmSeasonEndPopupState.h"
#include "map/hub/api/HubPart.h"
#include "store/offers/api/InAppTriggerNotifier.h"

namespace Features::Farm {

/// Leaves the map for the farm when that is asked for.
class FarmRequestPart : public Hub::HubPart {
 public:
  FarmRequestPart(Factory<Common::RootFarmState> farm, Ref<Offers::InAppTriggerNotifier> messages)
      : _farm(std::move(farm)), _messages(std::move(messages)) {}

  bool HandleEvent(const ControllerEvent& event) override {
    auto* request = event.As<Common::RequestFarmStateEvent>();
    if (!request) return false;
    Complete(StateMachineTools::Exit(_farm).WithPayload(*request));
    _messages->Reached(Offers::InAppMoment::BackToMap);
    return true;
  }

 private:
  Factory<Common::RootFarmState> _farm;
  Ref<Offers::InAppTriggerNotifier> _messages;
};

/// Brings the badge's tooltip and the end of the season to the idle map.
class FarmNewsPart : public Hub::HubPart {
 public:
  struct Needs {
    Ref<FarmBadgeNotificationService> Notifications;
    Ref<SeasonExchange> Exchange;
    Ref<Common::ITickerProvider> Ticker;
    Factory<FarmSeasonEndPopupState> SeasonEnd;
  };
  explicit FarmNewsPart(Needs needs) : _use(std::move(needs)) {}

  void OnRun() override { _use.Notifications->TryShowTooltip(); }
  // The exchange also waits for the network and for the sync, which the tick follows in one.
  void Subscribe() override {
    Listen(_use.Ticker->TickElapsed, [this] {
      if (_use.Exchange->IsUntried()) Complete(StateMachineTools::GoTo(_use.SeasonEnd).WithoutPayload());
    });
  }

 private:
  Needs _use;
};

}  // namespace Features::Farm

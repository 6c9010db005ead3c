/*
 * Declares the second farm's badge on the map and the part of the map that reacts to it. The
 * controller doesn't open the farm itself: a click goes to the shared observer, and FarmV2MapPart
 * turns the observer's event into an exit to the farm's state. Both must therefore be given the
 * same FarmV2Observer, or clicks lead nowhere.
 */
#pragma once
#include "base/Updates.h"
#include "common/lifecycle/ITickerProvider.h"
#include "farm/v2/api/RootFarmV2State.h"
#include "farm/v2/service/FarmV2Feature.h"
#include "map/hub/api/HubPart.h"
#include "presentation/badges/BadgeControllers.h"
#include "presentation/badges/BadgeViews.h"
#include "presentation/badges/BadgesAligner.h"
#include "presentation/timers/AnimatedTimer.h"
#include "presentation/windows/OpensViews.h"

namespace Features::FarmV2 {

class FarmV2PermanentBadgeView : public Common::BadgeView {
 public:
  Engine::Link<Common::AnimatedTimerView> AnimatedTimerView;  ///< says that the farm loads, or asks for another try
  static void Describe(Fields<FarmV2PermanentBadgeView>& f);
};

/// The second farm's badge on the map.
class FarmV2PermanentBadgeController : public Common::BadgeBaseController, public Common::OpensViews {
 public:
  struct Needs {
    Ref<Common::IBadgesAligner> Aligner;
    Ref<FarmV2Feature> Feature;
    Ref<FarmV2Observer> Observer;
    Ref<Common::ITickerProvider> Ticker;
  };
  explicit FarmV2PermanentBadgeController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  // UpdateOnce waits for a load, and ticks or status changes can come in meanwhile, so callers go
  // through _updates instead of starting it directly.
  Task<> UpdateBadge() { return _updates.Run(this, &FarmV2PermanentBadgeController::UpdateOnce); }
  Task<> UpdateOnce();
  Task<> LoadTemplate();
  void PlaceBadge();
  void RemoveBadge();
  void OnBadgeClick();

  Needs _use;
  // Set when the badge's text is set, and read by OnBadgeClick.
  FarmV2Status _farmStatus = FarmV2Status::Disable;  // as shown
  // Empty until the assets are on the device and the texts are loaded. UpdateOnce takes an empty
  // template as the sign to load.
  Common::ViewTemplate<FarmV2PermanentBadgeView> _farmPermanentBadgePrefab;
  Engine::Link<FarmV2PermanentBadgeView> _farmPermanentBadgeView;
  std::string _loadingLocale, _retryLocale;
  Updates _updates;
  // Stops PlaceBadge from asking the aligner again until RemoveBadge clears it.
  bool _hasFoundNoRoom = false;
  // Being set also means that the ticks are already followed, so repeated updates don't subscribe
  // twice.
  std::optional<Subscription> _tick;  // while the farm is active
  CancellationToken _disposeControllerToken;
};

/// The idle map's answer to the badge.
class FarmV2MapPart : public Hub::HubPart {
 public:
  FarmV2MapPart(Ref<FarmV2Observer> observer, Factory<Common::RootFarmV2State> farm)
      : _observer(std::move(observer)), _farm(std::move(farm)) {}
  void Subscribe() override {
    // Completes the idle map with an exit to the farm's state. The payload carries no data of its
    // own.
    Listen(_observer->OpenRequested,
           [this] { Complete(StateMachineTools::Exit(_farm).WithPayload(FarmV2RequestStateEvent())); });
  }

 private:
  Ref<FarmV2Observer> _observer;
  Factory<Common::RootFarmV2State> _farm;
};

}  // namespace Features::FarmV2

#pragma once
#include "map/hub/api/HubPart.h"
#include "map/scene/canvas/MapCanvas.h"
#include "store/offers/api/InAppStates.h"
#include "store/piggy/map/PiggyOnMap.h"
#include "store/piggy/popup/PiggyStockPopups.h"

// The ways from the map to the piggy's popup.

namespace Features::Piggy {

/// Answers RequestPiggyState, on the idle map and after the map's lesson.
class PiggyHubPart : public Hub::HubPart {
 public:
  explicit PiggyHubPart(Factory<PiggyState> piggy) : _piggy(std::move(piggy)) {}
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  Factory<PiggyState> _piggy;
};

/// The button of an in-app message.
class OpenPiggyPopupAction : public Object, public Offers::IInAppAction {
 public:
  OpenPiggyPopupAction(Ref<IPiggyFacade> facade, Factory<PiggyState> piggy)
      : _facade(std::move(facade)), _piggy(std::move(piggy)) {}
  StackEntry Make() override;

 private:
  Ref<IPiggyFacade> _facade;
  Factory<PiggyState> _piggy;
};

/// Lets a full piggy grow fat, once in an appearance, and then opens the popup.
class PiggyMaxedOutAnimationState : public State<> {
 public:
  struct Needs {
    Ref<IPiggyFacade> Facade;
    Ref<IPiggyProgress> Progress;
    Ref<PiggyOnMapViewModel> Figure;
    Factory<PiggyState> Popup;
  };
  explicit PiggyMaxedOutAnimationState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Needs _use;
};

/// Tells a player whose game ended while a bought piggy was being emptied.
class PiggyPurchaseRecoveryState : public State<> {
 public:
  PiggyPurchaseRecoveryState(Ref<IPiggyProgress> progress, Factory<PiggyPurchaseInterruptedGenericPopupState> popup,
                             Ref<Map::Views::MapCanvas> canvas)
      : _progress(std::move(progress)), _popup(std::move(popup)), _canvas(std::move(canvas)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Ref<IPiggyProgress> _progress;
  Factory<PiggyPurchaseInterruptedGenericPopupState> _popup;
  Ref<Map::Views::MapCanvas> _canvas;
};

}  // namespace Features::Piggy

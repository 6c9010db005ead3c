#pragma once
#include "farm/deco/views/DecoStoreItemView.h"
#include "framework/states/LoggerStateMachineDecorator.h"
#include "framework/states/State.h"
#include "framework/states/StateMachine.h"
#include "presentation/flows/BackButtonStateMachineDecorator.h"

// The machine inside the open store. Its states take the store's view, DecoStorePopupView, from the container.

namespace Features::Deco {

class DecoStoreStateMachine : public StateMachine {
 public:
  DecoStoreStateMachine(Factory<LoggerStateMachineDecorator> logger,
                        Factory<Common::BackButtonStateMachineDecorator> backButton) {
    Decorate(logger);
    Decorate(backButton);
  }
};

// ---- doors, as these states lead to each other

/// The store waits for the player.
class DecoStoreCoreState : public State<> {};

struct DecoStoreConfirmationPopupRequest {
  DecoItemViewInfo ViewInfo;
  bool IsTutorial = false;
};
class DecoStoreConfirmationPopupState : public State<DecoStoreConfirmationPopupRequest> {};

/// Leaves the store for the farm, where these items are placed.
class DecoStorePlacementState : public State<std::vector<Common::DecoItemData>> {};

}  // namespace Features::Deco

/*
 * Declares the tutorial state of the open store, which works through a shrinking list of lessons
 * and then picks the next state.
 */
#pragma once
#include "common/finance/FinanceProcessor.h"
#include "farm/deco/lessons/DecoStoreLessons.h"
#include "farm/deco/service/DecoItems.h"
#include "farm/deco/service/DecoStoreTutorialFacade.h"
#include "farm/deco/states/DecoStoreRequests.h"

namespace Features::Deco {

/// Runs the lessons that are due when the store opens. The last one leads to the first purchase.
class DecoStoreTutorialState : public State<> {
 public:
  struct Needs {
    Ref<DecoStorePopupView> Popup;
    Ref<DecoStoreTutorialFacade> Tutorials;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<StoreStateRepository> State;
    Factory<DecoStoreTutorialFirstOpenController> FirstOpen;
    Factory<DecoStoreTutorialStarterPackController> StarterPack;
    Factory<DecoStoreTutorialBuyFirstItemController> BuyFirstItem;
    Factory<DecoStoreConfirmationPopupState> Confirmation;
  };
  explicit DecoStoreTutorialState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  // Gives null when no lesson is due, even if some are left in the list.
  Ref<DecoStoreLesson> NextLesson();

  Needs _use;
  // The order sets the priority: first opening, starter pack, first purchase. Filled in
  // OnInitialize, and shortened by NextLesson.
  std::vector<Ref<DecoStoreLesson>> _lessons;
};

}  // namespace Features::Deco

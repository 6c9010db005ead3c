#pragma once
#include "common/finance/FinanceProcessor.h"
#include "common/lifecycle/IRootStateTracker.h"
#include "farm/deco/service/DecoItems.h"
#include "farm/deco/service/DecoReports.h"
#include "farm/deco/states/DecoStoreRequests.h"
#include "farm/deco/views/DecoStoreDialogViews.h"
#include "farm/deco/views/DecoStorePopupView.h"
#include "farm/season/api/WayToLatestLevel.h"
#include "map/hub/api/MapMachine.h"
#include "presentation/windows/WindowState.h"

namespace Features::Deco {

/// What a "play" button answers with: on the farm the way to the map, on the map its latest level.
class WayToPlay : public Object {
 public:
  WayToPlay(Ref<Common::IRootStateTracker> screen, Ref<Farm::WayToLatestLevel> level,
            Factory<Common::PlayerMarkerAndLevelProposalState> proposal)
      : _screen(std::move(screen)), _level(std::move(level)), _proposal(std::move(proposal)) {}

  StackEntry Take(Common::GoToMapFlowType flow);

 private:
  Ref<Common::IRootStateTracker> _screen;
  Ref<Farm::WayToLatestLevel> _level;
  Factory<Common::PlayerMarkerAndLevelProposalState> _proposal;
};

/// Explains the store, over the store or once over the farm.
class DecoStoreInfoPopupState : public Common::WindowState<DecoCurrencyPopupView, Engine::Link<Engine::Node>> {
 public:
  DecoStoreInfoPopupState(Ref<StoreStateRepository> state, Ref<WayToPlay> play)
      : _state(std::move(state)), _play(std::move(play)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;

  Ref<StoreStateRepository> _state;
  Ref<WayToPlay> _play;
};

/// Shows the whole collection. Only its buttons close it.
class DecoStoreCollectionPreviewPopupState : public Common::WindowState<DecoStoreCollectionPreviewPopupView> {
 public:
  DecoStoreCollectionPreviewPopupState(Ref<StoreStateRepository> state, Ref<DecoStorePopupView> popup)
      : _state(std::move(state)), _popup(std::move(popup)) {}
  void OnBackKeyPressed() override {}

 private:
  Task<> OnOpen(CancellationToken token) override;

  Ref<StoreStateRepository> _state;
  Ref<DecoStorePopupView> _popup;
};

/// The balance doesn't pay for the item.
class DecoStoreLowOnCurrencyPopupState : public Common::WindowState<DecoCurrencyPopupView, Common::DecoItemData> {
 public:
  struct Needs {
    Ref<StoreStateRepository> State;
    Ref<DecoStorePopupView> Popup;
    Ref<WayToPlay> Play;
    Ref<DecoCollectionAnalytics> Analytics;
  };
  explicit DecoStoreLowOnCurrencyPopupState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;

  Needs _use;
};

}  // namespace Features::Deco

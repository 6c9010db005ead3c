#pragma once

#include "events/pass/api/IMissionsPopupViewModel.h"
#include "events/pass/views/MissionsPopupView.h"

namespace Features::Missions {

/// How states and controllers find the popup that is open.
class MissionsPopupViewModel : public Object, public IMissionsPopupViewModel, public INarrativeButtonViewModel {
 public:
  void SetView(Engine::Link<MissionsPopupView> view) { _view = view; }
  /// Ends the task that asks, as a cancellation, once the popup has gone.
  MissionsPopupView& View() const { return *_view; }

  Engine::Link<Engine::Node> Transform() const override { return _view->Foreground(); }
  Engine::Link<Engine::Node> NarrativeButtonTransform() const override { return _view->NarrativeButton().Owner(); }
  bool IsNarrativeButtonActive() const override { return _view && NarrativeButtonTransform()->IsActiveInTree(); }
  void InitializeNarrativeButton(bool showNarrativeButton) override;
  DynamicViewList GetDynamicViews(Common::SkuId skuId) const override;
  std::vector<MissionCellInfo> MissionCells() const override;

  Engine::Link<Common::DynamicAssets::DynamicView> DynamicView() const override;
  void SetBellAmount(int amount) override;

 private:
  Engine::Link<MissionsPopupView> _view;
};

}  // namespace Features::Missions

#include "events/pass/popup/MissionsPopupViewModel.h"

namespace Features::Missions {

void MissionsPopupViewModel::InitializeNarrativeButton(bool showNarrativeButton) {
  if (_view) _view->NarrativeButton().Owner().SetActive(showNarrativeButton);
}

DynamicViewList MissionsPopupViewModel::GetDynamicViews(Common::SkuId skuId) const {
  DynamicViewList views;
  if (skuId != Common::SkuId::NarrativeEnergy) return views;
  for (auto& cell : _view->MissionsTab().ActiveCells())
    std::ranges::copy(cell->DynamicViews(), std::back_inserter(views));
  return views;
}

std::vector<MissionCellInfo> MissionsPopupViewModel::MissionCells() const {
  std::vector<MissionCellInfo> cells;
  for (auto& cell : _view->MissionsTab().ActiveCells())
    cells.push_back({cell->Owner(), !cell->ShownItem().DynamicViews().empty()});
  return cells;
}

Engine::Link<Common::DynamicAssets::DynamicView> MissionsPopupViewModel::DynamicView() const {
  if (!_view) return nullptr;
  return _view->NarrativeButton().DynamicView();
}

void MissionsPopupViewModel::SetBellAmount(int amount) {
  if (_view) _view->NarrativeButton().SetBellAmount(amount);
}

}  // namespace Features::Missions

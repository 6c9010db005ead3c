/*
 * Derives a view of the permanent areas from the stored progress and writes changed areas back
 * into it. The view is built on the first Get and kept until somebody else changes the progress.
 */
#include "farm/v2/service/FarmV2Repositories.h"

namespace Features::FarmV2 {

FarmV2PermanentFarmData::FarmV2PermanentFarmData(PermanentAreas areas) : _areas(std::move(areas)) {
  auto current =
      std::ranges::find_if(_areas, [](auto& area) { return area->State == FarmV2PermanentAreaState::Active; });
  if (current == _areas.end()) return;
  CurrentArea = *current;
  // The first match in list order wins, so an Unlocked upgrade ahead of an Active one is chosen.
  // It is copied, while CurrentArea shares its object with the list.
  for (auto& upgrade : CurrentArea->Upgrades) {
    using enum FarmV2PermanentAreaUpgradeState;
    if (upgrade.State != Unlocked && upgrade.State != Active) continue;
    CurrentAreaUpgrade = upgrade;
    return;
  }
}

Ref<FarmV2PermanentAreaData> FarmV2PermanentFarmData::TryGetArea(int areaId) const {
  auto found = std::ranges::find_if(_areas, [&](auto& area) { return area->Id == areaId; });
  return found == _areas.end() ? nullptr : *found;
}

FarmV2PermanentFarmRepository::FarmV2PermanentFarmRepository(Ref<FarmV2ProgressRepository> progress)
    : _progress(std::move(progress)) {
  _updates = _progress->OnUpdated.Subscribe([this](const Common::RepositoryUpdateReason& reason) {
    // Update's own write carries the reason FarmV2 and keeps the view; other reasons drop it, and
    // the next Get builds it anew.
    if (reason.Type != Common::UpdateReasonType::FarmV2) _farm = nullptr;
  });
}

Ref<FarmV2PermanentFarmData> FarmV2PermanentFarmRepository::Get() {
  auto progress = _progress->Get();
  if (!progress) return _farm = nullptr;
  if (!_farm) _farm = std::make_shared<FarmV2PermanentFarmData>(progress->PermanentAreas);
  return _farm;
}

void FarmV2PermanentFarmRepository::Update(Ref<FarmV2PermanentFarmData> data, Common::RepositoryUpdateReason reason) {
  if (!_progress->Get()) return;
  Common::Update(
      *_progress, [&](auto& progress) { progress.PermanentAreas = data->Areas(); }, Common::UpdateReasonType::FarmV2);
  // Set before OnUpdated, so a listener that calls Get receives the new data.
  _farm = std::move(data);
  OnUpdated(reason);
}

}  // namespace Features::FarmV2

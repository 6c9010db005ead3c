#include "common/player/repositories/PlayedCropsProvider.h"

#include "common/player/queries/CropQueries.h"

namespace Common {

std::vector<Ref<PlayerCropProperty>> PlayedCropsProvider::GetPlayedCrops() const {
  std::vector<Ref<PlayerCropProperty>> changed;
  for (int crop : _played) {
    auto record = TryGetPlayerCropProperty(*_crops->Get(), {crop, 0});
    if (record && record->IsDirty()) changed.push_back(std::move(record));
  }
  return changed;
}

void PlayedCropsProvider::ResetDirtiness() {
  for (int crop : _played) {
    if (auto record = TryGetPlayerCropProperty(*_crops->Get(), {crop, 0})) record->SetNoDirty();
  }
  _played.clear();
}

}  // namespace Common

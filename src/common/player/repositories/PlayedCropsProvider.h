#pragma once
#include <set>

#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"

namespace Common {

/// Collects the crops that changed while the player was in them.
class PlayedCropsProvider : public Object {
 public:
  explicit PlayedCropsProvider(Ref<IRepository<ICropDataPart>> crops) : _crops(std::move(crops)) {}
  void OnLevelIndexChanged(const CropLevelIndex& index) { _played.insert(index.CropIndex); }
  std::vector<Ref<PlayerCropProperty>> GetPlayedCrops() const;
  /// What changes from now on counts anew.
  void ResetDirtiness();

 private:
  Ref<IRepository<ICropDataPart>> _crops;
  std::set<int> _played;
};

}  // namespace Common

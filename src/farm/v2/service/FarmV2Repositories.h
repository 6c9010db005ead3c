#pragma once
#include "common/player/repositories/StoredRecordRepository.h"
#include "farm/v2/network/FarmV2Records.h"

namespace Features::FarmV2 {

inline constexpr char kFarmProgressKey[] = "myfarm_v2_progress";
using FarmV2ProgressRepository = Common::IRepository<FarmV2ProgressResponse>;
using FarmV2StoredProgressRepository = Common::StoredRecordRepository<FarmV2ProgressResponse, kFarmProgressKey>;

/// The permanent areas, with the one that is worked on.
class FarmV2PermanentFarmData {
 public:
  explicit FarmV2PermanentFarmData(PermanentAreas areas);

  const PermanentAreas& Areas() const { return _areas; }
  /// None without such an area; of two with one id the first.
  Ref<FarmV2PermanentAreaData> TryGetArea(int areaId) const;
  Ref<FarmV2PermanentAreaData> CurrentArea;  ///< the first active one; none when there is none
  std::optional<FarmV2PermanentAreaUpgradeData> CurrentAreaUpgrade;

 private:
  PermanentAreas _areas;
};

/// A view of the stored progress, and a way to change only the areas in it.
class FarmV2PermanentFarmRepository : public Object, public Common::IRepository<FarmV2PermanentFarmData> {
 public:
  explicit FarmV2PermanentFarmRepository(Ref<FarmV2ProgressRepository> progress);

  /// None while no progress is stored.
  Ref<FarmV2PermanentFarmData> Get() override;
  /// Does nothing while no progress is stored.
  void Update(Ref<FarmV2PermanentFarmData> data, Common::RepositoryUpdateReason reason) override;

 private:
  Ref<FarmV2ProgressRepository> _progress;
  Ref<FarmV2PermanentFarmData> _farm;
  Subscription _updates;
};

}  // namespace Features::FarmV2

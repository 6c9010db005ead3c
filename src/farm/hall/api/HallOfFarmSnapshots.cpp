#include "farm/hall/api/HallOfFarmSnapshots.h"

namespace Features::HallOfFarms {

void HallOfFarmSnapshotCompleteData::Describe(Fields<HallOfFarmSnapshotCompleteData>& f) {
  f("snapshotSeasonId", &HallOfFarmSnapshotCompleteData::SeasonId);
  f("snapshotChapterId", &HallOfFarmSnapshotCompleteData::ChapterId);
  f("snapshotRecompletionLoopCount", &HallOfFarmSnapshotCompleteData::RecompletionLoopCount);
}

void HallOfFarmSnapshotsData::Describe(Fields<HallOfFarmSnapshotsData>& f) {
  f("snapshotCompleteList", &HallOfFarmSnapshotsData::SnapshotCompleteListData);
}

}  // namespace Features::HallOfFarms

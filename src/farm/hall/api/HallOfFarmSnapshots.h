#pragma once
#include "common/data/JsonData.h"
#include "common/player/repositories/IRepository.h"

namespace Features::HallOfFarms {

/// The picture of this chapter has flown into the book, in this round of playing the season.
struct HallOfFarmSnapshotCompleteData : Common::JsonData {
  std::int32_t SeasonId = 0, ChapterId = 0, RecompletionLoopCount = 0;
  static void Describe(Fields<HallOfFarmSnapshotCompleteData>& f);
};

/// No two entries are equal. The record stays on the device.
struct HallOfFarmSnapshotsData {
  std::vector<HallOfFarmSnapshotCompleteData> SnapshotCompleteListData;
  static void Describe(Fields<HallOfFarmSnapshotsData>& f);
};
using HallOfFarmSnapshotRepository = Common::IRepository<HallOfFarmSnapshotsData>;

}  // namespace Features::HallOfFarms

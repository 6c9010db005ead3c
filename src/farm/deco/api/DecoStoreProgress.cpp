/*
 * Turns the server's milestones into a bar from 0 to 1 and into the state of each prize place.
 * GetProgress gives every milestone an equal stretch of the bar, and DecoStoreProgressInfo
 * compares that value with the end of each stretch to tell which prizes are reached, claimed or
 * waiting.
 */
#include "farm/deco/api/DecoStoreProgress.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "base/Errors.h"

namespace Features::Deco {

// The tolerance grows with the values; the tiny floor lets two zeros count as equal.
static bool IsAbout(float a, float b) {
  return std::abs(a - b) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 1e-40f);
}

float GetProgress(const Common::DecoStoreProgressData& progress, int autoClaimedItemsProgress) {
  auto& milestones = progress.Milestones;
  auto current = float(progress.Current - autoClaimedItemsProgress), total = float(progress.Total);
  if (total <= 0 || milestones.empty() || current <= 0) return 0;
  if (current == total) return 1;
  auto next = std::ranges::find_if(milestones, [&](auto& milestone) { return float(milestone.Threshold) >= current; });
  if (next == milestones.end()) return 1;

  float below = 0, passed = 0;
  for (auto& milestone : milestones) {
    if (milestone.Threshold < next->Threshold) below = std::max(below, float(milestone.Threshold));
    if (float(milestone.Threshold) < current) ++passed;
  }
  // The total cancels out, and below is less than the next threshold, so the divisor isn't zero
  // while thresholds are positive.
  float inSegment = (current / total - below / total) / (float(next->Threshold) / total - below / total);
  return std::clamp((inSegment + passed) / float(milestones.size()), 0.f, 1.f);
}

DecoStoreProgressInfo::DecoStoreProgressInfo(const StoreState& state, int autoClaimedItemsProgress)
    : Progress(GetProgress(state.Progress, autoClaimedItemsProgress)) {
  int count = int(state.Progress.Milestones.size());
  if (count > MaximumPrizeCount) throw Error(fmt::format("The deco store has {} milestones.", count));
  for (int i = 0; i < count; ++i) {
    // The last milestone always goes to the last place, and the others fill up from the left.
    int place = i == count - 1 ? MaximumPrizeCount - 1 : i;
    _activePrizeIndexes.push_back(place);
    float end = float(i + 1) / float(count);
    // Rounding may leave the bar just under the end of a stretch, which must still count as
    // reached.
    bool isReached = Progress > end || IsAbout(Progress, end);
    MilestoneInfos[size_t(place)] = {true, isReached, isReached};
  }
  // The prizes that wait are those of the latest milestones reached.
  auto waiting = state.PendingPrizes.size();
  for (auto prize = MilestoneInfos.rbegin(); waiting > 0 && prize != MilestoneInfos.rend(); ++prize) {
    if (!prize->IsReached) continue;
    prize->IsClaimed = false;
    --waiting;
  }
}

int DecoStoreProgressInfo::GetFirstClaimablePrizeIndex() const {
  auto found = std::ranges::find(MilestoneInfos, PrizeInfo{true, true, false});
  // Gives -1 when no prize waits.
  return found == MilestoneInfos.end() ? -1 : int(found - MilestoneInfos.begin());
}

// The pointer leads into the state's own list and holds only while that list is unchanged.
const Common::DecoItemData* GetDecoItem(const StoreState& state, int decoId) {
  auto found = std::ranges::find(state.StoreItems, decoId, &Common::DecoItemData::DecoId);
  return found == state.StoreItems.end() ? nullptr : &*found;
}

bool IsMetaDataValid(const Common::DecoItemData& item) {
  return item.MetaEventData && item.MetaEventData->Type != Common::DecoItemMetaEventType::None;
}

}  // namespace Features::Deco

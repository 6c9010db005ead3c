#pragma once
#include <array>

#include "common/player/records/DecoRecords.h"

namespace Features::Deco {

using StoreState = Common::DecoStoreStateResponse;

/// How full the progress bar is, from 0 to 1. Every milestone has an equal share of it. The points of items that the
/// player hasn't yet seen claimed don't count.
float GetProgress(const Common::DecoStoreProgressData& progress, int autoClaimedItemsProgress);

/// What the store's progress bar shows. It has four places for gifts; the last milestone always takes the last one.
class DecoStoreProgressInfo {
 public:
  static constexpr int MaximumPrizeCount = 4;
  struct PrizeInfo {
    bool IsActive = false;   ///< a milestone takes this place
    bool IsReached = false;  ///< by the bar
    bool IsClaimed = false;  ///< reached, and its prize doesn't wait to be collected
    bool operator==(const PrizeInfo&) const = default;
  };

  DecoStoreProgressInfo() = default;
  /// A state with more milestones than places is an Error.
  DecoStoreProgressInfo(const StoreState& state, int autoClaimedItemsProgress);

  float Progress = 0;
  std::array<PrizeInfo, MaximumPrizeCount> MilestoneInfos;

  int GetVisualMilestoneIndex(int index) const { return _activePrizeIndexes.at(size_t(index)); }
  /// The place of the first prize that waits; -1 without one.
  int GetFirstClaimablePrizeIndex() const;
  bool IsFinalPrizeNext() const { return GetFirstClaimablePrizeIndex() == MaximumPrizeCount - 1; }
  bool HasPendingPrize() const { return GetFirstClaimablePrizeIndex() >= 0; }

 private:
  std::vector<int> _activePrizeIndexes;  // the place of each milestone
};

const Common::DecoItemData* GetDecoItem(const StoreState& state, int decoId);
inline bool HasPendingPrizes(const StoreState& state) { return !state.PendingPrizes.empty(); }
inline bool HasExchangePrize(const StoreState& state) { return state.ExchangePrize != nullptr; }
bool IsMetaDataValid(const Common::DecoItemData& item);

}  // namespace Features::Deco

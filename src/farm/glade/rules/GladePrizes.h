#pragma once
#include "common/rewards/Transactions.h"
#include "farm/glade/api/GladeProgress.h"
#include "map/level-start/api/LevelCostRecords.h"

namespace Features::GoldenGlade {

// ---- what is due
// A crop's GladeRowAwarded has a flag for each row: the prize for reaching the row has been paid. Row 0 has no prize.
// The flag above the top row is the golden chest's, which is due only while that flag is there.

bool HasGladeRowBeenAwarded(const Common::ICropDataPart& crops, int cropIndex, int rowIndex);
/// The caller has the record saved. The rows below count as awarded too.
void SetGladeRowAwarded(Common::ICropDataPart& crops, int cropIndex, int rowIndex);
/// The player has reached a row whose prize is not paid yet.
bool WillGladeRowBeAwarded(const Common::ICropDataPart& crops, int cropIndex);
/// All levels are won, and the chest is not paid yet.
bool WillGoldenChestBeAwarded(const Common::ICropDataPart& crops, int cropIndex);
void SetGoldenChestAwarded(Common::ICropDataPart& crops, int cropIndex);
/// The last level of the row whose prize or chest is due; none when nothing is.
std::optional<Common::CropGladeIndex> GetLevelOfDuePrize(const Common::ICropDataPart& crops, int cropIndex);
/// The crop whose glade still owes a prize; without one, the glade that is closest to its end.
int GetGladeToVisit(const Common::ICropDataPart& crops);

// ---- a row's prizes as rewards; all fail with LevelCostException for a prize without an amount
using GladeRowPrizes = std::vector<Map::Data::LevelCost::Sku>;

std::int64_t GetRewardAmount(const Map::Data::LevelCost::Sku& prize);
/// The last prize of each kind counts. Fails for a kind that glades don't give.
Common::RewardsData GetGladeRewardData(const GladeRowPrizes& prizes);
/// One reward for each prize that is worth something.
Common::RewardList GetGladeRewardList(const GladeRowPrizes& prizes);

}  // namespace Features::GoldenGlade

/*
 * Tracks which glade prizes are due or paid, and turns configured prizes into rewards. One list of
 * flags per crop serves both the rows and the golden chest. The due checks feed the choice of the
 * level that earned a prize, and that in turn feeds the choice of the glade to visit. The reward
 * functions read no player data.
 */
#include "farm/glade/rules/GladePrizes.h"

#include <fmt/format.h>

#include "base/Log.h"
#include "common/player/queries/CropQueries.h"
#include "common/rewards/Sku.h"
#include "map/level-start/api/LevelCostUtils.h"

namespace Features::GoldenGlade {

using Common::ICropDataPart;

bool HasGladeRowBeenAwarded(const ICropDataPart& crops, int cropIndex, int rowIndex) {
  if (rowIndex < 0) return true;
  auto crop = TryGetPlayerCropProperty(crops, {cropIndex, 0});
  // The unlock check must stay first, as it guards the use of the crop record. A flag beyond the
  // end of the list counts as not awarded.
  return IsGladeRowUnlocked(crops, cropIndex, rowIndex) && rowIndex < std::ssize(crop->GladeRowAwarded) &&
         crop->GladeRowAwarded[size_t(rowIndex)];
}

void SetGladeRowAwarded(ICropDataPart& crops, int cropIndex, int rowIndex) {
  if (rowIndex < 0 || !IsGladeRowUnlocked(crops, cropIndex, rowIndex)) return;
  auto& flags = TryGetPlayerCropProperty(crops, {cropIndex, 0})->GladeRowAwarded;
  while (std::ssize(flags) <= rowIndex) flags.Add(true);
  flags.Set(size_t(rowIndex), true);
}

bool WillGladeRowBeAwarded(const ICropDataPart& crops, int cropIndex) {
  int row = GetUnlockedButNotCompletedRowIndex(crops, cropIndex);
  // The flag of the current row stands for the prize earned by finishing the row before it. Six
  // wins on crop 3 make row 1 current, so its flag tells whether row 0 has been paid. Row 0 has no
  // predecessor and never owes anything.
  return row > 0 && IsGladeRowUnlocked(crops, cropIndex, row) && !HasGladeRowBeenAwarded(crops, cropIndex, row);
}

bool WillGoldenChestBeAwarded(const ICropDataPart& crops, int cropIndex) {
  if (!AreCropGladeFinished(crops, cropIndex)) return false;
  auto& flags = TryGetPlayerCropProperty(crops, {cropIndex, 0})->GladeRowAwarded;
  // The chest's flag follows those of the rows: with rows 0 to 4 it has index 5. Only a flag that
  // exists and is false means a chest is due; a missing one means none is owed.
  auto chest = size_t(GetGladeNumberOfRows(cropIndex));
  return chest < flags.size() && !flags[chest];
}

void SetGoldenChestAwarded(ICropDataPart& crops, int cropIndex) {
  SetGladeRowAwarded(crops, cropIndex, GetGladeNumberOfRows(cropIndex));
}

std::optional<Common::CropGladeIndex> GetLevelOfDuePrize(const ICropDataPart& crops, int cropIndex) {
  bool isRowDue = WillGladeRowBeAwarded(crops, cropIndex);
  if (!isRowDue && !WillGoldenChestBeAwarded(crops, cropIndex)) return std::nullopt;
  int current = GetUnlockedButNotCompletedRowIndex(crops, cropIndex);
  // A due row prize goes before the chest and points to the last level of the finished row, one
  // above the current. For the chest all rows are finished, so the current row is already the last
  // one.
  return Common::CropGladeIndex(cropIndex, GetGladeRow(cropIndex, isRowDue ? current - 1 : current).Last);
}

int GetGladeToVisit(const ICropDataPart& crops) {
  for (int crop = 0; crop <= MaxGladeCropIndex; ++crop) {
    // The first crop that qualifies is taken, so a due prize on a low crop goes before one on a
    // higher crop. A glade without wins is passed over.
    if (GetNumberOfWonLevelsInGlade(crops, crop) > 0 && GetLevelOfDuePrize(crops, crop)) return crop;
  }
  return GetClosestToFinishGladeIndex(crops);
}

std::int64_t GetRewardAmount(const Map::Data::LevelCost::Sku& prize) {
  using Map::Data::LevelCost::LevelCostException;
  auto& data = prize.RawAdditionalData;
  if (data.empty()) throw LevelCostException("Error. RowAdditionalData is empty for " + ToText(prize.Id));
  // If a prize has both keys, "amount" is used. Having neither is an error, just like empty data.
  for (auto key : {"amount", "duration"}) {
    if (auto found = data.find(key); found != data.end()) return found->second;
  }
  throw LevelCostException("Error. Don't found a key in RowAdditionalData for " + ToText(prize.Id));
}

Common::RewardsData GetGladeRewardData(const GladeRowPrizes& prizes) {
  Common::RewardsData data;
  for (auto& prize : prizes) {
    auto amount = GetRewardAmount(prize);
    auto count = std::int32_t(amount);
    switch (prize.Id) {
      using enum Common::SkuId;
      // The fields are assigned, not summed, so if a kind occurs twice the later entry replaces
      // the earlier. Credits and TurboHarvest take the 64-bit amount, the other kinds the 32-bit
      // count.
      case Credits: data.Credits = amount; break;
      case FreeWild: data.Wilds = count; break;
      case FreeUndo: data.Undos = count; break;
      case FreeRound: data.FreeRounds = count; break;
      case FreePlus5: data.Plus5 = count; break;
      case PowerUpRemoveCards: data.RemoveCardsAtStart = count; break;
      case PowerUpClearPlayables: data.ClearPlayables = count; break;
      case PowerUpWildDrop: data.WildDrop = count; break;
      case PowerUpRemoveValueChangers: data.ValueChangerRemover = count; break;
      case PowerUpRemoveCodeBreakers: data.CodeBreakRemover = count; break;
      case PowerUpRemoveBombs: data.SuicideRemover = count; break;
      case TurboHarvest: data.TurboHarvest = amount; break;
      default: throw ArgumentError("A glade has no prize of the kind " + ToText(prize.Id), "prizes");
    }
  }
  return data;
}

Common::RewardList GetGladeRewardList(const GladeRowPrizes& prizes) {
  constexpr std::int64_t kMost = std::numeric_limits<std::int32_t>::max();
  Common::RewardList rewards;
  for (auto& prize : prizes) {
    auto kind = ToRewardSkuId(prize.Id);
    auto amount = GetRewardAmount(prize);
    // Too large an amount is logged and then capped, not refused: 3000000000 is paid as
    // 2147483647.
    if (amount > kMost) {
      GetLogger("GoldenGlade")
          ->Error(fmt::format("{} amount: {} cannot exceed the value of: {}", ToText(kind), amount, kMost));
    }
    // Prizes of zero are left out, so the list can be shorter than the input or empty. Repeated
    // kinds stay separate entries.
    if (amount) rewards.push_back(std::make_shared<Common::RewardWithAmount>(kind, std::min(amount, kMost)));
  }
  return rewards;
}

}  // namespace Features::GoldenGlade

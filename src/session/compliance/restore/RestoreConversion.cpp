/*
 * Weighs a support bonus against the player's balances and sorts the outcome into rewards, prices
 * and a list to show. For each kind, ChangeOf works out a signed change and File stores it by its
 * sign, cut to what 32 bits can hold. The helpers for boosters, farmer pass and farm follow the
 * same path, with their own rules for which value wins and what is shown.
 */
#include "session/compliance/restore/RestoreConversion.h"

#include <algorithm>

#include "common/player/records/MiniGameRecords.h"
#include "common/player/records/MissionRecords.h"

namespace Features::Compliance {

using Common::RewardSkuId;

// Which changes also go to RewardsToShow: none, only increases, or decreases too.
enum class Listed { Never, Gains, Always };

/// A value to set wins over an amount to add, unless the player has just that value.
static std::int64_t ChangeOf(std::int64_t balance, std::int64_t add, std::int64_t set = -1) {
  // With a balance of 1500, a set of 1000 gives -500. A set of 1500 changes nothing, so an add of
  // 200 beside it still counts and gives 200.
  if (set >= 0 && set != balance) return set - balance;
  // A loss stops at the balance: 1500 with an add of -3000 gives -1500. A balance below 0 counts
  // as 0, so nothing is taken from it.
  return std::max(add, -std::max<std::int64_t>(balance, 0));
}

static void File(RestoreData& restore, RewardSkuId kind, std::int64_t change, Listed listed = Listed::Gains) {
  // The lower bound is -INT32_MAX, not INT32_MIN, because a price negates the amount and
  // -INT32_MIN would overflow.
  auto amount = std::int32_t(std::clamp<std::int64_t>(change, -INT32_MAX, INT32_MAX));
  if (amount == 0) return;
  auto reward = std::make_shared<Common::RewardWithAmount>(kind, amount);
  if (amount > 0) {
    restore.Rewards.push_back(reward);
  } else {
    restore.Prices.push_back(std::make_shared<Common::PriceWithAmount>(kind, -amount));
  }
  // Shows the signed amount: two undos taken away are a price of 2 but stand in this list as -2.
  if (listed == Listed::Always || (listed == Listed::Gains && amount > 0)) restore.RewardsToShow.push_back(reward);
}

static void FileBoosters(RestoreData& restore, const Common::IWalletDataPart& wallet) {
  using enum RewardSkuId;
  auto& inGames = restore.Data.InGames;
  auto& boosters = restore.Data.Boosters;
  const std::pair<RewardSkuId, std::int32_t> amounts[] = {
      {FreeRoundsMode1, inGames.AddFreeLevels},
      {FreeWild, inGames.AddWilds},
      {FreePlus5, inGames.AddPlus5},
      {FreeUndo, inGames.AddUndos},
      {PowerUpRemoveCards, boosters.CardsAtStart},
      {PowerUpClearPlayables, boosters.ClearPlayables},
      {PowerUpWildDrop, boosters.WildDrop},
      {PowerUpRemoveCodeBreakers, boosters.CodeBreaker},
      {PowerUpRemoveBombs, boosters.Suicide},
      {PowerUpRemoveValueChangers, boosters.ValueChanger},
  };
  for (auto [kind, add] : amounts) File(restore, kind, ChangeOf(wallet.Get(kind), add), Listed::Always);
}

static void FileFarmerPass(RestoreData& restore, const RestoreBalances& balances) {
  auto& pass = restore.Data.FarmerPassData;
  std::int32_t target = pass.MissionPointsTotal;  // below 0: none
  // A points total wins over a milestone. Milestone 3 worth 300 points gives a target of 300;
  // milestone 0 gives 0, which takes all points; -1 leaves no target.
  if (target < 0)
    target = pass.CurrentMilestone >= 1 ? balances.TargetOfMilestone(pass.CurrentMilestone) : pass.CurrentMilestone;
  // Here an amount to add wins over the target, the reverse of ChangeOf's own order, so the target
  // is passed as -1 when points are added.
  auto change = ChangeOf(balances.Player.FarmerPassData->MissionPointsBalance, pass.AdditionalMissionPoints,
                         pass.AdditionalMissionPoints ? -1 : target);
  File(restore, RewardSkuId::MissionPoints, change, target > 0 ? Listed::Never : Listed::Gains);
  File(restore, RewardSkuId::GoldenTicket, pass.AddGoldenTicket);
}

static void FileFarm(RestoreData& restore, const RestoreBalances& balances) {
  auto& farm = restore.Data.MyFarm;
  File(restore, RewardSkuId::Gems, ChangeOf(balances.Gems, farm.AddGems, farm.SetGems));
  // Without a balance there is nothing to weigh against, so the currency is left out altogether.
  if (balances.DecoCurrency) {
    File(restore, RewardSkuId::DecoCurrency,
         ChangeOf(*balances.DecoCurrency, farm.AddDecoCurrency, farm.SetDecoCurrency));
  }
  auto give = [&](Ref<Common::IReward> reward) {
    restore.Rewards.push_back(reward);
    restore.RewardsToShow.push_back(reward);
  };
  // An id of 0 means that none was asked for. Coupons and items are given without looking at what
  // the player owns.
  if (farm.DecoCouponId) give(std::make_shared<Common::DecoCouponReward>(farm.DecoCouponId));
  if (farm.DecoItemId) give(std::make_shared<Common::DecoItemReward>(farm.DecoItemId));
}

RestoreData ConvertToRestoreData(const Common::Bonus& bonus, const RestoreBalances& balances) {
  constexpr std::int64_t kMillisecondsPerHour = 3'600'000;
  RestoreData restore{bonus.Id, RestoreBonusAdditionalData::Build(bonus.AdditionalData), {}, {}, {}};
  auto& data = restore.Data;
  auto& player = balances.Player;

  File(restore, RewardSkuId::Credits, ChangeOf(player.Credits, data.Credits.AddCredits, data.Credits.SetCredits));
  if (data.TurboHarvest) {
    // Limiting the hours to 32 bits keeps the product within 64 bits. 2 hours become 7200000
    // milliseconds; File then caps the amount at 2147483647, a little under 597 hours.
    auto hours = std::clamp<std::int64_t>(data.TurboHarvest->AddTurboHarvest, INT32_MIN, INT32_MAX);
    File(restore, RewardSkuId::TurboHarvest, ChangeOf(balances.TurboMilliseconds, hours * kMillisecondsPerHour));
  }
  File(restore, RewardSkuId::VipPoints, ChangeOf(player.VipPoints, data.Vip.AddPoints, data.Vip.SetPoints));
  FileBoosters(restore, player);
  auto picks = player.StarChasePlayerData ? player.StarChasePlayerData->ExtraPicks : 0;
  File(restore, RewardSkuId::CropMasterExtraPicks, ChangeOf(picks, data.CropMaster.AddExtraPicks));
  // FileFarmerPass calls the one and dereferences the other, so both must be present. Otherwise
  // the golden ticket is skipped too.
  if (balances.TargetOfMilestone && player.FarmerPassData) FileFarmerPass(restore, balances);
  FileFarm(restore, balances);
  File(restore, RewardSkuId::DiceQuestDice, ChangeOf(balances.Dice, data.DiceQuest.AddExtraDice));
  return restore;
}

}  // namespace Features::Compliance

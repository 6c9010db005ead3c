/*
 * Keeps the balances that lie in the player's records, from the wallet to passes, mini games and
 * harvest boosts. Most classes read one field in Balance and change it in Add, where a reward
 * comes as a positive change and a price as a negative one. Goods with limits or states of their
 * own define Pay or Grant as well. Changes go through the repository's update, which is how its
 * listeners learn of them.
 */
#include "common/finance/PlayerGoods.h"

#include <fmt/format.h>

#include "common/player/records/MiniGameRecords.h"

namespace Common {

// Has and Kinds both read this list, so they can't disagree. A kind added here must also be known
// to the wallet's Get and Set.
static constexpr RewardSkuId kWalletKinds[] = {RewardSkuId::Credits,
                                               RewardSkuId::VipPoints,
                                               RewardSkuId::FreePlus5,
                                               RewardSkuId::FreeRoundsMode1,
                                               RewardSkuId::FreeRoundsMode2,
                                               RewardSkuId::FreeRoundsMode3,
                                               RewardSkuId::FreeUndo,
                                               RewardSkuId::FreeWild,
                                               RewardSkuId::PowerUpClearPlayables,
                                               RewardSkuId::PowerUpWildDrop,
                                               RewardSkuId::PowerUpRemoveCards,
                                               RewardSkuId::PowerUpRemoveBombs,
                                               RewardSkuId::PowerUpRemoveCodeBreakers,
                                               RewardSkuId::PowerUpRemoveValueChangers,
                                               RewardSkuId::DoubleCredits};

bool FinanceProcessorWallet::Has(RewardSkuId kind) {
  return std::ranges::find(kWalletKinds, kind) != std::end(kWalletKinds);
}

std::vector<RewardSkuId> FinanceProcessorWallet::Kinds() const {
  return {std::begin(kWalletKinds), std::end(kWalletKinds)};
}
void FinanceProcessorWallet::Add(RewardSkuId kind, std::int64_t change, const SkuChangeInfo&) {
  Update(*_repository, [&](auto& wallet) { wallet.Set(kind, wallet.Get(kind) + change); });
}

std::int64_t MissionPointsFinanceProcessor::Balance(RewardSkuId) const {
  auto data = _repository->Get();
  // Without a pass record the balance is 0; Add makes the record when it is first needed.
  return data ? data->MissionPointsBalance : 0;
}
void MissionPointsFinanceProcessor::Add(RewardSkuId, std::int64_t change, const SkuChangeInfo& info) {
  RepositoryUpdateReason reason;
  // Just these two sources are passed on as a reason of their own; for others the default reason
  // stays.
  if (info.Source == SkuChangeSource::Restore) reason = UpdateReasonType::Restore;
  if (info.Source == SkuChangeSource::FarmerPassTutorial) reason = UpdateReasonType::FarmerPassTutorial;
  auto data = _repository->Get();
  if (!data) data = std::make_shared<FarmerPassData>();
  // The change is 64 bits wide, so the sum is formed in that width before Saturate fits it to the
  // field.
  data->MissionPointsBalance = Saturate(data->MissionPointsBalance + change);
  // A restore that takes points back also lowers the viewed points: 9 - 4 sets both to 5.
  // Otherwise the viewed value would remain as it was before the payment. Grants leave it alone.
  if (change < 0 && reason.Type == UpdateReasonType::Restore) {
    data->MissionPointsViewedFreemium = data->MissionPointsBalance;
  }
  _repository->Update(data, reason);
}

std::int64_t GoldenTicketFinanceProcessor::Balance(RewardSkuId) const {
  auto data = _repository->Get();
  return data ? data->GoldenTicketAmount : 0;
}
void GoldenTicketFinanceProcessor::Add(RewardSkuId, std::int64_t change, const SkuChangeInfo& info) {
  auto data = _repository->Get();
  if (!data) data = std::make_shared<FarmerPassData>();
  // Once an active pass has reached its end time, new tickets are put aside for the next one.
  // Payments still take from GoldenTicketAmount, and Balance counts that field alone, so tickets
  // put aside can't be spent yet.
  bool isForNextPass = change > 0 && data->IsActive && data->EndTime <= _time->GetCurrentTime();
  auto& amount = isForNextPass ? data->GoldenTicketsForNextPass : data->GoldenTicketAmount;
  amount = Saturate(amount + change);
  _repository->Update(data, info.Source == SkuChangeSource::Restore ? RepositoryUpdateReason(UpdateReasonType::Restore)
                                                                    : RepositoryUpdateReason());
}

std::int64_t CropMasterExtraPicksFinanceProcessor::Balance(RewardSkuId) const {
  // The player's record must exist; only the part for this mini game may be missing, which counts
  // as 0.
  auto data = _repository->Get()->StarChasePlayerData;
  return data ? data->ExtraPicks : 0;
}
void CropMasterExtraPicksFinanceProcessor::Add(RewardSkuId, std::int64_t change, const SkuChangeInfo&) {
  Update(*_repository, [&](auto& player) {
    if (!player.StarChasePlayerData) player.StarChasePlayerData = std::make_shared<StarChasePlayerData>();
    player.StarChasePlayerData->ExtraPicks += change;
  });
}

std::int64_t DiceEnergyFinanceProcessor::Balance(RewardSkuId) const {
  auto data = _repository->Get()->DiceQuestPlayerData;
  return data ? data->Energy : 0;
}
void DiceEnergyFinanceProcessor::Add(RewardSkuId, std::int64_t change, const SkuChangeInfo& info) {
  // Marks changes made by cheats with their own reason, so that listeners can tell them from
  // ordinary ones.
  bool isCheat = info.Source == SkuChangeSource::Cheats;
  Update(
      *_repository,
      [&](auto& player) {
        if (!player.DiceQuestPlayerData) player.DiceQuestPlayerData = std::make_shared<DiceQuestPlayerData>();
        player.DiceQuestPlayerData->Energy = Saturate(player.DiceQuestPlayerData->Energy + change);
      },
      isCheat ? UpdateReasonType::Cheats : UpdateReasonType::Common);
}

std::int64_t TurboHarvestFinanceProcessor::Balance(RewardSkuId) const {
  // The balance is the moment at which the boost ends, not the time left, with fractions of a
  // second cut off.
  return std::int64_t(_repository->Get()->DoubleHarvestEndTime);
}
void TurboHarvestFinanceProcessor::Add(RewardSkuId, std::int64_t change, const SkuChangeInfo&) {
  Update(*_repository, [&](auto& player) {
    // A boost that still runs is extended, an expired one starts from now. The change is in
    // milliseconds and the end time in seconds: with 100 seconds left, 3,600,000 moves the end to
    // 3700 seconds from now. The whole-number division drops any rest below 1000.
    player.DoubleHarvestEndTime =
        std::max(_time->GetCurrentTime(), player.DoubleHarvestEndTime) + double(change / 1000);
  });
}

void DoubleHarvestFinanceProcessor::Add(RewardSkuId, std::int64_t change, const SkuChangeInfo&) {
  Update(*_repository, [&](auto& harvest) {
    // With a multiplier running, the change is added to its rounds, which stop at 0. With none, a
    // reward starts a double harvest for that many rounds, and a payment changes nothing.
    if (harvest.HasHarvestMultiplierFactor()) {
      harvest.HarvestMultiplierRounds = std::max<std::int64_t>(harvest.HarvestMultiplierRounds + change, 0);
    } else if (change > 0) {
      harvest.HarvestMultiplier = 2;
      harvest.HarvestMultiplierRounds = change;
    }
  });
}

// Doesn't touch the streak; it only returns the line for the log, which makes the payment count as
// done. A price without an amount fails in Expect.
std::optional<std::string> WinStreakFinanceProcessor::Pay(const IPrice& price, const SkuChangeInfo&) {
  return fmt::format("Spent {} {}", Expect<PriceWithAmount>(price).Amount, ToText(price.Kind));
}
std::optional<std::string> WinStreakFinanceProcessor::Grant(Ref<IReward>& reward, const SkuChangeInfo& info) {
  constexpr std::int64_t kCarrots = 5;
  auto progress = Balance(reward->Kind) + Expect<RewardWithAmount>(*reward).Amount;
  // Checked before anything is stored, and the reward is refused whole rather than cut: with 4
  // carrots, 2 more would make 6, so the player stays at 4.
  if (progress < 0 || progress > kCarrots) {
    Logger->Warning(fmt::format("Trying to add reward {}: out of range {}", ToText(reward->Kind), progress));
    return std::nullopt;
  }
  return CountedGoods::Grant(reward, info);
}
void WinStreakFinanceProcessor::Add(RewardSkuId, std::int64_t change, const SkuChangeInfo&) {
  // The cast loses nothing for rewards, as Grant lets through only those that keep the progress
  // within 0 to 5.
  Update(*_repository, [&](auto& streak) { streak.CurrentProgress += std::int32_t(change); });
}

// Both paying and granting end here. The restore data is made on first use, so callers needn't
// check for it.
void SuperLuckyWheelFinanceProcessor::SetState(SuperLuckyWheelRestoreState state) {
  Update(*_repository, [&](auto& wheels) {
    if (!wheels.SuperLuckyWheelRestoreData) wheels.SuperLuckyWheelRestoreData = std::make_shared<SuperLuckyWheelData>();
    wheels.SuperLuckyWheelRestoreData->SuperLuckyWheelRestoreState = state;
  });
}
std::optional<std::string> SuperLuckyWheelFinanceProcessor::Pay(const IPrice& price, const SkuChangeInfo&) {
  // There is no amount to subtract, so the state alone decides. A refused payment leaves it
  // unchanged, and a player without restore data is logged as NONE.
  if (!IsEnough(price)) {
    auto wheel = _repository->Get()->SuperLuckyWheelRestoreData;
    auto state = wheel ? wheel->SuperLuckyWheelRestoreState : SuperLuckyWheelRestoreState::NONE;
    GetLogger("Finance")->Debug("Don't enough " + ToText(price.Kind) + ", player has: " + ToText(state));
    return std::nullopt;
  }
  // Moves the wheel out of the purchased state, so the same purchase can't pay for a second spin.
  SetState(SuperLuckyWheelRestoreState::SPINNED);
  return "Spent " + ToText(price.Kind);
}
std::optional<std::string> SuperLuckyWheelFinanceProcessor::Grant(Ref<IReward>& reward, const SkuChangeInfo&) {
  // Sets the state whatever it was before. Purchases don't add up: two grants in a row still allow
  // one spin.
  SetState(SuperLuckyWheelRestoreState::PURCHASED);
  return "Add " + ToText(reward->Kind);
}

}  // namespace Common

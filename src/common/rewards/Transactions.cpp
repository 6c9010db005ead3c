#include "common/rewards/Transactions.h"

#include <fmt/format.h>

namespace Common {

template <class Other>
static Ref<Other> TurnOver(const ITransaction& transaction) {
  auto* amount = dynamic_cast<const ITransactionWithAmount*>(&transaction);
  if (!amount) return nullptr;
  switch (transaction.Kind) {
    case RewardSkuId::Credits:
    case RewardSkuId::FreeWild:
    case RewardSkuId::FreeUndo:
    case RewardSkuId::FreeRoundsMode1:
    case RewardSkuId::FreePlus5:
    case RewardSkuId::Gems:
    case RewardSkuId::CropMasterExtraPicks: return std::make_shared<Other>(transaction.Kind, amount->Amount);
    default: return nullptr;
  }
}
Ref<RewardWithAmount> ToReward(const IPrice& price) { return TurnOver<RewardWithAmount>(price); }
Ref<PriceWithAmount> ToPrice(const IReward& reward) { return TurnOver<PriceWithAmount>(reward); }

std::string Describe(const ITransaction& transaction) {
  std::string text = "RewardSkuId=" + ToText(transaction.Kind);
  if (auto* amount = dynamic_cast<const ITransactionWithAmount*>(&transaction)) {
    text += fmt::format(" value {}", amount->Amount);
  } else if (auto* multiplier = dynamic_cast<const TransactionWithMultiplier*>(&transaction)) {
    text += fmt::format(" value {}", std::round(multiplier->Multiplier * 1000) / 1000);
  }
  return text;
}

}  // namespace Common

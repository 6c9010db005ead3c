/*
 * Pays and grants goods whose balance is a plain number. The checks and log lines are here, while
 * derived classes supply the balance through Balance and change it through Add. Nothing is stored
 * when a payment or a grant is refused.
 */
#include "common/finance/SkuProcessor.h"

#include <fmt/format.h>

namespace Common {

bool CountedGoods::IsEnough(const IPrice& price) const {
  return Balance(price.Kind) >= Expect<PriceWithAmount>(price).Amount;
}

std::optional<std::string> CountedGoods::Pay(const IPrice& price, const SkuChangeInfo& info) {
  auto kind = price.Kind;
  auto amount = Expect<PriceWithAmount>(price).Amount;
  if (!IsEnough(price)) {
    Logger->Debug(fmt::format("Don't enough {} price:{}, player has: {}", ToText(kind), amount, Balance(kind)));
    return std::nullopt;
  }
  // Widened before the sign is turned, since the lowest 32-bit number has no positive counterpart.
  Add(kind, -std::int64_t(amount), info);
  return fmt::format("Spent {} {}", amount, ToText(kind));
}

std::optional<std::string> CountedGoods::Grant(Ref<IReward>& reward, const SkuChangeInfo& info) {
  auto kind = reward->Kind;
  auto amount = Expect<RewardWithAmount>(*reward).Amount;
  // Zero is refused as well, so Add and ReportGranted see amounts from 1 up.
  if (amount < 1) {
    Logger->Warning(fmt::format("Trying to add reward {} with negative amount {}", ToText(kind), amount));
    return std::nullopt;
  }
  Add(kind, amount, info);
  ReportGranted(amount, info);
  return fmt::format("Add {} {}", amount, ToText(kind));
}

}  // namespace Common

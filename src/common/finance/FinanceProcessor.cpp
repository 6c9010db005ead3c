/*
 * Sends every price and reward to the goods processor registered for its kind and tells listeners
 * what came of it. A call finds the goods, lets their processor change the balance, then runs
 * Tell, which updates watched prices before it raises TransactionProcessed and logs.
 * OnProcessCompleted comes last, once even for a whole list of rewards. Kinds listed by one
 * processor share one Goods, and so one list of watched prices.
 */
#include "common/finance/FinanceProcessor.h"

#include "base/Errors.h"
#include "common/finance/meters/TransactionAnimation.h"

namespace Common {

/// Paying it would add to the balance. Prices come from servers too.
static bool IsNegative(const IPrice& price) {
  if (auto* counted = dynamic_cast<const PriceWithAmount*>(&price)) return counted->Amount < 0;
  auto* multiplied = dynamic_cast<const PriceWithMultiplier*>(&price);
  return multiplied && multiplied->Multiplier < 0;
}

FinanceProcessor::FinanceProcessor(Many<ISkuProcessor> processors, Lazy<ILevelCostProvider> levelCost,
                                   Lazy<ITransactionAnimationController> animation)
    : _levelCost(std::move(levelCost)), _animation(std::move(animation)) {
  for (auto& processor : processors) {
    auto goods = std::make_shared<Goods>(processor);
    for (auto kind : processor->Kinds()) {
      // Each kind may have a single owner. emplace leaves an entry that is already there
      // untouched, so a second processor would be ignored silently without this throw.
      if (!_goods.emplace(kind, goods).second) throw InvalidOperation("Two have the balance of " + ToText(kind));
    }
  }
}

FinanceProcessor::Goods* FinanceProcessor::Find(RewardSkuId kind) const {
  auto found = _goods.find(kind);
  return found == _goods.end() ? nullptr : found->second.get();
}

// An unknown kind and a negative price both count as not affordable, so no processor is asked
// about them.
bool FinanceProcessor::IsEnough(const IPrice& price) const {
  auto* goods = Find(price.Kind);
  return goods && !IsNegative(price) && goods->Processor->IsEnough(price);
}

Subscription FinanceProcessor::SubscribeEnoughChanged(Ref<const IPrice> price, std::function<void(bool)> action) {
  auto* goods = Find(price->Kind);
  if (!goods) return {};
  // Entries without subscribers go before the search. UpdateWatched skips them, so their IsEnough
  // may be out of date and must not serve a new subscriber.
  std::erase_if(goods->Prices, [](auto& watched) { return !watched->Changed.HasSubscribers(); });
  // Compares the references, not the amounts: two equal prices in separate objects get an entry
  // each.
  auto found = std::ranges::find_if(goods->Prices, [&](auto& watched) { return watched->Price == price; });
  if (found == goods->Prices.end()) {
    auto watched = std::make_shared<Watched>();
    watched->Price = price;
    watched->IsEnough = IsEnough(*price);
    found = goods->Prices.insert(goods->Prices.end(), watched);
  }
  return (*found)->Changed.Subscribe(std::move(action));
}

void FinanceProcessor::UpdateWatched(Goods& goods) {
  for (auto& watched : std::vector(goods.Prices)) {  // handlers may subscribe
    if (!watched->Changed.HasSubscribers()) continue;
    bool isEnough = IsEnough(*watched->Price);
    // The new state is stored before the event, so a handler that pays or grants compares with the
    // current value. For a price of 50, going from 0 to 60 raises true once, and going on to 160
    // raises nothing.
    if (std::exchange(watched->IsEnough, isEnough) != isEnough) watched->Changed(isEnough);
  }
}

void FinanceProcessor::Tell(Goods& goods, const ITransaction& transaction, const std::string& line) {
  UpdateWatched(goods);
  TransactionProcessed(transaction);
  _logger->Debug(line);
}

bool FinanceProcessor::Process(Ref<IPrice> price, const SkuChangeInfo& info, bool useDefaultAnimation) {
  auto* goods = Find(price->Kind);
  if (!goods) {
    _logger->Log(LogLevel::Critical, "Unknown price type " + ToText(price->Kind));
    return false;
  }
  ProcessCompletedData done{ProcessType::Price, info};
  if (IsNegative(*price)) {
    _logger->Warning("Refused the negative price " + Describe(*price));
  } else if (auto line = goods->Processor->Pay(*price, info)) {
    done.IsSuccess = true;
    Tell(*goods, *price, *line);
    done.ProcessedTransactions.push_back(price);
    auto* amount = dynamic_cast<PriceWithAmount*>(price.get());
    if (useDefaultAnimation && amount) _animation->AddAmount(price->Kind, -std::int64_t(amount->Amount), {});
  }
  OnProcessCompleted(done);
  return done.IsSuccess;
}

bool FinanceProcessor::ProcessOne(const Ref<IReward>& reward, ProcessCompletedData& done, bool useDefaultAnimation) {
  auto* goods = Find(reward->Kind);
  if (!goods) {
    _logger->Log(LogLevel::Critical, "Unknown reward type " + ToText(reward->Kind));
    return false;
  }
  auto granted = reward;
  // Grant takes the reference itself and may put another reward in its place. TransactionProcessed
  // passes on that one, while the list and the animation keep the reward as it was asked for.
  auto line = goods->Processor->Grant(granted, done.SkuChangeInfo);
  if (!line) return false;
  Tell(*goods, *granted, *line);
  done.ProcessedTransactions.push_back(reward);
  auto* amount = dynamic_cast<RewardWithAmount*>(reward.get());
  if (useDefaultAnimation && amount) _animation->AddAmount(reward->Kind, amount->Amount, {});
  return true;
}

bool FinanceProcessor::Process(Ref<IReward> reward, const SkuChangeInfo& info, bool useDefaultAnimation) {
  ProcessCompletedData done{ProcessType::Reward, info, true};
  RewardList rewards{reward};
  if (auto* container = dynamic_cast<RewardContainer*>(reward.get())) {
    rewards = GetRewards(container->Data, _levelCost->GetLastLevelCostInCredits(), container->Rounding);
  } else if (auto* list = dynamic_cast<RewardListContainer*>(reward.get())) {
    rewards = list->RewardsList;
  }
  // &= doesn't short-circuit, so a refused reward doesn't stop those after it. An empty list
  // succeeds, since IsSuccess starts as true.
  for (auto& each : rewards) done.IsSuccess &= ProcessOne(each, done, useDefaultAnimation);
  OnProcessCompleted(done);
  return done.IsSuccess;
}

}  // namespace Common

#include "farm/season/prizes/SeasonExchange.h"

#include "common/player/repositories/IStoredRecord.h"

namespace Features::Farm {

static constexpr auto kExchangePrize = "exchange";

SeasonExchange::SeasonExchange(Needs needs)
    : _use(std::move(needs)), _statuses(_use.Farm->UpdateStatus.Subscribe([this](FarmStatus) { _isTried = false; })) {}

bool SeasonExchange::IsDue() const {
  auto status = _use.Farm->FarmStatus();
  if (status == FarmStatus::Disable || !_use.Online->IsOnline() || _use.Sync->MayReplaceRecord()) return false;
  if (_use.Stored->Get()) return true;
  auto season = _use.Season->Get();  // it stays ended until the server is asked again
  return status == FarmStatus::Ended && season && !_use.Prizes->IsPaid(FarmPrizes::ReceiptOf(*season, kExchangePrize));
}

Task<Ref<const FarmExchangeData>> SeasonExchange::Fetch(CancellationToken token) {
  if (!IsDue()) co_return nullptr;
  _isTried = true;
  auto exchange = _use.Stored->Get();
  if (exchange && !exchange->IsUnanswered) co_return exchange;
  if (!exchange) {
    auto season = _use.Season->Get();
    exchange = std::make_shared<FarmExchangeData>();
    exchange->IsUnanswered = true;
    exchange->SeasonId = season->SeasonId;
    exchange->Gems = season->Gems;
    exchange->Receipt = FarmPrizes::ReceiptOf(*season, kExchangePrize);
    _use.Stored->Update(exchange);
    // The next visit to the farm hands it over.
    auto reward = FarmPrizes::UnclaimedRewardOf(*season);
    if (reward && !_use.ChapterReward->Get()) _use.ChapterReward->Update(reward);
  }
  if (!TryStore(*_use.Stored)) co_return nullptr;

  auto package = co_await _use.Progress->ExchangeGems(token);
  if (_use.Stored->Get() != exchange) co_return nullptr;  // another user has come meanwhile
  if (package.HasServerError(FarmGemsExchangeErrorCode::SeasonIsNotEnded)) _use.Stored->Update(nullptr);
  if (!package.IsSuccess()) {
    token.ThrowIfCancelled();  // the caller has ended
    co_return nullptr;
  }
  exchange->IsUnanswered = false;
  exchange->ExchangeRewards = package.Response->Rewards;
  _use.Stored->Update(exchange);
  co_return exchange;
}

void SeasonExchange::Grant(const FarmExchangeData& exchange) {
  auto& rewards = exchange.ExchangeRewards;
  if (_use.Prizes->GrantOnce(_use.Prizes->Convert(rewards), exchange.Receipt) && !rewards.empty()) {
    _use.Analytics->SendGemsConversionBonus(exchange.Gems, rewards);
  }
  _use.Stored->Update(nullptr);
}

}  // namespace Features::Farm

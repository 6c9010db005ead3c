/*
 * Builds and sends the balance_update events. A completed finance process is summed up per SKU by
 * FinanceAnalyticsProcessor and given to BalanceUpdate, which either sends at once or adds it to
 * what is held for the same cause. Send then joins the changes with the balances as they stand at
 * that moment, so the balances must have been changed before it is called. Discount changes take a
 * shorter way and bring both their states along.
 */
#include "common/finance/FinanceAnalytics.h"

#include "common/analytics/EventFields.h"
#include "common/finance/PlayerGoods.h"
#include "common/player/records/MiniGameRecords.h"

namespace Common {
namespace {
// One entry of the event's sku_update. Values are ready JSON under a key that depends on the SKU,
// so 30 spent out of 150 reads as "amount" 120 in balance_after and "amount" -30 in update.
struct SkuItem {
  std::int64_t SkuId = 0;
  OrderedMap<std::string, JsonText> BalanceAfter, Update;
  static void Describe(Fields<SkuItem>& f) {
    f("sku_id", &SkuItem::SkuId);
    f("balance_after", &SkuItem::BalanceAfter);
    f("update", &SkuItem::Update);
  }
};

const char* KeyOf(SkuId sku) {
  return sku == SkuId::TurboHarvest ? "durations" : sku == SkuId::DoubleCredits ? "rounds" : "amount";
}

EventStream::Event MakeEvent(const CommonEventFactory& events, const SkuChangeInfo& info, std::vector<SkuItem> items) {
  auto event =
      events.Create("balance_update").With("source_type", info.GetSkuChangeSourceName()).With("sku_update", items);
  // The field is left out altogether when there is no identifier, rather than sent empty.
  if (!info.SourceUuid.empty()) event.With(CommonEventFields::SourceUuid, info.SourceUuid);
  return event;
}
}  // namespace

// An empty result means that the SKU is not reported at all, which differs from a balance of 0.
// Missing star chase data gives 0 picks, whereas missing narrative or pass data gives no balance.
std::optional<std::int64_t> FinanceAnalytics::CurrentBalance(SkuId sku) const {
  auto player = _use.Player->Get();
  switch (sku) {
    // The balance here is the time at which the harvest ends, cut to a whole number, not the time
    // left.
    case SkuId::TurboHarvest: return std::int64_t(player->DoubleHarvestEndTime);
    case SkuId::CropMasterExtraPicks: return player->StarChasePlayerData ? player->StarChasePlayerData->ExtraPicks : 0;
    case SkuId::NarrativeEnergy:
      return player->NarrativeData ? std::optional<std::int64_t>(player->NarrativeData->EnergyBalance) : std::nullopt;
    case SkuId::MissionPoints: {
      auto pass = _use.FarmerPass->Get();
      return pass ? std::optional<std::int64_t>(pass->MissionPointsBalance) : std::nullopt;
    }
    default: {
      auto kind = ToRewardSkuId(sku);  // balances of other features are not reported
      return FinanceProcessorWallet::Has(kind) ? std::optional(_use.Wallet->Get()->Get(kind)) : std::nullopt;
    }
  }
}

void FinanceAnalytics::Send(const SkuChangeInfo& info, const SkuAmounts& changes) const {
  std::vector<SkuItem> items;
  for (auto& [sku, change] : changes) {
    if (auto balance = CurrentBalance(sku)) {
      items.push_back(
          {static_cast<std::int64_t>(sku), {{KeyOf(sku), {ToJson(*balance)}}}, {{KeyOf(sku), {ToJson(change)}}}});
    }
  }
  // When no SKU has a balance to report, no event is sent.
  if (!items.empty()) _use.Stream->SendAsync(MakeEvent(*_use.Events, info, std::move(items)));
}

void FinanceAnalytics::BalanceUpdate(const SkuChangeInfo& info, const SkuAmounts& changes) {
  if (!_isAccumulating) return Send(info, changes);
  // Causes are compared by their whole content, so reports join only when their infos are equal:
  // +10 and -4 from one cause are sent as +6.
  auto held = std::ranges::find(_held, info, &std::pair<SkuChangeInfo, SkuAmounts>::first);
  // Inserting may move the list, so the iterator is taken anew from insert.
  if (held == _held.end()) held = _held.insert(held, {info, {}});
  for (auto& [sku, change] : changes) held->second[sku] += change;
}

void FinanceAnalytics::BalanceUpdate(const SkuChangeInfo& info, const LevelCostDiscountData& before,
                                     const LevelCostDiscountData& after) {
  // The update is the difference of the two states: time left going from 600 to 900 is sent as 900
  // with an update of 300.
  SkuItem item{static_cast<std::int64_t>(SkuId::LevelDiscount),
               {{"durations", {ToJson(after.DepositTimeLeft)}}, {"discount", {ToJson(after.DiscountCoef)}}},
               {{"durations", {ToJson(after.DepositTimeLeft - before.DepositTimeLeft)}},
                {"discount", {ToJson(after.DiscountCoef - before.DiscountCoef)}}}};
  _use.Stream->SendAsync(MakeEvent(*_use.Events, info, {item}));
}

void FinanceAnalytics::EnableSendingAnalytics() {
  _isAccumulating = false;
  // The list is emptied before the first sending, so a report that arrives meanwhile can't disturb
  // the loop and a second call sends nothing twice.
  for (auto& [info, changes] : std::exchange(_held, {})) Send(info, changes);
}

FinanceAnalyticsProcessor::FinanceAnalyticsProcessor(Ref<IFinanceProcessor> finance, Ref<IFinanceAnalytics> analytics)
    : _analytics(std::move(analytics)),
      _completed(finance->OnProcessCompleted.Subscribe([this](const ProcessCompletedData& done) {
        // A failed process is not reported.
        if (!done.IsSuccess) return;
        SkuAmounts changes;
        for (auto& transaction : done.ProcessedTransactions) {
          auto sku = ToSkuIdSafe(transaction->Kind);
          auto* counted = dynamic_cast<const ITransactionWithAmount*>(transaction.get());
          // Kinds without a SKU and transactions without an amount are passed over. Prices count
          // as negative, so two prices of 30 and 20 in one SKU give -50.
          if (sku && counted)
            changes[*sku] += done.ProcessType == ProcessType::Price ? -counted->Amount : counted->Amount;
        }
        if (!changes.empty()) _analytics->BalanceUpdate(done.SkuChangeInfo, changes);
      })) {}

}  // namespace Common

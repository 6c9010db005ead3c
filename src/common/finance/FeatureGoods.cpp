/*
 * Carries out payments and grants for goods whose balances lie in the records of features. The
 * counted goods mostly check that their record exists, leave the common work to CountedGoods and
 * supply Balance, Add and ReportGranted for it. Decorations, coupons and the harvest multiplier
 * are no plain counts and change their records themselves. A returned text describes what was
 * done; an empty result means that nothing was. Changes go through Update on the repository,
 * analytics follow after the change.
 */
#include "common/finance/FeatureGoods.h"

#include <fmt/format.h>

namespace Common {

// ---- gems

std::optional<std::string> GemsFinanceProcessor::Pay(const IPrice& price, const SkuChangeInfo&) {
  // No balance is changed here, only the text is returned; taking the gems as well would count the
  // payment twice.
  return fmt::format("Spent {} {}", Expect<PriceWithAmount>(price).Amount, ToText(price.Kind));
}
void GemsFinanceProcessor::Add(RewardSkuId, std::int64_t change, const SkuChangeInfo&) {
  // The sum is formed in 64 bits, as change is, and passes through Saturate before it is stored.
  Update(*_use.Gems, [&](auto& gems) { gems.Gems = Saturate(gems.Gems + change); });
}
// Without a season, or during its exchange, an alert goes out whatever info says about events;
// otherwise the event is sent only if info asks for it. The gems_amount is read at this moment, so
// it contains the grant only when Add has run before.
void GemsFinanceProcessor::ReportGranted(std::int32_t amount, const SkuChangeInfo& info) {
  auto season = _use.Season->Get();
  if (!season || season->SeasonState == SeasonState::Exchange) {
    _use.Alerts->SendGemsAccumulationFarmInactive(info.GetSkuChangeSourceName());
  } else if (info.IsNeedSendGameEventStream()) {
    _use.Analytics->Send(_use.Analytics->Create("balance_update_gems")
                             .With("add_gems", amount)
                             .With("gems_amount", _use.Gems->Get()->Gems)
                             .With("farm_season_id", season->SeasonId));
  }
}

// ---- the deco store's currency

std::int64_t DecoCurrencyFinanceProcessor::Balance(RewardSkuId) const {
  // No record means no running event and counts as a balance of 0.
  auto data = _currency->Get();
  return data ? data->DecoCurrency : 0;
}
// The check comes before the common code because Add and ReportGranted work on the record; without
// one the payment is refused with an empty result.
std::optional<std::string> DecoCurrencyFinanceProcessor::Pay(const IPrice& price, const SkuChangeInfo& info) {
  return _currency->Get() ? CountedGoods::Pay(price, info) : std::nullopt;
}
std::optional<std::string> DecoCurrencyFinanceProcessor::Grant(Ref<IReward>& reward, const SkuChangeInfo& info) {
  return _currency->Get() ? CountedGoods::Grant(reward, info) : std::nullopt;
}
void DecoCurrencyFinanceProcessor::Add(RewardSkuId, std::int64_t change, const SkuChangeInfo&) {
  Update(*_currency, [&](auto& data) { data.DecoCurrency = Saturate(data.DecoCurrency + change); });
}
void DecoCurrencyFinanceProcessor::ReportGranted(std::int32_t amount, const SkuChangeInfo& info) {
  if (!info.IsNeedSendGameEventStream()) return;
  // Get is used without a check here: Grant has already turned away the case without a record.
  _analytics->Send(_analytics->Create("deco_currency_update")
                       .With("decocurrency_amount", amount)
                       .With("deco_event_id", _currency->Get()->EventId));
}

// ---- dice

std::int64_t DiceFinanceProcessor::Balance(RewardSkuId) const {
  auto dice = _dice->Get();
  return dice ? dice->DiceBalance : 0;
}
std::optional<std::string> DiceFinanceProcessor::Pay(const IPrice& price, const SkuChangeInfo& info) {
  return _dice->Get() ? CountedGoods::Pay(price, info) : std::nullopt;
}
std::optional<std::string> DiceFinanceProcessor::Grant(Ref<IReward>& reward, const SkuChangeInfo& info) {
  return _dice->Get() ? CountedGoods::Grant(reward, info) : std::nullopt;
}
// The source of the change decides the reason given to Update, so that cheats can be told from
// ordinary changes.
void DiceFinanceProcessor::Add(RewardSkuId, std::int64_t change, const SkuChangeInfo& info) {
  bool isCheat = info.Source == SkuChangeSource::Cheats;
  Update(
      *_dice, [&](auto& dice) { dice.DiceBalance = Saturate(dice.DiceBalance + change); },
      isCheat ? UpdateReasonType::Cheats : UpdateReasonType::Common);
}
// Sent for any source, since info is not asked whether events are wanted.
void DiceFinanceProcessor::ReportGranted(std::int32_t amount, const SkuChangeInfo&) {
  _analytics->Send(_analytics->Create("balance_update_dice").With("dice_amount", amount));
}

// ---- the narrative's energy

std::optional<std::string> NarrativeFinanceProcessor::Grant(Ref<IReward>& reward, const SkuChangeInfo& info) {
  // The reward is cut to the room that is left: with a cap of 100 and a balance of 95, a reward of
  // 10 becomes one of 5. The caller's reference is pointed at a new object, so the caller sees the
  // amount really granted while others who share the old reward find it unchanged. Subtracting in
  // 64 bits can't overflow.
  auto left = std::int64_t(_energy->EnergyCap()) - _energy->EnergyBalance();
  if (Expect<RewardWithAmount>(*reward).Amount > left) {
    reward = std::make_shared<RewardWithAmount>(reward->Kind, Saturate(left));
  }
  return CountedGoods::Grant(reward, info);
}

// ---- decorations

static DecorationData* FindDecoration(FarmSeasonProgressResponse& season, std::int32_t decoId) {
  // The pointer leads into the season's own list, so it must not be kept beyond the work on that
  // season.
  auto found = std::ranges::find(season.Decorations, decoId, &DecorationData::DecorationId);
  return found == season.Decorations.end() ? nullptr : &*found;
}

// Enough means that the season lists the decoration and its state is None. Without a season, or
// when the decoration isn't listed, the answer is no.
bool DecoItemFinanceProcessor::IsEnough(const IPrice& price) const {
  auto season = _season->Get();
  auto* decoration = season ? FindDecoration(*season, Expect<DecoItemPrice>(price).DecoId) : nullptr;
  return decoration && decoration->State == DecorationState::None;
}
std::optional<std::string> DecoItemFinanceProcessor::Grant(Ref<IReward>& reward, const SkuChangeInfo& info) {
  auto decoId = Expect<DecoItemReward>(*reward).DecoId;
  auto season = _season->Get();
  // The season is the identifier without its last two digits: 1207 belongs to season 12. A
  // decoration of another season is logged and refused.
  if (!season || season->SeasonId != decoId / 100) {
    GetLogger("Finance")->Warning(fmt::format("Couldn't process deco item {}.", decoId));
    return std::nullopt;
  }
  // A decoration that the season doesn't list yet is added first; a listed one only changes its
  // state, so granting twice makes no second entry.
  Update(*_season, [decoId](auto& season) {
    auto* decoration = FindDecoration(season, decoId);
    if (!decoration) {
      decoration = &season.Decorations.emplace_back();
      decoration->DecorationId = decoId;
    }
    decoration->State = DecorationState::Claimed;
  });
  if (info.IsNeedSendGameEventStream()) {
    _analytics->Send(_analytics->Create("deco_item_recevied").With("deco_id", decoId));
  }
  return fmt::format("Added {}, decoId {}", ToText(reward->Kind), decoId);
}

static DecoItemData* FindItem(DecoStoreStateResponse& store, std::int32_t decoId) {
  auto found = std::ranges::find(store.StoreItems, decoId, &DecoItemData::DecoId);
  return found == store.StoreItems.end() ? nullptr : &*found;
}

bool DecoCouponFinanceProcessor::IsEnough(const IPrice& price) const {
  auto store = _store->Get();
  auto* item = store ? FindItem(*store, Expect<DecoCouponPrice>(price).DecoId) : nullptr;
  return item && item->State == DecoItemState::InMetaEvent;
}
// A coupon can't be paid with: the attempt is logged, the store stays as it is and the result is
// empty.
std::optional<std::string> DecoCouponFinanceProcessor::Pay(const IPrice& price, const SkuChangeInfo&) {
  GetLogger("Finance")->Debug(fmt::format("Trying to but deco coupon {}", Expect<DecoCouponPrice>(price).DecoId));
  return std::nullopt;
}
std::optional<std::string> DecoCouponFinanceProcessor::Grant(Ref<IReward>& reward, const SkuChangeInfo& info) {
  auto decoId = Expect<DecoCouponReward>(*reward).DecoId;
  auto store = _store->Get();
  // The item must be known to exist before Update, whose function uses the result of FindItem
  // without a check.
  if (!store || !FindItem(*store, decoId)) {
    GetLogger("Finance")->Warning(fmt::format("Can't process deco coupon reward {}", decoId));
    return std::nullopt;
  }
  // The item is looked up again in the data that Update passes in, rather than reached by a
  // pointer from the check above. Its former state doesn't matter.
  Update(*_store, [decoId](auto& store) { FindItem(store, decoId)->State = DecoItemState::Claimable; });
  if (info.IsNeedSendGameEventStream()) {
    _analytics->Send(
        _analytics->Create("deco_coupon_recevied").With("deco_event_id", store->EventId).With("deco_id", decoId));
  }
  return fmt::format("Coupon became claimable {}, decoId {}", ToText(reward->Kind), decoId);
}

// ---- the daily harvest's multiplier

void FarmHarvestMultiplierFinanceProcessor::Add(double change) {
  Update(*_multiplier, [&](auto& data) {
    // The empty value of -1 has to count as 0, or the first grant would lose 1: adding 2.5 gives
    // 2.5, not 1.5. The outer limit keeps a payment of 3 from a multiplier of 2 at 0.
    data.Multiplier = std::max(0., std::max(0., data.Multiplier) + change);
    // Only a gain forgets the last use and makes the harvest ready; a payment leaves both alone.
    if (change > 0) {
      data.LastUsedTime = FarmHarvestMultiplierData::EmptyTime;
      _harvest->SetHarvestReady();
    }
  });
}
std::optional<std::string> FarmHarvestMultiplierFinanceProcessor::Pay(const IPrice& price, const SkuChangeInfo&) {
  Add(-Expect<PriceWithMultiplier>(price).Multiplier);
  return "Spent " + Describe(price);
}
// Zero is refused along with negative values, because Add with a negative change would act as a
// payment.
std::optional<std::string> FarmHarvestMultiplierFinanceProcessor::Grant(Ref<IReward>& reward, const SkuChangeInfo&) {
  auto multiplier = Expect<RewardWithMultiplier>(*reward).Multiplier;
  if (multiplier <= 0) {
    GetLogger("Finance")->Warning("Trying to add reward with negative multiplier " + Describe(*reward));
    return std::nullopt;
  }
  Add(multiplier);
  return "Add " + Describe(*reward);
}

}  // namespace Common

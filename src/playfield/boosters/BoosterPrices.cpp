/*
 * Keeps a current price for the corner wild, plus-5 and undo boosters, and takes payment for them.
 * The shared base sets the price at initialization and again when the free item's availability
 * changes, the discounts change or a booster's request is removed. Each subclass supplies only its
 * credit cost with its discount, and the place where the price is stored.
 */
#include "playfield/boosters/BoosterPrices.h"

#include "common/rewards/Transactions.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/Finish.h"
#include "framework/states/StateMirrorEvent.h"
#include "playfield/boosters/BoosterDiscounts.h"
#include "playfield/core/Counters.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/requests/PlayfieldRequests.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {
using Common::PriceWithAmount;
using Common::RewardSkuId;

int AmountOf(const Common::IPrice& price) {
  auto* plain = dynamic_cast<const Common::ITransactionWithAmount*>(&price);
  return plain ? plain->Amount : 0;
}

bool PayOrOpenStore(ControllerBase& system, Common::IFinanceProcessor& finance, const Ref<Common::IPrice>& price,
                    std::string_view booster, Common::PurchaseSourceType source) {
  // Process both checks and takes the price, so the caller may grant the booster only on true.
  if (finance.Process(price, Common::SkuChangeSource::InLevel)) return true;
  system.Logger().Debug("Have not enough resources to use " + std::string(booster));
  system.BubbleEvent(StateMirrorEvent(system, Common::OpenStorePlayfieldEvent(source)));
  return false;
}

// The base is built before needs is moved into _use, and the members after it read _use, which is
// declared first. The costs are read once here, so a later change of the options doesn't reach
// this system.
BoosterPriceSystem::BoosterPriceSystem(Needs needs, RewardSkuId freeItem, Common::Ecs::Kind request)
    : ReactiveEcsSystemController(needs.PlayField,
                                  {M::AllOf(M::BoosterDiscountsConfig).AddedOrRemoved(), M::AllOf(request).Removed()}),
      _use(std::move(needs)),
      _costs(_use.LevelCosts->CurrentValue()),
      _freePrice(std::make_shared<PriceWithAmount>(freeItem, 1)) {}

void BoosterPriceSystem::Initialize() {
  _enoughChanged = _use.Finance->SubscribeEnoughChanged(_freePrice, [this](bool owns) { UpdatePriceComponents(owns); });
  // Sets the first price at once instead of waiting for a change to be reported.
  UpdatePriceComponents(_use.Finance->IsEnough(*_freePrice));
}
void BoosterPriceSystem::Execute(EntitySpan<PlayFieldEntity>) {
  UpdatePriceComponents(_use.Finance->IsEnough(*_freePrice));
}

void BoosterPriceSystem::UpdatePriceComponents(bool ownsFreeItem) {
  auto inCredits = [](int amount) { return std::make_shared<PriceWithAmount>(RewardSkuId::Credits, amount); };
  auto [credits, discount] = GetOffer(*_use.PlayField, *_costs);
  // An owned free item wins over any discount. Otherwise, a cost of 20 credits with a discount of
  // 25 gives a price of 15, and the full 20 is kept beside it as PriceWithoutDiscount.
  auto& price = SetPrice(*_use.PlayField,
                         ownsFreeItem ? _freePrice : inCredits(BoosterDiscount::ApplyDiscount(credits, discount)));
  if (!ownsFreeItem && discount > 0) {
    price.ReplacePriceWithoutDiscount(inCredits(credits));
  } else if (price.hasPriceWithoutDiscount()) {
    // The entity is reused between updates, so a full price from an earlier discount has to go.
    price.RemovePriceWithoutDiscount();
  }
}

static auto DiscountsOf(PlayFieldContext& playField) {
  using Discounts = ::Ecs::Components::Playfield::BoosterDiscount::BoosterDiscountsConfigComponent;
  // Returned by value, since the fallback for a level without discounts is a temporary.
  return playField.hasBoosterDiscountsConfig() ? playField.boosterDiscountsConfig() : Discounts();
}

auto Cards::CornerWild::UpdateCornerWildPriceSystem::GetOffer(PlayFieldContext& playField, const Costs& costs) const
    -> Offer {
  // The cost of a wild doesn't depend on how many were used, unlike that of the other two
  // boosters.
  return {costs.WildCost, DiscountsOf(playField).WildDiscount};
}
PlayFieldEntity& Cards::CornerWild::UpdateCornerWildPriceSystem::SetPrice(PlayFieldContext& playField,
                                                                          Ref<Common::IPrice> price) const {
  // Set first, since the entity is then looked up by this component.
  playField.ReplaceCornerWildPrice(std::move(price));
  return *playField.cornerWildPriceEntity();
}

auto Plus5::UpdatePlus5PriceSystem::GetOffer(PlayFieldContext& playField, const Costs& costs) const -> Offer {
  // The cost depends on the uses so far. The count must therefore be up to date when the removed
  // request triggers this update, else the next use would get the previous price.
  return {GetPlus5Cost(costs, Extensions::Counted(playField, M::UsedPlus5Count)), DiscountsOf(playField).Plus5Discount};
}
PlayFieldEntity& Plus5::UpdatePlus5PriceSystem::SetPrice(PlayFieldContext& playField, Ref<Common::IPrice> price) const {
  playField.ReplacePlus5Price(std::move(price));
  return *playField.plus5PriceEntity();
}

auto Undo::UpdateUseUndoPriceSystem::GetOffer(PlayFieldContext& playField, const Costs& costs) const -> Offer {
  // Priced by the number of undos used, with the same need for a current count.
  return {GetUndoCost(costs, Extensions::Counted(playField, M::UsedUndoCount)), DiscountsOf(playField).UndoDiscount};
}
PlayFieldEntity& Undo::UpdateUseUndoPriceSystem::SetPrice(PlayFieldContext& playField,
                                                          Ref<Common::IPrice> price) const {
  playField.ReplaceUseUndoPrice(std::move(price));
  return *playField.useUndoPriceEntity();
}

}  // namespace Features::Playfield

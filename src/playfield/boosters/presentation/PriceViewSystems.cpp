/*
 * Keeps the price buttons of undo, the corner wild card and +5 up to date. The base class
 * refreshes on its triggers, on wallet changes and once at start; each Refresh finds its price
 * entity and passes price and free count to Show, which picks the button's mode. A tap goes the
 * other way and sets a request flag on the playfield.
 */
#include "playfield/boosters/presentation/PriceViewSystems.h"

#include "common/player/queries/PlayerQueries.h"
#include "common/player/records/PlayerData.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/Finish.h"
#include "playfield/boosters/BoosterPrices.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/views/finish/LeaveViews.h"
#include "presentation/windows/info/InfoViews.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {

void BoosterPriceViewSystem::Initialize() {
  _subscriptions.push_back(_button.OnClick.Subscribe(this, [this] { OnClick(); }));
  _subscriptions.push_back(
      _use.Wallet->OnUpdated.Subscribe(this, [this](const Common::RepositoryUpdateReason&) { Refresh(); }));
  // Shows the current price at once, without waiting for a trigger or a wallet change.
  Refresh();
}

// The free count matters only if the price is not in credits. Credit texts depend on the played
// crops, and a price without discount on the holder makes the button show both amounts.
void BoosterPriceViewSystem::Show(const PlayFieldEntity& holder, const Common::IPrice& price, int freeCount) {
  if (price.Kind != Common::RewardSkuId::Credits) return _button.SwitchToFreeMode(freeCount);
  auto textOf = [this](const Common::IPrice& of) {
    return GetCreditsStringByPlayedCrops(*_use.Crops->Get(), AmountOf(of));
  };
  if (holder.hasPriceWithoutDiscount()) {
    _button.SwitchToDiscountMode(textOf(price), textOf(*holder.priceWithoutDiscount().Value));
  } else {
    _button.SwitchToCreditsMode(textOf(price));
  }
}

// ---- undo

Undo::Views::UndoPriceViewSystem::UndoPriceViewSystem(Needs needs)
    : BoosterPriceViewSystem(needs, needs.Canvas->UndoPriceView(), {M::AllOf(M::UseUndoPrice).Added()}) {}

void Undo::Views::UndoPriceViewSystem::Refresh() {
  if (auto* holder = _use.PlayField->useUndoPriceEntity()) {
    Show(*holder, *holder->useUndoPrice().Value, int(_use.Wallet->Get()->FreeUndo));
  }
}

// ---- the corner wild card

static constexpr auto kOnItsWayToCorner = M::AllOf(M::PlayfieldCard, M::WildCard, M::HiddenCard, M::VisibleCardView);

// The second trigger refreshes the button when a wild card stops being on its way, because the
// count in Refresh then changes though the wallet may not.
Cards::CornerWild::Views::CornerWildPriceViewSystem::CornerWildPriceViewSystem(Needs needs)
    : BoosterPriceViewSystem(needs, needs.Canvas->ExtraWildCardPriceView(),
                             {M::AllOf(M::CornerWildPrice).Added(), kOnItsWayToCorner.Removed()}),
      _arriving(needs.PlayField->GetGroup(kOnItsWayToCorner)),
      _moving(needs.PlayField->GetGroup(
          M::AllOf(M::CornerWildCard, M::CardAnimationType).NoneOf(M::UndoMove, M::PlacedOnCurrentTrayPos))) {}

void Cards::CornerWild::Views::CornerWildPriceViewSystem::Refresh() {
  auto* holder = _use.PlayField->cornerWildPriceEntity();
  if (!holder) return;
  auto& price = *holder->cornerWildPrice().Value;
  // The wallet already includes cards still flying. With 3 free wilds and 1 on its way the button
  // shows 2; with 1 and 1 nothing has arrived, and the button stays as it was.
  int arrived = int(_use.Wallet->Get()->FreeWild) - _arriving.Count();
  if (price.Kind == Common::RewardSkuId::Credits || arrived > 0) Show(*holder, price, arrived);
}

void Cards::CornerWild::Views::CornerWildPriceViewSystem::OnClick() {
  // Taps are dropped while a corner wild card is sliding in, jumping or flying to the tray.
  if (_moving.IsEmpty()) _use.PlayField->isRequestCornerWildCard(true);
}

// ---- five extra cards

Plus5::Views::Plus5PriceViewSystem::Plus5PriceViewSystem(Needs needs, Ref<Common::IOptionsMonitor<Costs>> costs)
    : BoosterPriceViewSystem(needs, needs.Canvas->Plus5PriceView(),
                             {M::AllOf(M::Plus5Price).Added(), M::AllOf(M::RequestPlus5).Removed()}),
      _costs(costs->CurrentValue()) {}

void Plus5::Views::Plus5PriceViewSystem::Initialize() {
  auto& offer = _use.Canvas->Plus5();
  if (!offer.ShowMode(_costs->Mode)) {
    Logger().Error("Received inappropriate game mode for +5 image: " + std::to_string(int(_costs->Mode)));
  }
  // Refresh may have skipped a credit price while the offer was leaving, so it runs again when the
  // offer shows.
  _subscriptions.push_back(offer.OnShow.Subscribe(this, [this] { Refresh(); }));
  BoosterPriceViewSystem::Initialize();
}

void Plus5::Views::Plus5PriceViewSystem::Refresh() {
  auto* holder = _use.PlayField->plus5PriceEntity();
  if (!holder) return;
  auto& price = *holder->plus5Price().Value;
  // While the offer leaves, it keeps the price that was paid.
  bool isLeaving = _use.PlayField->isRequestPlus5() || _use.Canvas->Plus5().IsHiding();
  // Holds back credit prices only; a free count follows the wallet even now.
  if (price.Kind == Common::RewardSkuId::Credits && isLeaving) return;
  Show(*holder, price, int(_use.Wallet->Get()->FreePlus5));
}

}  // namespace Features::Playfield

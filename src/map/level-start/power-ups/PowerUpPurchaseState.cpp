/*
 * Runs the purchase popup from pricing to payment. OnOpen fixes the pack and its price before the
 * window appears, and BuyPowerUp charges exactly that pack, so a later change of mode or config
 * can't alter what the player was shown. A failed payment leads to the store instead.
 */
#include "map/level-start/power-ups/PowerUpPurchaseState.h"

#include "common/numbers/ScientificNotation.h"
#include "framework/states/ICoreState.h"
#include "map/level-start/api/LevelCostUtils.h"
#include "map/level-start/api/LevelStartTerms.h"
#include "map/level-start/costs/LevelCostProvider.h"

namespace Features::PowerUps {

using namespace Common;

Task<> PowerUpPurchaseState::OnOpen(CancellationToken token) {
  auto type = Payload().PowerUpType;
  int size = ((*_use.Config->CurrentValue()).*InfoOf(type).Config).PackageSize;
  _pack = {type, size, GetPowerUpByFullPackCost(GetPowerUpCostByOne(type), size)};

  // The texts are fetched before the window opens, so it can be filled as soon as it exists.
  auto cost = co_await GetTranslation(Localization::PowerUps::PurchasePopup_Cost,
                                      {std::int64_t(size), ScientificNotation::ToShortString(_pack.CreditsPaid)});
  auto texts = co_await GetPowerUpLocalization(type);
  co_await OpenWindow(PowerUpPurchaseView::TemplateKey, Payload().PopupParent, token);
  View().InitPurchasePowerUpPopup({type, size, cost, texts.Name, texts.Description});
  OnTap(View().OnBuy, &PowerUpPurchaseState::BuyPowerUp);
}

int PowerUpPurchaseState::GetPowerUpCostByOne(PowerUpsType type) const {
  auto level = _use.Progress.LatestLevel();
  auto mode = _use.Modes->CurrentMode();
  auto costs =
      LevelCost::TryGetLevelCost(LevelCost::GetTablesNearLevel(_use.Costs->Config(), level), level, mode, false);
  // Without a cost there is no price to offer, so opening fails here, before the window is shown.
  if (!costs) throw LevelCost::LevelCostException("No level costs are cached for " + ToText(mode));
  return (*costs).*InfoOf(type).Cost;
}

void PowerUpPurchaseState::BuyPowerUp() {
  auto price = std::make_shared<PriceWithAmount>(RewardSkuId::Credits, _pack.CreditsPaid);
  // Payment comes first: if it is refused, nothing is granted, recorded for a refund or reported.
  if (!_use.Finance->Process(price, SkuChangeSource::PurchasePowerUp)) return OpenShop();

  _use.Finance->Process(GetPowerUpReward(_pack.PowerUpType, _pack.Amount), SkuChangeSource::PurchasePowerUp);
  _use.Refunds->SavePurchasedPowerUpForRefund(_pack);
  _use.Events->SendPurchased(_pack);
  // While its tutorial is enabled, the power-up is not selected here.
  if (!_use.PowerUps->IsEnabledTutorial(_pack.PowerUpType)) _use.Selection->SelectPowerUp(_pack.PowerUpType);
  _use.Saves->RequestSave();
  GoToPreviousState();
}

void PowerUpPurchaseState::OpenShop() {
  auto& request = Payload();
  auto source = GetForOutOfCreditsOnPowerUpPurchase(request.Origin, request.GameMapType, request.PowerUpType);
  Complete(GoTo(_use.Store).WithPayload({source, request.PopupParent, {}, GoBackTo<ICoreState>()}));
}

Task<> PowerUpPurchaseState::OnStop(bool isForced) {
  // Done on every stop, forced or not, so that leaving without a purchase also ends the wait for a
  // selection.
  _use.Selection->StopAwaitingOfSelectPowerUp();
  return WindowState::OnStop(isForced);
}

}  // namespace Features::PowerUps

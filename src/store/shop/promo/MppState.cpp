/*
 * Runs the promo as one pass of a state: ask the service for a bonus, report it, hand it over and
 * go back. A wheel bonus is granted at once without a popup, while goods wait for the player to
 * claim them in the reward popup. With no bonus the state goes straight back.
 */
#include "store/shop/promo/MppState.h"

#include "presentation/localization/Terms.h"

namespace Features::Store {

Task<StackInstruction> MppState::RunningForResult(CancellationToken token) {
  if (auto bonus = _use.Promo->TryGetFirstAvailableBonus()) {
    _use.Analytics->SendMppEvent(*bonus);
    if (IsLuckyWheelBonus(*bonus)) {
      _use.Promo->CollectBonuses(*bonus);  // the wheel's own state shows it
    } else {
      co_await CollectWithRewardsPopup(*bonus, token);
    }
  }
  co_return GoBack();
}

Task<> MppState::CollectWithRewardsPopup(Common::Bonus bonus, CancellationToken token) {
  auto rewards = Common::GetRewards(MppService::RewardsOf(bonus), 0, {});
  auto buttonText = co_await Common::GetTranslation(Common::Localization::CommonTerms::Common_Collect);
  Engine::Link<Payments::PurchaseSuccessPopupView> view =
      co_await OpenView<Payments::PurchaseSuccessPopupView>(PopupKey, _parent, token);
  view->Initialize(buttonText, _use.Formats);
  co_await view->Show(rewards, token);
  co_await view->WaitForCollectButtonPressed(token);
  co_await view->TakeRewards(token);

  _use.Promo->CollectBonuses(bonus);
  _use.Particles->AnimateParticles({rewards, Common::RewardSkuId::Credits, view->CreditsSource()}, _parent).Forget();
  if (Common::GetSkuUnit(bonus, Common::SkuId::TurboHarvest))
    StartTurboHarvest(view->RewardsView().Owner().WorldPosition());
  // Hidden last, because the particles and the harvest icon take their starting points from this
  // view.
  co_await view->Hide();
}

void MppState::StartTurboHarvest(Engine::vec3 from) {
  // Set before the button check, so that the harvest is ready even where no button can show the
  // flight.
  _use.HarvestTimer->SetHarvestReady();
  auto& button = _use.HarvestArea->Button;
  if (!button) return;  // in a level
  button->TurboHarvestView().PrepareIconForAnimation(from);
  button->TurboHarvestView().AnimateIcon([timer = _use.HarvestTimer] { timer->SetHarvestReady(); }, 0).Forget();
}

}  // namespace Features::Store

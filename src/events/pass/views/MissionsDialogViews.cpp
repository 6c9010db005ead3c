/*
 * Runs the dialogs above the missions popup and the window that sells the golden ticket. A dialog
 * is one awaited sequence: the content is set, the animator shows it, and WaitForPress holds the
 * caller until the button is pressed. Hide is a separate call, so the caller can do something in
 * between, such as letting particles fly from the dialog. The purchase window works by events
 * instead and is filled in by its setters.
 */
#include "events/pass/views/MissionsDialogViews.h"

#include "base/NextOf.h"
#include "common/animation/AnimatorTasks.h"
#include "common/finance/RewardTexts.h"
#include "common/numbers/ScientificNotation.h"

namespace Features::Missions {

using namespace Common;

void MissionsDialogView::Describe(Fields<MissionsDialogView>& f) {
  f("_animator", &MissionsDialogView::_animator);
  f("_takeRewardButton", &MissionsDialogView::_takeRewardButton);
}

Task<> MissionsDialogView::ShowUntilPressed(CancellationToken token) {
  co_await TriggerAsync(_animator, "ShowPopup", token, Sample::Now);
  // Comes after the show animation has been awaited, so a press during it does not end the dialog.
  co_await WaitForPress(token);
}

// The button takes presses for just the length of the wait. Turning it off afterwards keeps a
// second tap from raising Clicked while the dialog is still on screen.
Task<> MissionsDialogView::WaitForPress(CancellationToken token) {
  _takeRewardButton->SetInteractable(true);
  co_await NextOf(_takeRewardButton->Clicked, token);
  _takeRewardButton->SetInteractable(false);
}

Task<> MissionsDialogView::Hide(CancellationToken token) const {
  return TriggerAsync(_animator, "HidePopup", std::move(token));
}

void MilestonePostCompletionPopupView::Describe(Fields<MilestonePostCompletionPopupView>& f) {
  f.Base<MissionsDialogView>();
  f("_doorImage", &MilestonePostCompletionPopupView::_doorImage);
  f("_goldenDoorSprite", &MilestonePostCompletionPopupView::_goldenDoorSprite);
}

void MissionsInfoPopupView::Describe(Fields<MissionsInfoPopupView>& f) {
  f.Base<GenericInfoPopupView>();
  f("_ticketRule", &MissionsInfoPopupView::_ticketRule);
}

// ---- mission points

void MissionsEnergyPopupView::Describe(Fields<MissionsEnergyPopupView>& f) {
  f.Base<MissionsDialogView>();
  f("_missionPointsAmount", &MissionsEnergyPopupView::_missionPointsAmount);
  f("_particles", &MissionsEnergyPopupView::_particles);
}

void MissionsEnergyPopupView::SetMissionPointsAmount(int amount) const {
  // The amount is formatted as a mission points reward, by the text rules for that kind.
  _missionPointsAmount->Set(GetRewardCountString(RewardSkuId::MissionPoints, amount));
}

Task<> MissionsEnergyPopupView::SpawnParticles(Engine::Link<Engine::Node> particleTarget,
                                               CancellationToken token) const {
  return _particles->FlyTo(std::move(particleTarget), std::move(token));
}

// ---- rewards

void MissionsBonusRewardsPopupView::Describe(Fields<MissionsBonusRewardsPopupView>& f) {
  f.Base<MissionsDialogView>();
  f("_rewardsView", &MissionsBonusRewardsPopupView::_rewardsView);
}

// The lists are taken by value because a coroutine outlives the call: its frame keeps them across
// the waits below.
Task<> MilestonesRewardsPopupView::ShowRewardsUntilPressed(RewardList freemiumRewards, RewardList premiumRewards,
                                                           RewardList totalRewards, CancellationToken token) {
  // The numbers go to the animator as they are, so they must match the conditions in its
  // controller.
  enum Layout { kFreemium = 1, kPremium, kAll };
  // Free rewards alone give 1, premium rewards alone 2, and both 3. If both lists are empty the
  // result is 2, with an empty list.
  auto layout = freemiumRewards.empty() ? kPremium : premiumRewards.empty() ? kFreemium : kAll;
  // Filled before the popup is shown. With both sides it starts with the free rewards, and the
  // total follows after the animation.
  co_await RewardsView().Show(layout == kPremium ? premiumRewards : freemiumRewards, token);
  co_await SetIntAsync(_animator, "ShowPopup", layout, token, Sample::Now);
  if (layout == kAll) {
    // The total takes the place of the free rewards and is not added to them.
    RewardsView().Reset();
    co_await RewardsView().Show(totalRewards, token);
  }
  // The button comes last, when the list has reached its final content.
  co_await TriggerAsync(_animator, "ShowButton", token);
  co_await WaitForPress(token);
}

// ---- the ticket for sale

void FarmerPassDynamicPurchasePopupView::Describe(Fields<FarmerPassDynamicPurchasePopupView>& f) {
  f.Base<ClosableWindow>();
  f("_purchaseButton", &FarmerPassDynamicPurchasePopupView::_purchaseButton);
  f("_enabledButtonSprite", &FarmerPassDynamicPurchasePopupView::_enabledButtonSprite);
  f("_purchaseButtonText", &FarmerPassDynamicPurchasePopupView::_purchaseButtonText);
  f("_gemsCountField", &FarmerPassDynamicPurchasePopupView::_gemsCountField);
  f("_creditsCountField", &FarmerPassDynamicPurchasePopupView::_creditsCountField);
  f("_boostersCountField", &FarmerPassDynamicPurchasePopupView::_boostersCountField);
  f("_dynamicView", &FarmerPassDynamicPurchasePopupView::_dynamicView);
}

void FarmerPassDynamicPurchasePopupView::OnCreated() {
  ClosableWindow::OnCreated();
  // Passes the press on as the window's own event; the purchase itself is up to the listener.
  Bind(_purchaseButton, PurchaseClicked);
}

// Counts of 500, 0 and 3 show the cells for gems and boosters and hide the one for credits. A
// hidden cell returns if a later call brings a count above zero.
void FarmerPassDynamicPurchasePopupView::SetRewardsCountText(int gemsCount, int creditsCount, int boostersCount) const {
  for (auto& [field, count] : {std::pair{_gemsCountField, gemsCount},
                               {_creditsCountField, creditsCount},
                               {_boostersCountField, boostersCount}}) {
    field->Set(ScientificNotation::SetScientificNotationString(count));
    field->Owner().Parent()->SetActive(count > 0);  // its cell: nothing is advertised with a zero
  }
}

// Expects a price that is ready for display, as it is shown unchanged. The sprite is swapped
// together with the state, so that the button looks as it behaves.
void FarmerPassDynamicPurchasePopupView::EnablePurchaseButton(const std::string& price) const {
  _purchaseButton->SetInteractable(true);
  _purchaseButton->Target()->SetPicture(_enabledButtonSprite);
  _purchaseButtonText->Set(price);
}

}  // namespace Features::Missions

/*
 * Leads the season's end from the thanks to the gift and on to the rewards. ShowGift, ShowReward
 * and TakeRewards are meant to run in that order, and the rewards can be pressed only between the
 * last two.
 */
#include "farm/season/popups/SeasonEndPopupView.h"

#include "common/animation/AnimatorTasks.h"
#include "common/numbers/ScientificNotation.h"
#include "engine/motion/Animator.h"
#include "engine/scene/LinkFields.h"
#include "engine/text/Text.h"

namespace Features::Farm {

void SeasonEndPopupView::Describe(Fields<SeasonEndPopupView>& f) {
  f.Base<ClosableWindow>();
  f("_thankYouPopupView", &SeasonEndPopupView::_thankYouPopupView);
  f("_gemsExchangeView", &SeasonEndPopupView::_gemsExchangeView);
  f("_animator", &SeasonEndPopupView::_animator);
  // The three positions are public members, but their names here keep the underscore of the other
  // fields.
  f("_creditsPosition", &SeasonEndPopupView::CreditsPosition);
  f("_gemsMeterPosition", &SeasonEndPopupView::GemsMeterPosition);
  f("_boxPosition", &SeasonEndPopupView::BoxPosition);
  f("_gemsMeterAmount", &SeasonEndPopupView::_gemsMeterAmount);
}

void SeasonEndPopupView::SetGemsMeterAmount(int amount) {
  _gemsMeterAmount->Set(Common::ScientificNotation::SetScientificNotationString(amount));
}

Task<> SeasonEndPopupView::ShowGift(CancellationToken token) {
  co_await _thankYouPopupView->Hide();
  // The node is activated once the thanks are gone and before the trigger is sent to its animator.
  _animator->Owner().SetActive(true);
  _gemsExchangeView->SetInteractable(false);
  co_await TriggerAsync(_animator, "GiftAppears", token, Common::Sample::Now);
}

Task<> SeasonEndPopupView::ShowReward(Common::RewardList rewards, CancellationToken token) {
  // The rewards are filled in before the animation that reveals them, and can be pressed only
  // after it.
  co_await _gemsExchangeView->Show(std::move(rewards), token);
  co_await TriggerAsync(_animator, "ShowReward", token, Common::Sample::Now);
  _gemsExchangeView->SetInteractable(true);
}

Task<> SeasonEndPopupView::TakeRewards(CancellationToken token) {
  // Blocks a second press while the rewards are being taken.
  _gemsExchangeView->SetInteractable(false);
  _animator->SetEnabled(false);
  return _gemsExchangeView->TakeRewards(std::move(token));
}

}  // namespace Features::Farm

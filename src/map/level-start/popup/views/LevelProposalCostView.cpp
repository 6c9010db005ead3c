/*
 * Writes the level's price on the play button and shows a discount with its timer. Both price
 * methods set the free-round discount node as well as the price text, so either can follow the
 * other. The discount methods show the running timer or the frozen one, not both, and
 * HideDiscountTimer takes the discount away again.
 */
#include "map/level-start/popup/views/LevelProposalCostView.h"

#include "common/animation/AnimatorTasks.h"
#include "map/level-start/api/LevelStartTerms.h"

namespace Features::LevelProposal {

using namespace Common;

void LevelProposalCostView::Describe(Fields<LevelProposalCostView>& f) {
  f("_levelCostText", &LevelProposalCostView::_levelCostText);
  f("_freeRoundsDiscount", &LevelProposalCostView::_freeRoundsDiscount);
  f("_freeRoundsDiscountText", &LevelProposalCostView::_freeRoundsDiscountText).In("_freeRoundsDiscount");
  f("_levelDiscountText", &LevelProposalCostView::_levelDiscountText);
  f("_discount", &LevelProposalCostView::_discount);
  f("_frozenTimer", &LevelProposalCostView::_frozenTimer);
  f("_activeTimer", &LevelProposalCostView::_activeTimer);
  f("_levelDiscountTimerText", &LevelProposalCostView::_levelDiscountTimerText);
  f("_animator", &LevelProposalCostView::_animator);
  f.Raises<&LevelProposalCostView::OnTextReadyToAppear>("OnTextReadyToAppear", "Cost_change", 0.5f);
}

Task<> LevelProposalCostView::SetLevelCost(std::string originalCreditsCost, std::string originalFreeRoundCost,
                                           std::int64_t freeCount) {
  // A combined price may have been shown before. Its node goes at once, while the new text has to
  // wait for the translation.
  _freeRoundsDiscount->SetActive(false);
  auto translating =
      freeCount != 0 ? GetTranslation(Localization::LevelProposal::LevelCostFree, {originalFreeRoundCost, freeCount})
                     : GetTranslation(Localization::LevelProposal::LevelCost, {originalCreditsCost});
  auto text = co_await std::move(translating);
  _levelCostText->Set(text);
}

void LevelProposalCostView::SetLevelCostWithFreeRoundDiscount(const std::string& originalCreditsCost,
                                                              const std::string& discountCreditsCost,
                                                              const std::string& originalFreeRoundCost) {
  _freeRoundsDiscount->SetActive(true);
  // With "1" for the free round and "50" for the discounted credits the text reads "1 + 50"; the
  // original credits cost goes to a text of its own.
  _levelCostText->Set(originalFreeRoundCost + " + " + discountCreditsCost);
  _freeRoundsDiscountText->Set(originalCreditsCost);
}

// The caller can wait for the returned task, unlike the animations of the discount below, which
// are started and left to run.
Task<> LevelProposalCostView::PlayCostChangeAnimation() {
  return TriggerAsync(_animator, "Cost_change", Destroyed(), Sample::Now);
}

void LevelProposalCostView::ShowLevelDiscount(const std::string& levelDiscountText) {
  _levelDiscountText->Set(levelDiscountText);
  _discount->SetActive(true);
  _frozenTimer->SetActive(false);
  _activeTimer->SetActive(true);
  TriggerAsync(_animator, "Cost_change_with_timer", Destroyed()).Forget();
}

// Leaves the discount text and the timer text as they were last set, and starts no animation.
void LevelProposalCostView::ShowFrozenLevelDiscount() {
  _discount->SetActive(true);
  _activeTimer->SetActive(false);
  _frozenTimer->SetActive(true);
}

void LevelProposalCostView::UpdateDiscountTimer(std::int64_t secondsLeft) {
  // 125 seconds read "2m5s": the seconds aren't padded to two digits. Hours aren't split off
  // either, so 3600 reads "60m0s".
  _levelDiscountTimerText->Set(std::to_string(secondsLeft / 60) + "m" + std::to_string(secondsLeft % 60) + "s");
}

void LevelProposalCostView::HideDiscountTimer() {
  TriggerAsync(_animator, "Reset", Destroyed(), Sample::Now).Forget();
  _discount->SetActive(false);
}

}  // namespace Features::LevelProposal

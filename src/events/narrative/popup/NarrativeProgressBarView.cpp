/*
 * Shows the viewed energy as a counter and a slider, with a gift box for each milestone ahead.
 * SetProgress stores the balance and the cap, which SetMilestones reads to choose and place the
 * boxes. IncreaseProgress then moves the slider smoothly, while Reach follows in whole points,
 * rewrites the counter and drops the boxes passed. The list of icons shrinks as the bar fills, and
 * the idle state goes to the first one left above a given balance.
 */
#include "events/narrative/popup/NarrativeProgressBarView.h"

#include <cmath>

#include "base/FrameLoop.h"
#include "common/animation/AnimatorTasks.h"
#include "common/rewards/Sku.h"
#include "engine/motion/Tween.h"
#include "events/narrative/NarrativeConstants.h"

namespace Features::Narrative {

using namespace Common;

void NarrativeMilestoneIconView::Describe(Fields<NarrativeMilestoneIconView>& f) {
  f("_tooltipParent", &NarrativeMilestoneIconView::_tooltipParent);
  f("_tooltipAnchor", &NarrativeMilestoneIconView::_tooltipAnchor);
  f("_button", &NarrativeMilestoneIconView::_button);
  f("_animator", &NarrativeMilestoneIconView::_animator);
  f("_shinyAnimator", &NarrativeMilestoneIconView::_shinyAnimator);
  f("_shinyAudio", &NarrativeMilestoneIconView::_shinyAudio);
}

Task<> NarrativeMilestoneIconView::Show(CancellationToken token) {
  Owner().SetActive(true);
  _animator->Advance(0);
  _animator->SetTrigger("Show");
  // The zero-length step lets the animator take up the trigger before WaitForChain looks at it.
  _animator->Advance(0);
  return _animator->WaitForChain(std::move(token));
}

void NarrativeMilestoneIconView::ShowImmediately() const {
  Owner().SetActive(true);
  _animator->Play("Static");
}

Task<> NarrativeMilestoneIconView::Hide(CancellationToken token) {
  co_await TriggerAsync(_animator, "Hide", token);
  // Only after the animation, which an inactive node could not show.
  Owner().SetActive(false);
}

void NarrativeMilestoneIconView::SetIdleState() {
  _animator->SetTrigger("Idle");
  // Subscribed before the shine is enabled, so that the first one is heard too.
  _shines = _shinyAnimator->ShinyAnimationStarted.Subscribe(this, [this] { _shinyAudio->Play(); });
  _shinyAnimator->SetEnabled(true);
}

// ---- the bar

void NarrativeProgressBarView::Describe(Fields<NarrativeProgressBarView>& f) {
  f("_canvasGroup", &NarrativeProgressBarView::_canvasGroup);
  f("_counterText", &NarrativeProgressBarView::_counterText);
  f("_slider", &NarrativeProgressBarView::_slider);
  f("_fillArea", &NarrativeProgressBarView::_fillArea);
  f("_decoPrize", &NarrativeProgressBarView::_decoPrize);
  f("_finalMilestoneIcon", &NarrativeProgressBarView::_finalMilestoneIcon);
  f("_fillAudio", &NarrativeProgressBarView::_fillAudio);
}

void NarrativeProgressBarView::SetProgress(int currentBalance, int cap) {
  _currentBalance = currentBalance;
  _cap = cap;
  WriteCounter();
  // The cap must not be 0. Both are cast first, since an integer division would give 0 for every
  // balance below the cap.
  _slider->SetValue(float(currentBalance) / float(cap));
}

void NarrativeProgressBarView::WriteCounter() const {
  _counterText->Set(std::to_string(_currentBalance) + "/" + std::to_string(_cap));
}

int NarrativeProgressBarView::GetMilestoneRelatedIconPositionX(float barWidth, int index, int cap) {
  // For a width of 600 and a cap of 20, index 5 gives 150 - 300 = -150, and index 10 gives 0, the
  // middle.
  return int(std::nearbyint(float(index) * barWidth / float(cap) - barWidth * 0.5f));
}

void NarrativeProgressBarView::SetMilestones(const NarrativeConfig& config,
                                             const ViewTemplate<NarrativeMilestoneIconView>& icon) {
  constexpr float kGiftBoxY = -43;
  for (auto& milestone : config.Milestones()) {
    // With a balance of 4 and a cap of 10, a milestone at 4 is already reached and one at 12 lies
    // off the bar, while one at 7 gets a box.
    if (milestone.Index <= _currentBalance || milestone.Index > _cap) continue;
    auto& box = icon.MakeUnder(*_fillArea);
    int x = GetMilestoneRelatedIconPositionX(_fillArea->Size().x, milestone.Index, _cap);
    box.Owner().SetAnchoredPosition({float(x), kGiftBoxY});
    AddIcon(box, milestone);
  }
  // The final icon is not created here but belongs to the bar. It is added whatever the balance,
  // and last, so ShowGiftBoxes shows it last.
  AddIcon(*_finalMilestoneIcon, config.FinalMilestone());
  // Reads the milestone that AddIcon has just stored in the icon.
  _decoPrize->SetActive(_finalMilestoneIcon->Milestone.RewardsDict.Contains(int(SkuId::DecoItem)));
}

void NarrativeProgressBarView::AddIcon(NarrativeMilestoneIconView& icon, NarrativeMilestoneDto milestone) {
  icon.Milestone = std::move(milestone);
  icon.Owner().SetActive(false);
  _clicks.push_back(icon.Clicked().Subscribe(this, [this, &icon] { MilestoneIconClicked(icon); }));
  _icons.push_back(icon);
}

void NarrativeProgressBarView::SetGiftBoxesVisible() const {
  for (auto& icon : _icons) icon->ShowImmediately();
}

Task<> NarrativeProgressBarView::ShowGiftBoxes(CancellationToken token) {
  constexpr double kGiftBoxesAppearingDelay = 0.1;
  if (!Owner().IsActive()) co_return;
  // A copy, because Reach may erase from _icons while this loop waits.
  for (auto icon : std::vector(_icons)) {
    // Not awaited, so the boxes start one delay apart and their animations overlap.
    icon->Show(token).Forget();
    co_await Delay(kGiftBoxesAppearingDelay, token);
  }
}

Task<> NarrativeProgressBarView::IncreaseProgress(int points, CancellationToken token) {
  _fillAudio->Play();
  auto fill = [this, token](float energy) {
    _slider->SetValue(energy / float(_cap));
    Reach(int(std::nearbyint(energy)), token);
  };
  // The fill time is that of a whole bar, so 5 points of a cap of 20 take a quarter of it.
  float seconds = NarrativeConstants::ProgressBarFillTime / float(_cap) * float(points);
  return TweenValue(*this, float(_currentBalance), float(_currentBalance + points), seconds, fill).Await(token);
}

void NarrativeProgressBarView::Reach(int balance, const CancellationToken& token) {
  // The tween calls this for each step, but only a new whole number goes on. From 4 to 6, an
  // energy of 4.3 still rounds to 4 and stops here, and 4.6 becomes 5.
  if (std::exchange(_currentBalance, balance) == balance) return;
  WriteCounter();
  // Compared with <=, so a step that jumps over several points still catches each box between.
  auto isReached = [balance](auto& icon) { return icon->Milestone.Index <= balance; };
  for (auto& icon : _icons) {
    if (isReached(icon)) icon->Hide(token).Forget();
  }
  // Erased at once, while the hiding goes on by itself, so no box is hidden twice.
  std::erase_if(_icons, isReached);
}

void NarrativeProgressBarView::LaunchIdleState(int energyBalance) const {
  auto next = std::ranges::find_if(_icons, [=](auto& icon) { return icon->Milestone.Index > energyBalance; });
  if (next != _icons.end()) (*next)->SetIdleState();
}

}  // namespace Features::Narrative

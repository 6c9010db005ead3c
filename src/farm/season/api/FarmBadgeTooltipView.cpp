/*
 * Plays a bubble from its appearance to its end: show, scroll through the pictures, hide. The
 * owner's active state doubles as the mark that a run is going on, so a second Show returns at
 * once.
 */
#include "farm/season/api/FarmBadgeTooltipView.h"

#include "base/FrameLoop.h"
#include "common/animation/AnimatorTasks.h"
#include "engine/motion/Animator.h"
#include "engine/scene/LinkFields.h"
#include "engine/ui/Image.h"

namespace Features::Farm {

void FarmBadgeTooltipView::Describe(Fields<FarmBadgeTooltipView>& f) {
  f("_animator", &FarmBadgeTooltipView::_animator);
  f("_decoImage1", &FarmBadgeTooltipView::_decoImage1);
  f("_decoImage2", &FarmBadgeTooltipView::_decoImage2);
  f("_showDuration", &FarmBadgeTooltipView::_showDuration);
}

Task<> FarmBadgeTooltipView::Show(std::vector<Engine::Sprite> pictures, CancellationToken token) {
  if (pictures.empty() || Owner().IsActive()) co_return;
  // Ends the waits below when the view is destroyed, not only when the caller cancels.
  token = GetLinkedToken(std::move(token), Destroyed());
  // Set before the bubble is switched on, so that no picture of an earlier run appears.
  _decoImage1->SetPicture(pictures.front());
  Owner().SetActive(true);
  co_await TriggerAsync(_animator, "ShowTooltip", token, Common::Sample::Now);
  co_await RunDecoScroll(std::move(pictures), token);
  co_await Common::PlayAsync(_animator, "hide_tooltip", token);
  Owner().SetActive(false);
}

Task<> FarmBadgeTooltipView::RunDecoScroll(std::vector<Engine::Sprite> pictures, CancellationToken token) {
  for (auto& next : pictures | std::views::drop(1)) {
    _decoImage2->SetPicture(next);
    // The duration is shared out among the pictures: 3 seconds and 3 pictures give 1 second before
    // each of the two changes, with the animations on top.
    co_await Delay(_showDuration / float(pictures.size()), token);
    co_await Common::TriggerAsync(_animator, "NextDecoItem", token);
    _decoImage1->SetPicture(next);
    co_await Common::PlayAsync(_animator, "rest", token);  // the first picture, which is the same now, takes its place
  }
}

}  // namespace Features::Farm

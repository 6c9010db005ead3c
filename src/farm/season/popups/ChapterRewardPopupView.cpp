/*
 * Presents a chapter's rewards while the gift box flies in from a given place, and later hands
 * them over. Present fills the rewards first and then runs the window, the animator, the jump and
 * a delay side by side; ClaimRewards comes after it.
 */
#include "farm/season/popups/ChapterRewardPopupView.h"

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "engine/motion/Animator.h"
#include "engine/scene/LinkFields.h"
#include "presentation/rewards/RewardOrder.h"

namespace Features::Farm {

void ChapterRewardPopupView::Describe(Fields<ChapterRewardPopupView>& f) {
  f.Base<UIWindow>();
  f("_animator", &ChapterRewardPopupView::_animator);
  f("_rewardsView", &ChapterRewardPopupView::_rewardsView);
  f("_giftBox", &ChapterRewardPopupView::_giftBox);
  f("_faderGo", &ChapterRewardPopupView::_faderGo);
  f("_spineView", &ChapterRewardPopupView::_spineView);
}

void ChapterRewardPopupView::SetGiftBoxSkin(int skinId) {
  for (auto* part : _giftBox->AllBelow<Common::ChangeSkinViaSpriteOnImageView>()) part->SetSkin(skinId);
}

Task<> ChapterRewardPopupView::Present(Common::RewardList rewards, int chapterId, Engine::vec3 giftJumpPosition,
                                       CancellationToken token) {
  constexpr double kSecondsBeforeClaim = 3;
  token = GetLinkedToken(std::move(token), Destroyed());
  co_await _rewardsView->Show(Common::GetSortedRewards(std::move(rewards)), token);
  // Blocks the rewards' button during the presentation; the caller allows it again through
  // RewardsView.
  _rewardsView->SetInteractable(false);
  if (_spineView) _spineView->Show(chapterId);
  // WhenAll waits for the slowest task, so the three-second delay is the least this takes, though
  // the jump is over after one second.
  co_await WhenAll(TaskList(Show(), TriggerAsync(_animator, "PopupShow", token, Common::Sample::Now),
                            AnimateGiftJump(giftJumpPosition, token), Delay(kSecondsBeforeClaim, token)));
}

// The two axes go by different curves, so the box flies in an arc.
Task<> ChapterRewardPopupView::AnimateGiftJump(Engine::vec3 from, CancellationToken token) {
  using Engine::Along, Engine::Ease;
  // Read before the box is moved, since this is where the jump ends. The start takes only x and y
  // from the given place, and the box keeps its own depth.
  auto rest = _giftBox->Position();
  _giftBox->SetWorldPosition({Engine::vec2(from), _giftBox->WorldPosition().z});
  return WhenAll(TaskList(MoveTo(*_giftBox, Along::X, rest.x, 0.9f).By(Ease::InOutCubic).Await(token),
                          MoveTo(*_giftBox, Along::Y, rest.y, 1).By(Ease::InOutExpo).Await(token)));
}

Task<> ChapterRewardPopupView::ClaimRewards(CancellationToken token) {
  // Switched off first, so that the animator no longer drives the popup while the rewards are
  // taken.
  _animator->SetEnabled(false);
  return _rewardsView->TakeRewards(GetLinkedToken(std::move(token), Destroyed()));
}

}  // namespace Features::Farm

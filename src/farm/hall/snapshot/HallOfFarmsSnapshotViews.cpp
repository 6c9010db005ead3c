/*
 * Plays the animations that carry a chapter's photo, and at the end of a season the whole book, to
 * the badge on the map. The views start animator triggers and return tasks, so the calling state
 * sets the order and the overlap. Each must be given its targets first: the photo and the season
 * view through Init, the badge its token through Initialize. Describe ties the views' fields to
 * the names under which they are set from outside the code.
 */
#include "farm/hall/snapshot/HallOfFarmsSnapshotViews.h"

#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "engine/scene/LinkFields.h"
#include "engine/text/Text.h"

namespace Features::HallOfFarms {

using Common::TriggerAsync;

// ---- the badge

void HallOfFarmsBadgeView::Describe(Fields<HallOfFarmsBadgeView>& f) {
  // The base's fields are described too; without this line they would be missing from the badge's
  // description.
  f.Base<BadgeView>();
  f("_badgeShowTriggerName", &HallOfFarmsBadgeView::_badgeShowTriggerName);
  f("_badgeHideTriggerName", &HallOfFarmsBadgeView::_badgeHideTriggerName);
  f("_animatorShakeTrigger", &HallOfFarmsBadgeView::_animatorShakeTrigger);
  f("_animator", &HallOfFarmsBadgeView::_animator);
  f("_loadingPanel", &HallOfFarmsBadgeView::_loadingPanel);
  f("_canvasGroup", &HallOfFarmsBadgeView::_canvasGroup);
}

// The badge starts transparent and inactive, and stays inactive until Show.
void HallOfFarmsBadgeView::OnCreated() {
  BadgeView::OnCreated();
  _canvasGroup->SetAlpha(0);
  Owner().SetActive(false);
}

// Show and Hide take no token and use the one stored here, so this has to be called before them.
void HallOfFarmsBadgeView::Initialize(CancellationToken token, bool isLoaded) {
  _token = std::move(token);
  SetLoadingStatus(isLoaded);
}

Task<> HallOfFarmsBadgeView::Show() {
  // Activated before the trigger, so that the animation plays on an active node. Hide keeps the
  // reverse order and switches the node off only after its animation.
  Owner().SetActive(true);
  return TriggerAsync(_animator, _badgeShowTriggerName, _token);
}

Task<> HallOfFarmsBadgeView::Hide() {
  co_await TriggerAsync(_animator, _badgeHideTriggerName, _token);
  Owner().SetActive(false);
}

// Runs under the caller's token, not the stored one, because the shake belongs to the season's
// sequence and should end with it.
Task<> HallOfFarmsBadgeView::PlayBadgeShakeAnimation(CancellationToken token) {
  return TriggerAsync(_animator, _animatorShakeTrigger, std::move(token));
}

// ---- a chapter's photo

void HallOfFarmsSnapshotView::Describe(Fields<HallOfFarmsSnapshotView>& f) {
  f("_showFlashAnimationTrigger", &HallOfFarmsSnapshotView::_showFlashAnimationTrigger);
  f("_hideAnimationTrigger", &HallOfFarmsSnapshotView::_hideAnimationTrigger);
  f("_animator", &HallOfFarmsSnapshotView::_animator);
  f("_imageConfig", &HallOfFarmsSnapshotView::_imageConfig);
  f("_text", &HallOfFarmsSnapshotView::_text);
  f("_useManualDelay", &HallOfFarmsSnapshotView::_useManualDelay);
  f("_animationShowDelayInSeconds", &HallOfFarmsSnapshotView::_animationShowDelayInSeconds);
  f("_animationHideDelayInSeconds", &HallOfFarmsSnapshotView::_animationHideDelayInSeconds);
  f("_curveMovementComponent", &HallOfFarmsSnapshotView::_curveMovementComponent);
}

void HallOfFarmsSnapshotView::Init(Ref<const Common::TileTexture> image, const std::string& text,
                                   Engine::Link<Engine::Node> badge) {
  _imageConfig->SetTexture(std::move(image));
  _text->Set(text);
  _curveMovementComponent->SetFromPosition(nullptr);  // from where it stands now
  _curveMovementComponent->SetToPosition(badge);
  // Comes after both ends are set, so that the movement is worked out from the new positions.
  _curveMovementComponent->Invalidate();
}

// Starts the trigger in either case; the switch only decides what the caller waits for. With a
// manual delay of 1.5 the returned task ends after 1.5 seconds, however long the animation takes,
// and the animation's own task is dropped. Otherwise the caller waits for the animation itself.
Task<> HallOfFarmsSnapshotView::Play(std::string trigger, float delay, CancellationToken token) {
  auto shown = TriggerAsync(_animator, std::move(trigger), token, Common::Sample::Now);
  return _useManualDelay ? Delay(delay, std::move(token)) : std::move(shown);
}

Task<> HallOfFarmsSnapshotView::Show(CancellationToken token) {
  return Play(_showFlashAnimationTrigger, _animationShowDelayInSeconds, std::move(token));
}

Task<> HallOfFarmsSnapshotView::Hide(CancellationToken token) {
  return Play(_hideAnimationTrigger, _animationHideDelayInSeconds, std::move(token));
}

// The plain chapter's course, with the flash awaited before the flight. The season's state calls
// Show and Hide itself, because it changes the target between them.
Task<> HallOfFarmsSnapshotView::StartSnapshotSequence(CancellationToken token) {
  co_await Show(token);
  co_await Hide(token);
}

// ---- a whole season

void HallOfFarmSeasonCompleteView::Describe(Fields<HallOfFarmSeasonCompleteView>& f) {
  f("_showBookAnimationName", &HallOfFarmSeasonCompleteView::_showBookAnimationName);
  f("_showTextAnimationTrigger", &HallOfFarmSeasonCompleteView::_showTextAnimationTrigger);
  f("_animationBadgeDelayInSeconds", &HallOfFarmSeasonCompleteView::_animationBadgeDelayInSeconds);
  f("_textAnimator", &HallOfFarmSeasonCompleteView::_textAnimator);
  // The key has an underscore and the member doesn't: the two names are independent, so renaming
  // the member must leave the key alone.
  f("_spineParent", &HallOfFarmSeasonCompleteView::SpineParent);
  f("_pathFollow", &HallOfFarmSeasonCompleteView::_pathFollow);
}

// Needed before either animation below, which use the badge and the book stored here.
void HallOfFarmSeasonCompleteView::Init(HallOfFarmsBadgeView& badgeView, Common::AnimationAdapter& book) {
  _badgeView = badgeView;
  _animationBook = book;
  // Read once, so the path doesn't follow a badge that moves later. First and last point are the
  // same place: the path leaves the badge and returns to it.
  auto place = badgeView.Owner().WorldPosition();
  _pathFollow->SetFirstPointPosition(place);
  _pathFollow->SetLastPointPosition(place);
}

// Book and text start together, and the task ends when both are done.
Task<> HallOfFarmSeasonCompleteView::PlayShowBookAnimation(CancellationToken token) {
  co_await WhenAll(
      TaskList(_animationBook->Play(_showBookAnimationName, false, Common::AnimCancellationType::Stop, token),
               Common::PlayAsync(_textAnimator, _showTextAnimationTrigger, token)));
}

Task<> HallOfFarmSeasonCompleteView::PlayBadgeShakeAnimationWithDelay(CancellationToken token) {
  // Counted from the call, which the season's state makes together with the book's animation. A
  // value of 2 shakes the badge 2 seconds after the book starts, not after it ends.
  co_await Delay(_animationBadgeDelayInSeconds, token);
  // Checked after the delay, since the badge may have gone in the meantime; then the shake is left
  // out.
  if (_badgeView) co_await _badgeView->PlayBadgeShakeAnimation(token);
}

}  // namespace Features::HallOfFarms

/*
 * Shows the current milestone's badge, its points and its target, and animates them as points come
 * in. The slider holds the state: the text is derived from its value and maximum, so a tween of
 * the slider moves the text along. Setup must have given it a range before ShowProgress or
 * CompleteProgress is called. Within CompleteProgress the badge is changed by an event of the
 * animation clip, which reads _nextMilestone.
 */
#include "events/pass/views/MissionPointsMeterView.h"

#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "common/numbers/ScientificNotation.h"
#include "engine/motion/Tween.h"

namespace Features::Missions {

using namespace Common;

void MissionPointsMeterView::Describe(Fields<MissionPointsMeterView>& f) {
  f("_defaultBadgeSprite", &MissionPointsMeterView::_defaultBadgeSprite);
  f("_goldBadgeSprite", &MissionPointsMeterView::_goldBadgeSprite);
  f("_doorBadgeSprite", &MissionPointsMeterView::_doorBadgeSprite);
  f("_badge", &MissionPointsMeterView::_badge);
  f("_milestoneId", &MissionPointsMeterView::_milestoneId);
  f("_milestoneProgressSlider", &MissionPointsMeterView::_milestoneProgressSlider);
  f("_milestoneProgressField", &MissionPointsMeterView::_milestoneProgressField);
  f("_button", &MissionPointsMeterView::_button);
  f("_particleTarget", &MissionPointsMeterView::_particleTarget);
  f("_glitteringParticleParent", &MissionPointsMeterView::_glitteringParticleParent);
  f("_animator", &MissionPointsMeterView::_animator);
  f("_progressDrainAudio", &MissionPointsMeterView::_progressDrainAudio);
  f("_milestoneFocusAudio", &MissionPointsMeterView::_milestoneFocusAudio);
  f("_fullProgressDuration", &MissionPointsMeterView::_fullProgressDuration);
  f("_drainProgressDuration", &MissionPointsMeterView::_drainProgressDuration);
  // The clip calls back into the view, so _nextMilestone must be set before "badge_start" is
  // triggered: IncrementMilestoneID dereferences it without a check.
  f.Raises<&MissionPointsMeterView::IncrementMilestoneID>("IncrementMilestoneID", "badge_start", 0.4f);
}

void MissionPointsMeterView::OnCreated() {
  _changes = _milestoneProgressSlider->Changed.Subscribe(this, [this](float) { ChangeProgressText(); });
}

void MissionPointsMeterView::Setup(const MilestoneData& milestone) {
  _milestoneProgressSlider->SetRange(0, float(GetTargetToShow(milestone)));
  _milestoneProgressSlider->SetValue(float(milestone.CurrentProgressValue));
  // A new maximum with an unchanged value, such as 0/20 becoming 0/30, need not raise Changed, so
  // the text is written explicitly.
  ChangeProgressText();
  PrepareBadge(milestone);
}

void MissionPointsMeterView::PrepareBadge(const MilestoneData& milestone) const {
  // Being a door counts before being final: a final milestone that is not regular gets the door
  // badge, and no number.
  _badge->SetPicture(!milestone.IsRegular ? _doorBadgeSprite
                     : milestone.IsFinal  ? _goldBadgeSprite
                                          : _defaultBadgeSprite);
  _milestoneId->Set(milestone.IsRegular ? std::to_string(GetMilestoneIndexToShow(milestone)) : "");
}

void MissionPointsMeterView::ChangeProgressText() const {
  // The cast drops the fraction, so in the middle of a tween 7.9 reads as 7 and a number appears
  // once it is truly reached.
  auto grouped = [](float value) { return ScientificNotation::SetScientificNotationString(std::int64_t(value)); };
  _milestoneProgressField->Set(grouped(_milestoneProgressSlider->Value()) + "/" +
                               grouped(_milestoneProgressSlider->Max()));
}

Task<> MissionPointsMeterView::SlideTo(float value, float seconds, CancellationToken token) const {
  using Engine::Slider;
  return TweenTo(*_milestoneProgressSlider, &Slider::Value, &Slider::SetValue, value, seconds).Await(std::move(token));
}

Task<> MissionPointsMeterView::ShowProgress(int currentMissionPointsValue, CancellationToken token) {
  // Without a change there is no pulse and no glitter. A bar that is full already lets
  // CompleteProgress go straight on to the badge.
  if (currentMissionPointsValue == int(_milestoneProgressSlider->Value())) co_return;
  _animator->SetEnabled(true);
  _animator->Play("pulse");
  _glitteringParticleParent->SetActive(true);
  co_await SlideTo(float(currentMissionPointsValue), _fullProgressDuration, token);
  _glitteringParticleParent->SetActive(false);
  co_await PlayAsync(_animator, "rest", token);
}

// Leaves the bar full and the old badge in place if there is no next milestone. Otherwise the
// meter ends empty, with the next target; points already made towards it are not shown by this
// method.
Task<> MissionPointsMeterView::CompleteProgress(Milestone nextMilestone, CancellationToken token) {
  using Direction = Engine::Slider::Direction;
  co_await ShowProgress(int(_milestoneProgressSlider->Max()), token);
  co_await TriggerAsync(_animator, "badge_complete", token);
  if (!nextMilestone) co_return;

  _nextMilestone = nextMilestone;
  // Turned while the bar is full, when both directions look alike. The fill now hangs on the
  // right, so the falling value empties the bar from the left.
  _milestoneProgressSlider->SetDirection(Direction::RightToLeft);
  _progressDrainAudio->Play();
  // The drain and the badge's clip run together, and both must end before the range changes. Until
  // then the text counts down against the old target, for instance from 20/20 to 0/20.
  co_await WhenAll(TaskList(TriggerAsync(_animator, "badge_start", token), SlideTo(0, _drainProgressDuration, token)));
  _milestoneFocusAudio->Play();
  // Turned back at zero, where there is no fill that could be seen to jump.
  _milestoneProgressSlider->SetDirection(Direction::LeftToRight);
  _milestoneProgressSlider->SetRange(0, float(GetTargetToShow(*nextMilestone)));
  ChangeProgressText();
}

}  // namespace Features::Missions

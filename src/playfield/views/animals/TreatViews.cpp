/*
 * Animates a progress bar whose nests fill with bones, the rewards that travel between the bar and
 * a basket, and the bones that fly to and from the nests. EnableNests has to come first, because
 * it sets both the counts from which the fill is computed and the open slots by which bones are
 * numbered. The reward and the dog each keep a cancellation source that is replaced at every new
 * move or clip, so the latest one wins. A flying bone keeps its place as a share of the way, which
 * lets it turn round midway; it reports its arrival but doesn't touch the bar.
 */
#include "playfield/views/animals/TreatViews.h"

#include "base/FrameLoop.h"
#include "common/animation/DravEase.h"
#include "engine/motion/Animator.h"
#include "engine/scene/LinkFields.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "playfield/views/DelayedSound.h"
#include "presentation/animation/AnimationAdapter.h"
#include "presentation/components/LayoutComponents.h"

namespace Features::Playfield::Views::SamsTreat {
using Engine::Ease;
using Engine::vec3;

// ---- a reward

void SamsTreatRewardView::Describe(Fields<SamsTreatRewardView>& f) {
  using T = SamsTreatRewardView;
  f("_icon", &T::_icon);
  f("_textField", &T::_textField);
  f("_iconAssets", &T::_iconAssets);
  f("_progressPositionTransform", &T::_progressPositionTransform);
  f("_basketPositionTransform", &T::_basketPositionTransform);
  f("_animator", &T::_animator);
  f("_rewardAudio", &T::_rewardAudio);
}

// For a type that has no entry in `_iconAssets`, operator[] adds an empty sprite instead of
// throwing.
void SamsTreatRewardView::PopulateWithData(Common::RewardType type, int quantity) {
  _icon->SetPicture(_iconAssets[type]);
  _textField->Set(std::to_string(quantity));
}

bool SamsTreatRewardView::TryMoveToCollectedPosition() {
  constexpr float kDelay = 0.3f, kSoundDelay = 0.2f;
  // The flag changes before the move starts, so a second call returns here and leaves the running
  // move alone.
  if (std::exchange(_collected, true)) return false;
  // The sound gets the token of this very move: if the reward is sent back within the first 0.2
  // seconds, the sound is cancelled too.
  PlayAfter(_rewardAudio, kSoundDelay, Move(*_basketPositionTransform, "highlight", kDelay));
  return true;
}

void SamsTreatRewardView::MoveToProgressPosition() {
  if (std::exchange(_collected, false)) Move(*_progressPositionTransform, "darken", 0);
}

CancellationToken SamsTreatRewardView::Move(const Engine::Node& place, const char* trigger, float delay) {
  constexpr float kDuration = 2;
  // The new source is in place before the old one is cancelled, so code that runs because of the
  // cancellation already sees the new one. Two moves would otherwise pull the node to different
  // places.
  std::exchange(_tokenSource, CancellationSource::Linked({Destroyed()})).Cancel();
  _animator->SetTrigger(trigger);
  MoveWorldTo(Owner(), place.WorldPosition(), kDuration)
      .By(Ease::InOutQuint)
      .After(delay)
      .Await(_tokenSource.Token())
      .Forget();
  return _tokenSource.Token();
}

// ---- the bar

/// The fill of the empty bar, and those at which the three rewards stand.
static constexpr float kFillLimits[] = {0.067f, 0.45f, 0.725f, 1};
// `kDogFollow` has to match the clip name in TriggerZavFollowAnimation, because Bark recognises
// that clip by its name.
static constexpr const char *kDogIdle = "bones_idle", *kDogFollow = "bones_addon";

void SamsTreatProgressBarView::Describe(Fields<SamsTreatProgressBarView>& f) {
  using T = SamsTreatProgressBarView;
  f("_canvasGroup", &T::_canvasGroup);
  f("_nests", &T::_nests);
  f("_bones", &T::_bones);
  f("_rewards", &T::_rewards);
  f("_progressBar", &T::_progressBar);
  f("_zavAnimator", &T::_zavAnimator);
  f("_zavButton", &T::_zavButton);
  f("_fillBarAudio", &T::_fillBarAudio);
  f("_dogBarkAudio", &T::_dogBarkAudio);
}

Engine::Node& SamsTreatProgressBarView::Track() const { return *_progressBar->Owner().Parent(); }

void SamsTreatProgressBarView::OnCreated() {
  _canvasGroup->SetAlpha(0);
  _progressBar->SetValue(kFillLimits[0]);
  // A tap counts only while the idle clip plays, so it can't cut off barking, following or a
  // scratch that is under way.
  _tapped = _zavButton->Clicked.Subscribe(this, [this] {
    if (_zavAnimator->GetCurrentAnimationName() == kDogIdle) TriggerZavAnimationAsync("scratch").Forget();
  });
}

// Takes the bones off position by position and interpolates within the one where they run out.
// With {2, 3, 4} needed and 3 bones, the first position uses up 2, and the 1 left gives a third of
// the way from 0.45 to 0.725, about 0.54. A position that needs 0 is skipped, as at least one bone
// is left there, so nothing is divided by 0. Bones beyond the sum give the full bar.
float SamsTreatProgressBarView::CountProgressValue(const BonesPerPosition& needed, int bones) {
  if (bones <= 0) return kFillLimits[0];
  for (size_t position = 0; position < needed.size(); bones -= needed[position++]) {
    if (bones <= needed[position])
      return std::lerp(kFillLimits[position], kFillLimits[position + 1], float(bones) / float(needed[position]));
  }
  return kFillLimits[needed.size()];
}

void SamsTreatProgressBarView::ShowProgressBarView() { FadeTo(*_canvasGroup, 1, 0.7f); }

// The nests share the room between two rewards evenly.
void SamsTreatProgressBarView::EnableNests(int position, int count) {
  constexpr float kRewardRadius = 48;
  auto at = size_t(position);
  // The full count is kept for the fill, even where fewer nests are opened: a count of 5 opens 3
  // nests, but the fill still needs 5 bones for this position.
  _bonesCountPerPosition.at(at) = count;
  float height = _progressBar->Owner().Parent()->Size().y;
  // The ends keep clear of the rewards by their radius. At a height of 1000, position 1 runs from
  // 498 to 677, and three nests stand at about 528, 588 and 647, the middles of three equal parts.
  float low = position == 0 ? kRewardRadius / 2 : kFillLimits[at] * height + kRewardRadius,
        high = kFillLimits[at + 1] * height - kRewardRadius;
  int nests = std::min(count, MaxBonesPerReward);
  for (int i = 0; i < nests; ++i) {
    // Slots are fixed by position, but bones are numbered in the order in which slots are opened.
    // If position 0 opens 2 nests, bone 2 lies in slot 3, the first of position 1. Positions must
    // therefore be enabled from the bottom up, and each once, as every call appends.
    auto& nest = *_nests.at(_openSlots.emplace_back(MaxBonesPerReward * position + i));
    nest.SetAnchoredPosition({0, std::lerp(low, high, (float(i) + 0.5f) / float(nests))});
    nest.SetActive(true);
  }
}

SamsTreatRewardView& SamsTreatProgressBarView::AddRewardGettingView(Data::SamsTreat::BonesRewardPosition position,
                                                                    Common::RewardType type, int quantity) {
  if (size_t(position) >= _rewards.size()) throw ArgumentOutOfRange("position", std::to_string(int(position)));
  auto& reward = *_rewards[size_t(position)];
  reward.Owner().SetActive(true);
  reward.PopulateWithData(type, quantity);
  return reward;
}

Engine::Node& SamsTreatProgressBarView::GetTargetBoneTransform(int bone) const {
  // A bone that has no nest of its own is sent to the first slot, which keeps the index within
  // `_openSlots`.
  return *_nests[bone < NestCount() ? _openSlots[size_t(bone)] : 0];
}

void SamsTreatProgressBarView::IncreaseBoneProgress() {
  constexpr float kBoneScale = 1.2f, kScaleDuration = 0.25f;
  // Bones beyond the open nests aren't shown, though MoveProgressBar can still count them.
  if (_shownBones == NestCount()) return;
  size_t slot = _openSlots[size_t(_shownBones++)];
  _bones[slot]->SetActive(true);
  // A pulse still running is finished first; otherwise the new one would start from an enlarged
  // nest and swing back to that size.
  CompleteTweens(*_nests[slot]);
  ScaleTo(*_nests[slot], kBoneScale, kScaleDuration).Loop(2, Engine::LoopKind::Yoyo);
}

int SamsTreatProgressBarView::DecreaseBoneProgress(int bonesCount) {
  int hidden = 0;
  // Hides from the last shown bone downwards: with 5 shown and a count of 3, bones 4 and 3 go and
  // the answer is 2. A count at or above the shown number changes nothing.
  for (; _shownBones > bonesCount; ++hidden) _bones[_openSlots[size_t(--_shownBones)]]->SetActive(false);
  return hidden;
}

void SamsTreatProgressBarView::MoveProgressBar(int bonesCount) {
  constexpr float kDuration = 0.75f;
  using Common::ProgressAmountView;
  // The fill goes on from the value it has now; an older tween left running would write to the
  // same value.
  KillTweens(*_progressBar);
  TweenTo(*_progressBar, &ProgressAmountView::Value, &ProgressAmountView::SetValue,
          CountProgressValue(_bonesCountPerPosition, bonesCount), kDuration)
      .By(Common::DravEase::SmootherstepInOut);
  _fillBarAudio->Play();
}

Task<> SamsTreatProgressBarView::TriggerZavAnimationAsync(std::string clipName) {
  std::exchange(_zavTokenSource, CancellationSource::Linked({Destroyed()})).Cancel();
  // Throwing on cancellation skips the return to idle below, which would otherwise replace the
  // newer clip that caused the cancellation.
  co_await _zavAnimator->Play(std::move(clipName), false, Common::AnimCancellationType::Throw, _zavTokenSource.Token());
  _zavAnimator->SetAnimation(kDogIdle, true);
}

Task<> SamsTreatProgressBarView::Bark() {
  // Lets the follow clip end before the bark. A clip started in the meantime cancels the wait, and
  // with it the bark.
  co_await WaitUntil([this] { return _zavAnimator->GetCurrentAnimationName() != kDogFollow; },
                     GetLinkedToken(_zavTokenSource.Token(), Destroyed()));
  TriggerZavAnimationAsync("barking").Forget();
  // The token is read after the barking clip has replaced the source, so the two sounds stop with
  // that clip.
  for (float seconds : {0.2f, 0.65f}) PlayAfter(_dogBarkAudio, seconds, _zavTokenSource.Token());
}

// ---- a flying bone

void AnimatedBoneView::Describe(Fields<AnimatedBoneView>& f) {
  f("_flyAudio", &AnimatedBoneView::_flyAudio);
  f("_hitAudio", &AnimatedBoneView::_hitAudio);
  f("_scaleCurve", &AnimatedBoneView::_scaleCurve);
}

Task<bool> AnimatedBoneView::PlayForward(const Engine::Node& from, const Engine::Node& to) {
  co_await PlayBoneAnimationAsync(from.WorldPosition(), to.WorldPosition(), 0, 1);
  // A flight that was replaced has left `_share` at the start of the new one, so only a bone that
  // got there sounds and answers true.
  if (_share == 1) _hitAudio->Play();
  co_return _share == 1;
}

Task<> AnimatedBoneView::PlayBackward(const Engine::Node& from, const Engine::Node& to) {
  // Both ends are given as for the forward flight, and the share runs down to 0. The current share
  // must be read before the new flight replaces `_flight`.
  return PlayBoneAnimationAsync(from.WorldPosition(), to.WorldPosition(), IsFlyingForward() ? _share : 1, 0);
}

Task<> AnimatedBoneView::PlayBoneAnimationAsync(vec3 from, vec3 to, float start, float end) {
  constexpr float kDuration = 1.5f, kRotation = 353, kEndScale = 0.83f;
  auto put = [this, from, to](float share) {
    _share = share;
    Owner().SetWorldPosition(from + (to - from) * Evaluate(Ease::InOutCubic, share));
    Owner().SetEuler({0, 0, kRotation * Evaluate(Ease::InOutQuart, share)});
    Owner().SetScale(vec3(std::lerp(1.f, kEndScale, _scaleCurve(share))));
  };
  Owner().SetActive(true);
  _flyAudio->Play();
  _isForward = end > start;
  // The tween is linear and the easing happens in `put`, so place, angle and size depend on the
  // share alone and a turned bone doesn't jump. The time shrinks with the way: turning at 0.4
  // takes 0.6 of the 1.5 seconds.
  auto before =
      std::exchange(_flight, TweenValue(*this, start, end, kDuration * std::abs(end - start), put).By(Ease::Linear));
  // Sets the new share before the old flight is killed, because PlayForward may resume at that
  // point and look at it.
  put(start);
  before.Kill();
  return _flight.Await(Destroyed());
}

}  // namespace Features::Playfield::Views::SamsTreat

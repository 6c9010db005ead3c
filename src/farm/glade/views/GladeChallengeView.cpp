/*
 * Draws one level slot by switching nodes for its look and playing clips between looks. SetLook
 * gives the resting state: it resets and stops the animator, then sets the nodes. The clips for
 * finishing a level, activating a slot and hiding a row's selection end in SetLook, so the final
 * state doesn't depend on where the clip stopped.
 */
#include "farm/glade/views/GladeChallengeView.h"

#include "base/FrameLoop.h"
#include "common/animation/AnimatorTasks.h"
#include "common/texts/StringFormat.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/text/Text.h"

namespace Features::GoldenGlade {

using Common::TriggerAsync;

void DifficultyIconContainer::Describe(Fields<DifficultyIconContainer>& f) {
  f("DifficultyType", &DifficultyIconContainer::DifficultyType);
  f("DifficultyIcon", &DifficultyIconContainer::DifficultyIcon);
}

void GladeChallengeView::Describe(Fields<GladeChallengeView>& f) {
  f("_glow", &GladeChallengeView::_glow);
  f("_ring", &GladeChallengeView::_ring);
  f("_challengeCompleted", &GladeChallengeView::_challengeCompleted);
  f("_challengeActive", &GladeChallengeView::_challengeActive);
  f("_challengeLock", &GladeChallengeView::_challengeLock);
  f("_numberFieldArray", &GladeChallengeView::_numberFieldArray);
  f("_challengeStars", &GladeChallengeView::_challengeStars);
  f("_difficultyIcon", &GladeChallengeView::_difficultyIcon);
  f("_difficultyIconContainer", &GladeChallengeView::_difficultyIconContainer);
  f("_animator", &GladeChallengeView::_animator);
}

void GladeChallengeView::SetLook(Look look, bool isRowCompleted) {
  _animator->Rebind();  // takes back what a clip has faded or moved
  _animator->SetEnabled(false);
  _challengeLock->SetActive(look == Look::Locked);
  _challengeActive->SetActive(look == Look::Active);
  _challengeCompleted->SetActive(look == Look::Completed);
  _glow->SetActive(look == Look::Active);
  _ring->SetActive(look != Look::Locked && !isRowCompleted);
}

void GladeChallengeView::SetText(const std::string& text) {
  for (auto& field : _numberFieldArray) field->Set(text);
}

// With 2 stars and three sprites the counter goes 2, 1, 0, so two are opaque and the third gets
// 0.36. Zero or less dims them all; the colour itself is kept.
void GladeChallengeView::SetNumberOfStars(int stars) {
  constexpr float kUnreachedStarAlpha = 0.36f;
  for (auto& star : _challengeStars)
    star->SetColor({Engine::vec3(star->Color()), stars-- > 0 ? 1 : kUnreachedStarAlpha});
}

// The first matching entry wins. Without one the icon is hidden, so a picture from an earlier
// difficulty is not left on view.
void GladeChallengeView::SetChallengeDifficulty(Playfield::Data::GladeDifficultyType difficulty) {
  auto icon = std::ranges::find(_difficultyIconContainer, difficulty, &DifficultyIconContainer::DifficultyType);
  bool hasIcon = icon != _difficultyIconContainer.end();
  if (hasIcon) _difficultyIcon->SetPicture(icon->DifficultyIcon);
  _difficultyIcon->Owner().SetActive(hasIcon);
}

Task<> GladeChallengeView::PlayChallengeFinishedAnimation(CancellationToken token) {
  _challengeCompleted->SetActive(true);
  co_await TriggerAsync(_animator, "ToCompleted", token, Common::Sample::Now);
  // The row still counts as unfinished here, so the ring stays on until
  // PlayHideSelectedRowAnimation takes it off.
  SetLook(Look::Completed);
}

Task<> GladeChallengeView::PlayRemoveLockAnimationWithDelay(double seconds, CancellationToken token) {
  co_await Delay(seconds, token);
  // SetLook is not called here, so this method does not switch the lock node off itself;
  // PlayFromLockToActiveAnimation does so when it ends in SetLook.
  co_await TriggerAsync(_animator, "ToUnlock", token);
}

Task<> GladeChallengeView::PlayFromLockToActiveAnimation(CancellationToken token) {
  for (auto& part : {_challengeActive, _glow, _ring}) part->SetActive(true);
  co_await TriggerAsync(_animator, "ToActive", token, Common::Sample::Now);
  SetLook(Look::Active);
}

Task<> GladeChallengeView::PlayHideSelectedRowAnimation(CancellationToken token) {
  co_await TriggerAsync(_animator, "Completed", token);
  SetLook(Look::Completed, true);
}

// This is a plain function, not a coroutine: the glow is on as soon as the call returns, and the
// task covers the clip alone.
Task<> GladeChallengeView::PlayShowGoldenSlotGlowEffect(CancellationToken token) {
  SetGoldenGlowEffectActive(true);
  return TriggerAsync(_animator, "Show", std::move(token), Common::Sample::Now);
}

void GladeGoldenChallengeView::SetCropName(const std::string& name) { SetText(Common::ToUpperCase(name)); }

}  // namespace Features::GoldenGlade

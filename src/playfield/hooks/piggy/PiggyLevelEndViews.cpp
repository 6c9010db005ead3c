/*
 * Drives the pieces of the piggy show at a level's end: a board that counts credits, a jump
 * animation, a coin target and the bursts of cards. The board needs InitView before
 * AnimateCreditsAccumulation, since the count starts from the amount stored there. Methods that
 * return a task can be awaited one after another, while the plain ones start an effect and return.
 * The Describe functions tie field names to the linked members.
 */
#include "playfield/hooks/piggy/PiggyLevelEndViews.h"

#include "common/animation/AnimatorTasks.h"
#include "common/numbers/ScientificNotation.h"
#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"

namespace Features::Playfield::Piggy::View {

void PiggyLevelEndBoardView::Describe(Fields<PiggyLevelEndBoardView>& f) {
  f("_animator", &PiggyLevelEndBoardView::_animator);
  f("_creditsText", &PiggyLevelEndBoardView::_creditsText);
}

void PiggyLevelEndBoardView::InitView(std::int64_t initialCredits) {
  _initialCredits = initialCredits;
  UpdateCreditsText(initialCredits);
}

void PiggyLevelEndBoardView::UpdateCreditsText(std::int64_t amount) {
  _creditsText->Set(Common::ScientificNotation::SetScientificNotationString(amount));
}

Task<> PiggyLevelEndBoardView::Show(CancellationToken token) {
  Owner().SetActive(true);
  return Common::PlayAsync(_animator, "PopupShow", std::move(token));
}

Task<> PiggyLevelEndBoardView::Hide(CancellationToken token) {
  return Common::PlayAsync(_animator, "PopupHide", std::move(token));
}

Task<> PiggyLevelEndBoardView::AnimateCreditsAccumulation(std::int64_t targetCredits, CancellationToken token) {
  auto show = [this](float credits) { UpdateCreditsText(std::int64_t(credits)); };
  try {
    co_await Engine::TweenValue(*this, float(_initialCredits), float(targetCredits), CreditsIncrementDuration, show)
        .By(Engine::Ease::Linear)
        .Await(token);
  } catch (const OperationCanceled&) {
  }
  // Sets the exact integer, because the tween ran in float, which can't hold each whole number
  // above 16,777,216. After a cancellation this is also the jump to the target. The link is tested
  // first, as the text may be gone by the time the wait ends.
  if (_creditsText) UpdateCreditsText(targetCredits);
}

void PiggyLevelEndAnimationView::Describe(Fields<PiggyLevelEndAnimationView>& f) {
  f("_animationAdapter", &PiggyLevelEndAnimationView::_animationAdapter);
}

Task<> PiggyLevelEndAnimationView::PlayJumpAnimation(CancellationToken token) {
  Owner().SetActive(true);
  co_await _animationAdapter->Play("animation", false, Common::AnimCancellationType::Stop, token);
  // A cancelled jump ends in an exception even if Play came back normally, so the caller doesn't
  // go on as if it had been seen.
  token.ThrowIfCancelled();
}

void PiggyCoinTargetView::Describe(Fields<PiggyCoinTargetView>& f) {
  f("_animation", &PiggyCoinTargetView::_animation);
  f("_particleTarget", &PiggyCoinTargetView::_particleTarget);
}

void PiggyCoinTargetView::PlayCoinTargetAnimation() {
  Owner().SetActive(true);
  _animation->Play();
}

void PiggyCardParticlesView::Describe(Fields<PiggyCardParticlesView>& f) {
  using T = PiggyCardParticlesView;
  f("_particleMoving", &T::_particleMoving);
  f("_ringStarsParticleSystem", &T::_ringStarsParticleSystem);
  f("_bigStarsParticleSystem", &T::_bigStarsParticleSystem);
  f("_coinStartAudioConfig", &T::_coinStartAudioConfig);
  f("_coinFinishAudioConfig", &T::_coinFinishAudioConfig);
}

void PiggyCardParticlesView::PlayStarsParticles() {
  _ringStarsParticleSystem->Play();
  _bigStarsParticleSystem->Play();
}

Task<> PiggyCardParticlesView::SpawnCoinParticlesToTarget(Engine::Link<Engine::Node> target) {
  _particleMoving->SetTarget(target);
  _coinStartAudioConfig->Play();
  // Uses the component's own Destroyed() and takes no token from the caller, so the caller can't
  // break off the flight by itself. The finish sound waits for this task.
  co_await _particleMoving->EmitGroup(Destroyed());
  _coinFinishAudioConfig->Play();
}

void PiggyLevelEndCardPositionsView::Describe(Fields<PiggyLevelEndCardPositionsView>& f) {
  f("_cardPositions", &PiggyLevelEndCardPositionsView::CardPositions);
}

}  // namespace Features::Playfield::Piggy::View

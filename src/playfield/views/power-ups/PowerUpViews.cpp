/*
 * Shows the cut card, the wild drop's sounds and the windmill's clips. The cut card and the
 * windmill work alike: a node is switched on, an animator is started and its chain awaited, and
 * the node is switched off again. The wild drop has no such state and only hands out delayed
 * sounds.
 */
#include "playfield/views/power-ups/PowerUpViews.h"

#include "engine/graphics/MaterialFile.h"
#include "engine/motion/Animator.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/LinkFields.h"
#include "playfield/views/DelayedSound.h"
#include "playfield/views/cards/CardParts.h"
#include "playfield/views/cards/CardView.h"
#include "playfield/views/cards/ExtraCardParticleView.h"
#include "presentation/graphics/CanvasSpriteRenderer.h"

namespace Features::Playfield::Views::PowerUps {

// ---- slice

void SlicedCardView::Describe(Fields<SlicedCardView>& f) {
  using T = SlicedCardView;
  f("_upperPictures", &T::_upperPictures);
  f("_lowerPictures", &T::_lowerPictures);
  f("_particleContainer", &T::_particleContainer);
  f("_slashLineContainer", &T::_slashLineContainer);
  f("_baseAnimator", &T::_baseAnimator);
  f("_baseCardUpperMaterial", &T::_baseCardUpperMaterial);
  f("_baseCardUpperMaterialInv", &T::_baseCardUpperMaterialInv);
  f("_baseCardLowerMaterial", &T::_baseCardLowerMaterial);
  f("_baseCardLowerMaterialInv", &T::_baseCardLowerMaterialInv);
}

// Fills both halves with the same pictures, slot by slot; the materials make the difference
// between them. With 5 slots and 3 front pictures, slots 3 and 4 are switched off; front pictures
// beyond the last slot are not copied.
void SlicedCardView::CopyFront(const CardView& card) {
  auto front = card.FrontPictures();
  for (auto* half : {&_upperPictures, &_lowerPictures}) {
    for (size_t i = 0; i < half->size(); ++i) {
      auto& copy = *(*half)[i];
      copy.Owner().SetActive(i < front.size());
      // A spare slot has no front picture to read, so it must be left before the lines below index
      // into front.
      if (i >= front.size()) continue;
      copy.SetMode(front[i]->Mode());
      copy.SetPicture(front[i]->Picture());
      copy.Owner().SetPosition(front[i]->Owner().Position());
    }
  }
}

// Particles and slash line are flipped by a negative x scale. The pictures change their material
// instead, since a negative scale would also turn the card's own signs round. Both branches set
// everything, so a view can be used again either way.
void SlicedCardView::MirrorCard(bool isMirrored) {
  for (auto& node : {_particleContainer, _slashLineContainer}) node->SetScale({isMirrored ? -1 : 1, 1, 1});
  for (auto& picture : _upperPictures)
    picture->SetMaterial(isMirrored ? _baseCardUpperMaterialInv : _baseCardUpperMaterial);
  for (auto& picture : _lowerPictures)
    picture->SetMaterial(isMirrored ? _baseCardLowerMaterialInv : _baseCardLowerMaterial);
}

// Nothing here copies or mirrors the card, so CopyFront and MirrorCard have to come first, or the
// cut shows what the last use left behind.
Task<> SlicedCardView::PlayCut(bool isRedCard, CancellationToken token) {
  Owner().SetActive(true);
  _baseAnimator->SetTrigger(isRedCard ? "Red" : "Black");
  co_await _baseAnimator->WaitForChain(token);
  Owner().SetActive(false);
}

// ---- wild drop

void WildDropView::Describe(Fields<WildDropView>& f) {
  f("_cardFlipIntroSound", &WildDropView::_cardFlipIntroSound);
  f("_wildDropBlopSound", &WildDropView::_wildDropBlopSound);
  f("_wildDropMidSound", &WildDropView::_wildDropMidSound);
  f("_wildDropParticlesView", &WildDropView::_wildDropParticlesView);
}

// Like the two below, this returns without a task: the caller can't wait for the sound, and the
// token is the only hold it keeps on it.
void WildDropView::PlayExtraEntranceCardInSound(float delay, CancellationToken token) {
  PlayAfter(_wildDropBlopSound, delay, std::move(token));
}
void WildDropView::PlayExtraEntranceCardGoesBackSound(float delay, CancellationToken token) {
  PlayAfter(_cardFlipIntroSound, delay, std::move(token));
}
void WildDropView::PlayWildDropMidSound(float delay, CancellationToken token) {
  PlayAfter(_wildDropMidSound, delay, std::move(token));
}

// ---- windmill

void WindmillAnimatedCardView::Describe(Fields<WindmillAnimatedCardView>& f) {
  using T = WindmillAnimatedCardView;
  f("_animator", &T::_animator);
  f("_moveDownParticleSystem", &T::_moveDownParticleSystem);
  f("_moveFromTrayParticleSystem", &T::_moveFromTrayParticleSystem);
  f("_rootZ", &T::_rootZ);
  f("_baseCardShinyView", &T::_baseCardShinyView);
}

Task<> WindmillAnimatedCardView::PlayWindmillAnimation(Engine::Link<Engine::ParticleSystem> particles,
                                                       std::string state, CancellationToken token) {
  // Both clips share _rootZ, so each play takes a number. If play 1 is still waiting when play 2
  // starts, its end finds 2 in _plays and leaves the root on for the newer clip.
  int play = ++_plays;
  _rootZ->SetActive(true);
  particles->Play();
  _animator->Play(state);
  // Applies the new state without letting time pass, so that the root, just switched on, doesn't
  // show an old pose and the wait below begins from this state.
  _animator->Advance(0);
  co_await _animator->WaitForChain(token);
  if (play == _plays) _rootZ->SetActive(false);
}

}  // namespace Features::Playfield::Views::PowerUps

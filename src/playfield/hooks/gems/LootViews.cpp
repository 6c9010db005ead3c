/*
 * Drives the looks of a gem, from its height on the card to its burst and the basket that counts
 * it. The basket view hands amounts to the meter and steps to the pile, and the two advance
 * independently. Show gives both a fresh start before anything is added. The Describe functions
 * tie field names to members, and the other methods use the linked parts without checking them.
 */
#include "playfield/hooks/gems/LootViews.h"

#include "base/Fields.h"
#include "base/FrameLoop.h"
#include "common/numbers/ScientificNotation.h"
#include "engine/scene/LinkFields.h"

namespace Features::Playfield::Views {

void LootCardView::Describe(Fields<LootCardView>& f) {
  f("_viewTransform", &LootCardView::_viewTransform);
  f("_animator", &LootCardView::_animator);
  f("_minYOffset", &LootCardView::_minYOffset);
  f("_maxYOffset", &LootCardView::_maxYOffset);
}

void LootCardView::Initialize(float offsetRatio) {
  // With the default range of -100 to 100, a ratio of 0.25 gives a height of -50. Ratios outside 0
  // to 1 are clamped to the ends.
  float y = std::lerp(_minYOffset, _maxYOffset, std::clamp(offsetRatio, 0.f, 1.f));
  _viewTransform->SetPosition({_viewTransform->Position().x, y, 0});
}

void CollectedGemEffectView::Describe(Fields<CollectedGemEffectView>& f) {
  f("_explosion", &CollectedGemEffectView::_explosion);
  f("_particleMoving", &CollectedGemEffectView::_particleMoving);
  f("_effectAudio", &CollectedGemEffectView::_effectAudio);
}

Task<> CollectedGemEffectView::PlayEffect(int particlesCount, Engine::Link<Engine::Node> target,
                                          CancellationToken token) {
  _explosion->Play();
  _effectAudio->Play();
  _particleMoving->SetTarget(target);
  // A card with 100 gems emits 40 pieces. The cap is only for show, as the caller adds the full
  // number to the basket.
  return _particleMoving->Emit(std::min(particlesCount, MaxGemPartsParticles), std::move(token));
}

Task<> CollectedGemEffectView::WaitUntilFinished(CancellationToken token) {
  // Both the pieces and the burst have to be over, because the caller destroys the effect right
  // after this.
  co_await _particleMoving->WaitUntilFinished(token);
  co_await WaitUntil([this] { return !_explosion->IsAlive(); }, token);
}

void GemsBasketTransactionMeter::Describe(Fields<GemsBasketTransactionMeter>& f) {
  f.Base<TransactionMeter>();
  f("_gemsCountText", &GemsBasketTransactionMeter::_gemsCountText);
  f("_particleTarget", &GemsBasketTransactionMeter::_particleTarget);
  f("_gemsIncrementAudio", &GemsBasketTransactionMeter::_gemsIncrementAudio);
}

void GemsBasketTransactionMeter::SetAmount(std::int64_t amount) {
  _gemsCountText->Set(Common::ScientificNotation::SetScientificNotationString(amount));
}

void GemsBasketPileAnimationView::Describe(Fields<GemsBasketPileAnimationView>& f) {
  f("_pileSprites", &GemsBasketPileAnimationView::_pileSprites);
  f("_gemsPileAnimator", &GemsBasketPileAnimationView::_gemsPileAnimator);
  f("_gemsBasketEffect", &GemsBasketPileAnimationView::_gemsBasketEffect);
  f("_mainPile", &GemsBasketPileAnimationView::_mainPile);
  f("_fadeOutPile", &GemsBasketPileAnimationView::_fadeOutPile);
}

void GemsBasketPileAnimationView::ResetPile() {
  // Index -1 stands for no pile, and ShowPile then switches the image off.
  _currentPileSpriteIndex = -1;
  ShowPile(*_mainPile, -1);
  ShowPile(*_fadeOutPile, -1);
}

void GemsBasketPileAnimationView::IncreasePile() {
  // With three sprites the index goes from -1 to 0, 1 and 2 and stays there.
  if (_currentPileSpriteIndex + 1 < int(_pileSprites.size())) {
    // The former pile has to be shown before the index is raised in the next line. On the first
    // step it is -1, so nothing fades out.
    ShowPile(*_fadeOutPile, _currentPileSpriteIndex);
    ShowPile(*_mainPile, ++_currentPileSpriteIndex);
    _gemsPileAnimator->SetTrigger("ShowGems");
  }
  _gemsBasketEffect->Play();
}

// A negative index never reaches the sprites. Any other must be below their number, which
// IncreasePile checks first.
void GemsBasketPileAnimationView::ShowPile(Engine::Image& pile, int index) const {
  pile.Owner().SetActive(index >= 0);
  if (index >= 0) pile.SetPicture(_pileSprites[size_t(index)]);
}

void GemsBasketView::Describe(Fields<GemsBasketView>& f) {
  f("_basketBottom", &GemsBasketView::_basketBottom);
  f("_bottomSprites", &GemsBasketView::_bottomSprites);
  f("_gemsBasketTransactionMeter", &GemsBasketView::_gemsBasketTransactionMeter);
  f("_gemsBasketPileAnimationView", &GemsBasketView::_gemsBasketPileAnimationView);
}

void GemsBasketView::Show(Common::GamePriceMode mode) {
  _gemsBasketTransactionMeter->SetInitial(0);
  _gemsBasketPileAnimationView->ResetPile();
  // A mode without a sprite of its own keeps the picture that is already set.
  if (auto bottom = _bottomSprites.find(mode); bottom != _bottomSprites.end())
    _basketBottom->SetPicture(bottom->second);
  Owner().SetActive(true);
}

}  // namespace Features::Playfield::Views

/*
 * Plays a gleam and a burst of sparks on the back of a surprise card, each by switching nodes on,
 * waiting a set time and switching them off. Both waits take the Destroyed token, because the
 * view's nodes are touched again afterwards.
 */
#include "playfield/views/obstacles/SurpriseCardView.h"

#include "engine/motion/Tween.h"
#include "presentation/graphics/Shine.h"

namespace Features::Playfield::Views {

void SurpriseCardView::Describe(Fields<SurpriseCardView>& f) {
  f("_lightObject", &SurpriseCardView::_lightObject);
  f("_shinyObject", &SurpriseCardView::_shinyObject);
  f("_particleEffect", &SurpriseCardView::_particleEffect);
  f("_particleDurationTime", &SurpriseCardView::_particleDurationTime);
  f("_shinyEffectDurationTime", &SurpriseCardView::_shinyEffectDurationTime);
}

void SurpriseCardView::OnDestroyed() {
  if (_particleEffect) _particleEffect->Destroy();  // it may lie elsewhere
}

Task<> SurpriseCardView::PlayAliveAnimation() {
  auto token = Destroyed();
  _lightObject->SetActive(false);
  _shinyObject->Owner().SetActive(true);
  // The gleam isn't awaited: _shinyEffectDurationTime alone decides when the light comes back.
  _shinyObject->PlayOnce(token).Forget();
  co_await Delay(_shinyEffectDurationTime, token);
  _shinyObject->Owner().SetActive(false);
  _lightObject->SetActive(true);
}

Task<> SurpriseCardView::ShowSurpriseEffect(Engine::Link<Engine::Node> parent) {
  _particleEffect->SetParent(*parent);
  _particleEffect->SetEuler(Engine::vec3(0));  // they fall downwards however the card lies
  _particleEffect->SetActive(true);
  co_await Delay(_particleDurationTime, Destroyed());
  _particleEffect->SetActive(false);
  // Brings the sparks home to this node's origin, so that the next call starts from the card
  // again.
  _particleEffect->SetParent(Owner(), Engine::Keep::LocalPlace);
  _particleEffect->SetPosition(Engine::vec3(0));
}

}  // namespace Features::Playfield::Views

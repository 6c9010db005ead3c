#include "playfield/views/cards/ExtraCardParticleView.h"

#include "base/FrameLoop.h"
#include "engine/particles/ParticleSystem.h"

namespace Features::Playfield::Views {

void ExtraCardParticleView::Describe(Fields<ExtraCardParticleView>& f) {
  f("_particle", &ExtraCardParticleView::_particle);
}

void ExtraCardParticleView::OnStarted() {
  if (!_isPlaying) Owner().SetActive(false);
}

Task<> ExtraCardParticleView::Play(Engine::Node& temporaryParent, Engine::vec3 localPosition, CancellationToken token) {
  auto& node = Owner();
  node.SetParent(temporaryParent, Engine::Keep::LocalPlace);
  node.SetPosition(localPosition);
  _isPlaying = true;
  node.SetActive(true);
  co_await Delay(_particle->Duration + _particle->LongestLifetime(), GetLinkedToken(token, Destroyed()));
  _isPlaying = false;
  Owner().SetActive(false);
}

}  // namespace Features::Playfield::Views

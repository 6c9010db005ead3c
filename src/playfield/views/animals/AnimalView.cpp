/*
 * Plays an animal's clips through an adapter and sends out the coins of a prize. A caller starts a
 * clip by its name and can then ask whether it is still the current one and whether it has ended.
 * For a prize the coins move below another node, wait and fly to their target; the token this
 * yields is of the kind that the transaction settings take as their flight. Since the coins may
 * then hang in another tree, the view destroys them itself.
 */
#include "playfield/views/animals/AnimalView.h"

#include "base/FrameLoop.h"
#include "engine/scene/LinkFields.h"
#include "engine/scene/Node.h"
#include "presentation/animation/AnimationAdapter.h"
#include "presentation/finance/MeterParticles.h"

namespace Features::Playfield::Views {

void AnimalView::Describe(Fields<AnimalView>& f) {
  f("_animationAdapter", &AnimalView::_animationAdapter);
  f("_meterParticles", &AnimalView::_meterParticles);
  f("_coinsAnchor", &AnimalView::_coinsAnchor);
  f("_coinsParticlesAppearingDelay", &AnimalView::_coinsParticlesAppearingDelay);
}

void AnimalView::OnDestroyed() {
  if (_meterParticles) _meterParticles->Owner().Destroy();  // they may have left this tree
}

void AnimalView::PlayAnimation(const std::string& clipName) { _animationAdapter->SetAnimation(clipName, false); }
bool AnimalView::IsCurrentClip(std::string_view clipName) const {
  return _animationAdapter->GetCurrentAnimationName() == clipName;
}
bool AnimalView::IsAnimationEnded() const {
  return !_animationAdapter->IsActiveAndEnabled() || _animationAdapter->IsComplete();
}

Task<CancellationToken> AnimalView::SpawnParticlesWithCancel(Engine::Link<Engine::Node> newParent,
                                                             Engine::Link<Engine::Node> particleTarget,
                                                             CancellationToken token) {
  auto& coins = _meterParticles->Owner();
  coins.SetParent(*newParent, Engine::Keep::LocalPlace);  // the animal may have shrunk away
  // Comes after the change of parent, which keeps the local place and so would shift the coins in
  // the world.
  coins.SetWorldPosition(_coinsAnchor->WorldPosition());
  co_await Delay(_coinsParticlesAppearingDelay, token);
  // The target is looked up after the delay, so it has to live at least that long.
  co_return _meterParticles->SpawnParticlesToTarget(*particleTarget);
}

Common::TransactionAnimationSettings AnimalView::GetTransactionAnimationSettings(CancellationToken flight) {
  return {.Wait = std::move(flight), .PlayAudio = true};
}

}  // namespace Features::Playfield::Views

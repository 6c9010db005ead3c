/*
 * Steers particle systems from outside: starting, stopping and looping an effect, fitting the
 * emitting shape to the node's size, and filling a system with sprites picked by name. For the
 * sprites the atlas has to be set first, since AddSprite looks names up in it and setting an atlas
 * empties the list.
 */
#include "presentation/graphics/ParticleHelpers.h"

#include "base/Log.h"

namespace Common {
using Engine::ParticleSystem;

void VFXController::Describe(Fields<VFXController>& f) {
  f("_isManualSetupEnabled", &VFXController::_isManualSetupEnabled);
  f("_particleSystems", &VFXController::_particleSystems).Hidden();
}

void VFXController::OnCreated() {
  if (_isManualSetupEnabled) return;
  auto all = Owner().AllBelow<ParticleSystem>();
  _particleSystems.assign(all.begin(), all.end());
}

// Acts on the system of this node alone, adding one if it is missing, whereas SetLoop goes through
// the whole list.
void VFXController::Play() { Owner().GetOrAdd<ParticleSystem>().Play(); }
void VFXController::Stop() { Owner().GetOrAdd<ParticleSystem>().Stop(); }
void VFXController::SetLoop(bool isOn) {
  for (auto& system : _particleSystems) {
    if (system) system->Loops = isOn;
  }
}

void ParticleShapeRectScaler::OnSizeChanged() {
  auto* system = Owner().Get<ParticleSystem>();
  if (!system) return;
  system->Shape = ParticleSystem::Form::Rectangle;
  system->ShapeSize = Owner().Size();
}

// ---- pictures of an atlas

void SpriteAtlasAdapterForParticleSystem::OnCreated() {
  // Shares are later taken from this rate, not from the current one, so repeated calls do not
  // shrink it further.
  _defaultRateOverTime = System().Rate;
  System().FrameCycles = 0;  // a particle keeps its picture
}

void SpriteAtlasAdapterForParticleSystem::SetSpriteAtlas(Ref<Engine::ImageData> atlas) {
  _atlas = std::move(atlas);
  System().Sprites.clear();
}

void SpriteAtlasAdapterForParticleSystem::AddSprite(const std::string& spriteName) {
  auto logger = GetLogger<SpriteAtlasAdapterForParticleSystem>();
  if (!_atlas) return logger->Error("Set SpriteAtlas before sprite");
  auto* found = _atlas->Find(spriteName);
  if (!found) {
    auto name = _atlas->Sprites.empty() ? "" : Engine::Sprites::KeyOf({_atlas, &_atlas->Sprites[0]});
    // The atlas name is what precedes the bracket in the key of its first sprite; an empty atlas
    // leaves it blank.
    return logger->Error("Sprite atlas " + name.substr(0, name.find('[')) + " does not contain sprite " + spriteName);
  }
  System().Sprites.emplace_back(_atlas, found);
  System().StartFrame = {0, 1};
}

void SpriteAtlasAdapterForParticleSystem::SetParticlesCountAsPercentOfTotal(int totalVariantsCount,
                                                                            int systemVariantsCount) {
  if (totalVariantsCount < 1) return;
  // With a default rate of 10, 2 variants out of 5 give a rate of 4.
  System().Rate = _defaultRateOverTime * float(systemVariantsCount) / float(totalVariantsCount);
}

}  // namespace Common

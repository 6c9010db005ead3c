#pragma once
#include "assets/pools/PoolStrategies.h"
#include "engine/graphics/SpriteRenderer.h"
#include "presentation/audio/AudioComponents.h"

namespace Features::Map::Views::LevelStone {

/// The clock on the first stone of a crop. When the crop before it is unlocked, it flies to the harvest's button.
class LevelStoneHarvestView : public Engine::Component, public Common::IPrefabPoolCallbacks {
 public:
  static void Describe(Fields<LevelStoneHarvestView>& f);

  Engine::Node& HarvestIconGO() const { return _harvestIcon->Owner(); }

  /// Springs up from nothing, with a fanfare.
  Task<> AnimateHarvestIconScale();
  /// Flies to this place of the world and fades on its way.
  Task<> MoveHarvestIconPosition(Engine::vec3 newPosition);

  void BeforeSpawn() override { Owner().SetActive(true); }
  void AfterReturnToPool() override;

 private:
  Task<> PlayMoveAudio();

  // Seconds.
  float _moveDuration = 1, _moveDelay = 0.5f, _fadeDuration = 0.1f, _fadeDelay = 0.9f, _scaleDuration = 0.75f,
        _moveAudioDelay = 0.5f;
  Engine::Link<Engine::SpriteRenderer> _harvestIcon;
  Engine::Link<Common::Audio> _cropUnlockFanfareAudio, _cropUnlockMoveAudio, _harvestClockDingAudio;
};

}  // namespace Features::Map::Views::LevelStone

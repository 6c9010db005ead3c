#pragma once
#include "assets/provider/IAssetProvider.h"
#include "framework/controllers/KeepsPayload.h"
#include "map/scene/canvas/MapCanvas.h"
#include "map/scene/field/MapFieldView.h"
#include "presentation/audio/AudioManager.h"

// The moves of the player's marker. Each controller ends with its move: Children().RunToDispose(_jump, place)

namespace Features::Map {

struct MarkerMoveNeeds {
  Ref<Views::MapCanvas> Canvas;
  Ref<Views::MapFieldView> Field;
  Ref<Common::IAssetProvider> Assets;
  Ref<Common::AudioManager> Audio;
};

/// The arc of a jump between two places of the map.
struct MarkerJump {
  MarkerJump(Engine::vec2 from, Engine::vec2 to);
  float Duration;  ///< seconds
  float Peak;      ///< the highest y
  float Rise;      ///< the share of the duration before the peak
};

/// Jumps to a level's place. A marker that is far away comes in from beside the screen.
class MapPlayerJumpIndicatorController : public Controller<Engine::vec2> {
 public:
  explicit MapPlayerJumpIndicatorController(MarkerMoveNeeds needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(Engine::vec2 levelPosition, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

 private:
  MarkerMoveNeeds _use;
};

/// Slides to a level's place after a pause.
class MapPlayerMoveIndicatorController : public Controller<Engine::vec2> {
 public:
  explicit MapPlayerMoveIndicatorController(MarkerMoveNeeds needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(Engine::vec2 levelPosition, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;

 private:
  Task<> PlayMoveSound(float delay, CancellationToken token);

  MarkerMoveNeeds _use;
  Engine::vec2 _levelPosition{0};
  Ref<const Common::AudioConfig> _sound;
};

/// Turns the marker into its form for the masters league's badge (true), or back.
class MapPlayerSwitchIndicatorController : public KeepsPayload<Controller<bool>> {
 public:
  explicit MapPlayerSwitchIndicatorController(Ref<Views::MapFieldView> field) : _field(std::move(field)) {}

 protected:
  Task<> Running(CancellationToken token) override;

 private:
  Ref<Views::MapFieldView> _field;
};

}  // namespace Features::Map

#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"
#include "playfield/boosters/presentation/BoosterViews.h"

namespace Features::Playfield {

/// The base of systems that show obstacles with content of their own. Their sounds and templates are loaded before the
/// level starts, and released with the system.
template <class System>
class WithObstacleContent : public System {
 public:
  using Needs = BoosterViewNeeds;

 protected:
  explicit WithObstacleContent(const Needs& needs) : Use(needs) {}
  WithObstacleContent(const Needs& needs, std::initializer_list<Common::Ecs::Trigger> triggers)
      : System(needs.PlayField, triggers), Use(needs) {}

  /// Returns the sound, so that a field can be initialized with it.
  LevelSound& AddSound(std::string config, std::string channel, Common::AudioFadeConfig fade = {}) {
    return *_sounds.emplace_back(
        std::make_shared<LevelSound>(Use.Assets, Use.Audio, std::move(config), std::move(channel), fade));
  }
  /// All but the sounds.
  virtual Task<> Load(CancellationToken) { return {}; }
  PlayFieldContext& World() const { return *Use.PlayField; }

  const Needs Use;

 private:
  Task<> OnInitialize(CancellationToken token) final {
    this->Resources().Attach(Use.Assets);
    for (auto& sound : _sounds) co_await sound->Load(token);
    co_await Load(token);
  }

  std::vector<Ref<LevelSound>> _sounds;
};

using ObstacleViewSystem = WithObstacleContent<EcsSystemController>;
using ReactiveObstacleViewSystem = WithObstacleContent<ReactiveEcsSystemController<PlayFieldEntity>>;

}  // namespace Features::Playfield

#pragma once
#include "assets/pools/PrefabsPool.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"
#include "playfield/presentation/audio/LevelSound.h"

namespace Features::Playfield {
namespace Views {
class PlayfieldCanvas;
class TournamentEnergyView;
}  // namespace Views

namespace Tournament {

/// The points of a played lucky card pop up where it has lain.
class ShowLuckyCardRewardViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<Views::PlayfieldCanvas> Canvas;
    Ref<Common::IAssetProvider> Assets;
    Ref<Common::PrefabsPool<Views::TournamentEnergyView>> Pool;
    Ref<Common::AudioManager> Audio;
  };
  explicit ShowLuckyCardRewardViewSystem(Needs needs);

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Load(CancellationToken token);
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
  Task<> ShowPoints(int points, glm::vec3 place, int depth);

  Needs _use;
  Ref<LevelSound> _sound;
  Ref<Common::PrefabsPool<Views::TournamentEnergyView>::PrefabPoolReference> _points;  // none: couldn't be loaded
};

}  // namespace Tournament
}  // namespace Features::Playfield

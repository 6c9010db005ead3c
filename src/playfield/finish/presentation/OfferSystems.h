#pragma once
#include "common/player/repositories/IRepository.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"
#include "playfield/presentation/audio/LevelSound.h"
#include "playfield/requests/IInterruptedMissionProvider.h"

namespace Features::Playfield {
namespace Views {
class PlayfieldCanvas;
}

namespace Views {
/// When the stack is empty the player may buy more cards or end the level. A player who would lose something with it is
/// asked first.
class ProposeFinishLevelViewSystem : public ReactiveEcsSystemController<PlayFieldEntity>,
                                     public IInitializeSystem,
                                     public ITearDownSystem {
 public:
  ProposeFinishLevelViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas,
                               Optional<IInterruptedMissionProvider> missions);
  void Initialize() override;
  void TearDown() override { _quit.Dispose(); }

 protected:
  void Execute(EntitySpan<PlayFieldEntity> entities) override;

 private:
  void OnLevelQuit();
  void RequestGameFinish();
  void ShowPlayableUIElements();

  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
  Ref<IInterruptedMissionProvider> _missions;
  PlayFieldGroup _undoSteps;
  Subscription _quit;
};
}  // namespace Views

namespace Plus5::Views {
/// The cards are bought, then they fall into the stack.
class PlayAudioOnUsePlus5System : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  PlayAudioOnUsePlus5System(Ref<PlayFieldContext> playField, Ref<Common::IAssetProvider> assets,
                            Ref<Common::AudioManager> audio);

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  bool Filter(PlayFieldEntity& entity) override;
  void Execute(EntitySpan<PlayFieldEntity> entities) override;

 private:
  Task<> PlaySounds();
  Ref<LevelSound> _bought, _added;
};
}  // namespace Plus5::Views

namespace Stars::Views {
class StarViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  StarViewSystem(Ref<PlayFieldContext> playField, Ref<Playfield::Views::PlayfieldCanvas> canvas);

 protected:
  bool Filter(PlayFieldEntity& entity) override { return entity.hasStarPointsVisual(); }
  void Execute(EntitySpan<PlayFieldEntity> entities) override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Playfield::Views::PlayfieldCanvas> _canvas;
};
}  // namespace Stars::Views

}  // namespace Features::Playfield

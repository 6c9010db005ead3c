#pragma once
#include "playfield/data/LevelProperty.h"
#include "playfield/presentation/audio/LevelSound.h"
#include "playfield/presentation/intro/UnfoldSystems.h"
#include "playfield/presentation/order/LayoutSystems.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/windows/OpensViews.h"

// The carrots that a level begins with: cards at the end of the stack, and carrots in the streak meter.

namespace Features::Playfield::Views {
class WinStreakCarrotVfxView;
class WinStreakStartLevelDirectorView;
}  // namespace Features::Playfield::Views

namespace Features::Playfield::WinStreak {

using Playfield::Views::PlayfieldCanvas;

inline constexpr auto kAudioChannelName = "WinStreakStartAnimationsChannel";

class ReactOnWinStreakFinalizeStackUnfoldStateSystem
    : public Unfold::Infrastructure::ReactOnFinalizeStackUnfoldStateSystemBase {
 public:
  ReactOnWinStreakFinalizeStackUnfoldStateSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);
};

namespace Views {

/// The intro's scene with the bunny. Whatever becomes of the scene, the cards and carrots are in their places after it.
class WinStreakStartAnimationsViewSystem : public Unfold::UnfoldStepSystem, public Common::OpensViews {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<PlayfieldCanvas> Canvas;
    Ref<Data::LevelPropertyBase> Deal;
    Ref<Common::IAssetProvider> Sounds;
    Ref<Common::AudioManager> Audio;
  };
  explicit WinStreakStartAnimationsViewSystem(Needs needs);

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Perform(CancellationToken token) override;
  Task<> LoadScene(CancellationToken token);
  Task<> PlayOn(Event<>& signal, std::string soundKey, CancellationToken token);
  Task<> PlayScene(CancellationToken token);
  /// The place counts in the world.
  glm::vec3 StackPlace(int carrotCard) const;
  void PlaceCarrotCards();
  void ShowMeterCarrots(int count);

  Needs _use;
  PlayFieldGroup _carrotCards, _commonCards;
  Engine::Link<Engine::Node> _bunny;
  Engine::Link<Playfield::Views::WinStreakStartLevelDirectorView> _director;
};

class ReactOnStreakCarrotViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  ReactOnStreakCarrotViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);

 private:
  bool Filter(PlayFieldEntity& entity) override { return entity.hasEnableStreakCarrotViews(); }
  void Execute(EntitySpan<PlayFieldEntity> entities) override;

  Ref<PlayfieldCanvas> _canvas;
};

/// Carrot cards go on from where the row of the common cards ends, so that all of them are seen.
class WinStreakLayoutViewSystem : public Playfield::Views::Infrastructure::StackLayoutViewSystemBase {
 public:
  WinStreakLayoutViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
      : StackLayoutViewSystemBase(playField), _playField(playField), _canvas(std::move(canvas)) {}

 private:
  void Execute(EntitySpan<PlayFieldEntity> changed) override;

  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
};

/// A carrot card bursts as it is drawn.
class ProcessPlayedCarrotStackCardViewSystem : public EcsSystemController,
                                               public IExecuteSystem,
                                               public Common::OpensViews {
 public:
  ProcessPlayedCarrotStackCardViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);
  void Execute() override;

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Load(CancellationToken token);
  Task<> Burst(glm::vec3 position, int sortingOrder);

  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
  PlayFieldGroup _drawn;
  Common::ViewTemplate<Playfield::Views::WinStreakCarrotVfxView> _burst;
};

}  // namespace Views
}  // namespace Features::Playfield::WinStreak

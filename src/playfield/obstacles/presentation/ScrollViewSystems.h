#pragma once
#include "playfield/obstacles/presentation/ObstacleViewSystem.h"
#include "playfield/presentation/intro/DealSystems.h"

// The board follows the window that the rules have chosen, sideways and on ladders alike.

namespace Features::Playfield {

namespace Scroll {
class InitScrollPlayfieldVisualSystem : public EcsSystemController, public IInitializeSystem {
 public:
  InitScrollPlayfieldVisualSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
      : _playField(std::move(playField)), _canvas(std::move(canvas)) {}
  void Initialize() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
};

/// Moves the board, and the background of a ladder with it. During the intro only the scrolling deal moves it.
class MoveScrollPlayfieldViewSystem : public ReactiveEcsSystemController<PlayFieldEntity>, public ITearDownSystem {
 public:
  MoveScrollPlayfieldViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);
  void TearDown() override { _move.Cancel(); }

 private:
  bool Filter(PlayFieldEntity&) override;
  void Execute(EntitySpan<PlayFieldEntity>) override;
  Task<> Move(CancellationToken token);
  /// Gives seconds; the way back takes half as long.
  float DurationOf(glm::vec2 from, glm::vec2 to);

  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
  CancellationSource _move;
};
}  // namespace Scroll

namespace Scrolling::View {
/// Puts the cards in their places while the board is still beside the screen, and waits for it to slide in.
class ScrollingDealPlayfieldCardViewSystem : public Unfold::SoundingStepSystem {
 public:
  explicit ScrollingDealPlayfieldCardViewSystem(BoosterViewNeeds needs);

 private:
  Task<> Perform(CancellationToken token) override;
  Task<> PlaySlideSound(CancellationToken token);

  PlayFieldGroup _visible;
};

/// The board never leaves a card behind that is still seen on it.
class ScrollingCorrectScrollEndPositionViewSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit ScrollingCorrectScrollEndPositionViewSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _leaving;
};

class ScrollingSetupViewPanelSystem : public EcsSystemController, public IInitializeSystem {
 public:
  ScrollingSetupViewPanelSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
      : _playField(std::move(playField)), _canvas(std::move(canvas)) {}
  void Initialize() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
};

/// The hints are seen while cards lie outside the window.
class ScrollingFadeViewSystem : public EcsSystemController, public IExecuteSystem {
 public:
  ScrollingFadeViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
  PlayFieldGroup _leaving, _outside;
};

class ScrollingFadeFinishOnCompletedSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  ScrollingFadeFinishOnCompletedSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);

 private:
  void Execute(EntitySpan<PlayFieldEntity>) override;

  Ref<PlayfieldCanvas> _canvas;
};
}  // namespace Scrolling::View

}  // namespace Features::Playfield

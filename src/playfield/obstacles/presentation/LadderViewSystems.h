#pragma once
#include "playfield/data/PlayfieldStates.h"
#include "playfield/obstacles/presentation/ObstacleViewSystem.h"
#include "playfield/views/obstacles/LadderViews.h"

// The ladder of a played card flies to the counter, as an entity with Ladder, and the counter bounces. After the last
// one of a page the counter leaves, the board climbs, and the counter comes back with the next page's number.

namespace Features::Playfield {

/// Lets other systems keep in step with the counter. They look once a frame.
namespace Extensions::PlayFieldLadderCounterExtensions {
using Data::Ladder::LadderCounterState;
// Ends when the counter rests, or else has reached the state, or has left it behind.
Task<> WaitStateStart(Ref<PlayFieldContext> playField, LadderCounterState state, CancellationToken token);
Task<> WaitStateEnd(Ref<PlayFieldContext> playField, LadderCounterState state, CancellationToken token);
Task<> WaitLadderCounterStateEnd(Ref<PlayFieldContext> playField, CancellationToken token);
// The same, once the counter has begun to move.
Task<> WaitStateStartBeforeStart(Ref<PlayFieldContext> playField, LadderCounterState state, CancellationToken token);
Task<> WaitStateEndBeforeStart(Ref<PlayFieldContext> playField, LadderCounterState state, CancellationToken token);
Task<> WaitLadderCounterStateEndBeforeStart(Ref<PlayFieldContext> playField, CancellationToken token);
}  // namespace Extensions::PlayFieldLadderCounterExtensions

namespace Ladder::View {

/// A card shows its ladder while it lies on a page that is still to be climbed from.
class LadderSetViewSystem : public ObstacleViewSystem, public IExecuteSystem {
 public:
  explicit LadderSetViewSystem(Needs needs);
  void Execute() override;

 private:
  Task<> Load(CancellationToken token) override;

  PlayFieldGroup _cards;
  Common::ViewTemplate<Views::Ladder::LadderView> _template;
};

/// An undo, and the end of the level, stop the flying ladders and the counter.
class ReactOnUndoLadderViewSystem : public ReactiveEcsSystemController<PlayFieldEntity>, public ITearDownSystem {
 public:
  ReactOnUndoLadderViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);
  void TearDown() override { StopMotions(); }

 private:
  void Execute(EntitySpan<PlayFieldEntity>) override { StopMotions(); }
  void StopMotions();

  Engine::Link<Views::Ladder::LadderUIView> _counter;
};

/// The counter, or the flag on the last page. They change while the counter is off the screen, or at an undo.
class SetActiveLadderViewSystem : public ReactiveEcsSystemController<PlayFieldEntity>, public IInitializeSystem {
 public:
  SetActiveLadderViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);
  void Initialize() override;

 private:
  bool Filter(PlayFieldEntity& entity) override;
  void Execute(EntitySpan<PlayFieldEntity>) override;

  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
};

/// A ladder counts until it has reached the counter.
class LadderCounterViewSystem : public ReactiveEcsSystemController<PlayFieldEntity>, public IInitializeSystem {
 public:
  LadderCounterViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);
  void Initialize() override;

 private:
  bool Filter(PlayFieldEntity& entity) override;
  void Execute(EntitySpan<PlayFieldEntity>) override;

  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
  PlayFieldGroup _flying, _leaving;
};

/// A climbed page counts as seen until the board has arrived on the next one.
class UpdateLadderPageViewSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit UpdateLadderPageViewSystem(Ref<PlayFieldContext> playField)
      : _playField(std::move(playField)), _pages(_playField->GetGroup(PlayFieldMatcher::LadderPage)) {}
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _pages;
};

/// The flight of a ladder. None flies on the last page.
class SetActiveCardLadderViewSystem : public ReactiveObstacleViewSystem {
 public:
  explicit SetActiveCardLadderViewSystem(Needs needs);

 private:
  using Link = Engine::Link<Views::Ladder::LadderView>;
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
  Task<> SendLadder(Link view, CancellationToken token);
  Task<> Fly(EntityRef<PlayFieldEntity> ladder, Link view, CancellationToken token);

  PlayFieldGroup _seenPages, _flying;
  LevelSound& _gain = AddSound("LadderGainAudioConfig", "LadderGainChannel");
  LevelSound& _win = AddSound("LadderWinAudioConfig", "LadderWinChannel");
};

/// The counter's motion when a ladder has arrived. A new one ends the one before.
class AnimateLadderCounterViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  AnimateLadderCounterViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);

 private:
  void Execute(EntitySpan<PlayFieldEntity>) override;
  Task<> Animate(bool isPageDone);
  Task<> Move(bool isPageDone, CancellationToken token);

  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
  PlayFieldGroup _restored, _climbedPages, _flying, _leaving;
  int _motions = 0;  // counts them: only the newest puts the counter to rest
};

/// The board waits for the ladders, and for the counter to leave.
class BlockScrollByLadderAnimationViewSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit BlockScrollByLadderAnimationViewSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _flying, _leaving;
};

}  // namespace Ladder::View
}  // namespace Features::Playfield

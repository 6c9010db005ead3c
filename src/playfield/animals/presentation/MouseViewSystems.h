#pragma once
#include "playfield/animals/presentation/AddOnSystems.h"
#include "playfield/presentation/intro/UnfoldSystems.h"
#include "playfield/views/animals/MouseViews.h"

// The rules hide a cheese and its mouse at once. The player sees the cheese fly to the mouse, which catches it and runs
// off; meanwhile the mouse's CardAnimationType keeps the player from moving.

namespace Features::Playfield {

namespace Unfold {
class DealCheeseCardViewSystem : public UnfoldStepSystem {
 public:
  DealCheeseCardViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
      : UnfoldStepSystem(std::move(playField), {PlayFieldUnfoldState::DealCheese}), _canvas(std::move(canvas)) {}

 private:
  Task<> Perform(CancellationToken token) override;
  Ref<PlayfieldCanvas> _canvas;
};
}  // namespace Unfold

namespace Mouse::View {

class MouseSetViewSystem : public SetViewSystem<Views::Mouse::MouseView> {
 public:
  explicit MouseSetViewSystem(BoosterViewNeeds needs);

 private:
  void SetView(PlayFieldEntity& card) override;
};

class CheeseSetViewSystem : public SetViewSystem<Views::Mouse::CheeseView> {
 public:
  explicit CheeseSetViewSystem(BoosterViewNeeds needs);

 private:
  void SetView(PlayFieldEntity& card) override;
};

/// Makes the switchers of cheeses and of mice.
struct CreateCheeseCardVisibilitySwitcherSystem : CreateSwitcherSystem {
  explicit CreateCheeseCardVisibilitySwitcherSystem(Ref<PlayFieldContext> playField);
};

struct SetSemiVisibleCheeseViewSystem : SemiVisibleAfterDealSystem {
  explicit SetSemiVisibleCheeseViewSystem(Ref<PlayFieldContext> playField)
      : SemiVisibleAfterDealSystem(std::move(playField), PlayFieldMatcher::Cheese) {}
};

struct SetVisibleCardUnderMouseViewSystem : SetVisibleCardUnderHunterViewSystem {
  explicit SetVisibleCardUnderMouseViewSystem(Ref<PlayFieldContext> playField)
      : SetVisibleCardUnderHunterViewSystem(std::move(playField), PlayFieldMatcher::Mouse) {}
};

/// An idle mouse waves.
class MouseTapSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit MouseTapSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  PlayFieldGroup _tapped;
};

/// A played cheese stays until the cards that covered it are gone from sight.
class PlayCheeseCardVisualSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit PlayCheeseCardVisualSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _played;
};

class MoveCheeseToMouseVisualSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  MoveCheeseToMouseVisualSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);

 private:
  bool Filter(PlayFieldEntity& cheese) override { return cheese.isHiddenCard() && !cheese.isVisibleCardView(); }
  void Execute(EntitySpan<PlayFieldEntity> cheeses) override;
  Task<> Catch(EntityRef<PlayFieldEntity> cheese);

  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
};

/// Plays the clip of a mouse's current state, and moves on to the next state when that has ended.
class MouseAnimationControlSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit MouseAnimationControlSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  void Idle(PlayFieldEntity& mouse);
  void Pass(PlayFieldEntity& mouse);
  void RunOut(PlayFieldEntity& mouse);
  bool HasCaughtCheese(const PlayFieldEntity& mouse) const;

  PlayFieldGroup _mice, _cheesesInSight;
};

class VisibilityCheeseCardViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit VisibilityCheeseCardViewSystem(Ref<PlayFieldContext> playField);

 private:
  void Execute(EntitySpan<PlayFieldEntity> cheeses) override;
};

class VisibilityMouseCardViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit VisibilityMouseCardViewSystem(Ref<PlayFieldContext> playField);

 private:
  void Execute(EntitySpan<PlayFieldEntity> mice) override;
  Task<> RunIn(EntityRef<PlayFieldEntity> mouse);
  Task<> ComeBack(EntityRef<PlayFieldEntity> mouse);
  Task<> MoveOut(EntityRef<PlayFieldEntity> mouse);
};

class ReactOnBombExplodeMouseViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit ReactOnBombExplodeMouseViewSystem(Ref<PlayFieldContext> playField);

 private:
  bool Filter(PlayFieldEntity&) override { return _playField->isBombFinish() && _playField->isRequestFinish(); }
  void Execute(EntitySpan<PlayFieldEntity>) override;
  Ref<PlayFieldContext> _playField;
};

}  // namespace Mouse::View
}  // namespace Features::Playfield

#pragma once
#include "base/Random.h"
#include "playfield/animals/presentation/AddOnSystems.h"
#include "playfield/views/animals/SquirrelViews.h"

// A played nut flies into its squirrel's basket. The rules hide the squirrel at once after the last one; the player
// sees it go when no nut flies any more.

namespace Features::Playfield {

namespace Cards::Block::View {
class UpdateLeftBlockCardsStepsVisualSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit UpdateLeftBlockCardsStepsVisualSystem(Ref<PlayFieldContext> playField);

 private:
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};
}  // namespace Cards::Block::View

namespace Undo::Actions::Views {
class UndoNutViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit UndoNutViewSystem(Ref<PlayFieldContext> playField);

 private:
  void Execute(EntitySpan<PlayFieldEntity> nuts) override;
  Ref<PlayFieldContext> _playField;
};
}  // namespace Undo::Actions::Views

namespace Squirrel::View {

class SquirrelSetViewSystem : public SetViewSystem<Views::Squirrel::SquirrelView> {
 public:
  explicit SquirrelSetViewSystem(BoosterViewNeeds needs);

 private:
  void SetView(PlayFieldEntity& card) override;
};

/// A nut without a squirrel is an ordinary card.
class NutSetViewSystem : public SetViewSystem<Views::Squirrel::NutView> {
 public:
  explicit NutSetViewSystem(BoosterViewNeeds needs);

 private:
  void SetView(PlayFieldEntity& card) override;
};

struct CreateSquirrelCardVisibilitySwitcherSystem : CreateSwitcherSystem {
  explicit CreateSquirrelCardVisibilitySwitcherSystem(Ref<PlayFieldContext> playField);
};

struct CreateNutCardVisibilitySwitcherSystem : CreateSwitcherSystem {
  explicit CreateNutCardVisibilitySwitcherSystem(Ref<PlayFieldContext> playField);
};

struct SetVisibleCardUnderSquirrelViewSystem : SetVisibleCardUnderHunterViewSystem {
  explicit SetVisibleCardUnderSquirrelViewSystem(Ref<PlayFieldContext> playField)
      : SetVisibleCardUnderHunterViewSystem(std::move(playField), PlayFieldMatcher::Squirrel) {}
};

/// Lets squirrels appear, with their sound.
class ShowSquirrelSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 protected:
  ShowSquirrelSystem(BoosterViewNeeds needs, Ref<IRandom> random, Common::Ecs::Trigger trigger)
      : ReactiveEcsSystemController(needs.PlayField, {trigger}), Use(std::move(needs)), _random(std::move(random)) {}
  Task<> Show(EntityRef<PlayFieldEntity> squirrel);
  const BoosterViewNeeds Use;

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> PlayAppearAudio();

  Ref<IRandom> _random;
  Ref<LevelSound> _appear;
};

/// Plays in the intro, when the squirrel's card is dealt.
class PlayUnfoldSquirrelAnimationSystem : public ShowSquirrelSystem {
 public:
  PlayUnfoldSquirrelAnimationSystem(BoosterViewNeeds needs, Ref<IRandom> random);

 private:
  bool Filter(PlayFieldEntity& squirrel) override {
    return squirrel.isRequireCardUnfoldAnimation() && squirrel.isVisibleCardView();
  }
  void Execute(EntitySpan<PlayFieldEntity> squirrels) override;
  Task<> ShowWhenDealt(EntityRef<PlayFieldEntity> squirrel);
};

class VisibilitySquirrelCardViewSystem : public ShowSquirrelSystem {
 public:
  VisibilitySquirrelCardViewSystem(BoosterViewNeeds needs, Ref<IRandom> random);

 private:
  bool Filter(PlayFieldEntity& squirrel) override { return !squirrel.isRequireCardUnfoldAnimation(); }
  void Execute(EntitySpan<PlayFieldEntity> squirrels) override;
  Task<> ComeBack(EntityRef<PlayFieldEntity> squirrel);
  Task<> Hide(EntityRef<PlayFieldEntity> squirrel);
};

class VisibilityNutCardViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit VisibilityNutCardViewSystem(Ref<PlayFieldContext> playField);

 private:
  void Execute(EntitySpan<PlayFieldEntity> nuts) override;
};

/// An idle squirrel cleans itself.
class SquirrelTapSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit SquirrelTapSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  PlayFieldGroup _tapped;
};

/// Squirrels look to the middle of the screen.
class SquirrelScrollLevelVisualSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit SquirrelScrollLevelVisualSystem(Ref<PlayFieldContext> playField);

 private:
  bool Filter(PlayFieldEntity&) override {
    return _playField->isScrollLevel() && _playField->hasScrollPlayfieldEndPosition();
  }
  void Execute(EntitySpan<PlayFieldEntity>) override;
  Ref<PlayFieldContext> _playField;
};

class NutToSquirrelVisualSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  NutToSquirrelVisualSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);

 private:
  bool Filter(PlayFieldEntity& nut) override;
  void Execute(EntitySpan<PlayFieldEntity> nuts) override;

  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
};

/// Nuts that follow each other closely share one sound; the last one has its own.
class NutToSquirrelAudioSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit NutToSquirrelAudioSystem(BoosterViewNeeds needs);

 private:
  Task<> OnInitialize(CancellationToken token) override;
  bool Filter(PlayFieldEntity& nut) override;
  void Execute(EntitySpan<PlayFieldEntity> nuts) override;
  Task<> Play(bool isLast);

  BoosterViewNeeds _use;
  Ref<LevelSound> _nut, _lastNut;
  bool _isNutSoundPending = false;
};

/// Plays the clip of a squirrel's current state, and moves on to the next state when that has ended.
class SquirrelAnimationControlSystem : public EcsSystemController, public IExecuteSystem {
 public:
  SquirrelAnimationControlSystem(Ref<PlayFieldContext> playField, Ref<IRandom> random);
  void Execute() override;

 private:
  bool HasAllNuts(const PlayFieldEntity& squirrel) const;
  bool IsAnyNutFlying() const;

  Ref<IRandom> _random;
  PlayFieldGroup _squirrels, _nuts;
};

}  // namespace Squirrel::View
}  // namespace Features::Playfield

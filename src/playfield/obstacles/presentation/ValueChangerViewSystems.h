#pragma once
#include "base/Random.h"
#include "playfield/obstacles/presentation/ObstacleViewSystem.h"
#include "playfield/views/obstacles/ValueChangerView.h"

namespace Features::Playfield::ValueChanger::Views {

class ValueChangerSetViewSystem : public ObstacleViewSystem, public IInitializeSystem, public IExecuteSystem {
 public:
  ValueChangerSetViewSystem(Needs needs, Ref<IRandom> random);
  void Initialize() override { Execute(); }
  void Execute() override;

 private:
  Task<> Load(CancellationToken token) override;

  Ref<IRandom> _random;
  PlayFieldGroup _unseen;
  Common::ViewTemplate<Playfield::Views::ValueChangerView> _template;
};

/// It fades out when the played card takes off.
class FadeOutValueChangerViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  FadeOutValueChangerViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);

 private:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
  Task<> FadeOut(EntityRef<PlayFieldEntity> card);

  Ref<PlayfieldCanvas> _canvas;
};

/// It fades in while an undo brings the card back.
class FadeInValueChangerViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit FadeInValueChangerViewSystem(Ref<PlayFieldContext> playField);

 private:
  bool Filter(PlayFieldEntity& card) override { return card.hasValueChangerView() && card.isApplyUndoAction(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
  Task<> FadeIn(EntityRef<PlayFieldEntity> card);
};

/// One sound for all faces that step.
class PlayAudioOnValueChangerSystem : public ReactiveObstacleViewSystem {
 public:
  explicit PlayAudioOnValueChangerSystem(Needs needs);

 private:
  void Execute(EntitySpan<PlayFieldEntity>) override;

  PlayFieldGroup _free;
  LevelSound& _sound = AddSound("ValueChangerAudioConfig", "ValueChangerChannel");
};

}  // namespace Features::Playfield::ValueChanger::Views

#pragma once
#include "base/Random.h"
#include "playfield/obstacles/presentation/ObstacleViewSystem.h"
#include "playfield/views/obstacles/ReflectionCardView.h"

namespace Features::Playfield::Reflection::View {

/// A mirror for each reflection card, and one for the tray.
class ReflectionCardViewInitializeSystem : public ObstacleViewSystem, public IInitializeSystem {
 public:
  explicit ReflectionCardViewInitializeSystem(Needs needs) : ObstacleViewSystem(needs) {}
  void Initialize() override;

 private:
  Task<> Load(CancellationToken token) override;

  Common::ViewTemplate<Views::Reflection::ReflectionCardView> _template;
};

/// A wild card can't be mirrored. When only reflection cards could be played on it, they become random cards.
class ReactOnWildAutoReflectionViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  ReactOnWildAutoReflectionViewSystem(Ref<PlayFieldContext> playField, Ref<IRandom> random);

 private:
  bool Filter(PlayFieldEntity& entity) override { return !entity.hasUndoMove(); }
  void Execute(EntitySpan<PlayFieldEntity>) override;

  Ref<PlayFieldContext> _playField;
  Ref<IRandom> _random;
  PlayFieldGroup _free, _freeReflections;
};

/// The open mirrors gleam as the tray's card changes.
class ReflectionCardShineReactionViewSystem : public ReactiveObstacleViewSystem {
 public:
  explicit ReflectionCardShineReactionViewSystem(Needs needs);

 private:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
  /// Dropped when a later one has shone meanwhile.
  Task<> Shine(float delay);

  PlayFieldGroup _open, _openReflections;
  LevelSound& _sound = AddSound("ReflectionCardTransformAudioConfig", "ReflectionCardTransformAudioChannel");
  int _requests = 0, _lastShone = 0;
  CancellationSource _shine;
};

class ReflectionCardAnimationViewSystem : public ReactiveObstacleViewSystem {
 public:
  explicit ReflectionCardAnimationViewSystem(Needs needs);

 private:
  bool Filter(PlayFieldEntity& card) override { return card.hasReflectionCardView(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

  LevelSound& _sound = AddSound("DisposeReflectionCardAudioConfig", "DisposeReflectionCardAudioChannel");
};

class TrayCardAnimationForReflectionViewSystem : public EcsSystemController, public IExecuteSystem {
 public:
  TrayCardAnimationForReflectionViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
      : _canvas(std::move(canvas)),
        _requests(playField->GetGroup(PlayFieldMatcher::ReflectionRequestForTrayCardAnimation)) {}
  void Execute() override;

 private:
  Ref<PlayfieldCanvas> _canvas;
  PlayFieldGroup _requests;
};

}  // namespace Features::Playfield::Reflection::View

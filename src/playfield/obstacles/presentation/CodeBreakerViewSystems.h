#pragma once
#include "base/Random.h"
#include "playfield/obstacles/presentation/ObstacleViewSystem.h"
#include "playfield/views/obstacles/CodeBreakerView.h"

// A code breaker has PresentVisuallyOnPlayfield as long as its lock is seen, which is longer than the rules have it.

namespace Features::Playfield::CodeBreaker::Visual {

/// The lock shows the values that are left, as if the excluded card had not been played yet.
void ShowLeftValues(const PlayFieldEntity& codeBreaker, CancellationToken token,
                    const PlayFieldEntity* cardToExclude = nullptr);

class CodeBreakerViewInitializeSystem : public ObstacleViewSystem, public IInitializeSystem, public IExecuteSystem {
 public:
  explicit CodeBreakerViewInitializeSystem(Needs needs);
  void Initialize() override { Execute(); }
  void Execute() override;

 private:
  Task<> Load(CancellationToken token) override;

  PlayFieldGroup _unseen;
  Common::ViewTemplate<Views::CodeBreaker::CodeBreakerView> _template;
};

/// The cards behind a lock that has gone are bright again.
class CodeBreakerSetVisibleCardViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit CodeBreakerSetVisibleCardViewSystem(Ref<PlayFieldContext> playField);

 private:
  void Execute(EntitySpan<PlayFieldEntity> codeBreakers) override;

  PlayFieldGroup _free;
};

/// The clouds come and go with their lock; the next lock takes over.
class CodeBreakerVisibleViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit CodeBreakerVisibleViewSystem(Ref<PlayFieldContext> playField);

 private:
  void Execute(EntitySpan<PlayFieldEntity> codeBreakers) override;

  Ref<PlayFieldContext> _playField;
};

/// A lock that is held itself is pale and has no clouds.
class CodeBreakerSemiVisibleViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit CodeBreakerSemiVisibleViewSystem(Ref<PlayFieldContext> playField);

 private:
  bool Filter(PlayFieldEntity& codeBreaker) override { return codeBreaker.isUnplayableCard(); }
  void Execute(EntitySpan<PlayFieldEntity> codeBreakers) override;
};

/// A lock has come into view.
class CodeBreakerOutOfViewportVisualSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit CodeBreakerOutOfViewportVisualSystem(Ref<PlayFieldContext> playField);

 private:
  bool Filter(PlayFieldEntity& codeBreaker) override {
    return !codeBreaker.isUnplayableCard() && !codeBreaker.isHiddenCard();
  }
  void Execute(EntitySpan<PlayFieldEntity> codeBreakers) override;
};

class CodeBreakerUndoVisualSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit CodeBreakerUndoVisualSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  PlayFieldGroup _restored;
};

/// A lock that a power-up has removed flies off with its clouds.
class HideCodeBreakerByAnimationSystem : public EcsSystemController, public IExecuteSystem {
 public:
  HideCodeBreakerByAnimationSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas, Ref<IRandom> random);
  void Execute() override;

 private:
  Task<> RemoveCodeBreakerFromPlayfield(EntityRef<PlayFieldEntity> codeBreaker);

  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
  Ref<IRandom> _random;
  PlayFieldGroup _removed, _free;
};

}  // namespace Features::Playfield::CodeBreaker::Visual

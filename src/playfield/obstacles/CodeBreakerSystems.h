#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// A code breaker closes one side of the board until a board card of each of its values has been played. A solved one
// has HiddenCard. Its questions stand in core/ObstacleRules.h.

namespace Features::Playfield {
namespace Data {
struct LevelPropertyBase;
}

namespace CodeBreaker {

class InitializeCodeBreakerSystem : public EcsSystemController, public IInitializeSystem {
 public:
  InitializeCodeBreakerSystem(Ref<PlayFieldContext> playField, Ref<Data::LevelPropertyBase> deal)
      : _playField(std::move(playField)), _deal(std::move(deal)) {}
  void Initialize() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Data::LevelPropertyBase> _deal;
};

/// A played card breaks one value at most: the first that fits, in the first code breaker of the deal that is free.
class CodeBreakerProcessPlayingCardSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit CodeBreakerProcessPlayingCardSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  PlayFieldGroup _codeBreakers;  // none ever leaves, so they keep the order of the deal
};

/// A code breaker counts for the borders of a scrolling board.
class CalculateCodeBreakerCornersSystem : public ReactiveEcsSystemController<PlayFieldEntity>,
                                          public IInitializeSystem {
 public:
  static constexpr float CodeBreakerSizeX = 160, CodeBreakerDigitSizeY = 119;

  explicit CalculateCodeBreakerCornersSystem(Ref<PlayFieldContext> playField);
  void Initialize() override;

 protected:
  bool Filter(PlayFieldEntity& codeBreaker) override { return codeBreaker.hasCardPosition(); }
  void Execute(EntitySpan<PlayFieldEntity> codeBreakers) override;

 private:
  static void UpdateCorners(PlayFieldEntity& codeBreaker);

  PlayFieldGroup _unsolved;
};

/// Marks what lies on the closed side of an unsolved code breaker. On a ladder only the page in view counts.
class LockBehindCodeBreakersSystem : public EcsSystemController, public IInitializeSystem, public IExecuteSystem {
 public:
  void Initialize() override { Execute(); }
  void Execute() override;

 protected:
  LockBehindCodeBreakersSystem(Ref<PlayFieldContext> playField, const Common::Ecs::Matcher& lockable);

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _lockable, _unsolved;
};

class UnplayableCodeBreakerCardSystem : public LockBehindCodeBreakersSystem {
 public:
  explicit UnplayableCodeBreakerCardSystem(Ref<PlayFieldContext> playField);
};

class UnplayableCodeBreakerSystem : public LockBehindCodeBreakersSystem {
 public:
  explicit UnplayableCodeBreakerSystem(Ref<PlayFieldContext> playField);
};

/// Ends the level when no free card is left to break a value with.
class CodeBreakerUnsolvableFinishSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit CodeBreakerUnsolvableFinishSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  /// A large board has yet to move on, and may bring free cards into view then.
  bool IsWindowHeldBack() const;

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _freeCards, _codeBreakers, _windmills, _holdingWindow;
};

}  // namespace CodeBreaker
}  // namespace Features::Playfield

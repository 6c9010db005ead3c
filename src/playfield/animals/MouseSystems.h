#pragma once
#include "playfield/animals/Hunters.h"

// A cheese leaves by itself once it lies free, and its mouse follows (BlockedCardSystems.h).

namespace Features::Playfield::Mouse {

/// Pairs mice and cheeses, the nearest first.
class MouseInitializeSystem : public EcsSystemController, public IInitializeSystem {
 public:
  explicit MouseInitializeSystem(Ref<PlayFieldContext> playField);
  void Initialize() override;

 private:
  PlayFieldGroup _unpairedMice, _unpairedCheeses;
};

class RequestAutoplayForCheeseCardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit RequestAutoplayForCheeseCardSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _free;
};

/// A cheese is hidden, not played: the tray stays as it is.
class PlayCheeseCardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit PlayCheeseCardSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _requested;
};

class CheckPlayabilityCardsUnderMouseSystem : public CheckPlayabilityCardsUnderHunterSystem {
 public:
  explicit CheckPlayabilityCardsUnderMouseSystem(Ref<PlayFieldContext> playField)
      : CheckPlayabilityCardsUnderHunterSystem(std::move(playField), PlayFieldMatcher::Mouse) {}
};

/// For simulated games, which have no view to take a mouse off the board.
class CleanUpUnplayableCardByMouseSystem : public EcsSystemController,
                                           public IInitializeSystem,
                                           public ITearDownSystem {
 public:
  explicit CleanUpUnplayableCardByMouseSystem(Ref<PlayFieldContext> playField);
  void Initialize() override;
  void TearDown() override { _appeared.Dispose(); }

 private:
  PlayFieldGroup _present;
  Subscription _appeared;
};

}  // namespace Features::Playfield::Mouse

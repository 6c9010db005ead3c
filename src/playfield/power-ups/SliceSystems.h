#pragma once
#include "base/Random.h"
#include "playfield/power-ups/PlayAway.h"

// The slice takes up to three cards off the board during the intro. No undo brings them back.

namespace Features::Playfield::PowerUps::SliceCards {

/// Prefers cards that could be played and lie on deep piles. Covered cards are taken only when no open one is left.
class PowerUpSelectSliceCardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  static constexpr int DefaultNumberOfCardRemoves = 3;
  PowerUpSelectSliceCardSystem(Ref<PlayFieldContext> playField, Ref<IRandom> random);
  void Execute() override;
  static int GetCardsPriority(const PlayFieldEntity& card);

 private:
  void RemoveCardsFromPlayfield();
  /// The highest first.
  std::vector<PlayFieldEntity*> CreateNotShowCardsQueue() const;

  Ref<PlayFieldContext> _playField;
  Ref<IRandom> _random;
  PlayFieldGroup _playfieldCardsForRemove, _noPlayablePlayfieldCards, _slicedCardsGroup;
};

class RequestAutoplayForSlicedCardsSystem : public RequestAutoplayForMarkedCardsSystem {
 public:
  explicit RequestAutoplayForSlicedCardsSystem(Ref<PlayFieldContext> playField)
      : RequestAutoplayForMarkedCardsSystem(playField, PlayFieldMatcher::SlicedCardByPowerUp) {}
};

class PowerUpPlaySlicedCardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit PowerUpPlaySlicedCardSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _requested;
};

}  // namespace Features::Playfield::PowerUps::SliceCards

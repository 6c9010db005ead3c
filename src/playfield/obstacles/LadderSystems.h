#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// A tall board is climbed page by page. The lowest card of each pile carries a ladder; when those in view have all
// left, the window goes up to the next page with cards.

namespace Features::Playfield::Ladder {

class LadderInitializeSystem : public EcsSystemController, public IInitializeSystem {
 public:
  explicit LadderInitializeSystem(Ref<PlayFieldContext> playField);
  void Initialize() override;

 private:
  PlayFieldGroup _lowest;
};

/// Marks the ladder cards in view. There is nothing to climb from the last page, so its cards stay unmarked.
class ActiveLadderSystem : public EcsSystemController, public IInitializeSystem, public IExecuteSystem {
 public:
  explicit ActiveLadderSystem(Ref<PlayFieldContext> playField);
  void Initialize() override;
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _ladderCards;
};

class LadderRequestScrollMoveSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit LadderRequestScrollMoveSystem(Ref<PlayFieldContext> playField);
  void Execute() override { _playField->isScrollMoveRequest(_active.IsEmpty()); }

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _active;
};

class LadderRequestScrollMoveOnUndoSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit LadderRequestScrollMoveOnUndoSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _restored;
};

/// Goes to the page of the lowest card that is left.
class LadderProcessScrollMoveSystem : public EcsSystemController, public IInitializeSystem, public IExecuteSystem {
 public:
  explicit LadderProcessScrollMoveSystem(Ref<PlayFieldContext> playField) : _playField(std::move(playField)) {}
  void Initialize() override { UpdateTarget(); }
  void Execute() override;

 private:
  void UpdateTarget();

  Ref<PlayFieldContext> _playField;
};

/// Cards on other pages can't be played, and start hidden.
class LadderSetUnplayableCardsSystem : public EcsSystemController, public IInitializeSystem, public IExecuteSystem {
 public:
  explicit LadderSetUnplayableCardsSystem(Ref<PlayFieldContext> playField);
  void Initialize() override { Check(true); }
  void Execute() override { Check(false); }

 private:
  void Check(bool hidesViews);

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _lying;
};

/// Counts from the page in view up to the first one without a ladder card.
class LadderPageLeftSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit LadderPageLeftSystem(Ref<PlayFieldContext> playField);

 protected:
  void Execute(EntitySpan<PlayFieldEntity>) override;

 private:
  bool HasLadderCardAround(float y) const;

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _unplayed;
};

class UpdateLadderCounterSystem : public EcsSystemController, public IInitializeSystem, public IExecuteSystem {
 public:
  explicit UpdateLadderCounterSystem(Ref<PlayFieldContext> playField);
  void Initialize() override { _playField->ReplaceLeftLaddersOnCurrentPage(_active.Count()); }
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _active;
};

/// An entity for each page, once the pages have been counted.
class AddLadderPagesSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit AddLadderPagesSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _pages;
};

/// A climbed page is Collected; an undo takes that back.
class UpdateLadderPagesSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit UpdateLadderPagesSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& count) override { return count.hasLeftPagesOnLadderScroll(); }
  void Execute(EntitySpan<PlayFieldEntity> counts) override;

 private:
  PlayFieldGroup _ahead, _climbed;
};

}  // namespace Features::Playfield::Ladder

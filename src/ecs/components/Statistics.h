#pragma once
#include "ecs/components/Forward.h"

// What the report at the end of a level counts. A counter that is absent stands at 0; undo never lowers one.

namespace Ecs::Components::Playfield::Events {

struct FreeWildsSpentComponent {
  int Value = 0;
};
struct FreeWildsUsedAfterOutOfMovesComponent {
  int Value = 0;
};
struct HighestUnplayableCardsInRow {
  int Value = 0;
};
struct MouseRewardReceivedComponent {
  int Value = 0;  // credits
};
struct MouseWinCheeseCountComponent {
  int Value = 0;
};
/// Tells of a stack card whether it could be played on when it was drawn.
struct OpenedStackCardStatusComponent {
  PlayfieldData::Events::OpenedStackCardStatus Value{};
};
struct PercentageOfPlayableCardsInStackComponent {
  int Value = 0;
};
struct PlayfieldCardsAfterOutOfMovesTriggeredCount {
  int Value = 0;
};
struct Plus5CreditsSpentComponent {
  int Value = 0;
};
struct Plus5FreeSpentComponent {
  int Value = 0;
};
struct StreaksPlus1CountComponent {
  int Value = 0;
};
struct StreaksWildsCountComponent {
  int Value = 0;
};
struct UndoCreditsSpentComponent {
  int Value = 0;
};
struct UndoFreeSpentComponent {
  int Value = 0;
};
struct UndoFreeWildSpentComponent {
  int Value = 0;
};
struct UndoFreeWildsUsedAfterOutOfMovesComponent {
  int Value = 0;
};
struct UndoWildCreditsSpentComponent {
  int Value = 0;
};
struct UndoWildsUsedAfterOutOfMovesComponent {
  int Value = 0;
};
struct UndoWildUsedCountComponent {
  int Value = 0;
};
struct WildsCreditsSpentComponent {
  int Value = 0;
};
struct WildsToInventoryCountComponent {
  int Value = 0;
};
struct WildsUsedAfterOutOfMovesComponent {
  int Value = 0;
};

}  // namespace Ecs::Components::Playfield::Events

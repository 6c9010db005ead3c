/*
 * Names the states that a level's intro, its cards, its animals and its ladder can be in, and
 * holds the extent of the board. There is no logic here. The enumerations are based on int and
 * give no explicit values, so the place in a list is the number: an entry added in the middle
 * shifts all that follow it.
 */
#pragma once
#include <glm/vec2.hpp>

// What the playfield's entities remember of where a level, a card or an animal stands.

namespace Features::Playfield::Data {

/// The steps of a level's intro.
enum class PlayFieldUnfoldState : int {
  // This is 0, so a value-initialized state already stands at the first step; no entry means that
  // the intro has not begun.
  FadeIn,
  DealPlayfield,
  DealStack,
  DealRope,
  DealScrolling,
  TurnOverPlayField,
  FrogJumpIn,
  DealCheese,
  DealPlus5,
  FinalizeStackUnfold,
  SliceCard,
  Windmill,
  WildDrop,
  RemoveObstacle,
  FirstStackCardToTray,
  ShowLootCard,
  WinStreak,
  WinStreakFinalizeStackUnfold,
};
enum class PlayfieldExplosionType : int { Default, Suicide };

namespace Cards {
enum class UnfoldCardType : int { Default, Scrolling, Ropes };
enum class CardAnimationType : int {
  None,
  ShowFront,
  ShowBack,
  PlayfieldToTray,
  StackToTray,
  Undo,
  UndoToStack,
  Shaking,
  RopeShaking,
  ObstacleHiding,
  Hiding,
  UseMeCornerWildCard,
  ShowCornerWildCard,
  ToTrayCornerWildCard,
  PlayfieldToStack,
  RopesPlayfieldToTray,
  AddNCard,
  StreakToStack,
  WildCardToTrayToCorner,
  DealToPlayfield,
  Flyout,
  DealWindmillCard,
  PlayingWindmillPlayedCards,
  RemovingCodeBreaker,
  SliceCard,
  ShowAnimal,
};
// Ordered from hidden to fully seen, so a greater number means more visible.
enum class VisibilityType : int { VISIBILITY_INVISIBLE, VISIBILITY_SEMI_VISIBLE, VISIBILITY_VISIBLE };
enum class AttentionFlagType : int {
  ATTENTION_FLAG_NONE,
  ATTENTION_FLAG_CLOSE_COLLISION,
  ATTENTION_FLAG_CLOSE_BUT_NO_COLLISION,
  ATTENTION_FLAG_EXACT_OVERLAP,
};
enum class CardBoosterType : int { NONE, REMOVE_CARD, WILD_DROP };
}  // namespace Cards

namespace Frog {
enum class FrogState : int { None, Idle, ReadyToJump, Removed };
// Zero is Idle here, while FrogState has None at 0. Each of the three jumps is directly followed
// by its undo: JumpIn is 2 and UndoJumpIn 3, RegularJump 4 and 5, JumpOut 6 and 7.
enum class FrogAnimationType : int {
  Idle,
  Anticipation,
  JumpIn,
  UndoJumpIn,
  RegularJump,
  UndoRegularJump,
  JumpOut,
  UndoJumpOut,
  EasterEggs,
};
}  // namespace Frog

namespace Mouse {
// The idle animations lie together as 1 to 9, followed by the movements as 10 to 13 and the undo
// as 14.
enum class MouseAnimationState : int {
  MOUSE_NONE,
  MOUSE_LOOKING_TO_SIDES_IDLE,
  MOUSE_SATISFIED_IDLE,
  MOUSE_WASHING_IDLE,
  MOUSE_SNIFFING_IDLE,
  MOUSE_TURNING_AROUND_IDLE,
  MOUSE_SAY_HI_IDLE,
  MOUSE_CALM_IDLE,
  MOUSE_HAPPY_CALM_IDLE,
  MOUSE_SNIFFING_THE_CART_IDLE,
  MOUSE_EXCITED_AND_JUMPING,
  MOUSE_RUNNING_CYCLE_IN,
  MOUSE_RUNNING_CYCLE_OUT,
  MOUSE_JUMP_ON_RUN,
  MOUSE_UNDO,
};
}  // namespace Mouse

namespace SamsTreat {
enum class BonesRewardPosition : int { Bottom, Middle, Top };
}

namespace Squirrel {
// Zero is Default, a state of its own, whereas SquirrelAnimationState keeps 0 for no animation.
enum class NutState : int {
  Default,
  MovingToSquirrel,
  MovingToBasket,
  WaitingJumpFromBasket,
  JumpFromBasket,
  Hidden,
};
enum class SquirrelAnimationState : int {
  SQUIRREL_ANIMATION_NONE,
  SQUIRREL_ANIMATION_JUMP,
  SQUIRREL_ANIMATION_LOOKING,
  SQUIRREL_ANIMATION_CLEANING,
  SQUIRREL_ANIMATION_IDLE,
  SQUIRREL_ANIMATION_PEEK,
  SQUIRREL_ANIMATION_SNIFF,
  SQUIRREL_ANIMATION_DISAPPEAR,
};
}  // namespace Squirrel

namespace Ladder {
enum class LadderState : int {
  PresentVisuallyOnPlayField,
  ActivateStart,
  ActivateScaleUp,
  ActivateScaleDown,
  ActivateMove,
};
// There is no neutral entry: a zero value means ScaleUp.
enum class LadderCounterState : int { ScaleUp, ScaleDown, MoveOut, MoveIn };
}  // namespace Ladder

namespace Events {
/// Whether a drawn stack card could be played on.
enum class OpenedStackCardStatus : int { Unplayable, Playable, SpecificPlayable };
}  // namespace Events

namespace Scroll {
/// How far the board reaches, in board units.
struct BorderPlayfieldData {
  // A fresh value covers just the origin, with width and height 0.
  float MinPosX = 0, MaxPosX = 0, MinPosY = 0, MaxPosY = 0;
  glm::vec2 EndBorderPosition{0};
};
}  // namespace Scroll

}  // namespace Features::Playfield::Data

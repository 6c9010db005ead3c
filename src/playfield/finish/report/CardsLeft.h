#pragma once
#include "ecs/PlayField.h"

// The cards that the events count as left. An extra stack card that an undo has put away is none of them.

namespace Features::Playfield::Events {

inline constexpr auto kBoardCardsLeft =
    PlayFieldMatcher::AllOf(PlayFieldMatcher::PlayfieldCard).NoneOf(PlayFieldMatcher::PlayedCard);
inline constexpr auto kStackCardsLeft = PlayFieldMatcher::AllOf(PlayFieldMatcher::StackCard)
                                            .NoneOf(PlayFieldMatcher::PlayedCard, PlayFieldMatcher::HiddenCard);

}  // namespace Features::Playfield::Events

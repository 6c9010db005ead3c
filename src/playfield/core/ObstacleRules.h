#pragma once

class PlayFieldContext;
class PlayFieldEntity;

namespace Features::Playfield {

namespace Data::Cards {
struct CardValue;
}

namespace Extensions {

/// Whatever the value leaves open fits. Of a big card, either value.
bool CardValueEquals(const PlayFieldEntity& card, const Data::Cards::CardValue& value);
/// The card has one of the code's values, broken or not.
bool CardWillTriggerUnlocking(const PlayFieldEntity& codeBreaker, const PlayFieldEntity& card);
/// The card, or another code breaker, lies on the side of the board that this one closes.
bool IsCoveredByCodeBreaker(const PlayFieldEntity& covered, const PlayFieldEntity& codeBreaker);

/// The board has not yet come to where it is going.
bool IsScrollNeedsToMove(PlayFieldContext& playField);

}  // namespace Extensions
}  // namespace Features::Playfield

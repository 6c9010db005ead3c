#pragma once
#include <glm/vec2.hpp>
#include <vector>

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
/// What is still to be broken; as if the excluded card had not been played yet.
std::vector<const Data::Cards::CardValue*> GetLeftCardValues(const PlayFieldEntity& codeBreaker,
                                                             const PlayFieldEntity* cardToExclude = nullptr);
/// The place lies on the side of the board that the code breaker closes.
bool IsBehindCodeBreaker(glm::vec2 place, const PlayFieldEntity& codeBreaker);
/// The card, or another code breaker, lies there.
bool IsCoveredByCodeBreaker(const PlayFieldEntity& covered, const PlayFieldEntity& codeBreaker);
template <class Group>
bool IsCardCoveredByCodeBreakerFromGroup(const PlayFieldEntity& card, const Group& codeBreakers) {
  for (auto& codeBreaker : codeBreakers) {
    if (IsCoveredByCodeBreaker(card, codeBreaker)) return true;
  }
  return false;
}

/// The board has not yet come to where it is going.
bool IsScrollNeedsToMove(PlayFieldContext& playField);
/// The board scrolls sideways and has not reached its end.
bool IsScrollingActive(PlayFieldContext& playField);

}  // namespace Extensions
}  // namespace Features::Playfield

#pragma once
#include <glm/vec3.hpp>

class PlayFieldContext;
class PlayFieldEntity;
namespace Engine {
class Node;
}

// The stack's cards lie in a row that begins at its node and goes to the left. Those that don't fit lie on each other
// at its end.

namespace Features::Playfield::Extensions {

/// The position counts in the node's own space.
glm::vec3 GetCardPositionInStack(int cardOrder, const Engine::Node& stack, float offset, float maxWidthX);

// These positions count in the world.
/// Depends on how far the card lies behind the one that was drawn last.
glm::vec3 GetStackCardPositionRelativeToStack(const PlayFieldEntity& card, PlayFieldContext& playField,
                                              const Engine::Node& stack);
/// The carrot cards of the win streak lie behind the common ones, and move up when there are few of these.
glm::vec3 GetCarrotCardPositionInStack(int cardOrder, int commonCardsCount, int maxVisibleCardsCount,
                                       const Engine::Node& stack, float maxWidthX);

}  // namespace Features::Playfield::Extensions

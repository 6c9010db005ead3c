/*
 * Computes where stack cards lie by going left from the stack's node in world space; only
 * GetCardPositionInStack converts the result to the node's own space.
 */
#include "playfield/core/StackPlaces.h"

#include "ecs/PlayField.h"
#include "ecs/components/Cards.h"
#include "engine/scene/Node.h"
#include "playfield/data/PlayfieldConstants.h"

namespace Features::Playfield::Extensions {

constexpr float kOffset = Data::Constants::PlayfieldConstants::StackOffset;

static glm::vec3 LeftOf(const Engine::Node& stack, float distance) {
  return stack.WorldPosition() - glm::vec3(distance, 0, 0);
}

glm::vec3 GetCardPositionInStack(int cardOrder, const Engine::Node& stack, float offset, float maxWidthX) {
  // With an offset of 10 and a width of 50, card 3 lies 30 to the left and card 8 lies at 50.
  return stack.ToLocal(LeftOf(stack, std::min(float(cardOrder) * offset, maxWidthX)));
}
glm::vec3 GetStackCardPositionRelativeToStack(const PlayFieldEntity& card, PlayFieldContext& playField,
                                              const Engine::Node& stack) {
  int behind = card.stackCard().Order - playField.trayCardEntity()->playedCard().StackCardIndex;
  return LeftOf(stack, std::min(float(behind) * kOffset, playField.maxStackWidth().Value));
}
glm::vec3 GetCarrotCardPositionInStack(int cardOrder, int commonCardsCount, int maxVisibleCardsCount,
                                       const Engine::Node& stack, float maxWidthX) {
  // With 10 visible places and 4 common cards the shift is 6, so order 8 becomes place 2, three
  // steps beyond maxWidthX.
  int place = cardOrder - std::max(maxVisibleCardsCount - commonCardsCount, 0);
  return LeftOf(stack, float(place + 1) * kOffset + maxWidthX);
}

}  // namespace Features::Playfield::Extensions

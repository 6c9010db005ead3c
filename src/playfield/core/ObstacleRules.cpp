#include "playfield/core/ObstacleRules.h"

#include "ecs/PlayField.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"
#include "ecs/components/Obstacles.h"
#include "playfield/data/SpecialCards.h"

namespace Features::Playfield::Extensions {

using Data::Cards::CardFaceType;
using Data::Cards::CardSuitColorType;
using Data::Cards::CardSuitType;
using Data::Cards::CardValue;
using Data::CodeBreaker::DirectionType;

static bool HasFace(const PlayFieldEntity& card, CardFaceType face) {
  return (card.hasClassicCard() && card.classicCard().CardFace == face) ||
         (card.hasBigCard() && (card.bigCard().CardFace == face || card.bigCard().CardFace2 == face));
}
static bool HasSuit(const PlayFieldEntity& card, CardSuitType suit) {
  return (card.hasClassicCard() && card.classicCard().CardSuit == suit) ||
         (card.hasBigCard() && (card.bigCard().CardSuit == suit || card.bigCard().CardSuit2 == suit));
}

bool CardValueEquals(const PlayFieldEntity& card, const CardValue& value) {
  bool isColor = value.CardColor == CardSuitColorType::NONE ||
                 (card.hasCardSuitColor() && card.cardSuitColor().Value == value.CardColor);
  return isColor && (value.CardFace == CardFaceType::NONE || HasFace(card, value.CardFace)) &&
         (value.CardSuit == CardSuitType::NONE || HasSuit(card, value.CardSuit));
}

bool CardWillTriggerUnlocking(const PlayFieldEntity& codeBreaker, const PlayFieldEntity& card) {
  return std::ranges::any_of(*codeBreaker.codeBreakerValues().Value,
                             [&](auto& value) { return CardValueEquals(card, value); });
}

std::vector<const CardValue*> GetLeftCardValues(const PlayFieldEntity& codeBreaker,
                                                const PlayFieldEntity* cardToExclude) {
  auto& brokenBy = codeBreaker.codeBreakerElementBreakingCardsIds().Value;
  std::vector<const CardValue*> left;
  for (size_t i = 0; i < brokenBy.size(); ++i) {
    bool isLeft = brokenBy[i] == -1 || (cardToExclude && cardToExclude->id().Id == brokenBy[i]);
    if (isLeft) left.push_back(&(*codeBreaker.codeBreakerValues().Value)[i]);
  }
  return left;
}

bool IsBehindCodeBreaker(glm::vec2 place, const PlayFieldEntity& codeBreaker) {
  float border = codeBreaker.cardPosition().Position.x;
  switch (codeBreaker.codeBreaker().Direction) {
    case DirectionType::LEFT: return place.x < border;
    case DirectionType::RIGHT: return place.x > border;
    default: return false;
  }
}
bool IsCoveredByCodeBreaker(const PlayFieldEntity& covered, const PlayFieldEntity& codeBreaker) {
  return IsBehindCodeBreaker(covered.cardPosition().Position, codeBreaker);
}

bool IsScrollNeedsToMove(PlayFieldContext& playField) {
  auto way = playField.scrollPlayfieldEndPosition().Value - playField.scrollPlayfieldPosition().Value;
  return way.x * way.x + way.y * way.y > 0.01f;
}

bool IsScrollingActive(PlayFieldContext& playField) { return playField.isScrollLevel() && !playField.isScrollEnded(); }

}  // namespace Features::Playfield::Extensions

/*
 * Tests whether a card added at a given place would close a circle of waiting. The search collects
 * what the place waits for, then what those cards wait for, and stops when one of them lies under
 * the place itself. CardPlace holds just the geometry, so a planned card and a real one are
 * compared alike.
 */
#include "playfield/power-ups/WaitingCards.h"

#include "ecs/components/CardAddons.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"
#include "playfield/core/ObstacleRules.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::PowerUps {
namespace MathUtility = Tools::MathUtilities::MathUtility;

CardPlace::CardPlace(const PlayFieldEntity& card)
    : Position(card.cardPosition().Position),
      Size(card.cardSize().Size),
      Vertices(card.vertices().Value),
      SortingOrder(card.cardSortingOrder().Value) {}
CardPlace::CardPlace(const MathUtility::CardShape& shape, int sortingOrder)
    : Position(shape.Position),
      Size(shape.Size),
      Vertices(MathUtility::CalcVertices(shape)),
      SortingOrder(sortingOrder) {}

bool CardPlace::IsUnder(const CardPlace& other) const {
  // Strictly lower, so of two cards with equal sorting orders neither is under the other.
  return SortingOrder < other.SortingOrder &&
         MathUtility::IsCollisionWithCard(Position, Size, Vertices, other.Position, other.Size, other.Vertices);
}

/// Whether a card can be played only after the other one, wherever the two lie.
static bool WaitsFor(const PlayFieldEntity& card, const PlayFieldEntity& other) {
  bool isFood = other.hasUnblockStep() && other.unblockStep().IndexEntityWithBlockCard == card.id().Id;
  bool isPartner = card.hasConnectedCardId() && card.connectedCardId().Value == other.id().Id;
  bool isNextLily = card.isLily() && other.isLily();  // the frog may sit on either, and leaves it only for another one
  return isFood || isPartner || isNextLily;
}

bool WouldWaitForItself(PlayFieldContext& playField, const CardPlace& place) {
  auto codeBreakers = playField.GetGroup(M::AllOf(M::CodeBreaker).NoneOf(M::HiddenCard));
  std::vector<const PlayFieldEntity*> others, awaited;
  for (auto& card : playField.GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::PlayedCard, M::HiddenCard)))
    others.push_back(&card);

  auto follow = [&](const CardPlace& from, const PlayFieldEntity* card) {
    // Cards move from others to awaited and never back. Each is followed at most once, so the
    // search ends even where the board already holds a circle, as two lilies do.
    std::erase_if(others, [&](auto* other) {
      CardPlace at(*other);
      bool isAwaited = from.IsUnder(at) || (card && WaitsFor(*card, *other));
      for (auto& codeBreaker : codeBreakers) {  // any card on the near side may be one that opens it
        isAwaited |= Extensions::IsBehindCodeBreaker(from.Position, codeBreaker) &&
                     !Extensions::IsBehindCodeBreaker(at.Position, codeBreaker);
      }
      if (isAwaited) awaited.push_back(other);
      return isAwaited;
    });
  };
  // The planned card has no entity yet, so only overlap and code breakers count for it, not the
  // links in WaitsFor.
  follow(place, nullptr);
  // An index, because follow appends to awaited while the loop runs. Example: the place has order
  // 5; card A, order 8, lies on it and waits for its partner B, which has order 3 and overlaps the
  // place. A is queued, then B, and B under the place gives true.
  for (size_t next = 0; next < awaited.size(); ++next) {
    CardPlace at(*awaited[next]);
    if (at.IsUnder(place)) return true;
    follow(at, awaited[next]);
  }
  return false;
}

}  // namespace Features::Playfield::PowerUps

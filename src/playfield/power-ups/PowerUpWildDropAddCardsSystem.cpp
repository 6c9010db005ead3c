#include "playfield/power-ups/PowerUpWildDropAddCardsSystem.h"

#include "common/geometry/CardGeometry.h"
#include "common/random/WeightedPick.h"
#include "ecs/components/CardAddons.h"
#include "ecs/components/Cards.h"
#include "playfield/core/EntitiesWithId.h"
#include "playfield/core/SetCard.h"
#include "playfield/power-ups/PlayAway.h"
#include "playfield/power-ups/WaitingCards.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::PowerUps::WildDrop {
namespace MathUtility = Tools::MathUtilities::MathUtility;
using Data::Cards::CardProperty;
using Data::Cards::ClassicCard;

static constexpr float kStep = 10;  // board units

static int WeightForDrop(const PlayFieldEntity& card) {
  if (card.isWildDropCard() || card.isLily()) return 0;
  return card.treeDepth().Value > 1 ? 3 : 1;
}

static MathUtility::CardShape ShapeOf(const CardProperty& wild) {
  return {ClassicCard::Size, wild.Position, wild.Angle, ClassicCard::OuterCollisionMargin,
          ClassicCard::InnerCollisionMargin};
}

/// Their outlines touch, though the player sees that their rounded corners don't.
static bool Grazes(const CardProperty& wild, const PlayFieldEntity& card) {
  constexpr float kMarginFactor = 1.3f;
  auto dropped = ShapeOf(wild);
  auto& size = card.cardSize();
  MathUtility::CardShape other{size.Size, card.cardPosition().Position, card.cardRotation().Angle,
                               size.OuterCollisionMargin, size.InnerCollisionMargin};
  return MathUtility::IsCollisionWithCard(other.Position, other.Size, card.vertices().Value, dropped.Position,
                                          dropped.Size, MathUtility::CalcVertices(dropped)) &&
         !MathUtility::IsCollisionWithCardRoundedCorners(other, dropped, kMarginFactor);
}

PowerUpWildDropAddCardsSystem::PowerUpWildDropAddCardsSystem(Ref<PlayFieldContext> playField, Ref<IRandom> random)
    : _playField(std::move(playField)),
      _random(std::move(random)),
      _board(_playField->GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::HiddenCard))) {}

void PowerUpWildDropAddCardsSystem::Execute() {
  constexpr int kWildCards = 3;
  if (!_playField->isEnablePowerUpWildDrop() || _playField->isRequestToVisualApplyPowerUpWildDrop()) return;
  if (!IsIntroAt(*_playField, Data::PlayFieldUnfoldState::WildDrop)) return;

  Cards board;
  for (auto& card : _board) board.push_back(&card);
  std::ranges::sort(board, {}, [](auto* card) { return card->cardSortingOrder().Value; });
  std::vector<int> weights;
  for (auto* card : board) weights.push_back(WeightForDrop(*card));
  for (int left = kWildCards; left > 0;) {
    int index = Common::GetRandomPositiveIndexNoReplacement(*_random, weights);
    if (index < 0) break;
    left -= DropUnder(*board[size_t(index)], board);
  }
  _playField->isRequestToVisualApplyPowerUpWildDrop(true);
  _playField->isRequestUpdateLockedCards(true);
}

bool PowerUpWildDropAddCardsSystem::DropUnder(const PlayFieldEntity& card, const Cards& board) {
  constexpr int kMostNudges = 10;
  CardProperty property;
  property.ExtraType = Data::Cards::CardExtraType::WILD;
  property.CardBack = Data::Cards::CardBackType::WILD_FRONT;
  property.GroupIndex = 1;
  auto push = SetWildCardPosition(card, property);
  auto grazes = [&](auto* other) { return Grazes(property, *other); };
  for (int nudge = 0; nudge < kMostNudges && std::ranges::any_of(board, grazes); ++nudge)
    property.Position += kStep * push;

  int order = GetSortingOrderForNewWildCard(card);
  UpdateSortingOrderForAllPlayfieldCards(order);
  CardPlace place(ShapeOf(property), order);
  if (WouldWaitForItself(*_playField, place)) return false;
  auto& wild = _playField->CreateEntity();
  Extensions::SetCard(wild, property);
  wild.AddCardPosition(property.Position);
  wild.AddCardRotation(property.Angle);
  wild.AddCardSortingOrder(order);
  // The next wild card is to know of this one.
  wild.AddCardSize(ClassicCard::Size, ClassicCard::Scale, ClassicCard::OuterCollisionMargin,
                   ClassicCard::InnerCollisionMargin);
  wild.AddVertices(place.Vertices);
  for (auto flag : {M::WildDropCard, M::PlayfieldCard, M::DealOutsideCard, M::PresentVisuallyOnPlayfield}) {
    wild.SetFlag(flag, true);
  }
  return true;
}

glm::vec2 PowerUpWildDropAddCardsSystem::SetWildCardPosition(const PlayFieldEntity& card, CardProperty& wild) const {
  auto place = card.cardPosition().Position;
  float angle = card.cardRotation().Angle;
  if (!card.hasLocksCards()) {
    constexpr glm::vec2 kUpLeft(-1, 1);
    constexpr float kTilt = 0.17453292f;  // ten degrees
    wild.Position = place + kStep * kUpLeft;
    wild.Angle = angle + kTilt;
    return kUpLeft;
  }
  auto* below = std::ranges::max(Extensions::GetEntitiesWithId(*_playField, card.locksCards().EntitiesCreationIndex),
                                 {}, [](auto* covered) { return covered->treeDepth().Value; });
  auto way = below->cardPosition().Position - place;
  wild.Position = place + way / 2.f;
  wild.Angle = (angle + below->cardRotation().Angle) / 2;
  return {way.x < 0 ? -1 : 1, way.y < 0 ? -1 : 1};
}

int PowerUpWildDropAddCardsSystem::GetSortingOrderForNewWildCard(const PlayFieldEntity& card) const {
  if (!card.hasLocksCards()) return 0;
  int order = card.cardSortingOrder().Value;
  auto* partner = card.hasConnectedCardId() ? GetEntityWithId(*_playField, card.connectedCardId().Value) : nullptr;
  return partner && _board.Contains(*partner) ? std::min(order, partner->cardSortingOrder().Value) : order;
}

void PowerUpWildDropAddCardsSystem::UpdateSortingOrderForAllPlayfieldCards(int newWildCardSortingOrder) {
  bool isTaken = false;
  for (auto& card : _board) isTaken |= card.cardSortingOrder().Value == newWildCardSortingOrder;
  if (!isTaken) return;
  for (auto& card : _board) {
    int order = card.cardSortingOrder().Value;
    if (order >= newWildCardSortingOrder) card.ReplaceCardSortingOrder(order + 1);
  }
}

}  // namespace Features::Playfield::PowerUps::WildDrop

/*
 * Gives cards a size by their kind and derives two shapes from size, position and angle: an
 * outline for covering and a rectangle for borders. The size has to come first, because adding it
 * is what lets a card match the groups and triggers of the two shapes. Both shapes are computed
 * for the lying cards at the start and afterwards for the cards that the triggers report.
 */
#include "playfield/core/CardGeometrySystems.h"

#include "common/geometry/CardGeometry.h"
#include "ecs/components/Cards.h"
#include "playfield/data/CardQueries.h"

namespace Features::Playfield::Cards::CardSize {

namespace MathUtility = Tools::MathUtilities::MathUtility;
using Data::Cards::BigCard;
using Data::Cards::ClassicCard;

// Played and hidden cards match this too, so their outline still follows a change; kLying leaves
// them out.
static constexpr auto kMeasured = M::AllOf(M::CardPosition, M::CardRotation, M::CardSize);
static constexpr auto kLying = kMeasured.NoneOf(M::PlayedCard, M::HiddenCard);

template <class Kind>
static void AddSize(PlayFieldEntity& card) {
  card.AddCardSize(Kind::Size, Kind::Scale, Kind::OuterCollisionMargin, Kind::InnerCollisionMargin);
}

void CardSizeSystem::Execute() {
  // Adding the size takes the card out of _unsized, so a later change of kind does not measure it
  // again. A card without BigCard gets the classic measures.
  for (auto& card : _unsized) card.hasBigCard() ? AddSize<BigCard>(card) : AddSize<ClassicCard>(card);
}

static void UpdateVertices(PlayFieldEntity& card) {
  auto& size = card.cardSize();
  card.ReplaceVertices(MathUtility::CalcVertices({.Size = size.Size,
                                                  .Position = card.cardPosition().Position,
                                                  .Angle = card.hasCardRotation() ? card.cardRotation().Angle : 0,
                                                  .OuterCollisionMargin = size.OuterCollisionMargin,
                                                  .InnerCollisionMargin = size.InnerCollisionMargin}));
}

CalculateVerticesSystems::CalculateVerticesSystems(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {kMeasured.Added()}), _lying(playField->GetGroup(kLying)) {}
void CalculateVerticesSystems::Initialize() {
  for (auto& card : _lying) UpdateVertices(card);
}
// UpdateVertices reads position and size unasked, so a card that lacks either has to be dropped
// here. A missing rotation is no obstacle and counts as angle 0.
bool CalculateVerticesSystems::Filter(PlayFieldEntity& card) {
  return card.hasCardPosition() && card.hasCardSize() && !card.isApplyUndoAction();  // undo brings the outline back
}
void CalculateVerticesSystems::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) UpdateVertices(card);
}

static void UpdateCorners(PlayFieldEntity& card) {
  auto& size = card.cardSize();
  // A new object each time: whoever still holds the previous corners keeps them unchanged.
  auto corners = std::make_shared<Data::Cards::CardCorners>();
  // The outer margin is taken off the size first: a side of 100 with a margin of 10 is measured as
  // 90.
  corners->Corners = MathUtility::GetCorners(size.Size - size.OuterCollisionMargin, card.cardPosition().Position,
                                             card.hasCardRotation() ? card.cardRotation().Angle : 0);
  Data::Extensions::Include(*corners, corners->Corners);
  card.ReplaceCardCorners(std::move(corners));
}

// A card enters kLying again when it loses PlayedCard or HiddenCard, so its corners are renewed
// when it comes back to the board.
CalculateCardCornersSystems::CalculateCardCornersSystems(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {kLying.Added()}), _lying(playField->GetGroup(kLying)) {}
void CalculateCardCornersSystems::Initialize() {
  for (auto& card : _lying) UpdateCorners(card);
}
void CalculateCardCornersSystems::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) UpdateCorners(card);
}

}  // namespace Features::Playfield::Cards::CardSize

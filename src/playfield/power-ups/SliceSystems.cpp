/*
 * Picks cards to slice during the intro, then plays them away. The select system draws by weight
 * and marks its choice with SlicedCardByPowerUp. That mark is what the stages share: the autoplay
 * system in the header is built on it, and the play system waits for it together with
 * RequestPlayCard.
 */
#include "playfield/power-ups/SliceSystems.h"

#include "common/random/WeightedPick.h"
#include "ecs/components/Cards.h"
#include "playfield/core/EntitiesWithId.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::PowerUps::SliceCards {

static constexpr auto kSliceable =
    M::AllOf(M::PlayfieldCard)
        .NoneOf(M::OutOfViewport, M::HiddenCard, M::PlayedCard, M::Mouse, M::SurpriseCard, M::Squirrel, M::Cheese,
                M::ReflectionCard, M::FrogSittingOnCard, M::ConnectedCardId);

// Opened splits the two groups, so no card can be drawn as open and taken as covered too. The
// second demands LockedByCards because CreateNotShowCardsQueue reads that component.
PowerUpSelectSliceCardSystem::PowerUpSelectSliceCardSystem(Ref<PlayFieldContext> playField, Ref<IRandom> random)
    : _playField(std::move(playField)),
      _random(std::move(random)),
      _playfieldCardsForRemove(_playField->GetGroup(kSliceable.AllOf(M::Opened).NoneOf(M::UnplayableCard))),
      _noPlayablePlayfieldCards(_playField->GetGroup(kSliceable.AllOf(M::LockedByCards).NoneOf(M::Opened))),
      _slicedCardsGroup(_playField->GetGroup(M::SlicedCardByPowerUp)) {}

void PowerUpSelectSliceCardSystem::Execute() {
  if (!_playField->isEnablePowerUpSliceCard() || !_slicedCardsGroup.IsEmpty()) return;
  if (!IsIntroAt(*_playField, Data::PlayFieldUnfoldState::SliceCard)) return;
  RemoveCardsFromPlayfield();
  if (_slicedCardsGroup.IsEmpty()) _playField->isRequiredNextUnfoldState(true);  // no cut will end the step
}

// The weight is 3 to the power of depth plus one, so each level triples it: depth 0 gives 3, depth
// 2 gives 27. A card not available to play gets 1. At the cap, 3^14 is 4,782,969, and 448 such
// cards still fit an int.
int PowerUpSelectSliceCardSystem::GetCardsPriority(const PlayFieldEntity& card) {
  constexpr int kHighestPower = 14;  // the weights of all open cards together fit an int
  if (!card.isAvailableToPlay()) return 1;
  int weight = 1;
  for (int power = std::clamp(card.treeDepth().Value + 1, 1, kHighestPower); power > 0; --power) weight *= 3;
  return weight;
}

std::vector<PlayFieldEntity*> PowerUpSelectSliceCardSystem::CreateNotShowCardsQueue() const {
  auto shields = [](auto* above) { return above->isSquirrel() || above->isMouse() || above->hasConnectedCardId(); };
  std::vector<PlayFieldEntity*> queue;
  for (auto& card : _noPlayablePlayfieldCards) {
    auto above = Extensions::GetEntitiesWithId(*_playField, card.lockedByCards().EntitiesCreationIndex);
    if (std::ranges::none_of(above, shields)) queue.push_back(&card);
  }
  // The negated depth puts the deepest first. Equal depths fall back to the creation index, so the
  // group's own order has no influence.
  std::ranges::sort(queue, {}, [](auto* card) { return std::pair(-card->treeDepth().Value, card->CreationIndex()); });
  return queue;
}

void PowerUpSelectSliceCardSystem::RemoveCardsFromPlayfield() {
  std::vector<PlayFieldEntity*> candidates;
  for (auto& card : _playfieldCardsForRemove) candidates.push_back(&card);
  std::ranges::sort(candidates, {}, &PlayFieldEntity::CreationIndex);
  std::vector<int> weights;
  for (auto* card : candidates) weights.push_back(GetCardsPriority(*card));
  auto covered = CreateNotShowCardsQueue();
  auto nextCovered = covered.begin();
  for (int pick = 0; pick < DefaultNumberOfCardRemoves; ++pick) {
    // A negative index means that no open card is left to draw. With two open cards and five
    // covered ones, two picks take the open cards and the third takes the head of the queue. When
    // both run out, fewer than three are marked.
    int index = Common::GetRandomPositiveIndexNoReplacement(*_random, weights);
    if (index >= 0) {
      candidates[size_t(index)]->isSlicedCardByPowerUp(true);
    } else if (nextCovered != covered.end()) {
      (*nextCovered++)->isSlicedCardByPowerUp(true);
    }
  }
}

PowerUpPlaySlicedCardSystem::PowerUpPlaySlicedCardSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _requested(_playField->GetGroup(M::AllOf(M::SlicedCardByPowerUp, M::RequestPlayCard).NoneOf(M::PlayedCard))) {}
// Handles one card per tick; NoneOf PlayedCard keeps a card that has gone from being played again.
void PowerUpPlaySlicedCardSystem::Execute() {
  if (auto* card = _requested.First()) PlayAway(*_playField, *card);
}

}  // namespace Features::Playfield::PowerUps::SliceCards

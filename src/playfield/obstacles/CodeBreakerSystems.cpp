/*
 * Runs code breakers from their creation to the loss of a level that can no longer go on. Each one
 * holds its values and, at the same indexes, the ids of the cards that broke them. A played card
 * fills one open slot, and a full set of slots hides the code breaker, which drops it from the
 * group used for measuring and locking. The locks are worked out afresh on each run, while a
 * separate check ends the level once no free card remains.
 */
#include "playfield/obstacles/CodeBreakerSystems.h"

#include "ecs/components/Cards.h"
#include "ecs/components/Finish.h"
#include "ecs/components/Infrastructure.h"
#include "ecs/components/Obstacles.h"
#include "playfield/core/ObstacleRules.h"
#include "playfield/data/CardQueries.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/data/PlayfieldStates.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::CodeBreaker {

// Stands in a slot that no card has broken yet, so it must not be a valid card id.
static constexpr int kUnbroken = -1;
// Shared by the corner and locking systems. Setting HiddenCard takes a code breaker out of it, and
// removing that flag brings it back.
static constexpr auto kUnsolved = M::AllOf(M::CodeBreaker, M::CardPosition).NoneOf(M::HiddenCard);

void InitializeCodeBreakerSystem::Initialize() {
  for (auto& property : _deal->CodeBreakers) {
    auto& codeBreaker = _playField->CreateEntity();
    codeBreaker.AddCodeBreaker(property.Direction);
    codeBreaker.AddCardPosition(property.Position);
    // The values are constant and shared; progress is kept in the id list alone, which must have
    // the same length.
    codeBreaker.AddCodeBreakerValues(std::make_shared<const std::vector<Data::Cards::CardValue>>(property.CardValues));
    codeBreaker.AddCodeBreakerElementBreakingCardsIds(std::vector<int>(property.CardValues.size(), kUnbroken));
  }
}

// ---- breaking

CodeBreakerProcessPlayingCardSystem::CodeBreakerProcessPlayingCardSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::PlayedCard).Added()}),
      _codeBreakers(playField->GetGroup(M::CodeBreaker)) {}

bool CodeBreakerProcessPlayingCardSystem::Filter(PlayFieldEntity& card) {
  // Cards played by a windmill card break nothing, and neither does a card handled while an undo
  // is applied, which would otherwise count as a fresh move.
  return card.hasPlayedCard() && card.isPlayfieldCard() && (card.hasClassicCard() || card.hasBigCard()) &&
         !card.isPlayedByWindmillCard() && !card.isApplyUndoAction();
}

static bool TryBreakValue(PlayFieldEntity& codeBreaker, const PlayFieldEntity& card) {
  if (codeBreaker.isUnplayableCard() || codeBreaker.isHiddenCard()) return false;
  auto& values = *codeBreaker.codeBreakerValues().Value;
  // A copy on purpose: the component keeps the old ids until Replace, so the undo step can record
  // them.
  auto brokenBy = codeBreaker.codeBreakerElementBreakingCardsIds().Value;
  for (size_t i = 0; i < values.size(); ++i) {
    // Equal values need a card each. For the values 5, 5, 9, a first 5 with id 12 gives 12, -1,
    // -1, and a second 5 with id 20 gives 12, 20, -1.
    if (brokenBy[i] != kUnbroken || !Extensions::CardValueEquals(card, values[i])) continue;
    codeBreaker.isRequestCreateUndoStep(true);  // first: it records the code as it is now
    brokenBy[i] = card.id().Id;
    codeBreaker.ReplaceCodeBreakerElementBreakingCardsIds(brokenBy);
    // Becomes true with the last open slot filled; in the example above, by a card that equals 9.
    codeBreaker.isHiddenCard(std::ranges::count(brokenBy, kUnbroken) == 0);
    return true;
  }
  return false;
}

void CodeBreakerProcessPlayingCardSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    // Walks all code breakers, as TryBreakValue turns the solved ones away itself. Looping over
    // the unsolved group would change that group during the walk, because solving sets HiddenCard.
    for (auto& codeBreaker : _codeBreakers) {
      if (TryBreakValue(codeBreaker, card)) break;
    }
  }
}

// ---- measures

CalculateCodeBreakerCornersSystem::CalculateCodeBreakerCornersSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {kUnsolved.Added()}), _unsolved(playField->GetGroup(kUnsolved)) {}

// Measures the code breakers that exist at the start; Execute handles those that enter the group
// later, such as one whose HiddenCard is taken off.
void CalculateCodeBreakerCornersSystem::Initialize() {
  for (auto& codeBreaker : _unsolved) UpdateCorners(codeBreaker);
}

void CalculateCodeBreakerCornersSystem::Execute(EntitySpan<PlayFieldEntity> codeBreakers) {
  for (auto& codeBreaker : codeBreakers) UpdateCorners(codeBreaker);
}

void CalculateCodeBreakerCornersSystem::UpdateCorners(PlayFieldEntity& codeBreaker) {
  auto& brokenBy = codeBreaker.codeBreakerElementBreakingCardsIds().Value;
  auto broken = std::ssize(brokenBy) - std::ranges::count(brokenBy, kUnbroken);
  glm::vec2 centre = codeBreaker.cardPosition().Position;
  glm::vec2 half = glm::vec2(CodeBreakerSizeX, float(broken) * CodeBreakerDigitSizeY) / 2.f;
  auto corners = std::make_shared<Data::Cards::CardCorners>();
  corners->Corners = {centre + half, centre - half, centre + half, centre - half};
  Data::Extensions::Include(*corners, corners->Corners);
  // The new corners are complete before they are swapped in, and a holder of the old shared object
  // does not see it change.
  codeBreaker.ReplaceCardCorners(std::move(corners));
}

// ---- locking

LockBehindCodeBreakersSystem::LockBehindCodeBreakersSystem(Ref<PlayFieldContext> playField,
                                                           const Common::Ecs::Matcher& lockable)
    : _playField(std::move(playField)),
      _lockable(_playField->GetGroup(lockable)),
      _unsolved(_playField->GetGroup(kUnsolved)) {}

void LockBehindCodeBreakersSystem::Execute() {
  // Off a ladder level everything counts. On a ladder, whatever is out of the viewport neither
  // locks nor is locked.
  auto counts = [isLadder = _playField->isLadderLevel()](const PlayFieldEntity& entity) {
    return !isLadder || !entity.isOutOfViewport();
  };
  for (auto& entity : _lockable) {
    bool isLocked = false;
    for (auto& codeBreaker : _unsolved)
      isLocked |= counts(codeBreaker) && Extensions::IsCoveredByCodeBreaker(entity, codeBreaker);
    // Written for each entity, true or false, so a lock falls away once its code breaker is
    // solved. The flag is in neither group's matcher, so setting it does not disturb the loops.
    entity.isUnplayableCardByCodeBreaker(isLocked && counts(entity));
  }
}

UnplayableCodeBreakerCardSystem::UnplayableCodeBreakerCardSystem(Ref<PlayFieldContext> playField)
    : LockBehindCodeBreakersSystem(std::move(playField),
                                   M::AllOf(M::PlayfieldCard, M::CardPosition).NoneOf(M::PlayedCard, M::HiddenCard)) {}

UnplayableCodeBreakerSystem::UnplayableCodeBreakerSystem(Ref<PlayFieldContext> playField)
    : LockBehindCodeBreakersSystem(std::move(playField), kUnsolved) {}

// ---- the end

CodeBreakerUnsolvableFinishSystem::CodeBreakerUnsolvableFinishSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _freeCards(_playField->GetGroup(
          M::AllOf(M::PlayfieldCard, M::Opened).NoneOf(M::PlayedCard, M::HiddenCard, M::UnplayableCard))),
      _codeBreakers(_playField->GetGroup(M::CodeBreaker)),
      _windmills(_playField->GetGroup(M::AllOf(M::StackCard, M::WindmillCard).NoneOf(M::HiddenCard))),
      _holdingWindow(_playField->GetGroup(
          M::AllOf(M::PlayfieldCard, M::Opened).AnyOf(M::PlayedCard, M::HiddenCard).NoneOf(M::ExcludeFromBorders))) {}

bool CodeBreakerUnsolvableFinishSystem::IsWindowHeldBack() const {
  // Boards that neither scroll nor form a ladder have no further cards to bring in.
  if (!_playField->isScrollLevel() && !_playField->isLadderLevel()) return false;
  // An opened card that is played or hidden but still counts for the borders holds the decision
  // back, as does a running power-up animation.
  return _playField->isPowerUpAnimationProcess() || !_holdingWindow.IsEmpty();
}

void CodeBreakerUnsolvableFinishSystem::Execute() {
  // A free card keeps the level going even if it fits no open value. So does a windmill card in
  // the stack that is not hidden, and a level without code breakers is left alone.
  if (!_freeCards.IsEmpty() || _codeBreakers.IsEmpty() || !_windmills.IsEmpty()) return;
  auto& world = *_playField;
  if (world.isPlayfieldCleared() || world.isRequestFinish() || world.isDisallowPlayerStepByLogic()) return;
  if (IsWindowHeldBack()) return;
  world.ReplacePlayfieldExplosionType(Data::PlayfieldExplosionType::Default);
  world.isCodeBreakerUnsolvable(true);
  // Also stops this system from repeating itself, since the check above returns once a finish is
  // requested.
  world.isRequestFinish(true);
}

}  // namespace Features::Playfield::CodeBreaker

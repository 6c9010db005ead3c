#include "playfield/animals/FrogStrategySystems.h"

#include "ecs/components/CardAddons.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"
#include "playfield/animals/FrogMoves.h"
#include "playfield/data/PlayfieldStates.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Frog::Strategies {
using namespace Extensions::PlayfieldFrogExtensions;
using Data::Frog::FrogState;

static int AttractivenessOf(const PlayFieldEntity* lily) { return lily->frogAttractiveness().Value; }
static int IdOf(const PlayFieldEntity* lily) { return lily->id().Id; }

PlayFieldEntity& SimulatorLogLilyCardSelector::GetLilyCardEntityFromRandom(const Lilies& lilies, int index) {
  if (_position < _record.size()) {
    auto recorded =
        std::ranges::find(lilies, _record[_position++].UID, [](auto* lily) { return lily->testId().Value; });
    if (recorded != lilies.end()) return **recorded;
  }
  return *lilies[size_t(index)];
}

BaseFrogStrategySystem::BaseFrogStrategySystem(Ref<PlayFieldContext> playField, Data::Frog::FrogStrategyType strategy)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::RequestFrogJumpCard).Added()}),
      _playField(playField),
      _strategy(strategy),
      _free(playField->GetGroup(M::AllOf(M::Lily, M::Opened, M::FrogAttractiveness)
                                    .NoneOf(M::RequestPlayCard, M::FrogSittingOnCard, M::PlayedByWindmillCard))),
      _seat(playField->GetGroup(M::AllOf(M::Lily, M::FrogSittingOnCard))) {}

void BaseFrogStrategySystem::Initialize() {
  if (auto* frog = _playField->frogEntity(); frog && Filter(*frog)) PickNewLily(*frog);
}

bool BaseFrogStrategySystem::Filter(PlayFieldEntity& frog) {
  return frog.isRequestFrogJumpCard() && !frog.isApplyUndoAction() && frog.frogStrategy().Value == _strategy;
}

void BaseFrogStrategySystem::PickNewLily(PlayFieldEntity& frog) {
  frog.isRequestFrogJumpCard(false);
  Lilies candidates;
  for (auto& lily : _free) candidates.push_back(&lily);
  if (candidates.empty()) return;

  int attractiveness = 0;
  if (auto* seat = _seat.First()) {
    attractiveness = AttractivenessOf(seat);
    seat->isRequestCreateUndoStep(true);
    RemoveFrogFromLilyCard(*seat);
  }
  auto& target = GetLilyCard(std::move(candidates), attractiveness);
  target.isRequestCreateUndoStep(true);
  AddFrogToLilyCard(target);

  frog.isRequestCreateUndoStep(true);
  ResetCurrentFrogPoints(frog);
  if (frog.frogState().Value == FrogState::ReadyToJump) frog.ReplaceFrogJumpsCount(frog.frogJumpsCount().Value + 1);
  frog.ReplaceFrogState(FrogState::Idle);
}

PlayFieldEntity& SequenceFrogStrategySystem::GetLilyCard(Lilies freeLilyCards, int currentLilyFrogAttractiveness) {
  auto* first = freeLilyCards.front();
  std::erase_if(freeLilyCards, [&](auto* lily) { return AttractivenessOf(lily) < currentLilyFrogAttractiveness; });
  return freeLilyCards.empty() ? *first : **std::ranges::min_element(freeLilyCards, {}, AttractivenessOf);
}

// A lily that came twice in a row is left out half of the time, one that came three times always.
void BaseRandomFrogStrategySystem::RemovePreviousJumpTarget(Lilies& lilyCards) {
  int coin = Random().Next(0, 2);
  auto& history = FrogEntity().frogJumpTargets().Value;
  if (lilyCards.size() < 2 || std::ssize(history) < 2 + coin) return;
  std::erase_if(lilyCards, [&](auto* lily) { return IdOf(lily) == history.front(); });
}

PlayFieldEntity& BaseRandomFrogStrategySystem::Choose(const Lilies& lilyCards, int index) {
  auto& lily = _use.Selector->GetLilyCardEntityFromRandom(lilyCards, index);
  auto& history = FrogEntity().frogJumpTargets().Value;
  if (!history.empty() && history.front() != IdOf(&lily)) history.clear();
  history.push_back(IdOf(&lily));
  return lily;
}

PlayFieldEntity& RandomFrogStrategySystem::GetLilyCard(Lilies freeLilyCards, int) {
  std::ranges::sort(freeLilyCards, {}, IdOf);
  RemovePreviousJumpTarget(freeLilyCards);
  return Choose(freeLilyCards, Random().Next(0, int(freeLilyCards.size())));
}

PlayFieldEntity& RandomWeightFrogStrategySystem::GetLilyCard(Lilies freeLilyCards, int) {
  RemovePreviousJumpTarget(freeLilyCards);
  int sum = 0;
  for (auto* lily : freeLilyCards) sum += AttractivenessOf(lily);
  int left = Random().Next(1, std::max(sum, 0) + 1), index = 0;
  for (; index + 1 < std::ssize(freeLilyCards); ++index) {
    left -= AttractivenessOf(freeLilyCards[size_t(index)]);
    if (left <= 0) break;
  }
  return Choose(freeLilyCards, index);
}

}  // namespace Features::Playfield::Frog::Strategies

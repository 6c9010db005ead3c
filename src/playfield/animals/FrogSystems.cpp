#include "playfield/animals/FrogSystems.h"

#include "ecs/components/CardAddons.h"
#include "ecs/components/Cards.h"
#include "playfield/animals/FrogMoves.h"
#include "playfield/data/LevelProperty.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Frog {
using namespace Extensions::PlayfieldFrogExtensions;
using Data::Frog::FrogState;

static constexpr auto kFreeLily = M::AllOf(M::Lily, M::Opened).NoneOf(M::RequestPlayCard, M::FrogSittingOnCard);

void FrogInitializeSystem::Initialize() {
  if (_playField->GetGroup(M::Lily).IsEmpty()) return;
  auto settings = _deal->FrogProperty.value_or(Data::Frog::FrogProperty());
  auto [lowest, highest] = std::minmax(settings.ThresholdJumpPointsMin, settings.ThresholdJumpPointsMax);
  _playField->isFrog(true);
  auto& frog = *_playField->frogEntity();
  frog.AddFrogPoints(0, _random->Next(lowest, highest + 1));
  frog.AddFrogJumpsCount(0);
  frog.AddFrogState(FrogState::None);
  frog.AddFrogStrategy(settings.StrategyType);
  frog.AddFrogJumpTargets(std::vector<int>());
  frog.AddPlayfieldCardFrogPoints(settings.PlayfieldCardPoints);
  frog.AddStackCardFrogPoints(settings.StackCardPoints);
}

PlayLilyCardSystem::PlayLilyCardSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::PlayedCard).Added()}) {}
bool PlayLilyCardSystem::Filter(PlayFieldEntity& card) {
  return card.isLily() && card.hasPlayedCard() && !card.isFrogSittingOnCard();
}
void PlayLilyCardSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) card.isLily(false);
}

namespace States {

// ---- requests

namespace UpdateTriggers {

static void SetStateRequest(PlayFieldContext& playField, bool isRequested) {
  if (auto* frog = playField.frogEntity()) frog->isRequestFrogStateUpdate(isRequested);
}

// A lily that a rope pulls along is no regular move, but may be the last one that held the frog.
PlayedCardFrogStateUpdateTriggerSystem::PlayedCardFrogStateUpdateTriggerSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(
          playField, {M::AllOf(M::RegularCardPlayed).Added(), M::AllOf(M::WindmillCard, M::PlayedCard).Added(),
                      M::AllOf(M::Lily, M::ConnectedCardId, M::PlayedCard).Added()}),
      _playField(playField) {}
bool PlayedCardFrogStateUpdateTriggerSystem::Filter(PlayFieldEntity& entity) {
  return entity.IsEnabled() && !entity.isApplyUndoAction();
}
void PlayedCardFrogStateUpdateTriggerSystem::Execute(EntitySpan<PlayFieldEntity>) {
  SetStateRequest(*_playField, true);
}

OpenedLilyCardFrogStateUpdateTriggerSystem::OpenedLilyCardFrogStateUpdateTriggerSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::Opened).Added(), M::AllOf(M::PlayFieldUnfold).Removed()}),
      _playField(playField),
      _openLilies(playField->GetGroup(M::AllOf(M::Lily, M::Opened))) {}
void OpenedLilyCardFrogStateUpdateTriggerSystem::Execute(EntitySpan<PlayFieldEntity>) {
  bool isIntro = _playField->hasPlayFieldUnfold() || _playField->hasUnfoldStatesQueue();
  if (!isIntro && !_playField->isUsingUndo() && !_openLilies.IsEmpty()) SetStateRequest(*_playField, true);
}

void FrogStateUpdateRequestCleanupSystem::Cleanup() { SetStateRequest(*_playField, false); }

}  // namespace UpdateTriggers

// ---- states

FrogStateSystem::FrogStateSystem(Ref<PlayFieldContext> playField, std::vector<FrogState> states)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::RequestFrogStateUpdate).Added()}),
      PlayField(playField),
      _states(std::move(states)) {}
bool FrogStateSystem::Filter(PlayFieldEntity& frog) {
  return frog.isRequestFrogStateUpdate() && !frog.isApplyUndoAction() &&
         std::ranges::find(_states, frog.frogState().Value) != _states.end();
}

Removed::FrogRemovedStateSystem::FrogRemovedStateSystem(Ref<PlayFieldContext> playField)
    : FrogStateSystem(playField, {FrogState::Idle, FrogState::ReadyToJump}),
      _otherLilies(playField->GetGroup(M::AllOf(M::Lily).NoneOf(M::FrogSittingOnCard, M::PlayedByWindmillCard))),
      _seat(playField->GetGroup(M::AllOf(M::Lily, M::FrogSittingOnCard))) {}
void Removed::FrogRemovedStateSystem::Update(PlayFieldEntity& frog) {
  if (!_otherLilies.IsEmpty()) return;
  frog.isRequestFrogStateUpdate(false);
  frog.isRequestCreateUndoStep(true);
  frog.ReplaceFrogState(FrogState::Removed);
  for (auto& lily : _seat) {
    lily.isRequestCreateUndoStep(true);
    RemoveFrogFromLilyCard(lily);
    lily.isLily(false);
  }
}

None::FrogNoneStateSystem::FrogNoneStateSystem(Ref<PlayFieldContext> playField)
    : FrogStateSystem(playField, {FrogState::None}),
      _preferred(
          playField->GetGroup(M::AllOf(M::Lily, M::PreferredLilyForJumpIn, M::Opened).NoneOf(M::PlayedByWindmillCard))),
      _free(playField->GetGroup(kFreeLily)) {}
void None::FrogNoneStateSystem::Initialize() {
  if (auto* frog = PlayField->frogEntity()) Update(*frog);
}
void None::FrogNoneStateSystem::Update(PlayFieldEntity& frog) {
  frog.isRequestFrogStateUpdate(false);
  auto* lily = _preferred.First();
  if (!lily) return frog.isRequestFrogJumpCard(!_free.IsEmpty());
  lily->isRequestCreateUndoStep(true);
  frog.isRequestCreateUndoStep(true);
  AddFrogToLilyCard(*lily);
  frog.ReplaceFrogState(FrogState::Idle);
}

namespace Idle {

AddFrogPointsSystem::AddFrogPointsSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::PlayedCard).Added()}), _playField(playField) {}
bool AddFrogPointsSystem::Filter(PlayFieldEntity& card) {
  return _playField->isRegularCardPlayed() && !card.isApplyUndoAction() && Earns(card);
}
void AddFrogPointsSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  auto* frog = _playField->frogEntity();
  if (!frog || frog->frogState().Value != FrogState::Idle) return;
  frog->isRequestCreateUndoStep(true);
  IncreaseCurrentFrogPoints(*frog, cards.Count() * PointsForCard(*frog));
}

int AddPlayfieldCardFrogPointsSystem::PointsForCard(const PlayFieldEntity& frog) const {
  return frog.playfieldCardFrogPoints().Value;
}

bool AddStackCardFrogPointsSystem::Earns(const PlayFieldEntity& card) const {
  return card.hasStackCard() && card.stackCard().Order != 0;
}
int AddStackCardFrogPointsSystem::PointsForCard(const PlayFieldEntity& frog) const {
  return frog.stackCardFrogPoints().Value;
}

void FrogIdleStateSystem::Update(PlayFieldEntity& frog) {
  frog.isRequestFrogStateUpdate(false);
  if (frog.frogPoints().Current >= frog.frogPoints().Goal) frog.ReplaceFrogState(FrogState::ReadyToJump);
}

}  // namespace Idle

ReadyToJump::FrogReadyToJumpStateSystem::FrogReadyToJumpStateSystem(Ref<PlayFieldContext> playField)
    : FrogStateSystem(playField, {FrogState::ReadyToJump}), _free(playField->GetGroup(kFreeLily)) {}
void ReadyToJump::FrogReadyToJumpStateSystem::Update(PlayFieldEntity& frog) {
  if (frog.isRequestFrogJumpCard() || _free.IsEmpty()) return;
  frog.isRequestFrogStateUpdate(false);
  frog.isRequestFrogJumpCard(true);  // the strategy records the jump
}

}  // namespace States
}  // namespace Features::Playfield::Frog

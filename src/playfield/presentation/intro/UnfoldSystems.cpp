#include "playfield/presentation/intro/UnfoldSystems.h"

#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/LevelViews.h"
#include "framework/systems/EcsNames.h"
#include "playfield/presentation/PlayPart.h"
#include "playfield/views/canvas/CanvasParts.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "playfield/views/cards/CardView.h"

using M = PlayFieldMatcher;
using enum Features::Playfield::Data::PlayFieldUnfoldState;

namespace Features::Playfield {

namespace Unfold {
using Data::Cards::UnfoldCardType;

// ---- the queue

SetUnfoldCardSystem::SetUnfoldCardSystem(Ref<PlayFieldContext> playField)
    : _cards(playField->GetGroup(M::AllOf(M::CardBack).NoneOf(M::CardView, M::CornerWildCard))) {}
void SetUnfoldCardSystem::Initialize() {
  for (auto& card : _cards) card.isRequireCardUnfoldAnimation(true);
}

CreateStartUnfoldQueueSystem::CreateStartUnfoldQueueSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _cheeses(_playField->GetGroup(M::AllOf(M::PlayfieldCard, M::Cheese))),
      _frogs(_playField->GetGroup(M::Frog)),
      _lootCards(_playField->GetGroup(M::LootCard)),
      _carrots(_playField->GetGroup(M::CarrotCard)) {}

PlayFieldUnfoldState CreateStartUnfoldQueueSystem::DealStep() {
  auto type = _playField->hasUnfoldCardType() ? _playField->unfoldCardType().Value : UnfoldCardType::Default;
  return type == UnfoldCardType::Ropes ? DealRope : type == UnfoldCardType::Scrolling ? DealScrolling : DealPlayfield;
}

void CreateStartUnfoldQueueSystem::Initialize() {
  std::vector<PlayFieldUnfoldState> queue{FadeIn, DealStep(), DealStack, TurnOverPlayField};
  auto add = [&](bool isWanted, PlayFieldUnfoldState step) {
    if (isWanted) queue.push_back(step);
  };
  auto& world = *_playField;
  add(!_cheeses.IsEmpty(), DealCheese);
  add(true, FinalizeStackUnfold);
  add(!_frogs.IsEmpty(), FrogJumpIn);
  add(world.isEnabledPowerUpWindmill(), Windmill);
  add(!_carrots.IsEmpty(), PlayFieldUnfoldState::WinStreak);
  add(!_carrots.IsEmpty(), WinStreakFinalizeStackUnfold);
  add(world.isEnablePowerUpSliceCard(), SliceCard);
  add(world.isEnablePowerUpWildDrop(), WildDrop);
  add(world.isEnabledPowerUpRemoveBomb() || world.isEnabledPowerUpRemoveCodeBreaker() ||
          world.isEnabledPowerUpRemoveValueChanger(),
      RemoveObstacle);
  add(true, FirstStackCardToTray);
  add(!_lootCards.IsEmpty(), ShowLootCard);
  world.ReplaceUnfoldStatesQueue(std::move(queue));
  world.isRequiredNextUnfoldState(true);
}

ReactOnRequireNextUnfoldStateSystem::ReactOnRequireNextUnfoldStateSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::RequiredNextUnfoldState).Added()}), _playField(playField) {}
void ReactOnRequireNextUnfoldStateSystem::Execute(EntitySpan<PlayFieldEntity>) {
  auto& queue = _playField->unfoldStatesQueue().StatesQueue;
  if (queue.empty()) {
    _playField->RemoveUnfoldStatesQueue();
    if (_playField->hasPlayFieldUnfold()) _playField->RemovePlayFieldUnfold();
  } else {
    auto next = queue.front();
    queue.erase(queue.begin());
    _playField->ReplacePlayFieldUnfold(next);
  }
  _playField->isRequiredNextUnfoldState(false);
}

// ---- steps

UnfoldStepSystem::UnfoldStepSystem(Ref<PlayFieldContext> playField, std::vector<PlayFieldUnfoldState> steps)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::PlayFieldUnfold).Added()}),
      PlayField(playField),
      _steps(std::move(steps)) {}
bool UnfoldStepSystem::Filter(PlayFieldEntity& step) {
  return step.hasPlayFieldUnfold() &&
         std::ranges::find(_steps, step.playFieldUnfold().CurrentUnfoldState) != _steps.end();
}
Task<> UnfoldStepSystem::PerformAndReport() {
  auto token = DisposeCancellation();
  co_await PlayPart([this, token](this auto) -> Task<> { co_await Perform(token); }(), token);
  PlayField->isRequiredNextUnfoldState(true);
}

Infrastructure::ReactOnFinalizeStackUnfoldStateSystemBase::ReactOnFinalizeStackUnfoldStateSystemBase(
    Ref<PlayFieldContext> playField, Ref<Views::PlayfieldCanvas> canvas, PlayFieldUnfoldState step,
    const Common::Ecs::Matcher& dealt)
    : UnfoldStepSystem(playField, {step}), _canvas(std::move(canvas)), _dealt(playField->GetGroup(dealt)) {}
Task<> Infrastructure::ReactOnFinalizeStackUnfoldStateSystemBase::Perform(CancellationToken) {
  for (auto& card : _dealt) {
    card.cardView().View->Owner().SetParent(_canvas->StackTransform());
    card.isStackLayout(true);
    card.isRequireCardUnfoldAnimation(false);
  }
  return {};
}

ReactOnFinalizeStackUnfoldStateSystem::ReactOnFinalizeStackUnfoldStateSystem(Ref<PlayFieldContext> playField,
                                                                             Ref<Views::PlayfieldCanvas> canvas)
    : ReactOnFinalizeStackUnfoldStateSystemBase(
          std::move(playField), std::move(canvas), FinalizeStackUnfold,
          M::AllOf(M::CardView, M::VisibleCardView, M::StackCard, M::RequireCardUnfoldAnimation)
              .NoneOf(M::CarrotCard)) {}

ReactOnFirstStackCardToTrayUnfoldStepSystem::ReactOnFirstStackCardToTrayUnfoldStepSystem(
    Ref<PlayFieldContext> playField)
    : UnfoldStepSystem(std::move(playField), {FirstStackCardToTray}) {}
Task<> ReactOnFirstStackCardToTrayUnfoldStepSystem::Perform(CancellationToken) {
  PlayField->isRequestToMoveNextStackCardToTray(true);
  return {};
}

PlayfieldUnfoldRemoveCardViewSystem::PlayfieldUnfoldRemoveCardViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::Timer).Removed()}) {}
bool PlayfieldUnfoldRemoveCardViewSystem::Filter(PlayFieldEntity& card) {
  return card.isRequireCardUnfoldAnimation() && !card.hasTimer() && !card.isDealOutsideCard() &&
         !card.isSlicedCardByPowerUp();
}
void PlayfieldUnfoldRemoveCardViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) card.isRequireCardUnfoldAnimation(false);
}

}  // namespace Unfold

Views::FadeInContainerViewSystem::FadeInContainerViewSystem(Ref<PlayFieldContext> playField,
                                                            Ref<PlayfieldCanvas> canvas)
    : UnfoldStepSystem(std::move(playField), {Data::PlayFieldUnfoldState::FadeIn}), _canvas(std::move(canvas)) {}
Task<> Views::FadeInContainerViewSystem::Perform(CancellationToken) { return _canvas->FadeInContainer().Show(); }

}  // namespace Features::Playfield

/*
 * Puts an extra view on the back of surprise cards, lets it gleam from time to time until the card
 * is turned, and plays an effect when the card opens. The systems work together through marks on
 * the card: one says it is ready to gleam, one that it waits for an undo to end, one that its
 * effect was shown. Each card also holds a cancellation source that ends the pause between two
 * gleams. Setup must come first, as it adds the view and the source that the others use.
 */
#include "playfield/obstacles/presentation/SurpriseViewSystems.h"

#include "ecs/components/CardViews.h"
#include "ecs/components/LevelViews.h"
#include "playfield/views/cards/CardView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Surprise::View {

static void StopShine(PlayFieldEntity& card) {
  // A fresh source is put in place before the old one is cancelled, so the next gleam gets a token
  // that still works.
  std::exchange(card.surpriseCardViewCancellationToken().Value, CancellationSource())->Cancel();
}

SetupSurpriseCardViewSystem::SetupSurpriseCardViewSystem(Needs needs)
    : ObstacleViewSystem(needs),
      _unseen(World().GetGroup(M::AllOf(M::SurpriseCard, M::CardView).NoneOf(M::SurpriseCardView))) {}

Task<> SetupSurpriseCardViewSystem::Load(CancellationToken token) {
  _template = co_await Use.Assets->LoadAsync<Views::SurpriseCardView>("SurpriseCardView", token);
}

void SetupSurpriseCardViewSystem::Execute() {
  for (auto& card : _unseen) {
    card.AddSurpriseCardView(card.cardView().View->AddOn(_template, Views::CardView::Place::Back));
    // The source has to be there before the card is marked ready, because the gleam takes its
    // token from it.
    card.ReplaceSurpriseCardViewCancellationToken(CancellationSource());
    card.isReadyToPlaySurpriseCardShineAnimation(true);
  }
}

// ---- the gleam

ShineSurpriseCardViewSystem::ShineSurpriseCardViewSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _ready(_playField->GetGroup(
          M::AllOf(M::SurpriseCardView, M::ReadyToPlaySurpriseCardShineAnimation)
              .NoneOf(M::CardAnimationType, M::WaitForEndUndoAnimationSurpriseCard, M::CardFrontShowed))) {}

void ShineSurpriseCardViewSystem::Initialize() {
  // Gleaming is held back until the intro reaches this step, and stays enabled in this system from
  // then on.
  _stepBegun = _playField->GetGroup(M::PlayFieldUnfold).OnAdded([this](PlayFieldEntity& step) {
    if (step.playFieldUnfold().CurrentUnfoldState == Data::PlayFieldUnfoldState::FinalizeStackUnfold)
      _playField->isEnableSurpriseCardShineAnimation(true);
  });
}

void ShineSurpriseCardViewSystem::Execute() {
  if (_ready.IsEmpty() || !_playField->isEnableSurpriseCardShineAnimation()) return;
  for (auto& card : _ready) Shine(card).Forget();
}

Task<> ShineSurpriseCardViewSystem::Shine(EntityRef<PlayFieldEntity> card) {
  constexpr float kTimeBetweenAnimations = 30;
  // The token is taken once, at the start. A later stop swaps the source on the card, but this run
  // still listens to the one it began with.
  auto token = card->surpriseCardViewCancellationToken().Value->Token();
  // Lowered before the first wait, so the card leaves the ready group and isn't started again in
  // the next tick.
  card->isReadyToPlaySurpriseCardShineAnimation(false);
  co_await card->surpriseCardView().View->PlayAliveAnimation();
  // The 30 seconds count from the end of the animation, which takes no token itself; a stop during
  // it takes hold here. A stopped run doesn't mark the card as ready again, and that is left to
  // whoever stopped it.
  co_await Delay(kTimeBetweenAnimations, token);
  card->isReadyToPlaySurpriseCardShineAnimation(true);
}

// ---- opening

ShowSurpriseEffectViewSystem::ShowSurpriseEffectViewSystem(Needs needs)
    : ReactiveObstacleViewSystem(needs, {M::AllOf(M::Opened).Added(), M::AllOf(M::PowerUpAnimationProcess).Removed()}),
      _opened(World().GetGroup(M::AllOf(M::Opened, M::SurpriseCardView)
                                   .NoneOf(M::AlwaysShowFront, M::PlacedOnCurrentTrayPos, M::SurpriseCardAnimationShown,
                                           M::ApplyUndoAction))) {}

void ShowSurpriseEffectViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  // Cards opened during a power-up animation aren't lost: the end of that animation is a trigger
  // too, and they are still in the group then.
  if (_opened.IsEmpty() || World().isPowerUpAnimationProcess()) return;
  for (auto& card : _opened) {
    card.surpriseCardView().View->ShowSurpriseEffect(Use.Canvas->PlayfieldTransform()).Forget();
    // Takes the card out of the group, so its effect isn't repeated at the next trigger.
    card.isSurpriseCardAnimationShown(true);
  }
  // One sound serves all cards opened together.
  _sound.Play(DisposeCancellation());
}

// ---- undo

SetWaitForEndUndoAnimationViewSystem::SetWaitForEndUndoAnimationViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::UndoMove).Added(), M::AllOf(M::Opened).Removed()}) {}

void SetWaitForEndUndoAnimationViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    StopShine(card);  // else two would take turns
    // Keeps the card from gleaming while it travels back, even if it is marked ready.
    card.isWaitForEndUndoAnimationSurpriseCard(true);
    // A card that is turned down again may show its effect once more at the next opening.
    card.isSurpriseCardAnimationShown(false);
  }
}

EnableSurpriseCardShineAfterUndoSystem::EnableSurpriseCardShineAfterUndoSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::UndoMove).Removed()}),
      _waiting(playField->GetGroup(M::WaitForEndUndoAnimationSurpriseCard)) {}

void EnableSurpriseCardShineAfterUndoSystem::Execute(EntitySpan<PlayFieldEntity>) {
  // The end of an undo move releases all waiting cards, not just the one that moved.
  for (auto& card : _waiting) {
    card.isWaitForEndUndoAnimationSurpriseCard(false);
    // The stopped run won't raise this mark, so the gleam would never return without it.
    card.isReadyToPlaySurpriseCardShineAnimation(true);
  }
}

InvokeSurpriseCardCancellationTokenOnApplyUndoSystem::InvokeSurpriseCardCancellationTokenOnApplyUndoSystem(
    Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::SurpriseCard, M::ApplyUndoAction).Added()}) {}

void InvokeSurpriseCardCancellationTokenOnApplyUndoSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  // Ends the pause of the current gleam as soon as an undo is applied to the card.
  for (auto& card : cards) StopShine(card);
}

void CancelSurpriseCardViewCancellationTokenSourceSystem::TearDown() {
  // No fresh source is needed here, since the level is being torn down and pending pauses just
  // have to end.
  for (auto& card : _cards) card.surpriseCardViewCancellationToken().Value->Cancel();
}

}  // namespace Features::Playfield::Surprise::View

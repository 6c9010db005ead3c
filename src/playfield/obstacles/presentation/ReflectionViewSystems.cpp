/*
 * Gives reflection cards a mirror view, makes the open mirrors gleam when a card is played or
 * taken back, and hides the mirrors that are no longer needed. The ReflectionCardVisible flag
 * links the systems: setup sets it, the wild card system clears it, and the animation system turns
 * each change into showing or hiding. The mirror template has to be loaded before Initialize hands
 * it out. The tray's own mirror is hidden through a separate request flag.
 */
#include "playfield/obstacles/presentation/ReflectionViewSystems.h"

#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "engine/ui/CanvasGroup.h"
#include "playfield/data/Cards.h"
#include "playfield/obstacles/ReflectionSystems.h"
#include "playfield/views/cards/CardParts.h"
#include "playfield/views/cards/CardView.h"
#include "presentation/graphics/CanvasSpriteRenderer.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Reflection::View {

Task<> ReflectionCardViewInitializeSystem::Load(CancellationToken token) {
  _template = co_await Use.Assets->LoadAsync<Views::Reflection::ReflectionCardView>("ReflectionCardView", token);
}

void ReflectionCardViewInitializeSystem::Initialize() {
  Use.Canvas->SetReflectionCardView(_template);
  // Cards that already have a mirror are left out, so none gets a second one.
  for (auto& card : World().GetGroup(M::AllOf(M::CardView, M::ReflectionCard).NoneOf(M::ReflectionCardView))) {
    auto& cardView = *card.cardView().View;
    card.AddReflectionCardView(cardView.AddOn(_template, Views::CardView::Place::Front));
    // The animation system reacts to this flag, but its filter passes only cards that have the
    // view added above.
    card.isReflectionCardVisible(true);
    cardView.CanvasGroup().SetAlpha(1);
  }
}

// ---- under a wild card

static constexpr auto kFreeCard =
    M::AllOf(M::CardView, M::Opened).NoneOf(M::PlayedCard, M::HiddenCard, M::UnplayableCard, M::BlockCard);

// Both groups come from kFreeCard, and the second only adds ReflectionCard. Equal counts therefore
// mean that every free card is a reflection card. An undo step triggers a new look too, as it can
// change which cards are free.
ReactOnWildAutoReflectionViewSystem::ReactOnWildAutoReflectionViewSystem(Ref<PlayFieldContext> playField,
                                                                         Ref<IRandom> random)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::WildCard, M::PlacedOnCurrentTrayPos).AddedOrRemoved(),
                                              M::AllOf(M::UndoStep).AddedOrRemoved()}),
      _playField(playField),
      _random(std::move(random)),
      _free(playField->GetGroup(kFreeCard)),
      _freeReflections(playField->GetGroup(kFreeCard.AllOf(M::ReflectionCard))) {}

void ReactOnWildAutoReflectionViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  using Data::Cards::CardFaceType;
  using Data::Cards::CardSuitType;
  auto* mirrored = FindMirroredCard(*_playField);
  // One free card of another kind is enough to leave the reflection cards alone. With no free
  // cards the counts are both 0, and the loop below has nothing to do.
  if (!mirrored || !mirrored->isWildCard() || !mirrored->isTrayCard() || _free.Count() != _freeReflections.Count())
    return;
  for (auto& card : _freeReflections) {
    auto face = CardFaceType(_random->Next(0, int(CardFaceType::KING) + 1));
    card.AddClassicCard(face, CardSuitType(_random->Next(0, int(CardSuitType::SPADES) + 1)));
    // The new face is added before this, so the card always has one identity or the other.
    card.RemoveReflectionCard();
    // Makes the animation system hide the mirror and play its sound. The mirror view stays on the
    // card, as that system's filter needs it.
    card.isReflectionCardVisible(false);
  }
}

// ---- the gleam

ReflectionCardShineReactionViewSystem::ReflectionCardShineReactionViewSystem(Needs needs)
    : ReactiveObstacleViewSystem(needs, {M::AllOf(M::PlayedCard).AddedOrRemoved(),
                                         M::AllOf(M::PlayedCard, M::RequireCardUnfoldAnimation).Removed()}),
      _open(World().GetGroup(M::AllOf(M::Opened).NoneOf(M::PlayedCard))),
      _openReflections(World().GetGroup(M::AllOf(M::Opened, M::ReflectionCard, M::CardView).NoneOf(M::PlayedCard))) {}

// A card that still has to unfold is skipped when it is played. The second trigger brings it back
// once that flag is removed.
bool ReflectionCardShineReactionViewSystem::Filter(PlayFieldEntity& card) {
  return !card.isSlicedCardByPowerUp() && !card.isPlayedByWindmillCard() && !card.isWindmillCard() &&
         !card.isRequireCardUnfoldAnimation();
}

void ReflectionCardShineReactionViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  constexpr float kFromBoard = 0.6f, kFromStack = 0.1f;  // seconds until the card is about to land
  // One gleam serves the whole batch, so only the first card decides about the delay.
  auto& card = cards[0];
  // When only reflection cards are open and the changed card has no classic face, as with a wild
  // card, the mirrors are about to become ordinary cards and don't gleam.
  bool willTurnByThemselves = _open.Count() == _openReflections.Count() && !card.hasClassicCard();
  if (_openReflections.IsEmpty() || willTurnByThemselves) return;
  // A card that is no longer played was taken back, so the mirrors gleam at once. Cards from the
  // board and wild cards get 0.6 seconds, others 0.1.
  Shine(!card.hasPlayedCard() ? 0 : card.isPlayfieldCard() || card.isWildCard() ? kFromBoard : kFromStack).Forget();
}

Task<> ReflectionCardShineReactionViewSystem::Shine(float delay) {
  constexpr float kDuration = 0.8f;
  constexpr int kAboveMirror = 10;
  int mine = _requests++;
  co_await Delay(delay, DisposeCancellation());
  // Delays differ, so a later request can wake first. If request 0 waits 0.6 seconds and request 1
  // only 0.1, request 1 sets _lastShone to 1, and request 0 then finds 0 < 1 and ends.
  if (mine < _lastShone) co_return;
  _lastShone = mine;
  // Stops a gleam that is still running. The new source is linked to the system's disposal, so
  // either can end the next one.
  _shine.Cancel();
  _shine = CancellationSource::Linked({DisposeCancellation()});
  for (auto& card : _openReflections) {
    auto& shiny = card.cardView().View->Shiny();
    shiny.Owner().Get<Common::CanvasSpriteRenderer>()->SetOrder(kAboveMirror);
    shiny.Play(kDuration, _shine.Token()).Forget();
  }
  _sound.PlayOver(DisposeCancellation());
}

// ---- the mirrors

ReflectionCardAnimationViewSystem::ReflectionCardAnimationViewSystem(Needs needs)
    : ReactiveObstacleViewSystem(needs, {M::AllOf(M::ReflectionCardVisible).AddedOrRemoved()}) {}

void ReflectionCardAnimationViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    auto& view = *card.reflectionCardView().View;
    if (card.isReflectionCardVisible()) {
      view.SetShow();
    } else {
      view.SetHide();
      _sound.PlayOver(DisposeCancellation());
    }
  }
}

void TrayCardAnimationForReflectionViewSystem::Execute() {
  if (_requests.IsEmpty()) return;
  // Clearing the flags uses up the requests, so several in one pass hide the tray's mirror just
  // once.
  for (auto& card : _requests) card.isReflectionRequestForTrayCardAnimation(false);
  _canvas->TrayReflection().SetHide();
}

}  // namespace Features::Playfield::Reflection::View

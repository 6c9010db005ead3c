/*
 * Lends each card with a back a view from a pool, then places, sizes and opens it to touch. The
 * systems are chained by components: adding CardView is what lets the others give the card its
 * cancellation source, position, scale and interactivity. The pool has to be loaded in
 * OnInitialize before the first Execute. Views go back when a card loses CardView or when the
 * level is torn down, and the cancellation sources still on cards are cancelled at teardown.
 */
#include "playfield/presentation/cards/CardViewSystems.h"

#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "playfield/views/canvas/CanvasParts.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "playfield/views/cards/CardView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {
using glm::vec3;

// ---- Views

namespace Views {

// The groups are taken from _use, not from the moved argument, so _use has to stay declared before
// them.
CreateCardViewSystem::CreateCardViewSystem(Needs needs)
    : _use(std::move(needs)),
      _unseen(_use.PlayField->GetGroup(M::AllOf(M::CardBack).NoneOf(M::CardView))),
      _seen(_use.PlayField->GetGroup(M::CardView)) {}

// Execute uses _cards without a check, so this must have finished before it runs.
Task<> CreateCardViewSystem::OnInitialize(CancellationToken token) {
  constexpr int kPoolSize = 50;
  Resources().Attach(_use.Assets);
  auto prefab = co_await _use.Assets->LoadAsync<CardView>("BaseCard", token);
  _cards = _use.Pool->GetPoolReference(prefab, kPoolSize);
  Resources().Attach(_cards);
  // When the game ends, these go before the level does.
  Resources().Attach([self = Weak<CreateCardViewSystem>(Self(this))] {
    // The weak reference keeps the stored resources from holding the system alive. Once _cards is
    // null, the removal handler and TearDown give nothing back.
    if (auto system = self.lock()) system->_cards = nullptr;
  });
}

void CreateCardViewSystem::Initialize() {
  // Cards that already exist get their views at once.
  Execute();
  _returning = _seen.OnRemoved([this](PlayFieldEntity&, const Common::Ecs::GroupChange& change) {
    // The view comes from the change because the card has already lost the component.
    if (_cards) _cards->Return(change.As<::Ecs::Components::Playfield::Views::CardViewComponent>().View);
  });
}

void CreateCardViewSystem::Execute() {
  // New views wait here, at a height of 10000, until another system places them.
  constexpr vec3 kOutOfSight(0, 10000, 0);
  for (auto& card : _unseen) {
    bool isInStack = card.hasStackCard() || card.hasExtraStackCard();
    auto& view = _cards->Get(isInStack ? _use.Canvas->StackTransform() : _use.Canvas->PlayfieldTransform());
    // A view from the pool may still have the scale of the card that used it before.
    view.Owner().SetScale(vec3(1));
    view.SetCamera(_use.Canvas->Camera());
    view.SetCreationIndex(card.CreationIndex());
    view.Owner().SetPosition(kOutOfSight);
    // The view is set up before it is added, since adding it wakes the systems that place and size
    // it. It also moves the card from _unseen to _seen, so it gets one view only.
    card.AddCardView(view);
    card.AddSortingGroup(view.SortingGroup());
  }
}

// A level may end with cards in play. The pool takes them back before the canvas ends, and they with it.
void CreateCardViewSystem::TearDown() {
  // Without this, a card losing CardView later would return the same view a second time, as the
  // loop below leaves the component on the card.
  _returning.Dispose();
  if (!_cards) return;
  for (auto& card : _seen) _cards->Return(card.cardView().View);
}

// A card that has lost its source gets a new one on the next pass, since it matches the group
// again.
CreateCardCancellationTokenSourceSystem::CreateCardCancellationTokenSourceSystem(Ref<PlayFieldContext> playField)
    : _cards(playField->GetGroup(M::AllOf(M::CardView).NoneOf(M::CardCancellationTokenSource))) {}
void CreateCardCancellationTokenSourceSystem::Execute() {
  for (auto& card : _cards) card.AddCardCancellationTokenSource(CancellationSource());
}

InitializePlayfieldCardViewSystem::InitializePlayfieldCardViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(
          playField, {M::AllOf(M::CardPosition, M::CardView).NoneOf(M::RequireCardUnfoldAnimation).Added()}) {}
// The state is checked again because it may have changed since the card was collected. A card that
// has yet to unfold is collected when RequireCardUnfoldAnimation goes.
bool InitializePlayfieldCardViewSystem::Filter(PlayFieldEntity& card) {
  return card.hasCardPosition() && card.hasCardView() && !card.isApplyUndoAction() &&
         !card.isRequireCardUnfoldAnimation();
}
void InitializePlayfieldCardViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    auto& view = *card.cardView().View;
    // The view forgets it before the place of the card is used again.
    view.OnClick = [&card] {
      // A click can still arrive after the entity has ended.
      if (card.IsEnabled()) card.isTap(true);
    };
    view.Owner().SetPosition(vec3(card.cardPosition().Position, 0));
  }
}

SizeCardViewSystem::SizeCardViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::CardView, M::CardSize).Added()}) {}
// Cards that are being undone are left alone, so their size isn't set in the middle of that.
bool SizeCardViewSystem::Filter(PlayFieldEntity& card) {
  return card.hasCardView() && card.hasCardSize() && !card.hasUndoMove() && !card.isApplyUndoAction();
}
void SizeCardViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    auto& size = card.cardSize();
    card.cardView().View->SetSize(size.Size);
    // One number scales all axes: 0.8 gives (0.8, 0.8, 0.8).
    card.cardView().View->Owner().SetScale(vec3(size.Scale));
  }
}

CardInteractiveViewSystem::CardInteractiveViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField,
                                  {M::AllOf(M::CardView).Added(), M::AllOf(M::PlayedCard).AddedOrRemoved(),
                                   M::AllOf(M::Opened).AddedOrRemoved(), M::AllOf(M::CardFrontShowed).AddedOrRemoved(),
                                   M::AllOf(M::OutOfViewport).AddedOrRemoved()}) {}
// Stack cards are left out because they are made untouchable elsewhere, and this would make an
// open one touchable again.
bool CardInteractiveViewSystem::Filter(PlayFieldEntity& card) {
  return card.hasCardView() && !card.hasStackCard() && !card.hasAddNCard();
}
void CardInteractiveViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    // A card that has opened but is still turning gives false. When the turn ends, CardFrontShowed
    // is added, which is a trigger, and the answer becomes true.
    bool liesFree = card.isOpened() && card.isCardFrontShowed() && !card.isOutOfViewport();
    bool isWildOnBoard = card.isPlayfieldCard() && card.isWildCard();
    // The value is set both ways, so a card that is played or leaves the viewport stops answering
    // touches too.
    card.cardView().View->SetInteractive(liesFree && !card.hasPlayedCard() && !card.isHiddenCard() && !isWildOnBoard);
  }
}

}  // namespace Views

// ---- the stack

Stack::Views::InitializeStackCardViewSystem::InitializeStackCardViewSystem(
    Ref<PlayFieldContext> playField, Ref<Playfield::Views::PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(playField,
                                  {M::AllOf(M::StackCard, M::CardView).NoneOf(M::RequireCardUnfoldAnimation).Added()}),
      _playField(playField),
      _canvas(std::move(canvas)) {}
// The request is a flag, so several clicks before it is handled ask for one card. The handler uses
// this system, which is why TearDown disposes of the subscription.
void Stack::Views::InitializeStackCardViewSystem::Initialize() {
  _clicked = _canvas->StackClickArea().OnClick.Subscribe([this] { _playField->isRequiredNextStackCard(true); });
}
bool Stack::Views::InitializeStackCardViewSystem::Filter(PlayFieldEntity& card) {
  return card.hasStackCard() && card.hasCardView() && !card.isApplyUndoAction() && !card.isRequireCardUnfoldAnimation();
}
void Stack::Views::InitializeStackCardViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  constexpr float kShadow = 0.1f;  // one upon the other they would be black
  for (auto& card : cards) {
    auto& view = *card.cardView().View;
    // The view may have been touchable on the board before the pool gave it out again.
    view.SetInteractive(false);
    view.Owner().SetScale(vec3(1));
    view.SetSemiVisible(Playfield::Views::CardView::AnimConfig::VisibleAlpha, kShadow);
  }
}

// ---- the end

Cards::CancelCardCancellationTokenSourceSystem::CancelCardCancellationTokenSourceSystem(Ref<PlayFieldContext> playField)
    : _cards(playField->GetGroup(M::CardCancellationTokenSource)) {}
// This stops the animations that run with a card's own token. Turns use the token of their system
// instead and are not reached from here.
void Cards::CancelCardCancellationTokenSourceSystem::TearDown() {
  for (auto& card : _cards) card.cardCancellationTokenSource().Value->Cancel();
}

}  // namespace Features::Playfield

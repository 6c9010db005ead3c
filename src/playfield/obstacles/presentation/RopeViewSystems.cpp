/*
 * Gives ropes, pins and overlays their views, then keeps them in step with the cards they tie. A
 * rope entity gets its view first, is bound to the pivots of its two cards during the deal, and
 * from then on is driven from two sides. Reactive systems answer single events such as a card
 * turning, leaving the board or becoming playable, while the systems derived from the common
 * per-tick base go over all ropes in each tick. They share no fields and meet in the components of
 * the entities, so a pin must exist before any per-tick system sees its rope.
 */
#include "playfield/obstacles/presentation/RopeViewSystems.h"

#include "ecs/components/CardAddons.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/LevelViews.h"
#include "engine/graphics/SpriteRenderer.h"
#include "playfield/obstacles/RopeSystems.h"
#include "playfield/obstacles/presentation/RopeCardViewSystems.h"
#include "playfield/presentation/intro/DealSystems.h"
#include "playfield/views/cards/CardView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Ropes::View {

using Data::PlayFieldUnfoldState;
using Views::Ropes::RopeView;

// The card must already have its pin view; callers that can't be sure of it ask hasRopePinView
// first.
static Views::Ropes::RopePinView& PinOf(const PlayFieldEntity* card) { return *card->ropePinView().View; }
static Engine::Node& PivotOf(const PlayFieldEntity* card) { return card->cardView().View->RopePinPivotTransform(); }

/// None for a card whose tie is one-sided.
static PlayFieldEntity* RopeOf(PlayFieldContext& playField, const PlayFieldEntity& card) {
  // A linear search that compares card addresses. It asks the rope for its cards, not the card for
  // its partner, so callers must be ready for null.
  for (auto& rope : playField.GetGroup(M::RopeView)) {
    auto [first, second] = CardsOf(playField, rope);
    if (first == &card || second == &card) return &rope;
  }
  return nullptr;
}

// Adding the view takes a rope out of this group, so each rope is built once.
CreateRopesAndPinsViewSystem::CreateRopesAndPinsViewSystem(Needs needs)
    : ObstacleViewSystem(needs), _unseen(World().GetGroup(M::AllOf(M::RopeCardIds).NoneOf(M::RopeView))) {}

Task<> CreateRopesAndPinsViewSystem::Load(CancellationToken token) {
  _rope = co_await Use.Assets->LoadAsync<RopeView>("RopeView", token);
  _pin = co_await Use.Assets->LoadAsync<Views::Ropes::RopePinView>("RopePinView", token);
  _overlay = co_await Use.Assets->LoadAsync<Views::Ropes::RopeOverlayView>("RopeOverlayView", token);
}

void CreateRopesAndPinsViewSystem::Execute() {
  auto& layer = Use.Canvas->RopesLayer();
  for (auto& rope : _unseen) {
    rope.AddRopeView(layer.CreateRope(_rope));
    for (auto* card : CardsOf(World(), rope)) {
      // A card that has a pin already keeps it, together with its overlay, so neither component is
      // added a second time.
      if (card->hasRopePinView()) continue;
      card->AddRopePinView(layer.CreateRopePin(_pin));
      card->AddRopeOverlayView(card->cardView().View->AddOn(_overlay, Views::CardView::Place::Group));
    }
  }
}

// ---- the deal

DealRopePlayfieldViewSystem::DealRopePlayfieldViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
    : UnfoldStepSystem(std::move(playField), {PlayFieldUnfoldState::DealRope}),
      _canvas(std::move(canvas)),
      _visible(
          PlayField->GetGroup(M::AllOf(M::CardView, M::VisibleCardView, M::PlayfieldCard).NoneOf(M::DealOutsideCard))) {
}

// The slide is started but not awaited. This step lasts a quarter of a second and the next may
// begin while the board is still moving; both parts share the token, so cancelling the step
// reaches the slide too.
Task<> DealRopePlayfieldViewSystem::Perform(CancellationToken token) {
  constexpr float kUnfoldDelay = 0.25f;
  SlideIn(token).Forget();
  return Delay(kUnfoldDelay, token);
}

Task<> DealRopePlayfieldViewSystem::SlideIn(CancellationToken token) {
  constexpr auto kDealing = Data::Cards::CardAnimationType::DealToPlayfield;
  for (auto& card : _visible) {
    // The mark stays on the card for as long as the board slides. The card itself is put in its
    // place at once, since the layer's movement is what the player sees.
    card.ReplaceCardAnimationType(kDealing);
    Extensions::DealCardToPlayfieldWithoutAnimation(card);
  }
  // The locks are seen already, and stay where they are.
  _canvas->PlayfieldCodeBreakersTransform().SetParent(*_canvas->PlayfieldTransform().Parent());
  // The animation takes no token, so cancelling can be noticed only once it has ended.
  co_await _canvas->RopesLayer().PlayRopesDealAnimationAsync();
  token.ThrowIfCancelled();
  // The locks go back under the board, to move with it again from here on.
  _canvas->PlayfieldCodeBreakersTransform().SetParent(_canvas->PlayfieldTransform());
  Extensions::DealCardsOutOfView(*PlayField);
  for (auto& card : _visible) {
    // Another animation may have replaced the mark during the slide. Comparing the value leaves
    // that one alone.
    if (card.hasCardAnimationType() && card.cardAnimationType().Value == kDealing) card.RemoveCardAnimationType();
  }
}

BindPinToRopeViewSystem::BindPinToRopeViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField,
                                  {M::AllOf(M::VisibleCardView).Added(), M::AllOf(M::PlayFieldUnfold).Added()}),
      _playField(playField) {}

// Triggers that come before the rope step are dropped. The comparison lets later steps pass as
// well, so a card that becomes visible further on in the intro still gets its rope bound.
bool BindPinToRopeViewSystem::Filter(PlayFieldEntity&) {
  return _playField->hasPlayFieldUnfold() &&
         _playField->playFieldUnfold().CurrentUnfoldState >= PlayFieldUnfoldState::DealRope;
}

void BindPinToRopeViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  // The trigger may be the intro step and not a card, so the collected entities are ignored and
  // all ropes are looked at. IsPinned makes repeated runs harmless.
  for (auto& rope : _playField->GetGroup(M::RopeView)) {
    auto& view = *rope.ropeView().View;
    auto [left, right] = CardsOf(*_playField, rope);
    if (view.IsPinned() || (!left->isVisibleCardView() && !right->isVisibleCardView())) continue;
    // BindPins is given the card with the smaller x first. With x of 4 and 1 the two are swapped,
    // so the pivot at 1 comes first; the order of the ids in the rope doesn't matter.
    if (left->cardPosition().Position.x >= right->cardPosition().Position.x) std::swap(left, right);
    view.BindPins(PivotOf(left), PivotOf(right), rope.ropeLengthFactor().Value);
  }
}

// ---- what cards do to their rope

BounceRopeOnCardShowFrontViewSystem::BounceRopeOnCardShowFrontViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::RequestShowCardFront, M::ConnectedCardId).Added(),
                                              M::AllOf(M::PlayFieldUnfold).Added()}),
      _playField(playField),
      _turning(playField->GetGroup(M::AllOf(M::ConnectedCardId, M::CardView, M::Opened).NoneOf(M::CardFrontShowed))) {}

// Cards carry no intro step and pass straight away. The entity that carries it passes only when
// the board is being turned over.
bool BounceRopeOnCardShowFrontViewSystem::Filter(PlayFieldEntity& entity) {
  return !entity.hasPlayFieldUnfold() ||
         entity.playFieldUnfold().CurrentUnfoldState == PlayFieldUnfoldState::TurnOverPlayField;
}

void BounceRopeOnCardShowFrontViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  // Works on all cards that are open but don't show their front yet, not on those that set off the
  // system. That way the intro trigger, which names no card, bounces the right ropes too.
  for (auto& card : _turning) {
    if (auto* rope = RopeOf(*_playField, card)) rope->ropeView().View->Bounce();
  }
}

ChangeRopeLengthOnCardPlayedViewSystem::ChangeRopeLengthOnCardPlayedViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::PresentVisuallyOnPlayfield).Removed()}),
      _playField(playField) {}

// Runs when a card is no longer present on the board, which is the moment it sets off.
void ChangeRopeLengthOnCardPlayedViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    auto* rope = RopeOf(*_playField, card);
    if (!rope) continue;
    auto& view = *rope->ropeView().View;
    auto& partner = PartnerOf(*_playField, card);
    float duration = FollowingDuration(card, partner);
    // The partner's place tells which of the two this is. If the partner lies on the tray, this is
    // the second card and the rope regains its own length; if not, this is the first and the rope
    // shortens. The duration is the one computed for the following card, so rope and card finish
    // together.
    partner.isPlacedOnCurrentTrayPos() ? view.RestoreLength(rope->ropeLengthFactor().Value, duration)
                                       : view.ReduceLength(duration);
  }
}

UpdateRopePinColorViewSystem::UpdateRopePinColorViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField,
                                  {M::AllOf(M::RopePinView).Added(), M::AllOf(M::UnplayableCard).Added(),
                                   M::AllOf(M::RopesWaitingCard).Removed(), M::AllOf(M::RequestShowCardFront).Added(),
                                   M::AllOf(M::CardFrontShowed).Added()}),
      _playField(playField) {}

// A waiting card is passed over here, and is judged when its waiting mark is removed, which is one
// of the triggers.
bool UpdateRopePinColorViewSystem::Filter(PlayFieldEntity& card) {
  return card.hasRopePinView() && card.hasConnectedCardId() && !card.hasPlayedCard() && !card.isRopesWaitingCard();
}

void UpdateRopePinColorViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    auto& partner = PartnerOf(*_playField, card);
    // One held card is enough to turn both pins red. While the intro runs, the partner's face
    // doesn't matter; afterwards a playable pair is still red as long as the partner lies face
    // down and isn't turning.
    bool isFree = !card.isUnplayableCard() && !partner.isUnplayableCard() &&
                  (_playField->hasPlayFieldUnfold() || ShowsItsFace(partner));
    // The verdict holds for the pair, so both pins are set even if just one card changed. The
    // partner may not have its pin yet.
    for (auto* tied : {&card, &partner}) {
      if (tied->hasRopePinView()) isFree ? PinOf(tied).SignalGreen() : PinOf(tied).SignalRed();
    }
  }
}

// ---- in every tick

void EachRopeViewSystem::Execute() {
  for (auto& rope : _ropes) Update(*rope.ropeView().View, CardsOf(*PlayField, rope));
}

// Pins belong to the ropes layer and not to the cards, so they don't move along by themselves and
// are placed anew in each tick.
void UpdateRopesAndPinsViewSystem::Update(RopeView&, Pair cards) {
  for (auto* card : cards) PinOf(card).UpdatePosition(PivotOf(card).WorldPosition());
}

void UpdateRopeSimulationViewSystem::Update(RopeView& rope, Pair cards) {
  // One card inside the viewport keeps the rope swinging; both must be outside before it stops.
  cards[0]->isOutOfViewport() && cards[1]->isOutOfViewport() ? rope.StopSimulation() : rope.StartSimulation();
}

void UpdateRopeAndPinInTrayViewSystem::Update(RopeView& rope, Pair cards) {
  // After a finish request the fading is left to the system for lost levels, and this one must not
  // bring a rope back.
  if (PlayField->isRequestFinish() || cards[0]->isPlayedByWindmillCard() || cards[1]->isPlayedByWindmillCard()) return;
  bool isOnTray = cards[0]->isPlacedOnCurrentTrayPos() && cards[1]->isPlacedOnCurrentTrayPos();
  // Fades start on a change alone. A rope that is hidden comes back as soon as one of its cards is
  // no longer on the tray.
  if (isOnTray != rope.IsHidden()) isOnTray ? rope.FadeOutFast() : rope.FadeIn();
  auto* uppermost = PlayField->trayCardEntity();
  // While the uppermost card is still on its way, the pins stay as they are, so the card below
  // keeps its pin until it is really covered.
  if (!uppermost || !uppermost->isPlacedOnCurrentTrayPos()) return;
  for (auto* card : cards) {
    // If both cards lie on the tray and the second is uppermost, the first one's pin is hidden and
    // the second one's is shown. A card still on the board never counts as covered.
    bool isCovered = card != uppermost && card->isPlacedOnCurrentTrayPos();
    auto& pin = PinOf(card);
    if (isCovered == pin.IsHidden()) continue;
    isCovered ? pin.FadeOutFast() : pin.FadeIn();
    pin.UpdatePosition(PivotOf(card).WorldPosition());
  }
}

void HideOnFinishRopesAndPinsViewSystem::Update(RopeView& rope, Pair cards) {
  // A cleared board keeps its ropes out of this, and a rope that is hidden already isn't faded
  // again.
  if (!PlayField->isRequestFinish() || PlayField->isPlayfieldCleared() || rope.IsHidden()) return;
  if (cards[0]->isPlacedOnCurrentTrayPos() || cards[1]->isPlacedOnCurrentTrayPos()) return;
  for (auto* card : cards) PinOf(card).FadeOut();
  rope.FadeOut();
}

void UpdateRopesOrderingSystem::Update(RopeView& rope, Pair cards) {
  auto orderOf = [](const PlayFieldEntity* card) { return card->cardView().View->SortingGroup().Sorting().Order; };
  // The rope must be sorted before the pins, because they read its new order. For cards with
  // orders 4 and 9 the rope is handed 9, and each pin the greater of the rope's order and its
  // card's.
  rope.UpdateSorting(std::max(orderOf(cards[0]), orderOf(cards[1])));
  for (auto* card : cards) PinOf(card).UpdateSorting(std::max(rope.SortingOrder(), orderOf(card)));
}

}  // namespace Features::Playfield::Ropes::View

#include "playfield/power-ups/presentation/WindmillViewSystems.h"

#include <numbers>

#include "base/WhenAll.h"
#include "common/random/WeightedPick.h"
#include "ecs/ContextsExtensions.h"
#include "ecs/components/CardAddons.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"
#include "playfield/core/StackPlaces.h"
#include "playfield/presentation/PlayPart.h"
#include "playfield/presentation/flights/TrayFlights.h"
#include "playfield/presentation/timeline/Timelines.h"
#include "playfield/views/cards/CardParts.h"
#include "playfield/views/cards/CardTurning.h"
#include "playfield/views/cards/CardView.h"
#include "playfield/views/obstacles/RopeViews.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::PowerUps::Windmill::Visual {
using Data::Cards::CardAnimationType;
using Engine::Ease;
using glm::vec3;

static constexpr float kHalfTurn = std::numbers::pi_v<float>;
static constexpr const char *kChannel = "WindmillAudioChannel", *kEntrySound = "BoosterWindmillEntry",
                            *kPlaySound = "BoosterWindmillPlay";

static CancellationToken TokenOf(const PlayFieldEntity& card) {
  return card.cardCancellationTokenSource().Value->Token();
}

/// The light lies over the card and over its stand-in.
static Task<> Shine(EntityRef<PlayFieldEntity> card, float delay, float duration) {
  auto token = TokenOf(*card);
  // If the card goes during the delay, the cancellation leaves here and the views below aren't
  // touched.
  co_await Delay(delay, token);
  card->cardView().View->Shiny().Play(duration, token).Forget();
  card->windmillCardView().View->Shiny().Play(duration, token).Forget();
}

// ---- its deal

PowerUpWindmillInitializeViewSystem::PowerUpWindmillInitializeViewSystem(BoosterViewNeeds needs)
    : SetViewSystem(std::move(needs), "WindmillCard", M::AllOf(M::WindmillCard).NoneOf(M::WindmillCardView)) {}
void PowerUpWindmillInitializeViewSystem::SetView(PlayFieldEntity& card) {
  card.AddWindmillCardView(Use.Canvas->Create(Template, Use.Canvas->LocationViewTransform()));
}

Task<> PowerUpWindmillAddCardInStackViewSystem::OnInitialize(CancellationToken token) {
  Resources().Attach(_use.Assets);
  _sound = co_await LoadLevelSound(_use, kEntrySound, kChannel, token);
}

Task<> PowerUpWindmillAddCardInStackViewSystem::Perform(CancellationToken token) {
  constexpr float kShinesDelay = 1.3f, kShinesDuration = 1.7f;
  EntityRef<PlayFieldEntity> card(PlayField->GetGroup(M::WindmillCardView).First());
  PlayField->isRequestToPlayWindmillCardDealAnimation(false);
  card->ReplaceCardAnimationType(CardAnimationType::DealWindmillCard);
  card->isVisibleCardView(true);
  _sound->Play(token);
  Shine(card, kShinesDelay, kShinesDuration).Forget();
  co_await PlayPart(card->windmillCardView().View->PlayDropDealAnimation(TokenOf(*card)), token);
  co_await PlayPart(DropIntoStack(*card), token);
  SetParentToStackCard(*card, *_use.Canvas);
  EndCardAnimation(*card);
}

Task<> PowerUpWindmillAddCardInStackViewSystem::DropIntoStack(PlayFieldEntity& card) {
  // The card waits 0.6 s, then flies until 1.5 s. The tilt of -15 degrees (half a turn / 12) peaks
  // halfway, at 1.05 s, and is gone on landing. The scale falls from 2 to 1 between 0.6 and 0.87
  // s.
  constexpr float kHold = 0.6f, kTilted = 1.05f, kEnd = 1.5f, kShrink = 0.27f, kLayoutHold = 1.275f,
                  kTilt = -kHalfTurn / 12;
  auto token = TokenOf(card);
  auto& view = *card.cardView().View;
  auto& node = view.Owner();
  vec3 start = card.windmillCardView().View->Owner().WorldPosition(), flat(0);
  vec3 target = Extensions::GetStackCardPositionRelativeToStack(card, *PlayField, _use.Canvas->StackTransform());
  node.SetParent(_use.Canvas->PlayfieldTransform());
  node.SetScale({2, 2, 1});
  node.SetWorldPosition(start);
  Views::Extension::SetAngle(view, flat);
  Timeline::ApplyTimelinePosition(card, node, {{0, start}, {kHold, start}, {kEnd, target, Ease::InOutSine}}, token);
  Timeline::ApplyTimelineInRadCardRotationXY(
      card, {{0, flat}, {kHold, flat}, {kEnd, {0, -kHalfTurn, 0}, Ease::InOutSine}}, token);
  Timeline::ApplyTimelineInRadCardRotationZ(
      card, {{0, flat}, {kHold, flat}, {kTilted, {0, 0, kTilt}, Ease::InOutSine}, {kEnd, flat}}, token);
  // Runs out 0.225 s before landing. RequestToSetupPlayedByWindmillSystem watches this timer too,
  // but its filter passes over a card that is still visible, so the deal raises no wind.
  card.ReplaceTimer(kLayoutHold, kLayoutHold);
  card.isStackLayout(true);
  return WhenAll(TaskList(ScaleTo(node, 1, kShrink).By(Ease::InSine).After(kHold).Await(token),
                          Timeline::WaitForTimelineEnd(*PlayField, card, token)));
}

// ---- its draw

MoveWindmillFromStackToTrayViewSystem::MoveWindmillFromStackToTrayViewSystem(BoosterViewNeeds needs)
    : _use(std::move(needs)),
      _drawn(
          _use.PlayField->GetGroup(M::AllOf(M::WindmillCardView, M::HiddenCard, M::StackLayout)
                                       .NoneOf(M::PlacedOnCurrentTrayPos, M::CardAnimationType, M::ApplyUndoAction))) {}

Task<> MoveWindmillFromStackToTrayViewSystem::OnInitialize(CancellationToken token) {
  Resources().Attach(_use.Assets);
  _sound = co_await LoadLevelSound(_use, kPlaySound, kChannel, token);
}

void MoveWindmillFromStackToTrayViewSystem::Execute() {
  constexpr float kShinesDelay = 0.1f, kShinesDuration = 1.3f;
  constexpr int kAboveTray = 20000;
  auto* card = _drawn.First();
  // Also null for a windmill that is animating or being undone, since the group leaves out both.
  if (!card) return;
  Shine(card, kShinesDelay, kShinesDuration).Forget();
  card->ReplaceDepthOrder(kAboveTray);
  Views::PlayMoveFromStackToTrayAnimation(*_use.PlayField, *card, _use.Canvas, TokenOf(*card),
                                          card->isAlwaysShowFront())
      .Forget();
  _sound->Play(DisposeCancellation());
  _use.PlayField->isPowerUpAnimationProcess(true);
}

PowerUpWindmillPlayCardViewSystem::PowerUpWindmillPlayCardViewSystem(Ref<PlayFieldContext> playField,
                                                                     Ref<PlayfieldCanvas> canvas)
    : _playField(std::move(playField)),
      _canvas(std::move(canvas)),
      _landed(_playField->GetGroup(
          M::AllOf(M::WindmillCardView, M::HiddenCard, M::PlacedOnCurrentTrayPos, M::VisibleCardView)
              .NoneOf(M::CardAnimationType))) {}

void PowerUpWindmillPlayCardViewSystem::Execute() {
  constexpr float kUntilWind = 1;
  auto* card = _landed.First();
  // The request stays up until the card has landed, and a landed card waits for the request, so
  // either may come first.
  if (!card || !_playField->isRequestToPlayWindmillCardAnimation()) return;
  _playField->isRequestToPlayWindmillCardAnimation(false);
  auto& standIn = *card->windmillCardView().View;
  standIn.Owner().SetWorldPosition(_canvas->TrayTransform().WorldPosition());
  // Takes the card out of _landed. It has to happen before the timer ends, since the wind's filter
  // wants a card that is no longer visible.
  card->isVisibleCardView(false);
  // For a canvas of 1000 by 600 this is (550, 300).
  card->cardView().View->Owner().SetPosition(
      vec3(_canvas->Owner().Size() / 2.f + glm::vec2(50, 0), 0));  // an undo brings it from there
  // The removal of this timer after 1 s is what raises the wind.
  card->ReplaceTimer(kUntilWind, kUntilWind);
  standIn.PlayMoveFromTrayAnimation(DisposeCancellation()).Forget();
}

// ---- the wind

RequestToSetupPlayedByWindmillSystem::RequestToSetupPlayedByWindmillSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::WindmillCard, M::Timer).Removed()}), _playField(playField) {}

// Both groups build on this: _inSight holds the cards still to go, _waiting only those of them
// that are played and not yet flying.
static constexpr auto kBlownCard = M::AllOf(M::PlayedByWindmillCard, M::PlayfieldCard, M::CardView, M::VisibleCardView);

PowerUpWindmillPlayedCardsViewSystem::PowerUpWindmillPlayedCardsViewSystem(Ref<PlayFieldContext> playField,
                                                                           Ref<PlayfieldCanvas> canvas,
                                                                           Ref<IRandom> random)
    : _playField(std::move(playField)),
      _canvas(std::move(canvas)),
      _random(std::move(random)),
      _inSight(_playField->GetGroup(kBlownCard)),
      _waiting(_playField->GetGroup(kBlownCard.AllOf(M::PlayedCard).NoneOf(M::CardAnimationType))) {}

void PowerUpWindmillPlayedCardsViewSystem::Execute() {
  if (!_playField->isRequestToSetupPlayedByWindmillAnimation()) return;
  // FlyOff sets CardAnimationType, which takes the card out of _waiting, so the next tick gets
  // another one.
  if (auto* card = _waiting.First()) FlyOff(card).Forget();
  // Flying cards still count here. If the windmill has left no such card in sight, the request
  // ends in the same tick.
  if (!_inSight.IsEmpty()) return;
  _playField->isRequestToSetupPlayedByWindmillAnimation(false);
  _playField->isPowerUpAnimationProcess(false);
  // No card has turned over meanwhile: those that have come free do it now.
  for (auto& card : _playField->GetGroup(M::AllOf(M::PlayfieldCard, M::Opened).NoneOf(M::CardFrontShowed)))
    card.isRequestShowCardFront(true);
}

Task<> PowerUpWindmillPlayedCardsViewSystem::FlyOff(EntityRef<PlayFieldEntity> card) {
  constexpr float kLift = 0.525f, kAcrossScreen = 2.25f, kTowardsEye = -80;
  auto token = TokenOf(*card);
  card->ReplaceCardAnimationType(CardAnimationType::PlayingWindmillPlayedCards);
  // For a card on a rope this removal is what wakes PowerUpWindmillHideRopesAndPinsSystem.
  card->isPresentVisuallyOnPlayfield(false);
  auto& view = *card->cardView().View;
  vec3 start = view.Owner().WorldPosition(), angle = view.VirtualRealAngle();
  vec3 onScreen = start - _canvas->LocationViewTransform().WorldPosition();
  // The flight ends one width to the right of the location view's origin but covers at least half
  // a width. With width 1000, x -300 gives distance 1300 and 2.925 s; x 700 gives 500 and 1.125 s,
  // the shortest time, so the last key still comes after kLift.
  float width = _canvas->Owner().Size().x, distance = std::max(width - onScreen.x, width / 2);
  float duration = kAcrossScreen * distance / width;
  // Cards below the origin are blown down, the others up, by 30 to 300.
  float rise = Common::NextFloat(*_random, 30, 300) * (onScreen.y < 0 ? -1.f : 1.f);
  // From 360 to 540 degrees about y, and up to 15 either way about z; dividing by 180 makes
  // degrees into parts of kHalfTurn.
  vec3 turned = kHalfTurn * vec3{0, Common::NextFloat(*_random, 2, 3), Common::NextFloat(*_random, -15, 15) / 180};
  Timeline::ApplyTimelinePosition(*card, view.Owner(),
                                  {{0, start},
                                   {kLift, start + vec3(0, 0, kTowardsEye), Ease::InSine},
                                   {duration, start + vec3(distance, rise, kTowardsEye), Ease::InOutSine}},
                                  token);
  Timeline::ApplyTimelineInRadCardRotationXYZ(*card, {{0, angle}, {kLift, angle, Ease::InSine}, {duration, turned}},
                                              token);
  // If the card's token is cancelled or the flight fails, the lines below still run. Without them
  // the card would stay in _inSight and hold the request up.
  co_await PlayPart(Timeline::WaitForTimelineEnd(*_playField, *card, token), DisposeCancellation());
  // Keeps the card out of the last loop in Execute, which asks open cards without this mark to
  // turn over.
  card->isCardFrontShowed(true);
  card->isVisibleCardView(false);
  EndCardAnimation(*card);
}

PowerUpWindmillRemoveCodeBreaker::PowerUpWindmillRemoveCodeBreaker(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _removed(_playField->GetGroup(
          M::AllOf(M::CodeBreakerView, M::HiddenCard, M::PlayedByWindmillCard, M::PresentVisuallyOnPlayfield)
              .NoneOf(M::UnplayableCard, M::CardAnimationType, M::RequiredPlayRemoveCodeBreakerAnimation))) {}
void PowerUpWindmillRemoveCodeBreaker::Execute() {
  if (!_playField->isRequestToSetupPlayedByWindmillAnimation()) return;
  // The flag also takes the lock out of _removed, so it is asked once.
  for (auto& codeBreaker : _removed) codeBreaker.isRequiredPlayRemoveCodeBreakerAnimation(true);
}

PowerUpWindmillHideRopesAndPinsSystem::PowerUpWindmillHideRopesAndPinsSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::ConnectedCardId, M::PresentVisuallyOnPlayfield).Removed()}),
      _playField(playField) {}
void PowerUpWindmillHideRopesAndPinsSystem::Execute(EntitySpan<PlayFieldEntity>) {
  for (auto& rope : _playField->GetGroup(M::AllOf(M::RopeCardIds, M::RopeView))) {
    auto [first, second] = rope.ropeCardIds().Value;
    auto ends = {GetEntityWithId(*_playField, first), GetEntityWithId(*_playField, second)};
    // The mark counts, not the take-off: with both cards marked, the rope goes when the first of
    // them leaves; with only one marked, it stays.
    if (rope.ropeView().View->IsHidden() ||
        !std::ranges::all_of(ends, [](auto* card) { return card->isPlayedByWindmillCard(); }))
      continue;
    for (auto* card : ends) card->ropePinView().View->FadeOut();
    rope.ropeView().View->FadeOut();
  }
}

}  // namespace Features::Playfield::PowerUps::Windmill::Visual

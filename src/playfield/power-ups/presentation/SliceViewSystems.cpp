/*
 * Plays the cutting of the sliced cards with three systems that share state through components.
 * The first gives a card its effect view and marks it as animating. The second lets one card at a
 * time fly to that view, hides the card there and has the effect play the cut. The third reacts
 * when a card stops animating and, once none is left, moves the intro on. The marks therefore have
 * to be set before the flights begin.
 */
#include "playfield/power-ups/presentation/SliceViewSystems.h"

#include <numbers>

#include "base/WhenAll.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"
#include "playfield/core/PlayRule.h"
#include "playfield/power-ups/PlayAway.h"
#include "playfield/presentation/PlayPart.h"
#include "playfield/presentation/timeline/Timelines.h"
#include "playfield/views/cards/CardView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::PowerUps::SliceCards::Visual {
using Engine::Ease;
using glm::vec3;

PowerUpSliceCardInitializeViewSystem::PowerUpSliceCardInitializeViewSystem(BoosterViewNeeds needs)
    : SetViewSystem(std::move(needs), "SlicedCardView",
                    M::AllOf(M::SlicedCardByPowerUp, M::PresentVisuallyOnPlayfield).NoneOf(M::SlicedCardView)) {}
void PowerUpSliceCardInitializeViewSystem::SetView(PlayFieldEntity& card) {
  card.AddSlicedCardView(Use.Canvas->Create(Template, Use.Canvas->LocationViewTransform()));
  // Set before take-off, so that cards still waiting for their turn count in _uncut and the first
  // finished cut can't end the step.
  card.ReplaceCardAnimationType(Data::Cards::CardAnimationType::SliceCard);
  card.isRequireCardUnfoldAnimation(true);
}

PowerUpSliceCardViewSystem::PowerUpSliceCardViewSystem(BoosterViewNeeds needs)
    : _use(std::move(needs)),
      _waiting(_use.PlayField->GetGroup(M::AllOf(M::SlicedCardView, M::PresentVisuallyOnPlayfield))) {}

Task<> PowerUpSliceCardViewSystem::OnInitialize(CancellationToken token) {
  Resources().Attach(_use.Assets);
  // In playing order: _removeCardBoosterIndex picks from this list, so the indexes 0 to 2 are
  // valid and at() throws beyond them.
  for (auto* name : {"AudioBoosterRemoveCardsStart", "AudioBoosterRemoveCardsMid", "AudioBoosterRemoveCardsEnd"}) {
    auto sound = co_await LoadLevelSound(_use, name, "SliceCardAudioChannelName", token);
    _sounds.push_back(std::move(sound));
  }
}

void PowerUpSliceCardViewSystem::Execute() {
  if (!_waiting.IsEmpty() && !std::exchange(_isAnimationProcess, true)) AnimateSliceCards(_waiting.First()).Forget();
}

Task<> PowerUpSliceCardViewSystem::AnimateSliceCards(EntityRef<PlayFieldEntity> card) {
  auto token = DisposeCancellation();
  size_t index = _removeCardBoosterIndex++;
  auto& effect = *card->slicedCardView().View;
  effect.CopyFront(*card->cardView().View);
  effect.MirrorCard(index % 2 == 1);
  // Takes the card out of _waiting, so that the next flight gets another one.
  card->isPresentVisuallyOnPlayfield(false);
  _use.PlayField->isPowerUpAnimationProcess(true);
  _sounds.at(index)->Play(token);

  // Runs beside the flight: the cut starts 0.55 s after take-off, 0.2 s before the 0.75 s flight
  // ends.
  auto cut = PlayPart(PlaySliceAnimation(card), token);
  co_await PlayPart(Fly(card), token);
  card->isRequireCardUnfoldAnimation(false);
  card->isCardFrontShowed(true);
  card->isVisibleCardView(false);
  // Frees the next card to take off while this cut is still playing.
  _isAnimationProcess = false;
  co_await std::move(cut);
  EndCardAnimation(*card);
}

Task<> PowerUpSliceCardViewSystem::Fly(EntityRef<PlayFieldEntity> card) {
  constexpr float kDuration = 0.75f, kArcHeight = 350, kTurn = 2 * std::numbers::pi_v<float>;
  auto token = card->cardCancellationTokenSource().Value->Token();
  auto& node = card->cardView().View->Owner();
  vec3 place = node.WorldPosition(), end = card->slicedCardView().View->Owner().WorldPosition();
  auto half = GetHalfVisibleSize(*_use.PlayField, *_use.Canvas);
  // A card outside the visible area starts from its edge: with end.x 0 and half.x 500, x 900
  // becomes 500. Depth is kept.
  vec3 start(glm::clamp(glm::vec2(place), glm::vec2(end) - half, glm::vec2(end) + half), place.z);
  if (start == place) {
    // Only a card that the clamp left in place gets these keys: y rises by 350 until 0.375 s and
    // is at end.y at 0.75 s.
    Timeline::ApplyTimelinePosition(
        *card, node, Engine::Along::Y,
        {{0, start.y}, {kDuration / 2, start.y + kArcHeight, Ease::OutSine}, {kDuration, end.y, Ease::InSine}}, token);
  }
  Timeline::ApplyTimelinePosition(*card, node, {{0, start}, {kDuration, end, Ease::InSine}}, token);
  // A whole turn, so the card arrives upright. One that comes from the left turns the other way.
  Timeline::ApplyTimelineInRadCardRotationXYZ(
      *card, {{Timeline::FromHere}, {kDuration, {0, 0, start.x < end.x ? -kTurn : kTurn}, Ease::InSine}}, token);
  card->ReplaceTimer(kDuration, kDuration);  // meanwhile it is drawn above the board
  return WhenAll(TaskList(ScaleTo(node, vec3(1.5f, 1.5f, 1), kDuration).By(Ease::InSine).Await(token),
                          Timeline::WaitForTimelineEnd(*_use.PlayField, *card, token)));
}

Task<> PowerUpSliceCardViewSystem::PlaySliceAnimation(EntityRef<PlayFieldEntity> card) {
  constexpr float kDelay = 0.55f;
  co_await Delay(kDelay, DisposeCancellation());
  co_await card->slicedCardView().View->PlayCut(Extensions::IsRed(*card), DisposeCancellation());
}

FinishSliceCardAnimation::FinishSliceCardAnimation(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::SlicedCardView, M::CardAnimationType).Removed()}),
      _playField(playField),
      _uncut(
          playField->GetGroup(M::AllOf(M::SlicedCardView).AnyOf(M::CardAnimationType, M::RequireCardUnfoldAnimation))) {
}
bool FinishSliceCardAnimation::Filter(PlayFieldEntity&) {
  // Which card has finished doesn't matter, only that none is left. Outside this step the same
  // removal must not push the intro on.
  return _uncut.IsEmpty() && IsIntroAt(*_playField, Data::PlayFieldUnfoldState::SliceCard);
}
void FinishSliceCardAnimation::Execute(EntitySpan<PlayFieldEntity>) {
  _playField->isPowerUpAnimationProcess(false);
  _playField->isRequiredNextUnfoldState(true);
}

}  // namespace Features::Playfield::PowerUps::SliceCards::Visual

/*
 * Shows an undo on screen: it chooses where restored cards fly to, plays the flights, and shows or
 * hides the undo button. While a move is recorded, the two Record methods write a place into
 * snapshots that already exist, so they must run after the members that create those. Once an undo
 * has put a card back, its mark picks the flight: UndoMove leads to UndoMoveCardSystem,
 * UndoToStack to MoveToStackUndoSystem. Each flight takes off its mark when it has finished.
 */
#include "playfield/boosters/presentation/UndoViewSystems.h"

#include <numbers>

#include "base/WhenAll.h"
#include "common/animation/DravEase.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "engine/motion/Tween.h"
#include "playfield/boosters/undo/PlayfieldUndoExtension.h"
#include "playfield/card-generator/ExtraStackCards.h"
#include "playfield/core/StackPlaces.h"
#include "playfield/presentation/timeline/Timelines.h"
#include "playfield/views/boosters/ExtraWildCardHolderView.h"
#include "playfield/views/boosters/StreakMeterView.h"
#include "playfield/views/cards/CardTurning.h"
#include "playfield/views/cards/CardView.h"
#include "presentation/windows/UIView.h"
#include "presentation/windows/info/InfoViews.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Undo {
using namespace Extensions::PlayfieldUndoExtension;
using Data::Cards::CardAnimationType;
using Engine::Ease;
using Extensions::ExtraCards;
using glm::vec3;
using Playfield::Views::Extension::RotateInRadLikeInDravSpaceXYZ;

// Half a turn about the y axis, in radians, shows the back; a y angle of 0 shows the front.
static constexpr float kFaceDown = -std::numbers::pi_v<float>;

// ---- where they will fly to

static void SendBackTo(PlayFieldContext& playField, const std::vector<PlayFieldEntity*>& cards, vec3 place) {
  for (auto* card : cards) {
    auto* snapshot = FindSnapshot(playField, *card);
    // The place goes into the snapshot and not onto the live card, so it takes effect when an undo
    // restores that state. A card without a record is skipped.
    if (snapshot) snapshot->ReplaceUndoMove(place);
  }
}

void Views::AddUndoStep::SetUndoStepToAddNCardVisualSystem::Record(PlayFieldEntity& card) {
  if (!IsMove(card) || !card.isRequestPlayCard() || !card.hasAddNCard() || !card.hasCardView()) return;
  auto cards = Extensions::TryGetAllExtraStackCards(World(), card, ExtraCards::All);
  if (cards.empty()) Logger().Error("There is no extraStackCards for SetUndoStepToAddNCardVisualSystem");
  // The add-N card joins the list because SetUndoStepToAddNCardSystem gives its snapshot no
  // UndoMove. It gets its place here even when no added cards were found.
  cards.push_back(&card);
  SendBackTo(World(), cards, vec3(card.cardPosition().Position, 0));
}

void Views::AddUndoStep::SetUndoStepToStreakCardVisualSystem::Record(PlayFieldEntity& reward) {
  constexpr vec3 kOffset(200, 300, 0);
  if (!IsMove(reward) || reward.isHiddenCard() || !reward.hasStreakCardReward()) return;
  auto cards =
      Extensions::TryGetExtraStackCards(World(), reward, reward.streakCardReward().Multiplier, ExtraCards::All);
  if (cards.empty()) Logger().Error("There is no extraStackCards for SetUndoStepToStackCardVisualSystem");
  // This is a world position, as Fly expects for cards that are neither playfield cards nor added
  // by an add-N card. With the holder at (10, 20, 0) the place is (210, 320, 0).
  SendBackTo(World(), cards, _canvas->StreakMeter().CardHolder().WorldPosition() + kOffset);
}

Views::SetUndoStepToReflectionViewSystem::SetUndoStepToReflectionViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::ReflectionCard, M::Tap).Added()}), _playField(playField) {}
bool Views::SetUndoStepToReflectionViewSystem::Filter(PlayFieldEntity& card) {
  return card.isTap() && !card.isApplyUndoAction() && card.hasReflectionCard() &&
         card.reflectionCard().CardFace != Data::Cards::CardFaceType::NONE;
}
void Views::SetUndoStepToReflectionViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    // The tap is cleared before the snapshot is taken, so an undo cannot bring it back and set off
    // the same change again. The snapshot in turn comes before the swap, so that it still holds
    // the reflection.
    card.isTap(false);
    CreateUndoStep(*_playField, card);
    auto [face, suit] = card.reflectionCard();
    card.AddClassicCard(face, suit);
    card.RemoveReflectionCard();
    card.isReflectionCardVisible(false);
    card.isReflectionRequestForTrayCardAnimation(true);
  }
}

// ---- the button

Views::AvailableUndoViewSystem::AvailableUndoViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(
          playField, {M::AllOf(M::UndoStep).AddedOrRemoved(), M::AllOf(M::PlayfieldCleared).AddedOrRemoved()}),
      _playField(playField),
      _canvas(std::move(canvas)),
      _steps(playField->GetGroup(M::UndoStep)) {}
void Views::AvailableUndoViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  auto& button = _canvas->UndoPriceView().View();
  (_steps.IsEmpty() || _playField->isPlayfieldCleared() ? button.Hide() : button.Show()).Forget();
}

// ---- flights

namespace Actions::Views {

UndoMoveCardSystem::UndoMoveCardSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
    : _canvas(std::move(canvas)),
      _restored(playField->GetGroup(M::AllOf(M::UndoMove, M::ApplyUndoAction, M::CardView))) {}

void UndoMoveCardSystem::Execute() {
  for (auto& card : _restored) {
    Fly(card).Forget();
    if (card.hasValueChanger()) card.isFadeInValueChangerView(true);
  }
}

Task<> UndoMoveCardSystem::Fly(EntityRef<PlayFieldEntity> card) {
  constexpr float kDuration = 0.5f;
  auto token = BeginCardAnimation(*card, CardAnimationType::Undo);
  auto& view = *card->cardView().View;
  auto& node = view.Owner();
  node.SetParent(card->isStreakCardRewardAddedCard() ? _canvas->StackTransform() : _canvas->PlayfieldTransform());

  // A corner wild card may have been recorded with a zero place, because FlyBack falls back to
  // that without a CardPosition. The holder is asked for its position now instead.
  vec3 place = card->isCornerWildCard() ? _canvas->ExtraWildCardHolder().CanvasScale().WorldPosition()
                                        : card->undoMove().StartPosition;
  // Board cards store a place local to the playfield, which is the parent set above; others, such
  // as a streak's cards, store a world position.
  bool isOnBoard = card->isPlayfieldCard() || card->isAddNCardAddedCard();
  auto move = isOnBoard ? MoveTo(node, place, kDuration) : MoveWorldTo(node, place, kDuration);
  bool isFaceUp = card->isOpened() || card->isAlwaysShowFront() || card->isWildCard() || card->hasAddNCard();
  vec3 from = view.VirtualRealAngle();
  if (card->isUndoFromOutside()) from.y = 0;
  // For example, a closed card with a rotation of 0.2 ends at (0, -pi, 0.2), and an open one
  // without rotation at (0, 0, 0).
  vec3 to(0, isFaceUp ? 0 : kFaceDown, card->hasCardRotation() ? card->cardRotation().Angle : 0);
  co_await WhenAll(TaskList(move.By(Ease::InOutSine).Await(token),
                            ScaleTo(node, card->hasCardSize() ? card->cardSize().Scale : 1, kDuration)
                                .By(Common::DravEase::INTERPOLATION_SMOOTHERSTEP_OUT)
                                .Await(token),
                            RotateInRadLikeInDravSpaceXYZ(view, from, to, kDuration).By(Ease::InOutSine).Await(token)));
  // A cancelled flight stops here and leaves the marks as they are, since a newer animation of the
  // card may depend on them.
  token.ThrowIfCancelled();
  card->isUndoFromOutside(false);
  if (card->isPlayfieldCard()) card->isCardFrontShowed(isFaceUp);  // else a covered card would be turned over twice
  EndCardAnimation(*card);
  // The mark may have gone during the flight. Its removal wakes
  // DisableCardViewAfterUndoMoveSystem, so it comes last.
  if (card->hasUndoMove()) card->RemoveUndoMove();
}

MoveToStackUndoSystem::MoveToStackUndoSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
    : _playField(std::move(playField)),
      _canvas(std::move(canvas)),
      _restored(_playField->GetGroup(M::AllOf(M::UndoToStack, M::ApplyUndoAction, M::CardView))) {}

void MoveToStackUndoSystem::Execute() {
  for (auto& card : _restored) Fly(card).Forget();
}

Task<> MoveToStackUndoSystem::Fly(EntityRef<PlayFieldEntity> card) {
  constexpr float kDuration = 0.25f, kHalf = kDuration / 2, kShadowInStack = 0.1f;
  constexpr vec3 kLift(0, 20, -100);
  auto token = BeginCardAnimation(*card, CardAnimationType::UndoToStack);
  SetParentToStackCard(*card, *_canvas);
  auto& view = *card->cardView().View;
  view.SetSemiVisible(1, kShadowInStack);
  vec3 end = Extensions::GetStackCardPositionRelativeToStack(*card, *_playField, _canvas->StackTransform());
  vec3 middle = (view.Owner().WorldPosition() + end) / 2.f + kLift;
  // The keys are the present place at 0, the raised middle at 0.125 s and the end at 0.25 s. The
  // card speeds up to the middle and slows down after it.
  Timeline::ApplyTimelinePosition(
      *card, view.Owner(), {{Timeline::FromHere}, {kHalf, middle, Ease::InSine}, {kDuration, end, Ease::OutSine}},
      token);
  vec3 angle(0, card->isAlwaysShowFront() ? 0 : kFaceDown, 0);
  auto turning =
      RotateInRadLikeInDravSpaceXYZ(view, view.VirtualRealAngle(), angle, kDuration).By(Ease::Linear).Await(token);

  co_await Timeline::WaitForTimelineKeyIndexEnd(*_playField, *card, M::TimelinePosition, 1, token);
  // RecordDraw switched StackLayout off in the snapshot. It comes back on when key 1, the middle,
  // is reached, so the first half of the flight runs without it.
  card->isStackLayout(true);
  co_await Timeline::WaitForTimelineEnd(*_playField, *card, token);
  co_await std::move(turning);
  card->isUndoToStack(false);
  EndCardAnimation(*card);
}

InvokeStreakCardRewardCancellationTokenOnUndoApplySystem::InvokeStreakCardRewardCancellationTokenOnUndoApplySystem(
    Ref<PlayFieldContext> playField)
    : _restored(playField->GetGroup(M::AllOf(M::ApplyUndoAction, M::StreakCardCancellationTokenSource))) {}
void InvokeStreakCardRewardCancellationTokenOnUndoApplySystem::Execute() {
  for (auto& reward : _restored) {
    // The fresh source is in place before the old one is cancelled, so code that runs in response
    // to Cancel and reads the component does not find a cancelled source.
    std::exchange(reward.streakCardCancellationTokenSource().Value, CancellationSource())->Cancel();
  }
}

DisableCardViewAfterUndoMoveSystem::DisableCardViewAfterUndoMoveSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::UndoMove).Removed()}) {}
void DisableCardViewAfterUndoMoveSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) card.isVisibleCardView(false);
}

}  // namespace Actions::Views
}  // namespace Features::Playfield::Undo

/*
 * Flies marked wild cards one at a time from the board to the tray and on to the corner holder.
 * Execute starts a pass over the queue when cards wait and no pass is running; the pass takes the
 * first card, plays its flight and asks the queue again. A flight first takes its card out of the
 * queue, then starts the timelines that move and turn it, and waits on their keys to time the
 * shine on the tray's wild card and on the holder's. The flag shared by Execute and the pass keeps
 * two passes from overlapping.
 */
#include "playfield/boosters/presentation/ProcessWildCardToTrayToCornerViewSystem.h"

#include <numbers>

#include "base/RaisedFlag.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "engine/motion/Tween.h"
#include "playfield/boosters/CornerWildSystems.h"
#include "playfield/presentation/PlayPart.h"
#include "playfield/presentation/timeline/Timelines.h"
#include "playfield/views/boosters/ExtraWildCardHolderView.h"
#include "playfield/views/cards/CardParts.h"
#include "playfield/views/cards/CardTurning.h"
#include "playfield/views/cards/CardView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Cards::WildCard::View {
using Engine::Along;
using Engine::Ease;
using glm::vec3;

// A marked card joins the queue once its front shows, it has a view and no card animation runs on
// it, so Fly can use cardView() without asking first.
ProcessWildCardToTrayToCornerViewSystem::ProcessWildCardToTrayToCornerViewSystem(Ref<PlayFieldContext> playField,
                                                                                 Ref<PlayfieldCanvas> canvas)
    : _playField(std::move(playField)),
      _canvas(std::move(canvas)),
      _queue(_playField->GetGroup(M::AllOf(M::WildCardToTrayToCornerQueueElementView, M::CardFrontShowed, M::CardView)
                                      .NoneOf(M::CardAnimationType))),
      _onTray(_playField->GetGroup(M::AllOf(M::WildCard, M::TrayCard))),
      _inHolder(_playField->GetGroup(CornerWild::kInHolder)) {}

void ProcessWildCardToTrayToCornerViewSystem::Execute() {
  if (!_isAnimationPlay && !_queue.IsEmpty()) PlayQueue().Forget();
}

Task<> ProcessWildCardToTrayToCornerViewSystem::PlayQueue() {
  constexpr float kInitialDelay = 0.1f, kDelayBetweenFlights = 0.4f;
  auto level = DisposeCancellation();
  // Keeps the flag up until this coroutine ends, by an exception too, so a cancelled pass doesn't
  // block the next one.
  RaisedFlag playing(_isAnimationPlay);
  co_await Delay(kInitialDelay, level);
  // The group is asked anew each round, so a card that is marked while another flies still joins
  // this pass. This relies on Fly clearing the queue marker; otherwise the same card would come
  // first again.
  while (auto* card = _queue.First()) {
    co_await PlayPart(Fly(card), level);  // an undo may stop it
    // The pause counts from the landing: after a full flight of 1.5 the next card sets off 1.9
    // after the one before.
    co_await Delay(kDelayBetweenFlights, level);
  }
}

Task<> ProcessWildCardToTrayToCornerViewSystem::Fly(EntityRef<PlayFieldEntity> card) {
  card->isPresentVisuallyOnPlayfield(false);
  card->isWildCardToTrayToCornerQueueElementView(false);
  card->isWildCardToTrayToCornerAnimationProcess(true);
  auto token = BeginCardAnimation(*card, Data::Cards::CardAnimationType::WildCardToTrayToCorner);
  StartTimelines(*card, token);
  // Key 1 of the whole-position timeline is the tray at 0.75, after the starting key 0. A key put
  // in before it in StartTimelines would shift this shine.
  co_await Timeline::WaitForTimelineKeyIndexEnd(*_playField, *card, M::TimelinePosition, 1, token);
  Shine(_onTray.First());
  co_await Timeline::WaitForTimelineEnd(*_playField, *card, token);
  // A cancelled flight leaves here, so the steps that finish the animation and hide the card run
  // only after a landing in the corner.
  token.ThrowIfCancelled();
  card->isWildCardToTrayToCornerAnimationProcess(false);
  EndCardAnimation(*card);
  card->isVisibleCardView(false);
  // The timelines end a full turn away from zero, which looks the same; this takes the extra turn
  // out of the view's angle.
  Views::Extension::SetAngle(*card->cardView().View, vec3(0));
  Shine(_inHolder.First());
}

// The timelines share their key times: the tray is reached at 0.75 and the corner at 1.5, with Y
// and Z on lists of their own to form two arcs. Change a time or a place in one list and the
// others have to follow.
void ProcessWildCardToTrayToCornerViewSystem::StartTimelines(PlayFieldEntity& card, const CancellationToken& token) {
  using namespace Timeline;
  constexpr float kAtTray = 0.75f, kAtCorner = 1.5f, kTurn = 2 * std::numbers::pi_v<float>;
  auto& view = *card.cardView().View;
  auto& node = view.Owner();
  vec3 place = node.WorldPosition(), tray = _canvas->TrayTransform().WorldPosition();
  vec3 corner = _canvas->ExtraWildCardHolder().CanvasScale().WorldPosition();
  float height = card.cardSize().Size.y, aboveTray = tray.y + height - 10;
  float highest = _canvas->Owner().ToWorld({0, _canvas->Owner().Bounds().Max.y - height / 2, 0}).y;
  // The first arc rises higher above a low card than above a high one, stays half a card below the
  // canvas's upper edge and doesn't dip under the start. With a height of 200, a card at y 0 aims
  // for 0 + 100 + 200 = 300 and one at 350 for 550; if the edge allows 400, the second stops at
  // 400.
  float top = std::max(place.y, std::min(place.y + (350 - place.y) / 700 * height + height, highest));
  // Adding a whole turn doesn't change how the card looks at the start, but makes it spin once on
  // the way to zero. The sign follows the side on which the tray lies. The way to the corner adds
  // a second turn.
  vec3 spun = view.VirtualRealAngle() + vec3(0, 0, tray.x < place.x ? -kTurn : kTurn), landed(0, 0, -kTurn);

  ApplyTimelinePosition(
      card, node,
      {{FromHere}, {kAtTray, {tray.x, aboveTray, tray.z}, Ease::OutSine}, {kAtCorner, corner, Ease::InOutSine}}, token);
  ApplyTimelinePosition(card, node, Along::Y,
                        {{FromHere},
                         {0.375f, top, Ease::OutSine},
                         {kAtTray, aboveTray, Ease::InSine},
                         {1.125f, 100, Ease::OutSine},
                         {kAtCorner, corner.y, Ease::InSine}},
                        token);
  ApplyTimelinePosition(card, node, Along::Z,
                        {{FromHere},
                         {0.375f, place.z + 200, Ease::OutSine},
                         {kAtTray, tray.z, Ease::InSine},
                         {1.05f, corner.z + 300, Ease::OutSine},
                         {1.35f, corner.z, Ease::InSine}},
                        token);
  ApplyTimelineInRadCardRotationXYZ(
      card, {{0, spun}, {kAtTray, vec3(0), Ease::OutSine}, {kAtCorner, landed, Ease::InOutSine}}, token);
  // X and Y keep their starting angles until the tray, then the card swings about Y by some 126
  // degrees at the middle of the second arc and comes back to zero at the corner.
  ApplyTimelineInRadCardRotationXY(card,
                                   {{0, spun},
                                    {.Time = kAtTray, .Value = spun, .Delay = true},
                                    {1.125f, {0, -2.1991148f, 0}, Ease::OutSine},
                                    {kAtCorner, landed, Ease::InSine}},
                                   token);
}

/// The player may have played onto the tray's wild card meanwhile, and a level may have none in the corner.
void ProcessWildCardToTrayToCornerViewSystem::Shine(PlayFieldEntity* wild) {
  // The shine runs on the system's cancellation and not on the flight's, so it plays on while the
  // next card flies.
  if (wild && wild->hasCardView()) wild->cardView().View->Shiny().Play(1, DisposeCancellation()).Forget();
}

}  // namespace Features::Playfield::Cards::WildCard::View

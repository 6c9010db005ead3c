/*
 * Slides the board so that the chosen part of it lies in the window, and runs what depends on that
 * slide: the scrolling deal, the cards that hold the board back and the edge hints. The window's
 * position and its end position live in the world; a new end position starts a tween that writes
 * the position back on its way. A flag in the world tells that the board is moving, and the deal
 * waits for it to drop. Cards that are played but still seen pull the end position back, which
 * sets off a new move in turn.
 */
#include "playfield/obstacles/presentation/ScrollViewSystems.h"

#include "base/WhenAll.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/LevelViews.h"
#include "ecs/components/Obstacles.h"
#include "engine/motion/Tween.h"
#include "playfield/core/ObstacleRules.h"
#include "playfield/data/Cards.h"
#include "playfield/data/PlayfieldConstants.h"
#include "playfield/obstacles/ScrollCoreSystems.h"
#include "playfield/views/canvas/CanvasParts.h"
#include "playfield/views/canvas/PlayfieldBackgroundView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {

// ---- the board

namespace Scroll {
using glm::vec2;
using glm::vec3;

void InitScrollPlayfieldVisualSystem::Initialize() {
  // The board moves against the window: a window at (300, 0) puts the board at (-300, 0).
  _canvas->PlayfieldTransform().SetPosition(vec3(-_playField->scrollPlayfieldPosition().Value, 0));
}

MoveScrollPlayfieldViewSystem::MoveScrollPlayfieldViewSystem(Ref<PlayFieldContext> playField,
                                                             Ref<PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(
          playField, {M::AllOf(M::ScrollMovementBlocked).Removed(), M::AllOf(M::ScrollPlayfieldEndPosition).Added(),
                      M::AllOf(M::PlayFieldUnfold).AddedOrRemoved()}),
      _playField(playField),
      _canvas(std::move(canvas)) {}

bool MoveScrollPlayfieldViewSystem::Filter(PlayFieldEntity&) {
  auto& world = *_playField;
  // During the intro the step alone decides, and the block and the distance aren't asked.
  if (world.hasPlayFieldUnfold())
    return world.playFieldUnfold().CurrentUnfoldState == Data::PlayFieldUnfoldState::DealScrolling;
  // A move in progress also passes, so a changed end position redirects it even if the distance
  // alone would call for no move.
  return !world.isScrollMovementBlocked() && (Extensions::IsScrollNeedsToMove(world) || world.isScrollInProgress());
}

void MoveScrollPlayfieldViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  // The old move is cancelled before the new one raises the progress flag. It then ends without
  // lowering the flag, and the new one starts from wherever the board has got to.
  std::exchange(_move, CancellationSource()).Cancel();
  Move(_move.Token()).Forget();
}

float MoveScrollPlayfieldViewSystem::DurationOf(vec2 from, vec2 to) {
  constexpr float kSixCards = 6 * Data::Cards::ClassicCard::Size.x;
  // The time grows with the root of the distance in x. Six card widths take 0.75 seconds; 24 would
  // give 1.5 and are cut to 1.2; one and a half would give 0.375 and are raised to 0.5. Ladders
  // take one second for any distance.
  float duration =
      _playField->isLadderLevel() ? 1 : std::clamp(0.75f * std::sqrt(std::abs(to.x - from.x) / kSixCards), 0.5f, 1.2f);
  // Back means down on a ladder, or against the scroll direction. With direction 1, going from 500
  // to 200 gives 300, which is positive and so back; with direction -1, going from -500 to -200
  // gives 300 as well. Halving comes after the clamp, so a way back can take as little as 0.25
  // seconds.
  bool isBack = from.y > to.y || (from.x - to.x) * float(_playField->scrollDirection().Value) > 0;
  return isBack ? duration / 2 : duration;
}

Task<> MoveScrollPlayfieldViewSystem::Move(CancellationToken token) {
  using Background = Data::Scroll::PlayfieldBackgroundData;
  using Engine::Ease;
  auto& world = *_playField;
  // Raised before the first wait, so whoever looks after this call sees the board as moving.
  world.isScrollInProgress(true);
  vec2 from = world.scrollPlayfieldPosition().Value, to = world.scrollPlayfieldEndPosition().Value;
  float duration = DurationOf(from, to);
  auto& board = _canvas->PlayfieldTransform();
  // Board and stored position are written together, so a move that is cut short leaves the true
  // place as the start of the next.
  auto put = [&board, &world](vec2 window) {
    board.SetPosition(vec3(-window, 0));
    world.ReplaceScrollPlayfieldPosition(window);
  };
  auto moves = TaskList(TweenValue(board, from, to, duration, put).By(Ease::InOutSine).Await(token));
  if (world.isLadderLevel()) {
    float top =
        float(world.scrollLadderMaxPageIndex().Value) * Data::Constants::PlayfieldConstants::ScrollLadderPageSizeY;
    // The background shifts in proportion to the height reached: not at all at the bottom, by half
    // the greatest distance halfway up, and by all of it at the top. The clamp keeps it within
    // that range.
    float y =
        Background::LadderBackgroundOffsetY - Background::MaxBackgroundMoveDistance * std::clamp(to.y / top, 0.f, 1.f);
    moves.push_back(MoveTo(_canvas->Background().BackgroundRectTransform(), Engine::Along::Y, y, duration)
                        .By(Ease::InOutSine)
                        .Await(token));
  }
  co_await WhenAll(std::move(moves));
  // A cancelled move must stop here, since the flag now belongs to the move that replaced it.
  token.ThrowIfCancelled();
  world.isScrollInProgress(false);
}
}  // namespace Scroll

namespace Scrolling::View {

// Cards that the rules count as gone, while the player still sees them on the board.
static constexpr auto kLeavingBoard =
    M::AllOf(M::PlayfieldCard, M::PresentVisuallyOnPlayfield).AnyOf(M::PlayedCard, M::HiddenCard);

// ---- the deal

ScrollingDealPlayfieldCardViewSystem::ScrollingDealPlayfieldCardViewSystem(BoosterViewNeeds needs)
    : SoundingStepSystem(needs.PlayField, {Data::PlayFieldUnfoldState::DealScrolling},
                         std::make_shared<LevelSound>(needs.Assets, needs.Audio, "UnfoldIntroAudioConfig",
                                                      "UnfoldIntroChannel", Common::AudioFadeConfig{0, 1})),
      _visible(PlayField->GetGroup(
          M::AllOf(M::PlayfieldCard, M::CardView, M::VisibleCardView).NoneOf(M::Cheese, M::WildDropCard))) {}

Task<> ScrollingDealPlayfieldCardViewSystem::Perform(CancellationToken token) {
  for (auto& card : _visible) {
    // Marks the cards as being dealt until the board has come to rest.
    card.ReplaceCardAnimationType(Data::Cards::CardAnimationType::DealToPlayfield);
    Extensions::DealAndUnfoldCardToPlayfieldWithoutAnimation(card);
  }
  PlaySlideSound(token).Forget();
  co_await NextFrame(token);  // the board sets off later in this tick
  // Without the frame before it, this wait could find the flag not yet raised and end at once.
  co_await WaitUntil([this] { return !PlayField->isScrollInProgress(); }, token);
  for (auto& card : _visible) EndCardAnimation(card);
  // Cards outside the view are dealt after the slide, when the visible ones are done.
  Extensions::DealCardsOutOfView(*PlayField);
}

// Runs beside the slide and fades after half a second, however long the board takes.
Task<> ScrollingDealPlayfieldCardViewSystem::PlaySlideSound(CancellationToken token) {
  PlaySound();
  co_await Delay(0.5f, token);
  FadeOutSound();
}

// ---- waiting for cards

ScrollingCorrectScrollEndPositionViewSystem::ScrollingCorrectScrollEndPositionViewSystem(
    Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)), _leaving(_playField->GetGroup(kLeavingBoard.AllOf(M::CardCorners))) {}

void ScrollingCorrectScrollEndPositionViewSystem::Execute() {
  // Nothing is held back during a power-up animation or on levels of another kind.
  if (_leaving.IsEmpty() || !_playField->isScrollLevel() || _playField->isPowerUpAnimationProcess()) return;
  glm::vec2 end = _playField->scrollPlayfieldEndPosition().Value, held = end;
  for (auto& card : _leaving) {
    auto& corners = *card.cardCorners().CardCorners;
    // The window may go no further than the edge distance past the near side of a leaving card,
    // and among several cards the strictest wins. With direction 1, an end of 900, a card
    // beginning at 500 and an edge distance of 100, the end becomes 600. An end that is near
    // enough already stays, and y is never touched.
    held.x = _playField->scrollDirection().Value > 0
                 ? std::min(held.x, corners.MinPosX + Extensions::ScrollEdgeDistance)
                 : std::max(held.x, corners.MaxPosX - Extensions::ScrollEdgeDistance);
  }
  // Replacing the component triggers a move, so it is done only for a real change.
  if (held != end) _playField->ReplaceScrollPlayfieldEndPosition(held);
}

// ---- hints

void ScrollingSetupViewPanelSystem::Initialize() {
  if (!_playField->isScrollLevel()) return;
  bool isMoveLeft = _playField->scrollDirection().Value < 0;
  _canvas->ScrollingHints().SetScrollingFinish(_playField->borderPlayfield().Value->EndBorderPosition, isMoveLeft);
  _canvas->ScrollingHints().TurnOnScrollingViews(isMoveLeft);
}

ScrollingFadeViewSystem::ScrollingFadeViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
    : _playField(std::move(playField)),
      _canvas(std::move(canvas)),
      _leaving(_playField->GetGroup(kLeavingBoard)),
      _outside(_playField->GetGroup(M::AllOf(M::UnplayableCardByScroll).NoneOf(M::PlayedCard, M::HiddenCard))) {}

void ScrollingFadeViewSystem::Execute() {
  // While a card is leaving, the hints keep their last state and wait for the board to settle.
  if (_playField->isScrollLevel() && _leaving.IsEmpty())
    _canvas->ScrollingHints().ChangeScrollingViewState(!_outside.IsEmpty());
}

ScrollingFadeFinishOnCompletedSystem::ScrollingFadeFinishOnCompletedSystem(Ref<PlayFieldContext> playField,
                                                                           Ref<PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::RequestFinish).Added()}), _canvas(std::move(canvas)) {}

// The request itself is the signal; the entities passed in aren't needed.
void ScrollingFadeFinishOnCompletedSystem::Execute(EntitySpan<PlayFieldEntity>) {
  _canvas->ScrollingHints().HideFinishOnCompleted();
}

}  // namespace Scrolling::View
}  // namespace Features::Playfield

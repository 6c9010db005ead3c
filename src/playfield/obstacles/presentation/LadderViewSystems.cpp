/*
 * Animates ladders and their counter from the components of the playfield. When a played ladder
 * card leaves the board, a separate Ladder entity is created for the flight; its destruction
 * starts the counter's motion, which steps LadderCounterState forward and removes it at the end.
 * The number, the flag and the block on scrolling are derived from these entities and that state.
 * Flights and counter run under two cancellation sources kept in the counter's view, which an undo
 * cancels and replaces.
 */
#include "playfield/obstacles/presentation/LadderViewSystems.h"

#include "ecs/components/CardViews.h"
#include "ecs/components/LevelViews.h"
#include "ecs/components/Obstacles.h"
#include "playfield/core/Counters.h"
#include "playfield/core/ObstacleRules.h"
#include "playfield/data/PlayfieldConstants.h"
#include "playfield/obstacles/ScrollCoreSystems.h"
#include "playfield/presentation/PlayPart.h"
#include "playfield/views/cards/CardView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {

namespace Extensions::PlayFieldLadderCounterExtensions {

// The comparison needs the enumerators to be numbered in the order in which the counter passes
// through them. The lambda captures by value, as it outlives this call.
Task<> WaitStateStart(Ref<PlayFieldContext> playField, LadderCounterState state, CancellationToken token) {
  return WaitUntil(
      [=] { return !playField->hasLadderCounterState() || playField->ladderCounterState().Value >= state; }, token);
}
// A state ends where the one numbered one higher begins.
Task<> WaitStateEnd(Ref<PlayFieldContext> playField, LadderCounterState state, CancellationToken token) {
  return WaitStateStart(playField, LadderCounterState(int(state) + 1), token);
}
// Move sets no state after MoveIn, so what ends this wait is the removal of the component in
// Animate.
Task<> WaitLadderCounterStateEnd(Ref<PlayFieldContext> playField, CancellationToken token) {
  return WaitStateEnd(playField, LadderCounterState::MoveIn, token);
}

// A missing state counts as done in WaitStateStart, so a call made while the counter rests would
// end at once. The first wait prevents that; if the counter never starts, only the token ends it.
Task<> WaitStateStartBeforeStart(Ref<PlayFieldContext> playField, LadderCounterState state, CancellationToken token) {
  co_await WaitUntil([playField] { return playField->hasLadderCounterState(); }, token);
  co_await WaitStateStart(playField, state, token);
}
Task<> WaitStateEndBeforeStart(Ref<PlayFieldContext> playField, LadderCounterState state, CancellationToken token) {
  return WaitStateStartBeforeStart(playField, LadderCounterState(int(state) + 1), token);
}
Task<> WaitLadderCounterStateEndBeforeStart(Ref<PlayFieldContext> playField, CancellationToken token) {
  return WaitStateEndBeforeStart(playField, LadderCounterState::MoveIn, token);
}

}  // namespace Extensions::PlayFieldLadderCounterExtensions

namespace Ladder::View {

using Data::Ladder::LadderCounterState;
using Data::Ladder::LadderState;
using Extensions::Counted;

/// Played, and not yet off the board.
static constexpr auto kLeavingLadderCard =
    M::AllOf(M::PlayfieldCard, M::LadderCard, M::PresentVisuallyOnPlayfield).AnyOf(M::PlayedCard, M::HiddenCard);

// A counter at rest has no state component and so is in none of the states.
static bool IsCounterIn(PlayFieldContext& playField, LadderCounterState state) {
  return playField.hasLadderCounterState() && playField.ladderCounterState().Value == state;
}

// ---- cards and pages

LadderSetViewSystem::LadderSetViewSystem(Needs needs)
    : ObstacleViewSystem(needs), _cards(World().GetGroup(M::AllOf(M::CardView, M::LadderCard))) {}

Task<> LadderSetViewSystem::Load(CancellationToken token) {
  _template = co_await Use.Assets->LoadAsync<Views::Ladder::LadderView>("LadderView", token);
}

void LadderSetViewSystem::Execute() {
  // The view is added once, but its visibility is written on each run, so a change of either flag
  // shows without an event.
  for (auto& card : _cards) {
    if (!card.hasLadderView())
      card.AddLadderView(card.cardView().View->AddOn(_template, Views::CardView::Place::Group));
    card.ladderView().LadderView->ShowOnCard(card.isActiveLadderCard() && card.isPresentVisuallyOnPlayfield());
  }
}

void UpdateLadderPageViewSystem::Execute() {
  bool hasArrived = !Extensions::IsScrollNeedsToMove(*_playField);
  for (auto& page : _pages) {
    // An uncollected page is marked as seen at once, a collected one loses the mark only after the
    // scroll. While the board climbs from the first page to the second both are marked, which
    // _seenPages and _climbedPages rely on.
    if (!page.isCollected() || hasArrived) page.isPresentVisuallyOnPlayfield(!page.isCollected());
  }
}

ReactOnUndoLadderViewSystem::ReactOnUndoLadderViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::ApplyUndoAction).Added()}),
      _counter(canvas->LadderCounter()) {}

void ReactOnUndoLadderViewSystem::StopMotions() {
  // TearDown comes here too, at a time when the counter's view may already be gone.
  if (!_counter) return;
  // The new source is in place before the old one is cancelled, so whatever starts in answer to
  // the cancellation gets a token that is still valid.
  std::exchange(_counter->LadderCounterTokenSource, CancellationSource()).Cancel();
  std::exchange(_counter->LaddersTokenSource, CancellationSource()).Cancel();
}

// ---- what the counter shows

SetActiveLadderViewSystem::SetActiveLadderViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(playField,
                                  {M::AllOf(M::ApplyUndoAction).Added(), M::AllOf(M::LadderCounterState).Added()}),
      _playField(playField),
      _canvas(std::move(canvas)) {}

void SetActiveLadderViewSystem::Initialize() { _canvas->LadderCounter().ActiveLadderCounter(); }

// Two events count: an active ladder card restored by an undo, and the counter reaching MoveIn.
// That state is set after MoveOutCounter has ended, so the exchange is not seen.
bool SetActiveLadderViewSystem::Filter(PlayFieldEntity& entity) {
  return (entity.isActiveLadderCard() && entity.isApplyUndoAction()) ||
         IsCounterIn(*_playField, LadderCounterState::MoveIn);
}

void SetActiveLadderViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  auto& counter = _canvas->LadderCounter();
  // With two or more pages left the counter stays; with one or none the flag takes its place.
  Counted(*_playField, M::LeftPagesOnLadderScroll) < 2 ? counter.ActiveLadderFinish() : counter.ActiveLadderCounter();
}

// Each trigger stands for something Execute reads: the ladders lying on the page, those in flight,
// the counter's state and the scroll position.
LadderCounterViewSystem::LadderCounterViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(playField,
                                  {M::AllOf(M::LeftLaddersOnCurrentPage).Added(), M::AllOf(M::Ladder).Removed(),
                                   M::AllOf(M::LadderCounterState).Added(), M::AllOf(M::ScrollInProgress).Removed()}),
      _playField(playField),
      _canvas(std::move(canvas)),
      _flying(playField->GetGroup(M::Ladder)),
      _leaving(playField->GetGroup(kLeavingLadderCard)) {}

void LadderCounterViewSystem::Initialize() {
  _canvas->LadderCounter().SetUpLaddersCount(Counted(*_playField, M::LeftLaddersOnCurrentPage));
}

// The last page has no number.
bool LadderCounterViewSystem::Filter(PlayFieldEntity&) {
  // The entity doesn't matter, only the board does. On the way to the last page one page is left,
  // but the scroll still has to move, so the number goes on counting down until the board arrives.
  return Counted(*_playField, M::LeftPagesOnLadderScroll) > 1 || Extensions::IsScrollNeedsToMove(*_playField);
}

void LadderCounterViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  // The rules are on the next page already while the counter still ends this one.
  bool isBehind =
      Extensions::GetScrollDelta(*_playField).y > 1 && !IsCounterIn(*_playField, LadderCounterState::MoveIn);
  // Say the last ladder of a page is in flight and the next page has 8. The sum is 0 + 1 + 0 = 1,
  // not 9; it falls to 0 on landing and becomes 8 in MoveIn.
  int lying = isBehind ? 0 : Counted(*_playField, M::LeftLaddersOnCurrentPage);
  // A played card is in _leaving until it is off the board, and then its ladder is in _flying, so
  // the ladder stays in the sum all the way.
  _canvas->LadderCounter().SetUpLaddersCount(lying + _flying.Count() + _leaving.Count());
}

// ---- a flight

SetActiveCardLadderViewSystem::SetActiveCardLadderViewSystem(Needs needs)
    : ReactiveObstacleViewSystem(needs, {M::AllOf(M::PresentVisuallyOnPlayfield).Removed()}),
      _seenPages(World().GetGroup(M::AllOf(M::LadderPage, M::PresentVisuallyOnPlayfield))),
      _flying(World().GetGroup(M::Ladder)) {}

// A card can lose the flag for other reasons, so it must also have been played or hidden.
bool SetActiveCardLadderViewSystem::Filter(PlayFieldEntity& card) {
  return _seenPages.Count() > 1 && card.hasLadderView() && (card.hasPlayedCard() || card.isHiddenCard());
}

void SetActiveCardLadderViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards)
    SendLadder(card.ladderView().LadderView, Use.Canvas->LadderCounter().LaddersTokenSource.Token()).Forget();
}

Task<> SetActiveCardLadderViewSystem::SendLadder(Link view, CancellationToken token) {
  // The flight has an entity of its own, so that groups can count it and the board can wait for it
  // after the card has gone.
  EntityRef<PlayFieldEntity> ladder(World().CreateEntity());
  ladder->isLadder(true);
  ladder->AddLadderState(LadderState::PresentVisuallyOnPlayField);
  co_await PlayPart(Fly(ladder, view, token), DisposeCancellation());
  // Something else may have destroyed the entity during the flight. Destroying it here takes it
  // out of _flying and triggers the number and the counter's motion.
  if (ladder->IsEnabled()) World().Destroy(*ladder);
  view->SetToDefault();
  // Entity and view have been put in order by now; a cancelled flight ends here without a sound.
  token.ThrowIfCancelled();
  // Has to be read after the destruction above, or _flying would still hold this very ladder. If
  // two are in flight, the first to land plays _gain and the second can play _win. The rules may
  // have moved on to the next page already, hence the test for the scroll beside the one for zero
  // ladders.
  bool isPageDone = _flying.IsEmpty() &&
                    (Extensions::IsScrollNeedsToMove(World()) || Counted(World(), M::LeftLaddersOnCurrentPage) == 0);
  isPageDone ? _win.Play(token) : _gain.PlayOver(token);
}

Task<> SetActiveCardLadderViewSystem::Fly(EntityRef<PlayFieldEntity> ladder, Link view, CancellationToken token) {
  // Taking the closure by value as an explicit object parameter keeps the captures in the
  // coroutine's own frame. With an ordinary lambda they would be lost if the closure went before
  // the task was done.
  auto shine = [view, token](this auto) -> Task<> {
    co_await Delay(0.25f, token);
    co_await view->PlayShinyEffectAsync();
  };
  auto sound = [view, token](this auto) -> Task<> {
    co_await Delay(0.12f, token);
    view->PlayFlyAudio();
  };
  auto& icon = Use.Canvas->LadderCounter().LadderImage();
  auto& board = Use.Canvas->PlayfieldTransform();
  // The view is handed to the board next, so the icon's size is expressed relative to it: an icon
  // scale of 0.5 on a board scale of 2 gives 0.25.
  glm::vec3 destination = icon.WorldPosition(), scale = icon.WorldScale() / board.WorldScale();
  view->TakeOff(board, Data::Constants::DepthOrderConfiguration::LadderDepth);
  // Not awaited: the shine waits out its own 0.25 while the flight goes on after 0.1.
  shine().Forget();
  ladder->ReplaceLadderState(LadderState::ActivateStart);
  co_await Delay(0.1f, token);
  ladder->ReplaceLadderState(LadderState::ActivateScaleUp);
  co_await view->UpScaleAnimationAsync(scale, token);
  ladder->ReplaceLadderState(LadderState::ActivateScaleDown);
  co_await view->DownScaleAnimationAsync(scale, token);
  // Started right before the move, so that after its delay of 0.12 the sound falls into the move
  // and doesn't hold it up.
  sound().Forget();
  ladder->ReplaceLadderState(LadderState::ActivateMove);
  co_await view->MoveAnimationAsync(destination, token);
}

// ---- the counter's motion

AnimateLadderCounterViewSystem::AnimateLadderCounterViewSystem(Ref<PlayFieldContext> playField,
                                                               Ref<PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::Ladder).Removed()}),
      _playField(playField),
      _canvas(std::move(canvas)),
      _restored(playField->GetGroup(M::ApplyUndoAction)),
      _climbedPages(playField->GetGroup(M::AllOf(M::LadderPage, M::Collected, M::PresentVisuallyOnPlayfield))),
      _flying(playField->GetGroup(M::Ladder)),
      _leaving(playField->GetGroup(kLeavingLadderCard)) {}

void AnimateLadderCounterViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  // During an undo ladders vanish without having arrived, so the counter doesn't move. The page is
  // done only if a climbed page is still seen and no other ladder is leaving or flying; otherwise
  // the counter just bounces.
  if (_restored.IsEmpty()) Animate(!_climbedPages.IsEmpty() && _leaving.IsEmpty() && _flying.IsEmpty()).Forget();
}

Task<> AnimateLadderCounterViewSystem::Animate(bool isPageDone) {
  // If a second motion starts during the first, _motions is 2 while the first still holds 1. The
  // first then returns at the comparison below and doesn't remove the state that now belongs to
  // the second.
  int mine = ++_motions;
  auto& source = _canvas->LadderCounter().LadderCounterTokenSource;
  std::exchange(source, CancellationSource()).Cancel();
  co_await PlayPart(Move(isPageDone, source.Token()), DisposeCancellation());
  if (mine != _motions) co_return;
  if (_playField->hasLadderCounterState()) _playField->RemoveLadderCounterState();
  _canvas->LadderCounter().PutToRest();
}

Task<> AnimateLadderCounterViewSystem::Move(bool isPageDone, CancellationToken token) {
  Engine::Link counter(_canvas->LadderCounter());
  // The motion before may have been cut off halfway, so the counter starts from its resting pose.
  counter->PutToRest();
  counter->PlayShineAsync().Forget();
  _playField->ReplaceLadderCounterState(LadderCounterState::ScaleUp);
  co_await counter->UpScaleAnimationAsync(token);
  _playField->ReplaceLadderCounterState(LadderCounterState::ScaleDown);
  co_await counter->DownScaleAnimationAsync(token);
  if (!isPageDone) co_return;
  _playField->ReplaceLadderCounterState(LadderCounterState::MoveOut);
  co_await counter->MoveOutCounter(token);
  counter->PLayLeavesAnimation();
  // Must be set before the wait below. BlockScrollByLadderAnimationViewSystem holds the board in
  // the earlier states, so waiting for the scroll first would never end.
  _playField->ReplaceLadderCounterState(LadderCounterState::MoveIn);
  co_await WaitUntil([this] { return !Extensions::IsScrollNeedsToMove(*_playField); }, token);
  co_await counter->MoveInCounter(token);
}

BlockScrollByLadderAnimationViewSystem::BlockScrollByLadderAnimationViewSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _flying(_playField->GetGroup(M::Ladder)),
      _leaving(_playField->GetGroup(kLeavingLadderCard)) {}

void BlockScrollByLadderAnimationViewSystem::Execute() {
  auto& world = *_playField;
  // MoveIn is left out because the counter is away by then and waits for the board itself.
  bool isCounterBusy = world.hasLadderCounterState() && !IsCounterIn(world, LadderCounterState::MoveIn);
  bool isBlocked = isCounterBusy || !_flying.IsEmpty() || !_leaving.IsEmpty();
  // Worked out anew on each run, so no animation has to release the block: it falls when the last
  // reason has gone, also after a cancelled flight.
  world.isScrollMovementBlocked(isBlocked);
}

}  // namespace Ladder::View
}  // namespace Features::Playfield

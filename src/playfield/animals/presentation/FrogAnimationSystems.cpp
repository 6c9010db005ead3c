/*
 * Plays the animation that the frog's CurrentFrogAnimation names. The two waiting animations are
 * loops that are polled on Execute and start clip after clip. The others wake when the component
 * is set, run Animate once and then take the component off, which lets a waiting animation begin
 * again. These one-shot animations share the cancellation source kept on the frog, so starting one
 * cancels the one before. Jumps to a card use board coordinates and jumps off the board use those
 * of the location, so the frog changes its parent before its target is used.
 */
#include "playfield/animals/presentation/FrogAnimationSystems.h"

#include "base/WhenAll.h"
#include "ecs/components/CardAddons.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "playfield/core/PlayRule.h"
#include "playfield/data/PlayfieldConstants.h"
#include "playfield/presentation/order/DepthOrderSystems.h"
#include "playfield/views/cards/CardTurning.h"
#include "playfield/views/cards/CardView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Frog::View::AnimationControls {
using Engine::Link;
using Engine::vec3;

// The new source is in place before the old one is cancelled, so code that runs on the
// cancellation already finds the new one. It is linked to the caller's token, so the end of the
// system stops the animation too. The frog must already have the component, which
// InitializeFrogViewSystem adds together with the view.
static CancellationToken UpdateFrogCancellationTokenSource(PlayFieldEntity& frog, CancellationToken level) {
  auto source = CancellationSource::Linked({level});
  std::exchange(frog.frogCancellationTokenSource().Value, source)->Cancel();
  return source.Token();
}

static bool Shows(const PlayFieldEntity& frog, FrogAnimationType animation) {
  return frog.hasCurrentFrogAnimation() && frog.currentFrogAnimation().Value == animation;
}

// ---- while it waits

void FrogLoopControlSystem::Execute() {
  auto* frog = _playField->frogEntity();
  if (!frog || !Shows(*frog, _animation)) return;
  auto& view = *frog->frogView().Value;
  if (auto* clip = NextClip(view)) view.PlayAnimation(clip);
}

// Every second clip is idle_5: the first eight calls that start a clip give idle_1, idle_5,
// idle_2, idle_5, idle_3, idle_5, idle_4, idle_5, and the ninth has 8 % 8 = 0 and gives idle_1
// again. The counter isn't reset, so a later wait goes on where the last one stopped.
const char* FrogIdleAnimationControlSystem::NextClip(const FrogView& view) {
  static constexpr const char* kClips[] = {"idle_1", "idle_5", "idle_2", "idle_5",
                                           "idle_3", "idle_5", "idle_4", "idle_5"};
  // An anticipation clip is cut off at once, while an idle clip plays to its end.
  if (!view.IsAnimationEnded() && !view.IsAnticipationAnimationPlaying()) return nullptr;
  return kClips[_played++ % std::size(kClips)];
}

// Cuts off whatever else plays with the opening clip, then repeats anticipation_idle. This relies
// on the view counting anticipation_idle as anticipation too, or else the opening clip would start
// again.
const char* FrogAnticipationAnimationControlSystem::NextClip(const FrogView& view) {
  if (!view.IsAnticipationAnimationPlaying()) return "anticipation";
  return view.IsAnimationEnded() ? "anticipation_idle" : nullptr;
}

// ---- what all others share

FrogAnimationControlSystem::FrogAnimationControlSystem(Needs needs, FrogAnimationType animation)
    : ReactiveEcsSystemController(needs.PlayField, {M::AllOf(M::CurrentFrogAnimation).Added()}),
      Use(std::move(needs)),
      _animation(animation),
      _seat(Use.PlayField->GetGroup(M::FrogSittingOnCard)),
      _previous(Use.PlayField->GetGroup(M::PreviousFrogCard)),
      _addingCards(Use.PlayField->GetGroup(M::AddNCardAnimationProcess)) {}

// All one-shot systems wake on the same component, so each lets through just its own value.
bool FrogAnimationControlSystem::Filter(PlayFieldEntity& frog) { return Shows(frog, _animation); }

Task<> FrogAnimationControlSystem::Play(EntityRef<PlayFieldEntity> frog) {
  auto token = UpdateFrogCancellationTokenSource(*frog, DisposeCancellation());
  co_await Animate(frog->frogView().Value, token);
  // Both checks are needed. A RegularJump replaced by another RegularJump still shows the same
  // value, and only the cancelled token tells the old run to stop. A value that was replaced but
  // isn't playing yet hasn't cancelled the token, and removing the component then would lose the
  // new animation.
  token.ThrowIfCancelled();
  if (Shows(*frog, _animation)) frog->RemoveCurrentFrogAnimation();
}

static Task<> Jump(FrogView& frog, const std::string& clip, vec3 target, float angle, int landingOrder,
                   CancellationToken token) {
  // "jump" becomes "jump_fast" or "jump_slow". Clip and movement run side by side, and the jump
  // ends when both have.
  auto playing = frog.Play(clip + (frog.IsFastJumpTo(target) ? "_fast" : "_slow"), token);
  return WhenAll(TaskList(std::move(playing), frog.JumpToPosition(target, angle, landingOrder, token)));
}

Task<> FrogAnimationControlSystem::JumpToSeat(Link<FrogView> frog, std::string clip, CancellationToken token) {
  // Holds on to the card chosen now, even if the seat changes during the wait. Its position, angle
  // and depth are read after the wait, so the frog lands where the card is by then.
  EntityRef<PlayFieldEntity> card(Seat());
  co_await WaitUntil([&] { return (card->isCardFrontShowed() || card->isOutOfViewport()) && _addingCards.IsEmpty(); },
                     token);
  int order = Extensions::GetTargetDepthOrder(*card) + FrogView::AnimConfig::SortingOrderOnJumpLandingOffset;
  co_await Jump(*frog, clip, vec3(card->cardPosition().Position, 0), card->cardRotation().Angle, order, token);
}

Task<> FrogAnimationControlSystem::JumpOffBoard(FrogView& frog, vec3 target, CancellationToken token) {
  // Set as the jump starts, so that no waiting animation begins outside and the next seat counts
  // as a jump in.
  frog.IsOnPlayfield = false;
  return Jump(frog, "jump_out", target, 0, Data::Constants::DepthOrderConfiguration::ObstacleDepthOrder, token);
}

// Unlike JumpToSeat it doesn't wait for the card to show its front or for added cards.
Task<> FrogAnimationControlSystem::PopUpOnSeat(FrogView& frog, CancellationToken token) {
  auto playing = frog.Play("jump_undo", token);
  return WhenAll(TaskList(std::move(playing), frog.UndoJumpToPosition(vec3(Seat().cardPosition().Position, 0),
                                                                      Seat().cardRotation().Angle, token)));
}

Task<> FrogAnimationControlSystem::Splash(Link<FrogView> frog, bool isComing, CancellationToken token) {
  auto& entity = *Use.PlayField->frogEntity();
  // Coming in, this holds once the frog is inside the screen; going out, once it is outside.
  auto hasCrossed = [&] { return frog->IsFrogInsideScreen(*Use.Canvas->Camera()) == isComing; };
  co_await WaitUntil([&] { return hasCrossed() || !Shows(entity, _animation); }, token);
  // The wait also ends when the animation does. A frog that landed out of sight has not crossed,
  // so no drop is shown.
  if (hasCrossed()) entity.waterDropView().Value->Show(frog->Owner().WorldPosition());
}

// The mark on the previous card is taken off at cleanup, so call this before Animate waits for
// anything. The zoom doesn't use the frog's token, so a new frog animation won't cut it short.
void FrogAnimationControlSystem::BouncePreviousCard() {
  constexpr float kDuration = 0.6f;
  for (auto& card : _previous) card.cardView().View->ZoomInOutLilyCard(DisposeCancellation(), kDuration).Forget();
}

// ---- jumps. Off the board the frog stands in the location's layer, which doesn't scroll.

Task<> FrogJumpInAnimationControlSystem::Animate(Link<FrogView> frog, CancellationToken token) {
  auto &board = Use.Canvas->PlayfieldTransform(), &location = Use.Canvas->LocationViewTransform();
  // The entry position is worked out in the location's space, so the seat goes from board to world
  // to location first.
  vec3 seat = location.ToLocal(board.ToWorld(vec3(Seat().cardPosition().Position, 0)));
  frog->Owner().SetParent(board, Engine::Keep::LocalPlace);
  frog->Owner().SetWorldPosition(location.ToWorld(FrogView::GetClosestEntryPosition(seat)));
  frog->IsOnPlayfield = true;
  Splash(frog, true, token).Forget();
  return JumpToSeat(frog, "jump_in", token);
}

Task<> FrogUndoJumpInAnimationControlSystem::Animate(Link<FrogView> frog, CancellationToken token) {
  frog->Owner().SetParent(Use.Canvas->LocationViewTransform());
  // Position is read after the change of parent, and so in the location's coordinates.
  return JumpOffBoard(*frog, FrogView::GetClosestEntryPosition(frog->Owner().Position()), token);
}

Task<> FrogRegularJumpAnimationControlSystem::Animate(Link<FrogView> frog, CancellationToken token) {
  BouncePreviousCard();
  return JumpToSeat(frog, "jump", token);
}

Task<> FrogJumpOutAnimationControlSystem::Animate(Link<FrogView> frog, CancellationToken token) {
  frog->Owner().SetParent(Use.Canvas->LocationViewTransform());
  BouncePreviousCard();
  Splash(frog, false, token).Forget();
  return JumpOffBoard(*frog, frog->GetDistantExitPosition(), token);
}

Task<> FrogUndoJumpOutAnimationControlSystem::Animate(Link<FrogView> frog, CancellationToken token) {
  // The seat's position is in board coordinates, so the parent has to change before the pop-up.
  frog->Owner().SetParent(Use.Canvas->PlayfieldTransform());
  frog->IsOnPlayfield = true;
  return PopUpOnSeat(*frog, token);
}

Task<> FrogEasternEgsAnimationControlSystem::Animate(Link<FrogView> frog, CancellationToken token) {
  auto& world = *Use.PlayField;
  if (!Extensions::IsMatchToPlay(*world.trayCardEntity(), Seat())) return frog->Play("backflip", token);
  auto moves = TaskList(Seat().cardView().View->ShakeUnplayableCard(DisposeCancellation()),
                        Views::Extension::ShakeAsUnplayable(frog->Owner(), token));
  // A frog that is ready to jump shakes without the nod.
  if (world.frogEntity()->frogState().Value == Data::Frog::FrogState::Idle) moves.push_back(frog->Play("nod", token));
  return WhenAll(std::move(moves));
}

}  // namespace Features::Playfield::Frog::View::AnimationControls

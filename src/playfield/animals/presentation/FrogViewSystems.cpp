/*
 * Creates the views of the frog and its pads and turns changes in the game into values of
 * CurrentFrogAnimation. The reaction systems look at whether a card still carries the frog and
 * whether its view is on the playfield, and choose a jump from the two. While no such animation
 * runs, the waiting systems fill in a loop that suits the frog's state. The pad systems sink, hide
 * or restore the lily view of a card, which stays on the card once given.
 */
#include "playfield/animals/presentation/FrogViewSystems.h"

#include "ecs/components/CardAddons.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "playfield/data/Cards.h"
#include "playfield/presentation/order/DepthOrderSystems.h"
#include "playfield/views/cards/CardView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {
namespace Frog::View {
using Data::Frog::FrogAnimationType;

static bool IsSeated(PlayFieldContext& playField) { return !playField.GetGroup(M::FrogSittingOnCard).IsEmpty(); }

// The two loops don't end by themselves, so they have to count as waiting. Otherwise an idle frog
// would never answer a tap or pass from Idle to Anticipation.
static bool IsWaiting(const PlayFieldEntity& frog) {
  if (!frog.hasCurrentFrogAnimation()) return true;
  auto animation = frog.currentFrogAnimation().Value;
  return animation == FrogAnimationType::Idle || animation == FrogAnimationType::Anticipation;
}

// ---- views

Task<> InitializeFrogViewSystem::OnInitialize(CancellationToken token) {
  // The base attaches the assets and fills Template, which Initialize needs, so this call can't be
  // dropped.
  co_await TemplateSystem::OnInitialize(token);
  _splash = co_await Use.Assets->LoadAsync<Views::Frog::WaterDropView>("WaterDropView", token);
}

void InitializeFrogViewSystem::Initialize() {
  auto* frog = Use.PlayField->frogEntity();
  if (!frog) return;
  // The frog starts in the location's layer, off the board, and gets there by a jump in. The drop
  // belongs to the board instead.
  auto& view = Use.Canvas->Create(Template, Use.Canvas->LocationViewTransform());
  // The first one-shot animation swaps this source for its own, so it must be there before any is
  // played.
  frog->AddFrogCancellationTokenSource(CancellationSource());
  frog->AddFrogView(view);
  frog->AddTransactionParticlesView(view);
  frog->AddWaterDropView(Use.Canvas->Create(_splash, Use.Canvas->PlayfieldTransform()));
}

// CardView is required because SetView hangs the pad on it. A card that loses Lily keeps its
// LilyView, so it won't get a second pad if Lily comes back.
InitializeLilyViewSystem::InitializeLilyViewSystem(BoosterViewNeeds needs)
    : SetViewSystem(std::move(needs), "LilyView", M::AllOf(M::Lily, M::CardView).NoneOf(M::LilyView)) {}
void InitializeLilyViewSystem::SetView(PlayFieldEntity& card) {
  card.AddLilyView(card.cardView().View->AddOn(Template, Views::CardView::Place::Front));
}

// ---- the frog's animation

// On a board that scrolls the frog may land out of sight.
Task<> UnfoldFrogJumpInViewSystem::Perform(CancellationToken token) {
  // Without a seat there is nothing to show, and the step ends at once.
  if (!IsSeated(*PlayField)) co_return;
  EntityRef<PlayFieldEntity> frog(PlayField->frogEntity());
  frog->ReplaceCurrentFrogAnimation(FrogAnimationType::JumpIn);
  // IsWaiting ends the step for a frog that lands out of sight: its finished jump takes the
  // animation off. Without it the intro would wait for a frog that the camera may not reach.
  co_await WaitUntil([&] { return IsWaiting(*frog) || frog->frogView().Value->IsFrogInsideScreen(*_canvas->Camera()); },
                     token);
}

void RunFrogWaitingAnimationSystem::Execute() {
  auto* frog = _playField->frogEntity();
  if (!frog || frog->frogState().Value != _state || !IsWaiting(*frog) || !frog->frogView().Value->IsOnPlayfield) return;
  // Writes on a change alone. Replacing the value on each run would wake the systems that react to
  // the component again and again.
  if (!frog->hasCurrentFrogAnimation() || frog->currentFrogAnimation().Value != _animation)
    frog->ReplaceCurrentFrogAnimation(_animation);
}

// Gives one answer for the whole batch. A hop from one card to another changes two cards but
// starts a single jump. With no frog, or an empty answer, the present animation stays.
void FrogReactionSystem::Execute(EntitySpan<PlayFieldEntity>) {
  auto* frog = PlayField->frogEntity();
  if (auto animation = frog ? React(*frog) : Answer()) frog->ReplaceCurrentFrogAnimation(*animation);
}

ReactOnFrogTapViewSystem::ReactOnFrogTapViewSystem(Ref<PlayFieldContext> playField)
    : FrogReactionSystem(std::move(playField), M::AllOf(M::Tap).Added()) {}
FrogReactionSystem::Answer ReactOnFrogTapViewSystem::React(const PlayFieldEntity& frog) {
  // A tap during a jump is dropped, not kept for later.
  return IsWaiting(frog) ? FrogAnimationType::EasterEggs : Answer();
}

ReactOnFrogSittingCardViewSystem::ReactOnFrogSittingCardViewSystem(Ref<PlayFieldContext> playField)
    : FrogReactionSystem(std::move(playField), M::AllOf(M::FrogSittingOnCard).AddedOrRemoved()) {}
FrogReactionSystem::Answer ReactOnFrogSittingCardViewSystem::React(const PlayFieldEntity& frog) {
  // Reads the state after the change, not the card that changed. No seat means the frog has left;
  // a seat means a hop if it was on the board, and an entry if not.
  if (!IsSeated(*PlayField)) return FrogAnimationType::JumpOut;
  return frog.frogView().Value->IsOnPlayfield ? FrogAnimationType::RegularJump : FrogAnimationType::JumpIn;
}

ReactOnUndoFrogSittingCardViewSystem::ReactOnUndoFrogSittingCardViewSystem(Ref<PlayFieldContext> playField)
    : FrogReactionSystem(std::move(playField), M::AllOf(M::FrogSittingOnCard).AddedOrRemoved()) {}
FrogReactionSystem::Answer ReactOnUndoFrogSittingCardViewSystem::React(const PlayFieldEntity& frog) {
  // Mirrors the forward case. If undo leaves no seat, the frog had come from outside and goes back
  // there; if it gives a seat to a frog off the board, the jump out is taken back.
  if (!IsSeated(*PlayField)) return FrogAnimationType::UndoJumpIn;
  return frog.frogView().Value->IsOnPlayfield ? FrogAnimationType::UndoRegularJump : FrogAnimationType::UndoJumpOut;
}

ReactOnPlayfieldExplosionViewSystem::ReactOnPlayfieldExplosionViewSystem(Ref<PlayFieldContext> playField)
    : FrogReactionSystem(std::move(playField), M::AllOf(M::PlayfieldExplosionType).Added()) {}
FrogReactionSystem::Answer ReactOnPlayfieldExplosionViewSystem::React(const PlayFieldEntity&) {
  // A frog without a seat isn't sent out a second time.
  return IsSeated(*PlayField) ? FrogAnimationType::JumpOut : Answer();
}

PreviousFrogCardViewSystem::PreviousFrogCardViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::FrogSittingOnCard).Removed()}) {}

// ---- pads

PlayLilyCardVisualSystem::PlayLilyCardVisualSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(playField,
                                  {M::AllOf(M::PlayedCard, M::LilyView).NoneOf(M::PresentVisuallyOnPlayfield).Added()}),
      _canvas(std::move(canvas)) {}
bool PlayLilyCardVisualSystem::Filter(PlayFieldEntity& card) {
  // The matcher fires when a played card with a pad is no longer visually present. The root check
  // leaves out a pad that UpdateLastLilyVisualSystem has switched off.
  return card.hasPlayedCard() && !card.isPlacedOnCurrentTrayPos() && !card.isApplyUndoAction() &&
         card.lilyView().LilyView->Root().IsActiveInTree();
}
void PlayLilyCardVisualSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  // The pads sink side by side, since none is waited for.
  for (auto& card : cards)
    card.lilyView().LilyView->Sink(_canvas->PlayfieldTransform(), Extensions::GetTargetDepthOrder(card)).Forget();
}

UpdateLastLilyVisualSystem::UpdateLastLilyVisualSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::Lily).AddedOrRemoved()}) {}
void UpdateLastLilyVisualSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    // Serves both directions: losing Lily hides the pad and gives the default back, and regaining
    // it, as on undo, shows the pad and the lily back again.
    card.lilyView().LilyView->Root().SetActive(card.isLily());
    card.ReplaceCardBack(card.isLily() ? Data::Cards::CardBackType::LILY : Data::Cards::CardBackType::DEFAULT);
  }
}

}  // namespace Frog::View

Undo::Actions::Views::UndoLilyViewSystem::UndoLilyViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField,
                                  {M::AllOf(M::ApplyUndoAction, M::LilyView, M::Lily).NoneOf(M::TrayCard).Added()}) {}
void Undo::Actions::Views::UndoLilyViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    // Reset first, so that the fade starts from a pad in its default state and not from a sunken
    // one.
    card.lilyView().LilyView->SetToDefault();
    card.lilyView().LilyView->FadeIn();
  }
}

}  // namespace Features::Playfield

/*
 * Turns the rules' flags on cheese and mouse cards into what the player sees: views, flights,
 * clips and disappearing. The systems meet through components on the entities, so each step starts
 * when another sets or clears a flag. A hidden cheese loses VisibleCardView once nothing covers
 * it, which starts its flight and puts its mouse into the jump state. When the cheese has landed
 * and is no longer PresentVisuallyOnPlayfield, the control loop lets the mouse run out and clears
 * the mouse's VisibleCardView, and that in turn hides its card. Undo enters at the visibility
 * systems, which bring both back.
 */
#include "playfield/animals/presentation/MouseViewSystems.h"

#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"
#include "playfield/core/EntitiesWithId.h"
#include "playfield/presentation/PlayPart.h"
#include "playfield/views/cards/CardView.h"
#include "playfield/views/cards/ExtraCardParticleView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {

// The deal itself is the shared one for cards from outside; the cheese's view supplies the sounds
// and the particles, so the cards need their CheeseView before this step runs.
Task<> Unfold::DealCheeseCardViewSystem::Perform(CancellationToken token) {
  auto dress = [](PlayFieldEntity& cheese, Extensions::ExtraCardDeal& deal) {
    deal.Sounds = cheese.cheeseView().CheeseView;
    deal.Particles = cheese.cheeseView().CheeseView->CheeseParticlesView();
  };
  return DealFromOutside(*PlayField, *_canvas, PlayField->GetGroup(M::CheeseView), dress, token);
}

namespace Mouse::View {
using Data::Cards::CardAnimationType;
using Views::Mouse::ClipNameOf;
using Views::Mouse::MouseView;
using Views::Visibility::Implementations::MouseCardVisibilitySwitcher;
using enum Data::Mouse::MouseAnimationState;

// Leaving out the second state clears the pending one, so a state left over from an interrupted
// sequence can't follow the new one.
static void SetStates(PlayFieldEntity& mouse, Data::Mouse::MouseAnimationState current,
                      Data::Mouse::MouseAnimationState pending = MOUSE_NONE) {
  mouse.ReplaceCurrentMouseAnimationState(current);
  mouse.ReplacePendingMouseAnimationState(pending);
}

static void SetTimer(PlayFieldEntity& mouse, float seconds) { mouse.ReplaceTimer(seconds, seconds); }

// ---- views

MouseSetViewSystem::MouseSetViewSystem(BoosterViewNeeds needs)
    : SetViewSystem(std::move(needs), "MouseView", M::AllOf(M::Mouse, M::CardView).NoneOf(M::MouseView)) {}
// Adding the MouseView takes the card out of the constructor's matcher, so it isn't given a second
// view. The same object also serves as the card's particles view.
void MouseSetViewSystem::SetView(PlayFieldEntity& card) {
  card.cardView().View->HideShadow();
  auto& view = card.cardView().View->AddOn(Template, Views::CardView::Place::Front);
  card.AddMouseView(view);
  card.AddTransactionParticlesView(view);
}

CheeseSetViewSystem::CheeseSetViewSystem(BoosterViewNeeds needs)
    : SetViewSystem(std::move(needs), "CheeseView", M::AllOf(M::Cheese, M::CardView).NoneOf(M::CheeseView)) {}
void CheeseSetViewSystem::SetView(PlayFieldEntity& card) {
  card.cardView().View->HideShadow();
  card.AddCheeseView(card.cardView().View->AddOn(Template, Views::CardView::Place::Front));
}

CreateCheeseCardVisibilitySwitcherSystem::CreateCheeseCardVisibilitySwitcherSystem(Ref<PlayFieldContext> playField) {
  Give(*playField, M::Cheese, MouseCardVisibilitySwitcher::CheeseVisibilitySwitcher());
  Give(*playField, M::Mouse, MouseCardVisibilitySwitcher::MouseVisibilitySwitcher());
}

MouseTapSystem::MouseTapSystem(Ref<PlayFieldContext> playField)
    : _tapped(playField->GetGroup(M::AllOf(M::CurrentMouseAnimationState, M::Tap))) {}
// Taps during a jump or a run are ignored, as replacing those states would break off the catch.
// The greeting itself starts in the control system, which sees that the state's clip isn't the
// current one.
void MouseTapSystem::Execute() {
  for (auto& mouse : _tapped) {
    if (MouseView::IsIdleAnimationState(mouse.currentMouseAnimationState().Value))
      mouse.ReplaceCurrentMouseAnimationState(MOUSE_SAY_HI_IDLE);
  }
}

// ---- the catch

PlayCheeseCardVisualSystem::PlayCheeseCardVisualSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _played(_playField->GetGroup(M::AllOf(M::Cheese, M::HiddenCard, M::VisibleCardView))) {}
void PlayCheeseCardVisualSystem::Execute() {
  // While a power-up animates, the cheese keeps its flag, so its flight can't start in the middle
  // of it.
  if (_playField->isPowerUpAnimationProcess()) return;
  for (auto& cheese : _played) {
    // With two covering cards, one gone and one still in sight, the flag stays on; when both are
    // gone it is cleared. A cheese without LockedByCards loses it at once. Clearing it takes the
    // cheese out of this group and triggers the flight to the mouse.
    cheese.isVisibleCardView(
        cheese.hasLockedByCards() &&
        std::ranges::any_of(Extensions::GetEntitiesWithId(*_playField, cheese.lockedByCards().EntitiesCreationIndex),
                            [](auto* above) { return above->isPresentVisuallyOnPlayfield(); }));
  }
}

MoveCheeseToMouseVisualSystem::MoveCheeseToMouseVisualSystem(Ref<PlayFieldContext> playField,
                                                             Ref<PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::CheeseView, M::VisibleCardView).Removed()}),
      _playField(playField),
      _canvas(std::move(canvas)) {}
void MoveCheeseToMouseVisualSystem::Execute(EntitySpan<PlayFieldEntity> cheeses) {
  for (auto& cheese : cheeses) Catch(cheese).Forget();
}

// Both cards are marked ObstacleHiding before the first wait. The cheese's part ends here after
// the flight; the mouse's ends later, in RunOut if its card is still held, otherwise in MoveOut.
Task<> MoveCheeseToMouseVisualSystem::Catch(EntityRef<PlayFieldEntity> cheese) {
  constexpr float kDuration = 1.8f;
  constexpr glm::vec2 kCheeseOffset(-60, 170);
  // The cheese's UnblockStep holds the id of its mouse, and that entity has to exist still, since
  // the result is used without a check.
  auto& mouse = *GetEntityWithId(*_playField, cheese->unblockStep().IndexEntityWithBlockCard);
  SetStates(mouse, MOUSE_JUMP_ON_RUN, MOUSE_RUNNING_CYCLE_OUT);
  // Pass leaves the old clip running while the timer is there, so the jump starts late enough to
  // meet the cheese.
  SetTimer(mouse, MouseView::AnimConfig::JumpingDelay);
  mouse.ReplaceCardAnimationType(CardAnimationType::ObstacleHiding);
  cheese->ReplaceCardAnimationType(CardAnimationType::ObstacleHiding);
  // The target is fixed before the flight: a mouse at (300, 400) gives (240, 570, 0).
  glm::vec3 target(mouse.cardPosition().Position + kCheeseOffset, 0);
  co_await PlayPart(cheese->cheeseView().CheeseView->MoveTo(_canvas->PlayfieldTransform(), target, kDuration),
                    DisposeCancellation());
  // This is the signal RunOut waits for: without the flag the cheese no longer counts as in sight.
  // If an undo has brought the card back during the flight, the flag stays on.
  cheese->isPresentVisuallyOnPlayfield(!cheese->isHiddenCard());
  EndCardAnimation(*cheese);
}

// ---- the mouse's clips

MouseAnimationControlSystem::MouseAnimationControlSystem(Ref<PlayFieldContext> playField)
    : _mice(playField->GetGroup(M::AllOf(M::MouseView, M::CurrentMouseAnimationState, M::PendingMouseAnimationState))),
      _cheesesInSight(playField->GetGroup(M::AllOf(M::Cheese, M::UnblockStep, M::PresentVisuallyOnPlayfield))) {}

// RunOut removes the current state, which takes the mouse out of this group, so its clips are left
// alone until ComeBack or another system sets a state again.
void MouseAnimationControlSystem::Execute() {
  for (auto& mouse : _mice) {
    switch (mouse.currentMouseAnimationState().Value) {
      case MOUSE_RUNNING_CYCLE_IN:
      case MOUSE_JUMP_ON_RUN: Pass(mouse); break;
      case MOUSE_RUNNING_CYCLE_OUT: RunOut(mouse); break;
      default: Idle(mouse);
    }
  }
}

// Asks what is still in sight, not what the rules have hidden, so a cheese in flight counts as not
// caught. It is also true for a mouse to which no cheese points.
bool MouseAnimationControlSystem::HasCaughtCheese(const PlayFieldEntity& mouse) const {
  for (auto& cheese : _cheesesInSight) {
    if (cheese.unblockStep().IndexEntityWithBlockCard == mouse.id().Id) return false;
  }
  return true;
}

void MouseAnimationControlSystem::Idle(PlayFieldEntity& mouse) {
  auto& view = *mouse.mouseView().MouseView;
  auto state = mouse.currentMouseAnimationState().Value;
  // Comes before the test for MOUSE_NONE, so a mouse that was put to rest outside the viewport can
  // still leave.
  if (mouse.isHiddenCard() && HasCaughtCheese(mouse)) {  // it had to wait on its card, and may go now
    mouse.ReplaceCardAnimationType(CardAnimationType::ObstacleHiding);
    return SetStates(mouse, MOUSE_RUNNING_CYCLE_OUT);
  }
  if (state == MOUSE_NONE) return;
  // A new state starts its clip in one pass and is asked for its end in a later one; otherwise the
  // end of the previous clip would count as its own.
  if (!view.IsCurrentClip(ClipNameOf(state))) return view.PlayAnimation(ClipNameOf(state));
  if (view.IsAnimationEnded()) mouse.ReplaceCurrentMouseAnimationState(view.GetNextIdleAnimationState());
}

// The clip begins when the mouse's timer has run out, and the pending state follows it.
void MouseAnimationControlSystem::Pass(PlayFieldEntity& mouse) {
  auto& view = *mouse.mouseView().MouseView;
  auto* clip = ClipNameOf(mouse.currentMouseAnimationState().Value);
  if (mouse.hasTimer()) return;
  if (!view.IsCurrentClip(clip)) return view.PlayAnimation(clip);
  // After a jump this gives RUNNING_CYCLE_OUT, after running in an idle state. The pending state
  // becomes MOUSE_NONE.
  if (view.IsAnimationEnded()) SetStates(mouse, mouse.pendingMouseAnimationState().Value);
}

// Called again in each pass until the last of its cheeses has landed.
void MouseAnimationControlSystem::RunOut(PlayFieldEntity& mouse) {
  if (!HasCaughtCheese(mouse)) return;
  auto& view = *mouse.mouseView().MouseView;
  if (!mouse.isHiddenCard()) {  // a lock or the edge of the screen still holds its card
    EndCardAnimation(mouse);
    return SetStates(mouse, MOUSE_SATISFIED_IDLE);
  }
  view.PlayAnimation(ClipNameOf(MOUSE_RUNNING_CYCLE_OUT));
  // VisibilityMouseCardViewSystem reacts to this by starting MoveOut.
  mouse.isVisibleCardView(false);
  SetTimer(mouse, MouseView::AnimConfig::ReadyToCollectCoinsRewardDelay);
  // Without a current state the mouse drops out of the loop, so this block isn't run again for the
  // same exit.
  mouse.RemoveCurrentMouseAnimationState();
  mouse.ReplacePendingMouseAnimationState(MOUSE_UNDO);
}

// ---- coming and going

VisibilityCheeseCardViewSystem::VisibilityCheeseCardViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField,
                                  {M::AllOf(M::Cheese, M::VisibilitySwitch, M::VisibleCardView).AddedOrRemoved(),
                                   M::AllOf(M::Cheese, M::VisibilitySwitch).Added()}) {}
void VisibilityCheeseCardViewSystem::Execute(EntitySpan<PlayFieldEntity> cheeses) {
  for (auto& cheese : cheeses) {
    auto& card = *cheese.cardView().View;
    auto& switcher = *cheese.visibilitySwitch().CardVisibility;
    // The flight has moved the cheese away from its card, so an undo resets the view before the
    // card is shown. A card the rules have hidden goes through its switcher; other changes, such
    // as the first setup, switch the object directly.
    if (cheese.isVisibleCardView() && cheese.isApplyUndoAction()) {
      cheese.cheeseView().CheeseView->SetToDefault();
      switcher.Show(card, DisposeCancellation()).Forget();
    } else if (!cheese.isVisibleCardView() && cheese.isHiddenCard()) {
      switcher.Hide(card, DisposeCancellation()).Forget();
    } else {
      card.Owner().SetActive(cheese.isVisibleCardView());
    }
  }
}

VisibilityMouseCardViewSystem::VisibilityMouseCardViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(
          playField, {M::AllOf(M::MouseView).Added(), M::AllOf(M::Mouse, M::VisibleCardView).AddedOrRemoved(),
                      M::AllOf(M::Mouse, M::OutOfViewport).AddedOrRemoved()}) {}

void VisibilityMouseCardViewSystem::Execute(EntitySpan<PlayFieldEntity> mice) {
  for (auto& mouse : mice) {
    // Two of the triggers ask just for Mouse and may fire before the view has been attached.
    if (!mouse.hasMouseView()) continue;
    bool isCatching =
        mouse.hasCardAnimationType() && mouse.cardAnimationType().Value == CardAnimationType::ObstacleHiding;
    // The order of the branches matters. A hidden mouse waits until the control system clears its
    // VisibleCardView, and once MoveOut has cleared its presence it isn't moved out again. An undo
    // comes before the test for catching, so ObstacleHiding can't block the return. A catching
    // mouse is then skipped, because scrolling it out of the viewport would overwrite its jump
    // with MOUSE_NONE.
    if (mouse.isHiddenCard()) {
      if (!mouse.isVisibleCardView() && mouse.isPresentVisuallyOnPlayfield()) MoveOut(mouse).Forget();
    } else if (mouse.isApplyUndoAction() && mouse.isVisibleCardView()) {
      ComeBack(mouse).Forget();
    } else if (isCatching) {
      continue;
    } else if (mouse.isOutOfViewport()) {
      mouse.mouseView().MouseView->ResetIdleAnimationStateSequence();
      mouse.mouseView().MouseView->StopAudio();
      SetStates(mouse, MOUSE_NONE);
    } else if (mouse.isVisibleCardView()) {
      RunIn(mouse).Forget();
    } else {
      mouse.cardView().View->Owner().SetActive(false);
    }
  }
}

// Also runs when a mouse comes back into the viewport. The timer holds back the running clip, and
// the idle state waits as pending until that clip has ended.
Task<> VisibilityMouseCardViewSystem::RunIn(EntityRef<PlayFieldEntity> mouse) {
  if (mouse->isRequireCardUnfoldAnimation()) co_await WaitForDeal(mouse, DisposeCancellation());
  auto& view = *mouse->mouseView().MouseView;
  mouse->cardView().View->Owner().SetActive(true);
  SetStates(*mouse, MOUSE_RUNNING_CYCLE_IN, view.GetNextIdleAnimationState());
  SetTimer(*mouse, MouseView::AnimConfig::AppearingAnimationDelay);
  co_await view.MoveIn(true, DisposeCancellation());
}

// Goes straight to an idle state, without the running clip or a timer. Setting the state also puts
// the mouse back into the control loop, which RunOut had taken it from. The part ends with the
// mouse's movement; the card's own showing isn't waited for.
Task<> VisibilityMouseCardViewSystem::ComeBack(EntityRef<PlayFieldEntity> mouse) {
  auto& view = *mouse->mouseView().MouseView;
  mouse->ReplaceCardAnimationType(CardAnimationType::ShowAnimal);
  SetStates(*mouse, view.GetNextIdleAnimationState());
  mouse->visibilitySwitch().CardVisibility->Show(*mouse->cardView().View, DisposeCancellation()).Forget();
  co_await PlayPart(view.MoveIn(false, DisposeCancellation()), DisposeCancellation());
  EndCardAnimation(*mouse);
}

Task<> VisibilityMouseCardViewSystem::MoveOut(EntityRef<PlayFieldEntity> mouse) {
  auto token = DisposeCancellation();
  mouse->mouseView().MouseView->MoveOut(token).Forget();
  co_await PlayPart(mouse->visibilitySwitch().CardVisibility->Hide(*mouse->cardView().View, token), token);
  // An undo may have brought the card back during the wait. Then ComeBack owns the card's flags
  // and the end of its animation, and this task must not touch them.
  if (!mouse->isHiddenCard()) co_return;
  mouse->isPresentVisuallyOnPlayfield(false);
  EndCardAnimation(*mouse);
}

ReactOnBombExplodeMouseViewSystem::ReactOnBombExplodeMouseViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::BombFinish).Added()}), _playField(playField) {}
// Filter lets this run when the playfield has both BombFinish and RequestFinish. It switches off
// the card objects and leaves states and flags as they are.
void ReactOnBombExplodeMouseViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  for (auto& mouse : _playField->GetGroup(M::MouseView)) mouse.cardView().View->Owner().SetActive(false);
}

}  // namespace Mouse::View
}  // namespace Features::Playfield

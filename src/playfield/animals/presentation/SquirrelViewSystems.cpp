/*
 * Shows squirrels and the nuts that belong to them, from attaching their views to the squirrel's
 * exit and its return by undo. A played nut that loses PresentVisuallyOnPlayfield enters the
 * kNutOnItsWay group, which starts its flight, the squirrel's jump and a delayed sound. The
 * control system plays the clips and, once the rules have hidden the squirrel and its nuts have
 * left, clears the squirrel's VisibleCardView. The visibility system answers with the hiding of
 * the card and ends the card animation. Current and pending state, the timer and the visibility
 * flags are what the systems share.
 */
#include "playfield/animals/presentation/SquirrelViewSystems.h"

#include "base/WhenAll.h"
#include "ecs/ContextsExtensions.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"
#include "ecs/components/Obstacles.h"
#include "playfield/presentation/PlayPart.h"
#include "playfield/views/cards/CardView.h"
#include "presentation/graphics/CanvasSpriteRenderer.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {

// The nut's UnblockStep holds the squirrel's id. NutSetViewSystem gives a NutView just to nuts
// with that component, which is why the systems here can pass in what they find through NutView.
// The squirrel has to exist, as the result isn't checked.
static PlayFieldEntity& SquirrelOf(PlayFieldContext& playField, const PlayFieldEntity& nut) {
  return *GetEntityWithId(playField, nut.unblockStep().IndexEntityWithBlockCard);
}

Cards::Block::View::UpdateLeftBlockCardsStepsVisualSystem::UpdateLeftBlockCardsStepsVisualSystem(
    Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField,
                                  {M::AllOf(M::LeftBlockCardSteps, M::BlockCard, M::BlockCardView).Added()}) {}
// The view is part of the trigger, so a count that was set before the view existed is shown as
// soon as SquirrelSetViewSystem adds the BlockCardView.
void Cards::Block::View::UpdateLeftBlockCardsStepsVisualSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) card.blockCardView().BlockCardView->SetCountLeftSteps(card.leftBlockCardSteps().Value);
}

Undo::Actions::Views::UndoNutViewSystem::UndoNutViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::ApplyUndoAction, M::NutView).NoneOf(M::PlayedCard).Added()}),
      _playField(playField) {}
// Runs when a nut under undo is no longer a PlayedCard, whichever of the two changes comes last.
// The nut's view is reset first, then the squirrel's view gives it up.
void Undo::Actions::Views::UndoNutViewSystem::Execute(EntitySpan<PlayFieldEntity> nuts) {
  for (auto& nut : nuts) {
    nut.nutView().NutView->SetToDefault();
    SquirrelOf(*_playField, nut).squirrelView().SquirrelView->TakeOutOfBasket(*nut.nutView().NutView);
  }
}

namespace Squirrel::View {
using Data::Cards::CardAnimationType;
using Data::Squirrel::SquirrelAnimationState;
using Views::Squirrel::SquirrelView;
using enum SquirrelAnimationState;

/// A played nut whose card has begun to leave the board.
static constexpr auto kNutOnItsWay = M::AllOf(M::NutView, M::PlayedCard).NoneOf(M::PresentVisuallyOnPlayfield);

// The trigger tells that a nut has entered the group; this checks its flags again when the system
// runs. A nut on the current tray position or under undo doesn't fly. Flight and sound share the
// test, so they agree on which nuts count.
static bool HasJustLeft(const PlayFieldEntity& nut) {
  return nut.hasPlayedCard() && !nut.isPlacedOnCurrentTrayPos() && !nut.isApplyUndoAction();
}

// Turns the squirrel towards the middle: with the middle at 0, one at x = 120 looks left and one
// at x = -120 looks right. Exactly in the middle it looks right.
static void LookAt(float middle, const PlayFieldEntity& squirrel) {
  using enum SquirrelView::SquirrelOrientation;
  squirrel.squirrelView().SquirrelView->ChangeOrientation(squirrel.cardPosition().Position.x > middle ? Left : Right);
}

// The draw runs over the numbers of the enum from LOOKING to PEEK, so a state inserted between the
// two can be drawn as well and must suit a resting squirrel.
static SquirrelAnimationState DrawPastime(IRandom& random) {
  return SquirrelAnimationState(random.Next(int(SQUIRREL_ANIMATION_LOOKING), int(SQUIRREL_ANIMATION_PEEK) + 1));
}

// ---- views

SquirrelSetViewSystem::SquirrelSetViewSystem(BoosterViewNeeds needs)
    : SetViewSystem(std::move(needs), "SquirrelView", M::AllOf(M::Squirrel, M::CardView).NoneOf(M::SquirrelView)) {}
// One view fills three roles: squirrel, counter of the steps left and source of particles. The
// first orientation assumes a middle at x = 0; SquirrelScrollLevelVisualSystem corrects it when
// the level scrolls.
void SquirrelSetViewSystem::SetView(PlayFieldEntity& card) {
  card.cardView().View->HideShadow();
  auto& view = card.cardView().View->AddOn(Template, Views::CardView::Place::Front);
  card.AddSquirrelView(view);
  card.AddBlockCardView(view);
  card.AddTransactionParticlesView(view);
  LookAt(0, card);
}

NutSetViewSystem::NutSetViewSystem(BoosterViewNeeds needs)
    : SetViewSystem(std::move(needs), "NutView", M::AllOf(M::Nut, M::UnblockStep, M::CardView).NoneOf(M::NutView)) {}
void NutSetViewSystem::SetView(PlayFieldEntity& card) {
  card.AddNutView(card.cardView().View->AddOn(Template, Views::CardView::Place::Front));
}

CreateSquirrelCardVisibilitySwitcherSystem::CreateSquirrelCardVisibilitySwitcherSystem(
    Ref<PlayFieldContext> playField) {
  Give(*playField, M::Squirrel, std::make_shared<Views::Visibility::Implementations::SquirrelCardVisibilitySwitcher>());
}

CreateNutCardVisibilitySwitcherSystem::CreateNutCardVisibilitySwitcherSystem(Ref<PlayFieldContext> playField) {
  Give(*playField, M::Nut, std::make_shared<Views::Visibility::Implementations::DefaultCardVisibilitySwitcher>());
}

// ---- coming and going

Task<> ShowSquirrelSystem::OnInitialize(CancellationToken token) {
  Resources().Attach(Use.Assets);
  // Loaded during initialization because PlayAppearAudio uses it without a check.
  _appear =
      co_await LoadLevelSound(Use, "SFX_Universal_squirrel_appear_AudioConfig", "SquirrelAppearAudioChannel", token);
}

// Shared by the intro and by later returns. It completes when both the card and the squirrel have
// appeared; the nut counter fades in after the card, so no number hangs over an empty place. The
// states are set first, so that the control system has a clip to play for the visible squirrel.
Task<> ShowSquirrelSystem::Show(EntityRef<PlayFieldEntity> squirrel) {
  auto token = DisposeCancellation();
  auto view = squirrel->squirrelView().SquirrelView;
  squirrel->ReplaceCurrentSquirrelAnimationState(DrawPastime(*_random));
  squirrel->ReplacePendingSquirrelAnimationState(SQUIRREL_ANIMATION_IDLE);
  // A squirrel on an unplayable card appears silently.
  if (!squirrel->isUnplayableCard()) PlayAppearAudio().Forget();
  auto appearing = view->Show(token);
  co_await squirrel->visibilitySwitch().CardVisibility->Show(*squirrel->cardView().View, token);
  view->FadeNutCounter(1);
  co_await std::move(appearing);
}

Task<> ShowSquirrelSystem::PlayAppearAudio() {
  constexpr float kDelay = 0.25f;
  co_await Delay(kDelay, DisposeCancellation());
  _appear->PlayOver(DisposeCancellation());
}

PlayUnfoldSquirrelAnimationSystem::PlayUnfoldSquirrelAnimationSystem(BoosterViewNeeds needs, Ref<IRandom> random)
    : ShowSquirrelSystem(std::move(needs), std::move(random), M::AllOf(M::SquirrelView, M::VisibleCardView).Added()) {}
// Covers the squirrels that still require the unfold animation. VisibilitySquirrelCardViewSystem
// filters for the opposite, so the same squirrel isn't shown by both.
void PlayUnfoldSquirrelAnimationSystem::Execute(EntitySpan<PlayFieldEntity> squirrels) {
  for (auto& squirrel : squirrels) ShowWhenDealt(squirrel).Forget();
}
Task<> PlayUnfoldSquirrelAnimationSystem::ShowWhenDealt(EntityRef<PlayFieldEntity> squirrel) {
  // The front is shrunk to nothing before the wait; otherwise it would be visible before the deal
  // reaches the card.
  squirrel->cardView().View->CardFrontImage().Owner().SetScale(glm::vec3(0));
  co_await WaitForDeal(squirrel, DisposeCancellation());
  co_await Show(squirrel);
}

VisibilitySquirrelCardViewSystem::VisibilitySquirrelCardViewSystem(BoosterViewNeeds needs, Ref<IRandom> random)
    : ShowSquirrelSystem(std::move(needs), std::move(random),
                         M::AllOf(M::SquirrelView, M::VisibleCardView).AddedOrRemoved()) {}
// Goes by the flag as it is now, not by which event came in, so a squirrel whose flag was switched
// off and on again before this runs is shown.
void VisibilitySquirrelCardViewSystem::Execute(EntitySpan<PlayFieldEntity> squirrels) {
  for (auto& squirrel : squirrels) (squirrel.isVisibleCardView() ? ComeBack(squirrel) : Hide(squirrel)).Forget();
}

// Unlike the intro, this marks the card with ShowAnimal for as long as the showing lasts.
Task<> VisibilitySquirrelCardViewSystem::ComeBack(EntityRef<PlayFieldEntity> squirrel) {
  squirrel->ReplaceCardAnimationType(CardAnimationType::ShowAnimal);
  co_await PlayPart(Show(squirrel), DisposeCancellation());
  EndCardAnimation(*squirrel);
}

// Follows the control system's clearing of VisibleCardView. The squirrel's own hiding runs beside
// the card's, and the card's decides when the part is over.
Task<> VisibilitySquirrelCardViewSystem::Hide(EntityRef<PlayFieldEntity> squirrel) {
  auto token = DisposeCancellation();
  auto& view = *squirrel->squirrelView().SquirrelView;
  view.Hide(token).Forget();
  view.FadeNutCounter(0);
  // The nuts are gathered first because each jump needs its index and the total: three nuts get 0,
  // 1 and 2 of 3. The group holds the nuts of other squirrels too, hence the comparison by entity.
  std::vector<Views::Squirrel::NutView*> nuts;
  for (auto& nut : Use.PlayField->GetGroup(kNutOnItsWay)) {
    if (&SquirrelOf(*Use.PlayField, nut) == squirrel.Get()) nuts.push_back(&*nut.nutView().NutView);
  }
  for (int i = 0; auto* nut : nuts)
    nut->PlayNutsJumpFromBasketAnimation(Use.Canvas->PlayfieldTransform(), i++, int(nuts.size())).Forget();
  co_await PlayPart(squirrel->visibilitySwitch().CardVisibility->Hide(*squirrel->cardView().View, token), token);
  // If an undo has brought the squirrel back meanwhile, ComeBack ends the animation, and clearing
  // the presence here would make a visible card count as gone.
  if (!squirrel->isHiddenCard()) co_return;
  squirrel->isPresentVisuallyOnPlayfield(false);
  EndCardAnimation(*squirrel);
}

VisibilityNutCardViewSystem::VisibilityNutCardViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::NutView, M::VisibleCardView).AddedOrRemoved()}) {}
void VisibilityNutCardViewSystem::Execute(EntitySpan<PlayFieldEntity> nuts) {
  for (auto& nut : nuts) {
    auto& switcher = *nut.visibilitySwitch().CardVisibility;
    // The token is the card's own, not the system's, so one nut's fade can be cancelled without
    // stopping the others.
    auto token = nut.cardCancellationTokenSource().Value->Token();
    (nut.isVisibleCardView() ? switcher.Show(*nut.cardView().View, token) : switcher.Hide(*nut.cardView().View, token))
        .Forget();
  }
}

// ---- what it answers

SquirrelTapSystem::SquirrelTapSystem(Ref<PlayFieldContext> playField)
    : _tapped(playField->GetGroup(M::AllOf(M::CurrentSquirrelAnimationState, M::Tap))) {}
// Taps during a jump, an exit or another pastime are ignored, and a squirrel that is already
// cleaning doesn't start over. The control system picks up the new state and plays its clip.
void SquirrelTapSystem::Execute() {
  for (auto& squirrel : _tapped) {
    auto state = squirrel.currentSquirrelAnimationState().Value;
    if (state == SQUIRREL_ANIMATION_IDLE || state == SQUIRREL_ANIMATION_LOOKING)
      squirrel.ReplaceCurrentSquirrelAnimationState(SQUIRREL_ANIMATION_CLEANING);
  }
}

SquirrelScrollLevelVisualSystem::SquirrelScrollLevelVisualSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::ScrollPlayfieldEndPosition).Added()}),
      _playField(playField) {}
void SquirrelScrollLevelVisualSystem::Execute(EntitySpan<PlayFieldEntity>) {
  // Uses the position where the scroll will end, so squirrels face the coming middle: with an end
  // at x = 500, a squirrel at 300 looks right, though it looked left around 0.
  for (auto& squirrel : _playField->GetGroup(M::SquirrelView))
    LookAt(_playField->scrollPlayfieldEndPosition().Value.x, squirrel);
}

NutToSquirrelVisualSystem::NutToSquirrelVisualSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(playField, {kNutOnItsWay.Added()}),
      _playField(playField),
      _canvas(std::move(canvas)) {}
bool NutToSquirrelVisualSystem::Filter(PlayFieldEntity& nut) { return HasJustLeft(nut); }
void NutToSquirrelVisualSystem::Execute(EntitySpan<PlayFieldEntity> nuts) {
  constexpr float kOneJump = 0.5f;  // seconds in which further nuts don't begin the jump anew
  for (auto& nut : nuts) {
    auto& squirrel = SquirrelOf(*_playField, nut);
    auto view = squirrel.squirrelView().SquirrelView;
    nut.nutView().NutView->MoveToSquirrel(view, _canvas->PlayfieldTransform()).Forget();
    // The clip is started here because the control system leaves a clip alone that is already
    // current, and a later nut couldn't restart the jump. Each nut renews the timer: nuts at 0,
    // 0.3 and 0.6 seconds share one jump, as the second extends the timer to 0.8; one at 1.2
    // starts a new jump, since the timer ran out at 1.1.
    if (!squirrel.hasTimer()) view->PlayAnimation("jump");
    squirrel.ReplaceTimer(kOneJump, kOneJump);
    squirrel.ReplaceCurrentSquirrelAnimationState(SQUIRREL_ANIMATION_JUMP);
    squirrel.ReplacePendingSquirrelAnimationState(SQUIRREL_ANIMATION_IDLE);
  }
}

NutToSquirrelAudioSystem::NutToSquirrelAudioSystem(BoosterViewNeeds needs)
    : ReactiveEcsSystemController(needs.PlayField, {kNutOnItsWay.Added()}), _use(std::move(needs)) {}
Task<> NutToSquirrelAudioSystem::OnInitialize(CancellationToken token) {
  Resources().Attach(_use.Assets);
  _nut = co_await LoadLevelSound(_use, "SFX_Unique_nut_in_basket_AudioConfig", "NutToSquirrelAudioChannel", token);
  _lastNut = co_await LoadLevelSound(_use, "SFX_Unique_last_nut_in_basket_AudioConfig", "LastNutToSquirrelAudioChannel",
                                     token);
}
bool NutToSquirrelAudioSystem::Filter(PlayFieldEntity& nut) { return HasJustLeft(nut); }
void NutToSquirrelAudioSystem::Execute(EntitySpan<PlayFieldEntity> nuts) {
  // The count belongs to the squirrel and must already include this nut, so 0 means that none is
  // left to come.
  for (auto& nut : nuts) Play(SquirrelOf(*_use.PlayField, nut).leftBlockCardSteps().Value == 0).Forget();
}
Task<> NutToSquirrelAudioSystem::Play(bool isLast) {
  constexpr float kFlight = 0.5f;
  // The first ordinary nut sets the flag, and others that come before its sound return here. With
  // nuts at 0 and 0.3 seconds there is one sound, at 0.5; a nut at 0.6 then gets its own at 1.1.
  // The last nut skips the test and leaves the flag alone.
  if (!isLast && std::exchange(_isNutSoundPending, true)) co_return;
  co_await Delay(kFlight, DisposeCancellation());
  (isLast ? _lastNut : _nut)->Play(DisposeCancellation());
  if (!isLast) _isNutSoundPending = false;
}

// ---- its clips

SquirrelAnimationControlSystem::SquirrelAnimationControlSystem(Ref<PlayFieldContext> playField, Ref<IRandom> random)
    : _random(std::move(random)),
      _squirrels(playField->GetGroup(M::AllOf(M::SquirrelView, M::VisibleCardView, M::CurrentSquirrelAnimationState,
                                              M::PendingSquirrelAnimationState))),
      _nuts(playField->GetGroup(M::NutView)) {}

// Nuts that have left the board count as collected even while they fly, so this alone doesn't
// permit the exit; IsAnyNutFlying has to be asked as well.
bool SquirrelAnimationControlSystem::HasAllNuts(const PlayFieldEntity& squirrel) const {
  for (auto& nut : _nuts) {
    if (nut.isPresentVisuallyOnPlayfield() && nut.unblockStep().IndexEntityWithBlockCard == squirrel.id().Id)
      return false;
  }
  return true;
}

// Looks at the nuts of all squirrels, so a flight to another squirrel delays the exit too.
bool SquirrelAnimationControlSystem::IsAnyNutFlying() const {
  for (auto& nut : _nuts) {
    if (nut.nutView().NutView->IsFlying()) return true;
  }
  return false;
}

void SquirrelAnimationControlSystem::Execute() {
  // Indexed by the number of the state, so the order must match the enum, and a new state needs
  // its entry at the same place.
  static constexpr const char* kClips[] = {"default", "jump", "looking", "cleaning",
                                           "Idle",    "peek", "sniff",   "disappear"};
  for (auto& squirrel : _squirrels) {
    auto& view = *squirrel.squirrelView().SquirrelView;
    auto state = squirrel.currentSquirrelAnimationState().Value;
    // The rules decide it, not the last nut: a lock or the edge of the screen may still hold the squirrel's card.
    if (squirrel.isHiddenCard() && HasAllNuts(squirrel)) {
      // Hide ends this animation type once the card is gone.
      squirrel.ReplaceCardAnimationType(CardAnimationType::ObstacleHiding);
      squirrel.ReplacePendingSquirrelAnimationState(SQUIRREL_ANIMATION_DISAPPEAR);
      // A jump is allowed to finish: the state stays JUMP, and when the clip ends the pending
      // DISAPPEAR becomes current. From another state the exit begins in this pass.
      if (state != SQUIRREL_ANIMATION_JUMP) state = SQUIRREL_ANIMATION_DISAPPEAR;
    }
    auto* clip = kClips[int(state)];
    if (state == SQUIRREL_ANIMATION_DISAPPEAR) {
      // The states stay as they are, so the next pass tries again.
      if (IsAnyNutFlying()) continue;
      view.PlayAnimation(clip);
      // Takes the squirrel out of this loop's group and triggers Hide in the visibility system, so
      // the exit is started once.
      squirrel.isVisibleCardView(false);
      squirrel.ReplaceCurrentSquirrelAnimationState(SQUIRREL_ANIMATION_NONE);
    } else if (!view.IsCurrentClip(clip)) {
      view.PlayAnimation(clip);
    } else if (view.IsAnimationEnded()) {
      // A jump hands over to the pending state. Otherwise idle and a drawn pastime alternate: IDLE
      // leads to a draw, and the other clips lead back to IDLE.
      squirrel.ReplaceCurrentSquirrelAnimationState(state == SQUIRREL_ANIMATION_JUMP
                                                        ? squirrel.pendingSquirrelAnimationState().Value
                                                    : state == SQUIRREL_ANIMATION_IDLE ? DrawPastime(*_random)
                                                                                       : SQUIRREL_ANIMATION_IDLE);
    }
  }
}

}  // namespace Squirrel::View
}  // namespace Features::Playfield

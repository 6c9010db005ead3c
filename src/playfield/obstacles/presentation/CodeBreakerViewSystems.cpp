/*
 * Keeps the look of the locks, their clouds and the cards behind them in line with the playfield's
 * entities. A lock gets its view and the flag PresentVisuallyOnPlayfield together; from then on
 * reactive systems answer when that flag, UnplayableCard or OutOfViewport changes. A removal by
 * power-up plays its flight while the flag is still set and clears it only at the end. An undo can
 * come in between, so the flight checks for it before it finishes.
 */
#include "playfield/obstacles/presentation/CodeBreakerViewSystems.h"

#include "base/WhenAll.h"
#include "common/random/WeightedPick.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"
#include "ecs/components/LevelViews.h"
#include "ecs/components/Obstacles.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "playfield/core/ObstacleRules.h"
#include "playfield/views/cards/CardView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::CodeBreaker::Visual {

using glm::vec3;

// HiddenCard is not excluded here: a lock that the rules have already removed still matches until
// its flag is cleared. Users that want only locks in play add that exclusion themselves.
static constexpr auto kShownLock = M::AllOf(M::CodeBreakerView, M::PresentVisuallyOnPlayfield);
// Ropes and animals have a look of their own.
static constexpr auto kFreeCard = M::AllOf(M::PlayfieldCard, M::CardView)
                                      .NoneOf(M::UnplayableCard, M::ConnectedCardId, M::BlockCard, M::ExplodedBomb);

// The clouds are started and not awaited, so lock and clouds appear side by side and the caller
// goes on at once.
static void ShowInFull(const PlayFieldEntity& codeBreaker, CancellationToken token) {
  auto& view = *codeBreaker.codeBreakerView().Value;
  view.SetVisible(token);
  view.Clouds().Show(token).Forget();
}

// Goes over all locks that are seen, playable and not hidden, not just the newly freed ones, so a
// lock that is already in full may be shown again.
static void VisualizeUnlockedCodeBreakers(PlayFieldContext& playField, CancellationToken token) {
  for (auto& codeBreaker : playField.GetGroup(kShownLock.NoneOf(M::UnplayableCard, M::HiddenCard)))
    ShowInFull(codeBreaker, token);
}

static void Brighten(const PlayFieldEntity& card) {
  card.cardView().View->SetVisible(Views::CardView::AnimConfig::CardFadeDuration);
}

// The values are worked out afresh from the entity on each call and not counted down in the view,
// so the same call serves a new lock, a played card and an undo.
void ShowLeftValues(const PlayFieldEntity& codeBreaker, CancellationToken token, const PlayFieldEntity* cardToExclude) {
  codeBreaker.codeBreakerView().Value->ForceShow(Extensions::GetLeftCardValues(codeBreaker, cardToExclude), token);
}

// CardPosition is required because Execute places the view with it; a lock without one is passed
// over until it has it.
CodeBreakerViewInitializeSystem::CodeBreakerViewInitializeSystem(Needs needs)
    : ObstacleViewSystem(needs),
      _unseen(World().GetGroup(M::AllOf(M::CodeBreaker, M::CardPosition).NoneOf(M::CodeBreakerView))) {}

Task<> CodeBreakerViewInitializeSystem::Load(CancellationToken token) {
  _template = co_await Use.Assets->LoadAsync<Views::CodeBreaker::CodeBreakerView>("Codebreaker", token);
}

void CodeBreakerViewInitializeSystem::Execute() {
  for (auto& codeBreaker : _unseen) {
    auto& view = Use.Canvas->Create(_template, Use.Canvas->PlayfieldCodeBreakersTransform());
    // Adding the view takes the lock out of _unseen, so a later run doesn't create a second view
    // for it.
    codeBreaker.AddCodeBreakerView(view);
    codeBreaker.AddCodeBreakerCloudsView(view.Clouds());
    codeBreaker.AddSortingGroup(view.SortingGroup());
    // Set after the clouds component has been added: the flag makes the lock match kShownLock, and
    // CodeBreakerVisibleViewSystem then reads the clouds without a test.
    codeBreaker.isPresentVisuallyOnPlayfield(true);
    ShowLeftValues(codeBreaker, DisposeCancellation());
    view.Clouds().SetDirection(codeBreaker.codeBreaker().Direction);
    view.Owner().SetPosition(vec3(codeBreaker.cardPosition().Position, 0));
  }
}

// ---- bright or pale

CodeBreakerSetVisibleCardViewSystem::CodeBreakerSetVisibleCardViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField,
                                  {M::AllOf(M::CodeBreakerView).NoneOf(M::PresentVisuallyOnPlayfield).Added()}),
      _free(playField->GetGroup(kFreeCard)) {}

void CodeBreakerSetVisibleCardViewSystem::Execute(EntitySpan<PlayFieldEntity> codeBreakers) {
  for (auto& codeBreaker : codeBreakers) {
    // The flag may have been set again between the event and this run; the cards then still lie
    // behind a lock and keep their look.
    if (codeBreaker.isPresentVisuallyOnPlayfield()) continue;
    for (auto& card : _free) {
      if (Extensions::IsCoveredByCodeBreaker(card, codeBreaker)) Brighten(card);
    }
  }
}

CodeBreakerVisibleViewSystem::CodeBreakerVisibleViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {kShownLock.AddedOrRemoved()}), _playField(playField) {}

void CodeBreakerVisibleViewSystem::Execute(EntitySpan<PlayFieldEntity> codeBreakers) {
  auto token = DisposeCancellation();
  for (auto& codeBreaker : codeBreakers) {
    // One system serves both directions, and the event doesn't tell them apart, so the flag is
    // read to see whether the lock came or went.
    auto& clouds = *codeBreaker.codeBreakerCloudsView().Value;
    if (codeBreaker.isPresentVisuallyOnPlayfield()) {
      clouds.Show(token).Forget();
    } else {
      clouds.Hide(token).Forget();
      // A lock that has gone may have been holding others, so those that are playable now get
      // their full look.
      VisualizeUnlockedCodeBreakers(*_playField, token);
    }
  }
}

// Either component may come last, so a lock that is already unplayable when it gets its view is
// caught as well.
CodeBreakerSemiVisibleViewSystem::CodeBreakerSemiVisibleViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::CodeBreakerView, M::UnplayableCard).Added()}) {}

void CodeBreakerSemiVisibleViewSystem::Execute(EntitySpan<PlayFieldEntity> codeBreakers) {
  for (auto& codeBreaker : codeBreakers) {
    auto& view = *codeBreaker.codeBreakerView().Value;
    view.SetSemiVisible(DisposeCancellation());
    view.Clouds().Hide(DisposeCancellation()).Forget();
  }
}

CodeBreakerOutOfViewportVisualSystem::CodeBreakerOutOfViewportVisualSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::CodeBreakerView, M::OutOfViewport).Removed()}) {}

// Filter has dropped the unplayable and the hidden locks, so the rest can be shown in full without
// a further test.
void CodeBreakerOutOfViewportVisualSystem::Execute(EntitySpan<PlayFieldEntity> codeBreakers) {
  for (auto& codeBreaker : codeBreakers) ShowInFull(codeBreaker, DisposeCancellation());
}

// ---- back and away

CodeBreakerUndoVisualSystem::CodeBreakerUndoVisualSystem(Ref<PlayFieldContext> playField)
    : _restored(playField->GetGroup(M::AllOf(M::CodeBreakerView, M::ApplyUndoAction))) {}

void CodeBreakerUndoVisualSystem::Execute() {
  for (auto& codeBreaker : _restored) {
    auto& view = *codeBreaker.codeBreakerView().Value;
    // These are the two parts that the removal flight moves and turns. Their tweens have to end
    // before the reset, or a running one would write its own position over it at its next step.
    for (auto* part : {&view.CodeBreakerLayoutTransform(), &view.Clouds().Owner()}) {
      KillTweens(*part);  // it may be flying off
      part->SetPosition(vec3(0));
      part->SetEuler(vec3(0));
    }
    ShowLeftValues(codeBreaker, DisposeCancellation());
  }
}

HideCodeBreakerByAnimationSystem::HideCodeBreakerByAnimationSystem(Ref<PlayFieldContext> playField,
                                                                   Ref<PlayfieldCanvas> canvas, Ref<IRandom> random)
    : _playField(std::move(playField)),
      _canvas(std::move(canvas)),
      _random(std::move(random)),
      _removed(_playField->GetGroup(kShownLock.AllOf(M::HiddenCard, M::RequiredPlayRemoveCodeBreakerAnimation)
                                        .NoneOf(M::UnplayableCard, M::CardAnimationType))),
      _free(_playField->GetGroup(kFreeCard)) {}

void HideCodeBreakerByAnimationSystem::Execute() {
  // Without this return all free cards would be brightened on every run, also those that lie
  // behind a lock still in place.
  if (_removed.IsEmpty()) return;
  for (auto& card : _free) Brighten(card);
  for (auto& codeBreaker : _removed) RemoveCodeBreakerFromPlayfield(codeBreaker).Forget();
  // The removed locks carry HiddenCard, so this passes them by and reaches only those that stay.
  VisualizeUnlockedCodeBreakers(*_playField, DisposeCancellation());
}

Task<> HideCodeBreakerByAnimationSystem::RemoveCodeBreakerFromPlayfield(EntityRef<PlayFieldEntity> codeBreaker) {
  using Engine::Along;
  using Engine::Ease;
  constexpr float kBeyondScreen = 200, kMostTilt = 15, kDuration = 1.3f, kLockDelay = 0.26f;
  auto token = DisposeCancellation();
  auto view = codeBreaker->codeBreakerView().Value;
  auto& screen = _canvas->Owner();
  float side = codeBreaker->codeBreaker().Direction == Data::CodeBreaker::DirectionType::LEFT ? -1 : 1;
  // The target lies 200 beyond the edge of the canvas, measured from its middle. With a width of
  // 1000 and a lock that goes left, x is -1 * (500 + 200) = -700, which is then turned into world
  // space for the tweens.
  float end = screen.ToWorld({side * (screen.Size().x / 2 + kBeyondScreen), 0, 0}).x;
  float tilt = Common::NextFloat(*_random, -kMostTilt, kMostTilt);
  // Each of these two changes takes the lock out of _removed, so the next run doesn't start a
  // second flight. They have to stand before the first co_await.
  codeBreaker->AddCardAnimationType(Data::Cards::CardAnimationType::RemovingCodeBreaker);
  codeBreaker->isRequiredPlayRemoveCodeBreakerAnimation(false);

  auto& lock = view->CodeBreakerLayoutTransform();
  // The clouds lead and the lock follows 0.26 later at the same duration, so the whole ends at
  // 0.26 + 1.3 = 1.56, when the lock has arrived.
  co_await WhenAll(
      TaskList(MoveWorldTo(lock, Along::X, end, kDuration).By(Ease::InSine).After(kLockDelay).Await(token),
               TurnTo(lock, Along::Z, tilt, kDuration).By(Ease::InSine).After(kLockDelay).Await(token),
               MoveWorldTo(view->Clouds().Owner(), Along::X, end, kDuration).By(Ease::InSine).Await(token)));
  // Stands before the check below, so that it is also called for a lock that an undo has brought
  // back.
  EndCardAnimation(*codeBreaker);
  if (!codeBreaker->isHiddenCard()) co_return;  // an undo has brought it back
  // Clearing the flag makes CodeBreakerVisibleViewSystem hide the clouds and
  // CodeBreakerSetVisibleCardViewSystem brighten the cards this lock covered.
  codeBreaker->isPresentVisuallyOnPlayfield(false);
  view->Hide(token);
}

}  // namespace Features::Playfield::CodeBreaker::Visual

/*
 * Gives each card with a bomb its view and lets counter, fuse, glow, shake and fire follow
 * LeftMovesToExplode, until the bomb fades or explodes. BombSetViewSystem must have served a card
 * first, because the others read the view and the cancellation source that it adds. An undo swaps
 * that source, which stops the roll, fuse move or fade still running on the old token. The counter
 * sprite is drawn apart from the roll: the roll raises BombCanUpdateCounterSprite midway, and the
 * sprite system reacts to it.
 */
#include "playfield/obstacles/presentation/BombViewSystems.h"

#include "ecs/components/CardAddons.h"
#include "ecs/components/CardViews.h"
#include "engine/graphics/SpriteRenderer.h"
#include "playfield/data/PlayfieldConstants.h"
#include "playfield/presentation/PlayPart.h"
#include "playfield/views/cards/CardView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Bomb::View {

using glm::vec3;
using Views::BombView;

/// With so many moves left the bomb grows restless.
static constexpr int kLastMoves = 3;
// Zero is not included: 1 to 3 are true, while 0 and 4 are false.
static bool IsAboutToExplode(int movesLeft) { return movesLeft >= 1 && movesLeft <= kLastMoves; }
static CancellationToken TokenOfBomb(const PlayFieldEntity& card) {
  return card.bombViewCancellationToken().Value->Token();
}

BombSetViewSystem::BombSetViewSystem(Needs needs)
    : ObstacleViewSystem(needs), _unseen(World().GetGroup(M::AllOf(M::CardView, M::Bomb).NoneOf(M::BombView))) {}

Task<> BombSetViewSystem::Load(CancellationToken token) {
  _template = co_await Use.Assets->LoadAsync<BombView>("BombView", token);
}

void BombSetViewSystem::Execute() {
  for (auto& card : _unseen) {
    // The view comes first, because the sprite system's Filter asks for it. The raised flag then
    // lets the first count be drawn without a roll.
    card.AddBombView(card.cardView().View->AddOn(_template, Views::CardView::Place::Front));
    card.isBombCanUpdateCounterSprite(true);
    card.ReplaceBombViewCancellationToken(CancellationSource());
  }
}

InvokeBombCancellationTokenOnUndoRequestSystem::InvokeBombCancellationTokenOnUndoRequestSystem(
    Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::Bomb, M::ApplyUndoAction).Added()}) {}

void InvokeBombCancellationTokenOnUndoRequestSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  // std::exchange stores the fresh source before the old one is cancelled, so code that resumes on
  // the cancellation already finds a token it can use.
  for (auto& card : cards) std::exchange(card.bombViewCancellationToken().Value, CancellationSource())->Cancel();
}

void CancelBombViewCancellationTokenSourceSystem::TearDown() {
  for (auto& card : _bombs) card.bombViewCancellationToken().Value->Cancel();
}

// ---- the counter

BombCounterRotateViewSystem::BombCounterRotateViewSystem(Needs needs)
    : ReactiveObstacleViewSystem(needs, {M::AllOf(M::Bomb).Added()}) {}

bool BombCounterRotateViewSystem::Filter(PlayFieldEntity& card) {
  // A count set back by an undo doesn't roll, and neither does one on a card that has yet to
  // unfold.
  return card.hasBomb() && card.hasBombView() && !card.isApplyUndoAction() && !card.isRequireCardUnfoldAnimation();
}

void BombCounterRotateViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    // A running roll is not started twice, and a count of 0 has none.
    if (!card.isBombCounterAnimation() && card.bomb().LeftMovesToExplode >= 1) Roll(card).Forget();
  }
  // One tick serves the whole batch, however many bombs have changed.
  _tick.Play(DisposeCancellation());
}

Task<> BombCounterRotateViewSystem::Roll(EntityRef<PlayFieldEntity> card) {
  auto view = card->bombView().BombView;
  // The token is taken once, so an undo during the roll cancels it although the card has a new
  // source by then. With this auto the closure is passed by value into the coroutine's frame, so
  // its captures outlive the local variable.
  auto roll = [card, view, token = TokenOfBomb(*card)](this auto) -> Task<> {
    co_await view->CounterMoveRight(token);
    // The new number is allowed only after the counter has moved right, so the sprite changes
    // midway and not when the count does.
    card->isBombCanUpdateCounterSprite(true);
    co_await view->CounterMiddleDelay(token);
    co_await view->CounterMoveLeft(token);
  };
  card->isBombCounterAnimation(true);
  co_await PlayPart(roll(), DisposeCancellation());
  view->SetRotationViewAfterUndo();
  card->isBombCounterAnimation(false);
  // The flag must go down again, since the sprite system reacts to its being added and the next
  // roll has to raise it anew.
  card->isBombCanUpdateCounterSprite(false);
}

BombChangeCounterViewSystem::BombChangeCounterViewSystem(Needs needs)
    : ReactiveObstacleViewSystem(
          needs, {M::AllOf(M::Bomb, M::BombView).Added(), M::AllOf(M::BombCanUpdateCounterSprite).Added()}) {}

Task<> BombChangeCounterViewSystem::Load(CancellationToken token) {
  std::vector<std::string> keys;
  for (int digit = 0; digit <= 9; ++digit)
    keys.push_back("Playfield_Bomb[obstacle_bomb_font_" + std::to_string(digit) + "]");
  // The sprites are used with the digit as index, so they must stay in the order of the keys, 0 to
  // 9.
  _digits = co_await Use.Assets->LoadAsync<Engine::Sprite>(std::move(keys), token);
  _skull = co_await Use.Assets->LoadAsync<Engine::Sprite>("Playfield_Bomb[obstacle_bomb_skull]", token);
}

bool BombChangeCounterViewSystem::Filter(PlayFieldEntity& card) {
  // A count that changes in normal play is drawn only once the roll allows it; an undo or an
  // explosion shows it at once.
  return card.hasBomb() && card.hasBombView() &&
         (card.isApplyUndoAction() || card.isBombCanUpdateCounterSprite() || card.isExplodedBomb());
}

void BombChangeCounterViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    auto [start, left] = card.bomb();
    if (left > start) continue;
    auto& view = *card.bombView().BombView;
    // The counter has two places: 12 shows digits 1 and 2, 7 shows one digit with the second place
    // empty, 150 shows 99, and 0 or less shows the skull.
    auto shown = size_t(std::clamp(left, 0, 99));
    if (shown == 0) {
      view.SetSkullSprite(_skull);
    } else if (shown < 10) {
      view.ChangeCounterImage(_digits[shown], {});
    } else {
      view.ChangeCounterImage(_digits[shown / 10], _digits[shown % 10]);
    }
  }
}

// ---- what else follows the count

BombCountViewSystem::BombCountViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::Bomb).Added()}) {}

void BombCountViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) Show(card, *card.bombView().BombView, card.bomb().LeftMovesToExplode);
}

void BombMoveFuseViewSystem::Show(PlayFieldEntity& card, BombView& view, int movesLeft) {
  // The index is the count, capped at kLastMoves + 1: 9 moves give min(9, 4) = 4 and thus {7, 80,
  // 0}. The table needs kLastMoves + 2 entries, and negative counts must return before it is read.
  constexpr vec3 kByMovesLeft[] = {{-7, 40, 0}, {1, 50, 0}, {5, 60, 0}, {7, 70, 0}, {7, 80, 0}};
  if (movesLeft < 0) return;
  vec3 place = kByMovesLeft[std::min(movesLeft, kLastMoves + 1)];
  // From 4 moves upward the place is the same, so going from 9 to 8 starts no new move.
  if (place != view.Fuse().Position()) view.MoveFuse(place, TokenOfBomb(card)).Forget();
}

void BombGlowViewSystem::Show(PlayFieldEntity&, BombView& view, int movesLeft) {
  if (movesLeft < 1) return;
  // With 1 move left the size is 2.75 and the first glow value 2; with 4 or more they are 2 and
  // 0.5.
  float calm = float(std::min(movesLeft, kLastMoves + 1)), size = 3 - 0.25f * calm;
  view.ChangeGlow(2.5f - 0.5f * calm, {size, size, 1});
}

void BombShakeViewSystem::Show(PlayFieldEntity& card, BombView& view, int movesLeft) {
  constexpr float kSecondsAtEase = 60;
  if (card.hasCardAnimationType()) return;
  // In the last moves the shake gets the count itself as its time. A higher count changes the
  // shake only after an undo; otherwise it stays as it was.
  if (IsAboutToExplode(movesLeft)) {
    view.ResetShake(float(movesLeft));
  } else if (card.isApplyUndoAction()) {
    view.ShakeOnUndo(kSecondsAtEase);
  }
}

void BombFuseFireViewSystem::Show(PlayFieldEntity& card, BombView& view, int movesLeft) {
  view.SetFireLooping(IsAboutToExplode(movesLeft));
  // The && binds before the ?:, so the fire stops only when an undo leads back above 3 moves. In
  // every other case it plays, but it loops only from 3 moves down to 1.
  card.isApplyUndoAction() && movesLeft > kLastMoves ? view.StopFire() : view.PlayFire();
}

void BombViewShowAfterUndoSystem::Show(PlayFieldEntity& card, BombView& view, int) {
  if (!card.isApplyUndoAction()) return;
  // Fade gives the root back in its last step, which a cancelled fade may not reach, so the root
  // is taken back here before the view is shown.
  view.TakeViewRootBack();
  view.Show().Forget();
}

// ---- its end

BombFadeViewSystem::BombFadeViewSystem(Needs needs)
    : ReactiveObstacleViewSystem(needs,
                                 {M::AllOf(M::BombView).NoneOf(M::Bomb, M::PresentVisuallyOnPlayfield).Added()}) {}

bool BombFadeViewSystem::Filter(PlayFieldEntity& card) {
  // While the power-up that removes bombs is enabled, no fade starts here.
  return card.hasBombView() && !card.hasBomb() && !World().isEnabledPowerUpRemoveBomb();
}

void BombFadeViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) Fade(card.bombView().BombView, TokenOfBomb(card)).Forget();
  _sound.Play(DisposeCancellation());
}

Task<> BombFadeViewSystem::Fade(Engine::Link<BombView> view, CancellationToken token) {
  // Under the playfield's transform the bomb no longer moves or disappears with its card while it
  // fades.
  view->ViewRoot().SetParent(Use.Canvas->PlayfieldTransform());
  co_await view->Fade(token);
  view->TakeViewRootBack();
}

BombCardHideViewSystem::BombCardHideViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::ExplodedBomb).Added()}) {}

void BombCardHideViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) Hide(card).Forget();
}

Task<> BombCardHideViewSystem::Hide(EntityRef<PlayFieldEntity> card) {
  auto token = BeginCardAnimation(*card, Data::Cards::CardAnimationType::Hiding);
  co_await card->cardView().View->HideCardAsync(token, 0.5f);
  // A cancelled hide must not go on to EndCardAnimation, even if HideCardAsync returns normally.
  token.ThrowIfCancelled();
  EndCardAnimation(*card);
}

BombExplodeViewSystem::BombExplodeViewSystem(Needs needs)
    : ReactiveObstacleViewSystem(needs, {M::AllOf(M::ExplodedBomb).Added()}) {}

void BombExplodeViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    auto& view = *card.bombView().BombView;
    // The same ExplodedBomb mark also makes BombCardHideViewSystem hide the card, so the bomb is
    // moved up beside the card's view to stay visible during its explosion. The card's view must
    // have a parent.
    view.Owner().SetParent(*card.cardView().View->Owner().Parent());
    view.SortingGroup().SetOrder(Data::Constants::DepthOrderConfiguration::UpperAllDepthOrder);
    view.HideAfterExplode(1, 0.25f, {4, 4, 1}).Forget();
  }
  _sound.Play(DisposeCancellation());
}

}  // namespace Features::Playfield::Bomb::View

/*
 * Moves the corner wild card through its life on screen: into the holder, from there to the tray,
 * and in between a jump that draws the eye. The systems talk through marks on entities. The
 * animation type says that a card is busy, and the jump waits until it is gone; the use-me flag is
 * set by one system and watched by another. Entry and jump move the holder node with the card in
 * it, while the flight takes the card out and moves its own node.
 */
#include "playfield/boosters/presentation/CornerWildViewSystems.h"

#include <numbers>

#include "base/WhenAll.h"
#include "common/animation/DravEase.h"
#include "ecs/ContextsExtensions.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "engine/motion/Tween.h"
#include "playfield/boosters/CornerWildSystems.h"
#include "playfield/boosters/Streaks.h"
#include "playfield/data/LevelQueries.h"
#include "playfield/views/boosters/ExtraWildCardHolderView.h"
#include "playfield/views/cards/CardTurning.h"
#include "playfield/views/cards/CardView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Cards::CornerWild {
using namespace Common::DravEase;
using namespace Playfield::Views::Extension;
using Data::Cards::CardAnimationType;
using Engine::Along;
using Engine::Ease;
using glm::vec3;

// ---- into the holder

Views::InitializeCornerWildCardViewSystem::InitializeCornerWildCardViewSystem(Ref<PlayFieldContext> playField,
                                                                              Ref<PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::CornerWildCard, M::CardView).Added()}),
      _canvas(std::move(canvas)) {}
// The card ends at the holder's origin, unscaled and unturned, so that whatever the holder does
// later carries the card along exactly.
void Views::InitializeCornerWildCardViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    auto& view = *card.cardView().View;
    view.Owner().SetParent(_canvas->ExtraWildCardHolder().WildCardHolderPosition(), Engine::Keep::LocalPlace);
    view.Owner().SetScale(vec3(1));
    view.Owner().SetPosition(vec3(0));
    view.SetInteractive(false);
    SetAngle(view, vec3(0));
  }
}

Views::ShowNextCornerWildCardViewSystem::ShowNextCornerWildCardViewSystem(Ref<PlayFieldContext> playField,
                                                                          Ref<PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::CornerWildCard).Added()}), _canvas(std::move(canvas)) {}
void Views::ShowNextCornerWildCardViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  // The first call skips its whole batch, not just one card. Later batches slide in.
  if (std::exchange(_isFirst, false)) return;
  for (auto& card : cards) SlideIn(card).Forget();
}
// The holder starts 360 below its place and rises to it in 0.7 seconds. Meanwhile the card carries
// an animation type, which delays the use-me jump and makes the price button ignore taps.
Task<> Views::ShowNextCornerWildCardViewSystem::SlideIn(EntityRef<PlayFieldEntity> card) {
  auto token = BeginCardAnimation(*card, CardAnimationType::ShowCornerWildCard);
  auto& holder = _canvas->ExtraWildCardHolder().WildCardHolderPosition();
  holder.SetAnchoredPosition({0, -360});
  co_await MoveAnchoredTo(holder, {0, 0}, 0.7f).By(INTERPOLATION_SMOOTHERSTEP_IN).Await(token);
  EndCardAnimation(*card);
}

// ---- to the tray

Views::MoveCornerWildCardToTrayViewSystem::MoveCornerWildCardToTrayViewSystem(BoosterViewNeeds needs)
    : ReactiveEcsSystemController(needs.PlayField, {M::AllOf(M::CornerWildCard, M::PlayedCard).Added()}),
      _use(std::move(needs)) {}
Task<> Views::MoveCornerWildCardToTrayViewSystem::OnInitialize(CancellationToken token) {
  Resources().Attach(_use.Assets);
  _tap = co_await LoadLevelSound(_use, "WildCardTapAudioConfig", "WildCardTapAudioChannel", token);
}
// Checks the state again, since it may have changed after the trigger. A card that has already
// been placed, or that an undo is handling, must not fly.
bool Views::MoveCornerWildCardToTrayViewSystem::Filter(PlayFieldEntity& card) {
  return card.hasCardView() && card.hasPlayedCard() && !card.isPlacedOnCurrentTrayPos() && !card.isApplyUndoAction();
}
void Views::MoveCornerWildCardToTrayViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) Fly(card).Forget();
  // One sound for the batch, however many cards fly.
  _tap->Play(DisposeCancellation());
}

// The flight is an arc of 0.8 seconds. X runs evenly through the whole time, while height and
// depth each take two legs of 0.4: up to world height 100 and 300 nearer than the tray, then down
// to the tray's own place. The second legs start after kHalf, so they take over where the first
// ones end.
Task<> Views::MoveCornerWildCardToTrayViewSystem::Fly(EntityRef<PlayFieldEntity> card) {
  constexpr float kDuration = 0.8f, kHalf = kDuration / 2, kHeight = 100, kNearer = 300;
  constexpr vec3 kTilted(0, -2.1991148f, 0);
  auto token = BeginCardAnimation(*card, CardAnimationType::ToTrayCornerWildCard);
  card->isPresentVisuallyOnPlayfield(false);
  Engine::Link view = card->cardView().View;
  auto& node = view->Owner();
  node.SetParent(_use.Canvas->TrayTransform());
  vec3 tray = _use.Canvas->TrayTransform().WorldPosition();
  // One full turn is taken off the Z angle. It looks the same at the start, but the way to zero
  // now includes a whole spin: a card at 0 starts at about -6.28 and turns up to 0.
  vec3 spun = view->VirtualRealAngle() - vec3(0, 0, 2 * std::numbers::pi_v<float>);
  co_await WhenAll(TaskList(
      MoveWorldTo(node, Along::X, tray.x, kDuration).By(Ease::OutSine).Await(token),
      MoveWorldTo(node, Along::Y, kHeight, kHalf).By(Ease::OutSine).Await(token),
      MoveWorldTo(node, Along::Y, tray.y, kHalf).By(Ease::InSine).After(kHalf).Await(token),
      MoveWorldTo(node, Along::Z, tray.z - kNearer, kHalf).By(Ease::OutSine).Await(token),
      MoveWorldTo(node, Along::Z, tray.z, kHalf).By(Ease::InSine).After(kHalf).Await(token),
      RotateInRadLikeInDravSpaceZ(*view, spun, vec3(0), kDuration).By(Ease::OutSine).Await(token),
      RotateInRadLikeInDravSpaceXY(*view, spun, kTilted, kHalf).By(Ease::OutSine).Await(token),
      RotateInRadLikeInDravSpaceXY(*view, kTilted, vec3(0), kHalf).By(Ease::InSine).After(kHalf).Await(token)));
  // A newer animation cancels this token and sets its own type. Going on would mark the card as
  // placed in the tray and remove the type that now belongs to the other animation.
  token.ThrowIfCancelled();
  card->isPlacedOnCurrentTrayPos(true);
  view->Settle();
  EndCardAnimation(*card);
}

// ---- use me

UseMe::UseMeWildCardTriggerViewSystem::UseMeWildCardTriggerViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField,
                                  {M::AllOf(M::PlayedCard).AddedOrRemoved(), M::AllOf(M::StreakCard).AddedOrRemoved()}),
      _playField(playField),
      _available(playField->GetGroup(M::AvailableToPlay)) {}
// The flag is set only if no card can be played, the streak lacks exactly one card and the tray
// card is not wild already. With 5 needed, 4 collected cards pass, 3 do not. A tray card must
// exist once the first two tests hold. After a finish has been requested the flag keeps its last
// value.
void UseMe::UseMeWildCardTriggerViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  auto& world = *_playField;
  if (world.isRequestFinish()) return;
  int cards = GetEntitiesWithStreakCard(world, Extensions::StreaksCount(world)).Count();
  int needed = Data::Extensions::GetStreakNumberOfCards(Extensions::GetStreakDataByStreaksCountVisual(world));
  world.isCornerWildCardUseMe(_available.IsEmpty() && cards == needed - 1 && !world.trayCardEntity()->isWildCard());
}

UseMe::UseMeWildCardViewSystem::UseMeWildCardViewSystem(BoosterViewNeeds needs)
    : ReactiveEcsSystemController(needs.PlayField, {M::AllOf(M::CornerWildCardUseMe).AddedOrRemoved()}),
      _use(std::move(needs)),
      _inHolder(_use.PlayField->GetGroup(kInHolder)) {}
Task<> UseMe::UseMeWildCardViewSystem::OnInitialize(CancellationToken token) {
  Resources().Attach(_use.Assets);
  _sound = co_await LoadLevelSound(_use, "WildCardUseMeAudioConfig", "WildCardUseMeAudioChannel", token);
}
void UseMe::UseMeWildCardViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  // Each change of the flag, on or off, cancels the wait begun before, so a suggestion withdrawn
  // within the two seconds leads to no jump. The new source is linked to disposal, which ends the
  // wait as well.
  std::exchange(_waiting, CancellationSource::Linked({DisposeCancellation()})).Cancel();
  if (_use.PlayField->isCornerWildCardUseMe() && !_inHolder.IsEmpty())
    Jump(_inHolder.First(), _waiting.Token()).Forget();
}

Task<> UseMe::UseMeWildCardViewSystem::Jump(EntityRef<PlayFieldEntity> card, CancellationToken waiting) {
  constexpr float kWait = 2, kHalf = 0.5f, kHeight = 70, kGrown = 1.1f;
  // A card that is still sliding in finishes first, and only then do the two seconds start. If the
  // flag comes as the 0.7 second slide begins, the jump follows after about 2.7 seconds.
  co_await WaitUntil([&card] { return !card->hasCardAnimationType(); }, waiting);
  co_await Delay(kWait, waiting);
  // From here on the jump listens to disposal instead of the waiting token. A change of the flag
  // no longer stops it halfway, which would leave the holder raised, grown or turned.
  auto token = DisposeCancellation();
  _sound->Play(token);
  card->ReplaceCardAnimationType(CardAnimationType::UseMeCornerWildCard);
  Engine::Link<Engine::Node> holder(_use.Canvas->ExtraWildCardHolder().WildCardHolderPosition());
  // Rise and growth take the first half second. The fall bounces until 1.0, the size is back at
  // 0.8, and the full turn, started with the rise, ends at 0.8 too.
  co_await WhenAll(TaskList(
      MoveTo(*holder, Along::Y, kHeight, kHalf).By(Ease::OutCubic).Await(token),
      MoveTo(*holder, Along::Y, 0, kHalf).By(Ease::OutBounce).After(kHalf).Await(token),
      ScaleTo(*holder, vec3(kGrown, kGrown, 1), kHalf).By(Ease::OutQuad).Await(token),
      ScaleTo(*holder, 1, 0.3f).By(Ease::InSine).After(kHalf).Await(token),
      TurnTo(*holder, Along::Y, 360, 0.8f, Engine::Turning::Full).By(INTERPOLATION_SMOOTHERSTEP_OUT).Await(token)));
  // The turn ends at 360 degrees; the angle goes back to 0, which looks the same, so the next jump
  // starts afresh.
  holder->SetEuler(vec3(0));
  // If the card was played during the jump, the type may be that of its flight to the tray, and
  // the flight removes it itself.
  if (!card->hasPlayedCard()) EndCardAnimation(*card);
}

}  // namespace Features::Playfield::Cards::CornerWild

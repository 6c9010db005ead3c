/*
 * Releases the removers when the intro reaches their step and animates what they took off. The
 * logic side removes an obstacle's component or hides the entity but leaves its view, and that
 * mismatch is what the view systems match on. The shared Execute passes each match to Show, which
 * starts the animations without waiting for them, and then plays the sound.
 */
#include "playfield/power-ups/presentation/RemoverViewSystems.h"

#include "base/WhenAll.h"
#include "ecs/components/CardViews.h"
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "playfield/core/ObstacleRules.h"
#include "playfield/power-ups/PlayAway.h"
#include "playfield/views/cards/CardParts.h"
#include "playfield/views/cards/CardView.h"
#include "playfield/views/obstacles/BombView.h"
#include "playfield/views/obstacles/ValueChangerView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::PowerUps {
using Engine::Ease;

void CheckVisualRequestSystem::Execute() {
  auto* hold = _playField->Single(_held);
  if (!hold || !IsIntroAt(*_playField, Data::PlayFieldUnfoldState::RemoveObstacle)) return;
  // While this flag is up, RemoverSystem::Execute returns early. Clearing it lets the removal
  // start, and also makes this system return at once from then on, so the next intro state is
  // requested once per hold.
  hold->SetFlag(_held, false);
  _playField->isRequiredNextUnfoldState(true);
}

Task<> RemoverViewSystem::OnInitialize(CancellationToken token) {
  Resources().Attach(Use.Assets);
  _sound = co_await LoadLevelSound(Use, _soundName.Config, _soundName.Channel, token);
}

void RemoverViewSystem::Execute() {
  if (_removed.IsEmpty() || !MayShow()) return;
  for (auto& entity : _removed) Show(entity);
  // Stands outside the loop: five obstacles removed in one tick make one sound, not five.
  _sound->Play(DisposeCancellation());
}

// The shine starts at 0.5 s and ends at 2.2 s. For a bomb that start falls at the end of its three
// pulses, 3 x 0.17 = 0.51 s, just before it shrinks.
Task<> RemoverViewSystem::PlayShinyEffect(EntityRef<PlayFieldEntity> card) {
  constexpr float kDelay = 0.5f, kDuration = 1.7f;
  co_await Delay(kDelay, DisposeCancellation());
  co_await card->cardView().View->Shiny().Play(kDuration, DisposeCancellation());
}

namespace RemoveBombs::Visual {

// Matches a card that still has the bomb's view but no longer the bomb. CardFrontShowed delays the
// effect until the front of the card is showing.
PowerUpRemoveBombViewSystem::PowerUpRemoveBombViewSystem(BoosterViewNeeds needs)
    : RemoverViewSystem(std::move(needs), M::AllOf(M::BombView, M::CardFrontShowed).NoneOf(M::Bomb),
                        {"BoosterRemoveBombAudioConfig", "BombRemoveChannel"}) {}

void PowerUpRemoveBombViewSystem::Show(PlayFieldEntity& card) {
  constexpr float kStep = 0.17f, kPulse = 1.3f, kFade = 0.2f, kFadeDelay = 0.595f;
  auto& bomb = *card.bombView().BombView;
  bomb.HideBeforePowerUp();
  Engine::Sequence pulses;
  for (float scale : {kPulse, 1.f, kPulse}) pulses.Append(ScaleTo(bomb.BombRoot(), scale, kStep).By(Ease::Linear));
  // The pulses end at 0.51 s and the shrinking takes 0.34 s more, to 0.85 s. The separate fade
  // runs from 0.595 to 0.795 s, so the bomb is transparent shortly before its size reaches 0.
  pulses.Append(ScaleTo(bomb.BombRoot(), 0, 2 * kStep).By(Ease::Linear)).For(bomb.BombRoot());
  FadeTo(bomb.CanvasGroup(), 0, kFade).By(Ease::Linear).After(kFadeDelay);
  PlayShinyEffect(card).Forget();
  // Takes the card out of the matcher, else the next tick would start the whole effect again. It
  // comes last because the bomb reference above is read from this component.
  card.RemoveBombView();
}

}  // namespace RemoveBombs::Visual

namespace RemoveValueChangers::Visual {

PowerUpRemoveValueChangersViewSystem::PowerUpRemoveValueChangersViewSystem(BoosterViewNeeds needs)
    : RemoverViewSystem(std::move(needs), M::AllOf(M::ValueChangerView, M::CardFrontShowed).NoneOf(M::ValueChanger),
                        {"BoosterRemoveBombAudioConfig", "ValueChangerRemoveChannel"}) {}

void PowerUpRemoveValueChangersViewSystem::Show(PlayFieldEntity& card) {
  RemoveValueChangerFromCardView(card).Forget();
  PlayShinyEffect(card).Forget();
  card.RemoveValueChangerView();
}

Task<> PowerUpRemoveValueChangersViewSystem::RemoveValueChangerFromCardView(EntityRef<PlayFieldEntity> card) {
  constexpr float kStep = 0.15f, kPulse = 1.1f, kFade = 0.3f;
  auto token = DisposeCancellation();
  // Fetched before the first wait, because Show removes the component while this animation is
  // still running. The steps below go through the local instead.
  auto view = card->valueChangerView().ValueChangerView;
  for (float scale : {kPulse, 1.f, kPulse, 1.f}) co_await ScaleTo(view->Obstacles(), scale, kStep).Await(token);
  co_await WhenAll(TaskList(FadeTo(view->BackgroundCanvasGroup(), 0, kFade).Await(token),
                            FadeTo(view->ArrowsCanvasGroup(), 0, kFade).Await(token)));
  // Reached after four scalings of 0.15 s and two fades of 0.3 s side by side, about 0.9 s in all.
  // The flags change only now, when nothing is left to see.
  view->HideAfterPowerUp();
  card->isFadeOutValueChangerView(false);
  card->isHiddenValueChangerView(true);
}

}  // namespace RemoveValueChangers::Visual

namespace RemoveCodeBreakers::Visual {

PowerUpRemoveCodeBreakerViewSystem::PowerUpRemoveCodeBreakerViewSystem(BoosterViewNeeds needs)
    : RemoverViewSystem(std::move(needs),
                        M::AllOf(M::CodeBreakerView, M::HiddenCard, M::PresentVisuallyOnPlayfield)
                            .NoneOf(M::UnplayableCard, M::CardAnimationType, M::RequiredPlayRemoveCodeBreakerAnimation),
                        {"BoosterRemoveLockAudioConfig", "CodeBreakerRemoveChannel"}) {}

// HiddenCard doesn't tell who hid a code breaker, as the windmill hides them too, so the power-up
// must also be enabled. While a ladder or scroll level still has to move, matches stay in the
// group and are shown afterwards.
bool PowerUpRemoveCodeBreakerViewSystem::MayShow() const {
  auto& world = *Use.PlayField;
  bool isScrolling = (world.isLadderLevel() || world.isScrollLevel()) && Extensions::IsScrollNeedsToMove(world);
  return world.isEnabledPowerUpRemoveCodeBreaker() && !isScrolling;
}

}  // namespace RemoveCodeBreakers::Visual
}  // namespace Features::Playfield::PowerUps

/*
 * Plays the life of one place on the plot. Show puts the fruit in front and hides the prize. A
 * pick then shows the prize with a glow and sends the fruit to the crate, while a place left over
 * only shows its prize. Collecting comes last: credits just play their animation, and other prizes
 * fly to a target.
 */
#include "farm/crop-master/mini-game/CropMasterMiniGamePrizeView.h"

#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "common/numbers/ScientificNotation.h"
#include "engine/motion/Tween.h"

namespace Features::CropMaster {

using Engine::Ease;

void CropMasterMiniGamePrizeView::Describe(Fields<CropMasterMiniGamePrizeView>& f) {
  f("_fruitIconContainer", &CropMasterMiniGamePrizeView::_fruitIconContainer);
  f("_fruitIcon", &CropMasterMiniGamePrizeView::_fruitIcon);
  f("_button", &CropMasterMiniGamePrizeView::_button);
  f("_animator", &CropMasterMiniGamePrizeView::_animator);
  f("_pickedGlow", &CropMasterMiniGamePrizeView::_pickedGlow);
  f("_rewardContainer", &CropMasterMiniGamePrizeView::_rewardContainer);
  f("_rewardIcon", &CropMasterMiniGamePrizeView::_rewardIcon);
  f("_rewardAmountText", &CropMasterMiniGamePrizeView::_rewardAmountText);
}

Task<> CropMasterMiniGamePrizeView::Play(std::string trigger, CancellationToken token) {
  return TriggerAsync(_animator, std::move(trigger), std::move(token), Common::Sample::Now);
}

Task<> CropMasterMiniGamePrizeView::Show(CancellationToken token) {
  // OnCreated switched the node off, so it has to be on before the animation plays.
  Owner().SetActive(true);
  _pickedGlow->SetActive(false);
  _rewardContainer->SetActive(false);
  _fruitIconContainer->SetActive(true);
  return Play("Show", std::move(token));
}

void CropMasterMiniGamePrizeView::ShowReward(const MiniGameReward& reward, bool isPicked) {
  bool isCredits = reward.Kind == Common::RewardSkuId::Credits;
  _rewardIcon->SetGraphicBySkuId(reward.Kind);
  // Credits are shortened, as their amounts can be long. Other prizes are counted, as "x3".
  _rewardAmountText->Set(isCredits ? Common::ScientificNotation::ToShortString(reward.Amount)
                                   : "x" + std::to_string(reward.Amount));
  _rewardContainer->SetActive(true);
  _pickedGlow->SetActive(isPicked);
  // A place whose prize is seen can't be tapped again.
  _button->SetInteractable(false);
}

Task<> CropMasterMiniGamePrizeView::PickAnimation(MiniGameReward reward, Engine::Link<Engine::Node> targetSlot,
                                                  CancellationToken token) {
  // The prize is set up before the animations start, so it is already in place when they bring it
  // into view.
  ShowReward(reward, true);
  co_await WhenAll(TaskList(Play("Selected", token), AnimateFruitToCrate(targetSlot, token)));
}

Task<> CropMasterMiniGamePrizeView::PlayRevealUnselected(MiniGameReward reward, CancellationToken token) {
  // This is no coroutine: the prize is set at the call, even before the task is awaited.
  ShowReward(reward, false);
  return Play("Unselected", std::move(token));
}

// An arc, with a sway on the way.
Task<> CropMasterMiniGamePrizeView::AnimateFruitToCrate(Engine::Link<Engine::Node> targetSlot,
                                                        CancellationToken token) {
  constexpr float kSpeed = 750, kShortest = 0.65f, kLongest = 1, kLowestPeak = 225, kHighestPeak = 375, kSway = 22.5f;
  auto& fruit = *_fruitIconContainer;
  auto world = fruit.WorldPosition();
  // Under its new parent the fruit would jump, so its world position is put back. From here its
  // local position is the way left to the slot, and the flight ends at zero.
  fruit.SetParent(*targetSlot);
  fruit.SetWorldPosition(world);
  // A way of 600 takes 0.8 seconds. One of 300 would take 0.4 and is held at 0.65, so that short
  // flights can still be followed.
  float time = std::clamp(glm::length(Engine::vec2(fruit.Position())) / kSpeed, kShortest, kLongest);
  // The time serves as the share, which works because it stays between 0.65 and 1. A flight of 0.8
  // seconds peaks at 345, measured from the slot and not from the start.
  float peak = std::lerp(kLowestPeak, kHighestPeak, time);
  using Engine::Along;
  Engine::Sequence flight;
  // The fruit rises for two thirds of the time and falls for the last third. The turns follow one
  // another over 25, 65 and 10 percent, so it lands upright as the flight ends.
  flight.Insert(0, ScaleTo(fruit, 1, time).By(Ease::Linear))
      .Insert(0, MoveTo(fruit, Along::X, 0, time).By(Ease::Linear))
      .Insert(0, MoveTo(fruit, Along::Y, peak, time * 2 / 3).By(Ease::OutSine))
      .Insert(time * 2 / 3, MoveTo(fruit, Along::Y, 0, time / 3).By(Ease::InSine))
      .Insert(0, TurnTo(fruit, {0, 0, -kSway}, time * 0.25f).By(Ease::InOutSine))
      .Insert(time * 0.25f, TurnTo(fruit, {0, 0, kSway}, time * 0.65f).By(Ease::InOutSine))
      .Insert(time * 0.9f, TurnTo(fruit, Engine::vec3(0), time * 0.1f).By(Ease::InOutSine));
  co_await flight.Await(token);
}

Task<> CropMasterMiniGamePrizeView::CollectNonCreditsReward(Engine::vec3 target, double delay,
                                                            CancellationToken token) {
  constexpr float kDuration = 1;
  // Lets the caller send several prizes off one after another.
  co_await Delay(delay, token);
  auto flight = MoveWorldTo(_rewardIcon->Owner(), target, kDuration);
  co_await WhenAll(TaskList(Play("Collect", token), flight.Await(token)));
  // Hidden only when both the animation and the flight have ended, or the prize would vanish on
  // its way.
  _rewardContainer->SetActive(false);
}

Task<> CropMasterMiniGamePrizeView::CollectCreditsAnimation(CancellationToken token) {
  // Only the icon goes; the amount stays for the animation.
  _rewardIcon->Owner().SetActive(false);
  return Play("Collect", std::move(token));
}

}  // namespace Features::CropMaster

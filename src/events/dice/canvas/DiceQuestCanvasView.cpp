/*
 * Moves and animates what stands around the board: the roll button with its number, the prizes
 * that fly to the canvas, and the canvas itself. Clicks go out as events, while callers push
 * numbers and states in. The animations are tasks that a caller can wait for, so it can put one
 * after another. Those of the button end with the view, and those of a prize follow the caller's
 * token.
 */
#include "events/dice/canvas/DiceQuestCanvasView.h"

#include "base/WhenAll.h"
#include "common/scene/ScreenRatio.h"
#include "engine/graphics/Camera.h"
#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "events/dice/board/DiceQuestBoardViews.h"

namespace Features::DiceQuest {

void DiceQuestRollDiceButtonView::Describe(Fields<DiceQuestRollDiceButtonView>& f) {
  using T = DiceQuestRollDiceButtonView;
  f("_animator", &T::_animator);
  f("_diceAnimator", &T::_diceAnimator);
  f("_rollDiceButton", &T::_rollDiceButton);
  f("_countText", &T::_countText);
  f("_energyProgressBar", &T::_energyProgressBar);
  f("_energyTargetTransform", &T::_energyTargetTransform);
  f("_diceTargetTransform", &T::_diceTargetTransform);
  f("_sparksParticles", &T::_sparksParticles);
}

// Both flags behind UpdateEnabled start as false, so the button can't be pressed until
// SetIsStateValidToThrow(true) has been called.
void DiceQuestRollDiceButtonView::OnCreated() {
  Bind(_rollDiceButton, RollDiceButtonClicked);
  UpdateEnabled();
}

// The new number is there at once, small and faint, and grows to full size and opacity. The task
// ends when both tweens have, so fadeTime sets the pace for a caller that counts in steps.
Task<> DiceQuestRollDiceButtonView::UpdateDiceCount(int diceCount, float fadeTime) {
  constexpr float kSmall = 0.4f;
  SetAmount(diceCount);
  _countText->Owner().SetScale({kSmall, kSmall, 1});
  // Only the opacity drops to 0.4. The colour of the text is kept.
  _countText->SetColor({Engine::vec3(_countText->Color()), kSmall});
  co_await WhenAll(
      TaskList(ScaleTo(_countText->Owner(), 1, fadeTime).By(Engine::Ease::OutSine).Await(Destroyed()),
               Engine::FadeTo<Engine::Text>(*_countText, 1, fadeTime).By(Engine::Ease::OutSine).Await(Destroyed())));
}

Task<> DiceQuestRollDiceButtonView::PlaySparksParticles(Engine::Link<Engine::Node> target) {
  _sparksParticles->SetTarget(target);
  return _sparksParticles->EmitGroup(Destroyed());
}

void DiceQuestTemporaryRewardView::Describe(Fields<DiceQuestTemporaryRewardView>& f) {
  f("_skuGraphic", &DiceQuestTemporaryRewardView::_skuGraphic);
  f("_jackPotItem", &DiceQuestTemporaryRewardView::_jackPotItem);
  f("_rewardScaleEnd", &DiceQuestTemporaryRewardView::_rewardScaleEnd);
}

// Shows the prize by its kind, flies it to the goal and fades it out there. Each of the two
// flights hides the other's picture and doesn't switch its own back on, so the view needs its own
// picture active beforehand.
Task<> DiceQuestTemporaryRewardView::FlyRewardToPosition(Common::RewardSkuId kind, Engine::vec2 from, Engine::vec2 to,
                                                         CancellationToken token) {
  _jackPotItem->SetActive(false);
  _skuGraphic->SetGraphicBySkuId(kind);
  Owner().SetPosition({from, 0});
  constexpr float kFadeTime = 0.8f;  // it lies at its goal for that long
  co_await Fly(Owner(), {to}, token);
  co_await Engine::FadeTo<Common::SkuGraphicBase>(*_skuGraphic, 0, kFadeTime).Await(token);
}

Task<> DiceQuestTemporaryRewardView::JackPotFlyToPosition(Engine::vec2 from, Engine::vec2 to, CancellationToken token) {
  constexpr float kSeconds = 1.0625f, kWidth = 300;
  _skuGraphic->Owner().SetActive(false);
  Owner().SetPosition({from, 0});
  auto way = to - from;
  // A vector of length 1 at a right angle to the way. When start and goal are the same there is no
  // direction, and the zero vector avoids a division by zero.
  Engine::vec2 aside = glm::length(way) > 0 ? Engine::vec2(way.y, -way.x) / glm::length(way) : Engine::vec2(0);
  // The control point of the curve, 300 to the side of the middle. From (0, 0) to (400, 0) it is
  // (200, 300), and to (-400, 0) it is (-200, 300). The sign follows way.x so that both directions
  // bend toward positive y.
  auto over = (from + to) / 2.f - aside * (way.x < 0 ? -kWidth : kWidth);
  auto fly = [=, this](float t) {
    // A quadratic Bezier curve. It starts at from, ends at to and is only drawn toward over: in
    // the example above it passes (200, 150) halfway.
    Owner().SetPosition({(1 - t) * (1 - t) * from + 2 * (1 - t) * t * over + t * t * to, 0});
    Owner().SetScale(Engine::vec3(glm::mix(1.f, _rewardScaleEnd, t)));
    // One full turn, so the prize arrives upright.
    Owner().SetEuler({0, 0, -360 * t});
  };
  co_await TweenValue(Owner(), 0.f, 1.f, kSeconds, fly).By(Engine::Ease::Linear).Await(token);
}

void DiceQuestCanvasView::Describe(Fields<DiceQuestCanvasView>& f) {
  f("_exitButton", &DiceQuestCanvasView::_exitButton);
  f("_infoButton", &DiceQuestCanvasView::_infoButton);
  // Here the name in quotes isn't just the member's name with an underscore, so neither can be
  // derived from the other.
  f("_rollDiceButtonView", &DiceQuestCanvasView::RollDiceButton);
  f("_taskPanel", &DiceQuestCanvasView::TaskPanel);
  f("_jackpotPanel", &DiceQuestCanvasView::JackpotPanel);
  f("_diceQuestTimerView", &DiceQuestCanvasView::Timer);
  f("_creditsMeterView", &DiceQuestCanvasView::CreditsMeterView);
  f("_gemsMeterRoot", &DiceQuestCanvasView::GemsMeterRoot);
  f("_temporaryRewardsRoot", &DiceQuestCanvasView::TemporaryRewardRoot);
  f("_rootDynamicView", &DiceQuestCanvasView::RootDynamicView);
}

void DiceQuestCanvasView::OnCreated() {
  Bind(_exitButton, ExitButtonClicked);
  Bind(_infoButton, InfoButtonClicked);
  _resized = Common::CanvasExtension::MatchScreen(*Owner().Get<Engine::CanvasScaler>());
}

void DiceQuestCanvasView::SetUICamera(Engine::Camera* uiCamera) { Owner().Get<Engine::Canvas>()->SetCamera(uiCamera); }

}  // namespace Features::DiceQuest

#include "playfield/hooks/dice/EnergyMeterView.h"

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "common/animation/DravEase.h"
#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"

namespace Features::Playfield::Views {

using Engine::Along, Engine::Ease;

void AddDiceQuestEnergyEffectsView::AnimConfig::Describe(Fields<AnimConfig>& f) {
  f("DelayBeforeStart", &AnimConfig::DelayBeforeStart);
  f("MovementDuration", &AnimConfig::MovementDuration);
  f("FromScale", &AnimConfig::FromScale);
  f("ToScale", &AnimConfig::ToScale);
  f("ShiftYMove", &AnimConfig::ShiftYMove);
}

void AddDiceQuestEnergyEffectsView::Describe(Fields<AddDiceQuestEnergyEffectsView>& f) {
  f("_countText", &AddDiceQuestEnergyEffectsView::_countText);
  f("_animationConfig", &AddDiceQuestEnergyEffectsView::_animationConfig);
}

Task<> AddDiceQuestEnergyEffectsView::MoveAnimationAsync(Engine::vec3 destination, CancellationToken token) {
  auto& node = Owner();
  auto& config = _animationConfig;
  node.SetScale(Engine::vec3(config.FromScale));
  co_await Delay(config.DelayBeforeStart, token);
  float half = config.MovementDuration / 2, top = std::max(node.WorldPosition().y, destination.y) + config.ShiftYMove;
  Engine::Sequence height;
  height.Append(MoveWorldTo(node, Along::Y, top, half).By(Common::DravEase::INTERPOLATION_SMOOTHERSTEP_OUT));
  height.Append(MoveWorldTo(node, Along::Y, destination.y, half).By(Common::DravEase::INTERPOLATION_SMOOTHERSTEP_IN));
  co_await WhenAll(
      TaskList(ScaleTo(node, config.ToScale, config.MovementDuration).By(Ease::Linear).Await(token),
               MoveWorldTo(node, Along::X, destination.x, config.MovementDuration).By(Ease::Linear).Await(token),
               height.Await(token)));
}

void DiceQuestEnergyMeterView::Describe(Fields<DiceQuestEnergyMeterView>& f) {
  using T = DiceQuestEnergyMeterView;
  f("_animator", &T::_animator);
  f("_energyFlyingStopPosition", &T::_energyFlyingStopPosition);
  f("_energyCountText", &T::_energyCountText);
  f("_countText", &T::_countText);
  f("_diceSimple", &T::_diceSimple);
  f("_diceSpecial", &T::_diceSpecial);
  f("_progressBar", &T::_progressBar);
  f("_button", &T::_button);
  f("_delayBeforeProgressHide", &T::_delayBeforeProgressHide);
}

void DiceQuestEnergyMeterView::ShowDice() {
  if (std::exchange(_isShown, true)) return;
  _animator->SetTrigger("ShowDice");
  _subscriptions.push_back(_button->Clicked.Subscribe(this, &DiceQuestEnergyMeterView::OnTap));
  _subscriptions.push_back(_progressBar->BarFilled.Subscribe(this, &DiceQuestEnergyMeterView::OnBarFilled));
  _subscriptions.push_back(
      _progressBar->FillingCompleted.Subscribe(this, [this] { HideProgressBarWithDelay().Forget(); }));
}

void DiceQuestEnergyMeterView::HideDice() {
  if (!std::exchange(_isShown, false)) return;
  _hidden.Cancel();
  _subscriptions.clear();
  _animator->SetTrigger("HideDice");
}

void DiceQuestEnergyMeterView::SetBarData(int barSize, int dicePerBar) {
  _dicePerBar = dicePerBar;
  _progressBar->SetBarSize(barSize);
  _diceSimple->SetActive(dicePerBar < 2);
  _diceSpecial->SetActive(dicePerBar >= 2);
}

void DiceQuestEnergyMeterView::UpdateDice(int diceCount) {
  _diceCount = diceCount;
  _countText->Set(std::to_string(diceCount));
}

void DiceQuestEnergyMeterView::OnBarFilled() {
  UpdateDice(_diceCount + _dicePerBar);
  _animator->SetTrigger("CollectDice");
  BarFilled();
}

void DiceQuestEnergyMeterView::StartMovingEnergy(float movementDuration) {
  ++_incomingEnergyCount;
  if (!_isProgressShown) ShowProgressBar(movementDuration - _animator->LengthOf("show_progress")).Forget();
}

void DiceQuestEnergyMeterView::AddEnergy(int energyCount) {
  if (_hidden.IsCancelled()) return;
  --_incomingEnergyCount;
  _energyCountText->Set(std::to_string(energyCount));
  _animator->SetTrigger("CollectEnergy");
  _progressBar->AddEnergy(energyCount, _hidden.Token());
}

void DiceQuestEnergyMeterView::OnTap() { (_isProgressShown ? HideProgressBar() : ShowProgressBar(0)).Forget(); }

CancellationToken DiceQuestEnergyMeterView::RenewProgress() {
  std::exchange(_progress, CancellationSource::Linked({_hidden.Token()})).Cancel();
  return _progress.Token();
}

Task<> DiceQuestEnergyMeterView::ShowProgressBar(double delay) {
  if (delay > 0) co_await Delay(delay, _hidden.Token());
  if (_isProgressShown || _animator->Current().Name != "static_dice") co_return;
  auto token = RenewProgress();
  _isProgressShown = true;
  co_await Common::TriggerAsync(_animator, "ShowProgress", token);
  co_await HideProgressBarWithDelay();
}

Task<> DiceQuestEnergyMeterView::HideProgressBarWithDelay() {
  co_await Delay(_delayBeforeProgressHide, RenewProgress());
  co_await HideProgressBar();
}

Task<> DiceQuestEnergyMeterView::HideProgressBar() {
  if (!_isProgressShown || _progressBar->IsFilling() || _incomingEnergyCount > 0 || _hidden.IsCancelled()) co_return;
  auto token = RenewProgress();
  if (_animator->Current().Name != "static_progress") co_await Common::WaitCurrentStateIsEndedAsync(_animator, token);
  _isProgressShown = false;
  _animator->SetTrigger("HideProgress");
}

}  // namespace Features::Playfield::Views

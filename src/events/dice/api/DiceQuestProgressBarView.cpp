#include "events/dice/api/DiceQuestProgressBarView.h"

#include "base/RaisedFlag.h"
#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"

namespace Features::DiceQuest {

void DiceQuestProgressBarView::AnimConfig::Describe(Fields<AnimConfig>& f) {
  f("ProgressDuration", &AnimConfig::ProgressDuration);
  f("FadeDuration", &AnimConfig::FadeDuration);
}

void DiceQuestProgressBarView::Describe(Fields<DiceQuestProgressBarView>& f) {
  f("_progressBar", &DiceQuestProgressBarView::_progressBar);
  f("_image", &DiceQuestProgressBarView::_image);
  f("_animationConfig", &DiceQuestProgressBarView::_animationConfig);
}

void DiceQuestProgressBarView::SetBarSize(int size) {
  _barSize = std::max(size, 1);
  _progressBar->SetValue(Share());
}

void DiceQuestProgressBarView::SetEnergy(int energyCount) {
  if (_isFilling) return;
  _currentSize = energyCount;
  _progressBar->SetValue(Share());
}

void DiceQuestProgressBarView::AddEnergy(int energyCount, CancellationToken token) {
  _bufferSize += energyCount;
  if (!_isFilling) Fill(std::move(token)).Forget();
}

void DiceQuestProgressBarView::UpdateEnergy(int energyCount, CancellationToken token) {
  int change = energyCount - _currentSize - _bufferSize;
  if (change > 0) {
    AddEnergy(change, std::move(token));
  } else if (change < 0) {
    SetEnergy(energyCount - _bufferSize);
  }
}

Task<> DiceQuestProgressBarView::Fill(CancellationToken token) {
  {
    RaisedFlag filling(_isFilling);
    co_await FillSteps(std::move(token));
  }
  FillingCompleted();
}

Task<> DiceQuestProgressBarView::FillSteps(CancellationToken token) {
  while (_bufferSize > 0 && !token.IsCancelled()) {
    int step = std::clamp(_barSize - _currentSize, 1, _bufferSize);
    _bufferSize -= step;
    _currentSize += step;
    float to = std::min(Share(), 1.f), seconds = (to - _progressBar->Value()) * _animationConfig.ProgressDuration;
    co_await TweenTo(*_progressBar, &Engine::Slider::Value, &Engine::Slider::SetValue, to, std::max(seconds, 0.f))
        .Await(token);
    if (_currentSize < _barSize) continue;
    _currentSize -= _barSize;
    BarFilled();
    co_await FadeTo(*_image, 0, _animationConfig.FadeDuration).Await(token);
    _progressBar->SetValue(0);
    _image->SetAlpha(1);
  }
}

}  // namespace Features::DiceQuest

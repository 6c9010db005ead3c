/*
 * Shows a countdown and brings it to its end. The controller loads the converter's words, then
 * reads the time left at every tick and hands the view a text and a state. The view keeps both, so
 * an animated change of background can hold the text back until it has played. Once the time is up
 * the controller goes on for about a second, then completes the source that Running waits for.
 */
#include "presentation/timers/AnimatedTimer.h"

#include "base/FrameLoop.h"
#include "base/RaisedFlag.h"
#include "common/animation/AnimatorTasks.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"

namespace Common {

void AnimatedTimerView::Describe(Fields<AnimatedTimerView>& f) {
  f("_currentStateBackground", &AnimatedTimerView::_currentStateBackground);
  f("_nextStateBackground", &AnimatedTimerView::_nextStateBackground);
  f("_statusTextField", &AnimatedTimerView::_statusTextField);
  f("_animator", &AnimatedTimerView::_animator);
  f("_animatorStateName", &AnimatedTimerView::_animatorStateName);
  f("_backgroundSprites", &AnimatedTimerView::_backgroundSprites);
}

void AnimatedTimerView::UpdateText(std::string text) {
  _currentText = std::move(text);
  ApplyText();
}

void AnimatedTimerView::ApplyText() {
  // During the animation a text is only stored; UpdateStateAsync writes the latest one afterwards.
  if (!_isAnimationRunning) _statusTextField->Set(_currentText);
}

void AnimatedTimerView::SetBackground(const Engine::Link<Engine::Image>& background, int state) {
  if (!background || _backgroundSprites.empty()) return;
  // A state past the end of the list takes the last sprite; -1, before any state is set, takes the
  // first.
  background->SetPicture(_backgroundSprites[size_t(std::clamp(state, 0, int(_backgroundSprites.size()) - 1))]);
}

void AnimatedTimerView::UpdateState(TimerBackgroundState state) {
  if (int(state) == _currentState) return;
  _currentState = int(state);
  SetBackground(_currentStateBackground, _currentState);
  SetBackground(_nextStateBackground, _currentState);
  ApplyText();
}

Task<> AnimatedTimerView::UpdateStateAsync(TimerBackgroundState state) {
  if (int(state) == _currentState) co_return;
  SetBackground(_currentStateBackground, _currentState);
  SetBackground(_nextStateBackground, int(state));
  // Set before the wait, so that a tick with the same state doesn't start the animation again
  // while it plays.
  _currentState = int(state);
  if (_animator) {
    RaisedFlag running(_isAnimationRunning);
    co_await PlayAsync(*_animator, _animatorStateName, Destroyed());
  }
  ApplyText();
}

void AnimatedTimerView::SetDefaultSprite(Engine::Sprite sprite) {
  if (_backgroundSprites.empty()) _backgroundSprites.emplace_back();
  _backgroundSprites[0] = std::move(sprite);
  SetBackground(_currentStateBackground, _currentState);
  SetBackground(_nextStateBackground, _currentState);
}

Task<> AnimatedTimerController::OnInitialize(AnimatedTimerData args, CancellationToken) {
  _args = std::move(args);
  co_await _args.TimeFormatConverter->UpdateLocales();
  Subscriptions().Attach(_tickerProvider->TickElapsed.Subscribe(this, &AnimatedTimerController::OnTick));
  Update(_args.AnimateOnInit);
}

Task<> AnimatedTimerController::Running(CancellationToken token) {
  // Cancelling completes the source, so the wait ends normally instead of throwing. The
  // registration has to live until then.
  auto stopped = token.Register([done = _completionSource] { done.TrySetResult(); });
  co_await _completionSource;
}

void AnimatedTimerController::Update(bool isAnimated) {
  using enum TimerBackgroundState;
  double left = _args.TimeKeeper->GetTimeToEnd();
  // Rounded to whole seconds: 0.4 s left is already Ended, though the text is still made from 0.4.
  auto state = std::nearbyint(left) <= 0 ? Ended : left < _args.RedTextTime ? CloseToEnd : Default;
  // The text goes first, because UpdateStateAsync may raise the flag that holds texts back.
  _args.View->UpdateText(_args.TimeFormatConverter->FormatTime(left));
  if (isAnimated) {
    _args.View->UpdateStateAsync(state).Forget();
  } else {
    _args.View->UpdateState(state);
  }
  // If there is time left again, the next end gets a full wait of its own.
  if (state != Ended) return _stopTime.reset();
  constexpr double kStopTime = 1, kTickJitter = 0.1;  // ticks come on frames: two may be a little under a second apart
  if (!_stopTime) _stopTime.emplace(kStopTime - kTickJitter, Clock::Scaled);
  if (_stopTime->IsOver()) _completionSource.TrySetResult();
}

}  // namespace Common

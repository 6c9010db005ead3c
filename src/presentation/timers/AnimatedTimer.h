#pragma once
#include "base/CompletionSource.h"
#include "base/FrameLoop.h"
#include "common/lifecycle/ITickerProvider.h"
#include "engine/graphics/Sprite.h"
#include "engine/motion/Animator.h"
#include "framework/controllers/Controller.h"
#include "presentation/timers/TimeFormatConverters.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace Common {

/// Seconds left; zero or less at the end.
struct ITimeKeeper {
  virtual ~ITimeKeeper() = default;
  virtual double GetTimeToEnd() = 0;
};

/// The value is also the index of the background.
enum class TimerBackgroundState { Default, CloseToEnd, Ended };

/// A countdown whose background changes when the end comes near and when it is there.
class AnimatedTimerView : public Engine::Component {
 public:
  void UpdateText(std::string text);
  void UpdateState(TimerBackgroundState state);
  /// Plays the state's animation. Texts that come meanwhile are shown afterwards.
  Task<> UpdateStateAsync(TimerBackgroundState state);
  void SetDefaultSprite(Engine::Sprite sprite);
  static void Describe(Fields<AnimatedTimerView>& f);

 private:
  void SetBackground(const Engine::Link<Engine::Image>& background, int state);
  void ApplyText();

  std::string _animatorStateName = "change";
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Image> _currentStateBackground, _nextStateBackground;
  Engine::Link<Engine::Text> _statusTextField;
  std::vector<Engine::Sprite> _backgroundSprites;  // one for each state
  int _currentState = -1;                          // none yet
  bool _isAnimationRunning = false;
  std::string _currentText;
};

struct AnimatedTimerData {
  Ref<AnimatedTimerView> View;
  Ref<ITimeKeeper> TimeKeeper;
  Ref<ITimeFormatConverter> TimeFormatConverter;
  double RedTextTime = 0;  ///< with less left the end is near
  bool AnimateOnInit = false;
};

/// Drives the view once a second. Its running ends one second after the timer's end.
class AnimatedTimerController : public Controller<AnimatedTimerData> {
 public:
  explicit AnimatedTimerController(Ref<ITickerProvider> tickerProvider) : _tickerProvider(std::move(tickerProvider)) {}

 protected:
  Task<> OnInitialize(AnimatedTimerData args, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;

 private:
  void OnTick() { Update(true); }
  void Update(bool isAnimated);

  Ref<ITickerProvider> _tickerProvider;
  AnimatedTimerData _args;
  CompletionSource<> _completionSource;
  std::optional<Deadline> _stopTime;  // since the end was first seen
};

}  // namespace Common

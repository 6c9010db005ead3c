#pragma once
#include "common/player/records/DailyRecords.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "engine/ui/Slider.h"
#include "map/win-streak/BunnyRoutine.h"

// The parts of the win streak's popup. A stage's index is its carrots less one.

namespace Features::WinStreak {

/// Explains that the streak is of the other kind now.
class WinStreakTransitionPartView : public Engine::Component {
 public:
  Event<> TransitionAnimationFinished;  ///< it has hidden
  Task<> Show(Common::WinStreakType winStreakType, CancellationToken token);
  /// Does something only once, and only after Show has ended.
  void HideTransition();
  static void Describe(Fields<WinStreakTransitionPartView>& f);

 private:
  Task<> Hide();

  Engine::Link<Engine::Animator> _animator, _firstCarrotAnimator, _secondCarrotAnimator;
  Engine::Link<Engine::Text> _titleText, _descriptionText;
  bool _isTransitionAnimationFinished = false;
  CancellationToken _token;
};

class WinStreakPopupBunnyAnimationsPartView : public Engine::Component {
 public:
  WinStreakPopupBunnyAnimationsPartView();
  void ForceJump();
  static void Describe(Fields<WinStreakPopupBunnyAnimationsPartView>& f);

 protected:
  void OnUpdate() override { _routine.Update(*_animationAdapter); }

 private:
  Engine::Link<Common::AnimationAdapter> _animationAdapter;
  BunnyRoutine _routine;
};

/// The bar, and the mark on the stage that is reached.
class WinStreakProgressBarsView : public Engine::Component {
 public:
  struct Move {
    float Time;
    float MarkDelay;
    bool HidesPreviousMark;
    Engine::Ease Ease;
  };
  Event<> ProgressBarMoveStarted, ProgressBarMoveFinished;

  /// Puts the bar at the stage before that of these carrots, from where it then moves on.
  void SetProgressValue(int carrotsCount) { _progressBar->SetValue(GetValueForSlider(carrotsCount - 2)); }
  void SetCurrentProgress(int carrotsIndex, float delay, CancellationToken token);
  /// Cancelled, the bar jumps to its end.
  Task<> PlayProgressAnimation(int carrotsIndex, Move move, CancellationToken token);
  /// Gives 0 before the first stage.
  float GetValueForSlider(int carrotsIndex) const;
  static void Describe(Fields<WinStreakProgressBarsView>& f);

 private:
  Task<> SetMark(int index, bool isShown, float delay, CancellationToken token);

  Engine::Link<Engine::Slider> _progressBar;
  std::vector<float> _progressBarPositions;
  std::vector<Engine::Link<Engine::Animator>> _statesAnimators;
};

/// Fills the bar with the carrots that a transition grants, while a tip points at the new stage.
class WinStreakFreeCarrotsView : public Engine::Component {
 public:
  Event<> FreeCarrotsShowAnimationFinished, FreeCarrotsHideAnimationFinished;

  /// Ends when the tip has been hidden again. A stage's mark takes `markDuration` to appear.
  Task<> ShowFreeCarrotsAnimation(int fromCarrots, int toCarrots, float markDuration, CancellationToken token);
  /// Does something only once, and only when the bar is filled.
  void HideFreeCarrotsPanel() { _hideRequested(); }
  void SetTipText(std::string text) { _tipText->Set(std::move(text)); }
  static void Describe(Fields<WinStreakFreeCarrotsView>& f);

 private:
  float TimeOfStage(int index) const {
    return size_t(index) < _stageDurations.size() ? _stageDurations[size_t(index)] : 0;
  }

  Engine::Link<Engine::Animator> _freeCarrotsTip;
  Engine::Link<Engine::Text> _tipText;
  std::vector<Engine::Link<Engine::Node>> _freeCarrotsTipSlots;
  Engine::Link<WinStreakProgressBarsView> _progressBarsView;
  std::vector<float> _stageDurations;  // seconds for the way to each stage
  float _maxFreeCarrotsAnimationTime = 2;
  Event<> _hideRequested;
};

}  // namespace Features::WinStreak

#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "map/level-start/popup/InfoPopupController.h"
#include "map/win-streak/popup/WinStreakPopupParts.h"
#include "presentation/timers/AnimatedTimer.h"
#include "presentation/windows/UIWindow.h"

namespace Features::WinStreak {

/// The bunny, the five stages of a streak and a panel that tells its kind. One view serves one showing.
class WinStreakPopupView : public Common::UIWindow {
 public:
  Event<> CloseClicked, PlayClicked, InfoPopupClicked;

  /// Shows the carrots that the player held before any free ones came.
  Task<> Init(Common::WinStreakType type, int carrots);
  /// Ends when the popup can be used: after a transition, when its free carrots have been shown and tapped away.
  Task<> Present(int freeCarrots, CancellationToken token);
  /// A tap anywhere hides the transition, and then the tip of the free carrots, once each has been shown in full.
  void TapAnywhere();

  Common::AnimatedTimerView& TimerView() const { return *_timerView; }
  WinStreakTransitionPartView& Transition() const { return *_transitionPartView; }
  WinStreakProgressBarsView& ProgressBars() const { return *_progressBarsView; }
  static void Describe(Fields<WinStreakPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Task<> ShowPanel(CancellationToken token);
  Task<> PresentTransition(int freeCarrots, CancellationToken token);
  float MarkDelay() const { return _defaultProgressBarAnimationDuration - _defaultStateAnimationDuration; }

  Engine::Link<Engine::Button> _closeButton, _playButton, _infoPopupButton;
  Engine::Link<Common::AnimatedTimerView> _timerView;
  Engine::Link<Engine::Animator> _panelParentAnimator;
  Engine::Sprite _goldPanelSprite, _woodPanelSprite;
  Engine::Link<Engine::Image> _panelImage;
  Engine::Link<Engine::Text> _panelText;
  Engine::Link<WinStreakTransitionPartView> _transitionPartView;
  Engine::Link<WinStreakPopupBunnyAnimationsPartView> _bunnyAnimationsPartView;
  Engine::Link<WinStreakFreeCarrotsView> _freeCarrotsView;
  Engine::Link<WinStreakProgressBarsView> _progressBarsView;
  float _defaultProgressBarAnimationDuration = 0.46f, _defaultStateAnimationDuration = 0.3f;
  Common::WinStreakType _streakType = Common::WinStreakType::None;
  int _carrotsCount = 0;
};

struct WinStreakInfoPopupView : LevelProposal::InfoPopupView {
  static constexpr auto TemplateKey = "WinStreakInfoPopup";
  static void Describe(Fields<WinStreakInfoPopupView>& f) { f.Base<InfoPopupView>(); }
};

}  // namespace Features::WinStreak

#pragma once
#include "events/narrative/popup/NarrativeProgressBarView.h"
#include "events/narrative/puzzle/NarrativePuzzleViews.h"
#include "presentation/timers/AnimatedTimer.h"
#include "presentation/windows/ClosableWindow.h"

namespace Features::Narrative {

/// The story's window: title, timer, the picture, the bar and the buttons.
class NarrativePopupView : public Common::ClosableWindow {
 public:
  Event<> LetsGoButtonClicked, InfoButtonClicked, MissionsButtonClicked, TooltipCloseScreenButtonClicked;

  Engine::Node& FeatureContainerTransform() const { return *_featureContainer; }
  Engine::Node& MissionButtonTransform() const { return _missionsButton->Owner(); }
  NarrativeProgressBarView& ProgressBarView() const { return *_progressBar; }
  Common::AnimatedTimerView& TimerView() const { return *_timerView; }

  void SetTitle(const std::string& title) const { _titleText->Set(title); }
  void SetFeatureContainer(NarrativeBaseFeatureView& featureView);
  /// With pieces that wait, the bar stands before them and the buttons stay away.
  void SetProgress(int energyBalance, int energyCap, int notCollectedEnergy);
  void SetLetsGoButtonVisible(bool isVisible) const { _letsGoGroup->Owner().SetActive(isVisible); }
  void ShowCompletedRibbon() const { _completedRibbon->SetActive(true); }
  void SetTooltipCloseAreaActive(bool isActive) const { _tooltipCloseArea->Owner().SetActive(isActive); }

  /// At the first showing of an event the gift boxes come one by one.
  Task<> ShowWithGiftBoxes(bool isFirstShowing, CancellationToken token);
  Task<> AnimateLetsGoButtonVisibility(bool isVisible, CancellationToken token);
  Task<> PlayCompletionAnimation(CancellationToken token);
  Task<> PlayFinalization() const { return _featureView->PlayFinalization(); }
  /// A later fade takes over from an earlier one.
  Task<> FadeTitle(bool isVisible, float seconds);

  static void Describe(Fields<NarrativePopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _letsGoButton, _missionsButton, _infoButton, _tooltipCloseArea;
  Engine::Link<Engine::Node> _featureContainer, _completedRibbon;
  Engine::Link<Engine::Text> _titleText;
  Engine::Link<Engine::CanvasGroup> _titleGroup, _letsGoGroup;
  Engine::Link<Common::AnimatedTimerView> _timerView;
  Engine::Link<NarrativeProgressBarView> _progressBar;
  Engine::Link<Common::Audio> _completionAudio;
  Engine::Link<NarrativeBaseFeatureView> _featureView;
};

/// Explains the event.
class NarrativeInfoPopupView : public Common::ClosableWindow {
 public:
  static void Describe(Fields<NarrativeInfoPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Common::ShinyGraphicAnimator> _shinyAnimator;
  Engine::Link<Common::Audio> _shinyAudio;
  Subscription _shines;
};

}  // namespace Features::Narrative

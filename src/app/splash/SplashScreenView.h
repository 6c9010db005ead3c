#pragma once
#include "engine/app/Pace.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "presentation/windows/UIWindow.h"

namespace Common {

/// What the player sees while the game loads.
class SplashScreenView : public UIWindow {
 public:
  static constexpr auto kTemplate = "SplashScreen";

  Event<> OnSupportButtonClicked;
  /// Moves the bar there; progress is from 0 to 1.
  void SetProgressValue(float progress);
  /// The bar has arrived at its full width.
  bool IsFilled() const;
  void SetHintText(std::string hint);
  void ShowContactUsButton();
  void SetUserId(std::string userId);
  static void Describe(Fields<SplashScreenView>& f);

 protected:
  void OnCreated() override;

 private:
  void SetFillerWidth(float width);

  Engine::Link<Engine::Node> _progressFiller, _supportContainer, _supportUserIdContainer, _hintContainer;
  Engine::Link<Engine::Button> _supportButton;
  Engine::Link<Engine::Text> _userIdLabel, _hintLabel;
  Engine::Tween _tweener;
  std::optional<Engine::HurriedFrames> _hurry;  // until all is loaded
  float _targetProgressX = 0;
};

/// The splash screen that stands since the start. It goes with this controller.
struct SplashScreen {
  Engine::Link<SplashScreenView> View;
};

}  // namespace Common

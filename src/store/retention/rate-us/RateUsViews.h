#pragma once
#include <string>
#include <vector>

#include "base/Cancellation.h"
#include "base/Fields.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Component.h"
#include "engine/scene/Link.h"
#include "engine/scene/Node.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"

namespace Features::RateUs {

/// One of the three popups. Its node is active only while the popup is on the screen.
class BaseRateUsPopupView : public Engine::Component {
 public:
  Task<> ShowPopup(CancellationToken token);
  Task<> HidePopup(CancellationToken token);
  /// The back key presses it. Like the button, it counts only while the popup waits for an answer.
  void PressClose() const { _closeButton->Clicked(); }

  static void Describe(Fields<BaseRateUsPopupView>& f);

 protected:
  /// The number of the button that is pressed first, counted from 1; 0 for the close button.
  Task<int> WaitForButton(std::vector<Engine::Link<Engine::Button>> buttons, CancellationToken token);

  Engine::Link<Engine::Button> _closeButton;

 private:
  Engine::Link<Engine::Animator> _animator;
  std::string _showAnimationKey;
};

class RateUsMainPopupView : public BaseRateUsPopupView {
 public:
  /// The number of stars, which light up; 0 when the player closes the popup.
  Task<int> WaitForUserActionResult(CancellationToken token);
  static void Describe(Fields<RateUsMainPopupView>& f);

 private:
  std::vector<Engine::Link<Engine::Button>> _starButtons;
  std::vector<Engine::Link<Engine::Node>> _starImages;
};

/// Thanks the player with a gift, and offers a review or the support.
class RateUsFeedbackPopupView : public BaseRateUsPopupView {
 public:
  /// The buttons can't be used from here on, until an answer is waited for.
  void SetFeedbackReward(std::int32_t feedbackReward) const;
  /// The heap of coins goes, for they fly off now. Returns from where.
  Engine::Link<Engine::Node> TakeCoins() const;
  /// True for the action button.
  Task<bool> WaitForUserActionResult(CancellationToken token);
  static void Describe(Fields<RateUsFeedbackPopupView>& f);

 private:
  void SetInteractable(bool isInteractable) const;

  Engine::Link<Engine::Button> _feedbackButton;
  Engine::Link<Engine::Node> _coinsAnchor, _coinImage;
  Engine::Link<Engine::Text> _creditsText;
};

struct RateUsRootView : Engine::Component {
  Engine::Link<RateUsMainPopupView> MainPopupView;
  Engine::Link<RateUsFeedbackPopupView> ReviewPopupView, ContactPopupView;
  static void Describe(Fields<RateUsRootView>& f);
};

}  // namespace Features::RateUs

/*
 * Declares two views whose parts are links that Describe names. One is an information popup with
 * separate animators for the popup and its icons. The other offers a button that switches between
 * a price, a discounted price and a free count, and its getters read the outcome back from the
 * linked nodes instead of keeping a mode.
 */
#pragma once
#include "base/Event.h"
#include "base/Task.h"
#include "common/scene/ViewWithButtons.h"
#include "engine/motion/Animator.h"

namespace Engine {
class Text;
}  // namespace Engine

namespace Common {
class UIView;

/// What explains something: the popup comes, then its icons; they leave the other way round.
class GenericInfoPopupView : public ViewWithButtons {
 public:
  Event<> CloseButtonClicked;
  Task<> Show();
  Task<> Hide();
  static void Describe(Fields<GenericInfoPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  // Popup and icons start with the same words but have a name each, so one can change without the
  // other.
  std::string _popupShowTriggerName = "show", _popupHideTriggerName = "hide", _iconsShowTriggerName = "show",
              _iconsHideTriggerName = "hide";
  Engine::Link<Engine::Button> _closeButton;
  Engine::Link<Engine::Animator> _popupAnimator, _iconsAnimator;
};

/// The button of a booster in a level: what it costs, or how many are free.
class PriceHolderView : public ViewWithButtons {
 public:
  Event<> OnClick;
  // Prices arrive as finished text, while SwitchToFreeMode takes a number.
  void SwitchToCreditsMode(const std::string& creditPrice);
  void SwitchToDiscountMode(const std::string& creditPrice, const std::string& creditPriceWithoutDiscount);
  void SwitchToFreeMode(int freeCount);

  UIView& View() const { return *_view; }
  Engine::Button& Button() const { return *_button; }
  // Asks the node itself, so the answer follows whatever last switched the container.
  bool FreePlus5CounterVisible() const { return _freeElementCountContainer->IsActive(); }
  // Returns a reference: copy the text if it has to outlast a later switch.
  const std::string& FreePlus5CounterText() const;
  bool CreditsPriceVisible() const { return _priceContainer->IsActive(); }
  const std::string& CreditsPriceText() const;
  static void Describe(Fields<PriceHolderView>& f);

 protected:
  void OnCreated() override;

 private:
  void ShowParts(bool price, bool discount, bool free);
  Engine::Link<Engine::Button> _button;
  Engine::Link<UIView> _view;
  Engine::Link<Engine::Text> _priceText, _priceWithoutDiscountText, _freeElementCountText;
  Engine::Link<Engine::Node> _priceContainer, _priceWithoutDiscountTextContainer, _saleBadge,
      _freeElementCountContainer;
};

}  // namespace Common

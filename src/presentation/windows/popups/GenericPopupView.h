#pragma once
#include <map>

#include "common/data/GenericPopupColors.h"
#include "common/localization/Localization.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/SharedField.h"
#include "presentation/windows/UIWindow.h"

namespace Engine {
class Button;
class CanvasGroup;
class HorizontalLayoutGroup;
class Image;
class LayoutElement;
class Text;
}  // namespace Engine

namespace Common {

/// How buttons look in each colour. All buttons of all popups share it.
struct PopupButtonLooks {
  struct Face {
    Engine::Sprite Picture, Pressed;
    Engine::vec4 Outline{0, 0, 0, 1};  ///< of the label
    static void Describe(Fields<Face>& f);
  };
  std::map<GenericPopupButtonColors, Face> Faces;
  std::map<GenericPopupButtonTextColors, Engine::vec4> TextColors;
  static void Describe(Fields<PopupButtonLooks>& f);
};

/// One button of the stock popup, in any of its colours.
class GenericPopupButtonView : public Engine::Component {
 public:
  /// Fails when there is no such colour.
  void Set(GenericPopupButtonColors buttonColor, GenericPopupButtonTextColors textColor, std::string text);
  void SetColors(GenericPopupButtonColors buttonColor, GenericPopupButtonTextColors textColor);
  void Show() { (_holder ? *_holder : Owner()).SetActive(true); }
  void SetWidth(float buttonWidth);
  Engine::Button& Button() const { return *_button; }
  static void Describe(Fields<GenericPopupButtonView>& f);

 private:
  Ref<const PopupButtonLooks> _looks;
  Engine::Link<Engine::Text> _textField;
  Engine::Link<Engine::Image> _image;
  Engine::Link<Engine::Button> _button;
  Engine::Link<Engine::Node> _holder;  // what is shown; none: its own node
  Engine::Link<Engine::LayoutElement> _layoutElement;
};

/// The stock popup: a window that grows around its text, with as many buttons as are asked for. It knows nothing of
/// states.
class GenericPopupView : public UIWindow {
 public:
  Event<> OnCloseButtonClick;
  Event<int> OnButtonClick;  ///< 0: the first

  /// Where a picture goes, above the text. To be asked for before the layout is prepared.
  Engine::Node& MakeRoomForPicture();
  Task<> PreparePopupLayout(Task<std::string> title, Task<std::string> text, bool hasToShowCloseButton,
                            bool hasToCloseOnBkgClick, float maxTextWidth);
  /// Fills the next button; it appears when its label is there. Those beyond the template's are left out.
  Task<> PrepareButton(GenericPopupButtonColors buttonColor, GenericPopupButtonTextColors textColor,
                       LocalizationConstantData textKey, float buttonWidth);
  void UpdateButtonsSpacing(float spacing);
  void SetWindowAlpha(float alpha);
  /// Presses it as the player would. Nothing happens while its label is still to come.
  void PressButton(int buttonIndex);
  /// The next click of that button.
  Task<> WaitForButton(int buttonIndex, CancellationToken token);

  static void Describe(Fields<GenericPopupView>& f);

 protected:
  void OnDestroyed() override { _clicks.clear(); }

 private:
  void PrepareWindow();
  void PrepareCloseButton(bool hasToShowCloseButton);
  void PrepareBkgClickArea(bool hasToCloseOnBkgClick);

  Engine::Link<Engine::Node> _windowRectTransform, _textContainerRectTransform, _closeButtonContainer;
  Engine::Link<Engine::Node> _pictureContainer;  // as high as the room that a picture takes
  Engine::Link<Engine::CanvasGroup> _windowCanvasGroup;
  Engine::Link<Engine::Button> _closeButton, _backgroundButton;
  std::vector<Engine::Link<GenericPopupButtonView>> _genericPopupButtonViews;
  Engine::Link<Engine::HorizontalLayoutGroup> _buttonsGroup;
  Engine::Link<Engine::Text> _titleField, _textField;
  // The window is larger than its text by the larger of the two, along each axis.
  Engine::vec2 _windowMargin{120, 50}, _windowMinSizeMargin{0, 200};

  int _preparedButtons = 0;
  std::vector<Engine::Link<Engine::Button>> _buttons;  // those that are filled; none: its label is still to come
  std::vector<Subscription> _clicks;
};

}  // namespace Common

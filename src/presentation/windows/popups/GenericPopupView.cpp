#include "presentation/windows/popups/GenericPopupView.h"

#include "base/NextOf.h"
#include "engine/input/Input.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Fitters.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"

namespace Common {
using Engine::vec2;

void PopupButtonLooks::Face::Describe(Fields<Face>& f) {
  f("Picture", &Face::Picture);
  f("Pressed", &Face::Pressed);
  f("Outline", &Face::Outline);
}
void PopupButtonLooks::Describe(Fields<PopupButtonLooks>& f) {
  f("Faces", &PopupButtonLooks::Faces);
  f("TextColors", &PopupButtonLooks::TextColors);
}

void GenericPopupButtonView::Describe(Fields<GenericPopupButtonView>& f) {
  f("_looks", &GenericPopupButtonView::_looks);
  f("_button", &GenericPopupButtonView::_button);
  f("_image", &GenericPopupButtonView::_image).On("_button");
  f("_textField", &GenericPopupButtonView::_textField).In("_button");
  f("_holder", &GenericPopupButtonView::_holder).Hidden();
  f("_layoutElement", &GenericPopupButtonView::_layoutElement).On("_button");
}

void GenericPopupButtonView::Set(GenericPopupButtonColors buttonColor, GenericPopupButtonTextColors textColor,
                                 std::string text) {
  SetColors(buttonColor, textColor);
  _textField->Set(std::move(text));
}

void GenericPopupButtonView::SetColors(GenericPopupButtonColors buttonColor, GenericPopupButtonTextColors textColor) {
  auto face = _looks->Faces.find(buttonColor);
  auto label = _looks->TextColors.find(textColor);
  if (face == _looks->Faces.end() || label == _looks->TextColors.end()) {
    throw InvalidOperation("There are no " + ToText(buttonColor) + " buttons with " + ToText(textColor) + " text");
  }
  _image->SetPicture(face->second.Picture);
  _button->SetArt(face->second.Pressed, {});
  _textField->SetColor(label->second);
  _textField->SetOutline(_textField->OutlineWidth(), face->second.Outline);
}

void GenericPopupButtonView::SetWidth(float buttonWidth) {
  auto* element = _layoutElement ? _layoutElement.Get() : Owner().GetAbove<Engine::LayoutElement>();
  if (element) element->SetWantedSize(Engine::Axis::Horizontal, {.Preferred = buttonWidth});
}

void GenericPopupView::Describe(Fields<GenericPopupView>& f) {
  f("_backgroundButton", &GenericPopupView::_backgroundButton);
  f("_windowRectTransform", &GenericPopupView::_windowRectTransform);
  f("_windowCanvasGroup", &GenericPopupView::_windowCanvasGroup).On("_windowRectTransform");
  f("_titleField", &GenericPopupView::_titleField).In("_windowRectTransform");
  f("_textContainerRectTransform", &GenericPopupView::_textContainerRectTransform).In("_windowRectTransform");
  f("_textField", &GenericPopupView::_textField).In("_textContainerRectTransform");
  f("_buttonsGroup", &GenericPopupView::_buttonsGroup).In("_windowRectTransform");
  f("_genericPopupButtonViews", &GenericPopupView::_genericPopupButtonViews).In("_buttonsGroup");
  f("_closeButtonContainer", &GenericPopupView::_closeButtonContainer).In("_windowRectTransform");
  f("_closeButton", &GenericPopupView::_closeButton).In("_closeButtonContainer");
  f("_pictureContainer", &GenericPopupView::_pictureContainer).In("_windowRectTransform").Hidden();
  f("_windowMargin", &GenericPopupView::_windowMargin);
  f("_windowMinSizeMargin", &GenericPopupView::_windowMinSizeMargin);
}

Engine::Node& GenericPopupView::MakeRoomForPicture() {
  vec2 room(0, _pictureContainer->Size().y);
  _textContainerRectTransform->SetAnchoredPosition(_textContainerRectTransform->AnchoredPosition() - room);
  _windowMinSizeMargin += room;
  return *_pictureContainer;
}

Task<> GenericPopupView::PreparePopupLayout(Task<std::string> title, Task<std::string> text, bool hasToShowCloseButton,
                                            bool hasToCloseOnBkgClick, float maxTextWidth) {
  auto words = co_await std::move(title);
  _titleField->Owner().Parent()->SetActive(!words.empty());  // its banner
  _titleField->Set(std::move(words));
  words = co_await std::move(text);
  _textField->Set(std::move(words));
  _textContainerRectTransform->SetSize({maxTextWidth, 0});
  PrepareWindow();
  PrepareCloseButton(hasToShowCloseButton);
  PrepareBkgClickArea(hasToCloseOnBkgClick);
}

void GenericPopupView::PrepareWindow() {
  float width = _textContainerRectTransform->Size().x;
  vec2 text{width, _textField->PreferredSize(width).y};
  _textContainerRectTransform->SetSize(text);
  _windowRectTransform->SetSize(text + glm::max(_windowMinSizeMargin, _windowMargin));
}

void GenericPopupView::PrepareCloseButton(bool hasToShowCloseButton) {
  if (hasToShowCloseButton) {
    _clicks.push_back(_closeButton->Clicked.Subscribe([this] { OnCloseButtonClick(); }));
  } else {
    _closeButtonContainer->SetActive(false);
  }
}

void GenericPopupView::PrepareBkgClickArea(bool hasToCloseOnBkgClick) {
  if (hasToCloseOnBkgClick) {
    _clicks.push_back(_backgroundButton->Clicked.Subscribe([this] {
      if (IsVisible()) OnCloseButtonClick();  // not by the second of two quick taps that opened it
    }));
  }
}

Task<> GenericPopupView::PrepareButton(GenericPopupButtonColors buttonColor, GenericPopupButtonTextColors textColor,
                                       LocalizationConstantData textKey, float buttonWidth) {
  auto index = size_t(_preparedButtons++);
  if (index >= _genericPopupButtonViews.size()) co_return;
  _buttons.resize(std::max(_buttons.size(), index + 1));
  auto label = co_await GetTranslation(std::move(textKey));
  auto slot = _genericPopupButtonViews[index];
  slot->Set(buttonColor, textColor, std::move(label));
  _clicks.push_back(slot->Button().Clicked.Subscribe([this, index] { OnButtonClick(int(index)); }));
  slot->Show();
  slot->SetWidth(buttonWidth);
  _buttons[index] = slot->Button();
}

void GenericPopupView::UpdateButtonsSpacing(float spacing) { _buttonsGroup->SetSpacing(spacing); }
void GenericPopupView::SetWindowAlpha(float alpha) { _windowCanvasGroup->SetAlpha(alpha); }

void GenericPopupView::PressButton(int buttonIndex) {
  if (size_t(buttonIndex) < _buttons.size() && _buttons[size_t(buttonIndex)]) {
    Engine::Click(_buttons[size_t(buttonIndex)]->Owner());
  }
}

Task<> GenericPopupView::WaitForButton(int buttonIndex, CancellationToken token) {
  if (buttonIndex < 0 || buttonIndex >= int(_buttons.size()) || !_buttons[size_t(buttonIndex)]) {
    throw ArgumentOutOfRange("buttonIndex", std::to_string(buttonIndex), "Invalid button index");
  }
  co_await NextOf(_buttons[size_t(buttonIndex)]->Clicked, token);
}

}  // namespace Common

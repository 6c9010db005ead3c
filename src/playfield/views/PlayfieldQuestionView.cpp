#include "playfield/views/PlayfieldQuestionView.h"

#include "engine/ui/Button.h"

namespace Features::Playfield::Views {

void PlayfieldQuestionView::Describe(Fields<PlayfieldQuestionView>& f) {
  f.Base<UIWindow>();
  f("_fadeButton", &PlayfieldQuestionView::_fadeButton);
  f("_backgroundContainer", &PlayfieldQuestionView::_backgroundContainer);
  f("_yesButton", &PlayfieldQuestionView::_yesButton);
  f("_noButton", &PlayfieldQuestionView::_noButton);
  f("_closeButton", &PlayfieldQuestionView::_closeButton);
}

void PlayfieldQuestionView::OnCreated() {
  UIWindow::OnCreated();
  _clicks.push_back(_yesButton->Clicked.Subscribe([this] { QuitAccepted(); }));
  for (auto& button : {_noButton, _closeButton, _fadeButton}) {
    _clicks.push_back(button->Clicked.Subscribe([this] { QuitRefused(); }));
  }
}

}  // namespace Features::Playfield::Views

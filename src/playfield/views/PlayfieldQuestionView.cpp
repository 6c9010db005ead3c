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
  Bind(_yesButton, QuitAccepted);
  for (auto& button : {_noButton, _closeButton, _fadeButton}) {
    Bind(button, QuitRefused);
  }
}

}  // namespace Features::Playfield::Views

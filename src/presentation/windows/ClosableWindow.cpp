#include "presentation/windows/ClosableWindow.h"

namespace Common {

void ClosableWindow::Describe(Fields<ClosableWindow>& f) {
  f.Base<UIWindow>();
  f("_fadeButton", &ClosableWindow::_fadeButton).Look("background");
  f("_closeButton", &ClosableWindow::_closeButton);
}

void ClosableWindow::OnCreated() {
  UIWindow::OnCreated();
  if (_closeButton) Bind(_closeButton, OnClose);
  if (!_fadeButton) return;
  Bind(_fadeButton, [this] {
    if (IsVisible()) OnClose();  // the second of two quick taps doesn't close what the first has opened
  });
}

}  // namespace Common

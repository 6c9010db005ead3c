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
  if (_fadeButton) Bind(_fadeButton, OnClose);
}

}  // namespace Common

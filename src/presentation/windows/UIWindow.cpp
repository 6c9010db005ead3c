/*
 * Runs the window's own hook, then leaves the motion and its task to the view.
 */
#include "presentation/windows/UIWindow.h"

namespace Common {

Task<> UIWindow::Show(bool instantAction) {
  if (!OwnerLink()) return {};
  OnShow();
  return View().Show(instantAction);
}

Task<> UIWindow::Hide(bool instantAction) {
  if (!OwnerLink()) return {};
  OnHide();
  return View().Hide(instantAction);
}

}  // namespace Common

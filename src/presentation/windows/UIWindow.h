#pragma once
#include "common/scene/ViewWithButtons.h"
#include "presentation/windows/UIView.h"

namespace Common {

/// What stands at the top of the template of a window or popup. Its owner fills it, shows it, hides it when it stops
/// and then destroys its node.
class UIWindow : public ViewWithButtons {
 public:
  UIView& View() const { return Owner().GetOrAdd<UIView>(); }
  bool IsVisible() const { return View().IsVisible(); }

  /// Nothing happens any more when the node has gone, as with its scene.
  Task<> Show(bool instantAction = false);
  Task<> Hide(bool instantAction = false);

  static void Describe(Fields<UIWindow>&) {}

 protected:
  void OnCreated() override { View(); }  // it is hidden until it is shown
  /// Right before the motion begins.
  virtual void OnShow() {}
  virtual void OnHide() {}
};

/// A window that is filled when it is shown.
template <class TPayload>
class PayloadedUIWindow : public UIWindow {
 public:
  Task<> Show(TPayload payload, bool instantAction = false) {
    OnShow(std::move(payload));
    return UIWindow::Show(instantAction);
  }

 protected:
  void OnShow() override {}
  virtual void OnShow(TPayload payload) = 0;
};

namespace LayerConsts {
inline constexpr auto UI = "UI", Default = "Default";
}

}  // namespace Common

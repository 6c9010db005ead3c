#pragma once
#include "engine/ui/Button.h"
#include "presentation/windows/UIWindow.h"

namespace Common {

/// A window that a button in its corner and the dark around it close. A template may set either of them to null.
class ClosableWindow : public UIWindow {
 public:
  Event<> OnClose;
  static void Describe(Fields<ClosableWindow>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _closeButton, _fadeButton;
};

}  // namespace Common

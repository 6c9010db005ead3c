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
  /// Raises the event with each click, for as long as the window lives.
  void Bind(const Engine::Link<Engine::Button>& button, Event<>& event);

 private:
  Engine::Link<Engine::Button> _closeButton, _fadeButton;
  std::vector<Subscription> _clicks;
};

}  // namespace Common

#pragma once
#include "base/Event.h"
#include "engine/ui/Button.h"

namespace Common {

/// A view that tells of the clicks on its buttons. It binds them once, in OnCreated, for as long as it lives.
class ViewWithButtons : public Engine::Component {
 protected:
  /// Raises an event of this view with each click.
  void Bind(const Engine::Link<Engine::Button>& button, Event<>& event) {
    Bind(button, [&event] { event(); });
  }
  void Bind(const Engine::Link<Engine::Button>& button, std::function<void()> onClick) {
    _boundClicks.push_back(button->Clicked.Subscribe(this, std::move(onClick)));
  }

 private:
  std::vector<Subscription> _boundClicks;
};

}  // namespace Common

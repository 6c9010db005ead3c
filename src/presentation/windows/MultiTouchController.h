#pragma once
#include "engine/input/Gestures.h"
#include "engine/input/Input.h"
#include "framework/controllers/Controller.h"

namespace Common {

/// Gestures are recognised and more than one finger counts while it runs: on screens that are zoomed.
class MultiTouchController : public Controller<> {
 public:
  explicit MultiTouchController(Ref<Engine::Gestures> touch) : _touch(touch.get()) {}

 protected:
  Task<> OnInitialize(CancellationToken) override {
    Switch(true);
    return {};
  }
  Task<> Running(CancellationToken) override { return {}; }
  Task<> OnStop(bool) override {
    Switch(false);
    return {};
  }

 private:
  void Switch(bool on) {
    if (_touch) _touch->Owner().SetActive(on);
    Engine::Input::Current().IsMultiTouch = on;
  }
  Engine::Link<Engine::Gestures> _touch;
};

}  // namespace Common

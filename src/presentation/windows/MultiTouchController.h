#pragma once
#include "engine/input/Input.h"
#include "framework/controllers/Controller.h"

namespace Common {

/// More than one finger counts while it runs: on screens that are zoomed.
class MultiTouchController : public Controller<> {
 protected:
  Task<> OnInitialize(CancellationToken) override {
    Engine::Input::Current().IsMultiTouch = true;
    return {};
  }
  Task<> Running(CancellationToken) override { return {}; }
  Task<> OnStop(bool) override {
    Engine::Input::Current().IsMultiTouch = false;
    return {};
  }
};

}  // namespace Common

#pragma once
#include "base/FrameLoop.h"
#include "framework/controllers/Controller.h"

namespace Common::Tutorial {

/// Game time stands still from its running until it is stopped or disposed.
class TutorialTimeStopAction : public Controller<> {
 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken) override {
    FrameLoop::Main().TimeScale = 0;
    Subscriptions().Attach([] { FrameLoop::Main().TimeScale = 1; });
    return {};
  }
};

}  // namespace Common::Tutorial

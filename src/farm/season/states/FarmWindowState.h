#pragma once
#include "farm/season/api/FarmCanvas.h"
#include "farm/season/api/FarmRequests.h"
#include "farm/season/api/FarmScreen.h"
#include "presentation/windows/WindowState.h"

namespace Features::Farm {

/// A popup of the farm's machine. Closed, it leads to the dispatcher; failed, to the map, as the dispatcher would only
/// open it again.
template <class TView, class TPayload = Unit>
class FarmWindowState : public Common::WindowState<TView, TPayload> {
 protected:
  Task<> OnClose() override {
    this->Complete(BackToDistribution());
    return {};
  }
  StackInstruction AfterFailure() override {
    this->BubbleEvent(Common::CloseFarmStateEvent(Common::FarmExitType::Map));
    return BackToDistribution();
  }
};

}  // namespace Features::Farm

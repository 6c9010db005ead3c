#pragma once
#include "framework/states/StateMirrorEvent.h"
#include "framework/systems/EcsNames.h"
#include "playfield/presentation/PlayPart.h"

namespace Features::Playfield::Finish {

/// Performs a step at the end of a level, for the state that sends TStart and waits for TEnd. The end is reported
/// however Perform ends, also when its views have gone.
template <class TStart, class TEnd>
class LevelEndStepSystem : public EcsSystemController {
 protected:
  virtual Task<> Perform(TStart start, CancellationToken token) = 0;

  bool HandleEvent(const ControllerEvent& event) override {
    auto* start = event.As<TStart>();
    if (!start) return EcsSystemController::HandleEvent(event);
    PerformAndReport(*start).Forget();
    return true;
  }

 private:
  Task<> PerformAndReport(TStart start) {
    auto token = DisposeCancellation();
    co_await PlayPart(PerformAsTask(std::move(start), token), token);
    BubbleEvent(StateMirrorEvent(*this, TEnd()));
  }
  /// Also catches what a Perform throws that is no coroutine.
  Task<> PerformAsTask(TStart start, CancellationToken token) { co_await Perform(std::move(start), std::move(token)); }
};

}  // namespace Features::Playfield::Finish

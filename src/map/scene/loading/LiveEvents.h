#pragma once
#include "base/Container.h"
#include "base/FrameLoop.h"
#include "common/lifecycle/ILiveEvent.h"
#include "common/lifecycle/ITickerProvider.h"
#include "map/scene/api/MapEntry.h"

namespace Features::Map {

/// Has the live events look for their next runs, all at once and with a pause in between, however often the map is
/// entered.
class LiveEvents : public Object {
 public:
  explicit LiveEvents(Many<Common::ILiveEvent> events) : _events(std::move(events)) {}

  void LookForNextRuns() {
    if (!_pause.IsOver()) return;
    _pause = Pause();
    for (auto& event : _events) event->LookForNextRun();
  }

 private:
  static Deadline Pause() { return {120, Clock::Real}; }

  Many<Common::ILiveEvent> _events;
  Deadline _pause = Pause();  // at the start they ask by themselves
};

class LiveEventsUpdateController : public SingleTimeActionBaseController {
 public:
  LiveEventsUpdateController(Ref<LiveEvents> events, Ref<Common::ITickerProvider> ticker)
      : _events(std::move(events)), _ticker(std::move(ticker)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken) override {
    Listen(_ticker->TickElapsed, [this] { _events->LookForNextRuns(); });
    return {};
  }

  Ref<LiveEvents> _events;
  Ref<Common::ITickerProvider> _ticker;
};

}  // namespace Features::Map

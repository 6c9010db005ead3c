#pragma once
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/startup/Initialize.h"
#include "framework/states/State.h"
#include "map/hub/api/MapChain.h"
#include "map/scene/canvas/MapCanvas.h"
#include "presentation/flows/CoreStateMachine.h"

namespace Features::Hub {

/// Remembers that the application came back from the background, on whichever screen, until a hub answers it.
class MapResumeNotifier : public Object, public Common::IBootstrapInitialize {
 public:
  explicit MapResumeNotifier(Ref<Common::IApplicationLifecycleNotifier> lifecycle) : _lifecycle(std::move(lifecycle)) {}
  Task<> Initialize() override;

  Event<> MapResumeRequested;
  bool IsMapResumeRequested() const { return _isRequested; }
  void ProcessResumeRequest() { _isRequested = false; }

 private:
  Ref<Common::IApplicationLifecycleNotifier> _lifecycle;
  Subscription _pauses;
  bool _isRequested = false;
};

class CoreMapResumeStateMachine : public Common::InternalStateMachine {
 public:
  using InternalStateMachine::InternalStateMachine;
};

/// Runs the states of MapResumeChain in a machine of its own, and goes back.
class MapResumeState : public State<> {
 public:
  MapResumeState(Joined<MapResumeChain> rows, Factory<CoreMapResumeStateMachine> machine,
                 Ref<Map::Views::MapCanvas> canvas)
      : _rows(std::move(rows)), _machine(std::move(machine)), _canvas(std::move(canvas)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

 private:
  Joined<MapResumeChain> _rows;
  Factory<CoreMapResumeStateMachine> _machine;
  Ref<Map::Views::MapCanvas> _canvas;
};

}  // namespace Features::Hub

#pragma once
#include "base/Container.h"
#include "framework/controllers/Controller.h"
#include "playfield/simulator/SimulatorPlayfieldSystems.h"
#include "playfield/simulator/SimulatorResultEvent.h"

namespace Common::Ecs {
class ForceRunEcsSystemController;
}

namespace Features::Playfield::Simulator {

/// A world without anything to see, in which a simulated player plays the deal it was made with, as that deal is at the
/// time. One world serves all games of a level.
class PlayfieldEcsSimulator : public Controller<PlayfieldEcsSimulatorArgs> {
 public:
  using Runner = Common::Ecs::ForceRunEcsSystemController;

  PlayfieldEcsSimulator(Ref<Data::LevelPropertyBase> level, Ref<Common::Ecs::EcsFeatureSetupsHolder> setups,
                        Factory<Runner> createRunner)
      : _levelProperty(std::move(level)), _setups(std::move(setups)), _createRunner(std::move(createRunner)) {}

  /// Does the work on a worker thread; there it may simulate. The world waits for it before it ends.
  Task<> RunOnEcs(std::function<void(const CancellationToken&)> work, CancellationToken token);
  /// One game, on the calling thread. Afterwards the world is empty again, whatever happened.
  SimulatorResultEvent SimulateOnEcs(const CancellationToken& token);

 protected:
  Task<> OnInitialize(PlayfieldEcsSimulatorArgs args, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  Ref<Data::LevelPropertyBase> _levelProperty;
  Ref<Common::Ecs::EcsFeatureSetupsHolder> _setups;
  Factory<Runner> _createRunner;
  Ref<Runner> _runner;
  std::optional<SimulatorResultEvent> _simulatorResult;  // of the present game
};

}  // namespace Features::Playfield::Simulator

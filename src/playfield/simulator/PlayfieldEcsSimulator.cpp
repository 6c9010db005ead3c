/*
 * Plays whole games in an ECS world by ticking the runner until a result event bubbles up to
 * HandleEvent, whose stored copy ends the loop. Initialize must come first, since it creates the
 * runner that all other calls use. The systems are enabled only while SimulateOnEcs plays its
 * game.
 */
#include "playfield/simulator/PlayfieldEcsSimulator.h"

#include "framework/systems/ForceRunEcsSystemController.h"
#include "playfield/data/LevelProperty.h"

namespace Features::Playfield::Simulator {

Task<> PlayfieldEcsSimulator::OnInitialize(PlayfieldEcsSimulatorArgs args, CancellationToken token) {
  auto setups = SimulatorPlayfieldSystems::GetSystemSetups(*_levelProperty, args);
  _setups->RegisterEcsFeatureSetups(setups);
  _setups->DisableAll();
  _runner = Children().Create(_createRunner);
  return _runner->Initialize(std::move(setups), std::move(token));
}

Task<> PlayfieldEcsSimulator::Running(CancellationToken token) { return _runner->Execute(std::move(token)); }

Task<> PlayfieldEcsSimulator::RunOnEcs(std::function<void(const CancellationToken&)> work, CancellationToken token) {
  return _runner->RunOnEcs(std::move(work), std::move(token));
}

SimulatorResultEvent PlayfieldEcsSimulator::SimulateOnEcs(const CancellationToken& token) {
  // A result kept from the game before would end the loop before its first tick.
  _simulatorResult.reset();
  std::exception_ptr failure;
  _setups->SetEnableAll();
  try {
    while (!_simulatorResult && !token.IsCancelled()) _runner->Tick();
  } catch (...) {
    failure = std::current_exception();
  }
  // This part runs after an exception too; rethrowing waits until the world has been reset for the
  // next game.
  _setups->DisableAll();
  _runner->Tick();  // tears down what is still there
  _runner->Contexts().PlayField->Reset();
  if (failure) std::rethrow_exception(failure);
  // A cancelled game may have no result, so this has to throw before the dereference.
  token.ThrowIfCancelled();
  return *_simulatorResult;
}

// The rules' own cleanup of the last tick is left out: the world is about to be emptied.
bool PlayfieldEcsSimulator::HandleEvent(const ControllerEvent& event) {
  auto* result = event.As<SimulatorResultEvent>();
  if (!result) return false;
  _simulatorResult = *result;
  _setups->DisableAll();
  return true;
}

}  // namespace Features::Playfield::Simulator

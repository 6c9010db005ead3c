#pragma once
#include "framework/states/StackedControllerInfo.h"
#include "framework/systems/RunEcsSystemsController.h"
#include "playfield/requests/LevelParts.h"

namespace Common {
class NativePopupController;
}

namespace Features::Playfield {
class CorePlayfieldState;
class PlayfieldStateMachine;

/// The world of a level and the machine of its flow, once scene and deal stand. It answers with the root state that the
/// player leaves for, and fails when the world or the machine can't go on.
class LevelPlayController : public ControllerWithResult<LevelRequest, StackInstruction> {
 public:
  struct Needs {
    Ref<Data::LevelPropertyBase> Deal;
    Factory<PlayfieldStateMachine> Machine;
    Factory<CorePlayfieldState> Core;
    Factory<Common::Ecs::RunEcsSystemsController> Runner;
    Ref<Common::Ecs::EcsFeatureSetupsHolder> Setups;
    Joined<LevelMetaFeatures> MetaFeatures;
    Factory<Common::NativePopupController> Alert;
  };
  explicit LevelPlayController(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(LevelRequest request, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

 private:
  /// Asks first while there is a level to lose. Who closes the window once more doesn't wait for the question.
  void OnWindowClosing(bool& isAsked);
  Task<> AskBeforeQuitting();
  Data::AdditionalLevelFeatures FeaturesOf(const RequestPlayfieldStatePayload& request) const;

  Needs _use;
  Ref<PlayfieldStateMachine> _machine;
  Ref<Common::Ecs::RunEcsSystemsController> _runner;
  bool _isAsking = false;
  Task<> _world;  // the runner's ticking, which ends before the machine only by a failure
};

}  // namespace Features::Playfield

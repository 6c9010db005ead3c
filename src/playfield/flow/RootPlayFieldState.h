#pragma once
#include "framework/states/State.h"
#include "framework/states/StoredResources.h"
#include "playfield/requests/LevelParts.h"

namespace Common {
class FailurePopupController;
}

namespace Features::Playfield {
class LevelPlayController;
class LevelPublisher;
class LevelRecorder;
class LevelSceneController;
namespace Controllers {
class LoadPlayfieldBackgroundController;
}
namespace Simulator {
class PlayfieldSimulatorBase;
}

/// A level, from its request to the root state that follows it. A level that can't start or go on doesn't take the game
/// with it: the player is told, and goes back to where the level was started.
class RootPlayFieldState : public RootState<RequestPlayfieldStatePayload>,
                           public HoldResourceAttribute<ContextType::Map, DeviceTier::Tier2> {
 public:
  struct Needs {
    Ref<LevelPublisher> Publisher;
    Ref<LevelRecorder> Recorder;
    Factory<Simulator::PlayfieldSimulatorBase> Simulator;
    Factory<LevelSceneController> Scene;
    Factory<Controllers::LoadPlayfieldBackgroundController> Background;
    Joined<LevelParts> Parts;
    Factory<LevelPlayController> Play;
    Factory<Common::FailurePopupController> FailurePopup;
  };
  explicit RootPlayFieldState(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(RequestPlayfieldStatePayload payload, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

 private:
  Task<> Start(CancellationToken token);
  Task<Ref<Data::LevelPropertyBase>> GenerateLevelProperty(CancellationToken token);
  /// Nothing when the level has failed.
  Task<StackInstruction> Play(CancellationToken token);
  StackInstruction GoToPreviousRootState() const;

  Needs _use;
  LevelRequest _request;
  Ref<LevelPlayController> _play;
};

}  // namespace Features::Playfield

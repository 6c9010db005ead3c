#pragma once
#include "framework/systems/EcsFeatureSetup.h"
#include "framework/systems/EcsNames.h"
#include "playfield/tutorial/PlayfieldTutorials.h"

namespace Common {
struct IBackgroundCanvasViewModel;
namespace Tutorial {
class TutorialCanvas;
}
}  // namespace Common

namespace Features::Playfield {
namespace Views {
class PlayfieldCanvas;
}

namespace Tutorial::Systems {
/// Starts the lessons of a level. A lesson that fails is left out.
class TutorialsInitializeSystem : public EcsSystemController {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<Views::PlayfieldCanvas> Canvas;
    Ref<Common::Tutorial::TutorialCanvas> Overlay;
    Ref<Common::IBackgroundCanvasViewModel> Windows;
    Joined<PlayfieldTutorials> Steps;
  };
  explicit TutorialsInitializeSystem(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  void SetupTutorialCanvas();
  Task<> InitializeTutorialController(JoinedEntry<PlayfieldTutorials> entry, CancellationToken token);

  Needs _use;
  Ref<IDisposable> _belowWindows;
};
}  // namespace Tutorial::Systems

namespace Tutorial::EcsFeatures {
/// The second set-up of a player's level; trial games don't have it.
class TutorialPlayfieldVisualFeature : public Common::Ecs::EcsFeatureSetup {
 public:
  std::vector<SystemType> GetSystemsTypes() const override {
    return {GetSystemType<Systems::TutorialsInitializeSystem>()};
  }
};
}  // namespace Tutorial::EcsFeatures

}  // namespace Features::Playfield

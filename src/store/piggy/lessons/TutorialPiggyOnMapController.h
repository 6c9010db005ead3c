#pragma once
#include "map/scene/canvas/MapCanvas.h"
#include "map/scene/field/MapScrollControllers.h"
#include "presentation/graphics/CameraSwitch.h"
#include "store/piggy/lessons/PiggyPopupLessons.h"
#include "store/piggy/map/PiggyOnMap.h"
#include "tutorials/map/api/MapTutorials.h"

namespace Features::Piggy {

/// Brings the figure into sight, explains it, and ends with the tap that opens its popup.
class TutorialPiggyOnMapController : public Common::Tutorial::MapTutorialStep {
 public:
  struct Needs {
    PiggyLessonNeeds Lesson;
    Ref<PiggyOnMapViewModel> Figure;
    Ref<Map::Views::MapCanvas> Canvas;
    Named<Engine::Camera, Common::CameraId::Map> Camera;
    Factory<Map::MapScrollToPositionController> Scroll;
    Factory<Common::Tutorial::TutorialPiggyInfoAction> Panel;
  };
  explicit TutorialPiggyOnMapController(Needs needs) : _use(std::move(needs)) {}

  struct ScrollSetup {
    float X;           ///< the place of the map that comes to the middle of the screen
    bool IsLeftSided;  ///< the panel; the figure stands on the other side
  };
  static ScrollSetup GetTargetScrollSetup(float piggyX, float screenWidth);

  bool IsEnabledTutorial() override;

 private:
  Task<bool> OnRunningTutorial(CancellationToken token) override;

  Needs _use;
};

}  // namespace Features::Piggy

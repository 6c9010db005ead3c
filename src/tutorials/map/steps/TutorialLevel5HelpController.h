#pragma once
#include "presentation/graphics/CameraSwitch.h"
#include "tutorials/map/steps/MapLesson.h"

class MapEntity;

namespace Common::Tutorial {

/// Has the player tap a stone for the first time.
class TutorialLevel5HelpController : public MapLesson {
 public:
  explicit TutorialLevel5HelpController(Named<Engine::Camera, CameraId::Map> camera) : _mapCamera(std::move(camera)) {}

  bool IsEnabledTutorial() override {
    return IsDueAt(MainMapLevelNumber(kLevel), &ITutorialDataPart::TutorialLevel5HelpShown);
  }

 private:
  static constexpr int kLevel = 5;

  Task<bool> OnRunningTutorial(CancellationToken token) override;
  /// None where the map doesn't show it open.
  MapEntity* FindStone() const;

  Named<Engine::Camera, CameraId::Map> _mapCamera;
};

}  // namespace Common::Tutorial

/*
 * Declares the map lesson that is tied to the player's marker. To what MapLesson shares it adds
 * the map's field, which holds the marker, and the map's camera.
 */
#pragma once
#include "map/scene/field/MapFieldView.h"
#include "presentation/graphics/CameraSwitch.h"
#include "tutorials/map/steps/MapLesson.h"

namespace Common::Tutorial {

/// Has the player tap the marker, which opens the inventory.
class TutorialInventoryController : public MapLesson {
 public:
  TutorialInventoryController(Named<Engine::Camera, CameraId::Map> camera,
                              Ref<Features::Map::Views::MapFieldView> field)
      : _mapCamera(std::move(camera)), _mapFieldView(std::move(field)) {}

  bool IsEnabledTutorial() override;

 private:
  Task<bool> OnRunningTutorial(CancellationToken token) override;

  // Both prompts are given this camera, where the lessons on the harvest button use the canvas's
  // UI camera.
  Named<Engine::Camera, CameraId::Map> _mapCamera;
  Ref<Features::Map::Views::MapFieldView> _mapFieldView;
};

}  // namespace Common::Tutorial

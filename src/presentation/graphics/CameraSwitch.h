#pragma once
#include "engine/graphics/Camera.h"

namespace Common {

enum class CameraId {
  Map,
  MapUI,
  Mine,
  MineUI,
  DiceQuest,
  DiceQuestUI,
  Playfield,
  Farm,
  FarmUI,
  FarmV2,
  FarmV2UI,
  MasterLeagueUI,
  HallOfFarms,
  HallOfFarmsUI,
  Album,
  Glade,
  GladeUI,
  CropMasterMiniGame,
};

struct ICameraSwitchViewModel {
  virtual ~ICameraSwitchViewModel() = default;
  /// Only these are on from now on.
  virtual void SwitchCameraTo(const std::vector<CameraId>& idsToBeActive) = 0;
};

/// The cameras of all screens. They belong to the scene; the code that makes the scene adds them.
class CameraSwitchViewModel : public Object, public ICameraSwitchViewModel {
 public:
  void Add(CameraId id, Engine::Camera& camera) { _cameras[id] = camera; }
  Engine::Camera& Get(CameraId id) const { return *_cameras.at(id); }
  void SwitchCameraTo(const std::vector<CameraId>& idsToBeActive) override;

 private:
  std::map<CameraId, Engine::Link<Engine::Camera>> _cameras;
};

}  // namespace Common

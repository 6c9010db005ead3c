#pragma once
#include "framework/controllers/KeepsPayload.h"
#include "presentation/farm/world/FarmAreaViewBase.h"
#include "presentation/farm/world/FarmCameraViewModel.h"
#include "presentation/graphics/CameraSwitch.h"
#include "presentation/windows/OpensViews.h"

// The children of a farm's scene controller, in the order in which it starts them. Their arguments name the farm.

namespace Features::Farm {

struct FarmCameraArgs {
  Ref<FarmCameraViewModel> Model;
  Common::CameraId World, Interface;
  AimCameraRequest InitialCameraAim;
  Engine::Link<Engine::Node> CameraBounds;
  float NearestSize = 0;  ///< as near as the farm's art bears; a large screen may stay further away
};

/// Switches to the farm's two cameras and attaches the view model, as long as the controller lives.
class FarmCameraController : public Controller<FarmCameraArgs> {
 public:
  explicit FarmCameraController(Ref<Common::CameraSwitchViewModel> cameras) : _cameras(std::move(cameras)) {}

 private:
  Task<> OnInitialize(FarmCameraArgs args, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

  Ref<Common::CameraSwitchViewModel> _cameras;
};

struct FarmAreaSpawnArgs {
  FarmAreas Areas;
  Ref<FarmCameraViewModel> Camera;
  Engine::vec3 InitialCameraPosition{0};
  std::function<std::string(int areaId)> KeyOfArea;  ///< of the template whose children are the area's items
};

/// Builds the items of all areas over several frames, the nearest area first. Its initialization ends when the areas
/// in view are whole. What can't be built is logged, and its area counts as built without it.
class FarmAreaSpawnViewController : public Controller<FarmAreaSpawnArgs>, public Common::OpensViews {
 private:
  Task<> OnInitialize(FarmAreaSpawnArgs args, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  Task<> Build(Engine::Link<FarmAreaViewBase> area, std::string key, CancellationToken token);
};

struct FarmAreaCullingArgs {
  FarmAreas Areas;
  Ref<FarmCameraViewModel> Camera;
};

/// While it runs, only so many of the items in view move as the device bears; the others stay in their pose.
class FarmAreaFrustumCullingController : public KeepsPayload<Controller<FarmAreaCullingArgs>> {
 public:
  static constexpr int MaxAnimatedItemsT1 = 200, MaxAnimatedItemsT2 = 50, MaxAnimatedItemsT3 = 10;
  static int AnimatedItemsLimit();

 private:
  Task<> Running(CancellationToken token) override;
  void Cull() const;

  std::multimap<float, Engine::Link<FarmItemView>, std::greater<>> _items;  // by priority
  bool _isDirty = true;
};

}  // namespace Features::Farm

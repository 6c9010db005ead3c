#pragma once
#include "farm/season/api/FarmCanvasController.h"
#include "farm/season/api/FarmScreen.h"
#include "farm/v2/scene/FarmV2Views.h"
#include "farm/v2/service/FarmV2Feature.h"
#include "presentation/farm/world/FarmAreaControllers.h"
#include "presentation/finance/CreditsMeterController.h"

// What the second farm's screen starts, in this order.

namespace Features::FarmV2 {

using PermanentFarmRepository = Common::IRepository<FarmV2PermanentFarmData>;

/// Fetches the farm before anything is built from it.
class FarmV2UpdateDataController : public Controller<> {
 public:
  explicit FarmV2UpdateDataController(Ref<FarmV2Service> service) : _service(std::move(service)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override { co_await _service->GetProgress(GetCancellationToken(token)); }
  Task<> Running(CancellationToken) override { return {}; }

  Ref<FarmV2Service> _service;
};

/// Shows all areas as the stored progress has them, each as soon as its items are there.
class FarmV2InitPermanentAreasController : public Controller<> {
 public:
  FarmV2InitPermanentAreasController(Ref<FarmV2PermanentFarmViewModel> views, Ref<PermanentFarmRepository> repository)
      : _views(std::move(views)), _repository(std::move(repository)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> InitArea(Engine::Link<FarmV2PermanentAreaView> area, CancellationToken token);

  Ref<FarmV2PermanentFarmViewModel> _views;
  Ref<PermanentFarmRepository> _repository;
  Ref<FarmV2PermanentFarmData> _farm;
};

/// Puts the chosen decorations in their places around the house. What is missing leaves its place empty.
class FarmV2InitHouseAreaController : public Controller<>, public Common::OpensViews {
 public:
  FarmV2InitHouseAreaController(Ref<FarmV2HouseAreaViewModel> views, Ref<FarmV2ProgressRepository> repository)
      : _views(std::move(views)), _repository(std::move(repository)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> Fill(FarmV2PlaceholderData place, CancellationToken token);

  Ref<FarmV2HouseAreaViewModel> _views;
  Ref<FarmV2ProgressRepository> _repository;
  Ref<FarmV2ProgressResponse> _progress;
};

/// Builds the world: the map, the permanent areas on it and the house.
class FarmV2InitMapController : public Controller<>, public Common::OpensViews {
 public:
  struct Needs {
    Ref<FarmV2PermanentFarmViewModel> Areas;
    Ref<FarmV2HouseAreaViewModel> House;
    Ref<FarmV2CameraViewModel> CameraModel;
    Ref<PermanentFarmRepository> Farm;
    Factory<Farm::FarmCameraController> Camera;
    Factory<Farm::FarmAreaSpawnViewController> Spawn;
    Factory<Farm::FarmAreaFrustumCullingController> Culling;
    Factory<FarmV2InitPermanentAreasController> InitAreas;
    Factory<FarmV2InitHouseAreaController> InitHouse;
  };
  explicit FarmV2InitMapController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  /// Aims at the area that is worked on; without one the camera stays where the scene has it.
  Farm::AimCameraRequest GetInitialAim() const;

  Needs _use;
};

class FarmV2UiController : public Controller<> {
 public:
  FarmV2UiController(Factory<Farm::FarmCanvasController> canvas, Factory<Common::CreditsMeterController> creditsMeter,
                     Joined<Farm::FarmScreenParts> parts)
      : _canvas(std::move(canvas)), _creditsMeter(std::move(creditsMeter)), _parts(std::move(parts)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

  Factory<Farm::FarmCanvasController> _canvas;
  Factory<Common::CreditsMeterController> _creditsMeter;
  Joined<Farm::FarmScreenParts> _parts;  // the meter of the decorations' currency
};

}  // namespace Features::FarmV2

/*
 * Builds the second farm's world and its UI from stored progress. FarmV2InitMapController opens
 * the map, hangs the permanent farm and the house on it and registers both with their view models,
 * then starts the child controllers that read those models. The progress has to be in the
 * repositories by then, since the two controllers that fill the areas and the house throw without
 * it. Assets that don't match the data are logged, and the rest is still built.
 */
#include "farm/v2/scene/FarmV2Controllers.h"

#include <fmt/format.h>

#include "base/WhenAll.h"
#include "engine/scene/Scene.h"
#include "farm/v2/service/FarmV2Names.h"

namespace Features::FarmV2 {

namespace Names = FarmV2AddressablesNames;

// ---- the permanent areas

Task<> FarmV2InitPermanentAreasController::OnInitialize(CancellationToken) {
  _farm = _repository->Get();
  if (!_farm) throw InvalidOperation("The second farm has no progress.");
  // Logged only: a view without data is left alone by InitArea, and data without a view is not
  // shown.
  if (size_t views = _views->Areas().size(), areas = _farm->Areas().size(); views != areas) {
    Logger().Error(fmt::format("Permanent areas count differ in config and in assets. In assets: {}. In config: {}",
                               views, areas));
  }
  return {};
}

Task<> FarmV2InitPermanentAreasController::Running(CancellationToken token) {
  token = GetCancellationToken(token);
  // Not awaited, so an area whose items come late holds up neither the other areas nor this
  // controller.
  for (auto& area : _views->Areas()) InitArea(area, token).Forget();
  return {};
}

Task<> FarmV2InitPermanentAreasController::InitArea(Engine::Link<FarmV2PermanentAreaView> area,
                                                    CancellationToken token) {
  co_await area->WaitForItems(token);
  auto data = _farm->TryGetArea(area->Id());
  if (!data) co_return;
  constexpr int kFirstStage = 1;
  switch (data->State) {
    case FarmV2PermanentAreaState::Locked: co_return area->SetInitialState();
    case FarmV2PermanentAreaState::Unlocked: co_return area->SetStageCompleted(kFirstStage);
    case FarmV2PermanentAreaState::Completed: co_return area->SetAllStagesCompleted();
    case FarmV2PermanentAreaState::Active: break;
  }
  auto& upgrade = _farm->CurrentAreaUpgrade;
  bool isCurrent = data == _farm->CurrentArea && upgrade;
  // Only the current area has an upgrade to take the stage from: with upgrade 3 it gets stage 3.
  // An active area that isn't current, or a farm without a current upgrade, falls back to stage 1.
  area->SetStageCompleted(isCurrent ? upgrade->Id : kFirstStage);
  // A view has one stage more than the area has upgrades, so 5 stages match 4 upgrades, while 5
  // and 5 are reported.
  if (int stages = area->StagesCount() - 1, upgrades = int(data->Upgrades.size()); isCurrent && stages != upgrades) {
    Logger().Error(
        fmt::format("Permanent area '{}' upgrade count differ in config and in assets. In assets: {}. In config: {}",
                    data->Id, stages, upgrades));
  }
}

// ---- the house

Task<> FarmV2InitHouseAreaController::OnInitialize(CancellationToken) {
  _progress = _repository->Get();
  if (!_progress) throw InvalidOperation("The second farm has no progress.");
  return {};
}

Task<> FarmV2InitHouseAreaController::Running(CancellationToken token) {
  token = GetCancellationToken(token);
  if (!_progress->HouseArea) co_return;
  auto places = _progress->HouseArea->Placeholders;  // the player may change them meanwhile
  for (auto& place : places) {
    // One after another: a decoration that fails is logged in Fill and the loop goes on, while a
    // cancellation ends it.
    if (place.SelectedDecoId > 0) co_await Fill(place, token);
  }
}

Task<> FarmV2InitHouseAreaController::Fill(FarmV2PlaceholderData place, CancellationToken token) {
  Engine::Link view = _views->GetPlaceholderById(place.Id);
  if (!view) co_return Logger().Warning(fmt::format("Can't find placeholder with id: {}", place.Id));
  int decoId = place.SelectedDecoId;
  std::exception_ptr failure;
  try {
    auto decoration = co_await OpenView<Engine::Node>(Names::GetHouseAreaDecoItemKey(decoId), view->OwnerLink(), token);
    if (auto* item = decoration->GetBelow<FarmV2HouseAreaItemView>()) co_return view->SetDecoItem(*item);
    co_return Logger().Warning(
        fmt::format("Deco item with id {} doesn't have FarmV2HouseAreaItemView component", decoId));
  } catch (const OperationCanceled&) {
    // Has to pass on; caught below, it would be logged as a missing decoration and the loop would
    // go on to the next place.
    throw;
  } catch (...) {
    failure = std::current_exception();
  }
  // Reached only after a failure, since both ways through the try block return.
  Logger().Warning(fmt::format("Can't load deco item with id: {}", decoId), failure);
}

// ---- the world

Farm::AimCameraRequest FarmV2InitMapController::GetInitialAim() const {
  // No farm or no current area is no error here; the empty request leaves the camera alone.
  auto farm = _use.Farm->Get();
  if (!farm || !farm->CurrentArea) return {};
  return _use.Areas->GetAimRequest(farm->CurrentArea->Id, Farm::FarmAreaViewBase::kWholeArea);
}

Task<> FarmV2InitMapController::OnInitialize(CancellationToken token) {
  token = GetCancellationToken(token);
  // The map comes first because its roots are the parents of the farm and the house.
  auto map = co_await OpenView<FarmV2MapView>(Names::FarmV2PrefabKey, Engine::Scene::Current().Root(), token);
  auto farm = co_await OpenView<FarmV2PermanentFarmView>(Names::FarmV2PermanentFarmKey, map->PermanentFarmRoot, token);
  // Set before any child starts, because the children look their views up in the model. Attached
  // to the resources, the result clears the model when it is disposed.
  Resources().Attach(_use.Areas->SetView(farm->Areas));
  auto house = co_await OpenView<FarmV2HouseAreaView>(Names::HouseAreaPrefabKey, map->HouseAreaRoot, token);
  Resources().Attach(_use.House->SetView(*house));

  // Must follow SetView on the areas: GetAimRequest throws for an area the model doesn't hold.
  auto aim = GetInitialAim();
  Farm::FarmAreas areas(farm->Areas.begin(), farm->Areas.end());
  using Common::CameraId;
  using Started = Task<Ref<ControllerBase>>;
  // The camera is aimed at once, before the areas are sorted by what it sees.
  co_await WhenAll(TaskList(
      Started(Children().InitAndRun(_use.InitHouse, {}, token)),
      Started(Children().InitAndRun(
          _use.Camera, {_use.CameraModel, CameraId::FarmV2, CameraId::FarmV2UI, aim, map->CameraBounds}, token)),
      Started(Children().InitAndRun(
          _use.Spawn, {areas, _use.CameraModel, aim.Move.TargetPosition, Names::GetPermanentAreaKey}, token)),
      Started(Children().InitAndRun(_use.InitAreas, {}, token))));
  // The token may have been cancelled while the four tasks ran; culling must not start then.
  token.ThrowIfCancelled();
  Children().Run(_use.Culling, {areas, _use.CameraModel}, {.Token = token}).Forget();
}

Task<> FarmV2UiController::OnInitialize(CancellationToken token) {
  token = GetCancellationToken(token);
  // Awaited before the parts and the meter are started, so that the canvas comes first.
  co_await Children().Run(_canvas, {Names::FarmCanvasAssetsKey, Common::CameraId::FarmV2UI, Common::MakeFarmV2Regions},
                          {.Token = token});
  token.ThrowIfCancelled();
  // The parts run on by themselves; only the credits meter below is waited for.
  for (auto& part : _parts) Children().Run(part, {}, {.Token = token}).Forget();
  co_await Children().Run(_creditsMeter, {}, {.Token = token});
}

}  // namespace Features::FarmV2

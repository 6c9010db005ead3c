/*
 * Sets up the farm's camera, fills the areas with items and decides which items are animated. The
 * controllers build on one another: the first stores the camera's frustum, by which the second
 * tells the areas in view, and the third waits until each area has received its items.
 */
#include "presentation/farm/world/FarmAreaControllers.h"

#include <fmt/format.h>

#include "base/FrameLoop.h"
#include "base/Log.h"
#include "base/WhenAll.h"
#include "engine/app/Application.h"
#include "engine/device/Device.h"
#include "engine/templates/TreeCopy.h"

namespace Features::Farm {

Task<> FarmCameraController::OnInitialize(FarmCameraArgs args, CancellationToken) {
  auto& model = *args.Model;
  Resources().Attach(model.SetView(FarmCamera::Of(_cameras->Get(args.World)), args.CameraBounds));
  // Comes after SetView, which sets the minimum from the screen, and before the aim, which is
  // clamped. With a NearestSize of 350, a minimum of 300 becomes 350 and one of 450 stays.
  model.SetPinchClampMin(std::max(model.PinchClampMin(), args.NearestSize));
  model.AimImmediate(args.InitialCameraAim);
  model.UpdateFrustumExtremePoints();
  _cameras->SwitchCameraTo({args.World, args.Interface});
  return {};
}

Task<> FarmAreaSpawnViewController::OnInitialize(FarmAreaSpawnArgs args, CancellationToken token) {
  std::multimap<float, Engine::Link<FarmAreaViewBase>> byDistance;
  for (auto& area : args.Areas) {
    byDistance.emplace(glm::length(Engine::vec2(area->Owner().WorldPosition() - args.InitialCameraPosition)), area);
  }
  std::vector<Task<>> inView;
  for (auto& area : byDistance | std::views::values) {
    auto job = Build(area, args.KeyOfArea(area->Id()), GetCancellationToken(token));
    args.Camera->IsVisible(*area) ? inView.push_back(std::move(job)) : std::move(job).Forget();
  }
  return WhenAll(std::move(inView));
}

Task<> FarmAreaSpawnViewController::Build(Engine::Link<FarmAreaViewBase> area, std::string key,
                                          CancellationToken token) {
  auto uptime = [] { return Engine::Device().Uptime(); };
  const std::chrono::duration<double> frameTime(1. / Engine::Application::TargetFrameRate());
  FarmAreaViewBase::Items items;
  try {
    auto loaded = co_await Assets().LoadAsync<Engine::Node>(key, token);
    auto started = uptime();
    for (auto& original : loaded.Original().Children()) {
      token.ThrowIfCancelled();
      auto copy = Engine::TreeCopy::Of(*original);
      area->Owner().Adopt(copy);
      Resources().AttachGameObject(*copy);

      auto* item = copy->Get<FarmItemView>();
      // A copy without a FarmItemView, or with an id already taken, stays in the scene but is left
      // out of items.
      if (item && std::ranges::none_of(items, [&](auto& other) { return other->ItemId() == item->ItemId(); })) {
        items.push_back(item);
      } else {
        Logger().Error(fmt::format("Please remove prefabs child transform number {} from {}", original->SiblingIndex(),
                                   area->Owner().Name()));
      }
      // Copying goes on until it has used more than a frame's time. At 60 frames a second that is
      // about 16.7 ms: with 5 ms a copy, the fourth reaches 20 ms and the rest wait.
      if (uptime() - started <= frameTime) continue;
      co_await NextFrame(token);
      started = uptime();
    }
  } catch (const OperationCanceled&) {
    throw;
  } catch (...) {
    Logger().Error("The items of " + key + " could not be built", std::current_exception());
  }
  // Reached after a failure too, with the items made so far; otherwise WaitForItems would keep the
  // culling controller waiting.
  area->SetItems(std::move(items));
}

int FarmAreaFrustumCullingController::AnimatedItemsLimit() {
  constexpr int kSmallMemory = 3072, kMiddlingMemory = 4096;
  auto& device = Engine::Device().Facts;
  // On Android 3072 MB gives 10, 4096 MB gives 50 and more gives 200; other systems get 10
  // whatever their memory.
  if (device.SystemName != "Android" || device.MemoryMegabytes <= kSmallMemory) return MaxAnimatedItemsT3;
  return device.MemoryMegabytes <= kMiddlingMemory ? MaxAnimatedItemsT2 : MaxAnimatedItemsT1;
}

Task<> FarmAreaFrustumCullingController::Running(CancellationToken token) {
  token = GetCancellationToken(token);
  for (auto& area : Payload().Areas) {
    co_await area->WaitForItems(token);
    for (auto& item : area->FarmItemViews()) _items.emplace(item->Priority(), item);
  }
  // Just sets a flag, so several updates within a frame cost one Cull. The flag starts out true,
  // which gives a first pass without any camera movement.
  Listen(Payload().Camera->CameraUpdated, [this] { _isDirty = true; });
  while (true) {
    if (std::exchange(_isDirty, false)) Cull();
    co_await NextFrame(token);
  }
}

void FarmAreaFrustumCullingController::Cull() const {
  int room = AnimatedItemsLimit();
  // Runs from the highest priority down. With a limit of 10 and 12 items in view, the first ten
  // move; the other two are stopped, as are those out of view.
  for (auto& item : _items | std::views::values) {
    bool moves = room > 0 && item->IsVisible();
    item->ToggleAnimation(moves);
    room -= moves;
  }
}

}  // namespace Features::Farm

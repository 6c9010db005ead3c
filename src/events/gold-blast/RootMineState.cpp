/*
 * Opens the mine's screen: it switches the cameras, loads the canvas, connects it to camera and
 * background, and goes on to the offer.
 */
#include "events/gold-blast/RootMineState.h"

#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"

namespace Features::GoldBlast {

Task<std::vector<StackEntry>> RootMineState::OpenScreen(CancellationToken token) {
  using Common::CameraId;
  _use.Cameras->SwitchCameraTo({CameraId::Mine, CameraId::MineUI});
  auto canvas = co_await OpenView<MineCanvas>("MineCanvas", Engine::Scene::Current().Root(), token);
  canvas->Owner().Get<Engine::Canvas>()->SetCamera(_use.Cameras->Get(CameraId::MineUI));
  Resources().Attach(_use.Background->SetBackgroundCanvasView(*canvas->Owner().Get<Common::BackgroundCanvas>()));
  // Attached to this state's resources like the background above, so both bindings are tied to the
  // visit.
  Resources().Attach(_use.Canvas->GetDisposableFromBindObject(canvas));
  co_return std::vector{GoTo(_use.Offer).WithoutPayload()};
}

}  // namespace Features::GoldBlast

/*
 * Opens the views first and then runs the controllers that work on them. The pyramid group and the
 * canvas are handed over through holders, so OnInitialize must have filled these before Running
 * begins. In Running the token is checked after each wait, so that a cancelled start launches no
 * further child.
 */
#include "farm/glade/scene/InitializingGladeViewController.h"

#include "engine/scene/Scene.h"
#include "presentation/badges/BadgeRegions.h"

namespace Features::GoldenGlade {

using Common::CameraId;

Task<> InitializingGladeViewController::OnInitialize(Common::RootGladeStatePayload payload, CancellationToken token) {
  _payload = payload;
  // The switch comes before the canvas is opened, which is then given both of these cameras.
  _use.Cameras->SwitchCameraTo({CameraId::Glade, CameraId::GladeUI});
  co_await OpenPyramidGroup(token);
  co_await OpenCanvas(token);
}

Task<> InitializingGladeViewController::OpenPyramidGroup(CancellationToken token) {
  // Pyramid and slot are loaded before the group is opened, because MakePyramids builds its views
  // from both.
  auto pyramid = co_await Assets().LoadAsync<GladePyramidView>("GladePyramid", token);
  auto slot = co_await Assets().LoadAsync<GladeChallengeView>("GladeSlot", token);
  auto group = co_await OpenView<GladePyramidsGroupView>("GladePyramidsGroup", Engine::Scene::Current().Root(), token);
  group->MakePyramids(pyramid, slot);
  Resources().Attach(_use.Group->GetDisposableFromBindObject(group));
}

Task<> InitializingGladeViewController::OpenCanvas(CancellationToken token) {
  auto canvas = co_await OpenView<GladeCanvas>("GladeCanvas", Engine::Scene::Current().Root(), token);
  canvas->SetCameras(_use.Cameras->Get(CameraId::Glade), _use.Cameras->Get(CameraId::GladeUI));
  _use.Badges->SetRegions([aligners = canvas->BadgeAligners] { return Common::MakeGladeRegions(*aligners); });
  Resources().Attach(_use.Background->SetBackgroundCanvasView(*canvas->Owner().Get<Common::BackgroundCanvas>()));
  Resources().Attach(_use.CreditsMeterView->SetCreditsMeterView(*canvas->CreditsMeter));
  Resources().Attach(_use.Canvas->GetDisposableFromBindObject(canvas));
}

Task<> InitializingGladeViewController::Running(CancellationToken token) {
  token = GetCancellationToken(token);
  auto canvas = _use.Canvas->CurrentValue();
  co_await Children().Run(_use.CreditsMeter, {}, {.Token = token});
  token.ThrowIfCancelled();
  // The gems meter's controller runs even without gems; NeedToLoad tells it whether they are
  // available.
  co_await Children().Run(
      _use.GemsMeter, {.NeedToLoad = _use.Farm->AreGemsAvailable(), .Parent = canvas->GemsMeterRoot}, {.Token = token});
  token.ThrowIfCancelled();
  co_await Children().InitAndRun(_use.Prewarm, canvas->OwnerLink(), token);
  token.ThrowIfCancelled();
  // The pyramids come before scrolling, because the scroll controller takes their controller as
  // its payload and asks it for a new crop after each page turn.
  auto pyramids = co_await Children().Run(_use.Pyramids, _payload, {.Token = token});
  token.ThrowIfCancelled();
  co_await Children().Run(_use.Scroll, pyramids, {.Token = token});
}

}  // namespace Features::GoldenGlade

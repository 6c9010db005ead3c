#include "farm/season/api/FarmCanvasController.h"

#include "engine/scene/Scene.h"

namespace Features::Farm {

Task<> FarmCanvasController::OnInitialize(FarmCanvasArgs args, CancellationToken token) {
  auto canvas = co_await OpenView<FarmCanvas>(args.Key, Engine::Scene::Current().Root(), token);
  _canvas = canvas;
  canvas->SetUICamera(&_use.Cameras->Get(args.Camera));
  Resources().Attach(_use.Background->SetBackgroundCanvasView(*canvas->Owner().Get<Common::BackgroundCanvas>()));
  Resources().Attach(_use.CreditsMeter->SetCreditsMeterView(*canvas->CreditsMeterView));
  Resources().Attach(_use.Holder->GetDisposableFromBindObject(canvas));
  _use.Badges->SetRegions([view = canvas->BadgeAlignersView, make = args.MakeRegions] { return make(*view); });
  if (canvas->GemsMeterRoot)
    Children().Run(_use.GemsMeter, {true, true, canvas->GemsMeterRoot}, {.Token = token}).Forget();
}

Task<> FarmCanvasController::OnStop(bool) {
  if (_canvas) {
    _canvas->Owner().SetActive(false);
    _canvas->SetUICamera(nullptr);
  }
  return {};
}

}  // namespace Features::Farm

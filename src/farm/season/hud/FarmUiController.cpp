/*
 * Builds the farm's interface in a fixed order: first the canvas, then the parts that hang on its
 * placeholders. Each opened view is handed to a long-lived view model, and what SetView or
 * Initialize returns is attached to this controller's resources.
 */
#include "farm/season/hud/FarmUiController.h"

#include "engine/scene/Scene.h"
#include "farm/season/api/FarmAddressablesNames.h"

namespace Features::Farm {

Task<> FarmUiController::OnInitialize(Ref<const SeasonProgress> progress, CancellationToken token) {
  namespace Names = FarmAddressablesNames;
  token = GetCancellationToken(token);
  // In a recompletion state the indicator, the bar and the badge come from other assets; the
  // canvas and the replay button keep one key.
  auto keyOf = [&](const char* key) { return IsRecompleteState(*progress) ? Names::WithRecompletion(key) : key; };
  Resources().Attach(_use.Pictures);

  // Awaited before the rest, because the placeholders used below are read from the canvas.
  co_await Children().Run(_use.CanvasController,
                          {Names::FarmCanvasAssetsKey, Common::CameraId::FarmUI, Common::MakeFarmRegions},
                          {.Token = token});
  token.ThrowIfCancelled();
  // The parts start here but aren't waited for, so nothing below may count on them being ready.
  for (auto& part : _use.Parts) Children().Run(part, {}, {.Token = token}).Forget();
  co_await Children().Run(_use.CreditsMeter, {}, {.Token = token});

  auto indicator = co_await OpenView<FarmTaskIndicatorView>(keyOf(Names::TaskIndicatorAssetsKey),
                                                            Engine::Scene::Current().Root(), token);
  Resources().Attach(_use.Indicator->SetView(*indicator, _use.Pictures));

  auto bar = co_await OpenView<FarmProgressBarView>(keyOf(Names::ProgressBarAssetsKey),
                                                    _use.Canvas->ProgressBarPlaceholder, token);
  Resources().Attach(_use.ProgressBar->Initialize(*bar, _use.Pictures, token));
  co_await _use.ProgressBar->Update(token);
  token.ThrowIfCancelled();

  co_await Children().InitAndRun(_use.BigPrize,
                                 {keyOf(Names::BigPrizeBadgeAssetsKey), _use.Canvas->BigPrizeBadgePlaceholder}, token);

  auto replay = co_await OpenView<FarmRecompletionButtonView>(Names::RecompleteButtonAssetsKey,
                                                              _use.Canvas->RecompletionPlaceholder, token);
  _use.Replay->SetView(*replay);
  // Has to follow SetView, as SetEnabled does nothing without a view.
  _use.Replay->SetEnabled(IsRecompleteAvailable(*progress));
}

}  // namespace Features::Farm

#include "farm/season/api/FarmCanvas.h"

#include "common/scene/ScreenRatio.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/LinkFields.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasScaler.h"
#include "presentation/badges/BadgeRegions.h"
#include "presentation/finance/CreditsMeterView.h"

namespace Features::Farm {

void FarmCanvas::Describe(Fields<FarmCanvas>& f) {
  f("_canvasGroup", &FarmCanvas::_canvasGroup);
  f("_creditsMeterView", &FarmCanvas::CreditsMeterView);
  f("_gemsMeterRoot", &FarmCanvas::GemsMeterRoot);
  f("_decoCurrencyMeterRoot", &FarmCanvas::DecoCurrencyMeterRoot);
  f("_crossButton", &FarmCanvas::_crossButton);
  f("_progressBarPlaceholder", &FarmCanvas::ProgressBarPlaceholder);
  f("_bigPrizeBadgePlaceholder", &FarmCanvas::BigPrizeBadgePlaceholder);
  f("_recompletionPlaceholder", &FarmCanvas::RecompletionPlaceholder);
  f("_badgeAlignersView", &FarmCanvas::BadgeAlignersView);
}

void FarmCanvas::OnCreated() {
  Bind(_crossButton, CrossButtonClick);
  SetScaleMatchMode();
}

void FarmCanvas::SetUICamera(Engine::Camera* camera) { Owner().Get<Engine::Canvas>()->SetCamera(camera); }

void FarmCanvas::SetScaleMatchMode() {
  _resized = Common::CanvasExtension::MatchScreen(*Owner().Get<Engine::CanvasScaler>());
}

Task<> FarmCanvas::Fade(bool isShown) {
  if (!_canvasGroup) return {};
  if (std::exchange(_isShown, isShown) != isShown) {
    _fade.Kill();
    _canvasGroup->SetBlocksTouches(isShown);
    _fade = FadeTo(*_canvasGroup, isShown ? 1 : 0, isShown ? ShowTime : HideTime);
  }
  return _fade.IsActive() ? _fade.Await({}) : Task<>();
}

}  // namespace Features::Farm

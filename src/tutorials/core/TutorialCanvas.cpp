#include "tutorials/core/TutorialCanvas.h"

#include "base/FrameLoop.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"

namespace Common::Tutorial {

void TutorialCanvas::Describe(Fields<TutorialCanvas>& f) {
  f("_foregroundLocation", &TutorialCanvas::_foregroundLocation);
  f("_backgroundLocation", &TutorialCanvas::_backgroundLocation);
  f("_highlighterLocation", &TutorialCanvas::_highlighterLocation);
}

Engine::Canvas& TutorialCanvas::Canvas() const { return *Owner().Get<Engine::Canvas>(); }

Task<> TutorialCanvas::SetScaleMatchWidthOrHeight(float value) {
  Owner().Get<Engine::CanvasScaler>()->SetMatchWidthOrHeight(value);
  co_await NextFrame({}, FramePoint::End);
}

void TutorialCanvas::SetTutorialObjectsScale(Engine::vec3 scale) {
  _foregroundLocation->SetScale(scale);
  _backgroundLocation->SetScale(scale);
}

Ref<IDisposable> TutorialCanvas::LieBelow(const Engine::Canvas& windows) {
  Engine::Link canvas(Canvas());
  auto former = canvas->Sorting();
  canvas->SetSorting(windows.Sorting());
  canvas->SetOrder(windows.Sorting().Order - 1);
  return std::make_shared<Disposable>([canvas, former] {
    if (canvas) canvas->SetSorting(former);
  });
}

}  // namespace Common::Tutorial

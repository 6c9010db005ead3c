/*
 * Remembers the current screen's background canvas and hands out a disposable that withdraws it.
 */
#include "presentation/windows/background/BackgroundCanvas.h"

#include "base/Disposables.h"

namespace Common {

void BackgroundCanvas::Describe(Fields<BackgroundCanvas>& f) {
  f("_backgroundContainer", &BackgroundCanvas::_backgroundContainer);
}

Ref<IDisposable> BackgroundCanvasViewModel::SetBackgroundCanvasView(BackgroundCanvas& canvas) {
  _backgroundCanvas = canvas;
  Engine::Link<BackgroundCanvas> registered = canvas;
  // If screen A registers, then B, disposing A's result leaves B in place. Self keeps the view
  // model alive until then.
  return std::make_shared<Disposable>([self = Self(this), registered] {
    // The next screen may have registered its own meanwhile.
    if (self->_backgroundCanvas == registered) self->_backgroundCanvas = nullptr;
  });
}

}  // namespace Common

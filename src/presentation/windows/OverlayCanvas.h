/*
 * Offers its own node as the parent for what has to stand above everything else, and lets a camera
 * be set for the canvas.
 */
#pragma once
#include "engine/graphics/Camera.h"
#include "engine/ui/Canvas.h"
#include "presentation/flows/Loader.h"

namespace Common {

/// Stands on the canvas above everything else.
class OverlayCanvas : public Engine::Component, public IOverlayCanvas {
 public:
  Engine::Link<Engine::Node> Transform() const override { return OwnerLink(); }
  void SetupCamera(Engine::Camera* uiCamera) { _canvas->SetCamera(uiCamera); }
  static void Describe(Fields<OverlayCanvas>& f) { f("_canvas", &OverlayCanvas::_canvas); }

 protected:
  void OnCreated() override {
    // A canvas linked by the template is kept; otherwise the node gets one, so SetupCamera has
    // something to work on.
    if (!_canvas) _canvas = Owner().GetOrAdd<Engine::Canvas>();
  }

 private:
  Engine::Link<Engine::Canvas> _canvas;
};

}  // namespace Common

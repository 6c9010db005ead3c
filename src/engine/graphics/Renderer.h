#pragma once
#include <chrono>
#include <functional>

#include "base/Event.h"
#include "engine/graphics/Painter.h"

namespace Engine {

/// Draws the scene after each layout, when something in it has changed: what each camera sees, then what lies on the
/// screen itself. Needs a window.
class Renderer {
 public:
  Renderer();
  ~Renderer();

  /// Makes a picture now. False when nothing has changed since the last one, which then still stands.
  bool Draw();
  /// The next picture is made even if nothing changes, and painted whole.
  void Invalidate();

  /// Makes programs, meshes, letters and pictures of what a ScreenCover hides, as many as there is time for. Otherwise
  /// the first picture without the cover would come late.
  void PrepareCovered(std::chrono::steady_clock::time_point until);

  /// Off: pictures are made by Draw alone. Rasterising without a graphics card takes most of the time of a test.
  bool DrawsEachFrame = true;

  /// Draws into a texture, now. The colour is what it is cleared with.
  void DrawInto(RenderTexture& target, vec4 background, const std::function<void(Painter&)>& paint);

  const Painter::Count& Last() const { return _painter.Last(); }
  int Pictures() const { return _pictures; }  ///< made so far

 private:
  // No camera: what lies on the screen itself. From: the first entry of the draw list.
  void PaintAll(const PaintPass& pass, const Camera* camera, size_t from);
  Painter _painter;
  Subscription _draws, _resized;
  bool _isStale = true, _isPrepared = false;
  int _pictures = 0;
};

}  // namespace Engine

#pragma once
#include "base/Disposables.h"
#include "base/Task.h"
#include "engine/scene/Node.h"

namespace Engine {
class Canvas;
}

namespace Common::Tutorial {
class TutorialGPURenderView;

/// Lies above the screen and holds what lessons show. From the bottom: masks, glows, texts and pointers; buttons are
/// put on the canvas itself, above all three.
class TutorialCanvas : public Engine::Component {
 public:
  Engine::Canvas& Canvas() const;
  Engine::Node& HighlighterLocation() const { return *_highlighterLocation; }
  Engine::Node& BackgroundLocation() const { return *_backgroundLocation; }
  Engine::Node& ForegroundLocation() const { return *_foregroundLocation; }
  /// The dark sheet that is shown now, in which highlights cut their holes.
  Engine::Link<TutorialGPURenderView> GPURenderView;
  /// Lets a lesson that can wait stay away while another one is shown.
  int OpenPrompts = 0;

  /// Ends with the frame, when the canvas has its new size.
  Task<> SetScaleMatchWidthOrHeight(float value);
  /// Of foreground and background; masks keep their scale.
  void SetTutorialObjectsScale(Engine::vec3 scale);
  /// Until the result is disposed, windows on this canvas open above the lessons and can be used.
  [[nodiscard]] Ref<IDisposable> LieBelow(const Engine::Canvas& windows);

  static void Describe(Fields<TutorialCanvas>& f);

 private:
  Engine::Link<Engine::Node> _foregroundLocation, _backgroundLocation, _highlighterLocation;
};

}  // namespace Common::Tutorial

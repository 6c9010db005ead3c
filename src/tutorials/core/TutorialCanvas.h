#pragma once
#include <unordered_map>

#include "base/Disposables.h"
#include "base/Event.h"
#include "base/Task.h"
#include "engine/scene/Node.h"

namespace Engine {
class Camera;
class Canvas;
}  // namespace Engine

namespace Common::Tutorial {
class TutorialGPURenderView;
class TutorialView;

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
  /// Scales foreground and background; masks keep their scale.
  void SetTutorialObjectsScale(Engine::vec3 scale);
  /// Until the result is disposed, windows on this canvas open above the lessons and can be used.
  [[nodiscard]] Ref<IDisposable> LieBelow(const Engine::Canvas& windows);

  /// What lessons show from now on stands around this target, seen by this camera, and stays there when the window gets
  /// another size. The camera outlives the target.
  void PointAt(Engine::Node& target, const Engine::Camera* camera);
  /// The same for what is shown already: it was placed when the target's middle lay there in the world of this canvas.
  void PointAt(Engine::Node& target, const Engine::Camera* camera, Engine::vec2 formerMiddle);
  /// How far the target has gone since what is shown was placed, in the world of this canvas.
  Engine::vec2 Drift() const;
  /// Moves all that is shown to where the target is now.
  void CatchUp();
  /// What the lesson speaks of, on the screen: the holes in the dark, else the target.
  std::vector<Engine::Rect> ShownThings() const;

  static void Describe(Fields<TutorialCanvas>& f);

 protected:
  void OnEnabled() override;
  void OnUpdate() override;
  void OnDisabled() override { _resized.Dispose(); }

 private:
  /// How the target is seen, in the units of this canvas.
  struct Sight {
    Engine::vec2 Middle{0};
    float Unit = 1;  // of the target's parent
  };
  Sight Look() const;
  std::vector<TutorialView*> Shown() const;

  Engine::Link<Engine::Node> _target;
  const Engine::Camera* _camera = nullptr;
  Sight _first;  // for which what is still to come was placed
  Engine::vec2 _firstInWorld{0};
  float _firstUnitInWorld = 1;
  float _unit = 1;                                         // for which texts and pointers have their scale
  std::unordered_map<const TutorialView*, Sight> _placed;  // for which each view stands right
  bool _wasResized = false, _wasShowing = false;           // since the lesson pointed at its target
  Subscription _resized;

  Engine::Link<Engine::Node> _foregroundLocation, _backgroundLocation, _highlighterLocation;
};

}  // namespace Common::Tutorial

#pragma once
#include "base/Task.h"
#include "engine/scene/Node.h"
#include "engine/ui/CanvasGroup.h"

namespace Common::Tutorial {

/// What all views of lessons share: they fade as a whole. Time that stands still for the game doesn't stop them.
class TutorialView : public Engine::Component {
 public:
  static constexpr float ShowDuration = 0.35f, HideDuration = 0.15f;

  Engine::CanvasGroup& CanvasGroup() const { return Owner().GetOrAdd<Engine::CanvasGroup>(); }
  /// Takes the place of a fade that is under way.
  Task<> FadeTo(float alpha, float seconds, CancellationToken token = {});
  /// A world position, and angles in the parent's space.
  void Place(Engine::vec2 position, Engine::vec3 rotation = Engine::vec3(0));

  static void Describe(Fields<TutorialView>&) {}
};

}  // namespace Common::Tutorial

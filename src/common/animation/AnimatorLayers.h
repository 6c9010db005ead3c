#pragma once
#include "base/Errors.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Node.h"

namespace Common {

/// An animator's further layers are the animators that follow it on its node: each has states of its own, and writes
/// over those before. Layer 0 is the animator itself. Fails when there is no such layer.
inline Engine::Link<Engine::Animator> LayerOf(const Engine::Link<Engine::Animator>& animator, int layerIndex) {
  int index = -1;
  for (auto& component : animator->Owner().Components()) {
    auto* layer = dynamic_cast<Engine::Animator*>(component.get());
    if (layer && (index >= 0 || layer == animator.Get()) && ++index == layerIndex) return *layer;
  }
  throw InvalidOperation("\"" + animator->Owner().Name() + "\" has no layer " + std::to_string(layerIndex) + ".");
}

}  // namespace Common

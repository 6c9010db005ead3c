#pragma once
#include "engine/graphics/Graphic.h"

namespace Common {

/// Fills the rectangle of its parent except its own: a frame with a hole.
class BooleanGraphic : public Engine::Graphic {
 public:
  static void Describe(Fields<BooleanGraphic>& f) { f.Base<Graphic>(); }

 protected:
  void OnFill(Engine::MeshBuilder& mesh) override;
};

}  // namespace Common

#pragma once
#include "engine/graphics/DrawScope.h"

namespace Engine {

/// Shows what is below its node only inside the node's rectangle.
class RectMask : public DrawModifier {
 public:
  /// Moves the edges inwards.
  vec4 Padding() const { return _padding; }  ///< left, bottom, right, top
  void SetPadding(vec4 padding);

  void OnScope(DrawScope& scope) const override;
  static void Describe(Fields<RectMask>& f);

 protected:
  void OnFieldsApplied() override { Owner().Touch(Change::Look); }

 private:
  vec4 _padding{0};
};

/// Shows what is below its node only where the graphic of the same node is.
class Mask : public DrawModifier {
 public:
  void SetShowsGraphic(bool shows);

  void OnScope(DrawScope& scope) const override;
  static void Describe(Fields<Mask>& f);

 protected:
  void OnFieldsApplied() override { Owner().Touch(Change::Look); }

 private:
  bool _showsGraphic = true;
};

}  // namespace Engine

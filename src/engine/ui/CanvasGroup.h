#pragma once
#include "engine/graphics/DrawScope.h"

namespace Engine {

/// Fades everything at and below its node and decides whether it answers touches.
class CanvasGroup : public DrawModifier {
 public:
  float Alpha() const { return _alpha; }
  void SetAlpha(float alpha);
  /// False: controls below can't be used, but still stop touches.
  bool IsInteractable() const { return _interactable; }
  void SetInteractable(bool interactable);
  /// False: touches go through to what lies behind.
  bool BlocksTouches() const { return _blocksTouches; }
  void SetBlocksTouches(bool blocks) { _blocksTouches = blocks; }
  /// What groups above say doesn't count.
  void SetIgnoresParents(bool ignores);

  /// What all groups at and above the node say together.
  struct State {
    float Alpha = 1;
    bool IsInteractable = true, BlocksTouches = true;
  };
  static State Of(const Node& node);

  void OnScope(DrawScope& scope) const override;
  static void Describe(Fields<CanvasGroup>& f);

 protected:
  void OnFieldsApplied() override { OwnerLink()->Touch(Change::Look); }

 private:
  float _alpha = 1;
  bool _interactable = true, _blocksTouches = true, _ignoresParents = false;
};

}  // namespace Engine

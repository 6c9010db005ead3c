#pragma once
#include "base/Event.h"
#include "engine/graphics/SpriteRenderer.h"

namespace Common {

/// Fades all that is drawn below it in the world, as a canvas group does it in the user interface.
class SpriteGroup : public Engine::DrawModifier {
 public:
  static void Describe(Fields<SpriteGroup>& f);
  float Alpha() const { return _alpha; }
  void SetAlpha(float alpha);
  /// What groups above say doesn't count.
  bool IgnoreParentGroups() const { return _ignoreParentGroups; }
  void SetIgnoreParentGroups(bool ignores);
  void OnScope(Engine::DrawScope& scope) const override;

 protected:
  void OnFieldsApplied() override;

 private:
  float _alpha = 1;
  bool _ignoreParentGroups = false;
};

/// A sprite renderer that tells of changes.
class SpriteRendererAdapter : public Engine::SpriteRenderer {
 public:
  static void Describe(Fields<SpriteRendererAdapter>& f) { f.Base<SpriteRenderer>(); }
  void SetPicture(Engine::Sprite sprite);
  void SetColor(Engine::vec4 color);
  Event<> SpriteWasChanged, ColorWasChanged;
};

}  // namespace Common

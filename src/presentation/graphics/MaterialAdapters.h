#pragma once
#include "engine/graphics/Graphic.h"

namespace Common {

/// Lets animations scale and shift one picture of a shader, for the graphic of its node alone.
class TextureSTAnimationAdapter : public Engine::Component {
 public:
  static void Describe(Fields<TextureSTAnimationAdapter>& f);

 protected:
  void OnEnabled() override { UpdateMaterial(); }
  void OnFieldsApplied() override { UpdateMaterial(); }

 private:
  void UpdateMaterial();
  std::string _textureId = "_MaskTex";
  Engine::vec2 _tiling{1}, _offset{0};
};

/// Fades one graphic by the colour of its material, without changing its own.
class MeshAlphaAdapter : public Engine::Component {
 public:
  static void Describe(Fields<MeshAlphaAdapter>&) {}
  void SetAlpha(float alpha);
};

}  // namespace Common

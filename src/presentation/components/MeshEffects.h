#pragma once
#include "engine/ui/Image.h"

// Small graphics, and what changes the meshes of the graphics beside it.

namespace Common {

/// Tells shaders where in its rectangle a vertex lies, from 0 to 1, in the chosen sets of coordinates.
class UIMeshData : public Engine::Component, public Engine::MeshModifier {
 public:
  enum Channel { Uv1 = 1, Uv2 = 2, Uv3 = 4 };
  static void Describe(Fields<UIMeshData>& f) { f("_channels", &UIMeshData::_channels); }
  void OnMesh(Engine::Graphic& graphic, Engine::MeshBuilder& mesh) override;
  Engine::MeshModifier* AsMeshModifier() override { return this; }

 private:
  int _channels = 0;  // a sum of them
};

/// Says whether a picture takes the light of the game's world: shaders find 1 or 0 in uv1.x.
class DravLightImage : public Engine::Image {
 public:
  bool EnableLight() const { return _enableLight; }
  void SetEnableLight(bool enable);
  static void Describe(Fields<DravLightImage>& f);

 protected:
  void OnFill(Engine::MeshBuilder& mesh) override;

 private:
  bool _enableLight = true;
};

/// Draws the picture so that its own pivot lies at that of its node.
class ImagePivotLayout : public Engine::Component, public Engine::MeshModifier {
 public:
  static void Describe(Fields<ImagePivotLayout>&) {}
  void OnMesh(Engine::Graphic& graphic, Engine::MeshBuilder& mesh) override;
  Engine::MeshModifier* AsMeshModifier() override { return this; }
};

/// A red line through its parent's middle, drawn from the left by its fill amount.
class StrikeThrough : public Engine::Image {
 public:
  void Init();
  static void Describe(Fields<StrikeThrough>& f) { f.Base<Image>(); }
};

/// Lets animations fade what is drawn in the world, by the colour of its material.
class OrthoAlphaAnimatorAdapter : public Engine::Component {
 public:
  static void Describe(Fields<OrthoAlphaAnimatorAdapter>& f) { f("_alpha", &OrthoAlphaAnimatorAdapter::_alpha); }

 protected:
  void OnFieldsApplied() override;

 private:
  float _alpha = 1;
};

class ChangeSkinViaSpriteOnImageView : public Engine::Component {
 public:
  /// Beyond the ends the first or the last one.
  void SetSkin(int skinId);
  static void Describe(Fields<ChangeSkinViaSpriteOnImageView>& f);

 private:
  Engine::Link<Engine::Image> _image;  // none: that of its node
  std::vector<Engine::Sprite> _skins;
};

}  // namespace Common

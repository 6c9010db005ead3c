#pragma once
#include "engine/graphics/Graphic.h"

namespace Common {

/// Gives all graphics of a kind below it one colour, and their own ones back. Those that come later are left alone.
class GraphicGroup : public Engine::Component {
 public:
  static void Describe(Fields<GraphicGroup>& f);
  void SetColor(Engine::vec4 color);
  void SetGroupColor();
  void SetDefaultColor();

 protected:
  virtual std::vector<Engine::Graphic*> Collect() const = 0;
  void OnCreated() override;
  void OnEnabled() override { Apply(); }
  void OnDisabled() override;
  void OnFieldsApplied() override;

  struct Member {
    Engine::Link<Engine::Graphic> What;
    Engine::vec4 Color;
    Ref<Engine::Material> Material;
  };
  virtual void Apply();
  virtual void Restore();
  std::vector<Member> _members;

 private:
  bool _overrideColor = false, _lastOverrideColor = false;
  Engine::vec4 _color{1}, _lastColor{1};
};

/// A group of pictures, which it can also give a material.
class ImageGroup : public GraphicGroup {
 public:
  static void Describe(Fields<ImageGroup>& f);
  void SetMaterial(Ref<Engine::Material> material);
  void SetGroupMaterial();
  void SetDefaultMaterial();

 protected:
  std::vector<Engine::Graphic*> Collect() const override;
  void Apply() override;
  void Restore() override;

 private:
  bool _overrideMaterial = false, _lastOverrideMaterial = false;
  Ref<Engine::Material> _material, _lastMaterial;
};

/// A group of texts.
class GLXGroup : public GraphicGroup {
 public:
  static void Describe(Fields<GLXGroup>& f) { f.Base<GraphicGroup>(); }

 protected:
  std::vector<Engine::Graphic*> Collect() const override;
};

}  // namespace Common

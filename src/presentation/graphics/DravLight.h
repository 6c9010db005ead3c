#pragma once
#include "engine/graphics/Graphic.h"

namespace Common {

/// Where the light of the game's world comes from, for shaders that are lit.
class DravDirectionalLight : public Engine::Component {
 public:
  static constexpr bool kOnePerNode = true;
  static void Describe(Fields<DravDirectionalLight>& f);
  void SetAmbientColor(Engine::vec4 color);
  void SetSpecularColor(Engine::vec4 color);

 protected:
  void OnEnabled() override { ExecuteCommand(); }
  void OnUpdate() override;
  void OnFieldsApplied() override;

 private:
  void ExecuteCommand();
  Engine::vec4 _ambientColor{1}, _specularColor{1};
  Engine::vec3 _lastRotation{0};
};

/// Says whether the sprite of its node takes that light.
class DravLightRenderer : public Engine::Component, public Engine::MeshModifier {
 public:
  static constexpr bool kOnePerNode = true;
  static void Describe(Fields<DravLightRenderer>& f);
  void SetEnableLight(bool enable);
  void OnMesh(Engine::Graphic& graphic, Engine::MeshBuilder& mesh) override;
  Engine::MeshModifier* AsMeshModifier() override { return this; }

 protected:
  void OnEnabled() override { MarkStale(); }
  void OnDisabled() override { MarkStale(); }

 private:
  void MarkStale();
  bool _enableLight = true;
};

}  // namespace Common

/*
 * Publishes one directional light to shaders through global material properties, and marks each
 * sprite's mesh as lit or unlit. The light writes its colours and direction together when it is
 * enabled, when a colour or its fields change, or when its node has turned. The flag of a sprite
 * travels in the mesh's Uv1 channel, so changing it makes the mesh stale.
 */
#include "presentation/graphics/DravLight.h"

#include <glm/geometric.hpp>

#include "engine/graphics/Material.h"
#include "engine/scene/VectorFields.h"

namespace Common {
using Engine::vec3;
using Engine::vec4;

void DravDirectionalLight::Describe(Fields<DravDirectionalLight>& f) {
  f("_ambientColor", &DravDirectionalLight::_ambientColor);
  f("_specularColor", &DravDirectionalLight::_specularColor);
}

void DravDirectionalLight::SetAmbientColor(vec4 color) {
  // The exchange stores the new colour and compares the old one, so setting the same colour again
  // pushes nothing.
  if (std::exchange(_ambientColor, color) != color) ExecuteCommand();
}
void DravDirectionalLight::SetSpecularColor(vec4 color) {
  if (std::exchange(_specularColor, color) != color) ExecuteCommand();
}

void DravDirectionalLight::OnFieldsApplied() {
  if (IsActiveAndEnabled()) ExecuteCommand();
}

void DravDirectionalLight::OnUpdate() {
  // The comparison is with the rotation last pushed, not with that of the last frame, so slow
  // turns add up until they pass 0.1.
  if (glm::distance(Owner().WorldEuler(), _lastRotation) > 0.1f) ExecuteCommand();
}

void DravDirectionalLight::ExecuteCommand() {
  _lastRotation = Owner().WorldEuler();
  auto& globals = Engine::Material::Globals();
  globals.Set(Engine::PropertyId("_DravLightAmbient"), _ambientColor);
  globals.Set(Engine::PropertyId("_DravLightSpecular"), _specularColor);
  // A w of 0 leaves the node's position out, and normalizing takes out its scale.
  vec3 forward = glm::normalize(vec3(Owner().World() * vec4(0, 0, 1, 0)));
  globals.Set(Engine::PropertyId("_DravLightDirection"), vec4(forward, 0));
  Owner().Touch(Engine::Change::Look);
}

void DravLightRenderer::Describe(Fields<DravLightRenderer>& f) { f("_enableLight", &DravLightRenderer::_enableLight); }

void DravLightRenderer::SetEnableLight(bool enable) {
  if (std::exchange(_enableLight, enable) != enable) MarkStale();
}

void DravLightRenderer::MarkStale() {
  if (auto* graphic = Owner().Get<Engine::Graphic>()) graphic->MarkStale();
}

void DravLightRenderer::OnMesh(Engine::Graphic&, Engine::MeshBuilder& mesh) {
  mesh.Uv1.assign(mesh.Vertices.size(), vec4(_enableLight ? 1 : 0, 0, 0, 0));
}

}  // namespace Common

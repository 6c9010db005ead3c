/*
 * Holds small components that add to what a graphic draws: a frame mesh, shader values for one
 * graphic, and a light whose colours and direction go to all materials as global values. The
 * adapters write into the graphic's Properties and then touch the node, so that the new look is
 * drawn. The light pushes its values when a colour changes or it has turned, while
 * DravLightRenderer marks in the vertices whether a mesh is lit.
 */
#include "presentation/graphics/SmallComponents.h"

#include <glm/geometric.hpp>

#include "engine/graphics/Material.h"
#include "engine/scene/VectorFields.h"

namespace Common {
using Engine::Rect;
using Engine::vec2;
using Engine::vec3;
using Engine::vec4;

// Fills the area between the parent's bounds and its own, leaving its own rectangle open. Without
// a parent nothing is drawn.
void BooleanGraphic::OnFill(Engine::MeshBuilder& mesh) {
  auto* parent = Owner().Parent();
  if (!parent) return;
  vec2 place(Owner().Position());
  Rect inner = Owner().Bounds(), outer{parent->Bounds().Min - place, parent->Bounds().Max - place};
  auto color = Engine::Pack(Color());
  auto corners = [&](const Rect& rect) {
    for (vec2 at : {rect.Min, vec2(rect.Min.x, rect.Max.y), rect.Max, vec2(rect.Max.x, rect.Min.y)}) {
      mesh.Add({vec3(at, 0), Engine::MeshBuilder::kPlainUv, color, Engine::MeshBuilder::kPlain});
    }
  };
  corners(outer);
  corners(inner);
  // Vertices 0 to 3 are the outer corners, 4 to 7 the inner ones in the same order. Side 0 gives
  // the triangles 0, 5, 4 and 0, 1, 5; side 3 wraps round to corners 0 and 4.
  for (int side = 0; side < 4; ++side) {
    int next = (side + 1) % 4;
    mesh.Triangle(side, next + 4, side + 4);
    mesh.Triangle(side, next, next + 4);
  }
}

// ---- values of shaders

void TextureSTAnimationAdapter::Describe(Fields<TextureSTAnimationAdapter>& f) {
  f("_textureId", &TextureSTAnimationAdapter::_textureId);
  f("_tiling", &TextureSTAnimationAdapter::_tiling);
  f("_offset", &TextureSTAnimationAdapter::_offset);
}

void TextureSTAnimationAdapter::UpdateMaterial() {
  auto* graphic = OwnerLink() ? Owner().Get<Engine::Graphic>() : nullptr;
  if (!graphic) return;
  // Tiling goes into x and y, the offset into z and w.
  graphic->Properties().Set(Engine::PropertyId(_textureId + "_ST"), vec4(_tiling, _offset));
  Owner().Touch(Engine::Change::Look);
}

void MeshAlphaAdapter::SetAlpha(float alpha) {
  auto* graphic = Owner().Get<Engine::Graphic>();
  if (!graphic) return;
  static const Engine::PropertyId kColor("_Color");
  auto& material = graphic->CurrentMaterial();
  auto* color = material ? material->Values.FindVector(kColor) : nullptr;
  // Red, green and blue come from the material, or are white when it has no such value; only alpha
  // is replaced. The result goes to the graphic's Properties, so the material keeps its own
  // colour.
  graphic->Properties().Set(kColor, vec4(color ? vec3(*color) : vec3(1), alpha));
  Owner().Touch(Engine::Change::Look);
}

// ---- light

void DravDirectionalLight::Describe(Fields<DravDirectionalLight>& f) {
  f("_ambientColor", &DravDirectionalLight::_ambientColor);
  f("_specularColor", &DravDirectionalLight::_specularColor);
}

void DravDirectionalLight::SetAmbientColor(vec4 color) {
  // std::exchange returns the old colour, so the command runs only on a real change.
  if (std::exchange(_ambientColor, color) != color) ExecuteCommand();
}
void DravDirectionalLight::SetSpecularColor(vec4 color) {
  if (std::exchange(_specularColor, color) != color) ExecuteCommand();
}

void DravDirectionalLight::OnFieldsApplied() {
  if (IsActiveAndEnabled()) ExecuteCommand();
}

void DravDirectionalLight::OnUpdate() {
  // _lastRotation moves only in ExecuteCommand, so slow turns add up until they pass the
  // threshold.
  if (glm::distance(Owner().WorldEuler(), _lastRotation) > 0.1f) ExecuteCommand();
}

void DravDirectionalLight::ExecuteCommand() {
  _lastRotation = Owner().WorldEuler();
  auto& globals = Engine::Material::Globals();
  globals.Set(Engine::PropertyId("_DravLightAmbient"), _ambientColor);
  globals.Set(Engine::PropertyId("_DravLightSpecular"), _specularColor);
  // With w at 0 the node's position drops out, and normalizing removes its scale.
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
  // One entry for each vertex, with the flag in x. It is part of the mesh, which is why a change
  // of the flag has to mark the graphic stale.
  mesh.Uv1.assign(mesh.Vertices.size(), vec4(_enableLight ? 1 : 0, 0, 0, 0));
}

}  // namespace Common

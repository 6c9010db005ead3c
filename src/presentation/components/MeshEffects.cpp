/*
 * Small components that alter what a graphic draws. Some work while a mesh is built: the modifiers
 * move or describe its vertices in OnMesh, and the image adds its own data in OnFill after the
 * base has made them. The others set properties of an image, a material or a node, when they are
 * called or when their fields are applied.
 */
#include "presentation/components/MeshEffects.h"

#include "engine/graphics/Material.h"

namespace Common {
using Engine::Image;
using Engine::MeshBuilder;
using Engine::vec2;
using Engine::vec3;
using Engine::vec4;

void UIMeshData::OnMesh(Engine::Graphic& graphic, MeshBuilder& mesh) {
  auto room = graphic.Owner().Bounds();
  std::pair<Channel, std::vector<vec4> MeshBuilder::*> const channels[] = {
      {Uv1, &MeshBuilder::Uv1}, {Uv2, &MeshBuilder::Uv2}, {Uv3, &MeshBuilder::Uv3}};
  for (auto& [channel, values] : channels) {
    if (!(_channels & channel)) continue;
    (mesh.*values).clear();
    // In a rectangle 200 wide x = -50 gives 0.25, and the origin gives 0.5.
    for (auto& vertex : mesh.Vertices) (mesh.*values).emplace_back(vec2(vertex.Position) / room.Size() + 0.5f, 0, 0);
  }
}

void DravLightImage::Describe(Fields<DravLightImage>& f) {
  f.Base<Image>();
  f("_enableLight", &DravLightImage::_enableLight);
}

void DravLightImage::SetEnableLight(bool enable) {
  if (std::exchange(_enableLight, enable) != enable) MarkStale();
}

void DravLightImage::OnFill(MeshBuilder& mesh) {
  Image::OnFill(mesh);
  mesh.Uv1.assign(mesh.Vertices.size(), vec4(_enableLight, 0, 0, 0));
}

void ImagePivotLayout::OnMesh(Engine::Graphic& graphic, MeshBuilder& mesh) {
  auto* image = dynamic_cast<Image*>(&graphic);
  if (!image || !image->Picture()) return;
  // A node pivot of 0.5, a picture pivot of 0.25 and a width of 100 move each vertex 25 to the
  // right.
  vec2 offset = (Owner().Pivot() - image->Picture().Pivot()) * Owner().Size();
  for (auto& vertex : mesh.Vertices) vertex.Position += vec3(offset, 0);
}

void StrikeThrough::Init() {
  Owner().SetAnchors({0, 0.5f}, {1, 0.5f});
  Owner().SetPivot({0.5f, 0.5f});
  Owner().SetAnchoredPosition({0, 0});
  // The anchors span the parent's width, so 0 means just as wide as the parent, and 5 is the
  // height.
  Owner().SetSizeDelta({0, 5});
  SetDrawMode(Mode::Filled);
  SetFillMethod(Fill::Horizontal);
  SetFillReversed(false);
  SetColor({1, 0, 0, 1});
}

void OrthoAlphaAnimatorAdapter::OnFieldsApplied() {
  auto* graphic = OwnerLink() ? Owner().Get<Engine::Graphic>() : nullptr;
  if (!graphic) return;
  static const Engine::PropertyId kColor("_Color");
  graphic->Properties().Set(kColor, vec4(1, 1, 1, _alpha));
  Owner().Touch(Engine::Change::Look);
}

void ChangeSkinViaSpriteOnImageView::Describe(Fields<ChangeSkinViaSpriteOnImageView>& f) {
  f("_image", &ChangeSkinViaSpriteOnImageView::_image);
  f("_skins", &ChangeSkinViaSpriteOnImageView::_skins);
}

void ChangeSkinViaSpriteOnImageView::SetSkin(int skinId) {
  // std::clamp needs a lower bound that is not above the upper one, and without skins the upper
  // one would be -1.
  if (_skins.empty()) return;
  auto* image = _image ? _image.Get() : Owner().Get<Image>();
  image->SetPicture(_skins[size_t(std::clamp(skinId, 0, int(_skins.size()) - 1))]);
}

}  // namespace Common

/*
 * Paints a set of graphics in one colour, and pictures also in one material, and can give back
 * what each had at first. OnCreated takes the snapshot, the setters change fields and reach Apply
 * through OnFieldsApplied, and OnDisabled goes through Restore. The _last fields hold what Apply
 * handed out last, so that it acts on changes alone.
 */
#include "presentation/graphics/ImageGroup.h"

#include "engine/graphics/Material.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"

namespace Common {

void GraphicGroup::Describe(Fields<GraphicGroup>& f) {
  f("_overrideColor", &GraphicGroup::_overrideColor);
  f("_color", &GraphicGroup::_color);
}

void GraphicGroup::OnCreated() {
  // The snapshot is taken once, so a colour given to a graphic afterwards is not what Restore
  // brings back.
  for (auto* graphic : Collect()) _members.push_back({*graphic, graphic->Color(), graphic->CurrentMaterial()});
}

void GraphicGroup::OnDisabled() {
  // Restore is virtual, so a group of pictures gives the materials back here too.
  Restore();
  // With the flag cleared, the Apply in OnEnabled sees a change and paints again if the override
  // is still on.
  _lastOverrideColor = false;
}

// Colours that others give the members meanwhile stay until the group has something new to say.
void GraphicGroup::Apply() {
  if (_overrideColor == _lastOverrideColor && (!_overrideColor || _color == _lastColor)) return;
  for (auto& member : _members) {
    if (member.What) member.What->SetColor(_overrideColor ? _color : member.Color);
  }
  _lastOverrideColor = _overrideColor;
  _lastColor = _color;
}

void GraphicGroup::Restore() {
  for (auto& member : _members) {
    if (member.What) member.What->SetColor(member.Color);
  }
}

void GraphicGroup::OnFieldsApplied() {
  // While the group is inactive a setter just stores its value; OnEnabled applies it later.
  if (IsActiveAndEnabled()) Apply();
}

void GraphicGroup::SetColor(Engine::vec4 color) {
  _color = color;
  SetGroupColor();
}
void GraphicGroup::SetGroupColor() {
  _overrideColor = true;
  OnFieldsApplied();
}
void GraphicGroup::SetDefaultColor() {
  _overrideColor = false;
  OnFieldsApplied();
}

// ---- pictures

void ImageGroup::Describe(Fields<ImageGroup>& f) {
  f.Base<GraphicGroup>();
  f("_overrideMaterial", &ImageGroup::_overrideMaterial);
  f("_material", &ImageGroup::_material);
}

std::vector<Engine::Graphic*> ImageGroup::Collect() const {
  std::vector<Engine::Graphic*> found;
  for (auto* image : Owner().AllBelow<Engine::Image>()) found.push_back(image);
  return found;
}

void ImageGroup::Apply() {
  // An early return in the base ends the colour part alone, so a new material gets through even
  // when the colour is unchanged.
  GraphicGroup::Apply();
  if (_overrideMaterial == _lastOverrideMaterial && (!_overrideMaterial || _material == _lastMaterial)) return;
  for (auto& member : _members) {
    if (member.What) member.What->SetMaterial(_overrideMaterial ? _material : member.Material);
  }
  _lastOverrideMaterial = _overrideMaterial;
  _lastMaterial = _material;
}

void ImageGroup::Restore() {
  GraphicGroup::Restore();
  for (auto& member : _members) {
    if (member.What) member.What->SetMaterial(member.Material);
  }
  _lastOverrideMaterial = false;
}

void ImageGroup::SetMaterial(Ref<Engine::Material> material) {
  _material = std::move(material);
  SetGroupMaterial();
}
void ImageGroup::SetGroupMaterial() {
  _overrideMaterial = true;
  OnFieldsApplied();
}
void ImageGroup::SetDefaultMaterial() {
  _overrideMaterial = false;
  OnFieldsApplied();
}

// ---- texts

std::vector<Engine::Graphic*> GLXGroup::Collect() const {
  std::vector<Engine::Graphic*> found;
  for (auto* text : Owner().AllBelow<Engine::Text>()) found.push_back(text);
  return found;
}

}  // namespace Common

/*
 * Gives each part its key and each view its list of parts. A key comes either from the template
 * or, where the template says so, from the code through SetAssetKey, which must then run before
 * the view is skinned. UpdateComponents fills the list that the facade and SetDefault work
 * through.
 */
#include "presentation/skins/DynamicView.h"

#include "base/Log.h"

namespace Common::DynamicAssets {

void DynamicComponent::Describe(Fields<DynamicComponent>& f) {
  f("_isDynamicKey", &DynamicComponent::_isDynamicKey);
  f("_assetKey", &DynamicComponent::_assetKey);
}

std::string DynamicComponent::Description() const { return Owner().Name() + " (" + DottedName(Type().Name) + ")"; }

std::string DynamicComponent::AssetKey() const {
  // AssetKeyInternal is virtual: pictures build their key from an atlas and a sprite instead of
  // "_assetKey".
  if (!_isDynamicKey) return AssetKeyInternal();
  if (!_dynamicAssetKey.empty()) return _dynamicAssetKey;
  throw Error("The Dynamic Component " + Description() + " has dynamic asset key, but asset key has not been setup.");
}

void DynamicComponent::SetAssetKey(std::string key) {
  if (!_isDynamicKey) {
    throw Error("Try to setup Asset Key but Dynamic Component " + Description() + " does not mark as dynamic key");
  }
  // Checked before it is stored, so a refused key leaves the earlier one in place.
  if (!ValidateAssetKey(key)) throw Error("Asset key " + key + " validation error");
  _dynamicAssetKey = std::move(key);
}

bool DynamicComponent::ValidateAssetKey(const std::string& assetKey) const {
  if (!assetKey.empty()) return true;
  GetLogger<DynamicComponent>()->Error("Asset key for Component " + Description() + " is null or empty");
  return false;
}

void DynamicView::UpdateComponents() {
  _components.clear();
  for (auto* component : Owner().AllBelow<DynamicComponent>()) {
    // The nearest view above must be this one; parts of a view further in are found by the search
    // too, but belong to that view.
    if (component->Owner().GetAbove<DynamicView>() == this) _components.emplace_back(*component);
  }
}

void DynamicView::SetDefault() const {
  for (auto& component : _components) {
    // A link may have lost its part since the list was made. Parts added after that aren't in it.
    if (component) component->SetDefaults();
  }
}

}  // namespace Common::DynamicAssets

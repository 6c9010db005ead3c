#pragma once

#include "engine/scene/Component.h"
#include "presentation/skins/DynamicAssetConfig.h"

namespace Common::DynamicAssets {

/// A part of a view that a skin may change. It remembers what its template said, to go back to.
class DynamicComponent : public Engine::Component {
 public:
  static void Describe(Fields<DynamicComponent>& f);

  bool IsDynamicKey() const { return _isDynamicKey; }
  /// Fails without one.
  std::string AssetKey() const;
  /// Only for a component whose template leaves the key to the code. Fails for a key that isn't valid.
  void SetAssetKey(std::string key);

  virtual void ApplyDynamicAssetTask(const DynamicAssetTask& task) = 0;
  virtual void SetDefaults() = 0;

 protected:
  virtual std::string AssetKeyInternal() const { return _assetKey; }
  virtual bool ValidateAssetKey(const std::string& assetKey) const;
  /// Describes it for messages.
  std::string Description() const;

 private:
  bool _isDynamicKey = false;
  std::string _assetKey, _dynamicAssetKey;
};

/// Stands at the top of a view that takes skins. A view inside it keeps its own parts.
class DynamicView : public Engine::Component {
 public:
  static constexpr bool kOnePerNode = true;
  static void Describe(Fields<DynamicView>&) {}

  /// Collects the parts, also the inactive ones.
  void UpdateComponents();
  const std::vector<Engine::Link<DynamicComponent>>& Components() const { return _components; }
  /// Takes the skin off.
  void SetDefault() const;

 private:
  std::vector<Engine::Link<DynamicComponent>> _components;
};

}  // namespace Common::DynamicAssets

#pragma once

#include <algorithm>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "assets/manager/AssetProvider.h"
#include "base/Disposables.h"
#include "base/Fields.h"

// The content that a feature downloads. A content class says which items of which bundles it is made of:
//
//   struct PersonalOfferAssets : FeatureAssets {
//     Ref<const DynamicAssetConfig> PopupConfig, BadgeConfig;
//     static void Declare(BundleItems<PersonalOfferAssets>& items) {
//       items.From("tarnu_bundle").Item("popup", &PersonalOfferAssets::PopupConfig).Item("badge", ...);
//     }
//   };

namespace Common::AssetService {
class ConfigurableAssetServiceProvider;

enum class FeatureLoadStatus {
  None,
  Completed,
  Failed,
  KeyNotFound,  ///< the assets service has no such asset or bundle
  Cancelled,
  InProgress,  ///< the feature is being preloaded
};

FeatureLoadStatus ToFeatureStatus(Assets::AssetStatus status);

/// Whether the assets service or the device has said that there is no such item.
bool IsNotFound(const Assets::AssetResult& result);

struct FeatureAssetsBundleInfo {
  std::string Key, Version;
  bool IsOptional = false;

  bool operator==(const FeatureAssetsBundleInfo& other) const { return Key == other.Key && Version == other.Version; }
  /// The bundle's key at the assets service.
  std::string AddressIn(const std::string& featureKey, bool readFromCache = false) const;
};

/// Base of content classes. Its bundles stay loaded until the last content that uses them is disposed or gone.
class FeatureAssets : public Object, public IDisposable {
 public:
  void Dispose() override { _bundles.clear(); }

 private:
  friend class FeatureAssetsLoader;
  std::vector<Ref<void>> _bundles;
};

template <class T>
struct FeatureLoadResult {
  FeatureLoadStatus Status = FeatureLoadStatus::None;
  Ref<T> Feature = {};  ///< only when it is completed
  std::exception_ptr Exception = {};
  bool IsOffline = false;  ///< the offline copy was tried
};

/// A content class as data.
struct FeatureAssetsContentInfo {
  struct Item {
    FeatureAssetsBundleInfo Bundle;
    std::string ItemKey;
    std::function<void(FeatureAssets&, std::string_view json)> Assign;
  };

  /// Each bundle once, in the order of the items.
  std::vector<FeatureAssetsBundleInfo> GetBundleKeys() const;

  std::string Name;  ///< the full name of the class, as it is stored and reported
  Ref<FeatureAssets> (*Make)() = nullptr;
  std::vector<Item> Items = {};
};

/// What a content class declares itself with.
template <class T>
class BundleItems {
 public:
  explicit BundleItems(FeatureAssetsContentInfo& info) : _info(info) {}

  /// The items that follow lie in this bundle.
  BundleItems& From(std::string key, std::string version = "1.0") {
    return _bundle = {std::move(key), std::move(version)}, *this;
  }
  /// The same of a bundle that may be missing; its members then stay empty.
  BundleItems& FromOptional(std::string key, std::string version = "1.0") {
    return _bundle = {std::move(key), std::move(version), true}, *this;
  }
  /// The item "skin" is the bundle's JSON file "skin" or "Anything.skin". Its sprites lie in the same bundle.
  template <class R>
  BundleItems& Item(std::string key, Ref<const R> T::* member) {
    auto assign = [member](FeatureAssets& content, std::string_view json) {
      static_cast<T&>(content).*member = std::make_shared<const R>(ParseJson<R>(json));
    };
    _info.Items.push_back({_bundle, std::move(key), assign});
    return *this;
  }

 private:
  FeatureAssetsContentInfo& _info;
  FeatureAssetsBundleInfo _bundle;
};

/// The address of the result stands for the class.
template <class T>
const FeatureAssetsContentInfo& ContentInfoOf() {
  static const auto info = [] {
    FeatureAssetsContentInfo made{DottedName(TypeName<T>), [] -> Ref<FeatureAssets> { return std::make_shared<T>(); }};
    BundleItems<T> items(made);
    T::Declare(items);
    return made;
  }();
  return info;
}

/// Makes content of its bundles, and keeps count of the content that uses each bundle.
class FeatureAssetsLoader : public Object {
 public:
  explicit FeatureAssetsLoader(Ref<ConfigurableAssetServiceProvider> provider) : _provider(std::move(provider)) {}

  /// `useCached`: only from the device. Fails when a bundle is damaged or lacks a required item.
  Task<FeatureLoadResult<FeatureAssets>> Load(const FeatureAssetsContentInfo* info, std::string featureKey,
                                              bool useCached, CancellationToken token);

 private:
  Ref<void> Capture(const std::string& featureKey, const FeatureAssetsBundleInfo& bundle);

  Ref<ConfigurableAssetServiceProvider> _provider;
  std::map<std::string, Weak<void>> _uses;  // by the bundle's address, which differs in each language
};

}  // namespace Common::AssetService

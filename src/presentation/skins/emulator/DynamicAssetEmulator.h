#pragma once
#include <filesystem>

#include "assets/provider/ViewTemplate.h"
#include "engine/content/ImageData.h"
#include "presentation/skins/DynamicAssetConfig.h"
#include "presentation/skins/DynamicView.h"
#include "presentation/skins/IDynamicAssetsFacade.h"

// For development: shows a built bundle of skins on views, without the game, its services or its cache of downloads.

namespace Common::DynamicAssets::Emulator {

/// The skins of a bundle's file, with their atlases.
class SkinBundle {
 public:
  /// Fails when the file is no bundle.
  explicit SkinBundle(const std::filesystem::path& file);

  // The item "popup" is the file "popup" or "Anything.popup". They fail when there is none.
  const DynamicAssetConfig& Config(std::string_view item) const;
  const DynamicAssetConfigCollection& Collection(std::string_view item) const;

  // The texts are names of files; one file may be both.
  std::vector<std::pair<std::string, DynamicAssetConfig>> Configs;
  std::vector<std::pair<std::string, DynamicAssetConfigCollection>> Collections;

 private:
  std::vector<Ref<Engine::ImageData>> _atlases;
};

/// Puts any skin of a bundle on one view, and takes it off again.
class DynamicAssetEmulator {
 public:
  struct Settings {
    Engine::Link<Engine::Node> Canvas;
    ViewTemplate<Engine::Node> DynamicViewPrefab;
    std::filesystem::path BundlePath;
  };
  DynamicAssetEmulator(Ref<IDynamicAssetsFacade> facade, Settings settings)
      : _facade(std::move(facade)), _settings(std::move(settings)) {}

  void LoadBundle();
  void InstantiatePrefab();
  void ApplyView();
  void ResetDefault();

  /// A skin of a collection stands there twice: as "a" and as "layouts/a".
  const std::vector<std::string>& Keys() const { return _keys; }
  std::string SelectedKey;

  // Which commands make no sense now.
  bool HideLoadBundleButton() const { return _bundle.has_value(); }
  bool HideInstantiateButton() const { return bool(_dynamicView); }
  bool HideApplyButton() const { return !_dynamicView || SelectedKey.empty(); }
  bool HideResetButton() const { return !_dynamicView || !_viewWasApplyed; }
  bool DisplayKeyDropdown() const { return _keys.empty(); }

 private:
  Ref<IDynamicAssetsFacade> _facade;
  Settings _settings;
  std::optional<SkinBundle> _bundle;
  std::map<std::string, const DynamicAssetConfig*> _configsMap;
  std::vector<std::string> _keys;
  Engine::Link<DynamicView> _dynamicView;
  bool _viewWasApplyed = false;
};

/// The popup of a personal offer with all its layouts and their rewards.
struct PersonalOfferAssetEmulator {
  Engine::Link<Engine::Node> Canvas;
  ViewTemplate<DynamicView> PopupPrefab, LayoutPrefab;
  ViewTemplate<Engine::Node> RewardPrefab;
  std::filesystem::path BundlePath;

  void Apply(IDynamicAssetsFacade& facade) const;
};

/// The story puzzle with all its pieces.
struct NarrativeAssetEmulator {
  Engine::Link<Engine::Node> Canvas;
  ViewTemplate<Engine::Node> PopupPrefab;  ///< holds a "PuzzleContainer" with "Pieces"
  ViewTemplate<DynamicView> PuzzleElementPrefab;
  std::filesystem::path BundlePath;

  void Apply(IDynamicAssetsFacade& facade) const;
};

/// Skins and the icons of rewards; nothing is reported.
void InstallDynamicAssetEmulator(Container& container);

}  // namespace Common::DynamicAssets::Emulator

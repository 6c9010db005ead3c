/*
 * Ties the popup's skin to its asset bundle: Declare maps the bundle's "skin" item to SkinConfig,
 * and InstallModeDynamicArea takes the container in which this area of the popup is set up.
 */
#pragma once

#include "assets/features/FeatureAssets.h"
#include "presentation/skins/DynamicAssetConfig.h"

class Container;

namespace Features::LevelProposal {

/// The downloadable skin of the popup with the price modes.
struct ModeDynamicAreaAssets : Common::AssetService::FeatureAssets {
  static constexpr const char* kFeatureName = "LEVEL_START_POPUP_RESKIN";
  Ref<const Common::DynamicAssets::DynamicAssetConfig> SkinConfig;

  static void Declare(Common::AssetService::BundleItems<ModeDynamicAreaAssets>& items) {
    items.From("tarnu_bundle").Item("skin", &ModeDynamicAreaAssets::SkinConfig);
  }
};

void InstallModeDynamicArea(Container& container);

}  // namespace Features::LevelProposal

/*
 * Maps a story's bundles to its art, keeps the loaded art for the views and supplies the key that
 * names it. The resolver waits for a configuration and answers with its asset key. The holder
 * takes a key together with its art, puts it in place of the former and then raises its event, on
 * which the views can ask for their new skin.
 */
#include "events/narrative/NarrativeAssets.h"

#include "base/Log.h"

namespace Features::Narrative {

using namespace Common;
using AssetService::FeatureAssetNameResolveResult;

void NarrativeAssets::Declare(AssetService::BundleItems<NarrativeAssets>& items) {
  items.From("narrative_puzzle_bundle")
      .Item("pieces", &NarrativeAssets::Pieces)
      .Item("backgrounds", &NarrativeAssets::Backgrounds);
  items.From("narrative_puzzle_badge_bundle")
      .Item("skin", &NarrativeAssets::Badge)
      .Item("atlas-assets", &NarrativeAssets::BadgeSpriteCollection);
}

void NarrativeAssetHolder::Initialize(std::string assetKey, Ref<NarrativeAssets> assets) {
  _assetKey = std::move(assetKey);
  auto former = std::exchange(_assets, std::move(assets));  // stays until the views have their new skin
  _isAvailable = true;
  // Raised last, since a listener reads the new art back through the holder, for example with
  // BadgeConfig.
  NarrativeAssetsUpdated();
}

bool NarrativeAssetHolder::IsRewardSupported(const IReward& reward) const {
  return reward.Kind == RewardSkuId::NarrativeEnergy;
}

Task<Engine::Sprite> NarrativeAssetHolder::LoadSpriteByReward(const IReward&, CancellationToken) {
  if (!_assets) {
    GetLogger<NarrativeAssetHolder>()->Warning(
        "Failed to load sprite by reward for Narrative Feature because BadgeSpriteCollection is null.");
    co_return Engine::Sprite();
  }
  auto& sprites = _assets->BadgeSpriteCollection->SpritesData;
  // The first sprite serves as the icon, whichever reward is passed; an empty collection gives an
  // empty sprite without a warning.
  co_return sprites.empty() ? Engine::Sprite() : sprites.front().Sprite;
}

Task<FeatureAssetNameResolveResult> NarrativeAssetNameResolver::ResolveFeatureAssetName(CancellationToken token) {
  bool isReady = co_await _configs->WaitForConfigReady(token);
  token.ThrowIfCancelled();
  if (!isReady) co_return FeatureAssetNameResolveResult::FromError(false);
  co_return FeatureAssetNameResolveResult::FromSuccess({_configs->Config()->AssetKey()});
}

}  // namespace Features::Narrative

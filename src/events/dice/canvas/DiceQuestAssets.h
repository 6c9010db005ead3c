#pragma once
#include "assets/features/FeatureSetup.h"
#include "assets/features/IFeatureAssetsFacade.h"
#include "presentation/skins/DynamicAssetConfig.h"
#include "presentation/skins/IDynamicAssetsFacade.h"

namespace Features::DiceQuest {

/// Another look for the quest, downloaded where there is one.
struct DiceQuestAssets : Common::AssetService::FeatureAssets {
  static constexpr auto AssetKey = "DICE_QUEST_RESKIN_ASSETS";
  using Skin = Ref<const Common::DynamicAssets::DynamicAssetConfig>;
  Skin MainFieldSkin, MainCanvasSkin, InfoPopupSkin, TaskCompletionPopupSkin;
  static void Declare(Common::AssetService::BundleItems<DiceQuestAssets>& items);
};

/// Dresses the quest's views while the board is open. Without a skin they keep their own look.
class DiceQuestAssetService : public Object {
 public:
  DiceQuestAssetService(Ref<Common::AssetService::IFeatureAssetsFacade> downloads,
                        Ref<Common::DynamicAssets::IDynamicAssetsFacade> skins)
      : _downloads(std::move(downloads)), _skins(std::move(skins)) {}

  /// The skin is kept until what this returns is disposed.
  Task<Ref<IDisposable>> Load(CancellationToken token);
  void ApplyDynamicView(Common::DynamicAssets::DynamicView& view, DiceQuestAssets::Skin DiceQuestAssets::* skin) const;

 private:
  Ref<Common::AssetService::IFeatureAssetsFacade> _downloads;
  Ref<Common::DynamicAssets::IDynamicAssetsFacade> _skins;
  Ref<DiceQuestAssets> _assets;
};

}  // namespace Features::DiceQuest

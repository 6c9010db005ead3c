#include "map/level-start/popup/ModeDynamicArea.h"

#include "assets/features/FeatureSetup.h"
#include "assets/features/IFeatureAssetsFacade.h"
#include "base/WhenAll.h"
#include "map/level-start/popup/LevelProposalJoints.h"
#include "map/level-start/popup/views/LevelProposalModeView.h"
#include "presentation/skins/DynamicView.h"
#include "presentation/skins/IDynamicAssetsFacade.h"

namespace Features::LevelProposal {

using namespace Common;

namespace {

/// Puts the skin on the popup, and with it the area that shows what the modes bring in live features.
class ModeDynamicAreaPart : public LevelProposalPart {
 public:
  ModeDynamicAreaPart(Ref<AssetService::IFeatureAssetsFacade> assets, Ref<DynamicAssets::IDynamicAssetsFacade> skins)
      : _assets(std::move(assets)), _skins(std::move(skins)) {}

 protected:
  /// The load asks the assets service, and the popup must not wait for a slow one: a late skin is put on when it comes.
  Task<> OnInitialize(ILevelProposalPopup* popup, CancellationToken token) override {
    constexpr double kLongestWait = 0.4;  // seconds
    auto* view = dynamic_cast<LevelProposalModeView*>(&popup->View());
    if (!view) co_return;
    view->SkinnedSection().Get<DynamicAssets::DynamicView>()->SetDefault();  // the section served earlier popups
    co_await WhenAny(
        TaskList(LoadDynamicData(*view, GetLinkedToken(token, view->Destroyed())), Delay(kLongestWait, token)));
  }
  Task<> Running(CancellationToken) override { return {}; }

 private:
  Task<> LoadDynamicData(Link<LevelProposalModeView> view, CancellationToken token) {
    auto loaded = co_await _assets->LoadFeature<ModeDynamicAreaAssets>(ModeDynamicAreaAssets::kFeatureName, token);
    if (!loaded.Feature || token.IsCancelled()) co_return;
    _dynamicAssets = loaded.Feature;
    try {
      auto& skinned = *view->SkinnedSection().Get<DynamicAssets::DynamicView>();
      if (!_skins->ApplyDynamicView(_dynamicAssets->SkinConfig.get(), skinned).HasErrors()) view->EnableDynamicArea();
    } catch (const Error&) {
      Logger().Error("The skin doesn't fit the popup", std::current_exception());
    }
  }

  Ref<AssetService::IFeatureAssetsFacade> _assets;
  Ref<DynamicAssets::IDynamicAssetsFacade> _skins;
  Ref<ModeDynamicAreaAssets> _dynamicAssets;
};

}  // namespace

void InstallModeDynamicArea(Container& container) {
  container.Bind<ModeDynamicAreaPart>().Joins<LevelProposalParts>();
  AssetService::SetupDynamicFeature<ModeDynamicAreaAssets>(container)
      .WithOfflineMode()
      .WithPreload(ModeDynamicAreaAssets::kFeatureName)
      .WithMockSetup(
          {ModeDynamicAreaAssets::kFeatureName,
           {{"level_start_popup_background_tarnu_bundle_android", "levelstartmodespopup_android_v1_editor.assetbundle"},
            {"level_start_popup_background_tarnu_bundle_ios", "levelstartmodespopup_ios_v1_editor.assetbundle"}}})
      .Install();
}

}  // namespace Features::LevelProposal

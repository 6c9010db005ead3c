/*
 * Loads the dice quest's skins as one bundle and applies them to views on request. Load has to
 * succeed before ApplyDynamicView has any effect, and the skins last until the handle it returned
 * is disposed.
 */
#include "events/dice/canvas/DiceQuestAssets.h"

#include "base/EnumNames.h"
#include "base/Log.h"
#include "presentation/skins/DynamicView.h"

namespace Features::DiceQuest {

void DiceQuestAssets::Declare(Common::AssetService::BundleItems<DiceQuestAssets>& items) {
  items.From("tarnu_bundle")
      .Item("boardView", &DiceQuestAssets::MainFieldSkin)
      .Item("mainCanvas", &DiceQuestAssets::MainCanvasSkin)
      .Item("infoPopup", &DiceQuestAssets::InfoPopupSkin)
      .Item("taskCompletionPopup", &DiceQuestAssets::TaskCompletionPopupSkin);
}

// A failed load isn't an error for the caller: it is logged, _assets stays empty, and a handle is
// returned all the same.
Task<Ref<IDisposable>> DiceQuestAssetService::Load(CancellationToken token) {
  auto loaded = co_await _downloads->LoadFeatureInTime<DiceQuestAssets>(DiceQuestAssets::AssetKey, token);
  _assets = loaded.Feature;
  if (!_assets) {
    GetLogger<DiceQuestAssetService>()->Warning("DQ feature assets could not be loaded with status " +
                                                ToText(loaded.Status));
  }
  co_return std::make_shared<Disposable>([self = Self(this)] { self->_assets = nullptr; });
}

void DiceQuestAssetService::ApplyDynamicView(Common::DynamicAssets::DynamicView& view,
                                             DiceQuestAssets::Skin DiceQuestAssets::* skin) const {
  // Without loaded assets, or without this particular skin, the view is left as it is. The pointer
  // to member lets one method serve every skin of the bundle.
  if (!_assets || !((*_assets).*skin)) return;
  auto result = _skins->ApplyDynamicView(((*_assets).*skin).get(), view);
  auto logger = GetLogger<DiceQuestAssetService>();
  if (result.HasErrors()) logger->Error("The dice quest's skin applied with error: " + result.Error);
  if (result.HasWarnings()) logger->Warning("The dice quest's skin applied with warnings: " + result.WarningsText());
}

}  // namespace Features::DiceQuest

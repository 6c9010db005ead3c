/*
 * Loads what the glade needs before its screen is built: level costs first, then the map's levels.
 * The requested page is corrected to an open one, and if its costs can't be loaded the player is
 * told and map 0 is tried instead. The results go into holders for the controllers that follow.
 */
#include "farm/glade/scene/InitializingGladeDataController.h"

#include "common/player/queries/LevelNumbers.h"
#include "engine/content/AssetData.h"
#include "farm/glade/rules/GladeAssets.h"
#include "farm/glade/rules/GladePages.h"
#include "map/scene/loading/MapAssets.h"

namespace Features::GoldenGlade {

Task<> InitializingGladeDataController::OnInitialize(Common::RootGladeStatePayload payload, CancellationToken token) {
  token = GetCancellationToken(token);
  Resources().Attach(_use.Assets);
  auto& progress = _use.Progress;
  auto page = GetNearestOpenPage(*progress.Crops->Get(), GetGladeIndexesData(payload, *progress.Player->Get()));
  if (!co_await TryLoadGladeMapConfigs(page.GladeMapIndex, token)) {
    Logger().Error("LevelCost data not found.");
    co_await Children().RunToDispose(_use.Alert, Common::NativeAlertConfig::DownloadFailed(), {.Token = token});
    token.ThrowIfCancelled();
    // Without costs the levels would be free, and their rows would pay nothing.
    if (page.GladeMapIndex == 0 || !co_await TryLoadGladeMapConfigs(0, token))
      Map::Data::LevelCost::ThrowUpdateLevelCostException(token);
    // Screen 0 of map 0 need not be open, so the fallback is corrected as well; at crop 2 it
    // becomes screen 1.
    page = GetNearestOpenPage(*progress.Crops->Get(), {0, 0});
  }
  // Stored only now, so a glade map whose costs failed to load is not written into the record.
  UpdateGladePlayerData(*progress.Player, page);

  auto file = co_await _use.Assets->LoadAsync<Engine::FileData>(GetGladeConfigKey(page.GladeMapIndex), token);
  token.ThrowIfCancelled();
  auto levels = std::make_shared<Map::Data::MapLevelData>(
      ParseJson<Map::Data::MapConfigScriptableObject>(file->Text).MapLevelData);
  Resources().Attach(_use.Levels->GetDisposableFromBindObject(std::move(levels)));
  Resources().Attach(_use.MainCosts->GetDisposableFromBindObject(_mainCosts));
  Resources().Attach(_use.Tutorials->GetDisposableFromBindObject(std::make_shared<Map::Data::TutorialLevelData>()));
}

// Each of the three steps runs even if an earlier one fails, and only together do they count as
// success. _mainCosts is replaced at each try, so after a true result it is set and belongs to the
// latest one.
Task<bool> InitializingGladeDataController::TryLoadGladeMapConfigs(int gladeMapIndex, CancellationToken token) {
  using namespace Map::Data::LevelCost;
  bool isDownloaded = co_await Map::IsAssetDownloaded(_use.Assets, GladeAddressablesNames::GladeFeatureLabel, token);
  token.ThrowIfCancelled();
  auto gladeCosts = co_await UpdateGladeLevelCost(Children(), _use.GladeCostLoader, gladeMapIndex, token);
  token.ThrowIfCancelled();
  // The main map comes from the player's latest level, not from the glade map.
  int mainMap = TryGetMapIndex(_use.Progress.LatestLevel()).value_or(0);
  _mainCosts = co_await UpdateProgressLevelCost(Children(), _use.MainCostLoader, mainMap, token);
  token.ThrowIfCancelled();
  co_return (isDownloaded && gladeCosts && _mainCosts);
}

}  // namespace Features::GoldenGlade

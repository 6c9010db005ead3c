/*
 * Decides whether the hall of farms is on offer, fetches its assets ahead of time and remembers
 * which chapter photos were shown. Changes of the flags and a return online lead to
 * TryPreloadAssets, which lets one preload run at a time. A preload needs both the feature's label
 * and the season's, and ends in AssetsLoaded or in a failure event. The cached flag ties the parts
 * together: it gates the preload and decides when StatusChanged is raised.
 */
#include "farm/hall/service/HallOfFarmsService.h"

#include "base/WhenAll.h"
#include "farm/hall/api/HallOfFarmsFlags.h"
#include "farm/hall/data/HallOfFarmsNames.h"

namespace Features::HallOfFarms {

void HallOfFarmsService::Init() {
  _featureUpdates = _use.Flags->OnUpdateFeatures.Subscribe(this, [this] {
    // The flag is renewed first because TryPreloadAssets reads the cached value, not the provider.
    UpdateFeatureFlag();
    TryPreloadAssets();
  });
  _onlineUpdates = _use.Online->StatusChanged.Subscribe(this, [this](bool isOnline) {
    // Gives a preload that failed offline another try. If all is there already, the run finds
    // nothing to fetch and raises AssetsLoaded again.
    if (isOnline) TryPreloadAssets();
  });
  // The marks serve from a chapter's photo to its reward. Now the next chapter is being built, and seasons come again.
  _farmTasks = _use.Progress->TaskCompleted.Subscribe(
      this, [this] { _use.Snapshots->Update(std::make_shared<HallOfFarmSnapshotsData>()); });
  UpdateFeatureFlag();
  TryPreloadAssets();
}

// The subscriptions go first, so no update can start a preload after the cancellation. A preload
// cut short by it reports neither success nor failure.
void HallOfFarmsService::Dispose() {
  _farmTasks.Dispose();
  _featureUpdates.Dispose();
  _onlineUpdates.Dispose();
  _cts.Cancel();
}

// Each call also renews the cached flag. If a caller has already seen the change from off to on
// here, the next UpdateFeatureFlag finds no difference and raises no StatusChanged.
bool HallOfFarmsService::IsFeatureAvailable() {
  _isFeatureFlagEnabled = _use.Flags->IsActiveFeature(Common::FeaturesID::HallOfFarms);
  _logger->Information(fmt::format("Hall of Farms (HoF): Feature Flag Enabled - {}", _isFeatureFlagEnabled));
  return _isFeatureFlagEnabled;
}

bool HallOfFarmsService::HasMapBadge() {
  using enum Farm::FarmStatus;
  auto history = _use.History->Get();
  return IsFeatureAvailable() && (FarmStatus() == Disable || FarmStatus() == Exchange) && history &&
         !history->Seasons.empty();
}

void HallOfFarmsService::UpdateFeatureFlag() {
  // Must be read before IsFeatureAvailable, which overwrites it.
  bool former = _isFeatureFlagEnabled;
  if (IsFeatureAvailable() != former) StatusChanged();
}

void HallOfFarmsService::TryPreloadAssets() {
  // The flag is tested first, so a disabled feature doesn't set the started mark. The exchange
  // returns the old mark: the first call gets false and starts, a second one during the run gets
  // true and does nothing.
  if (_isFeatureFlagEnabled && !std::exchange(_startedToLoadAssets, true)) PreloadAssets().Forget();
}

Task<> HallOfFarmsService::PreloadAssets() {
  std::exception_ptr failure;
  try {
    _isPreloadSuccessful = co_await PreloadFeatureAssets();
  } catch (const OperationCanceled&) {
    // Frees the way for a later start but leaves the previous result as it was, since this preload
    // reached no verdict.
    _startedToLoadAssets = false;
    throw;
  } catch (...) {
    failure = std::current_exception();
    _isPreloadSuccessful = false;
  }
  // Cleared before AssetsLoaded is raised, so that a handler, or a later update after a failure,
  // can start a new preload.
  _startedToLoadAssets = false;
  if (failure) _logger->Error("Hall of Farms (HoF) assets preload failed: ", failure);
  if (!_isPreloadSuccessful) co_return _use.Analytics->SendHallOfFarmsMainAssetsDownloadFailed();
  _logger->Information("Hall of Farms (HoF) assets preload succeeded");
  AssetsLoaded();
}

// Makes both label tasks before awaiting either, so the season's doesn't wait for the feature's
// result. One failed label is enough to fail the preload: true and false give false. Without
// progress there is no season id, and the label for "no season" is used.
Task<bool> HallOfFarmsService::PreloadFeatureAssets() {
  auto feature = PreloadAssetsByLabel(HallOfFarmsAssetNames::FeatureLabel);
  auto progress = co_await _use.Progress->GetSeasonProgress(_cts.Token());
  auto seasonId = progress ? std::optional<int>(progress->SeasonId) : std::nullopt;
  auto label = HallOfFarmsAssetNames::GetSeasonLabel(seasonId);
  auto season = PreloadAssetsByLabel(label);
  bool hasFeature = co_await std::move(feature), hasSeason = co_await std::move(season);
  if (seasonId && !_use.Content->Has(label)) hasSeason = false;  // only a newer game has it
  _logger->Information(
      fmt::format("Hall of Farms (HoF): Assets status (feature - {}, season - {})", hasFeature, hasSeason));
  co_return (hasFeature && hasSeason);
}

Task<bool> HallOfFarmsService::PreloadAssetsByLabel(std::string key) {
  std::exception_ptr failure;
  try {
    auto token = _cts.Token();
    // Asked before the online check, so a player who is offline but has everything still counts as
    // loaded.
    if (!co_await _use.Preloader->NeedToPreloadAsset(key, token)) co_return true;
    if (!_use.Online->IsOnline()) co_return false;
    _logger->Information("Hall of Farms (HoF): Loading assets by label - " + key);
    co_await _use.Preloader->PreloadAsset(key, token);
    // Success is judged by asking again whether anything is left to load, not by the load having
    // returned.
    bool isLoaded = !co_await _use.Preloader->NeedToPreloadAsset(key, token);
    _logger->Information(
        fmt::format("Hall of Farms (HoF): Status of loading assets by label - {} is loaded ({})", key, isLoaded));
    co_return isLoaded;
  } catch (const OperationCanceled&) {
    throw;
  } catch (...) {
    failure = std::current_exception();
  }
  _logger->Error("Hall of Farms (HoF): Error while loading assets for label - " + key, failure);
  co_return false;
}

// All three numbers must match. A mark for season 4, chapter 2, loop 0 doesn't cover the same
// chapter in loop 1, so a replayed season shows its photos again.
static bool IsOf(const HallOfFarmSnapshotCompleteData& shown, int season, int chapter, int recompletionLoopCount) {
  return shown.SeasonId == season && shown.ChapterId == chapter && shown.RecompletionLoopCount == recompletionLoopCount;
}

bool HallOfFarmsService::IsSnapshotShowed(int season, int chapter, int recompletionLoopCount) const {
  auto record = _use.Snapshots->Get();
  return record && std::ranges::any_of(record->SnapshotCompleteListData, [&](auto& shown) {
           return IsOf(shown, season, chapter, recompletionLoopCount);
         });
}

void HallOfFarmsService::SetSnapshotShowed(int season, int chapter, int recompletionLoopCount) {
  // Keeps the list free of duplicates when the same photo is marked twice.
  if (IsSnapshotShowed(season, chapter, recompletionLoopCount)) return;
  auto record = _use.Snapshots->Get();
  if (!record) record = std::make_shared<HallOfFarmSnapshotsData>();
  auto& shown = record->SnapshotCompleteListData.emplace_back();
  shown.SeasonId = season;
  shown.ChapterId = chapter;
  shown.RecompletionLoopCount = recompletionLoopCount;
  // A record created above reaches the repository only through this call.
  _use.Snapshots->Update(record);
}

}  // namespace Features::HallOfFarms

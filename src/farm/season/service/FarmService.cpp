/*
 * Finds out whether the farm can be played and tells listeners when its status changes. An update
 * checks the feature flags, asks for the season, checks the loot config and loads the assets; the
 * first step that fails decides the status. One update runs at a time: _update holds its
 * cancellation source, and a restart cancels the old one first. A running season also has a timer
 * that sets the status to Ended and starts the next update.
 */
#include "farm/season/service/FarmService.h"

#include "base/EnumNames.h"
#include "base/FrameLoop.h"
#include "common/player/queries/CropQueries.h"
#include "farm/season/api/FarmAddressablesNames.h"
#include "farm/season/api/FarmFlags.h"
#include "farm/v2/api/FarmV2Flags.h"

namespace Features::Farm {

// On the main map loot cards are for the latest opened crop alone; in the masters league the crop
// does not matter. Other level types get none.
bool FarmService::IsLootCardsAvailable(Common::GameLevelType gameLevelType, const Common::ICropDataPart& cropDataPart,
                                       const Common::IUnmappedPlayerDataPart& playerData) const {
  if (!AreGemsAvailable()) return false;
  if (gameLevelType == Common::GameLevelType::MainMap) return Common::IsLatestOpenedCrop(cropDataPart, playerData);
  return gameLevelType == Common::GameLevelType::MastersLeague;
}

void FarmService::Init() {
  // Without this a second Init would leave each handler subscribed twice.
  _subscriptions.Clear();  // the game may have begun anew
  _subscriptions.Attach(_use.PlayerChange->Happened.Subscribe(this, [this] {
    _logger->Information("FarmService.OnUserChanged");
    SetStatus(Farm::FarmStatus::Disable);  // until it is known what this one has
    Restart();
  }));
  _subscriptions.Attach(_use.Loot->OnConfigUpdated.Subscribe(this, [this] {
    _logger->Information("FarmService.OnConfigUpdated");
    // A running update is left alone, as it initialises the loot itself; a restart from a notice
    // raised there would cancel the very update that caused it.
    StartUnlessRunning();
  }));
  _subscriptions.Attach(_use.Flags->OnUpdateFeatures.Subscribe(this, [this] {
    _logger->Information("FarmService.OnFeatureFlagsUpdated");
    // A running update may have read the old flags, so it is given up and begun anew.
    Restart();
  }));
  _subscriptions.Attach(_use.Progress->GemsExchange.Subscribe(this, [this] {
    _logger->Information("FarmService.OnGemsExchange");
    Restart();
  }));
  _use.Analytics->UpdateAppearanceId();
  Restart();
}

void FarmService::TriggerUpdateFarmStatusByUserAction() {
  _logger->Information("FarmService.TriggerUpdateFarmStatusByUserAction");
  StartUnlessRunning();
}

// Works from the stored season without asking the server. A running update is dropped first, so it
// cannot overwrite the result. While the season runs, TakeSeason gives no status and the present
// one stays. Listeners are told even if nothing has changed, unlike in SetStatus.
void FarmService::TriggerUpdateFarmStatusByResponseFromServerInCache() {
  DropUpdate();
  _farmStatus = TakeSeason(_use.Stored->Get()).value_or(_farmStatus);
  UpdateStatus(_farmStatus);
}

void FarmService::Dispose() {
  DropUpdate();
  // Otherwise the timer would start an update after disposal.
  _seasonEnd.Cancel();
  _subscriptions.Clear();
  _isFeatureFlagEnable = false;  // until it is initialised anew
}

void FarmService::LookForNextRun() {
  bool isOff = _farmStatus == FarmStatus::Disable;  // though the flag is on: the server may merely have failed
  // True when the time has run out under a status other than Ended, for example Exchange. Without
  // a stored season the time is 0, so this holds as well.
  bool isSettled = _farmStatus != FarmStatus::Ended && _use.Progress->GetTimeToEnd() <= 0;
  if (_isFeatureFlagEnable && (isOff || isSettled)) StartUnlessRunning();
}

// The source is put into _update before the coroutine starts, since an update that ends without
// waiting already clears it on its way.
void FarmService::Restart() {
  DropUpdate();
  RunUpdate(_update.emplace().Token()).Forget();
}

void FarmService::StartUnlessRunning() {
  if (!_update) Restart();
}

void FarmService::DropUpdate() {
  // _update is emptied before Cancel, so code that the cancellation wakes finds no running update
  // and may start one.
  if (auto update = std::exchange(_update, std::nullopt)) {
    update->Cancel();
    _logger->Information("UpdateFarmStatus Canceled");
  }
}

Task<> FarmService::RunUpdate(CancellationToken token) {
  _logger->Information("UpdateFarmStatus Started");
  Farm::FarmStatus status;
  try {
    status = co_await FindStatus(token);
  } catch (...) {
    // A cancelled update must not touch _update, which may by now belong to its successor. One
    // that failed by itself clears it, or StartUnlessRunning would wait for it for ever.
    if (!token.IsCancelled()) DropUpdate();
    throw;
  }
  token.ThrowIfCancelled();
  DropUpdate();  // first, as a listener may ask for the next update
  SetStatus(status);
  _logger->Information("UpdateFarmStatus Ended");
}

// Gives the status without setting it, apart from the loading status that TryLoadAssets sets on
// the way. RunUpdate sets the final one.
Task<FarmStatus> FarmService::FindStatus(CancellationToken token) {
  _isFeatureFlagEnable = _use.Flags->IsActiveFeature(Common::FeaturesID::MyFarm);
  bool isSecondFarmOn = _use.Flags->IsActiveFeature(Common::FeaturesID::MyFarmV2);
  _logger->Information(fmt::format("Farm Feature Flag Enabled - {}. FarmV2 Feature Flag Enabled - {}",
                                   _isFeatureFlagEnable, isSecondFarmOn));
  if (!_isFeatureFlagEnable || isSecondFarmOn) {
    // The timer of a season taken earlier would otherwise turn the disabled farm to Ended.
    _seasonEnd.Cancel();
    co_return FarmStatus::Disable;
  }

  auto season = co_await _use.Progress->GetSeasonProgress(token);
  token.ThrowIfCancelled();
  // Going on past this line means that the season is there and running, so it can be read below
  // without a test for null.
  if (auto status = TakeSeason(season)) co_return *status;

  _use.Loot->Initialize();
  if (!_use.Loot->IsValid()) co_return FarmStatus::Disable;

  _use.Analytics->SendFarmAssetsDownloadingImpression();
  for (int attempt = 0; attempt < DownloadFarmAssetsRetryCount; ++attempt) {
    bool isLoaded = co_await TryLoadAssets(season->SeasonId, token);
    // TryLoadAssets turns exceptions into false, so this check keeps a cancelled update from
    // trying again.
    token.ThrowIfCancelled();
    if (!isLoaded) continue;
    _use.Analytics->SendFarmAssetsDownloadedImpression();
    co_return FarmStatus::Active;
  }
  // Reached when no attempt has succeeded. Attempts follow each other without a pause.
  _use.Alerts->SendFailedToLoadSeasonPrefabAlert();
  _logger->Error("Farm assets preload failed");
  co_return FarmStatus::FarmAssetsLoadingFailed;
}

// Returns the status that the season settles by itself, or nothing if it is running and the
// further checks must decide. A running season also gets its end timer here.
std::optional<FarmStatus> FarmService::TakeSeason(const Ref<SeasonProgress>& season) {
  ForgetSeason();
  _logger->Information("Farm Season Status is " + (season ? ToText(season->SeasonState) : "unavailable."));
  if (!season) return FarmStatus::Disable;
  if (season->SeasonState == Common::SeasonState::Exchange) return FarmStatus::Exchange;
  // The clock can end a season that the server still calls running. GetTimeToEnd reads the stored
  // progress, not the argument, so the season must have been stored before.
  if (season->SeasonState == Common::SeasonState::Ended || _use.Progress->GetTimeToEnd() <= 0) return FarmStatus::Ended;
  _isSeasonStatusValid = true;
  WaitForSeasonEnd(_seasonEnd.Token()).Forget();
  return std::nullopt;
}

void FarmService::ForgetSeason() {
  _isSeasonStatusValid = false;
  // Puts a fresh source in place and cancels the old one, so the former timer stops and the next
  // can take a token that is not cancelled.
  std::exchange(_seasonEnd, {}).Cancel();
}

Task<bool> FarmService::TryLoadAssets(int seasonId, CancellationToken token) {
  namespace Names = FarmAddressablesNames;
  _logger->Information(fmt::format("Farm TryLoadAssets by SeasonId {}", seasonId));
  if (!_use.Content->Has(Names::GetFarmSeasonLabel(seasonId))) co_return false;  // only a newer game has it
  const std::string keys[] = {Names::GetFarmLobbyBadgeKey(seasonId), Names::FarmCommonLabel,
                              Names::GetFarmSeasonLabel(seasonId)};
  try {
    for (auto& key : keys) {
      // What is already on the device is skipped. If this holds for all keys, the loading status
      // is never shown.
      if (!co_await _use.Downloads->NeedToPreloadAsset(key, token)) continue;
      token.ThrowIfCancelled();
      SetStatus(FarmStatus::FarmAssetsLoadingInProgress);
      co_await _use.Downloads->WaitForPreloadComplete(key);  // that of a former update, which is being cancelled
      co_await _use.Downloads->PreloadAsset(key, token);
      // Asks again, since a preload may end without having brought everything; the attempt then
      // counts as failed.
      if (co_await _use.Downloads->NeedToPreloadAsset(key, token)) co_return false;
    }
  } catch (const std::exception&) {
    // A failed download is an ordinary outcome here: the caller tries again or reports it.
    co_return false;
  }
  co_return true;
}

// Listeners learn of the end at once, without waiting for the server. The restart then asks what
// comes next, and may find an exchange or a new season.
Task<> FarmService::WaitForSeasonEnd(CancellationToken token) {
  co_await Delay(_use.Progress->GetTimeToEnd(), token, Clock::Real);
  SetStatus(FarmStatus::Ended);
  Restart();
}

void FarmService::SetStatus(Farm::FarmStatus status) {
  // The new status is in place before listeners are called, so one that reads it back sees the
  // same value. Setting the present status again tells nobody.
  if (std::exchange(_farmStatus, status) == status) return;
  _logger->Information("Farm Status Updated - " + ToText(status));
  UpdateStatus.SafeInvoke(status);
}

}  // namespace Features::Farm

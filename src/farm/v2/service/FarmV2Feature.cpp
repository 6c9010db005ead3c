/*
 * Works out whether the second farm may be shown and keeps the answer as a status. An update run
 * asks the flag and the segmentation, gets the progress from the network or the store, then
 * downloads two assets, setting the status on the way. A changed user or flag cancels the run held
 * in _update and starts another; a player's request leaves a held run alone.
 */
#include "farm/v2/service/FarmV2Feature.h"

#include <fmt/format.h>

#include "base/EnumNames.h"
#include "farm/season/api/FarmFlags.h"
#include "farm/v2/api/FarmV2Flags.h"
#include "farm/v2/service/FarmV2Names.h"

namespace Features::FarmV2 {

// ---- the service

Task<Ref<FarmV2ProgressResponse>> FarmV2Service::GetProgress(CancellationToken token) {
  auto package = co_await _network->GetProgress(token);
  // Comes before the answer is stored, so a run cancelled by a user change can't write what it
  // fetched.
  token.ThrowIfCancelled();
  LogNetworkPackage(*_logger, package);
  if (package.IsSuccess()) {
    _progress->Update(package.Response);
    co_return package.Response;
  }
  // A failure that did bring a response gives null even when progress is stored, and
  // UpdateFarmStatus turns null into Disable.
  if (!package.IsNoResponseException()) co_return nullptr;
  _logger->Information("Farm V2 progress read from cache.");
  co_return _progress->Get();
}

Call<FarmV2ClaimRewardsRequest> FarmV2Service::ClaimRewards(std::int32_t bonusId, CancellationToken token) {
  auto package = co_await _network->ClaimRewards(bonusId, std::move(token));
  LogNetworkPackage(*_logger, package);
  co_return package;
}

// ---- assets

Task<> FarmV2AssetsPreloader::Preload(CancellationToken token) {
  namespace Names = FarmV2AddressablesNames;
  bool isMissing = co_await IsMissing(Names::FarmV2PermanentBadgeKey, token);
  if (!isMissing) isMissing = co_await IsMissing(Names::FarmV2PrefabKey, token);
  _isPreloaded = !isMissing;
}

Task<bool> FarmV2AssetsPreloader::IsMissing(std::string key, CancellationToken token) {
  try {
    co_await _downloads->PreloadAsset(key, token);
    // A download that ends without throwing isn't proof enough: the key counts as there once
    // nothing is left to fetch.
    co_return co_await _downloads->NeedToPreloadAsset(key, token);
  } catch (const std::exception&) {
    co_return true;
  }
}

// ---- the feature

std::string FarmV2Feature::GetName() const { return std::string(Common::FeaturesID::MyFarmV2); }

bool FarmV2Feature::IsOffered() const {
  return IsFeatureFlagEnabled() && !SegmentationProvider->IsActiveFeature(Common::FeaturesID::MyFarm);
}

bool FarmV2Feature::IsFeatureAvailable() const {
  return IsOffered() && _use.Assets->IsPreloaded() && _status == FarmV2Status::Active;
}

Task<> FarmV2Feature::OnInitialize(CancellationToken token) {
  _users = _use.Session->UserChanged.Subscribe(this, [this](const std::string&) {
    _logger->Information("FarmV2Feature.OnUserChanged");
    Restart();
  });
  return UpdateFarmStatus(std::move(token));
}

void FarmV2Feature::OnDispose() {
  // Unsubscribing first keeps a user change from starting a run after the last one was cancelled.
  _users.Dispose();
  DropUpdate();
}

void FarmV2Feature::TriggerUpdateFarmStatusByUserAction() {
  _logger->Information("FarmV2Feature.TriggerUpdateFarmStatusByUserAction");
  if (!_update) Restart();
}

void FarmV2Feature::OnFeatureFlagChanging() {
  _logger->Information(fmt::format("Feature flag changing. Enabled: {}", IsFeatureFlagEnabled()));
  Restart();
}

void FarmV2Feature::Restart() {
  DropUpdate();
  RunUpdate(_update.emplace().Token()).Forget();
}

void FarmV2Feature::DropUpdate() {
  // Empties _update before cancelling, so code that runs during Cancel finds no held run.
  if (auto update = std::exchange(_update, std::nullopt)) {
    update->Cancel();
    _logger->Information("UpdateFarmV2Status is cancelled");
  }
}

// A failed update must not keep the player's retry away.
Task<> FarmV2Feature::RunUpdate(CancellationToken token) {
  try {
    co_await UpdateFarmStatus(token);
  } catch (...) {
    // A cancelled token means that _update is empty or belongs to a newer run. If run A was
    // replaced by B, dropping here would cancel B.
    if (!token.IsCancelled()) DropUpdate();
    throw;
  }
  if (!token.IsCancelled()) DropUpdate();
}

Task<> FarmV2Feature::UpdateFarmStatus(CancellationToken token) {
  _logger->Information("FarmV2 UpdateFarmStatus Started");
  if (!IsOffered()) co_return TrySetStatus(FarmV2Status::Disable);
  auto progress = co_await _use.Service->GetProgress(token);
  token.ThrowIfCancelled();
  if (!progress) co_return TrySetStatus(FarmV2Status::Disable);
  TrySetStatus(FarmV2Status::FarmAssetsLoadingInProgress);
  co_await _use.Assets->Preload(token);
  token.ThrowIfCancelled();  // what a cancelled download says counts no more
  TrySetStatus(_use.Assets->IsPreloaded() ? FarmV2Status::Active : FarmV2Status::FarmAssetsLoadingFailed);
  _logger->Information("FarmV2 UpdateFarmState Ended");
}

void FarmV2Feature::TrySetStatus(FarmV2Status status) {
  // The status is stored before the event, so a listener that reads Status() sees the new one. An
  // update that starts and ends at Active raises two events, as it passes through
  // FarmAssetsLoadingInProgress.
  if (std::exchange(_status, status) == status) return;
  StateChanged();
  _logger->Information("FarmV2 New Status: " + ToText(status));
}

}  // namespace Features::FarmV2

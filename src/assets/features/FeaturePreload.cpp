#include "assets/features/FeaturePreload.h"

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "engine/localization/StringTables.h"

namespace Common::AssetService {

// ---- when to try again

DefaultFeatureRetryStrategy::DefaultFeatureRetryStrategy(Ref<IUserOnlineStatusProvider> online,
                                                         Ref<IUserSessionNotifier> sessions)
    : _sessions(*sessions, [this] {
        _hasSession = true;
        SetRetryNeeded(RetryReason::UserSessionUpdated);
      }) {
  _subscriptions.push_back(
      Engine::StringTables::Current().LocaleChanged.Subscribe([this] { SetRetryNeeded(RetryReason::LocaleChanged); }));
  _subscriptions.push_back(online->StatusChanged.Subscribe([this](bool isOnline) { OnOnlineStatusChanged(isOnline); }));
}

void DefaultFeatureRetryStrategy::SetRetryNeeded(RetryReason reason) {
  _retryReason = reason;
  GetLogger<DefaultFeatureRetryStrategy>()->Information("RETRY REASON: " + ToText(reason));
}

void DefaultFeatureRetryStrategy::OnOnlineStatusChanged(bool isOnline) {
  bool isBack = !std::exchange(_isLastStatusOnline, isOnline) && isOnline;
  bool canBeObsolete = !_isPreloadWasSuccess || FrameLoop::Main().Now() - _lastTryTime > kAssetsObsoleteTimeOutSec;
  if (isBack && _hasSession && canBeObsolete) SetRetryNeeded(RetryReason::OnlineStatusChanged);
}

Task<RetryReason> DefaultFeatureRetryStrategy::WaitForRetryNeeded(FeatureLoadStatus lastResult,
                                                                  CancellationToken token) {
  _lastTryTime = FrameLoop::Main().Now();
  _isPreloadWasSuccess = lastResult == FeatureLoadStatus::Completed;
  if (_isPreloadWasSuccess) _retryReason = RetryReason::None;
  try {
    for (co_await Delay(1, token); _retryReason == RetryReason::None; co_await Delay(1, token)) {
      bool isCooledDown = FrameLoop::Main().Now() - _lastTryTime > kFailedRetryCooldownSec;
      if (lastResult == FeatureLoadStatus::Failed && isCooledDown) SetRetryNeeded(RetryReason::LastTryFailed);
    }
  } catch (const OperationCanceled&) {
    co_return RetryReason::None;
  }
  co_return std::exchange(_retryReason, RetryReason::None);
}

// ---- one feature

Task<> FeaturePreloadController::OnInitialize(Ref<FeatureSetup> setup, CancellationToken) {
  _featureSetup = std::move(setup);
  Listen(_notifier->FeaturePreloadNeeded,
         [this](const FeatureAssetsContentInfo* type) { _isPreloadRequested |= type == _featureSetup->FeatureType; });
  return {};
}

Task<> FeaturePreloadController::Running(CancellationToken token) {
  while (!token.IsCancelled()) {
    auto result = co_await TryToPreloadFeatureAssets(token);
    co_await WaitForRetryOrPreloadRequest(result, token);
  }
}

Task<FeatureLoadStatus> FeaturePreloadController::TryToPreloadFeatureAssets(CancellationToken token) {
  _isPreloadRequested = false;
  auto* type = _featureSetup->FeatureType;
  _notifier->SetFeaturePreloading(type, true);
  Ref<void> marked(this, [notifier = _notifier, type](void*) { notifier->SetFeaturePreloading(type, false); });

  auto resolved = co_await ResolveFeatureAssetNames(token);
  _analytics->SendAssetPackageDownloadStartedEvent(type->Name, resolved.AssetNames);
  auto result = resolved.IsNeedResolveRetry ? FeatureLoadStatus::Failed : FeatureLoadStatus::KeyNotFound;
  if (resolved.IsSuccess()) {
    std::vector<Task<FeatureLoadStatus>> downloads;
    for (auto& name : resolved.AssetNames) downloads.push_back(DownloadBundles(name, token));
    auto statuses = co_await WhenAll(std::move(downloads));
    token.ThrowIfCancelled();
    std::erase(statuses, FeatureLoadStatus::Completed);
    result = statuses.empty() ? FeatureLoadStatus::Completed : statuses.front();
    if (result == FeatureLoadStatus::Completed) {
      _analytics->SendAssetPackageWasDownloadedEvent(type->Name);
    } else if (result != FeatureLoadStatus::KeyNotFound) {
      _analytics->SendAssetPackageUnsuccessfulPreloadEvent(type->Name);
    }
  } else if (resolved.IsNeedResolveRetry) {
    _analytics->SendAssetPackageWasFailedEvent(type->Name);
  }
  if (result == FeatureLoadStatus::Completed || result == FeatureLoadStatus::KeyNotFound) _isPreloadRequested = false;
  co_return result;
}

Task<FeatureAssetNameResolveResult> FeaturePreloadController::ResolveFeatureAssetNames(CancellationToken token) {
  if (auto resolver = _featureSetup->AssetNameResolver()) co_return co_await resolver->ResolveFeatureAssetName(token);
  if (!_featureSetup->AssetName.empty()) {
    co_return FeatureAssetNameResolveResult::FromSuccess({_featureSetup->AssetName});
  }
  Logger().Error("Feature setup error: resolver and asset name not set, check installer");
  co_return FeatureAssetNameResolveResult::FromError(false);
}

Task<FeatureLoadStatus> FeaturePreloadController::DownloadBundles(std::string assetName, CancellationToken token) {
  auto status = co_await _downloader->DownloadAssetBundles(_featureSetup->FeatureType, assetName, token);
  Logger().Information("Preload of assets for " + assetName + " completed with " + ToText(status) + " result");
  co_return status;
}

Task<> FeaturePreloadController::WaitForRetryOrPreloadRequest(FeatureLoadStatus result, CancellationToken token) {
  auto waiting = CancellationSource::Linked({token});
  auto requested = [](Ref<FeaturePreloadController> self, CancellationToken until) -> Task<RetryReason> {
    co_await WaitUntil([&] { return self->_isPreloadRequested; }, until);
    co_return RetryReason::None;
  };
  auto first = co_await WhenAny(TaskList(_featureSetup->RetryStrategy()->WaitForRetryNeeded(result, waiting.Token()),
                                         requested(Self(this), waiting.Token())));
  waiting.Cancel();
  co_await NextFrame(token);
  auto why = first.Index == 0 ? "started. Reason: " + ToText(first.Result) : "requested.";
  Logger().Information("Feature " + _featureSetup->FeatureType->Name + " preload retry " + why);
}

// ---- all features

Task<> FeaturesPreloadStartController::Running(CancellationToken token) {
  co_await _use.Cache->CleanupCache(token);
  co_await WaitUntil([this] { return _use.Login->IsLoggedIn(); }, token);
  std::vector<Task<>> preloads;
  for (auto& setup : _use.Setups) {
    if (!setup->IsNeedPreload) continue;
    preloads.push_back(
        Children().RunToDispose(_use.Preload, setup, {"FeaturePreload:" + setup->FeatureType->Name, token}));
  }
  co_await WhenAll(std::move(preloads));
}

}  // namespace Common::AssetService

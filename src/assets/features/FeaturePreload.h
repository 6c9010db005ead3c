#pragma once

#include "assets/features/FeatureAssetsFacade.h"
#include "common/session/SessionFollower.h"
#include "framework/controllers/Controller.h"

namespace Common::AssetService {

/// Tries a failed preload again after a while, and any preload for a new session, a new language, or when the device
/// comes online with content that may be out of date.
class DefaultFeatureRetryStrategy : public Object, public IFeaturePreloadRetryStrategy {
 public:
  static constexpr double kAssetsObsoleteTimeOutSec = 1800, kFailedRetryCooldownSec = 180;

  DefaultFeatureRetryStrategy(Ref<IUserOnlineStatusProvider> online, Ref<IUserSessionNotifier> sessions);
  Task<RetryReason> WaitForRetryNeeded(FeatureLoadStatus lastResult, CancellationToken token) override;

 private:
  void SetRetryNeeded(RetryReason reason);
  void OnOnlineStatusChanged(bool isOnline);

  bool _isLastStatusOnline = false, _isPreloadWasSuccess = false, _hasSession = false;
  double _lastTryTime = 0;  // game time
  RetryReason _retryReason = RetryReason::None;
  SessionFollower _sessions;
  std::vector<Subscription> _subscriptions;
};

/// Keeps the content of one feature on the device: it tries, waits for a reason, and tries again.
class FeaturePreloadController : public Controller<Ref<FeatureSetup>> {
 public:
  FeaturePreloadController(Ref<FeatureAssetsFacade> downloader, Ref<PreloadAssetsNotifier> notifier,
                           Ref<IAssetServiceAnalytics> analytics)
      : _downloader(std::move(downloader)), _notifier(std::move(notifier)), _analytics(std::move(analytics)) {}

 protected:
  Task<> OnInitialize(Ref<FeatureSetup> setup, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;

 private:
  Task<FeatureLoadStatus> TryToPreloadFeatureAssets(CancellationToken token);
  Task<FeatureAssetNameResolveResult> ResolveFeatureAssetNames(CancellationToken token);
  Task<FeatureLoadStatus> DownloadBundles(std::string assetName, CancellationToken token);
  Task<> WaitForRetryOrPreloadRequest(FeatureLoadStatus result, CancellationToken token);

  Ref<FeatureAssetsFacade> _downloader;
  Ref<PreloadAssetsNotifier> _notifier;
  Ref<IAssetServiceAnalytics> _analytics;
  Ref<FeatureSetup> _featureSetup;
  bool _isPreloadRequested = false;
};

/// Cleans the cache, waits for the login, and then preloads every feature that asks for it, for the whole session.
class FeaturesPreloadStartController : public Controller<> {
 public:
  struct Needs {
    Factory<FeaturePreloadController> Preload;
    Ref<FeatureAssetsFacade> Cache;
    Ref<ILoginState> Login;
    Many<FeatureSetup> Setups;
  };
  explicit FeaturesPreloadStartController(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

 private:
  Needs _use;
};

}  // namespace Common::AssetService

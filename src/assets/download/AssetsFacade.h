#pragma once
#include "assets/download/ShadowPreloadAssetsController.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/startup/Initialize.h"

namespace Common {

/// Whether the assets of a feature are on the device. A feature's own class names their key and says when they shall be
/// downloaded ahead; that happens as the device comes online.
class AssetsFacade : public Object, public IBootstrapInitialize, public IDisposable {
 public:
  AssetsFacade(Ref<IShadowPreloadAssetsController> shadowPreloadAssetsController,
               Ref<IUserOnlineStatusProvider> userOnlineStatusProvider)
      : _shadowPreloadAssetsController(std::move(shadowPreloadAssetsController)),
        _userOnlineStatusProvider(std::move(userOnlineStatusProvider)) {}
  ~AssetsFacade() override { _assetsReady.TrySetCanceled(); }  // ends the waits that are left

  Task<> Initialize() override;
  /// What the last check has found.
  bool AreAssetsReady() const { return _areAssetsReady; }
  /// Ends at once when they ever were.
  Task<> WaitUntilAssetsReady(CancellationToken token);
  bool IsAssetsPreloadInProgress() const;
  /// Whether they are ready afterwards. Offline, or while a preload runs, it answers at once.
  Task<bool> TryPreloadAssets(CancellationToken token);
  void RequestStartPreloadAssets() { TryPreloadAssets({}).Forget(); }
  void TryRequestStartPreloadAssets() {
    if (!AreAssetsReady()) RequestStartPreloadAssets();
  }
  void Dispose() override;

 protected:
  virtual bool ShouldPreloadAssets() const = 0;
  /// None: there is nothing to load now.
  virtual std::optional<std::string> FeatureAssetKey() const = 0;
  virtual int MaxRetriesCount() const { return 2; }

 private:
  Task<> CheckAssets(CancellationToken token);
  void OnUserOnlineStatusChanged(bool isOnline);
  Ref<ILogger> Logger() const;

  Ref<IShadowPreloadAssetsController> _shadowPreloadAssetsController;
  Ref<IUserOnlineStatusProvider> _userOnlineStatusProvider;
  CompletionSource<> _assetsReady;
  CancellationSource _preload;
  Subscription _listening;
  bool _areAssetsReady = false;
};

}  // namespace Common

/*
 * Keeps track of whether one feature's assets are present and fetches them through the preload
 * controller. CheckAssets alone writes the ready flag and releases the waits, so each preload
 * attempt ends with a check instead of relying on the download's own result. Initialize checks
 * once and then listens for the online status, which starts or cancels preloads.
 */
#include "assets/download/AssetsFacade.h"

#include "base/Log.h"
#include "base/Timeout.h"

namespace Common {

Ref<ILogger> AssetsFacade::Logger() const { return GetLogger(DottedName(TypeNameOf(typeid(*this)))); }

Task<> AssetsFacade::Initialize() {
  co_await CheckAssets({});
  _listening = _userOnlineStatusProvider->StatusChanged.Subscribe(this, &AssetsFacade::OnUserOnlineStatusChanged);
}

void AssetsFacade::Dispose() {
  _preload.Cancel();
  _listening.Dispose();
}

void AssetsFacade::OnUserOnlineStatusChanged(bool isOnline) {
  if (!isOnline) {
    _preload.Cancel();
  } else if (ShouldPreloadAssets()) {
    RequestStartPreloadAssets();
  }
}

Task<> AssetsFacade::WaitUntilAssetsReady(CancellationToken token) {
  co_await WithToken(_assetsReady, std::move(token));
}

bool AssetsFacade::IsAssetsPreloadInProgress() const {
  auto key = FeatureAssetKey();
  return key && _shadowPreloadAssetsController->IsPreloadInProcess(*key);
}

/// A check that fails counts as not ready.
Task<> AssetsFacade::CheckAssets(CancellationToken token) {
  // Cleared before the first wait, so a missing key, a cancellation or an error all leave it
  // false.
  _areAssetsReady = false;
  auto key = FeatureAssetKey();
  if (!key) co_return;
  try {
    bool isReady = !co_await _shadowPreloadAssetsController->NeedToPreloadAsset(*key, std::move(token));
    _areAssetsReady = isReady;
  } catch (const OperationCanceled&) {
    Logger()->Information("Asset preload status check for feature [" + *key + "] was cancelled.");
  } catch (...) {
    Logger()->Error("Can't define whether asset [" + *key + "] was loaded or not.", std::current_exception());
  }
  if (_areAssetsReady) _assetsReady.TrySetResult();
}

Task<bool> AssetsFacade::TryPreloadAssets(CancellationToken token) {
  if (IsAssetsPreloadInProgress() || !_userOnlineStatusProvider->IsOnline()) co_return _areAssetsReady;
  // The test above sees only a running download; an earlier try may still be asking for the size,
  // and this stops it.
  _preload.Cancel();
  _preload = CancellationSource::Linked({token});
  // The loop keeps its own token because a later call replaces _preload while this one is
  // suspended.
  auto own = _preload.Token();
  for (int attempt = 0; attempt < MaxRetriesCount(); ++attempt) {
    // Assets that are already there end the loop without a download.
    co_await CheckAssets(own);
    auto key = FeatureAssetKey();
    if (!_areAssetsReady && key) {
      try {
        co_await _shadowPreloadAssetsController->PreloadAsset(*key, own);
      } catch (const OperationCanceled&) {
        Logger()->Information("Asset [" + *key + "] preload was cancelled.");
      } catch (...) {
        Logger()->Error("Assets [" + *key + "] preload attempt failed.", std::current_exception());
      }
    }
    // PreloadAsset can end normally after a failed download, so only a new check tells whether
    // another attempt is needed.
    co_await CheckAssets(own);
    if (_areAssetsReady) break;
  }
  co_return _areAssetsReady;
}

}  // namespace Common

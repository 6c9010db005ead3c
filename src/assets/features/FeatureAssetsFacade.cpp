/*
 * Decides where a feature's assets come from: the network, the checked copy on the device, or the
 * offline copy. RequestFor reads the feature's setup, and Load picks the downloading or the
 * preloaded path from it. Both paths end in TryLoadFeature, which turns exceptions into a failed
 * result, and may fall back to the offline copy if the setup allows it. Validators and the cache
 * map are updated after successful downloads, and analytics are told of the outcome.
 */
#include "assets/features/FeatureAssetsFacade.h"

#include "base/FrameLoop.h"
#include "base/Timeout.h"

namespace Common::AssetService {

using Assets::AssetStatus;

namespace {

enum class AssetsDownloadStatus { Downloaded, NotDownloaded, Failed, Removed };

// The order is that of GetBundleKeys, which AssetResultsToStatus relies on to match results with
// bundles.
Assets::IAssetProvider::Keys AddressesOf(const FeatureAssetsContentInfo& type, const std::string& featureKey) {
  Assets::IAssetProvider::Keys keys;
  for (auto& bundle : type.GetBundleKeys()) keys.push_back(bundle.AddressIn(featureKey));
  return keys;
}

/// The results stand in the order of the type's bundles.
AssetsDownloadStatus AssetResultsToStatus(const FeatureAssetsContentInfo& type, const Assets::AssetResults& results) {
  auto bundles = type.GetBundleKeys();
  // Starts as Removed so that a missing optional bundle need not change it. A completed and a
  // missing optional bundle give Downloaded; a missing optional bundle alone gives Removed.
  auto summary = AssetsDownloadStatus::Removed;
  for (size_t i = 0; i < results.size(); ++i) {
    if (results[i].Status == AssetStatus::Completed) {
      summary = AssetsDownloadStatus::Downloaded;
    } else if (results[i].Status != AssetStatus::Failed) {
      // The first result that settles the matter ends the loop, so the order of the bundles
      // decides between NotDownloaded, Failed and Removed when several apply.
      return AssetsDownloadStatus::NotDownloaded;
    } else if (!IsNotFound(results[i])) {
      return AssetsDownloadStatus::Failed;
    } else if (!bundles.at(i).IsOptional) {
      return AssetsDownloadStatus::Removed;
    }
  }
  return summary;
}

}  // namespace

FeatureAssetsFacade::FeatureAssetsFacade(Needs needs) : _use(std::move(needs)) {
  for (auto& setup : _use.Setups) {
    // The map is keyed by the address of the content info, which is one per content class. A
    // second setup for the same class stops the construction.
    if (!_featureSetups.emplace(setup->FeatureType, setup).second) {
      throw ArgumentError(setup->FeatureType->Name + " is set up twice.", "featureSetups");
    }
  }
}

void FeatureAssetsFacade::ReportDownloadStarted(FeatureType type, const std::string& featureKey) const {
  std::vector<std::string> names;
  for (auto& bundle : type->GetBundleKeys()) {
    // An entry is the bundle's address and its optional flag, such as "(address, True)".
    names.push_back("(" + bundle.AddressIn(featureKey) + (bundle.IsOptional ? ", True)" : ", False)"));
  }
  _use.Analytics->SendAssetPackageDownloadStartedEvent(featureKey, names);
}

void FeatureAssetsFacade::UpdateFeatureValidation(FeatureType type, const std::string& key,
                                                  ICachedFeatureValidator& validator) const {
  // Called only once a download or a downloading load has completed, so that the validator and the
  // cache map don't learn of a key whose assets failed.
  validator.UpdateKey(key);
  _use.CacheMap->Update(*type, key);
}

// ---- downloading

Task<AssetStatus> FeatureAssetsFacade::Download(FeatureType type, std::string featureKey, CancellationToken token) {
  // Reported before the outcome is known, so a start event may have no matching downloaded event.
  // Exceptions of the provider pass to the caller, unlike in DownloadAssetBundles.
  ReportDownloadStarted(type, featureKey);
  auto results = co_await _use.Provider->Download(AddressesOf(*type, featureKey), token, nullptr);
  auto status = AssetResultsToStatus(*type, results);
  if (status == AssetsDownloadStatus::NotDownloaded) co_return AssetStatus::None;
  if (status != AssetsDownloadStatus::Downloaded) co_return AssetStatus::Failed;
  UpdateFeatureValidation(type, featureKey, *_use.DefaultValidator);
  _use.Analytics->SendAssetPackageWasDownloadedEvent(featureKey);
  co_return AssetStatus::Completed;
}

Task<FeatureLoadStatus> FeatureAssetsFacade::DownloadAssetBundles(FeatureType type, std::string featureKey,
                                                                  CancellationToken token) {
  try {
    auto results = co_await _use.Provider->Download(AddressesOf(*type, featureKey), token, nullptr);
    auto bad = std::ranges::find_if(results, [](auto& result) { return result.Status != AssetStatus::Completed; });
    if (bad == results.end()) {
      UpdateFeatureValidation(type, featureKey, *_use.DefaultValidator);
      co_return FeatureLoadStatus::Completed;
    }
    // The exception is optional in a result, so the text ends after the key when there is none.
    auto what = type->Name + ":" + featureKey + " " + (bad->Exception ? DescribeFailure(bad->Exception) : "");
    if (IsNotFound(*bad)) {
      _use.DefaultValidator->ClearKey(featureKey);
      _logger->Information("Asset not loaded (key not found): " + what);
      co_return FeatureLoadStatus::KeyNotFound;
    }
    _logger->Warning("Asset not loaded: " + what);
    co_return ToFeatureStatus(bad->Status);
  } catch (...) {
    // Cancellation that arrives as an exception ends here too, and is returned as Failed rather
    // than Cancelled.
    _logger->Warning("Asset not loaded: " + DescribeFailure(std::current_exception()));
  }
  co_return FeatureLoadStatus::Failed;
}

// ---- loading

auto FeatureAssetsFacade::RequestFor(FeatureType type, std::string featureKey, CancellationToken token) const
    -> Request {
  // These are the values for a feature without a setup: no offline copy, not preloaded, the
  // default validator. Such a feature is downloaded when it is loaded.
  Request request{type, std::move(featureKey), std::move(token), false, false, _use.DefaultValidator};
  if (auto found = _featureSetups.find(type); found != _featureSetups.end()) {
    auto& setup = *found->second;
    // A setup without a validator of its own keeps the default one.
    if (auto own = setup.CachedFeatureValidator()) request.Validator = own;
    request.CanWorkOffline = setup.IsOfflineEnabled;
    // A feature that also downloads on loading doesn't count as preloaded, so Load sends it down
    // the downloading path.
    request.IsPreloaded = setup.IsNeedPreload && !setup.IsWithDownloadOnLoading;
  }
  return request;
}

auto FeatureAssetsFacade::LoadInTime(FeatureType type, std::string featureKey, CancellationToken token)
    -> Task<Result> {
  constexpr double kPatience = 3;  // seconds; a screen may need other answers, too
  try {
    // The load gets an empty token, and the caller's token goes to the wait: cancelling ends the
    // waiting, but isn't passed on to the load.
    co_return co_await WaitInTime(Load(type, featureKey, {}), token, kPatience);
  } catch (const TimedOut&) {
    _logger->Information("assets for " + featureKey + " take long");
  } catch (const OperationCanceled&) {
    co_return Result{FeatureLoadStatus::Cancelled};
  }
  // Reached only after the time has run out. The player then gets the offline copy if the feature
  // allows one, and otherwise the answer that the load is in progress.
  auto request = RequestFor(type, featureKey, token);
  if (request.CanWorkOffline) co_return co_await LoadFromOfflineMode(request);
  co_return Result{FeatureLoadStatus::InProgress};
}

auto FeatureAssetsFacade::Load(FeatureType type, std::string featureKey, CancellationToken token) -> Task<Result> {
  auto request = RequestFor(type, featureKey, token);
  auto result =
      co_await (request.IsPreloaded ? LoadFeatureWithoutDownloading(request) : LoadFeatureWithDownloading(request));

  if (result.Status == FeatureLoadStatus::Completed) {
    // Offline use is left out because LoadFromOfflineMode has sent its own event.
    if (!result.IsOffline) _use.Analytics->SendAssetPackageWillBeUsedFromCdnEvent(featureKey);
  } else if (result.Status != FeatureLoadStatus::KeyNotFound) {
    // A missing key is an answer, not a failure, and sends nothing. InProgress from a running
    // preload does count as unsuccessful here.
    _use.Analytics->SendAssetPackageUnsuccessfulLoadEvent(featureKey);
  }
  co_return result;
}

auto FeatureAssetsFacade::LoadFeatureWithDownloading(Request request) -> Task<Result> {
  ReportDownloadStarted(request.Type, request.Key);
  auto result = co_await TryLoadFeature(request, false);
  if (result.Status == FeatureLoadStatus::Completed) {
    UpdateFeatureValidation(request.Type, request.Key, *request.Validator);
    _use.Analytics->SendAssetPackageWasDownloadedEvent(request.Key);
  } else if (result.Status != FeatureLoadStatus::KeyNotFound && request.CanWorkOffline) {
    co_return co_await LoadFromOfflineMode(request);
  }
  co_return result;
}

auto FeatureAssetsFacade::LoadFeatureWithoutDownloading(Request request) -> Task<Result> {
  // Being offline and a check that throws both leave this value, and so share the branch for
  // failed checks at the end.
  auto status = AssetsDownloadStatus::Failed;  // without a network the copy can't be checked
  if (_use.Online->IsOnline()) {
    // Asked before the files are checked, because a running preload may have stored only some of
    // the bundles.
    if (_use.Preloads->IsPreloadInProgress(request.Type)) {
      _logger->Information("assets for " + request.Key + " preload still in progress");
      co_return Result{FeatureLoadStatus::InProgress};
    }
    try {
      auto results = co_await _use.Provider->CheckDownloaded(AddressesOf(*request.Type, request.Key), request.Token);
      status = AssetResultsToStatus(*request.Type, results);
    } catch (...) {
      _logger->Information("assets for " + request.Key + " not checked: " + MessageOf(std::current_exception()));
    }
  }

  if (status == AssetsDownloadStatus::Downloaded) {
    // All required bundles are on the device, so they are loaded from there without a download.
    co_return co_await LoadFromCache(request.Type, request.Key, request.Token);
  }
  if (status == AssetsDownloadStatus::Removed) {
    _logger->Information("assets for " + request.Key + " not found");
    // The key is cleared so that the validator stops recording assets that the service no longer
    // has.
    request.Validator->ClearKey(request.Key);
    co_return Result{FeatureLoadStatus::KeyNotFound};
  }
  // What remains is NotDownloaded or Failed. A preload is requested first, even if the offline
  // copy then serves this load.
  _use.Preloads->FeaturePreloadNeeded(request.Type);
  if (request.CanWorkOffline) co_return co_await LoadFromOfflineMode(request);
  _logger->Information("assets not loaded and offline mode not setup for " + request.Key);
  co_return Result{FeatureLoadStatus::Failed};
}

auto FeatureAssetsFacade::LoadFromCache(FeatureType type, std::string featureKey, CancellationToken token)
    -> Task<Result> {
  // Type, key and token suffice, as TryLoadFeature reads nothing else; the validator stays null.
  auto result = co_await TryLoadFeature({type, featureKey, token}, true);
  // The loader marks each cached load as offline. The mark is taken back so that Load reports this
  // one as use of CDN assets, not of offline mode.
  result.IsOffline = false;
  if (result.Status == FeatureLoadStatus::Completed) {
    _logger->Information("assets load success : " + featureKey);
  } else if (result.Status == FeatureLoadStatus::KeyNotFound) {  // a message looks here before it downloads
    _logger->Information("assets for " + featureKey + " are not on the device");
    _use.Preloads->FeaturePreloadNeeded(type);
  } else if (!token.IsCancelled() && !FrameLoop::IsClosing()) {
    _logger->Error("assets for " + featureKey + " are downloaded but failed to load. Error: " + ToText(result.Status),
                   result.Exception);
    _use.Preloads->FeaturePreloadNeeded(type);
  }
  co_return result;
}

auto FeatureAssetsFacade::LoadFromOfflineMode(Request request) -> Task<Result> {
  // The validator is asked before the files are touched; a copy it rejects is not opened.
  if (!request.Validator->IsValid(request.Key)) {
    _logger->Information("assets for " + request.Key + " not loaded and offline copy not valid");
    co_return Result{.Status = FeatureLoadStatus::Failed, .IsOffline = true};
  }
  auto result = co_await TryLoadFeature(request, true);
  bool isLoaded = result.Status == FeatureLoadStatus::Completed;
  _logger->Information("assets for " + request.Key +
                       (isLoaded ? " used from offline mode" : " not loaded and not exists in offline mode"));
  if (isLoaded) _use.Analytics->SendAssetPackageWillBeUsedFromOfflineModeEvent(request.Key);
  co_return result;
}

// Callers need only look at the status: whatever the loader throws, a damaged bundle or a
// cancellation, comes back as Failed with the exception kept.
auto FeatureAssetsFacade::TryLoadFeature(Request request, bool useCached) -> Task<Result> {
  try {
    co_return co_await _loader->Load(request.Type, request.Key, useCached, request.Token);
  } catch (...) {
    co_return Result{FeatureLoadStatus::Failed, nullptr, std::current_exception(), useCached};
  }
}

}  // namespace Common::AssetService

/*
 * Turns the steps of a package's download into analytics events. A start remembers its time under
 * the package's name; the outcome that follows takes that time out and reports the difference. The
 * events on offline or CDN use and on views stand apart from this timing.
 */
#include "assets/features/AssetServiceAnalytics.h"

#include <cmath>

#include "base/FrameLoop.h"
#include "base/Log.h"

namespace Common::AssetService {

EventStream::Event AssetServiceAnalytics::OfPackage(const std::string& name, const std::string& package) const {
  return _events->Create(name).With("asset_package_name", package);
}

EventStream::Event AssetServiceAnalytics::OfView(const std::string& name, const std::string& view,
                                                 const std::string& assetKey) const {
  auto event = _events->Create(name).With("dynamic_view", view);
  // An empty key leaves the field out instead of sending it blank.
  if (!assetKey.empty()) event.With("dynamic_asset_key", assetKey);
  return event;
}

void AssetServiceAnalytics::SendAssetPackageDownloadStartedEvent(const std::string& package,
                                                                 const std::vector<std::string>& assets) {
  auto event = OfPackage("asset_pkg_download_start", package);
  if (!assets.empty()) event.With("asset_name", assets.back());  // the event has room for one
  _stream->SendAuthorized(std::move(event));
  // emplace keeps an existing entry, so a second start without an outcome between is measured from
  // the first one.
  _startDownloadAssetTime.emplace(package, FrameLoop::Main().Now(Clock::Unscaled));
}

// Shared by the four outcomes, which differ only in the event's name.
void AssetServiceAnalytics::SendOutcome(const std::string& name, const std::string& package) {
  // Stays -1 when no start is known; the event is sent all the same, so evaluations have to tell
  // -1 from a real duration.
  std::int64_t milliseconds = -1;
  // Taking the entry out lets a package be timed afresh, and a second outcome for the same start
  // reports -1. A start at 12.0 s and an end at 13.25 s give 1250 ms.
  if (auto start = _startDownloadAssetTime.extract(package)) {
    milliseconds = std::llround((FrameLoop::Main().Now(Clock::Unscaled) - start.mapped()) * 1000);
  } else {
    GetLogger<AssetServiceAnalytics>()->Warning("It looks like asset " + package + " didn't start to download");
  }
  _stream->SendAuthorized(OfPackage(name, package).With("package_duration_ms", milliseconds));
}

void AssetServiceAnalytics::SendAssetPackageWasDownloadedEvent(const std::string& package) {
  SendOutcome("asset_pkg_downloaded", package);
}

void AssetServiceAnalytics::SendAssetPackageUnsuccessfulPreloadEvent(const std::string& package) {
  SendOutcome("asset_pkg_not_preloaded", package);
}

void AssetServiceAnalytics::SendAssetPackageUnsuccessfulLoadEvent(const std::string& package) {
  SendOutcome("asset_pkg_not_loaded", package);
}

void AssetServiceAnalytics::SendAssetPackageWasFailedEvent(const std::string& package) {
  SendOutcome("asset_pkg_was_failed", package);
}

void AssetServiceAnalytics::SendAssetPackageWillBeUsedFromOfflineModeEvent(const std::string& package) {
  // Leaves the remembered start alone, so it may come before or after an outcome.
  _stream->SendAuthorized(OfPackage("asset_pkg_used_offline", package));
}

void AssetServiceAnalytics::SendAssetPackageWillBeUsedFromCdnEvent(const std::string& package) {
  _stream->SendAuthorized(OfPackage("asset_pkg_used_from_cdn", package));
}

void AssetServiceAnalytics::SendAssetPackageViewApplyErrorEvent(const std::string& view, const std::string& assetKey) {
  _stream->SendAuthorized(OfView("asset_pkg_view_apply_failed", view, assetKey));
}

void AssetServiceAnalytics::SendAssetPackageViewApplyWarningEvent(const std::string& view, const std::string& assetKey,
                                                                  const std::string& warnings) {
  auto event = OfView("asset_pkg_view_apply_warning", view, assetKey);
  if (!warnings.empty()) event.With("view_apply_warnings", warnings);
  // Goes out through SendAsync, unlike the other events here, which use SendAuthorized.
  _stream->SendAsync(std::move(event));
}

}  // namespace Common::AssetService

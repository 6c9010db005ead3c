/*
 * Turns the catalogue's bundle events into log lines and analytics events. The constructor
 * subscribes one handler to each event. The handlers for a start note the address and time under
 * the bundle's id, and the later ones read them back to work out durations. So the start of a
 * download or load has to be heard before its end for the numbers to mean something.
 */
#include "assets/telemetry/BundleTelemetry.h"

#include "base/Container.h"
#include "base/Log.h"
#include "base/WallClock.h"

namespace Common {

BundleTelemetry::BundleTelemetry(Ref<Engine::Catalogue> content, Ref<IAnalyticsStream> analyticsEventStream,
                                 Ref<CommonEventFactory> eventFactory)
    : _analyticsEventStream(std::move(analyticsEventStream)),
      _eventFactory(std::move(eventFactory)),
      _logger(GetLogger<BundleTelemetry>()) {
  // Subscribes a member function to an event and keeps the subscription. The arguments are passed
  // on as they come, so handlers with one and with two parameters both fit. The members used by
  // the handlers are already set when this runs.
  auto listen = [this](auto& event, auto operation) {
    _listening.push_back(event.Subscribe([this, operation](const auto&... news) { (this->*operation)(news...); }));
  };
  listen(content->DownloadStarted, &BundleTelemetry::OnDownloadStarted);
  listen(content->DownloadFinished, &BundleTelemetry::OnDownloadFinished);
  listen(content->DownloadFailed, &BundleTelemetry::OnDownloadFailed);
  listen(content->BundleStartedLoading, &BundleTelemetry::OnLoadStarted);
  listen(content->BundleLoaded, &BundleTelemetry::OnLoaded);
  listen(content->BundleUnloaded, &BundleTelemetry::OnUnloaded);
}

// Keeps what follows the last slash: "a/food.bundle" gives "food.bundle". Without a slash, npos +
// 1 wraps round to 0 and the whole id stays.
static std::string BundleIdOf(const std::string& id) { return id.substr(id.rfind('/') + 1); }

// Counts in fractions: one and a half seconds give 1500.0, and parts of a millisecond are kept.
static double MillisecondsSince(std::chrono::system_clock::time_point start) {
  return std::chrono::duration<double, std::milli>(WallClock().UtcNow() - start).count();
}

// What the bundle events have in common; handlers add their own fields to the result. The address
// comes from _infos, so it is empty if no start was noted for the id.
EventStream::Event BundleTelemetry::Create(const char* name, const std::string& id) {
  return _eventFactory->Create(name).With("bundle_name", BundleIdOf(id)).With("bundle_url", _infos[id].BundleUrl);
}

void BundleTelemetry::OnDownloadStarted(const std::string& id, const std::string& url) {
  // Stored before Create is called below, which reads it for the event.
  _infos[id].BundleUrl = url;
  _infos[id].DownloadStarted = WallClock().UtcNow();
  _logger->Debug("StartDownloadBundleFromCDN " + BundleIdOf(id) + " from " + url);
  _analyticsEventStream->SendAsync(Create("bundle_download_started", id));
}

void BundleTelemetry::OnDownloadFinished(const std::string& id) {
  double duration = MillisecondsSince(_infos[id].DownloadStarted);
  _logger->Debug("FinishDownloadBundleFromCDN " + BundleIdOf(id) + ", for " + ToJson(duration));
  _analyticsEventStream->SendAsync(Create("bundle_download_finish", id).With("duration_ms", duration));
}

void BundleTelemetry::OnDownloadFailed(const std::string& id, const std::string& description) {
  _logger->Debug("DownloadBundleFromCDNError " + BundleIdOf(id) + ", by url " + _infos[id].BundleUrl +
                 " with error: " + description);
  _analyticsEventStream->SendAsync(Create("bundle_download_failed", id).With("error_description", description));
}

// Replaces the address noted by a download, so later events for this bundle name the place it was
// loaded from. This step is only logged, not sent.
void BundleTelemetry::OnLoadStarted(const std::string& id, const std::string& url) {
  _infos[id].BundleUrl = url;
  _infos[id].LoadStarted = WallClock().UtcNow();
  _logger->Debug("AssetBundleStartedLoading " + BundleIdOf(id) + ", from " + url);
}

void BundleTelemetry::OnLoaded(const std::string& id) {
  // Also the start of the lifetime that OnUnloaded reports.
  _infos[id].Loaded = WallClock().UtcNow();
  double duration = MillisecondsSince(_infos[id].LoadStarted);
  _logger->Debug("AssetBundleLoaded " + BundleIdOf(id) + ", for " + ToJson(duration) + " ms");
  _analyticsEventStream->SendAsync(Create("bundle_loaded", id).With("duration_ms", duration));
}

// The entry stays in _infos; loading the bundle again overwrites its times.
void BundleTelemetry::OnUnloaded(const std::string& id) {
  double lifetime = MillisecondsSince(_infos[id].Loaded);
  _logger->Debug("AssetBundleUnloaded " + BundleIdOf(id) + ", with lifetime " + ToJson(lifetime) + " ms");
  _analyticsEventStream->SendAsync(Create("bundle_unloaded", id).With("lifetime_ms", lifetime));
}

// Nothing can be called on the object from outside, it just listens. Eager makes it without
// waiting for somebody to ask.
void InstallBundleTelemetry(Container& container) { container.Bind<BundleTelemetry>().Eager(); }

}  // namespace Common

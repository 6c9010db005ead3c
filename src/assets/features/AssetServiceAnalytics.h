/*
 * Declares the reporting of package downloads as an interface and its implementation on the
 * analytics stream. Start and outcome are separate calls that are matched by the package's name
 * alone, so both have to pass the same string. The implementation keeps the start times between
 * them; everything else is built and sent within one call.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"

namespace Common::AssetService {

/// Reports the life of a downloadable package, and skins that didn't fit their view.
struct IAssetServiceAnalytics {
  virtual ~IAssetServiceAnalytics() = default;
  // The list may be empty, and then the event names no asset; otherwise the last element is the
  // one reported.
  virtual void SendAssetPackageDownloadStartedEvent(const std::string& package,
                                                    const std::vector<std::string>& assets) = 0;
  // The next four end the download that was started, and tell how long it took.
  virtual void SendAssetPackageWasDownloadedEvent(const std::string& package) = 0;
  virtual void SendAssetPackageUnsuccessfulPreloadEvent(const std::string& package) = 0;
  virtual void SendAssetPackageUnsuccessfulLoadEvent(const std::string& package) = 0;
  virtual void SendAssetPackageWasFailedEvent(const std::string& package) = 0;

  // This and the next call neither begin nor end a timed download.
  virtual void SendAssetPackageWillBeUsedFromOfflineModeEvent(const std::string& package) = 0;
  virtual void SendAssetPackageWillBeUsedFromCdnEvent(const std::string& package) = 0;
  // The asset key may be empty, which leaves it out of the event.
  virtual void SendAssetPackageViewApplyErrorEvent(const std::string& view, const std::string& assetKey) = 0;
  // Empty warnings are left out in the same way as an empty key.
  virtual void SendAssetPackageViewApplyWarningEvent(const std::string& view, const std::string& assetKey,
                                                     const std::string& warnings) = 0;
};

// The start times have no lock, so calls on one instance must not overlap on different threads.
class AssetServiceAnalytics : public Object, public IAssetServiceAnalytics {
 public:
  // Both references are used without a null check and have to be set.
  AssetServiceAnalytics(Ref<IAnalyticsStream> stream, Ref<CommonEventFactory> events)
      : _stream(std::move(stream)), _events(std::move(events)) {}

  void SendAssetPackageDownloadStartedEvent(const std::string& package,
                                            const std::vector<std::string>& assets) override;
  void SendAssetPackageWasDownloadedEvent(const std::string& package) override;
  void SendAssetPackageUnsuccessfulPreloadEvent(const std::string& package) override;
  void SendAssetPackageUnsuccessfulLoadEvent(const std::string& package) override;
  void SendAssetPackageWasFailedEvent(const std::string& package) override;
  void SendAssetPackageWillBeUsedFromOfflineModeEvent(const std::string& package) override;
  void SendAssetPackageWillBeUsedFromCdnEvent(const std::string& package) override;
  void SendAssetPackageViewApplyErrorEvent(const std::string& view, const std::string& assetKey) override;
  void SendAssetPackageViewApplyWarningEvent(const std::string& view, const std::string& assetKey,
                                             const std::string& warnings) override;

 private:
  // This and OfView only build the event, so the caller can add fields before sending it.
  EventStream::Event OfPackage(const std::string& name, const std::string& package) const;
  EventStream::Event OfView(const std::string& name, const std::string& view, const std::string& assetKey) const;
  // Not const, as it uses up the remembered start.
  void SendOutcome(const std::string& name, const std::string& package);

  Ref<IAnalyticsStream> _stream;
  Ref<CommonEventFactory> _events;
  // An entry lives from the start to the first outcome; a package without an outcome keeps its
  // entry as long as this object lives.
  std::map<std::string, double> _startDownloadAssetTime;  // seconds in the foreground
};

}  // namespace Common::AssetService

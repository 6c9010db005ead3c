/*
 * Declares a listener that pairs the start and end events of bundles by id and reports the time
 * between them.
 */
#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "engine/content/Catalogue.h"

class Container;
class ILogger;

namespace Common {

/// Reports how long bundles take to come and to load, and how long they stay.
class BundleTelemetry : public Object {
 public:
  // The catalogue is used only to subscribe and isn't stored.
  BundleTelemetry(Ref<Engine::Catalogue> content, Ref<IAnalyticsStream> analyticsEventStream,
                  Ref<CommonEventFactory> eventFactory);

 private:
  using Moment = std::chrono::system_clock::time_point;
  // The last known address and times of one bundle. A time stays at the clock's epoch until its
  // event comes.
  struct AddressableLoadInfo {
    std::string BundleUrl;
    Moment DownloadStarted, LoadStarted, Loaded;
  };
  void OnDownloadStarted(const std::string& id, const std::string& url);
  void OnDownloadFinished(const std::string& id);
  void OnDownloadFailed(const std::string& id, const std::string& description);
  void OnLoadStarted(const std::string& id, const std::string& url);
  void OnLoaded(const std::string& id);
  void OnUnloaded(const std::string& id);
  EventStream::Event Create(const char* name, const std::string& id);

  Ref<IAnalyticsStream> _analyticsEventStream;
  Ref<CommonEventFactory> _eventFactory;
  Ref<ILogger> _logger;
  std::map<std::string, AddressableLoadInfo> _infos;  // by place
  // Declared last and so destroyed first, while the members that the handlers use are still there.
  std::vector<Subscription> _listening;
};

void InstallBundleTelemetry(Container& container);

}  // namespace Common

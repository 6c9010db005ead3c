/*
 * Declares the funnel that times the start and the configuration that chooses which steps it
 * reports. The funnel writes into one tree of nodes, which RootNode shows to others, and takes its
 * clock from the timer that all share. Start must come before any step, and Finish ends the
 * recording until the next Start.
 */
#pragma once
#include "app/funnel/FunnelNode.h"
#include "base/Log.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/options/Options.h"
#include "common/player/configs/SegmentedConfig.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/startup/ILoadingFunnel.h"
#include "common/startup/Initialize.h"
#include "net/platform/DeviceInfo.h"

namespace Common {

/// Which steps are reported one by one.
enum class FunnelLogLevel { ROOT_ONLY, FULL, ONLY_LISTED };

struct FunnelConfig : SegmentedConfig {
  static constexpr auto ConfigId = "loading_funnel";
  FunnelLogLevel LogLevel = FunnelLogLevel::ROOT_ONLY;
  // Goes out unchanged with the closing event.
  std::string TestSegment;
  // Read only with ONLY_LISTED; holds plain names, without the number of a repeat.
  std::vector<std::string> NodeNames;
  static void Describe(Fields<FunnelConfig>& f);
};

/// Reports each step of the start as it ends, and the whole tree at the end.
class LoadingFunnel : public Object, public ILoadingFunnel, public IBootstrapInitialize {
 public:
  struct Needs {
    Ref<CommonEventFactory> Events;
    Ref<IAnalyticsStream> Stream;
    Ref<IRepository<UnsyncedData>> Unsynced;
    Ref<IOptionsMonitor<FunnelConfig>> Config;
    Ref<IApplicationLifecycleNotifier> Lifecycle;
    Ref<IDeviceInfo> Device;
  };
  explicit LoadingFunnel(Needs needs) : _use(std::move(needs)) {}

  Task<> Initialize() override;
  void Start() override;
  void StartNode(const std::string& nodeName, const std::string& parentNodeName) override;
  void FinishNode(const std::string& nodeName) override;
  void Finish() override;
  const FunnelNode& RootNode() const { return _rootNode; }

 private:
  // Hands the pause on to the timer too, so the background does not count.
  void OnPaused(bool isPaused);
  bool IsReported(const FunnelNode& node, const std::string& name) const;
  EventStream::Event AddFunnelData(EventStream::Event event) const;
  void SendFinished();

  Needs _use;
  Ref<ILogger> _logger = GetLogger<LoadingFunnel>();
  FunnelNode _rootNode;
  // New at each Start: it ties together the events of one start.
  std::string _funnelID;
  // _firstLaunch turns false at the first Finish and stays so for the life of the object.
  bool _isActive = false, _wasGamePaused = false, _firstLaunch = true;
  Subscription _pauses;
};

void InstallLoadingFunnel(Container& container);

}  // namespace Common

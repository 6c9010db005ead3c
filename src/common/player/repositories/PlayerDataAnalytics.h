#pragma once
#include "base/Container.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/flags/IUserOnlineStatusProvider.h"

namespace Common {

/// Reports that the player's record couldn't be read, written or downloaded, and why.
class IPlayerDataAnalytics {
 public:
  virtual ~IPlayerDataAnalytics() = default;
  virtual void LogPlayerDataReadFailEvent(const std::string& reason) = 0;
  virtual void LogPlayerDataWriteFailEvent(const std::string& reason) = 0;
  virtual void LogPlayerDataDownloadFailEvent(const std::string& reason) = 0;
};

/// Only while the server wants to know.
class PlayerDataAnalytics : public Object, public IPlayerDataAnalytics {
 public:
  struct Needs {
    Ref<IUserOnlineStatusProvider> OnlineStatus;
    Lazy<IAnalyticsStream> Stream;
    Lazy<ISegmentationProvider> Segmentation;
    Lazy<CommonEventFactory> Events;
  };
  explicit PlayerDataAnalytics(Needs needs) : _use(std::move(needs)) {}
  void LogPlayerDataReadFailEvent(const std::string& reason) override { Report(reason, "ReadFail"); }
  void LogPlayerDataWriteFailEvent(const std::string& reason) override { Report(reason, "WriteFail"); }
  void LogPlayerDataDownloadFailEvent(const std::string& reason) override { Report(reason, "DownloadFail"); }

 private:
  void Report(const std::string& reason, const std::string& failType);

  Needs _use;
};

}  // namespace Common

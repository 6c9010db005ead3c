#pragma once
#include <deque>

#include "base/Container.h"
#include "common/analytics/ISupportServiceEventsLogger.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "common/player/storage/DataProvider.h"
#include "common/startup/Initialize.h"
#include "common/time/ITimeService.h"
#include "net/platform/DeviceInfo.h"
#include "session/compliance/api/IPlayerTraces.h"

namespace Features::Compliance {

/// "2026/03/02 10:00:00", in UTC.
std::string SupportTimeText(double time);

/// What is stored and uploaded: the latest events, or the end of the log file.
template <class TData>
struct SupportLogRecord {
  std::int32_t Version = 1;
  std::string DateTimeLocal;
  double Timestamp = 0;
  std::string UUID, TargetDeviceName, TargetDeviceModel;
  TData Data;
  std::optional<std::string> LogsGroupId;  ///< shared by the two uploads of one contact
  std::string LogType = std::is_same_v<TData, std::string> ? "Device" : "Client";

  void SetTime(double now) {
    Timestamp = now;
    DateTimeLocal = SupportTimeText(now);
  }
  static void Describe(Fields<SupportLogRecord>& f) {
    f("Version", &SupportLogRecord::Version);
    f("DateTimeLocal", &SupportLogRecord::DateTimeLocal);
    f("Timestamp", &SupportLogRecord::Timestamp);
    f("UUID", &SupportLogRecord::UUID);
    f("TargetDeviceName", &SupportLogRecord::TargetDeviceName);
    f("TargetModelName", &SupportLogRecord::TargetDeviceModel);
    f("Data", &SupportLogRecord::Data);
    f("LogsGroupId", &SupportLogRecord::LogsGroupId);
    f("LogType", &SupportLogRecord::LogType);
  }
};
/// Entries never change, so a copy of the log for a worker shares them.
using LogsData = SupportLogRecord<std::vector<Ref<JsonText>>>;
using DeviceLogsData = SupportLogRecord<std::string>;

/// The latest events of the player, oldest first. Written with each save of the player.
class SupportServiceEventsLogger : public Object,
                                   public Common::ISupportServiceEventsLogger,
                                   public Common::IBootstrapInitialize,
                                   public IPlayerTraces {
 public:
  static constexpr auto SaveKey = "LogData";
  static constexpr size_t MaxLogsAmount = 1000;

  /// The clock and the records send events themselves, so they are found on first use.
  struct Needs {
    Named<Common::IDataProvider, Common::DataProviderId::TemporaryFile> Store;
    Ref<Common::IRequestSaveNotifier> Saves;
    Ref<Common::IDeviceInfo> DeviceInfo;
    Lazy<Common::ITimeService> Time;
    Lazy<Common::IRepository<Common::UnsyncedData>> Unsynced;
    Lazy<Common::IRepository<Common::IWalletDataPart>> Wallet;
  };
  explicit SupportServiceEventsLogger(Needs needs);

  Task<> Initialize() override;
  using ISupportServiceEventsLogger::Log;
  void Log(const std::string& key, const EventStream::Event& event, bool isLogCredits) override;
  void Erase() override;

  /// The log as it is now, marked with the upload's group.
  LogsData ForUpload(std::string groupId);
  /// Drops the entries of an upload; those that came since stay.
  void ClearLogs(const LogsData& uploaded);

 private:
  void Save(bool sync);

  Needs _use;
  LogsData _log;
  bool _areRecordsLoaded = false, _isChanged = false;
  Subscription _saveRequested;
};

}  // namespace Features::Compliance

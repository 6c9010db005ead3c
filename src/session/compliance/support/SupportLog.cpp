#include "session/compliance/support/SupportLog.h"

#include <fmt/chrono.h>

#include "common/time/RealTime.h"
#include "engine/app/Lifecycle.h"

namespace Features::Compliance {

std::string SupportTimeText(double time) { return fmt::format("{:%Y/%m/%d %H:%M:%S}", fmt::gmtime(std::time_t(time))); }

SupportServiceEventsLogger::SupportServiceEventsLogger(Needs needs)
    : _use(std::move(needs)),
      _log(_use.Store->Get<LogsData>(SaveKey).value_or(LogsData())),
      _saveRequested(_use.Saves->SaveRequested.Subscribe([this](bool sync) { Save(sync); })) {}

Task<> SupportServiceEventsLogger::Initialize() {
  _areRecordsLoaded = true;
  _log.TargetDeviceName = _use.DeviceInfo->GetDeviceName();
  _log.TargetDeviceModel = _use.DeviceInfo->GetDeviceModelName();
  _log.UUID = _use.Unsynced->Get()->UUID;
  return {};
}

void SupportServiceEventsLogger::Log(const std::string& key, const EventStream::Event& event, bool isLogCredits) {
  // Events also come before the records are loaded, and while the game is taken down.
  bool hasRecords = _areRecordsLoaded && !Engine::Lifecycle::Current().IsQuitting();
  _log.SetTime(hasRecords ? _use.Time->GetCurrentTime() : Common::RealTime::GetCurrentUtcTime());

  auto entry = EventStream::Event().With("k", key).With("time", _log.Timestamp);
  if (isLogCredits && hasRecords) entry.With("credits", _use.Wallet->Get()->Credits);
  for (auto& [name, value] : event.Fields) {
    if (!entry.Fields.Contains(name)) entry.Fields[name] = value;
  }
  if (_log.Data.size() >= MaxLogsAmount) _log.Data.erase(_log.Data.begin(), _log.Data.end() - (MaxLogsAmount - 1));
  _log.Data.push_back(std::make_shared<JsonText>(ToJson(entry.Fields)));
  _isChanged = true;
}

LogsData SupportServiceEventsLogger::ForUpload(std::string groupId) {
  _log.LogsGroupId = std::move(groupId);
  _log.UUID = _use.Unsynced->Get()->UUID;
  _isChanged = true;
  return _log;
}

void SupportServiceEventsLogger::ClearLogs(const LogsData& uploaded) {
  auto last = uploaded.Data.empty() ? _log.Data.end() : std::ranges::find(_log.Data, uploaded.Data.back());
  if (last != _log.Data.end()) _log.Data.erase(_log.Data.begin(), last + 1);
  _isChanged = true;
  _use.Saves->RequestSave();
}

void SupportServiceEventsLogger::Erase() {
  _log.Data.clear();
  _log.LogsGroupId.reset();
  _log.UUID.clear();
  _use.Store->Remove(SaveKey);
}

void SupportServiceEventsLogger::Save(bool sync) {
  if (!std::exchange(_isChanged, false)) return;
  if (sync) return _use.Store->Set(SaveKey, _log);
  _use.Store->MakeAndSetAsync(SaveKey, [log = _log] { return ToJson(log); }).Forget();
}

}  // namespace Features::Compliance

#include "session/device/HangReports.h"

#include "base/Files.h"
#include "base/Guid.h"
#include "common/encoding/Encoders.h"
#include "common/logging/LogManager.h"
#include "common/texts/UpperCaseGuid.h"
#include "common/time/RealTime.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"

namespace Features::Device {

static constexpr auto kErrorFileName = "error.txt", kLogFileName = "logs.log";
static constexpr size_t kMaxSizeOfLogsTakeFromEnd = 1'034'240;

static void RemoveHangFolder(const std::filesystem::path& folder) {
  std::error_code failure;
  std::filesystem::remove_all(folder, failure);
  if (failure)
    GetLogger<AnrWatchDog>()->Error("Error while remove folder " + folder.string() + " exception " + failure.message());
}

std::filesystem::path AnrWatchDog::Folder() { return Engine::Folders::Persistent() / "ANR"; }

void AnrWatchDog::Initialize(std::chrono::milliseconds timeOut) {
  if (_watchdog) return;
  _watchdog.emplace(timeOut, [folder = Folder()](const std::string& description) {
    auto hang = folder / NewGuid();
    try {
      Files::Replace(hang / kErrorFileName, description);
      Files::Replace(hang / kLogFileName, Common::LogManager::GetLogs(kMaxSizeOfLogsTakeFromEnd));
    } catch (const Error&) {
      GetLogger<AnrWatchDog>()->Warning("A hang can't be written down", std::current_exception());
    }
  });
  _pauses = _lifecycle->ApplicationPauses.Subscribe([this](bool isPaused) { _watchdog->SetPaused(isPaused); });
}

void AnrWatchDog::Erase() { RemoveHangFolder(Folder()); }

Task<> AnrWatchDogInitController::Running(CancellationToken) {
  Logger().Debug("ANR WatchDog Run");
  _watchDog->Initialize(std::chrono::seconds(10));
  return {};
}

Task<> AnrReportSenderController::Running(CancellationToken token) {
  auto folder = AnrWatchDog::Folder();
  if (!is_directory(folder)) co_return;
  std::vector<AnrReport> reports;
  for (const std::filesystem::path& hang : std::filesystem::directory_iterator(folder)) {
    if (exists(hang / kErrorFileName) || exists(hang / kLogFileName)) reports.push_back(ReportOf(hang));
  }
  if (reports.empty()) co_return;
  if (co_await Post(Common::ZipEncoder::Compress(ToJson(reports, true)), std::move(token))) RemoveHangFolder(folder);
}

AnrReportSenderController::AnrReport AnrReportSenderController::ReportOf(const std::filesystem::path& hang) const {
  constexpr auto kAndroidPlayer = "11";  // the service's number of this client's platform
  auto device = _use.Unsynced->Get();
  auto id = Common::NewUpperCaseGuid();
  return {{"eventType", "ANR"},
          {"client_session_id", _use.Login->IsLoggedIn() ? device->ClientSessionID : ""},
          {"es_client_version", Engine::Device().Facts.ApplicationVersion},
          {"es_current_time", std::to_string(std::int64_t(Common::RealTime::GetCurrentUtcTime() * 1000))},
          {"es_zeb_id", device->UserID},
          {"event_uid", id},
          {"device_name", _use.DeviceInfo->GetDeviceName()},
          {"device_model_name", _use.DeviceInfo->GetDeviceModelName()},
          {"os_name", _use.DeviceInfo->GetOsName()},
          {"platform", kAndroidPlayer},
          {"os_version", _use.DeviceInfo->GetOsVersion()},
          {"error_info", Files::ReadTail(hang / kErrorFileName, kMaxSizeOfLogsTakeFromEnd)},
          {"user_logs", Files::ReadTail(hang / kLogFileName, kMaxSizeOfLogsTakeFromEnd)}};
}

Task<bool> AnrReportSenderController::Post(std::string body, CancellationToken token) {
  const std::string logStart = "[AnrWatchDog Service] AnrReportSendController | ";
  auto path = _use.Login->IsLoggedIn() ? "brm-anr-reporting-service/authenticated/public/anr/events"
                                       : "brm-anr-reporting-service/non-authenticated/public/anr/events";
  Http::HttpRequest request{Http::HttpMethod::Post, _use.Server->SelectedBaseUrl + path};
  request.Content = {std::move(body), Http::MediaTypes::Text, "UTF-8"};
  try {
    auto& http = _use.Login->IsLoggedIn() ? _use.Authorized : _use.Http;
    auto response = co_await http->SendRequestAsync(std::move(request), std::move(token));
    Logger().Debug(logStart + "data sent status " + std::to_string(response.StatusCode));
    co_return response.IsSuccessStatusCode();
  } catch (const OperationCanceled&) {
    throw;
  } catch (const std::exception& error) {
    Logger().Debug(logStart + "data sending failed " + error.what());
    co_return false;
  }
}

}  // namespace Features::Device

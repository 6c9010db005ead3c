/*
 * Uploads the support log in two parts, the player's events and the end of the device's log file,
 * and keeps the latest incident id in the device record. SendLogs joins both results, while Send
 * picks the route and the credentials and turns a failed request into false. The incident updater
 * works apart from them, on its two subscriptions.
 */
#include "session/compliance/support/SupportLogsSender.h"

#include "base/Utf8.h"
#include "base/WhenAll.h"
#include "common/encoding/Encoders.h"
#include "common/logging/LogManager.h"
#include "net/http/Uri.h"

namespace Features::Compliance {

Task<bool> SupportServiceLogsSender::SendLogs(LogsData events) {
  constexpr size_t kMaxSizeOfDeviceLogsTakeFromEnd = 1'048'576;
  DeviceLogsData file;
  file.SetTime(_use.Time->GetCurrentTime());
  file.UUID = events.UUID;
  file.TargetDeviceName = events.TargetDeviceName;
  file.TargetDeviceModel = events.TargetDeviceModel;
  file.Data = Common::LogManager::GetLogs(kMaxSizeOfDeviceLogsTakeFromEnd);
  file.LogsGroupId = events.LogsGroupId;
  auto sent = co_await WhenAll(
      TaskList(Send("SendEventLogs", ToJson(events, true)), Send("SendDeviceLogs", ToJson(file, true))));
  co_return sent[0] && sent[1];
}

Task<bool> SupportServiceLogsSender::Send(std::string name, std::string json) {
  auto device = _use.Unsynced->Get();
  bool isLoggedIn = _use.Login->IsLoggedIn(), isBanned = device->IsUserBanned;
  // The login alone picks the path. A banned player is known by the supportToken header and goes
  // through the plain service even when logged in; one who is neither logged in nor banned is
  // named by userId in the query.
  auto path = isLoggedIn ? "brm-support-service/public/logs" : "brm-support-service/unauthenticated/logs";
  Http::HttpRequest request{Http::HttpMethod::Post,
                            Http::UriQueryBuilder(_use.Server->SelectedBaseUrl + path)
                                .AppendArgumentIf(!isLoggedIn && !isBanned, "userId", device->UserID)
                                .Build()};
  request.Content = {Common::BrmEncoder::EncodeDirectly(json), Http::MediaTypes::Json, "UTF-8"};
  if (isBanned) request.SetHeader("supportToken", device->SupportToken);

  auto logger = GetLogger<SupportServiceLogsSender>();
  auto logStart = "[Support service] " + name;
  // A cancelled request ends in false like a failed one, but without an error in the log.
  try {
    bool hasSession = isLoggedIn && !isBanned;  // the authorised service sends nothing without one
    auto response =
        co_await (hasSession ? _use.AuthorizedHttp : _use.PlainHttp)->GetStringResponseAsync(std::move(request), {});
    logger->Debug(logStart + " | Logs sent status " + std::to_string(response.StatusCode));
    co_return response.IsSuccessStatusCode();
  } catch (const OperationCanceled&) {  // the game is closed
  } catch (const std::exception& error) {
    logger->Error(logStart + " | Logs sending failed " + error.what());
  }
  co_return false;
}

Task<> LastIncidentIdUpdater::Initialize() {
  _received = _incidents->IncidentReceived.Subscribe(this, [this](const std::string& incidentId) {
    // A blank id would wipe the last useful one, so it is skipped.
    if (!IsBlank(incidentId)) Store(incidentId);
  });
  // The former user's incident must not stay in the record for the next.
  _userChanged = _session->UserChanged.Subscribe(this, [this](const std::string&) { Store(""); });
  return {};
}

void LastIncidentIdUpdater::Store(const std::string& incidentId) {
  Update(*_device, [&](Common::UnsyncedData& device) { device.LastIncidentId = incidentId; });
}

}  // namespace Features::Compliance

#include "net/user/InstallationTracking.h"

#include "net/platform/ClientTexts.h"

namespace UserService {

Task<> InstallationTrackingServiceApi::TrackLoginAsync(const std::string& body, CancellationToken token) {
  auto platform = Client().Platform == Platform::Uwp ? "Windows" : ToText(Client().Platform);
  return Send({.MethodName = "TrackLogin",
               .Path = "/login-tracking-service/public/v2/track/" + Http::ToLowerAscii(platform),
               .Body = body,
               .IsAuthorized = true,
               .Event = "Track" + platform + "LoginCall",
               .Values = {{"Parameters", body}}},
              token);
}

void DefaultInstallationTrackingObserver::OnException(const std::exception_ptr& failure) {
  auto level = As<Http::NoResponseException>(failure) ? LogLevel::Warning : LogLevel::Error;
  GetLogger<TrackLoginStrategy>()->Log(level, "The login was not tracked", failure);
}

Task<std::string> TrackLoginStrategy::MakeBody() {
  auto& client = *_use.Client;
  auto& device = _use.Device->GetAuthenticationContext();
  TextMembers body{{"link", client.Link.transform([](auto& link) { return link.Url; })},
                   {"linkType", client.Link.transform([](auto& link) { return link.Type; })},
                   {"clientType", _use.Contexts->AuthorizationContext()->ClientType},
                   {"guid", device.Guid},
                   {"osVersion", device.OsVersion},
                   {"osName", device.OsName},
                   {"clientTime", Common::GetLocalTimeWithOffset()}};
  if (client.Platform == Platform::Web) co_return ToJsonObject(body);

  auto attribution = co_await client.GetAppsflyerIdAsync();
  body.insert(body.end(), {{"idForAdvertiser", device.IdForAdvertiser},
                           {"deviceManufacturerName", device.DeviceManufacturerName},
                           {"deviceModelName", device.DeviceModelName},
                           {"deviceName", device.DeviceName},
                           {"carrier", device.Carrier},
                           {"appsflyerId", attribution},
                           {"ouid", device.OpenUdid},
                           {PlatformIdName(client.Platform), device.PlatformId}});
  auto text = ToJsonObject(body);
  co_return text.insert(text.size() - 1, R"(,"wifi":)" + ToJson(device.Wifi));  // the one member that is no text
}

Task<> TrackLoginStrategy::TrackLoginAsync(CancellationToken token) {
  std::exception_ptr failure;
  ++_reports;
  try {
    auto body = co_await MakeBody();
    co_await _use.Api->TrackLoginAsync(body, token);
  } catch (...) {
    failure = std::current_exception();
  }
  --_reports;
  if (token.IsCancelled() || IsCancellation(failure)) co_return;
  failure ? _use.Observer->OnException(failure) : _use.Observer->OnSuccess();
}

}  // namespace UserService

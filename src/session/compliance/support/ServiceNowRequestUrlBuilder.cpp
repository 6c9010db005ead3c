#include "session/compliance/support/ServiceNowRequestUrlBuilder.h"

#include <fmt/format.h>

#include "base/UpperCase.h"
#include "base/Utf8.h"
#include "common/player/queries/UserQueries.h"
#include "common/regions/LanguageHelper.h"
#include "common/settings/ProjectConstants.h"
#include "engine/device/Device.h"
#include "session/compliance/support/SupportLog.h"

namespace Features::Compliance {

/// The portal wants brackets and slashes as they are, so only what could break the query is escaped.
static std::string FormValueOf(std::string_view value, std::string_view blank) {
  std::string safe;
  for (unsigned char c : value) {
    if (c == ' ') {
      safe += blank;
    } else if (c < ' ' || c > '~' || std::string_view("&=#+%").contains(char(c))) {
      safe += fmt::format("%{:02X}", c);
    } else {
      safe += char(c);
    }
  }
  return safe;
}

std::string ServiceNowRequestUrlBuilder::GetSupportUrl(ContactSupportOrigin origin) const {
  constexpr const char* kDeviceTypes[] = {"Unknown", "Handheld", "Console", "Desktop"};
  auto device = _use.Unsynced->Get();
  auto& facts = Engine::Device().Facts;
  auto& info = *_use.DeviceInfo;
  auto language = ToUpperAscii(Common::LanguageHelper::GetLanguageInISOFormat());

  std::string url = Common::ProjectConstants::SupportFormUrl;
  std::string_view separator;
  auto add = [&](std::string_view key, std::string_view value, std::string_view blank = "_") {
    url.append(std::exchange(separator, "&")).append(key).append("=").append(FormValueOf(value, blank));
  };
  bool isFacebookUser = Common::IsFacebookUser(*device);
  add("user_name", isFacebookUser ? device->FacebookFirstName : "Player");
  if (isFacebookUser && !IsBlank(device->FacebookId)) add("sn_id", device->FacebookId);
  add("user_id", "(null)");  // a placeholder: zeb_uid has the number
  add("game_id", "42");
  add("lang", language);
  add("os_version", info.GetOsVersion());
  add("session_id", device->ClientSessionID);
  add("platform_name", facts.SystemName + " " + facts.SystemVersion);
  add("device_model", info.GetDeviceModel());
  add("app_version", device->AppVersion);
  add("platform_id", std::to_string(int(info.GetPlatformType())));
  add("client_type_id", _use.ClientType->GetClientType());
  add("country", language);  // the form takes the language for both
  add("send_time", SupportTimeText(_use.Time->GetCurrentTime()), "%20");
  add("device_type", kDeviceTypes[int(facts.Kind)]);
  add("uuid", device->UUID);
  add("version_code", info.GetVersionCode());
  add("build_number", std::to_string(_use.DevSettings->BuildInfoMonitor()->CurrentValue()->BuildNumber));
  if (origin == ContactSupportOrigin::DeleteAccount) add("dma", "1");
  if (device->IsUserBanned) {
    add("support_token", device->SupportToken);
  } else {
    add(_use.Login->IsLoggedIn() ? "zeb_uid" : "last_used_zeb_uid", device->UserID);
  }
  if (!IsBlank(device->LastIncidentId)) add("last_incident_id", device->LastIncidentId);
  return url;
}

}  // namespace Features::Compliance

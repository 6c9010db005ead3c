/*
 * Answers questions about the device from the engine's facts, read anew at each call, so a change
 * of the facts shows at once. Only the model name and the version code are worked out from them.
 */
#include "net/platform/DeviceInfo.h"

#include "common/texts/Versions.h"
#include "engine/device/Device.h"
#include "net/http/Uri.h"

namespace Common {

std::string DeviceInfo::GetOsName() const { return Engine::Device().Facts.SystemName; }
std::string DeviceInfo::GetOsVersion() const { return Engine::Device().Facts.SystemVersion; }
std::string DeviceInfo::GetManufacturer() const { return Engine::Device().Facts.Manufacturer; }
std::string DeviceInfo::GetDeviceName() const { return Engine::Device().Facts.Name; }
std::string DeviceInfo::GetAdvertisingId() const { return Engine::Device().Facts.AdvertisingId; }
std::int64_t DeviceInfo::GetSystemUptime() const { return Engine::Device().Uptime().count(); }

std::string DeviceInfo::GetDeviceModelName() const {
  auto& model = Engine::Device().Facts.Model;
  auto maker = Http::ToLowerAscii(GetManufacturer());
  // Compares without regard to case. The model must be longer than the maker, which keeps the
  // substr below within the text: "Maker P7" of "maker" is cut at 6 and gives "P7". A model that
  // is just the maker's name stays whole.
  bool namesMaker = !maker.empty() && model.size() > maker.size() && Http::ToLowerAscii(model).starts_with(maker);
  return namesMaker ? model.substr(maker.size() + 1) : model;
}

std::string DeviceInfo::GetVersionCode() const {
  return std::to_string(VersionUtils::ConvertVersionStringToBugfixInt(Engine::Device().Facts.ApplicationVersion));
}

}  // namespace Common

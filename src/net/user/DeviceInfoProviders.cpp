#include "net/user/DeviceInfoProviders.h"

#include "engine/device/Device.h"
#include "net/http/Uri.h"

namespace UserService {

bool DeviceInfoProvider::IsWifiNetwork() {
  return Engine::Device().FindReachability() == Engine::Reachability::LocalNetwork;
}

std::string WebDeviceInfoProvider::SystemText() {
  return DeviceInfoProvider::GetOsName().value_or("") + " " + DeviceInfoProvider::GetOsVersion().value_or("");
}

OptionalText WebDeviceInfoProvider::GetOsName() {
  auto text = SystemText();
  auto word = text.substr(0, text.find(' '));
  auto known = Http::ToLowerAscii(word);
  return known == "mac" ? "Mac OS" : known == "iphone" ? "iOS" : word;
}

OptionalText WebDeviceInfoProvider::GetOsVersion() {
  auto text = SystemText();
  text.erase(0, text.find(' '));
  for (std::string_view word : {"OS X", "OS"}) {
    if (auto at = text.find(word); at != text.npos) text.erase(at, word.size());
  }
  text.erase(text.find_last_not_of(' ') + 1);
  return text.erase(0, text.find_first_not_of(' '));
}

}  // namespace UserService

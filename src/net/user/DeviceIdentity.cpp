/*
 * Gathers what identifies this device and installation: a generated guid, facts from the platform,
 * and the installation token. Each is fetched when first asked for. Most failures are logged and
 * leave an empty value, so that a login can go on without it.
 */
#include "net/user/DeviceIdentity.h"

#include "base/Guid.h"
#include "net/user/Attempt.h"

namespace UserService {

namespace {
struct DeviceGuid {
  std::string Value;
  static void Describe(Fields<DeviceGuid>& f) { f("Value", &DeviceGuid::Value); }
};
}  // namespace

const char* PlatformIdName(Platform platform) {
  // Platforms other than these two all get the Android name.
  return platform == Platform::Ios ? "idForVendor" : platform == Platform::Uwp ? "udid" : "androidId";
}

std::string DeviceGuidProvider::GetOrMake(const std::string& key) {
  DeviceGuid guid;
  // No record, a failed read and a stored empty value all leave the guid empty, and a new one is
  // then made.
  Attempt(*_logger, RestoreWarning(key), [&] { guid = _storage->RestoreData<DeviceGuid>(key).value_or(guid); });
  if (!guid.Value.empty()) return guid.Value;
  guid.Value = NewGuid();
  _logger->Log(LogLevel::Trace, "New device guid generated");
  // The new guid is returned even if it could not be stored.
  Attempt(*_logger, "IPersistentStorage.StoreData() failed trying to store data to file '" + key + "'. Error: ", [&] {
    _storage->StoreData(key, guid);
  });
  return guid.Value;
}

// Calls the given getter of the device; if it throws, the result is the type's default, such as an
// empty text or false.
template <class T>
T AuthenticationContextProvider::GetSafe(T (IDeviceInfoProvider::*read)(), const std::string& name) {
  T fact{};
  Attempt(*_logger, "Failed to get " + name + ". Reason: ", [&] { fact = (*_device.*read)(); });
  return fact;
}

const AuthenticationContext& AuthenticationContextProvider::GetAuthenticationContext() {
  if (_context) return *_context;
  using Device = IDeviceInfoProvider;
  AuthenticationContext context;
  // Read without GetSafe, so its failure reaches the caller. The context isn't kept then, and the
  // next call starts afresh.
  context.PlatformId = _device->GetPlatformId();
  context.IdForAdvertiser = GetSafe(&Device::GetAdvertisingId, "advertisingId");
  context.Carrier = GetSafe(&Device::GetCarrier, "carrier");
  context.DeviceManufacturerName = GetSafe(&Device::GetManufacturer, "deviceManufacturerName");
  context.DeviceModelName = GetSafe(&Device::GetModel, "deviceModelName");
  context.DeviceName = GetSafe(&Device::GetName, "deviceName");
  context.OsName = GetSafe(&Device::GetOsName, "osName");
  context.OsVersion = GetSafe(&Device::GetOsVersion, "osVersion");
  context.OpenUdid = GetSafe(&Device::GetOpenUdid, "openUdid");
  context.Wifi = GetSafe(&Device::IsWifiNetwork, "wifi");
  context.Guid = _guids->GetDeviceGuid();
  // Kept from here on, so later changes, such as of the carrier or wifi, don't show.
  return _context.emplace(std::move(context));
}

OptionalText InstallationTokenProvider::GetInstallationToken() {
  // An empty token isn't remembered as an answer: the storage is asked again on each call until it
  // gives one.
  if (_token.empty()) {
    Attempt(*_logger, "Failed to get InstallationToken from SecureStorage. Error: ", [&] {
      _token = _storage->Get(kStorageKey).value_or("");
    });
  }
  return _token.empty() ? OptionalText() : _token;
}

void InstallationTokenProvider::StoreInstallationToken(const std::string& token) {
  Attempt(*_logger, "Failed to set InstallationToken to SecureStorage. Error: ", [&] {
    // The storage comes first, so if it throws, the token in memory stays as it was.
    _storage->Set(kStorageKey, token);
    _token = token;
  });
}

void InstallationTokenProvider::RemoveInstallationToken() {
  Attempt(*_logger, "Failed to remove InstallationToken from SecureStorage. Error: ", [&] {
    // Same order as in storing: after a failed removal the token is still held and returned.
    _storage->Remove(kStorageKey);
    _token.clear();
  });
}

}  // namespace UserService

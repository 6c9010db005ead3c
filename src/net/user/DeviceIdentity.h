#pragma once
#include "base/Container.h"
#include "base/Log.h"
#include "common/storage/PersistentStorage.h"
#include "net/user/ClientInfo.h"
#include "net/user/ISecureStorage.h"

// How the service knows a guest's device.

namespace UserService {

/// The client's plain files, one for each key.
using PlainStorage = Named<Common::IPersistentStorage, "user-service">;

struct AuthenticationContext {
  std::string Guid;
  OptionalText PlatformId;  ///< the platform's own identifier of the device
  OptionalText IdForAdvertiser, DeviceManufacturerName, DeviceModelName, DeviceName, OsName, OsVersion, Carrier,
      OpenUdid;
  bool Wifi = false;
};

/// What the service calls AuthenticationContext::PlatformId: "androidId".
const char* PlatformIdName(Platform platform);

/// Each fact may fail alone.
class IDeviceInfoProvider {
 public:
  virtual ~IDeviceInfoProvider() = default;
  virtual OptionalText GetPlatformId() = 0;
  virtual OptionalText GetAdvertisingId() = 0;
  virtual OptionalText GetManufacturer() = 0;
  virtual OptionalText GetModel() = 0;
  virtual OptionalText GetName() = 0;
  virtual OptionalText GetOsName() = 0;
  virtual OptionalText GetOsVersion() = 0;
  virtual OptionalText GetCarrier() = 0;
  virtual OptionalText GetOpenUdid() = 0;
  virtual bool IsWifiNetwork() = 0;
};

/// Random identifiers that are made once for the installation. They open a guest's account: never log one.
class DeviceGuidProvider {
 public:
  explicit DeviceGuidProvider(PlainStorage storage) : _storage(std::move(storage)) {}

  std::string GetDeviceGuid() { return GetOrMake("UserService.DeviceAuthenticationContext"); }
  /// Stands for the platform's identifier on a machine that has none.
  std::string GetStandInPlatformId() { return GetOrMake("UserService.PlatformId"); }

 private:
  std::string GetOrMake(const std::string& key);

  Ref<Common::IPersistentStorage> _storage;
  Ref<ILogger> _logger = GetLogger<DeviceGuidProvider>();
};

/// Describes the device once in a run.
class AuthenticationContextProvider {
 public:
  AuthenticationContextProvider(Ref<DeviceGuidProvider> guids, Ref<IDeviceInfoProvider> device)
      : _guids(std::move(guids)), _device(std::move(device)) {}

  /// Fails only where the platform's identifier does.
  const AuthenticationContext& GetAuthenticationContext();

 private:
  template <class T>
  T GetSafe(T (IDeviceInfoProvider::*read)(), const std::string& name);

  Ref<DeviceGuidProvider> _guids;
  Ref<IDeviceInfoProvider> _device;
  std::optional<AuthenticationContext> _context;
  Ref<ILogger> _logger = GetLogger<AuthenticationContextProvider>();
};

class InstallationTokenProvider : public IInstallationTokenProvider {
 public:
  static constexpr const char* kStorageKey = "UserService.Installation Token";  // devices have it under this key

  explicit InstallationTokenProvider(Ref<ISecureStorage> storage) : _storage(std::move(storage)) {}

  OptionalText GetInstallationToken() override;
  void StoreInstallationToken(const std::string& token) override;
  void RemoveInstallationToken() override;

 private:
  Ref<ISecureStorage> _storage;
  std::string _token;
  Ref<ILogger> _logger = GetLogger<InstallationTokenProvider>();
};

}  // namespace UserService

#pragma once
#include <cstdint>
#include <string>

#include "common/analytics/EventExtensions.h"
#include "common/player/records/PurchaseRecords.h"

namespace Common {

/// The device and the installed game, as events, logins and the support are told of them.
class IDeviceInfo {
 public:
  virtual ~IDeviceInfo() = default;
  virtual std::string GetOsName() const = 0;
  virtual std::string GetOsVersion() const = 0;
  virtual std::string GetManufacturer() const = 0;
  virtual std::string GetDeviceModelName() const = 0;  ///< without the manufacturer
  virtual std::string GetDeviceName() const = 0;
  virtual ServerPlatformType GetPlatformType() const = 0;
  virtual std::string GetPlatformName() const = 0;
  virtual std::string GetDeviceModel() const = 0;    ///< the class of device that content is made for
  virtual std::int64_t GetSystemUptime() const = 0;  ///< milliseconds since it started, sleep included
  virtual std::string GetVersionCode() const = 0;
  virtual std::string GetAdvertisingId() const = 0;  ///< empty where there is none

  /// AddDeviceInfo asks for them.
  DeviceTexts Texts() const {
    return {GetDeviceName(), GetDeviceModelName(), GetOsName(), GetPlatformName(), GetOsVersion()};
  }
};

/// Reads the engine's facts. The services know this client as their Android one, on whatever system it runs.
class DeviceInfo : public IDeviceInfo {
 public:
  std::string GetOsName() const override;
  std::string GetOsVersion() const override;
  std::string GetManufacturer() const override;
  std::string GetDeviceModelName() const override;
  std::string GetDeviceName() const override;
  ServerPlatformType GetPlatformType() const override { return ServerPlatformType::Android; }
  std::string GetPlatformName() const override { return "android"; }
  std::string GetDeviceModel() const override { return "DEFAULT"; }
  std::int64_t GetSystemUptime() const override;
  std::string GetVersionCode() const override;
  std::string GetAdvertisingId() const override;
};

}  // namespace Common

#pragma once
#include "net/platform/DeviceInfo.h"
#include "net/user/DeviceIdentity.h"

namespace UserService {

/// The facts that analytics are told too. A desktop has no carrier, and no identifier but the one that is made for it.
class DeviceInfoProvider : public IDeviceInfoProvider {
 public:
  DeviceInfoProvider(Ref<Common::IDeviceInfo> device, Ref<DeviceGuidProvider> guids)
      : _device(std::move(device)), _guids(std::move(guids)) {}

  OptionalText GetPlatformId() override { return _guids->GetStandInPlatformId(); }
  OptionalText GetAdvertisingId() override { return IfKnown(_device->GetAdvertisingId()); }
  OptionalText GetManufacturer() override { return IfKnown(_device->GetManufacturer()); }
  OptionalText GetModel() override { return IfKnown(_device->GetDeviceModelName()); }
  OptionalText GetName() override { return IfKnown(_device->GetDeviceName()); }
  OptionalText GetOsName() override { return IfKnown(_device->GetOsName()); }
  OptionalText GetOsVersion() override { return IfKnown(_device->GetOsVersion()); }
  OptionalText GetCarrier() override { return {}; }
  OptionalText GetOpenUdid() override { return {}; }
  bool IsWifiNetwork() override;

 private:
  static OptionalText IfKnown(const std::string& fact) { return fact.empty() ? OptionalText() : fact; }

  Ref<Common::IDeviceInfo> _device;
  Ref<DeviceGuidProvider> _guids;
};

class WindowsDeviceInfoProvider : public DeviceInfoProvider {
 public:
  using DeviceInfoProvider::DeviceInfoProvider;

  OptionalText GetManufacturer() override { return {}; }
  OptionalText GetOsName() override { return "Windows"; }
};

/// A browser tells its system in one text: "Mac OS X 10.15.7".
class WebDeviceInfoProvider : public DeviceInfoProvider {
 public:
  using DeviceInfoProvider::DeviceInfoProvider;

  OptionalText GetPlatformId() override { return {}; }
  OptionalText GetOsName() override;
  OptionalText GetOsVersion() override;

 private:
  std::string SystemText();
};

}  // namespace UserService

#pragma once
#include <string>

namespace Common {

/// The numbers are those of the user service.
enum class Platform { Ios, Android, Uwp, Web };

/// What the services platform is told about this client.
struct ClientInfoOption {
  Common::Platform Platform = Common::Platform::Ios;
  std::string ClientVersion;
  std::string BaseUrl;        ///< of the services platform, ends in "/"
  std::string MarketType;     ///< "googleplay", "appstore"
  std::string PlatformType;   ///< "android", "ios"
  std::string ContainerType;  ///< "app"
  std::string ClientLanguage;
  std::string AppsflyerId;  ///< the install's, for attribution
};

/// The names that login services know the application by.
struct ApplicationName {
  std::string FacebookName = "mobile-tarnu";
  std::string AppleName = "mobile-tarnu";
  std::string GoogleName = "mobile";
};

/// An invented device, for a client that runs inside a tool on a developer's computer. The game itself names the device
/// that it runs on.
struct ZebEditorSetting {
  ZebEditorSetting();  ///< draws new identifiers
  std::string Name = "test";
  std::string DeviceGuid, AdvertisingId, AndroidId;
  std::string Model = "iphone";
  std::string Manufacturer = "hmfghf";
  std::string OsVersion = "10.0";
  std::string Carrier = "igndfg";
  std::string OpenUdid, Imei;
  std::string OsName = "android";
  std::string VendorId = "hkfmkhlf";
  std::string SerialNumber;
};

}  // namespace Common

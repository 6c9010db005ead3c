#pragma once
#include <string>

#include "base/Cancellation.h"
#include "base/Fields.h"
#include "common/player/records/VideoAdRecords.h"
#include "store/videos/api/IVideoAdService.h"

namespace Common::VideoAdService {

/// Plays videos through an advertising kit, one at a time.
struct IVideoAdAdapter {
  virtual ~IVideoAdAdapter() = default;
  virtual bool IsRewardedVideoAvailable(VideoAdPlacement placement) const = 0;
  virtual Task<VideoAdShowResult> ShowRewardedVideo(VideoAdPlacement placement, CancellationToken token) = 0;
};

struct MarlockVideoAdSettings {
  std::string MarlockSdkAppKey, AdMobKey;
  bool IsDebug = false;
  std::int32_t ForceUnlockTimeout = 30;  ///< seconds after which another show may take the place of a silent one

  static void Describe(Fields<MarlockVideoAdSettings>& f) {
    f("MarlockSdkAppKey", &MarlockVideoAdSettings::MarlockSdkAppKey);
    f("AdMobKey", &MarlockVideoAdSettings::AdMobKey);
    f("IsDebug", &MarlockVideoAdSettings::IsDebug);
    f("ForceUnlockTimeout", &MarlockVideoAdSettings::ForceUnlockTimeout);
  }
};

/// Is told once, when the advertising kit has started.
struct IMarlockInitialize {
  virtual ~IMarlockInitialize() = default;
  virtual void OnMarlockInitialize(const MarlockVideoAdSettings& settings) = 0;
};

}  // namespace Common::VideoAdService

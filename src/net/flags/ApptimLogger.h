#pragma once
#include <map>

#include "base/Log.h"
#include "common/flags/ISegmentationProvider.h"

class Container;

namespace Common {

namespace CommonApptimEventNames {
inline constexpr const char* OpenLevel = "OPEN_LEVEL";
inline constexpr const char* OpenSettingsPopup = "OPEN_SETTINGS_POPUP";
inline constexpr const char* CloseSettingsPopup = "CLOSE_SETTINGS_POPUP";
inline constexpr const char* OpenMenuPopup = "OPEN_MENU_POPUP";
inline constexpr const char* CloseMenuPopup = "CLOSE_MENU_POPUP";
inline constexpr const char* OpenSoundSettingsPopup = "OPEN_SOUND_SETTINGS_POPUP";
inline constexpr const char* CloseSoundSettingsPopup = "CLOSE_SOUND_SETTINGS_POPUP";
inline constexpr const char* OpenGenericPopup = "OPEN_GENERIC_POPUP";
inline constexpr const char* CloseGenericPopup = "CLOSE_GENERIC_POPUP";
inline constexpr const char* OpenMpp = "OPEN_MPP";
inline constexpr const char* OpenLuckyWheel = "OPEN_LUCKY_WHEEL";
inline constexpr const char* VideoAd = "OPEN_VIDEO_AD";
}  // namespace CommonApptimEventNames

/// Writes marks into the log, for a tool outside the game that measures the time between them. With a feature's id a
/// mark is written only while that flag is on.
class ApptimLogger {
 public:
  explicit ApptimLogger(Ref<ISegmentationProvider> flags) : _flags(std::move(flags)) {}
  void LogMark(const std::string& eventType, std::string_view featureId = {});
  void LogStart(const std::string& eventType, std::string_view featureId = {});
  void LogStop(const std::string& eventType, std::string_view featureId = {});

 private:
  bool Passes(std::string_view featureId) const { return featureId.empty() || _flags->IsActiveFeature(featureId); }

  Ref<ISegmentationProvider> _flags;
  Ref<ILogger> _logger = GetLogger<ApptimLogger>();
  std::map<std::string, int> _openSpans;
};

void InstallApptim(Container& container);

}  // namespace Common

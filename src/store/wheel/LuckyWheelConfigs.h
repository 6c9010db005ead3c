#pragma once
#include "common/configurations/SegmentedOptionProvider.h"
#include "common/options/Options.h"
#include "common/player/configs/LuckyWheelConfig.h"
#include "common/player/records/WheelRecords.h"

namespace Features::LuckyWheel {

namespace LuckyWheelConsts {
inline constexpr int EdgesCount = 8;
inline constexpr auto WedgeBlack = "BLACK";
inline constexpr auto LuckyWheelPopup = "LuckyWheelPopup", SuperLuckyWheelPopup = "SuperLuckyWheelPopup",
                      LuckyWheelPrize = "LuckyWheelPrize";
inline constexpr auto DrumRollAudioConfigKey = "SFX_Loops_drum_roll1_AudioConfig",
                      DrumRollAroundChannelName = "SFX_Loops_drum_roll1_AudioConfigChannel";
inline constexpr float DrumAudioFadeInDuration = 0.5f, CoinsAnimationDuration = 2;
}  // namespace LuckyWheelConsts

/// Eight wedges in the order of their indices, each with a reward, and at least one that can be drawn.
bool Validate(const Common::LuckyWheelConfigDataBase& config);

/// The free wheel of a player for whom the server has none.
Common::LuckyWheelConfigData GetDefaultWheel();

struct LuckyWheelConfigProvider : Common::SegmentedOptionProvider<Common::LuckyWheelConfigData> {
  using SegmentedOptionProvider::SegmentedOptionProvider;
  Common::LuckyWheelConfigData GetDefaultConfig() override { return GetDefaultWheel(); }
};

/// The last valid configuration of each wheel.
class LuckyWheelConfigs : public Object {
 public:
  LuckyWheelConfigs(Ref<Common::IOptionsMonitor<Common::LuckyWheelConfigData>> free,
                    Ref<Common::IOptionsMonitor<Common::SuperLuckyWheelConfigData>> super);

  const Common::LuckyWheelConfigData& Free() const { return _free; }
  /// It has no wedges until the server has sent a valid one.
  const Common::SuperLuckyWheelConfigData& Super() const { return _super; }
  /// What the player's paid wheel turns with: the wedges it was spun with, if it was.
  const Common::SuperLuckyWheelConfigData& SuperOf(const Common::LuckyWheelData& wheels) const;

 private:
  Common::LuckyWheelConfigData _free = GetDefaultWheel();
  Common::SuperLuckyWheelConfigData _super;
  Subscription _freeChanges, _superChanges;
};

}  // namespace Features::LuckyWheel

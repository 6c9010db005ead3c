/*
 * Declares the service that offers checked gem loot per mode and the one that offers the promotion
 * percentage at a level's end. Both read their configurations through options monitors. The loot
 * service builds its modes ahead and hands out parts of that stored set, while the promotion
 * service works out its answer on request.
 */
#pragma once
#include "common/flags/ISegmentationProvider.h"
#include "common/session/Session.h"
#include "farm/season/api/GemsAccumulation.h"
#include "farm/season/api/IFarmAnalytics.h"
#include "farm/season/gems/GemsConfigs.h"

namespace Features::GemsAccumulation {

inline constexpr size_t GameModesCount = 3;
using GemsAccumulationModesConfig = std::array<GemsAccumulationConfig, GameModesCount>;

/// Fails with Error unless every mode has a usable loot.
GemsAccumulationModesConfig ReadLootModes(const MyFarmLootRawConfig& raw);

/// An invalid configuration is reported, and the former one stays.
class GemsAccumulationConfigService : public Object, public IGemsAccumulationConfigService {
 public:
  GemsAccumulationConfigService(Ref<Common::IOptionsMonitor<MyFarmLootRawConfig>> raw,
                                Ref<Common::IUserSessionNotifier> session, Ref<Farm::IFarmAlerts> alerts)
      : _raw(std::move(raw)), _session(std::move(session)), _alerts(std::move(alerts)) {}

  // Until this has run, IsValid is false and GetConfig gives null. Further calls do nothing, so
  // the handlers are subscribed once.
  void Initialize() override;
  bool IsValid() const override { return _modes != nullptr; }
  // Null while there is no valid set, and for a mode outside the three.
  Ref<const GemsAccumulationConfig> GetConfig(Common::GamePriceMode mode) const override;

 private:
  void ProcessMyFarmLootConfig(const MyFarmLootRawConfig& raw);

  Ref<Common::IOptionsMonitor<MyFarmLootRawConfig>> _raw;
  Ref<Common::IUserSessionNotifier> _session;
  Ref<Farm::IFarmAlerts> _alerts;
  // Replaced as a whole and never altered in place, since callers may still hold a configuration
  // from the former set.
  Ref<const GemsAccumulationModesConfig> _modes;
  bool _isInitialized = false;
  Subscription _changes, _sessions;
};

class GemsPromotionService : public Object, public IGemsPromotionService {
 public:
  GemsPromotionService(Ref<Common::IOptionsMonitor<GemsPromotionRawConfig>> global,
                       Ref<Common::IOptionsMonitor<GemsPromotionPerModesRawConfig>> perMode,
                       Ref<Common::ISegmentationProvider> flags)
      : _global(std::move(global)), _perMode(std::move(perMode)), _flags(std::move(flags)) {}

  // The promotions by mode win if their feature is active and their list is complete; otherwise
  // the global percentage holds for every mode.
  std::int32_t GetPromotionPercentage(Common::GamePriceMode gameModePrice) const override;

 private:
  Ref<Common::IOptionsMonitor<GemsPromotionRawConfig>> _global;
  Ref<Common::IOptionsMonitor<GemsPromotionPerModesRawConfig>> _perMode;
  Ref<Common::ISegmentationProvider> _flags;
};

}  // namespace Features::GemsAccumulation

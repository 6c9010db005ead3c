#pragma once
#include "assets/download/AssetsFacade.h"
#include "common/configurations/SegmentedConfigsService.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/lifecycle/ILiveEvent.h"
#include "common/options/Options.h"
#include "common/player/repositories/IRepository.h"
#include "common/time/ITimeService.h"
#include "map/win-streak/api/WinStreak.h"
#include "map/win-streak/rules/WinStreakConfigs.h"
#include "net/flags/DefaultSegmentationProvider.h"

namespace Features::WinStreak {

using StreakRepository = Common::IRepository<Common::WinStreakPlayerData>;

/// Which configuration is current, and whether it is live.
class WinStreakFacade : public Object, public Common::IBootstrapInitialize, public Common::ILiveEvent {
 public:
  struct Needs {
    Ref<Common::ISegmentationProvider> Flags;
    Ref<Common::IOptionsMonitor<WinStreakPermanentConfigData>> Permanent;
    Ref<Common::IOptionsMonitor<WinStreakCrmConfigData>> Crm;
    Ref<Common::ISegmentedConfigsService> Configs;
    Ref<Common::DefaultSegmentationProvider> Answers;
    Ref<Common::ITimeService> Time;
    Ref<StreakRepository> Streak;
  };
  explicit WinStreakFacade(Needs needs) : _use(std::move(needs)) {}

  /// True tells that no live configuration had been seen before.
  Event<bool> ConfigReceived;

  Task<> Initialize() override;
  void LookForNextRun() override;
  bool IsActive() const;
  Common::WinStreakType CurrentConfigType() const;
  /// What a transition would grant now.
  int FreeCarrotsCount() const;
  /// An empty one while both flags are off.
  Ref<const WinStreakMainConfigData> GetCurrentConfig() const;
  /// Another one may be current once the server has answered this user, as on a new device or with another account.
  bool IsConfigAwaited() const;

 private:
  void OnConfigChanged();

  Needs _use;
  bool _wasEverActive = false;
  Subscription _permanentChanges, _crmChanges;
};

/// A streak begins only once its popup is on the device.
class WinStreakAssetsFacade : public Common::AssetsFacade {
 public:
  static constexpr auto PopupKey = "WinStreakMainPopup";

  WinStreakAssetsFacade(Ref<Common::IShadowPreloadAssetsController> downloads,
                        Ref<Common::IUserOnlineStatusProvider> online, Ref<WinStreakFacade> facade)
      : AssetsFacade(std::move(downloads), std::move(online)), _facade(std::move(facade)) {}

  bool ShouldPreloadAssets() const override { return _facade->IsActive() && !AreAssetsReady(); }

 private:
  std::optional<std::string> FeatureAssetKey() const override { return PopupKey; }

  Ref<WinStreakFacade> _facade;
};

}  // namespace Features::WinStreak

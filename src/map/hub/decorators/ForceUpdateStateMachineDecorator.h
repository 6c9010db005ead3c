#pragma once
#include "common/options/Options.h"
#include "common/player/configs/SegmentedConfig.h"
#include "framework/states/BaseStateMachineDecorator.h"
#include "presentation/flows/IStockPopups.h"

namespace Common {

/// Which version players must have, from the server.
struct ForceUpdateConfigData : SegmentedConfig {
  static constexpr auto ConfigId = "version_force_update_v2";
  std::string MinVersion;
  std::string VersionUpdateTextHead, VersionUpdateTextBody;  ///< terms; empty: the usual texts
  static void Describe(Fields<ForceUpdateConfigData>& f);
};

/// Tells once that a newer version of the application is needed.
class ForceUpdateStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  ForceUpdateStateMachineDecorator(Ref<IOptionsMonitor<ForceUpdateConfigData>> config, Ref<IStockPopups> popups)
      : _configMonitor(std::move(config)), _popups(std::move(popups)) {}
  Task<> OnAfterStop(Ref<ControllerBase> state, const StateStack& stacked) override;

 protected:
  Task<> OnInitialize(IStackController* machine, CancellationToken token) override;

 private:
  void OnConfigChange(const ForceUpdateConfigData& config);
  bool NeedToShowForceUpdatePopup(const ForceUpdateConfigData& config) const;
  StackEntry PopupFor(const ForceUpdateConfigData& config);

  Ref<IOptionsMonitor<ForceUpdateConfigData>> _configMonitor;
  Ref<IStockPopups> _popups;
  bool _popupIsShown = false;
};

}  // namespace Common

#pragma once
#include "common/finance/RewardFormats.h"
#include "framework/states/BaseStateMachineDecorator.h"
#include "map/harvest/api/Harvest.h"
#include "map/harvest/api/HarvestButtonView.h"
#include "map/scene/canvas/MapCanvas.h"
#include "presentation/finance/TransactionParticleProvider.h"
#include "presentation/flows/Background.h"
#include "presentation/windows/WindowState.h"
#include "session/compliance/api/ISupportRestorePopupState.h"
#include "session/compliance/restore/SupportRestorePopupView.h"
#include "session/compliance/restore/SupportRestores.h"

namespace Features::Compliance {

/// Begins the map anew, from the record that a restore has changed.
class SupportServiceRestoreReloadState : public State<> {
 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
};

struct SupportRestorePopupRequest {
  Ref<const Compliance::RestoreData> RestoreData;
  StackEntry ReloadState;
};

/// Shows a restore and applies it when the player has collected. Stopped before that, it leaves the restore waiting.
class SupportServiceRestorePopupState : public Common::WindowState<SupportRestorePopupView, SupportRestorePopupRequest>,
                                        public Common::UseBackgroundAttribute,
                                        public ISupportRestorePopupState {
 public:
  struct Needs {
    Ref<SupportServiceRewardsController> Restores;
    Ref<Map::Views::MapCanvas> Canvas;
    Ref<Common::IRewardFormatConverterFacade> Formats;
    Ref<Common::ITransactionParticleProvider> Particles;
    Ref<Harvest::IHarvestTimerController> HarvestTimer;
    Ref<Harvest::HarvestAreaViewModel> HarvestArea;
  };
  explicit SupportServiceRestorePopupState(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnClose() override { return {}; }
  /// A popup that fails would come again and again, so the restore is applied without it.
  StackInstruction AfterFailure() override;

 private:
  const RestoreData& Restore() const { return *Payload().RestoreData; }
  StackInstruction NextState() const;
  Task<> AnimateRewardsParticles();
  Task<> AnimateTurboHarvestReward();

  Needs _use;
};

/// Brings restores onto the map whenever the hub is alone. One with nothing to show is applied at once.
class RestoreStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  RestoreStateMachineDecorator(Ref<SupportServiceRewardsController> restores,
                               Factory<SupportServiceRestorePopupState> popup,
                               Factory<SupportServiceRestoreReloadState> reload)
      : _restores(std::move(restores)), _popup(std::move(popup)), _reload(std::move(reload)) {}
  Task<> OnAfterStop(Ref<ControllerBase> state, const StateStack& stacked) override;

 protected:
  Task<> OnInitialize(IStackController* machine, CancellationToken token) override;

 private:
  void ShowIfHubIsAlone();
  /// None when no restore needs a state.
  StackEntry ChooseState();

  Ref<SupportServiceRewardsController> _restores;
  Factory<SupportServiceRestorePopupState> _popup;
  Factory<SupportServiceRestoreReloadState> _reload;
};

}  // namespace Features::Compliance

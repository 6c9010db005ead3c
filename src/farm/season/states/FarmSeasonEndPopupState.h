#pragma once
#include "common/lifecycle/IRootStateTracker.h"
#include "farm/season/popups/SeasonEndPopupView.h"
#include "farm/season/prizes/SeasonExchange.h"
#include "map/scene/api/RootMapState.h"
#include "presentation/finance/TransactionParticleProvider.h"
#include "presentation/windows/WindowState.h"
#include "presentation/windows/background/BackgroundCanvas.h"

namespace Features::Farm {

/// Exchanges the gems of an ended season, thanks the player and pays the rewards, if any. On the map it goes back. On
/// the farm it leaves for the map once the season is over, also when the exchange has to wait.
class FarmSeasonEndPopupState : public Common::WindowState<SeasonEndPopupView> {
 public:
  struct Needs {
    Ref<SeasonExchange> Exchange;
    Ref<FarmPrizes> Prizes;
    Ref<SeasonProgressRepository> Stored;
    Ref<IFarmService> Farm;
    Ref<IFarmAnalytics> Analytics;
    Ref<Common::IRootStateTracker> Root;
    Ref<Common::IBackgroundCanvasViewModel> Canvas;
    Ref<Common::IRewardFormatConverterFacade> Formats;
    Ref<Common::ITransactionParticleProvider> Particles;
    Factory<Common::RootMapState> Map;
  };
  explicit FarmSeasonEndPopupState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  /// The button of the thanks, then that of the rewards; the back key stands for both.
  Task<> OnClose() override;
  StackInstruction AfterFailure() override { return ExitFromPopup(); }
  Task<> GemsExchangeFlow(CancellationToken token);
  Task<> AnimateGemsParticles(CancellationToken token);
  Task<> Collect(CancellationToken token);
  StackInstruction ExitFromPopup();

  Needs _use;
  Ref<const FarmExchangeData> _exchange;
  Common::RewardList _seasonEndRewards;
  bool _areRewardsShown = false;
};

}  // namespace Features::Farm

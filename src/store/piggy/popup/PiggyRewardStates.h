#pragma once
#include "common/finance/FinanceProcessor.h"
#include "common/finance/RewardFormats.h"
#include "common/finance/meters/TransactionAnimation.h"
#include "common/player/repositories/SaveNotifier.h"
#include "map/harvest/api/Harvest.h"
#include "map/harvest/api/HarvestButtonView.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/finance/CreditsMeterView.h"
#include "presentation/finance/TransactionParticleProvider.h"
#include "presentation/windows/background/BackgroundCanvas.h"
#include "session/sync/api/Sync.h"
#include "store/piggy/map/PiggyOnMap.h"
#include "store/piggy/popup/PiggyPopupData.h"
#include "store/piggy/views/PiggyPopupView.h"
#include "store/purchase/api/PurchasePopupViews.h"

// The two states in which credits go from the piggy to the meter.

namespace Features::Piggy {

struct PiggyMeterNeeds {
  Ref<Common::CreditsMeterViewModel> Meter;
  Ref<Common::ITransactionAnimationController> Counting;
  Ref<Common::ITransactionParticleProvider> Particles;
  Ref<Common::IBackgroundCanvasViewModel> Canvas;

  /// Puts the meter above the popup.
  void Lift() const;
  /// However the state ends, the meter is back in its place afterwards and shows the whole balance.
  void RestoreWith(ControllerBase& state) const;
};

using PiggyPurchaseRewardsView = Payments::PurchaseSuccessPopupView;

/// Empties a bought piggy, shows what came on top, and ends the popup. It changes no balance.
class PiggyPopupRewardState : public State<>, public Common::OpensViews {
 public:
  struct Needs {
    Ref<PiggyService> Service;
    Ref<IPiggyProgress> Progress;
    Ref<PiggyPopupStateData> Data;
    Ref<PiggyPopupView> View;
    Ref<PiggyOnMapViewModel> FigureOnMap;
    Ref<Common::IRewardFormatConverterFacade> Formats;
    Ref<Harvest::IHarvestTimerController> HarvestTimer;
    Ref<Harvest::HarvestAreaViewModel> HarvestArea;
    Ref<Common::AudioManager> Audio;
    PiggyMeterNeeds Credits;
  };
  explicit PiggyPopupRewardState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  void FadeBackgroundMusic(bool isActive) const;
  void UpdatePurchaseAnimationProgress(bool isStarted) const;

  Task<> ShowRewards(CancellationToken token);
  Task<> RunCreditsMeterAnimation(CancellationToken token);
  Task<> CollectExtraRewards(Engine::Link<PiggyPurchaseRewardsView> view, CancellationToken token);
  void AnimateTurboHarvestReward(Engine::vec3 from) const;

  Needs _use;
};

/// Collects the free credits from the server. It goes back whatever comes of that.
class PiggyCollectFreemiumState : public State<> {
 public:
  struct Needs {
    Ref<PiggyService> Service;
    Ref<IPiggyProgress> Progress;
    Ref<IPiggyFacade> Facade;
    Ref<PiggyPopupView> View;
    Ref<Common::IRepository<Common::PlayerData>> Player;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::IRequestSaveNotifier> Saves;
    Ref<Common::ISyncService> Sync;
    PiggyMeterNeeds Credits;
  };
  explicit PiggyCollectFreemiumState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  /// Saves the credits together with their receipt. False for credits that a game which ended then has granted already.
  bool Grant(std::int64_t amount, bool useDefaultAnimation) const;
  Task<> AnimateCredits(std::int64_t amount, CancellationToken token);
  Task<> RefreshStatus(CancellationToken token);

  Needs _use;
};

}  // namespace Features::Piggy

#pragma once
#include "common/finance/FeatureGoods.h"
#include "common/finance/FinanceProcessor.h"
#include "common/flags/FeatureProvider.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "farm/season/api/IFarmService.h"
#include "framework/controllers/KeepsPayload.h"
#include "map/harvest/api/Harvest.h"
#include "presentation/finance/TransactionParticleProvider.h"
#include "store/offers/messages/PushedInApps.h"

namespace Features::Offers {

enum class InAppCollectRewardStatus {
  Undefined,  ///< the message has no bonus
  Collected,
  FailedNoInternet,  ///< also when the server's answer didn't come
  FailedNoBonus,     ///< the server has refused
  ViewOnly,
};

struct InAppCollectRewardPayload {
  InAppRef ActiveInAppInfo;
  Engine::Link<Engine::Node> ParticlesParentTransform, ParticlesAnchorTransform;
};

/// Collects a message's bonus. It is granted only when the server has accepted that, and the record gets a receipt with
/// it: the same answer a second time pays nothing.
class InAppCollectRewardController
    : public KeepsPayload<ControllerWithResult<InAppCollectRewardPayload, InAppCollectRewardStatus>> {
 public:
  struct Needs {
    Ref<InAppsService> InApps;
    Ref<StoredInAppsProvider> Stored;
    Ref<InAppsObserver> Observer;
    Ref<InAppsNotifier> Notifier;
    Ref<InAppsConfirmationHandler> Confirmations;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Common::ISyncService> Sync;
    Ref<Common::IRepository<Common::PlayerData>> Player;
    Ref<Common::IRequestSaveNotifier> Save;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::ILevelCostProvider> LevelCost;
    Ref<Common::ITransactionParticleProvider> Particles;
    Ref<Harvest::IHarvestTimerController> HarvestTimer;
    Ref<Farm::IFarmService> Farm;
    Ref<Common::IFeatureProvider> Features;
  };
  explicit InAppCollectRewardController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<InAppCollectRewardStatus> RunningForResult(CancellationToken token) override;
  Task<InAppCollectRewardStatus> CollectInAppReward(InAppRef inApp, CancellationToken token);
  void CollectInAppBonus(const InAppRef& inApp, const Zeb::InApps::Bonus& granted);
  void PlayGeneralRewardParticles(const Common::RewardList& rewards) const;

  Needs _use;
};

}  // namespace Features::Offers

#pragma once
#include "base/Cancellation.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/finance/FinanceProcessor.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/rewards/Transactions.h"
#include "common/time/ITimeService.h"
#include "engine/scene/Link.h"
#include "engine/scene/Node.h"
#include "framework/controllers/Controller.h"
#include "map/animals/ZavMapView.h"
#include "map/scene/canvas/MapCanvas.h"
#include "map/scene/field/MapFieldView.h"
#include "presentation/finance/TransactionParticleProvider.h"
#include "presentation/windows/OpensViews.h"

namespace Features::AnimalsOnMap {

namespace ZavMapConfig {
inline constexpr int ZavLockDuration = 3 * 3600;  ///< seconds
inline constexpr int ZavCollectAmount = 50, ZavCollectMax = 500;
}  // namespace ZavMapConfig

/// Shows the dog below the node of its spot. Each bark pays a few credits; after ten the dog rests for some hours.
class ZavController : public Controller<Engine::Link<Engine::Node>>, public Common::OpensViews {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::ITimeService> Time;
    Ref<Common::ITransactionParticleProvider> Particles;
    Ref<Common::CommonEventFactory> Events;
    Ref<Common::IAnalyticsStream> Analytics;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Map::Views::MapCanvas> Canvas;
    Ref<Map::Views::MapFieldView> Field;
  };
  explicit ZavController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Engine::Link<Engine::Node> spot, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

  void OnZavClicked();
  void RewardFromZav();
  void SendZavBonusEvent(std::int64_t count, std::int64_t total) const;
  void FlyCoins(Ref<Common::IReward> reward) const;

  Needs _use;
  Engine::Link<ZavMapView> _zavMapView;
  Engine::Link<Engine::Node> _coinsStart;  // on the canvas, where the coins fly
};

}  // namespace Features::AnimalsOnMap

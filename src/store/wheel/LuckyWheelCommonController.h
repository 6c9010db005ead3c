#pragma once
#include "base/Cancellation.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/ShopProduct.h"
#include "common/player/records/WheelRecords.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "engine/scene/Link.h"
#include "engine/scene/Node.h"
#include "framework/controllers/Controller.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/windows/OpensViews.h"
#include "store/wheel/LuckyWheelAnalytics.h"
#include "store/wheel/LuckyWheelConfigs.h"
#include "store/wheel/LuckyWheelRewardsController.h"
#include "store/wheel/api/LuckyWheelState.h"
#include "store/wheel/views/LuckyWheelPopupView.h"

namespace Features::LuckyWheel {

/// One visit, shared by the main controller and its wheels.
struct LuckyWheelStateData {
  Engine::Link<Engine::Node> ParentTransform;
  LuckyWheelRequestSource LuckyWheelSource{};
  CancellationToken CoinsWait;            ///< the credits meter counts the prizes up when this is cancelled
  Ref<Common::ShopProduct> Product = {};  ///< of the paid wheel; it may arrive while the free one turns

  bool ShouldTransitToSuperLuckyWheel() const { return Product != nullptr; }
};

/// The free wheel. Its wedge is drawn before the popup opens, and paid when the pointer has stopped on it. From the
/// spin until then it stands in the player's record: after a game that ended in between, the next free wheel stops
/// there too.
class LuckyWheelCommonController : public Controller<Ref<LuckyWheelStateData>>, public Common::OpensViews {
 public:
  struct Needs {
    Ref<LuckyWheelConfigs> Configs;
    Ref<LuckyWheelRewardsController> Rewards;
    Ref<LuckyWheelAnalytics> Analytics;
    Ref<Common::IRepository<Common::LuckyWheelData>> Wheels;
    Ref<Common::IRepository<Common::PlayerData>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Common::IRequestSaveNotifier> Save;
    Ref<Common::AudioManager> Audio;
  };
  explicit LuckyWheelCommonController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Ref<LuckyWheelStateData> visit, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  void StoreSpin();
  void ChargeWheel() const;

  Needs _use;
  Ref<LuckyWheelStateData> _visit;
  Common::LuckyWheelConfigData _wheel;
  Engine::Link<LuckyWheelPopupView> _view;
};

}  // namespace Features::LuckyWheel

#pragma once
#include "framework/states/State.h"
#include "map/harvest/api/Harvest.h"
#include "map/harvest/api/HarvestButtonView.h"
#include "presentation/finance/TransactionParticleProvider.h"
#include "presentation/flows/Background.h"
#include "presentation/windows/OpensViews.h"
#include "store/purchase/api/PurchasePopupViews.h"
#include "store/shop/promo/MppService.h"

namespace Features::Store {

struct MppStatePayload {
  Engine::Link<Engine::Node> ParentTransform;
};

/// Hands over one bonus of the make-purchase promo, if one waits. The goods are granted when the player has claimed
/// them; until then the bonus stays on the server.
class MppState : public State<MppStatePayload>, public Common::OpensViews {
 public:
  static constexpr auto PopupKey = "MppPopup";
  struct Needs {
    Ref<MppService> Promo;
    Ref<MppAnalytics> Analytics;
    Ref<Common::IRewardFormatConverterFacade> Formats;
    Ref<Common::ITransactionParticleProvider> Particles;
    Ref<Harvest::IHarvestTimerController> HarvestTimer;
    Ref<Harvest::HarvestAreaViewModel> HarvestArea;
  };
  explicit MppState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(MppStatePayload payload, CancellationToken) override {
    _parent = payload.ParentTransform;
    return {};
  }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> CollectWithRewardsPopup(Common::Bonus bonus, CancellationToken token);
  void StartTurboHarvest(Engine::vec3 from);

  Needs _use;
  Engine::Link<Engine::Node> _parent;
};

}  // namespace Features::Store

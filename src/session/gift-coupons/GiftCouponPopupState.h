/*
 * Declares the popup state that pays a waiting coupon and presents it, together with its
 * configurable text and the services it works with. The coupon comes from the GiftCouponsData
 * record and not as a payload, so the state can be opened with no argument. Its members carry the
 * result of OnInitialize over to RunningForResult and OnDispose.
 */
#pragma once
#include "common/finance/FinanceProcessor.h"
#include "common/finance/RewardConversion.h"
#include "common/finance/RewardFormats.h"
#include "common/finance/meters/TransactionAnimation.h"
#include "common/options/Options.h"
#include "common/player/configs/SegmentedConfig.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/SaveNotifier.h"
#include "framework/states/State.h"
#include "map/harvest/api/Harvest.h"
#include "map/harvest/api/HarvestButtonView.h"
#include "map/hub/api/GiftCouponBonusEventSender.h"
#include "map/hub/api/GiftCouponPopupView.h"
#include "map/scene/canvas/MapCanvas.h"
#include "presentation/finance/TransactionParticleProvider.h"
#include "presentation/flows/Background.h"
#include "presentation/windows/OpensViews.h"
#include "session/device/api/Attribution.h"
#include "session/gift-coupons/GiftCouponsRepository.h"

namespace Common::GiftCoupons {

struct GiftCouponLabelsConfig : SegmentedConfig {
  static constexpr auto ConfigId = "dezuze_labels";
  std::string CouponCollectedMessage;  ///< empty: the game's own text
  static void Describe(Fields<GiftCouponLabelsConfig>& f) {
    f("msg.coupon.collected", &GiftCouponLabelsConfig::CouponCollectedMessage);
  }
};

/// Pays the coupon that waits in the record, and then shows it. A popup that fails or is cut short loses nothing.
class GiftCouponPopupState : public State<>, public OpensViews, public UseBackgroundAttribute {
 public:
  // Everything the state uses from outside, passed in as one bundle and kept for its lifetime.
  struct Needs {
    Ref<IRepository<GiftCouponsData>> Coupons;
    Ref<IRepository<PlayerData>> Player;
    Ref<IFinanceProcessor> Finance;
    Ref<ILevelCostProvider> LevelCost;
    Ref<IRequestSaveNotifier> Save;
    Ref<IRewardFormatConverterFacade> Formats;
    Ref<IOptionsMonitor<GiftCouponLabelsConfig>> Labels;
    Ref<Features::Map::Views::MapCanvas> Canvas;
    Ref<ITransactionParticleProvider> Particles;
    Ref<ITransactionAnimationController> Meters;
    Ref<Features::Harvest::HarvestAreaViewModel> HarvestArea;
    Ref<Features::Harvest::IHarvestTimerController> HarvestTimer;
    Factory<Features::Hub::GiftCouponBonusEventSenderController> EventSender;
    Ref<Features::Device::QuillfenData> Attribution;
  };
  explicit GiftCouponPopupState(Needs needs) : _use(std::move(needs)) {}

 protected:
  // Returns with no view where no coupon waits or its receipt is already in the player's record.
  Task<> OnInitialize(CancellationToken token) override;
  // Goes straight back if OnInitialize left no view.
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  void OnDispose() override;

 private:
  // Needs _reward to be set. It adds the receipt, pays, asks for a save and clears the coupon, in
  // that order.
  void ProcessCouponReward();
  void ClearCoupon();
  // Reads _reward as well as the coupon, so it has to follow GetReward.
  Task<> SendGiftCouponBonusEvent(Coupon coupon, CancellationToken token);
  void AnimateTurboHarvestReward();

  Needs _use;
  // Null until an unpaid coupon is found; OnDispose takes null as nothing to make up for.
  Ref<RewardWithAmount> _reward;
  std::string _message;
  Ref<Features::Hub::GiftCouponPopupView> _view;  // none with nothing to show
  // True once the map has been told of the reward, after which OnDispose leaves it alone.
  bool _isHandedOver = false;
};

}  // namespace Common::GiftCoupons

/*
 * Wires the gift coupon feature into the container and opens its popup on the map. The service
 * collects a coupon into the shared record, and the decorator watches that record from the hub's
 * state machine. It looks on each frame and after a state stops, and shows the popup when nothing
 * stands in the way. The record is the only link between the two.
 */
#include "session/gift-coupons/GiftCouponsInstaller.h"

#include "base/FrameLoop.h"
#include "common/configurations/SegmentedOptionProvider.h"
#include "framework/states/BaseStateMachineDecorator.h"
#include "map/hub/api/MapDecorators.h"
#include "session/gift-coupons/GiftCouponPopupState.h"
#include "session/gift-coupons/GiftCouponsService.h"

namespace Common::GiftCoupons {
namespace {
/// Opens the popup of a collected coupon as soon as the hub is alone and the player's record sure to stay.
class GiftCouponsStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  GiftCouponsStateMachineDecorator(Ref<IRepository<GiftCouponsData>> coupons, Ref<ISyncService> sync,
                                   Factory<GiftCouponPopupState> popup)
      : _coupons(std::move(coupons)), _sync(std::move(sync)), _popup(std::move(popup)) {}

  Task<> OnAfterStop(Ref<ControllerBase>, const StateStack&) override {
    TryShow();
    return {};
  }

 private:
  Task<> OnInitialize(IStackController* machine, CancellationToken token) override {
    // A coupon can arrive while no state changes, so the check after a stop wouldn't be enough.
    Subscriptions().Attach(FrameLoop::Main().Attach(FramePoint::Update, [this] { TryShow(); }));
    return BaseStateMachineDecorator::OnInitialize(machine, std::move(token));
  }
  void TryShow() {
    // If a sync replaced the player's record after the payment, the reward could be lost while the
    // coupon is already cleared.
    if (!_coupons->Get()->CollectedCoupon || _sync->MayReplaceRecord()) return;
    // A stack of one means that no other state lies over the hub, and a pending switch would soon
    // change that.
    if (_stackController->StackSize() != 1 || _stackController->HasPendingSwitch()) return;
    _stackController->ShowNow(StateMachineTools::GoTo(_popup).WithoutPayload());
  }

  Ref<IRepository<GiftCouponsData>> _coupons;
  Ref<ISyncService> _sync;
  Factory<GiftCouponPopupState> _popup;
};
}  // namespace

void InstallGiftCoupons(Container& container) {
  container.Bind<CouponsApiService>().Single();
  container.Bind<SegmentedOptionProvider<GiftCouponLabelsConfig>>().As<IOptionsRegistrator>().Single();
  container.Bind<GiftCouponsRepository>()
      .As<IRepository<GiftCouponsData>, Features::Compliance::IPlayerTraces>()
      .Single();
  // Bound as IBootstrapInitialize, by which startup can reach Initialize, where the service
  // subscribes to links and frames.
  container.Bind<GiftCouponsService>().As<IBootstrapInitialize>().Single();
  // Not Single: the reward and the handover flag belong to one showing.
  container.Bind<GiftCouponPopupState>();
  container.Bind<GiftCouponsStateMachineDecorator>().Joins<Features::Hub::MapDecorators>("GiftCoupons");
}

}  // namespace Common::GiftCoupons

#include "session/gift-coupons/GiftCouponsInstaller.h"

#include "common/configurations/SegmentedOptionProvider.h"
#include "framework/states/BaseStateMachineDecorator.h"
#include "map/hub/api/MapDecorators.h"
#include "session/gift-coupons/GiftCouponPopupState.h"
#include "session/gift-coupons/GiftCouponsService.h"

namespace Common::GiftCoupons {
namespace {
/// Opens the popup of a collected coupon as soon as the hub is alone.
class GiftCouponsStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  GiftCouponsStateMachineDecorator(Ref<IRepository<GiftCouponsData>> coupons, Factory<GiftCouponPopupState> popup)
      : _coupons(std::move(coupons)), _popup(std::move(popup)) {}

  Task<> OnAfterStop(Ref<ControllerBase>, const StateStack&) override {
    TryShow();
    return {};
  }

 private:
  Task<> OnInitialize(IStackController* machine, CancellationToken token) override {
    Subscriptions().Attach(_coupons->OnUpdated.Subscribe(this, [this](auto&) { TryShow(); }));
    return BaseStateMachineDecorator::OnInitialize(machine, std::move(token));
  }
  void TryShow() {
    if (!_coupons->Get()->CollectedCoupon) return;
    if (_stackController->StackSize() != 1 || _stackController->HasPendingSwitch()) return;
    _stackController->ShowNow(StateMachineTools::GoTo(_popup).WithoutPayload());
  }

  Ref<IRepository<GiftCouponsData>> _coupons;
  Factory<GiftCouponPopupState> _popup;
};
}  // namespace

void InstallGiftCoupons(Container& container) {
  container.Bind<CouponsApiService>().Single();
  container.Bind<SegmentedOptionProvider<GiftCouponLabelsConfig>>().As<IOptionsRegistrator>().Single();
  container.Bind<GiftCouponsRepository>()
      .As<IRepository<GiftCouponsData>, Features::Compliance::IPlayerTraces>()
      .Single();
  container.Bind<GiftCouponsService>().As<IBootstrapInitialize>().Single();
  container.Bind<GiftCouponPopupState>();
  container.Bind<GiftCouponsStateMachineDecorator>().Joins<Features::Hub::MapDecorators>("GiftCoupons");
}

}  // namespace Common::GiftCoupons

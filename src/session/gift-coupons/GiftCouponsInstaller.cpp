#include "session/gift-coupons/GiftCouponsInstaller.h"

#include "base/FrameLoop.h"
#include "common/configurations/SegmentedOptionProvider.h"
#include "framework/states/BaseStateMachineDecorator.h"
#include "map/hub/api/MapDecorators.h"
#include "presentation/flows/Loader.h"
#include "presentation/localization/Terms.h"
#include "presentation/windows/popups/PopupStates.h"
#include "session/gift-coupons/GiftCouponPopupState.h"
#include "session/gift-coupons/GiftCouponsService.h"

namespace Common::GiftCoupons {
namespace {
/// Opens the popup of a collected coupon as soon as the hub is alone and the player's record sure to stay, or says that
/// a link has brought none.
class GiftCouponsStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  struct Needs {
    Ref<IRepository<GiftCouponsData>> Coupons;
    Ref<ISyncService> Sync;
    Ref<IOverlayCanvas> Overlay;
    Factory<GiftCouponPopupState> Popup;
    Factory<GenericPopupStateWithBackground> Message;
  };
  explicit GiftCouponsStateMachineDecorator(Needs needs) : _use(std::move(needs)) {}

  Task<> OnAfterStop(Ref<ControllerBase>, const StateStack&) override {
    TryShow();
    return {};
  }

 private:
  Task<> OnInitialize(IStackController* machine, CancellationToken token) override {
    Subscriptions().Attach(FrameLoop::Main().Attach(FramePoint::Update, [this] { TryShow(); }));
    return BaseStateMachineDecorator::OnInitialize(machine, std::move(token));
  }
  void TryShow() {
    using StateMachineTools::GoTo;
    auto data = _use.Coupons->Get();
    if (data->CollectedCoupon ? _use.Sync->MayReplaceRecord() : !data->IsRefused) return;
    if (_stackController->StackSize() != 1 || _stackController->HasPendingSwitch()) return;
    if (data->CollectedCoupon) return _stackController->ShowNow(GoTo(_use.Popup).WithoutPayload());
    _stackController->ShowNow(GoTo(_use.Message).WithPayload(Refusal()));
    Update(*_use.Coupons, [](auto& coupons) { coupons.IsRefused = false; });
  }
  GenericPopupRequest Refusal() const {
    using namespace Localization::Map;
    return {_use.Overlay->Transform(),
            GetTranslation(Popups_GiftCouponPopup_RefusedTitle),
            GetTranslation(Popups_GiftCouponPopup_RefusedText),
            {PopupButtonConfiguration::GoldOk()},
            PopupClosing::Backdrop};
  }

  Needs _use;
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

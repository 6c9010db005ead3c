#pragma once
#include "base/Container.h"
#include "common/data/LoaderType.h"
#include "framework/controllers/KeepsPayload.h"
#include "store/purchase/api/IPaymentsFacade.h"

namespace Common {
class LoaderController;
}

namespace Features::Payments {

struct PurchaseWithLoaderRequest {
  PurchaseRequest Purchase;
  Common::LoaderType Loader = Common::LoaderType::PurchasingShop();
  /// Looks at the product's page again before anything is paid, and buys nothing when the product has changed.
  bool LooksFirst = false;
};

/// Buys while a loader covers the screen. A purchase that throws is logged and answered as a failure, so that the
/// screen stays usable. Run it with RunToDisposeForResult.
class PurchaseWithLoaderController
    : public KeepsPayload<ControllerWithResult<PurchaseWithLoaderRequest, PurchasingResultDescription>> {
 public:
  PurchaseWithLoaderController(Ref<IPaymentsFacade> payments, Factory<Common::LoaderController> loader)
      : _payments(std::move(payments)), _loader(std::move(loader)) {}

 private:
  Task<PurchasingResultDescription> RunningForResult(CancellationToken token) override;
  Task<PurchasingResultDescription> Purchase(CancellationToken token);

  Ref<IPaymentsFacade> _payments;
  Factory<Common::LoaderController> _loader;
};

}  // namespace Features::Payments

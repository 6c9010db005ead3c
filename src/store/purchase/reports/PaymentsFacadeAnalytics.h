/*
 * Declares the listener between the payments facade and the attribution service. Both handlers are
 * private and run only through the subscriptions made in Initialize.
 */
#pragma once
#include "base/Container.h"
#include "common/analytics/IBiAnalyticsService.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/startup/Initialize.h"
#include "store/purchase/api/IPaymentsFacade.h"
#include "store/purchase/api/IPurchaseCountController.h"
#include "store/purchase/reports/PaymentsAnalytics.h"
#include "store/purchase/store/Receipts.h"

namespace Features::Payments {

/// Hands each finalized purchase to the attribution service, and records that service's verdict. No goods depend on it.
class PaymentsFacadeAnalytics : public Object, public Common::IBootstrapInitialize {
 public:
  struct Needs {
    Ref<IPaymentsFacade> Payments;
    Ref<ReceiptInspector> Receipts;
    Ref<PaymentsAnalytics> Analytics;
    // Receives a purchase record for each verdict while RemovePurchaseV2Data is off.
    Ref<IPurchaseCountController> Count;
    Ref<Common::ISegmentationProvider> Flags;
    Ref<Common::IDeviceInfo> DeviceInfo;
    Ref<Common::ITimeService> Time;
    Ref<Device::IPurchaseAttribution> Attribution;
    Ref<Common::IBiAnalyticsService> Milestones;
  };
  explicit PaymentsFacadeAnalytics(Needs needs) : _use(std::move(needs)) {}
  // Purchases finalized before this call are not handed to the attribution service.
  Task<> Initialize() override;

 private:
  // Needs a purchase whose local entry is set.
  void ValidatePurchase(const FinalizedPurchaseInfo& purchase);
  // Runs for both outcomes; success decides the verdict that is recorded.
  void FinishReceiptValidationInQuillfen(bool success, const Device::ValidatedProductDescription& purchase);

  Needs _use;
  Subscription _finalized, _validated;
};

}  // namespace Features::Payments

/*
 * Declares the reporting side of purchases, with one method for each step or failure. The methods
 * are const and keep no state between calls, so the caller is responsible for calling them at the
 * right moment and only once per step. Purchase events read the entry's Product without a check,
 * so it must be set.
 */
#pragma once
#include "common/analytics/CommonAnalytics.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/time/ITimeService.h"
#include "net/platform/DeviceInfo.h"
#include "session/device/api/RevenueAttribution.h"
#include "store/purchase/api/PaymentRecords.h"

namespace Features::Payments {

/// Turns the steps of a purchase into events and error reports.
class PaymentsAnalytics : public Object {
 public:
  using Entry = Common::LocalPurchaseDataEntry;
  struct Needs {
    // Read anew for each event made from an entry, for the level and the VIP points.
    Ref<Common::IRepository<Common::PlayerData>> Player;
    // Supplies the user id of the fallback event.
    Ref<Common::IRepository<Common::UnsyncedData>> Device;
    // Receives the events, while the error reports go through Reports.
    Ref<Common::IAnalyticsStream> Stream;
    Ref<Common::CommonEventFactory> Events;
    Ref<Common::CommonAnalytics> Reports;
    Ref<Common::IDeviceInfo> DeviceInfo;
    Ref<Common::ITimeService> Time;
  };
  explicit PaymentsAnalytics(Needs needs) : _use(std::move(needs)) {}

  void LogPurchaseStartedEvent(const Entry& entry) const;
  void LogPurchaseCancelledEvent(const Entry& entry) const;
  // The store's error text fills both iap_error and iap_error_type.
  void LogPurchaseFailedEvent(const Entry& entry, const std::string& storeError) const;
  void LogActualizeTransactionFailedEvent(const Entry& entry) const;
  // The price is a parameter because the entry itself holds none; LogConsumedEvent needs it for
  // the same reason.
  void LogPurchasedEvent(const Entry& entry, const StoreProductInfo& price) const;
  void AppLogTransactionShouldBeClosedReceived(const Entry& entry) const;
  // Doesn't check that the purchase is the first; the caller has to know.
  void LogFirstTimePurchaseEvent(const Entry& entry) const;
  void LogConsumedEvent(const Entry& entry, const StoreProductInfo& price) const;
  void LogPurchaseFinishedEvent(const Entry& entry) const;
  // For a purchase that finished while no entry for it was at hand.
  void LogPurchaseFinishedWithoutLocalEntryEvent(const std::string& productId) const;

  // Sent after the attribution service has checked the receipt.
  void LogInvalidIap(const Device::ValidatedProductDescription& purchase) const;
  // The verdict is sent along as text, so this event serves valid and invalid purchases alike.
  void LogFallbackPurchaseEvent(const Device::ValidatedProductDescription& purchase,
                                Common::ValidationType validationType) const;

  // Error reports.
  void LogInitializeStoreProductFailed(const std::string& error) const;
  // LogProductNotRegistered goes through this one with a fixed text.
  void LogInitializeStoreProductCommandError(const std::string& error, const std::string& productId) const;
  void LogProductNotRegistered(const std::string& productId) const;
  void LogUnregisteredProductOnPurchase(const std::string& productId) const;
  void LogUnknownOriginOfPurchaseError(const std::string& productId) const;
  void LogStartPurchasingFailed(const std::string& error, const std::string& productId) const;
  void LogUnrecoverablePurchasedProduct(const std::string& productId) const;
  // Takes no argument, since the product that would name the failure is the thing that is null.
  void LogConsumeFailedProductIsNull() const;
  void LogConsumeFailedLocalDataIsNull(const std::string& productId) const;

 private:
  /// Every field that an event of this purchase may carry.
  EventStream::Event FactsOf(const Entry& entry, const StoreProductInfo& price = {}) const;
  /// The fields are names with blanks between them. One that ends in "?" is left out while it has no value.
  void Send(const char* name, const EventStream::Event& facts, const std::string& fields) const;

  Needs _use;
};

}  // namespace Features::Payments

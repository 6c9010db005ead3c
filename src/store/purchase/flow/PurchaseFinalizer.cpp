/*
 * Carries a payment from the store's answer to its end in one coroutine per check: wait for the
 * turn, look among the grants already made, get a verdict from the device or the server, act on
 * it. The verdict is passed on through the status of the local entry, not through return values. A
 * check that stays undecided launches its successor, so retries form a chain in the background. A
 * product that its screen has to consume is left with its payment id in _rewardedIds until
 * ConsumeShopProduct is called for it.
 */
#include "store/purchase/flow/PurchaseFinalizer.h"

#include "base/FrameLoop.h"
#include "common/player/purchases/ShopProducts.h"
#include "store/purchase/api/ShopProductExtensions.h"

namespace Features::Payments {

static PurchasingResultDescription WillBeRecovered(Ref<ShopProduct> product) {
  return PurchasingResultDescription::Failed(PurchasingErrorResult::PurchaseWasFailedAndRecoveryWillProceed,
                                             std::move(product));
}

static PurchasingResultDescription ClosedWithoutReward(Ref<ShopProduct> product) {
  return PurchasingResultDescription::Failed(PurchasingErrorResult::PurchaseWasFailedContactSupport,
                                             std::move(product));
}

/// The entry was made for a payment that the device knew nothing of, and the server hasn't said yet what it holds.
static bool IsProductUnknown(const Common::LocalPurchaseDataEntry& entry) {
  return entry.Product->GroupType == ShopProductsGroupType::UNDEFINED && entry.Product->PaymentPageAttributeId == 0;
}

static bool IsAccepted(const Common::LocalPurchaseDataEntry& entry) {
  return entry.TransactionStatus == PaymentTransactionStatus::REWARD_IS_REQUIRED;
}

bool PurchaseFinalizer::IsTransactionAlreadyInRestoringProcess(const std::string& productName) const {
  if (!_restoring.contains(productName)) return false;
  _logger->Warning("Restoring is already in process " + productName);
  return true;
}

// Lets one check per product run at a time. The delay of a retry lies inside RunCheck, so the
// product stays in _restoring while the retry waits, and a second call for it returns at once
// without asking the server.
Task<PurchasingResultDescription> PurchaseFinalizer::CheckPurchaseStatusOnServer(Check check, CancellationToken token) {
  auto productId = check.Response.ProductId;
  if (IsTransactionAlreadyInRestoringProcess(productId)) {
    auto entry = _use.Purchases->FindPaid(productId);
    co_return WillBeRecovered(entry ? entry->Product : std::make_shared<ShopProduct>());
  }
  _restoring.insert(productId);
  PurchasingResultDescription result;
  try {
    result = co_await RunCheck(check, token);
  } catch (...) {
    // Without this, an exception would leave the product marked, and later checks of it would be
    // turned away.
    _restoring.erase(productId);
    throw;
  }
  // Has to come before the launch below, because the next check gives up when it finds its product
  // still in the set.
  _restoring.erase(productId);
  if (result.Result == PurchasingResult::FailedWillBeRecovered) {
    auto entry = _use.Purchases->FindPaid(productId);
    bool waitsOnlyForRecord = entry && IsAccepted(*entry) && _use.Record->IsInDoubt();
    // An undecided attempt 0 is followed by attempt 1 after 300 seconds, then by attempt 2 after
    // 600 more. An accepted payment that waits only for the record restarts at 0, without that
    // delay, since a check in the background waits in WaitForLastingRecord anyway.
    Launch({check.Response, check.UseDefaultAnimation, waitsOnlyForRecord ? 0 : check.Attempt + 1, false});
  }
  co_return result;
}

Task<PurchasingResultDescription> PurchaseFinalizer::RunCheck(Check check, CancellationToken token) {
  token.ThrowIfCancelled();
  if (check.Attempt > 0) co_await Delay(check.Attempt * TransactionRequestDelayInSeconds, token);
  auto& productId = check.Response.ProductId;
  if (!check.IsScreenWaiting) co_await WaitForLastingRecord(productId, token);
  // Looked up only after the waits, as the list may have changed in the meantime.
  auto entry = _use.Purchases->FindPaid(productId);
  if (_use.Purchases->WasGranted(_use.Receipts->PaymentIdOf(check.Response))) {
    // The store must not be told before the grant is saved, or a stop of the game could lose both
    // the goods and the payment. The result makes the caller try again later.
    if (!_use.Purchases->AreGrantsSaved()) co_return WillBeRecovered(std::make_shared<ShopProduct>());
    if (!entry) _use.Analytics->LogPurchaseFinishedWithoutLocalEntryEvent(productId);
    ConsumeProduct(productId, entry);
    co_return ClosedWithoutReward(entry ? entry->Product : std::make_shared<ShopProduct>());
  }
  if (!entry) entry = AdoptUnknownPurchase(productId);

  // Both ways leave their verdict in the entry, where the lines below read it.
  if (entry->Product->Origin == Common::ShopProductOrigin::CLIENT) {
    JudgeOnDevice(entry, check.Response);
  } else {
    co_await AskServer(entry, check.Response, token);
  }
  // A check for a screen skips WaitForLastingRecord, so the doubt has to be dealt with here,
  // before anything is granted.
  if (IsAccepted(*entry) && _use.Record->IsInDoubt()) {
    // A check in the background begins anew: the payment may be one that the cloud's record knows already.
    bool isSettled = check.IsScreenWaiting && co_await _use.Record->WaitForSync(token);
    if (!isSettled) co_return WillBeRecovered(entry->Product);
  }
  co_return FinalizeIfPossible(entry, check);
}

/// The store opens before the login. A product that the device sells by itself does without the login when none comes.
Task<> PurchaseFinalizer::WaitForLastingRecord(std::string productId, CancellationToken token) {
  constexpr double kLoginPatienceSeconds = 20;
  auto entry = _use.Purchases->FindPaid(productId);
  // A payment without an entry counts as one for the server, because AdoptUnknownPurchase will
  // give it that origin.
  bool needsServer = !entry || entry->Product->Origin != Common::ShopProductOrigin::CLIENT;
  Deadline patience(kLoginPatienceSeconds, Clock::Scaled);
  auto& record = *_use.Record;
  // The patience of 20 seconds helps only a product of the device, and only while the record isn't
  // in doubt. The others wait until the record is certain, however long that takes.
  co_await WaitUntil([&] { return record.IsCertain() || (!needsServer && !record.IsInDoubt() && patience.IsOver()); },
                     token);
}

PurchaseEntry PurchaseFinalizer::AdoptUnknownPurchase(const std::string& productId) {
  _use.Analytics->LogPurchaseFinishedWithoutLocalEntryEvent(productId);
  auto product = StoreRequest::Named(productId);
  // This origin sends the new entry through AskServer, the only way to learn what was bought.
  product->Origin = Common::ShopProductOrigin::ZEB_PAYMENTS;
  auto entry = Common::CreateEntry("", product, {}, PurchaseSourceType::UNDEFINED, "");
  _use.Purchases->AddPaid(entry);
  _use.Executor->MakeRequest({StoreRequestType::FetchProducts, {product}});
  return entry;
}

// Ends in a final status either way: OK maps to REWARD_IS_REQUIRED and a failed validation to
// SHOULD_BE_CLOSED. The verdict itself therefore never causes a retry.
void PurchaseFinalizer::JudgeOnDevice(const PurchaseEntry& entry, const StoreResponse& response) {
  auto status =
      _use.Receipts->IsGenuine(response) ? ZebTransactionStatus::OK : ZebTransactionStatus::RECEIPT_VALIDATION_FAILED;
  _use.Purchases->SaveStatus(*entry, GetPaymentTransactionUpdateStatus(status), status);
}

// Makes up to two calls: one sends the receipt, the other asks for the status while the
// transaction is in process. The first is skipped for an entry that is in process and has a
// ticket, and its saved status takes the place of the answer.
Task<> PurchaseFinalizer::AskServer(PurchaseEntry entry, StoreResponse response, CancellationToken token) {
  auto ticket = ParseTicket(entry->ZebPaymentsTransactionTicket).value_or(kNoTicket);
  // A server that is at work has the receipt already.
  UpdateTransactionResult result{true, entry->ZebTransactionStatus, ticket};
  if (entry->TransactionStatus != PaymentTransactionStatus::IN_PROCESS || ticket == kNoTicket) {
    result = co_await _use.Validator->UpdateTransaction(response, ticket, token);
  }
  // Keeps a ticket that the server found by the receipt, so that later checks can name the
  // transaction. Zero and kNoTicket are not kept.
  if (ticket == kNoTicket && result.TicketId > 0) entry->ZebPaymentsTransactionTicket = std::to_string(result.TicketId);
  auto status = GetPaymentTransactionUpdateStatus(result.Status);
  if (result.IsSuccessful && status == PaymentTransactionStatus::IN_PROCESS && result.TicketId != kNoTicket) {
    // Saved before the status is asked for, so that a check after an interruption needn't send the
    // receipt again.
    _use.Purchases->SaveStatus(*entry, status, result.Status);
    result = co_await _use.Validator->GetTransactionStatus(result.TicketId, token);
    // Uses the other mapping on purpose of the call: if no answer came, UNDEFINED means IN_PROCESS
    // here, whereas after sending the receipt it would mean UPDATE_IS_REQUIRED.
    status = GetPaymentTransactionGetStatus(result.Status);
  }

  if (result.ShopProduct) TakeServerProduct(*entry, result.ShopProduct);
  // Accepted, but nobody has said what the goods are. The status is lowered so that nothing is
  // granted and the next check asks again. The server's product must be taken over first, since it
  // is what makes the product known.
  if (status == PaymentTransactionStatus::REWARD_IS_REQUIRED && IsProductUnknown(*entry)) {
    status = PaymentTransactionStatus::UPDATE_IS_REQUIRED;
  }
  _use.Purchases->SaveStatus(*entry, status, result.Status);
  if (!result.IsSuccessful) _use.Analytics->LogActualizeTransactionFailedEvent(*entry);
}

/// The goods are those of the server's transaction; the names stay those that the player saw.
void PurchaseFinalizer::TakeServerProduct(Common::LocalPurchaseDataEntry& entry, const Ref<ShopProduct>& bought) {
  auto& loaded = *entry.Product;
  // The device has no group or index for such a product, so both are filled in from the server's
  // before its data is merged into the bought product.
  if (IsProductUnknown(entry)) {
    loaded.GroupType = bought->GroupType;
    loaded.Index = GetIndexByGroupTypeAndOption(bought->GroupType, std::int32_t(bought->PaymentPageOptionId));
  }
  Common::UpdateBoughtProductDataFromLoadedProductData(*bought, loaded);
  // From here on the entry holds another object, and a product taken from it earlier no longer
  // compares equal to it.
  entry.Product = bought;
}

// Acts on the entry's status alone. An undecided entry is left untouched for a later check, an
// accepted one is granted or left to its screen, and a refused one is confirmed to the store
// without goods.
PurchasingResultDescription PurchaseFinalizer::FinalizeIfPossible(const PurchaseEntry& entry, const Check& check) {
  auto product = entry->Product;
  auto& productId = check.Response.ProductId;
  bool isRewarded = IsAccepted(*entry);
  if (!isRewarded && entry->TransactionStatus != PaymentTransactionStatus::SHOULD_BE_CLOSED) {
    return WillBeRecovered(product);
  }
  // Has to be read before the count goes up in the next lines, or no purchase would look like the
  // first.
  bool isFirstPurchase = _use.Count->PurchasesCount() == 0;
  auto paymentId = _use.Receipts->PaymentIdOf(check.Response);
  _use.Purchases->CountOnce(paymentId, [&] { _use.Count->IncrementPurchasesCount(); });
  auto productInfo = _use.Executor->GetProductInfo(productId);
  bool isLeftToScreen = !ShouldProductFromGroupBeConsumedAutomatically(*product);

  if (isRewarded) {
    _use.Analytics->LogPurchasedEvent(*entry, productInfo);
    // GrantAndConsume takes the id from here, whether it is called below or later through
    // ConsumeShopProduct.
    _rewardedIds[productId] = paymentId;
    // The map still tells of it; of a paid spin the wheel does.
    bool isOnlyToShow =
        !isLeftToScreen && !check.IsScreenWaiting && product->GroupType != Common::ShopProductsGroupType::LUCKY_WHEEL;
    if (isOnlyToShow) _onlyToShow.insert(product);
    // Comes before the queueing, because GrantAndConsume drops queued products of the same name
    // and would remove the one just added.
    if (!isLeftToScreen) GrantAndConsume(entry, check.UseDefaultAnimation);
    if (isLeftToScreen || isOnlyToShow) {
      // Queued also while its screen waits, which may still close before it has consumed the product.
      std::erase_if(_restored, [&](auto& queued) { return queued->ProductName == productId; });
      _restored.push_back(product);
      if (!check.IsScreenWaiting) ProductTransactionRestored.SafeInvoke();
    }
  } else {
    _use.Analytics->AppLogTransactionShouldBeClosedReceived(*entry);
    ConsumeProductWithEvent(entry);
  }
  if (isFirstPurchase) _use.Analytics->LogFirstTimePurchaseEvent(*entry);
  ProductPurchaseFinalized.SafeInvoke({check.Response.Receipt, productInfo, entry, productId, isFirstPurchase});
  if (!isRewarded) return ClosedWithoutReward(product);
  return {PurchasingResult::Rewarded, {}, product, isLeftToScreen, entry->ZebPaymentsTransactionTicket};
}

// The screen's half of a purchase that FinalizeIfPossible left open. False means that nothing was
// granted by this call.
bool PurchaseFinalizer::ConsumeShopProduct(const Ref<ShopProduct>& product, bool useDefaultAnimation) {
  if (!product) {
    _use.Analytics->LogConsumeFailedProductIsNull();
    _logger->Error("Shop product is null in ConsumeShopProduct");
    return false;
  }
  // The background check has granted this very object already, so showing it is all that remains.
  // Erasing it lets this shortcut work once.
  if (_onlyToShow.erase(product)) return true;
  auto entry = _use.Purchases->FindPaid(product->ProductName);
  // An entry alone isn't enough: the id is there only after this run has accepted the payment, and
  // GrantAndConsume can't do without it.
  if (!entry || !_rewardedIds.contains(product->ProductName)) {
    _use.Analytics->LogConsumeFailedLocalDataIsNull(product->ProductName);
    _logger->Error("localPurchaseDataEntry is not found in ConsumeShopProduct for shopProduct " + product->ProductName);
    return false;
  }
  if (_use.Record->IsInDoubt()) {  // the map shows it later
    // Puts back a product that was taken from the queue for this call, but not a second time if it
    // is still there.
    if (!std::ranges::count(_restored, entry->Product)) _restored.push_back(entry->Product);
    return false;
  }
  GrantAndConsume(entry, useDefaultAnimation);
  return true;
}

void PurchaseFinalizer::GrantAndConsume(const PurchaseEntry& entry, bool useDefaultAnimation) {
  auto& name = entry->Product->ProductName;
  std::erase_if(_restored, [&](auto& queued) { return queued->ProductName == name; });
  // The id must be present, since an empty node has no mapped value. Taking it out also keeps a
  // second ConsumeShopProduct from getting this far.
  auto paymentId = _rewardedIds.extract(name).mapped();
  _use.Purchases->GrantOnce(paymentId, [&] { _use.Rewards->AddRewards(*entry, useDefaultAnimation); });
  if (_use.Purchases->AreGrantsSaved()) ConsumeProductWithEvent(entry);  // else at a later start
}

void PurchaseFinalizer::ConsumeProductWithEvent(const PurchaseEntry& entry) {
  auto& productId = entry->Product->ProductName;
  _use.Analytics->LogConsumedEvent(*entry, _use.Executor->GetProductInfo(productId));
  ConsumeProduct(productId, entry);
  _use.Analytics->LogPurchaseFinishedEvent(*entry);
}

// The entry may be null, when a payment granted earlier is delivered again and the device has no
// entry for it.
void PurchaseFinalizer::ConsumeProduct(const std::string& productId, const PurchaseEntry& entry) {
  _use.Executor->MakeRequest({StoreRequestType::ConsumeProduct, {StoreRequest::Named(productId)}});
  _use.Purchases->RemovePaid(entry);
  if (entry && !_use.Executor->GetProductInfo(productId).IsSuccessful) {
    _use.Analytics->LogUnrecoverablePurchasedProduct(productId);
  }
}

// Gives null for an empty queue. It doesn't look at the record, so ask HasRestoredProductInQueue
// first.
Ref<ShopProduct> PurchaseFinalizer::DequeueRestoredProduct() {
  if (_restored.empty()) return nullptr;
  auto product = std::move(_restored.front());
  _restored.pop_front();
  return product;
}

}  // namespace Features::Payments

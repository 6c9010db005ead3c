/*
 * Builds the analytics events and error reports of a purchase. For most purchase steps, FactsOf
 * collects one large set of fields from the entry, the player and the price, and Send copies just
 * the fields named in a list into a new event. The lists are put together from the shared runs
 * below, so a change to a run changes each event that uses it. Events without a local entry or
 * about a validated receipt are built by hand, and the error reports go to a separate service.
 */
#include "store/purchase/reports/PaymentsAnalytics.h"

#include <ranges>

#include "common/analytics/EventFields.h"
#include "common/player/queries/CropQueries.h"
#include "store/purchase/api/ShopProductExtensions.h"

namespace Features::Payments {

using Common::ErrorCode;

namespace {

// TurboHarvest is divided by this, so 90,000 becomes 1.5 in the event.
constexpr float kMillisecondsPerMinute = 60'000;

// Runs of fields that several events have.
const std::string kHeadFields = "level pack_id iap_credits ";
// These runs end in a blank, which keeps the names apart when another run follows. Without it the
// last and first names would merge into one unknown field.
const std::string kRoundFields = "iap_wilds iap_free_rounds free_round_mode2 free_round_mode3 ";
const std::string kItemFields =
    "iap_plus5 iap_power_up_remove_cards iap_power_up_clear_playables iap_power_up_wild_drop "
    "iap_power_up_remove_code_breakers iap_power_up_remove_bombs iap_power_up_remove_value_changers iap_vip_points "
    "iap_benefit_points ";
// Constants in one file are initialized from top to bottom, so the parts have to stay above the
// runs that are built from them.
const std::string kGoodsFields = kHeadFields + kRoundFields + "iap_undo " + kItemFields;
// Separate from kExtraFields because iap_should_be_closed takes these fields without the turbo
// harvest and the extra picks.
const std::string kEventGoodsFields = "dice_quest_dice gems decoCurrency decoItemId ";
const std::string kExtraFields = "iap_turbo_harvest cropmaster_extra_picks " + kEventGoodsFields;
const std::string kPriceFields = "quantity purchase_id price price_usd currency product_name product_id golden_ticket ";
// Has no blank at its end, since it closes the lists. Whatever is appended after it must bring its
// own blank.
const std::string kTailFields = "purchase_source_type zeb_payments_transaction_ticket?";
// Shared by the start, first purchase and failed actualization events, which therefore differ only
// in name.
const std::string kShortFields = kHeadFields + "purchase_id product_id " + kTailFields;

// Tells a missing title from a blank one: an empty title gives no value, one made only of blanks
// gives an empty string.
std::optional<std::string> TrimmedTitleOf(const ShopProduct& product) {
  constexpr auto kBlanks = " \t\r\n";
  auto& title = product.StoreTitle;
  if (title.empty()) return std::nullopt;
  auto first = title.find_first_not_of(kBlanks);
  // For " Gold " the first kept character is at 1 and the last at 4, so 4 + 1 - 1 = 4 characters
  // are taken.
  return first == title.npos ? "" : title.substr(first, title.find_last_not_of(kBlanks) + 1 - first);
}

// Makes the object nested under purchasedItem in the fallback event. Its names and units are its
// own: turboHarvest stays in milliseconds here, whereas FactsOf turns it into minutes.
Common::OrderedMap<std::string, JsonText> ConvertToPurchasedItemEventData(const ShopProduct& product) {
  return EventStream::Event()
      .With("estimatedCostInUSD", product.EstimatedCostInUsd)
      .With("productName", product.ProductName)
      .With("vipPoints", product.VipPoints)
      .With("freeRoundsMode2", product.FreeRoundsMode2)
      .With("freeRoundsMode3", product.FreeRoundsMode3)
      .With("freePlus5", product.FreePlus5)
      .With("freeWild", product.FreeWild)
      .With("turboHarvest", product.TurboHarvest)
      .With("powerUpRemoveCards", product.PowerUpRemoveCards)
      .With("powerUpClearPlayables", product.PowerUpClearPlayables)
      .With("powerUpWildDrop", product.PowerUpWildDrop)
      .With("powerUpRemoveCodeBreakers", product.PowerUpRemoveCodeBreakers)
      .With("powerUpRemoveBombs", product.PowerUpRemoveBombs)
      .With("powerUpRemoveValueChangers", product.PowerUpRemoveValueChangers)
      .With("coins", product.Coins)
      .With("gems", product.Gems)
      .With("coinsWithoutDiscount", product.CoinsWithoutDiscount)
      .With("coinsDiscountPercentage", product.CoinsDiscountPercentage)
      .With("benefitPoints", product.BenefitPoints)
      .With("freeUndo", product.FreeUndo)
      .With("freeRound", product.FreeRound)
      .With("extraPicks", product.ExtraPicks)
      .With("diceQuestDice", product.DiceQuestDice)
      .With("decoItemId", product.DecoItemId)
      .With("origin", product.Origin)
      .With("goldenTicket", double(product.GoldenTicket))
      .Fields;
}

}  // namespace

// Sets more fields than any single event sends; Send makes the choice. A field has to be set here,
// or added by the caller, before a list may name it. The level and the VIP points are read at the
// time of the call, so they can differ from those at the start of the purchase. The default price
// is harmless, because the events that list price and currency pass a real one.
EventStream::Event PaymentsAnalytics::FactsOf(const Entry& entry, const StoreProductInfo& price) const {
  auto player = _use.Player->Get();
  auto& product = *entry.Product;
  // The names need care: product_id carries ProductName, while product_name carries the trimmed
  // store title. Likewise price comes from the store and goes with currency, while price_usd is
  // the product's own estimate.
  return EventStream::Event()
      .With(Common::PlayerDataEventFields::Level, Common::GetLatestLevel(*player, *player).Number())
      .With("vip", player->VipPoints)
      .With("pack_id", product.Index)
      .With("iap_credits", product.Coins)
      .With("iap_wilds", product.FreeWild)
      .With("iap_free_rounds", product.FreeRound)
      .With("free_round_mode2", product.FreeRoundsMode2)
      .With("free_round_mode3", product.FreeRoundsMode3)
      .With("iap_undo", product.FreeUndo)
      .With("iap_plus5", product.FreePlus5)
      .With("iap_power_up_remove_cards", product.PowerUpRemoveCards)
      .With("iap_power_up_clear_playables", product.PowerUpClearPlayables)
      .With("iap_power_up_wild_drop", product.PowerUpWildDrop)
      .With("iap_power_up_remove_code_breakers", product.PowerUpRemoveCodeBreakers)
      .With("iap_power_up_remove_bombs", product.PowerUpRemoveBombs)
      .With("iap_power_up_remove_value_changers", product.PowerUpRemoveValueChangers)
      .With("iap_vip_points", product.VipPoints)
      .With("iap_benefit_points", product.BenefitPoints)
      .With("iap_turbo_harvest", float(product.TurboHarvest) / kMillisecondsPerMinute)
      .With("cropmaster_extra_picks", product.ExtraPicks)
      .With("dice_quest_dice", product.DiceQuestDice)
      .With("gems", product.Gems)
      .With("decoCurrency", product.DecoCurrency)
      .With("decoItemId", product.DecoItemId)
      .With("golden_ticket", product.GoldenTicket)
      .With("quantity", 1)
      .With("value", 0)
      .With("price", FormatPrice(price.Price))
      .With("price_usd", FormatPrice(product.EstimatedCostInUsd))
      .With("currency", price.Currency)
      .With("product_name", TrimmedTitleOf(product))
      .With("product_id", product.ProductName)
      .With("purchase_id", entry.PurchaseId)
      .With(Common::PurchaseEventFields::IapPurchaseSourceType, entry.PurchaseSourceType)
      .With("zeb_payments_transaction_ticket", entry.ZebPaymentsTransactionTicket)
      .With("zeb_payments_transaction_status", entry.ZebTransactionStatus);
}

// Copies the named facts into a new event and sends it. The result of the lookup is used without a
// check, so a name that the facts don't hold must not appear in the list.
void PaymentsAnalytics::Send(const char* name, const EventStream::Event& facts, const std::string& fields) const {
  auto event = _use.Events->Create(name);
  // Names must be parted by exactly one blank. Two in a row, or one at the end, would yield an
  // empty word and a lookup for a field with no name.
  for (auto word : std::views::split(fields, ' ')) {
    std::string field(word.begin(), word.end());
    bool isOptional = field.ends_with('?');
    // The mark belongs to the list and not to the name, so it goes before the lookup.
    if (isOptional) field.pop_back();
    auto& value = *facts.Fields.Find(field);
    // Text is the value as JSON, so an empty string appears as two quotes. An optional field is
    // dropped for that or for -1; a field without the mark is sent with either value.
    if (!isOptional || (value.Text != "\"\"" && value.Text != "-1")) event.Fields[field] = value;
  }
  _use.Stream->SendAuthorized(std::move(event));
}

void PaymentsAnalytics::LogPurchaseStartedEvent(const Entry& entry) const {
  Send("iap_start", FactsOf(entry), kShortFields);
}

void PaymentsAnalytics::LogPurchaseCancelledEvent(const Entry& entry) const {
  // Spelled out instead of starting with kHeadFields, because value stands between pack_id and
  // iap_credits. No other event lists value.
  Send("iap_cancel", FactsOf(entry), "level pack_id value iap_credits purchase_id product_id " + kTailFields);
}

void PaymentsAnalytics::LogPurchaseFailedEvent(const Entry& entry, const std::string& storeError) const {
  // FactsOf doesn't know these two fields, so they are added here; without them Send would look up
  // names that aren't there.
  Send("iap_error", FactsOf(entry).With("iap_error", storeError).With("iap_error_type", storeError),
       kHeadFields + "purchase_id product_id iap_error iap_error_type " + kTailFields);
}

void PaymentsAnalytics::LogActualizeTransactionFailedEvent(const Entry& entry) const {
  Send("iap_actualize_transaction_was_failed", FactsOf(entry), kShortFields);
}

void PaymentsAnalytics::LogPurchasedEvent(const Entry& entry, const StoreProductInfo& price) const {
  Send("iap_purchased", FactsOf(entry, price),
       kGoodsFields + kExtraFields + kPriceFields + kTailFields + " zeb_payments_transaction_status?");
}

// Here the ticket and the status have no question mark, so both are sent even when empty or -1.
// The event also leaves out iap_undo, the turbo harvest, the extra picks and the prices.
void PaymentsAnalytics::AppLogTransactionShouldBeClosedReceived(const Entry& entry) const {
  Send("iap_should_be_closed", FactsOf(entry),
       kHeadFields + kRoundFields + kItemFields + "vip " + kEventGoodsFields +
           "quantity purchase_id product_name product_id purchase_source_type zeb_payments_transaction_ticket "
           "zeb_payments_transaction_status golden_ticket");
}

void PaymentsAnalytics::LogFirstTimePurchaseEvent(const Entry& entry) const {
  Send("iap_first", FactsOf(entry), kShortFields);
}

void PaymentsAnalytics::LogConsumedEvent(const Entry& entry, const StoreProductInfo& price) const {
  // The list of iap_purchased with vip added and without the transaction status.
  Send("iap_consumed", FactsOf(entry, price), kGoodsFields + "vip " + kExtraFields + kPriceFields + kTailFields);
}

// Lists no price, currency or quantity, so the default price of FactsOf is enough.
void PaymentsAnalytics::LogPurchaseFinishedEvent(const Entry& entry) const {
  Send("iap_finished", FactsOf(entry),
       kGoodsFields + kExtraFields + "purchase_id product_id golden_ticket " + kTailFields);
}

// With no entry to take facts from, this event skips FactsOf and Send and carries the product id
// alone.
void PaymentsAnalytics::LogPurchaseFinishedWithoutLocalEntryEvent(const std::string& productId) const {
  _use.Stream->SendAuthorized(_use.Events->Create("iap_finished_without_local_data").With("product_id", productId));
}

// Reads Product without a check, so the description must hold one.
void PaymentsAnalytics::LogInvalidIap(const Device::ValidatedProductDescription& purchase) const {
  _use.Stream->SendAuthorized(_use.Events->Create("iap_invalid")
                                  .With("pack_id", purchase.Product->Index)
                                  .With("iap_credits", purchase.Product->Coins)
                                  .With("purchase_id", purchase.PurchaseId));
}

// Uses its own field names, such as packIndex and credits for what other events call pack_id and
// iap_credits. The keys given an empty JsonText are set as well. PaymentsFacadeAnalytics sends it
// only for purchases without a ticket.
void PaymentsAnalytics::LogFallbackPurchaseEvent(const Device::ValidatedProductDescription& purchase,
                                                 Common::ValidationType validationType) const {
  _use.Stream->SendAuthorized(_use.Events->Create("iap_fallback_purchase_completed")
                                  .With("packIndex", purchase.Product->Index)
                                  .With("shopType", JsonText())
                                  .With("packsVersion", Common::PurchaseDataVersion::V4_ZEB_PAYMENTS)
                                  .With("receiptData", JsonText())
                                  .With("receiptSignature", JsonText())
                                  .With("zebPaymentTransactionTicket", purchase.ZebPaymentsTransactionTicket)
                                  .With("purchase_id", purchase.PurchaseId)
                                  .With("credits", purchase.Product->Coins)
                                  .With("validationType", ToText(validationType))
                                  .With("isNps", 0)
                                  .With("platformId", _use.DeviceInfo->GetPlatformType())
                                  .With("timestamp", _use.Time->GetCurrentTime())
                                  .With("userId", _use.Device->Get()->UserID)
                                  .With("purchasedItem", ConvertToPurchasedItemEventData(*purchase.Product)));
}

// No product is known at this point, so the error text takes the place that the product id has in
// the other reports. It is also the one report here that sets a log level.
void PaymentsAnalytics::LogInitializeStoreProductFailed(const std::string& error) const {
  _use.Reports->SendAndLogErrorReport(ErrorCode::IAP_STORE_PRODUCT_INITIALIZATION_FAILED, "APP_STORE_CONTROL_IS_NULL",
                                      error, LogLevel::Information);
}

void PaymentsAnalytics::LogInitializeStoreProductCommandError(const std::string& error,
                                                              const std::string& productId) const {
  _use.Reports->SendAndLogErrorReport(ErrorCode::IAP_STORE_PRODUCT_INITIALIZATION_FAILED, error, productId);
}

// Goes out under the same error code as a failed initialization; only the text tells them apart.
void PaymentsAnalytics::LogProductNotRegistered(const std::string& productId) const {
  LogInitializeStoreProductCommandError("APP_STORE_CONTROL_FAILED_TO_REGISTER_PRODUCT", productId);
}

void PaymentsAnalytics::LogUnregisteredProductOnPurchase(const std::string& productId) const {
  _use.Reports->SendAndLogErrorReport(ErrorCode::IAP_UNREGISTERED_PRODUCT_ON_PURCHASE,
                                      "Requested product is not registered in store", productId);
}

// The message is empty, so the code and the product id must say everything.
void PaymentsAnalytics::LogUnknownOriginOfPurchaseError(const std::string& productId) const {
  _use.Reports->SendAndLogErrorReport(ErrorCode::IAP_UNKNOWN_ORIGIN_OF_PRODUCT_FOR_PURCHASE, "", productId);
}

void PaymentsAnalytics::LogStartPurchasingFailed(const std::string& error, const std::string& productId) const {
  _use.Reports->SendAndLogErrorReport(ErrorCode::IAP_START_PURCHASING_FAILED, error, productId);
}

void PaymentsAnalytics::LogUnrecoverablePurchasedProduct(const std::string& productId) const {
  _use.Reports->SendAndLogErrorReport(ErrorCode::IAP_UNRECOVERABLE_PURCHASED_PRODUCT,
                                      "Received purchased product, but product is invalid. Closing.", productId);
}

// There is no product to name, hence two empty texts.
void PaymentsAnalytics::LogConsumeFailedProductIsNull() const {
  _use.Reports->SendAndLogErrorReport(ErrorCode::CONSUME_FAILED_PRODUCT_IS_NULL, "", "");
}

void PaymentsAnalytics::LogConsumeFailedLocalDataIsNull(const std::string& productId) const {
  _use.Reports->SendAndLogErrorReport(ErrorCode::CONSUME_FAILED_LOCAL_DATA_IS_NULL, "", productId);
}

}  // namespace Features::Payments

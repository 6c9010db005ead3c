#include <fstream>

#include "localservices/Crypto.h"
#include "localservices/PaymentPages.h"

// A transaction is kept under its ticket, whichever user asks for it: a payment belongs to the device's store, and must
// not get lost with a change of the account.
namespace LocalServices {

static std::string TransactionKey(std::int64_t ticket) { return "transaction/" + std::to_string(ticket); }

std::int64_t OpenTransaction(Call& call, const Json& page, const Json& option) {
  // A new store counts from the time on: the player's record may have receipts for the tickets of a lost store.
  std::int64_t ticket = call.Store.Get("lastTicket", call.Now).get<std::int64_t>() + 1;
  call.Store.Set("lastTicket", ticket);
  call.Store.Set(TransactionKey(ticket), {{"ticket", ticket},
                                          {"userId", call.UserId},
                                          {"pageId", page.at("pageId")},
                                          {"pageTypeId", page.at("pageTypeId")},
                                          {"option", option},
                                          {"isProvided", false}});
  call.Save("latestTicket/" + option.at("mobileProductName").get<std::string>(), ticket);
  return ticket;
}

namespace {

Json Enveloped(Json result) { return {{"resultCode", 0}, {"result", std::move(result)}}; }
Json StatusAlone(const char* status) { return Enveloped({{"status", status}}); }

Json StatusWithGoods(const char* status, const Json& transaction) {
  auto& option = transaction.at("option");
  auto goods = Json::object();
  for (auto& reward : option.at("bundle")) {
    auto& data = reward.at("skuData");
    goods[reward.at("skuId").dump()] = {{"quantity", data.value("amount", std::int64_t(1))},
                                        {"rewarded", transaction.at("isProvided")},
                                        {"additionalData", data}};
  }
  Json details = {{"paymentPageId", transaction.at("pageId")},
                  {"paymentOptionId", option.at("optionId")},
                  {"paymentPageTypeId", transaction.at("pageTypeId")},
                  {"paymentPageAttributeId", option.at("pageAttributeId")},
                  {"userId", std::stoll(transaction.at("userId").get<std::string>())},
                  {"cost", option.at("cost")},
                  {"bundleDetails", goods}};
  return Enveloped(
      {{"status", status},
       {"transactionInfo", {{"transactionTicket", transaction.at("ticket")}, {"transactionDetails", details}}}});
}

std::string OnlyFormText(Call& call, const std::string& name) {
  auto values = call.Form(name);
  if (values.size() != 1) throw Refusal::Complaint(name + " is not there once");
  return values[0];
}

void RequireApiVersion(const std::vector<std::string>& given) {
  if (given != std::vector<std::string>{"3.0"}) throw Refusal::Complaint("apiVersion is not 3.0");
}

class PaymentsService {
 public:
  explicit PaymentsService(Backend& backend) : _backend(backend), _pages(backend) {}

  Json Create(Call& call) const {
    RequireApiVersion(call.Form("apiVersion"));
    auto ticket = OpenFirst(call, "pageAttributeId", OnlyNumber(call.Form("pageAttributeId"), "pageAttributeId"));
    return ticket ? Enveloped({{"status", "OK"}, {"transactionTicket", ticket}}) : StatusAlone("PURCHASE_UNAVAILABLE");
  }

  Json Update(Call& call) const {
    RequireApiVersion(call.Form("apiVersion"));
    bool hasTicket = !call.Form("transactionTicket").empty();
    if (OnlyFormText(call, "recovery") != (hasTicket ? "False" : "True")) throw Refusal::Complaint("a wrong recovery");
    if (OnlyFormText(call, "paymentMethodId") != "8") throw Refusal::Complaint("a wrong paymentMethodId");
    auto signedData = OnlyFormText(call, "signedData");
    if (!IsSignedByStore(signedData, OnlyFormText(call, "signature"), StoreKey())) {
      return StatusAlone("RECEIPT_VALIDATION_FAILED");
    }

    auto order = Json::parse(signedData);
    auto receiptKey = "receipt/" + order.at("orderId").get<std::string>();
    std::int64_t ticket = hasTicket ? OnlyNumber(call.Form("transactionTicket"), "transactionTicket") : 0;
    if (std::int64_t paid = call.Store.Get(receiptKey, 0)) {
      if (hasTicket && paid != ticket) return StatusAlone("NATIVE_TRANSACTION_DUPLICATED");
      return StatusWithGoods("ALREADY_PROVIDED", call.Store.Get(TransactionKey(paid)));
    }
    auto transaction = hasTicket ? call.Store.Get(TransactionKey(ticket)) : ByProduct(call, order.at("productId"));
    if (transaction.is_null()) return StatusAlone("TRANSACTION_NOT_FOUND");
    if (transaction.at("option").at("mobileProductName") != order.at("productId")) {
      return StatusAlone("RECEIPT_VALIDATION_FAILED");
    }
    if (transaction.at("isProvided")) return StatusAlone("TRANSACTION_REJECTED");
    for (auto& listener : _backend.ChargeListeners) listener(call, transaction);
    if (_backend.HasFault("pending-purchase")) return StatusAlone("PENDING");
    call.Store.Set(receiptKey, transaction.at("ticket"));
    return Provide(call, transaction);
  }

  Json UpdateFree(Call& call) const {
    auto transaction = call.Store.Get(TransactionKey(OnlyNumber(call.Query("transactionTicket"), "transactionTicket")));
    if (transaction.is_null()) return StatusAlone("TRANSACTION_NOT_FOUND");
    if (transaction.at("option").at("cost") != 0) return StatusAlone("TRANSACTION_REJECTED");
    if (_backend.HasFault("pending-purchase")) return StatusAlone("PENDING");
    return transaction.at("isProvided") ? StatusWithGoods("ALREADY_PROVIDED", transaction) : Provide(call, transaction);
  }

  static Json Status(Call& call) {
    RequireApiVersion(call.Query("apiVersion"));
    auto transaction = call.Store.Get(TransactionKey(OnlyNumber(call.PathValues, "the ticket")));
    if (transaction.is_null()) return StatusAlone("TRANSACTION_NOT_FOUND");
    return StatusWithGoods(transaction.at("isProvided") ? "OK" : "PENDING", transaction);
  }

 private:
  /// Opens a transaction for the first option in which the member has this value; 0 where there is none.
  std::int64_t OpenFirst(Call& call, const char* member, const Json& value) const {
    for (const Json& page : _pages.All(call)) {
      for (auto& option : page.at("options")) {
        if (option.at(member) == value) return OpenTransaction(call, page, option);
      }
    }
    return 0;
  }

  /// The player's latest transaction for the product while that is open, else a new one.
  Json ByProduct(Call& call, const std::string& product) const {
    auto latest = call.Store.Get(TransactionKey(call.Load("latestTicket/" + product, 0)));
    if (!latest.is_null() && !latest.at("isProvided")) return latest;
    return call.Store.Get(TransactionKey(OpenFirst(call, "mobileProductName", product)));
  }

  Json Provide(Call& call, Json transaction) const {
    transaction["isProvided"] = true;
    call.Store.Set(TransactionKey(transaction.at("ticket")), transaction);
    for (auto& listener : _backend.PurchaseListeners) listener(call, transaction);
    return StatusWithGoods("OK", transaction);
  }

  /// Read anew each time: the store makes its key at the first purchase.
  std::string StoreKey() const {
    std::string key;
    std::ifstream(_backend.StoreKeyFile) >> key;
    return key;
  }

  Backend& _backend;
  PaymentPages _pages;
};

}  // namespace

void AddPayments(Backend& backend) {
  auto service = std::make_shared<PaymentsService>(backend);
  backend.Post("transaction-service/public/transaction/create", [=](Call& call) { return service->Create(call); });
  backend.Get("transaction-service/public/transaction/{}/status", PaymentsService::Status);
  backend.Post("android-api/transaction/update", [=](Call& call) { return service->Update(call); });
  backend.Post("ips-api/public/v2/transaction/update", [=](Call& call) { return service->UpdateFree(call); });
}

}  // namespace LocalServices

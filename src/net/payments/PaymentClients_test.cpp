/*
 * Checks the payment clients against a scripted HTTP service, without a network. Each case sets
 * the next answer, runs a call to its end, and compares the method, address and body of the last
 * recorded request with the expected text. Parsed results and error messages are checked the same
 * way.
 */
#include <doctest/doctest.h>

#include "base/RunToEnd.h"
#include "net/http/ScriptedHttp.h"
#include "net/payments/OtherChannels.h"
#include "net/payments/PaymentPageBatches.h"
#include "net/payments/PaymentsServicesConfiguration.h"

using namespace Zeb::Payments;

namespace {

// The fixture is made anew for each test case, so neither requests nor answers carry over from one
// case to the next.
struct Clients {
  template <class T, class... Path>
  Ref<T> Make(Path... path) {
    // The two slashes at the end are deliberate: the expected addresses have a single one, so
    // joining must remove the surplus. The extra path arguments go between the host and the
    // service, as the constructors want them.
    return std::make_shared<T>("https://host//", path..., Line);
  }
  // Replaces the whole queue by one answer. The scripted service keeps its last answer, so this
  // one serves all calls until the next Answer.
  void Answer(std::string body, int status = 200) { Line->Answers = {{status, {}, std::move(body)}}; }
  /// The last request as it goes over the wire.
  std::string Sent() const {
    auto& request = Line->Requests.back();
    // Cuts off the host, so that expectations begin with the path. The body, if there is one,
    // follows after a blank.
    auto text = Http::NameOf(request.Method) + (" " + request.Url.substr(std::string_view("https://host").size()));
    return request.Content ? text + " " + request.Content->Content : text;
  }
  // Shared by all clients a case makes, so Sent sees the latest request whichever client sent it.
  Ref<Http::ScriptedHttp> Line = std::make_shared<Http::ScriptedHttp>();
};

}  // namespace

TEST_CASE_FIXTURE(Clients, "transactions are opened, asked for, cancelled and acknowledged") {
  auto service = Make<TransactionsApiService>();
  Answer(R"({"resultCode":0,"result":{"status":"OK","transactionTicket":77}})");
  CHECK(RunToEnd(service->CreateTransactionAsync(1234, {}, {}))->TransactionTicket == 77);
  CHECK(Sent() == "POST /transaction-service/public/transaction/create apiVersion=3.0&pageAttributeId=1234");
  // The answer from above is used again; here just the added argument matters.
  RunToEnd(service->CreateTransactionAsync(1234, 7, {}));
  CHECK(Sent().ends_with("=1234&transactionSourceTypeId=7"));

  // A null result means no status for the query, while cancelling and acknowledging accept it
  // without an exception.
  Answer(R"({"resultCode":0,"result":null})");
  CHECK(!RunToEnd(service->GetTransactionStatusAsync(55, {})));
  CHECK(Sent() == "GET /transaction-service/public/transaction/55/status?apiVersion=3.0");
  RunToEnd(service->CancelTransactionAsync(55, {}));
  CHECK(Sent().ends_with("/status/cancel apiVersion=3.0&transactionTicket=55&clientCancelReasonId=1"));
  RunToEnd(service->AcknowledgeTransactionAsync(55, {}));
  CHECK(Sent().ends_with("/55/client/acknowledge?apiVersion=3.0"));
  RunToEnd(Make<InternalPurchaseApiService>()->UpdateTransactionAsync(9, {}));
  CHECK(Sent() == "POST /ips-api/public/v2/transaction/update?transactionTicket=9");

  // A 202 counts as a failure, even though it lies in the range of successes, and its status text
  // becomes the message.
  Answer("{}", 202);
  CHECK_THROWS_WITH(RunToEnd(service->CancelTransactionAsync(55, {})), "Accepted");
}

TEST_CASE_FIXTURE(Clients, "an update carries both texts of the store, and a ticket only where there is one") {
  auto service =
      Make<UpdateTransactionApiService>(PaymentsServicesConfiguration::GoogleUpdateTransactionApiServicePath);
  // Blank, plus and equals sign are the characters that would change their meaning unescaped:
  // "c+=" must arrive as "c%2B%3D".
  RunToEnd(service->UpdateTransactionAsync({PaymentMethod::Android, StoreProof::Google("a b", "c+="), 1, 55}, {}));
  CHECK(Sent() ==
        "POST /android-api/transaction/update apiVersion=3.0&recovery=False&paymentMethodId=8&signedData=a%20b"
        "&signature=c%2B%3D&paymentTypeId=1&transactionTicket=55");
  // Empty proof texts are still sent as empty arguments, whereas the unset payment type and ticket
  // vanish from the body.
  RunToEnd(service->UpdateTransactionAsync({PaymentMethod::Facebook, StoreProof::Facebook("", ""), {}, {}, true}, {}));
  CHECK(Sent().ends_with("recovery=True&paymentMethodId=1&signedRequest=&subscriptionId="));
}

TEST_CASE_FIXTURE(Clients, "pages are asked for singly and in batches") {
  auto pages = Make<PaymentPageApiService>();
  // No answer was set, so these calls parse the default "{}" into a page.
  RunToEnd(pages->GetPaymentPageByIdAsync(12, false, {}));
  CHECK(Sent() == "GET /page?pageId=12&restore=False");
  RunToEnd(pages->GetPaymentPageByAttributeAsync(4, true, {}));
  CHECK(Sent() == "GET /page?pageAttributeId=4&restore=True");
  RunToEnd(pages->GetPaymentPageByIdsAsync({3, 5}, {}));
  CHECK(Sent() == "GET /page?pageIds=3&pageIds=5");

  auto batches = Make<PaymentPageBatchApiService>();
  // The body goes down to the reward's latest state, so one number shows that each level of the
  // nesting is read.
  Answer(R"({"pages":[{"options":[{"cost":1.5,"bundle":[{"latestSkuState":{"skuId":130}}]}]}]})");
  auto batch = RunToEnd(batches->GetPaymentPagesByPageTypesAsync({1, 2}, {}));
  CHECK(Sent() == "GET /page/batch/byPageTypeId?pageTypeIds=1&pageTypeIds=2");
  CHECK(batch.Pages.at(0).Options.at(0).Bundle.at(0).LatestSkuState.SkuId == 130);

  // The same 400 gives two messages: the single pages have their own text for it, the batches use
  // the general one.
  Answer("{}", 400);
  CHECK_THROWS_WITH(RunToEnd(pages->GetPaymentPageByTypeAsync(67, {})),
                    "Cannot resolve payment page due to invalid configurations");
  CHECK_THROWS_WITH(RunToEnd(batches->GetPaymentPagesByPageIdsAsync({1}, {})), "BadRequest");
}

TEST_CASE_FIXTURE(Clients, "the two other channels fetch their tokens and update transactions") {
  auto payments = Make<EPaymentsApiService>();
  Answer(R"({"result":{"authToken":"t"}})");
  CHECK(RunToEnd(payments->GetVodraTokenAsync({})).AuthToken == "t");
  CHECK(Sent() == "POST /epayments-api/public/vodra-token");
  // The body with the token is still in place and passes as the answer to an update.
  RunToEnd(payments->UpdateTransactionAsync({PaymentMethod::Vodra, StoreProof::Vodra("d", "s")}, {}));
  CHECK(Sent().starts_with("POST /epayments-api/public/transaction/update "));
  Answer(R"({"result":null})");
  CHECK_THROWS_WITH(RunToEnd(payments->GetVodraTokenAsync({})), "Invalid response Data");

  auto windows = Make<WindowsPaymentsApiService>();
  // One body serves both calls, as each result takes the members it knows and ignores the others.
  Answer(R"({"accessToken":"a","status":"OK"})");
  CHECK(RunToEnd(windows->GetAccessTokenAsync({})).AccessToken == "a");
  CHECK(RunToEnd(windows->UpdateTransactionAsync({"k", "p", {}, "id"}, {})).Status == "OK");
  CHECK(Sent() == R"(POST /windows-payments/public/transaction/update?apiVersion=3.0 )"
                  R"({"storeIdKey":"k","purchaseApiStoreIdKey":"p","transactionTicket":null,"productStoreId":"id"})");
}

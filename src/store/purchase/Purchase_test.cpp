#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "base/RunToEnd.h"
#include "common/player/repositories/DataPartRepository.h"
#include "common/player/repositories/HeldRecord.h"
#include "net/payments/PaymentPages.h"
#include "store/purchase/api/ShopProductExtensions.h"
#include "store/purchase/flow/PurchaseValidator.h"
#include "store/purchase/goods/PurchaseCountMigrationController.h"

using namespace Features::Payments;
using Common::ShopProductIndex;

static Ref<ShopProduct> ProductOf(const char* option, ShopProductsGroupType group) {
  return ConvertToProduct(ParseJson<Zeb::Payments::Option>(option), group);
}

TEST_CASE("an option of a page becomes a product with the goods of its SKUs") {
  auto product = ProductOf(R"({"optionId":3,"cost":4.99,"mobileProductName":"p","pageAttributeId":5,
    "additionalData":{"bestValue":true},"bundle":[
    {"skuId":130,"skuData":{"amount":2},"multipliersMetadata":{"multiplierDetails":{"promoCode":1.5}}},
    {"skuId":0,"skuData":{"amount":5000,"quantityWithoutDiscount":4000,"discountPercentage":25},
     "multipliersMetadata":{"multiplierDetails":{"promoCode":2}}},
    {"skuId":4200267,"skuData":{"amount":7}}, {"skuId":251,"skuData":{"duration":60000}}, {"skuId":132,"skuData":9},
    {"skuId":4200273,"skuData":{"decoId":101}}, {"skuId":4200289,"skuData":{"decoId":102}}]})",
                           ShopProductsGroupType::DYNAMIC_SHOP);
  CHECK(product->Index == ShopProductIndex::DYNAMIC_STORE_PACK);
  CHECK(std::tuple(product->Coins, product->CoinsWithoutDiscount, product->CoinsDiscountPercentage) ==
        std::tuple(5000, 4000, 25));
  CHECK(std::tuple(product->FreeWild, product->FreeUndo, product->TurboHarvest, product->DecoItemId) ==
        std::tuple(2, 0, 60000, 102));
  CHECK(std::pair(product->PromoCodeMultiplier, product->PromoCodeCoinMultiplier) == std::pair(1.5, 2.0));
  CHECK(product->AdditionalData->BestValue);
  CHECK(IsBundlePack(*product));
  CHECK(GetRewardsForView(*product).size() == 2);  // gems aren't shown
  CHECK(GetPriceText(*product) == "$4.99");

  CHECK(ProductOf(R"({"optionId":8})", ShopProductsGroupType::REGULAR_SHOP)->FreeUndo == 10);
  CHECK_THROWS(ProductOf("{}", ShopProductsGroupType::UNDEFINED));
}

TEST_CASE("a page's additional data may be an object, a text that holds one, or missing") {
  for (auto& [json, option] : std::map<std::string, int>{{R"({"additionalData":{"openStore":3}})", 3},
                                                         {R"({"additionalData":"{\"openStore\":3}"})", 3},
                                                         {R"({"additionalData":""})", 0},
                                                         {R"({"additionalData":null})", 0},
                                                         {"{}", 0}}) {
    CHECK(GetAdditionalData(ParseJson<Zeb::Payments::PaymentPage>(json)).OpenStoreOptionId == option);
  }
}

TEST_CASE("the server's answer names a status, a ticket and the goods") {
  auto resultOf = [](const char* json) { return GetUpdateTransactionResult(ParseJson<TransactionAnswer>(json), 5); };
  auto result = resultOf(R"({"status":"OK","transactionInfo":{"transactionTicket":9,"transactionDetails":{
    "paymentPageTypeId":66,"bundleDetails":{"0":{"quantity":700,"saleDiscount":12.9,"additionalData":{}},
    "130":{"additionalData":"{\"amount\":3}"},"132":{"quantity":4}}}}})");
  auto& product = *result.ShopProduct;
  CHECK(std::tuple(result.IsSuccessful, result.TicketId, product.GroupType) ==
        std::tuple(true, 9, ShopProductsGroupType::PIGGY));
  CHECK(std::tuple(product.Coins, product.CoinsDiscountPercentage, product.FreeWild, product.FreeUndo) ==
        std::tuple(700, 12, 3, 0));

  // An answer without details must not replace the bought product by an empty one.
  CHECK(!resultOf(R"({"status":"OK","transactionInfo":{"transactionTicket":9}})").ShopProduct);
  for (auto* unusable : {"null", R"({"status":"ACKNOWLEDGED_BY_USER"})"}) {
    CHECK(std::pair(resultOf(unusable).IsSuccessful, resultOf(unusable).TicketId) == std::pair(false, std::int64_t(5)));
  }
}

TEST_CASE("what each status means, and whether it is asked for again") {
  using enum PaymentTransactionStatus;
  using namespace TransactionRequestTools;
  struct {
    const char* Status;
    PaymentTransactionStatus AfterUpdate, AfterAsking;
    bool RetriesUpdate, RetriesAsking;
  } const cases[] = {{"OK", REWARD_IS_REQUIRED, REWARD_IS_REQUIRED, false, false},
                     {"ALREADY_PROVIDED", REWARD_IS_REQUIRED, REWARD_IS_REQUIRED, false, false},
                     {"IN_PROCESS", IN_PROCESS, IN_PROCESS, false, true},
                     {"PENDING", UPDATE_IS_REQUIRED, IN_PROCESS, true, true},
                     {"UNEXPECTED_ERROR", UPDATE_IS_REQUIRED, UPDATE_IS_REQUIRED, true, true},
                     {"NATIVE_TRANSACTION_DUPLICATED", SHOULD_BE_CLOSED, SHOULD_BE_CLOSED, false, false},
                     {"no such status", UPDATE_IS_REQUIRED, IN_PROCESS, true, true}};
  for (auto& each : cases) {
    CAPTURE(each.Status);
    TransactionAnswer answer({each.Status});
    auto status = GetUpdateTransactionResult(answer, 1).Status;
    CHECK(GetPaymentTransactionUpdateStatus(status) == each.AfterUpdate);
    CHECK(GetPaymentTransactionGetStatus(status) == each.AfterAsking);
    CHECK(IsShouldRetry(answer, 3, TransactionRequestType::Update) == each.RetriesUpdate);
    CHECK(IsShouldRetry(answer, 3, TransactionRequestType::GetStatus) == each.RetriesAsking);
    CHECK(!IsShouldRetry(answer, 4, TransactionRequestType::GetStatus));
  }
  LogCapture log;
  CHECK(GetPaymentTransactionUpdateStatus(ZebTransactionStatus(12)) == UPDATE_IS_REQUIRED);
  CHECK(log.Lines(LogLevel::Error).size() == 1);
}

TEST_CASE("each store's receipt gives its own two texts") {
  StoreResponse response{.Type = StoreRequestType::PurchaseProduct, .TransactionId = "t"};
  auto textsOf = [&](StoreKind store) {
    auto proof = store.ParseReceipt(response);
    return proof.First.second + "|" + proof.Second.second;
  };
  CHECK(textsOf(StoreKind::Google()) == "|");
  CHECK(textsOf(StoreKind::Apple()) == "|");
  response.Receipt = R"({"Payload":"{\"json\":\"j\",\"signature\":\"s\",\"userId\":\"u\",\"receiptId\":\"r\"}"})";
  CHECK(textsOf(StoreKind::Google()) == "j|s");
  CHECK(textsOf(StoreKind::Amazon()) == "u|r");
  response.Receipt = R"({"Payload":"opaque"})";
  CHECK(textsOf(StoreKind::Apple()) == "t|opaque");
  CHECK_THROWS_AS(textsOf(StoreKind::Google()), JsonError);
}

TEST_CASE("the store gets one request at a time") {
  struct SlowStore : EditorStoreRequestExecutor {
    void Send(const StoreRequest& request) override { Sent.push_back(request.Id); }
    using BaseStoreRequestExecutor::Respond;
    std::vector<std::string> Sent;
  } store;
  for (auto* id : {"a", "b"}) store.MakeRequest({StoreRequestType::FetchProducts, {}, id});
  CHECK(store.Sent.size() == 1);
  store.Respond({StoreRequestType::PurchaseProduct});
  CHECK(store.Sent == std::vector<std::string>{"a", "b"});
}

TEST_CASE("without store and server a purchase is accepted at once") {
  EditorStoreRequestExecutor store;
  std::optional<StoreResponse> bought;
  auto answers = store.Responded.Subscribe([&](auto& response) { bought = response; });
  store.MakeRequest({StoreRequestType::PurchaseProduct, {StoreRequest::Named("p")}});
  REQUIRE(bought->ProductId == "p");
  auto server = std::make_shared<EditorPurchaseValidator>();
  auto ticket = *RunToEnd(server->CreateTransaction(7, {}));
  CHECK(RunToEnd(server->UpdateTransaction(*bought, ticket, {})).Status == ZebTransactionStatus::IN_PROCESS);
  CHECK(RunToEnd(server->GetTransactionStatus(ticket, {})).Status == ZebTransactionStatus::OK);
}

TEST_CASE("the count of purchases takes over the older list, and levels count only for those who have paid") {
  using namespace Common;
  auto record = std::make_shared<HeldRecord<PlayerData>>();
  PurchaseCountMigrationController count(std::make_shared<DataPartRepository<IUnmappedPlayerDataPart>>(record),
                                         std::make_shared<DataPartRepository<ICommonDataPart>>(record));
  count.IncrementLevelsWonSinceLastPurchase();
  for (int i = 0; i < 3; ++i) count.AddPurchase(std::make_shared<PurchaseData>());
  count.IncrementPurchasesCount();
  count.IncrementLevelsWonSinceLastPurchase();
  CHECK(record->Data->PurchasesCount == 4);
  CHECK(record->Data->LevelsWonSinceLastPurchase == 1);
}

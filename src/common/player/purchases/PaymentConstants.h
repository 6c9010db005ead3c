#pragma once
#include <span>
#include <string>

#include "common/player/records/ShopProduct.h"

/// The packs that the client can sell without the server's payment pages. An index behind them has nothing and costs
/// nothing; a negative one fails with ArgumentOutOfRange.
namespace Common::PaymentConstants {

struct ShopPack {
  std::int32_t VipPointsV0 = 0, VipPoints = 0;
  std::int32_t FreeUndo = 0, FreeRound = 0, FreePlus5 = 0, FreeWild = 0;
  double EstimatedCostInUSD = 0, CreditsBase = 0;
  std::int32_t FreePercentage = 0;
};
const ShopPack& GetShopPack(ShopProductIndex index);
std::int32_t GetShopProductVipPoints(ShopProductIndex index, int packVersion);
/// The store's name of the pack.
std::string GetShopProductAppStoreId(ShopProductIndex index);
std::span<const ShopProductIndex> GetKnownShopProducts();

// Fields of the stores' responses and receipts.
inline constexpr const char* Payload = "Payload";
inline constexpr const char* TransactionId = "transactionId";
inline constexpr const char* Receipt = "receipt";
inline constexpr const char* ProductId = "productId";
inline constexpr const char* Json = "json";
inline constexpr const char* Signature = "signature";
inline constexpr const char* IsInited = "isInited";
inline constexpr const char* ReceiptId = "receiptId";
inline constexpr const char* UserId = "userId";

}  // namespace Common::PaymentConstants

#pragma once
#include "common/finance/PlayerGoods.h"
#include "common/finance/RewardConversion.h"
#include "localservices/Backend.h"
#include "localservices/SkuRewards.h"
#include "tests/GameTest.h"

/// A number in one of the files of content/services, such as that at "/WELCOME/quantity" in "gift_codes".
template <class T = std::int64_t>
T NumberIn(GameTest& game, const std::string& file, const std::string& place) {
  return game.Services.Inside().Content(file).at(LocalServices::Json::json_pointer(place));
}

/// What stands in a wallet: the player's own, or what the services' content promises. So a test needn't know the
/// prizes, and whoever changes one needn't know the tests.
///
///   auto wallet = Goods::Of(game);
///   ...
///   CHECK(Goods::Of(game) == wallet + Goods::In(game, "farm", "/seasons/0/chapters/0/rewards"));
class Goods {
 public:
  Goods() = default;
  Goods(Common::RewardSkuId kind, std::int64_t amount) { Add(kind, amount); }
  static Goods Of(const GameTest& game) {
    Goods goods;
    for (auto kind : Common::FinanceProcessorWallet({}).Kinds()) goods.Add(kind, game.Player().Get(kind));
    return goods;
  }
  /// A list of prizes in one of the files of content/services, such as "/0/skuUnits".
  static Goods In(GameTest& game, const std::string& file, const std::string& place) {
    auto prizes = game.Services.Inside().Content(file).at(LocalServices::Json::json_pointer(place));
    Goods goods;
    for (auto& [key, prize] : prizes.items()) {
      if (prizes.is_object()) {
        goods.Add(game, std::stoi(key), LocalServices::SkuData(key, prize));
      } else {
        goods.Add(game, prize.at("skuId"), prize.at(prize.contains("skuData") ? "skuData" : "additionalData"));
      }
    }
    return goods;
  }

  /// What the services make of an amount that is written in levels.
  static Goods WorthOf(GameTest& game, double levels) {
    return {Common::RewardSkuId::Credits, std::llround(levels * LevelPrice(game))};
  }

  std::int64_t Credits() const { return Amount(Common::RewardSkuId::Credits); }
  std::int64_t Amount(Common::RewardSkuId kind) const {
    auto found = _amounts.find(kind);
    return found == _amounts.end() ? 0 : found->second;
  }
  Goods operator+(const Goods& more) const {
    Goods sum = *this;
    for (auto [kind, amount] : more._amounts) sum.Add(kind, amount);
    return sum;
  }
  bool operator==(const Goods&) const = default;
  friend std::ostream& operator<<(std::ostream& out, const Goods& goods) {
    for (auto [kind, amount] : goods._amounts) out << ToText(kind) << " " << amount << ", ";
    return out;
  }

 private:
  static std::int32_t LevelPrice(GameTest& game) {
    return game.Resolve<Common::ILevelCostProvider>()->GetLastLevelCostInCredits();
  }
  void Add(Common::RewardSkuId kind, std::int64_t amount) {
    if (amount && Common::FinanceProcessorWallet::Has(kind)) _amounts[kind] += amount;
  }
  void Add(GameTest& game, int sku, const LocalServices::Json& data) {
    if (Common::SkuId(sku) == Common::SkuId::CreditsFactor) {
      Add(Common::RewardSkuId::Credits, Common::GetLevelCostCredits(data.at("multiplier"), LevelPrice(game), {}));
    } else {
      Add(Common::ToRewardSkuId(Common::SkuId(sku)), data.value("amount", std::int64_t(0)));
    }
  }

  std::map<Common::RewardSkuId, std::int64_t> _amounts;
};

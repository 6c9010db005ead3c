/*
 * Checks the player queries, and some neighbours such as SetProgressToLevel, shop prices and video
 * placements, against worked numbers. A case that needs a player makes its own PlayerData. This
 * one object serves as crop data, player data and wallet alike, which is why many calls pass it
 * twice. Many expected values rest on the first crops having 4, 7, 15 and 20 levels, so a change
 * to that table shifts them.
 */
#include <doctest/doctest.h>

#include "base/Errors.h"
#include "common/player/purchases/PaymentConstants.h"
#include "common/player/purchases/ShopProducts.h"
#include "common/player/queries/GoodsQueries.h"
#include "common/player/queries/LocalPurchaseQueries.h"
#include "common/player/queries/PlayerQueries.h"
#include "common/player/queries/SetToLevel.h"
#include "common/player/queries/VideoAdQueries.h"

using namespace Common;

TEST_CASE("maps are runs of crops") {
  struct Case {
    int Map, First, Last;
  };
  // Map 0 has 11 crops, map 1 has 9 and the later ones here have 10. Map -1 is expected to have
  // the bounds of map 0, so the way back from crop to map is checked only from 0 on.
  for (auto [map, first, last] :
       {Case{0, 0, 10}, Case{1, 11, 19}, Case{2, 20, 29}, Case{45, 450, 459}, Case{-1, 0, 10}}) {
    CAPTURE(map);
    CHECK(GetStartCropIndex(MapIndex(map)) == first);
    CHECK(GetEndCropIndexFromAssets(MapIndex(map)) == last);
    if (map >= 0) CHECK((GetMapIndexByCropIndex(first) == map && GetMapIndexByCropIndex(last) == map));
  }
  // Crop 460, just behind the end of map 45, still belongs to that map; 461 belongs to none.
  CHECK(GetMapIndexByCropIndex(460) == 45);
  CHECK((GetMapIndexByCropIndex(461) == -1 && GetMapIndexByCropIndex(-1) == -1));
  // Crops 0 to 2 have 4 + 7 + 15 = 26 levels, and the eight crops 3 to 10 have 20 each.
  CHECK(GameConstants::CalculateProgressPerMap(MapIndex(0)) == 26 + 8 * 20);
}

TEST_CASE("level numbers and places") {
  PlayerData player;
  struct Case {
    int Number, Crop, Index;
  };
  // Each row is checked in both directions. The pairs 4 and 5, 341 and 342, 11391 and 11392 lie on
  // the two sides of a crop's end.
  for (auto [number, crop, index] :
       {Case{1, 0, 0}, Case{4, 0, 3}, Case{5, 1, 0}, Case{12, 2, 0}, Case{27, 3, 0}, Case{341, 17, 19},
        Case{342, 18, 0}, Case{1000, 44, 8}, Case{11391, 459, 24}, Case{11392, 460, 0}}) {
    CAPTURE(number);
    CropLevelIndex place(crop, index);
    CHECK(GetCropLevelIndex(MainMapLevelNumber(number)) == place);
    CHECK(GetLevelNumber(player, place).Number() == number);
  }
  CHECK(GetCropLevelIndex(MainMapLevelNumber(0)) == CropLevelIndex(0, -1));
  // Crop 460 has a single place, number 11392, so the next number is already behind it.
  CHECK(GetCropLevelIndex(MainMapLevelNumber(11393)) == CropLevelIndex(461, 0));
  // Place 99 is cut to the last of crop 1: 4 + 7 = 11.
  CHECK(GetLevelNumber(player, {1, 99}).Number() == 11);
  CHECK(GetLevelNumber(player, {-1, -1}) == MainMapLevelNumber::NoProgress);
  CHECK(TryGetMapIndex(MainMapLevelNumber(11392)) == 45);
  CHECK_THROWS_WITH_AS(GetMapIndex(MainMapLevelNumber(0)),
                       "Map index is unknown for levelNumber = 0 (Parameter 'levelNumber')", ArgumentOutOfRange);
  CHECK(GetNextIndex(player, {0, 3}) == CropLevelIndex(1, 0));

  // Now the player's reach ends with crop 3: 4 + 7 + 15 + 20 = 46 levels, and an address in crop 5
  // gives one more. Crop 4 can still be entered, but its end leads back to the very first level.
  player.MaxCropIndex = 3;
  CHECK(GetMaxNumberOfProgressLevels(player).Number() == 46);
  CHECK(GetLevelNumber(player, {5, 0}).Number() == 47);
  CHECK(GetNextIndex(player, {3, 19}) == CropLevelIndex(4, 0));
  CHECK(GetNextIndex(player, {4, 19}) == CropLevelIndex(0, 0));
}

TEST_CASE("records are made up to a level") {
  PlayerData player;
  CHECK(GetLatestLevelIndex(player, player) == CropLevelIndex(-1, -1));
  // Crops 0 and 1 are filled up to 4 and 7 records, while crop 2 gets only places 0 to 3.
  ExpandCropsPlayed(player, CropLevelIndex(2, 3));
  REQUIRE(player.CropsPlayed.size() == 3);
  CHECK(player.CropsPlayed[0]->LevelsPlayed.size() == 4);
  CHECK(player.CropsPlayed[1]->LevelsPlayed.size() == 7);
  CHECK(player.CropsPlayed[2]->LevelsPlayed.size() == 4);
  CHECK(player.CropsPlayed[2]->CropType == CropType::PUMPKIN);
  // Having records doesn't open levels: they reach (2, 3), but the latest level is still the
  // first.
  CHECK(GetLatestLevelIndex(player, player) == CropLevelIndex(0, 0));
  // (1, 6) is the last place of crop 1, so the level that opens is (2, 0), number 4 + 7 + 1 = 12.
  EnableNextLevelIndex(player, player, {1, 6});
  CHECK(GetLatestLevel(player, player).Number() == 12);
  // Unlike levels, glades aren't filled up in earlier crops.
  ExpandCropsPlayed(player, CropGladeIndex(1, 2));
  CHECK(player.CropsPlayed[1]->GladesPlayed.size() == 3);
  CHECK(player.CropsPlayed[0]->GladesPlayed.empty());
}

TEST_CASE("a player is moved to a level") {
  PlayerData player;
  SetProgressToLevel(player, player, MainMapLevelNumber(5), 3);
  CHECK(player.LevelIndex == CropLevelIndex(1, 0));
  // Level 5 leaves four levels behind it, with 3 stars each.
  CHECK(GetNumberOfLevelStars(player) == 12);
  CHECK(AreCropLevelsFinished(player, 0));
  CHECK(player.CropsPlayed[0]->CropUnlockedShown);
  CHECK(!player.CropsPlayed[1]->StarChaseCollected);
  CHECK(GetLatestCompletedLevel(player, player).Number() == 4);

  SetProgressToLevel(player, player, MainMapLevelNumber(30), 2);
  CHECK(player.CropsPlayed[2]->WheelPlayed);
  // Going back from 30 to 27, the first level of crop 3, must cut that crop to one record that
  // looks never started.
  SetProgressToLevel(player, player, MainMapLevelNumber(27), 2);
  CHECK(player.CropsPlayed[3]->LevelsPlayed.size() == 1);
  CHECK(player.CropsPlayed[3]->LevelsPlayed[0]->NumStarted == 0);
  CHECK(GetLatestLevel(player, player).Number() == 27);
  CHECK_THROWS_AS(SetProgressToLevel(player, player, MainMapLevelNumber(0), 1), ArgumentOutOfRange);

  SetProgressToLevel(player, player, MainMapLevelNumber(11392), 1);
  CHECK(IsLastLevelFinished(player, player));
  // Sets up more crops than there are, all sharing the record of crop 0, and then a null and an
  // extra record behind its four levels. Moving to level 4 must leave four records again, with the
  // extra one in the last place.
  player.CropsPlayed.resize(463, player.CropsPlayed[0]);
  auto last = std::make_shared<PlayerLevelProperty>();
  player.CropsPlayed[0]->LevelsPlayed.insert(player.CropsPlayed[0]->LevelsPlayed.end(), {nullptr, last});
  SetProgressToLevel(player, player, MainMapLevelNumber(4), 1);
  CHECK(player.CropsPlayed[0]->LevelsPlayed.size() == 4);
  CHECK(player.CropsPlayed[0]->LevelsPlayed[3] == last);
}

TEST_CASE("lucky wheels stand on the way") {
  PlayerData player;
  CHECK(GetWheelState(player, player, 0) == WheelState::Closed);
  // Crop 2 has the first wheel of map 0, after place 15 / 2 - 1 = 6. Standing at that level isn't
  // enough: the wheel stays closed until the level is won, and is opened only once it has been
  // played.
  SetProgressToLevel(player, player, GetLevelNumber(player, {2, 6}), 1);
  CHECK(GetNextWheelNumber(player, player) == 1);
  CHECK(GetWheelState(player, player, 1) == WheelState::Closed);
  player.CropsPlayed[2]->LevelsPlayed[6]->NumWon = 1;
  CHECK(IsNextWheelStateOpening(player, player));
  player.CropsPlayed[2]->WheelPlayed = true;
  CHECK(GetWheelState(player, player, 1) == WheelState::Opened);
}

TEST_CASE("ranks and tiers") {
  RanksInfoData ranks{{0, 100, 200}};
  // 300 stars / 2.4 = 125, which is above 100. Without stars, 100 levels only equal the threshold
  // and stay at rank 0.
  CHECK(GetPlayerRank(ranks, 100, 300) == Rank(1));
  CHECK(GetPlayerRank(ranks, 100, 0) == Rank(0));
  PlayerData player;
  struct Case {
    int Points, Tier;
    VipRank Rank;
  };
  // At exactly 100 points the tier is reached but the rank is not, as a tier compares with <= and
  // a rank with <.
  for (auto [points, tier, rank] : {Case{99, -1, VipRank::None}, Case{100, 0, VipRank::None},
                                    Case{101, 0, VipRank::Timber}, Case{1'000'000, 4, VipRank::Bronze}}) {
    CAPTURE(points);
    player.VipPoints = points;
    CHECK(GetCurrentVipTier(player) == tier);
    CHECK(GetPlayerVipRank(player, {{0, 100, 500}}) == rank);
  }
}

TEST_CASE("counters and choices of the player") {
  PlayerData player;
  player.EasierLevelCounter = 3;
  CHECK(DecrementEasierLevels(player));
  CHECK(!DecrementEasierLevels(player));
  SetMapIndex(player, 44);
  // 45 is the last map and is refused, so 44 stays.
  SetMapIndex(player, 45);
  CHECK(player.MapIndex == 44);
  player.TournamentProperties = std::make_shared<TournamentProperties>();
  CHECK(!IsTournamentTriggerConfigured(player, TournamentTriggerType::LuckyCard));
  // The trigger of type -1 has the most points and would come first if undefined ones weren't left
  // out.
  player.TournamentProperties->AdditionalData = std::make_shared<TournamentAdditionalData>(
      ParseJson<TournamentAdditionalData>(R"({"triggers":[{"triggerType":0,"points":2},{"triggerType":-1,"points":9},)"
                                          R"({"triggerType":1,"points":5}]})"));
  auto triggers = GetTournamentTriggersSortedByDescending(player);
  CHECK((triggers.size() == 2 && triggers[0].Points == 5));
  // The crops added here are null, which does no harm as only their number is read.
  player.CropsPlayed.resize(11);
  CHECK(GetCreditsStringByPlayedCrops(player, 12500) == "12,500");
  player.CropsPlayed.resize(12);
  CHECK(GetCreditsStringByPlayedCrops(player, 12500) == "12.5K");
}

TEST_CASE("purchases in progress have one entry for a product, and free ones, which have no name, for a ticket") {
  LocalPurchaseData data;
  auto product = std::make_shared<ShopProduct>();
  product->ProductName = "pack";
  auto first = CreateEntry("1", product, {}, PurchaseSourceType::PIGGY_POPUP, "");
  // Even equal arguments must give entries with different purchase ids.
  CHECK(first->PurchaseId != CreateEntry("1", product, {}, PurchaseSourceType::PIGGY_POPUP, "")->PurchaseId);
  AddItem(data, first);
  // The ticket is new, but the product's name is already listed, so the entry is dropped.
  AddItem(data, CreateEntry("2", product, {}, PurchaseSourceType::PIGGY_POPUP, ""));
  CHECK(data.Items.size() == 1);
  RemoveItem(data, first);
  CHECK(data.Items.empty());

  auto nameless = std::make_shared<ShopProduct>();
  // The name is empty, so tickets decide: the second "2" is dropped and two entries remain.
  for (auto* ticket : {"1", "2", "2"}) {
    AddFreeItem(data, CreateEntry(ticket, nameless, {}, PurchaseSourceType::PIGGY_POPUP, ""));
  }
  CHECK(data.FreeItems.size() == 2);
}

TEST_CASE("the client prices products") {
  // Coins are rounded up, in these rows to the next 1000 up to 30000 and to the next 5000 above. A
  // value that is already round stays.
  for (auto [coins, rounded] :
       {std::pair(12345., 13000), {29999.5, 30000}, {30000., 30000}, {30001., 35000}, {0., 0}}) {
    CHECK(RoundCoins(coins) == rounded);
  }
  PromoData promo;
  promo.Percentages = {0, 0, 100};
  auto pack = ShopProductIndex::COINS_2_COINS_PACK_S;
  CHECK(GetCoinsDiscountPercentage(ShopProductsGroupType::PROMO_SHOP, pack, promo) == 5);
  promo.ShopType = ShopType::PROMO;
  // The same pack at the same base of 5000 gives twice as many coins in the promo group as in the
  // wheel's.
  CHECK(CreateProduct(ShopProductsGroupType::PROMO_SHOP, pack, 5000, promo)->Coins == 60000);
  CHECK(CreateProduct(ShopProductsGroupType::LUCKY_WHEEL, pack, 5000, promo)->Coins == 30000);
  CHECK(PaymentConstants::GetShopProductVipPoints(ShopProductIndex::COINS_4_COINS_PACK_L, 0) == 1000);
  CHECK(PaymentConstants::GetShopPack(ShopProductIndex(13)).CreditsBase == 0);
  CHECK_THROWS_AS(PaymentConstants::GetShopPack(ShopProductIndex::UNDEFINED), ArgumentOutOfRange);
}

TEST_CASE("videos by their names") {
  CHECK(ToVideoAdPlacement("store") == VideoAdPlacement::Store);
  // Names are matched with their case.
  CHECK(ToVideoAdPlacement("Store") == VideoAdPlacement::None);
  VideoAdPlayerData data;
  data.VideoPerDayAmounts["harvest"] = 5;
  // 3 - 5 = -2: the result isn't cut off at 0, so callers must expect negative numbers.
  CHECK(GetAdsLeftForPlacement(data, VideoAdPlacement::Harvest, 3) == -2);
  CHECK(GetOpeningLevel(PowerUpsType::WildDrop).Number() == 41);
}

TEST_CASE("an index is cast only to the class that it was made as") {
  // Both hold the same numbers and are kept as the base class, so only the remembered class tells
  // them apart.
  CropArrayIndex level = CropLevelIndex(2, 3), glade = CropGladeIndex(2, 3);
  CHECK(GetCropLevelIndex(level) == CropLevelIndex(2, 3));
  CHECK(GetCropGladeIndex(glade) == CropGladeIndex(2, 3));
  CHECK_THROWS_WITH_AS(GetCropLevelIndex(glade),
                       doctest::Contains("Expected type CropLevelIndex but received Common.CropGladeIndex"),
                       ArgumentOutOfRange);
  PlayerData player;
  // The record at (2, 3) must exist first, because GetPlayerLevelProperty fails without one.
  ExpandCropsPlayed(player, CropLevelIndex(2, 3));
  CHECK(GetPlayerLevelProperty(player, level) == player.CropsPlayed[2]->LevelsPlayed[3]);
  // A VIP index is neither a main map level nor a glade, so it is refused although its numbers
  // would fit.
  CHECK_THROWS_AS(GetPlayerLevelProperty(player, CropVipIndex(2, 3)), ArgumentOutOfRange);
}

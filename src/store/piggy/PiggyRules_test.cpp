#include <doctest/doctest.h>

#include "base/Json.h"
#include "common/time/HandClock.h"
#include "store/piggy/api/PiggyFlags.h"
#include "store/piggy/lessons/TutorialPiggyOnMapController.h"
#include "store/piggy/popup/PiggyPopupData.h"

using namespace Features::Piggy;
using Common::SkuId;

namespace {
struct World : IPiggyProgress, Common::ISegmentationProvider, Common::HandClock {
  Ref<PiggyProgressData> Record = std::make_shared<PiggyProgressData>();
  bool IsOn = true;

  Ref<PiggyProgressData> Get() override { return Record; }
  void Update(Ref<PiggyProgressData>, Common::RepositoryUpdateReason) override {}
  bool IsActiveFeature(std::string_view key) const override { return IsOn && key == Common::FeaturesID::Piggy; }
};
}  // namespace

TEST_CASE("where and how the piggy appears follows from the time, the flag and the record") {
  using enum PiggyOnMapState;
  const struct {
    double Now;
    bool IsOn, HadOne, IsFull, WasSeenFat;
    PiggyOnMapState Look;
    bool IsOnMap, IsInLevels;
  } cases[] = {
      {100.9, true, false, false, false, Sleeping, false, false},  // the second of the start doesn't count
      {101, true, false, false, false, Slim, true, true},
      {150, true, true, true, false, Slim, true, true},
      {150, true, true, true, true, Fat, true, false},
      {200, true, true, true, true, Sleeping, true, false},
      {150, false, true, false, false, Slim, false, false},
  };
  auto world = std::make_shared<World>();
  PiggyFacade piggy(world, world, world);
  for (auto& each : cases) {
    CAPTURE(&each - cases);
    *world->Record = {.StartTimestamp = 100'000,
                      .EndTimestamp = 200'000,
                      .HadActivePiggy = each.HadOne,
                      .IsCapReached = each.IsFull,
                      .HasPlayerSeenFatPiggy = each.WasSeenFat};
    world->Now = each.Now;
    world->IsOn = each.IsOn;
    CHECK(LookOnMap(piggy, *world->Record) == each.Look);
    CHECK(piggy.ShouldPiggyAppearOnMap() == each.IsOnMap);
    CHECK(piggy.CanPiggyAppearOnLevelEnd() == each.IsInLevels);
  }
}

TEST_CASE("a push keeps the marks of its appearance, and a new appearance takes them back") {
  PiggyProgressData record{
      .HadActivePiggy = true, .AppearanceId = "a", .IsFreemiumReady = true, .HasPlayerSeenFatPiggy = true};
  ModifyWithMessageData(record, ParseJson<PiggyMessageData>(R"({"balance":70,"capReached":true,"appearanceId":"a"})"));
  CHECK(std::tuple(record.Balance, record.IsCapReached, record.HasPlayerSeenFatPiggy, record.IsFirstImpression) ==
        std::tuple(70, true, true, false));

  ModifyWithMessageData(record, ParseJson<PiggyMessageData>(R"({"appearanceId":"b"})"));
  CHECK(std::tuple(record.Balance, record.HasPlayerSeenFatPiggy, record.IsFirstImpression) ==
        std::tuple(0, false, true));
  CHECK((record.HadActivePiggy && record.IsFreemiumReady));
  CHECK(!ParseJson<PiggyStatusResponse>(R"({"balance":5})").IsValid());
}

TEST_CASE("the popup lists only what a product gives on top of the savings") {
  auto offerOf = [](std::int64_t savings, std::int64_t wilds) {
    auto product = std::make_shared<Common::ShopProduct>();
    product->Coins = 50'000;
    product->FreeWild = wilds;
    Features::Payments::ShopProductsReceivedResultDescription page{.ShopProducts = {product}};
    page.AdditionalData.SavingsAmount = savings;
    page.AdditionalData.ExtraCreditAmount = 50'000 - savings;
    return PiggyProductData::From(page);
  };
  CHECK(!offerOf(50'000, 0).HasExtraRewards);
  CHECK(offerOf(49'999, 0).HasExtraRewards);
  CHECK(*offerOf(49'999, 0).ExtraRewardsForColumn().Find(SkuId::Credits) == 1);

  auto onlyWilds = offerOf(50'000, 2);
  CHECK(onlyWilds.HasExtraRewards);
  CHECK(!onlyWilds.ExtraRewardsForColumn().Contains(SkuId::Credits));
  REQUIRE(onlyWilds.ExtraRewardsToCollect().size() == 1);
  CHECK(onlyWilds.ExtraRewardsToCollect()[0]->Kind == Common::RewardSkuId::FreeWild);
}

TEST_CASE("the map's lesson puts its panel on the side where the piggy isn't") {
  auto nearStart = TutorialPiggyOnMapController::GetTargetScrollSetup(100, 2048);
  CHECK(nearStart.X == doctest::Approx(448.16));
  CHECK(!nearStart.IsLeftSided);
  auto farOn = TutorialPiggyOnMapController::GetTargetScrollSetup(3000, 2048);
  CHECK(farOn.X == doctest::Approx(2651.84));
  CHECK(farOn.IsLeftSided);
}

/*
 * Checks daily goodies, the daily streak and the rate-us rules at hand-set times. Board joins a
 * player fixture and a DailyGoodiesController with two fakes: CountingGifts sizes a gift by its
 * day, and Till writes down what is paid, so a list of numbers tells which days were collected.
 * Look settles the clock and the gaps before it reads the board, and Visit also collects. The
 * tests without a Board call the rules directly on plain records.
 */
#include <doctest/doctest.h>

#include <set>
#include <vector>

#include "base/Fields.h"
#include "base/WallClock.h"
#include "common/finance/FinanceProcessor.h"
#include "common/finance/RewardConversion.h"
#include "common/player/PlayerFixture.h"
#include "common/player/records/DailyRecords.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/SocialRecords.h"
#include "common/player/repositories/SaveNotifier.h"
#include "common/rewards/RewardRecords.h"
#include "common/rewards/RewardValue.h"
#include "common/rewards/Sku.h"
#include "common/rewards/SkuChange.h"
#include "common/rewards/Transactions.h"
#include "store/retention/api/RateUs.h"
#include "store/retention/goodies/DailyGoodiesConfigs.h"
#include "store/retention/goodies/DailyGoodiesController.h"
#include "store/retention/goodies/DailyGoodiesRewardsController.h"
#include "store/retention/rate-us/RateUsPopupController.h"
#include "store/retention/rate-us/RateUsTrigger.h"
#include "store/retention/streak/DailyStreakController.h"

using namespace Common;
using namespace Features::DailyGoodies;

namespace {
// A whole number of days, so kMidnight is a midnight in UTC.
constexpr double kHour = 3600, kDay = 24 * kHour, kMidnight = 20'000 * kDay;

/// Day n holds n wild cards, and more in a later draw.
struct CountingGifts : Object, IDailyGoodiesRewardsController {
  int Tolerated = 1, More = 0;
  bool CanGetRewards() const override { return true; }
  int Tolerance() const override { return Tolerated; }
  RewardsData GetRewardsForDay(int day) override {
    RewardsData gifts;
    gifts.Wilds = day + More;
    return gifts;
  }
};

struct Till : Object, IFinanceProcessor, ILevelCostProvider {
  std::vector<int> PaidDays;
  std::int32_t GetLastLevelCostInCredits() override { return 1000; }
  bool IsEnough(const IPrice&) const override { return false; }
  Subscription SubscribeEnoughChanged(Ref<const IPrice>, std::function<void(bool)>) override { return {}; }
  bool Process(Ref<IPrice>, const SkuChangeInfo&, bool) override { return false; }
  bool Process(Ref<IReward> reward, const SkuChangeInfo&, bool) override {
    // While More is 0, the wild cards in a payment equal the number of the day.
    PaidDays.push_back(GetRewardValue(dynamic_cast<RewardListContainer&>(*reward).RewardsList, RewardSkuId::FreeWild));
    return true;
  }
};

/// A player two hours east of Greenwich, who was created at local noon of day 0.
struct Board : PlayerFixture {
  explicit Board(int tolerance = 1) {
    Start();
    Gifts->Tolerated = tolerance;
    // The same Till is both the finance processor and the provider of level costs.
    Goodies = std::make_shared<DailyGoodiesController>(DailyGoodiesController::Needs{
        Gifts, Repository<ZezozIzeData>(), std::make_shared<IRequestSaveNotifier>(), Paid, Clock, Paid});
    Goodies->UpdateConfigs();
    // Day 0 thus counts as collected, and a later visit on that date pays nothing.
    Record().LastDailyStreakTime = At(0, 12);
  }
  // Taking off two hours turns local time into UTC and has to match the offset in Zone. At(1,
  // 0.01) is 22:00:36 UTC on day 0, though the player already has day 1.
  static double At(int day, double localHour) { return kMidnight + day * kDay + (localHour - 2) * kHour; }
  ZezozIzeData& Record() { return *Repository<ZezozIzeData>()->Get(); }

  DailyGoodiesDescriptionData Look(double time) {
    Clock->Now = time;
    Goodies->CheckClockManipulations();
    Goodies->CheckMissedDays();
    return Goodies->GetDescriptionDataForCurrentDay();
  }
  void Visit(double time) {
    auto board = Look(time);
    if (Goodies->IsAvailableToCollectReward()) Goodies->CollectDailyBonus(board);
  }

  HandSetClock Zone{{}, std::chrono::hours(2)};
  Ref<Till> Paid = std::make_shared<Till>();
  Ref<CountingGifts> Gifts = std::make_shared<CountingGifts>();
  Ref<DailyGoodiesController> Goodies;
};
}  // namespace

TEST_CASE("a month of visits around local midnights pays each date once, and the board begins anew after day 28") {
  Board board;
  std::vector<int> expected;
  board.Visit(Board::At(0, 23.99));
  for (int day = 1; day <= 30; ++day) {
    // Hours 1.5 and 2.5 lie on either side of the UTC midnight, which is 02:00 here. A board that
    // paid at both midnights would list a day twice.
    for (double hour : {0.01, 1.5, 2.5, 23.99}) board.Visit(Board::At(day, hour));
    // Day 28 gives 28, and day 29 gives 1 again.
    expected.push_back((day - 1) % 28 + 1);
  }
  CHECK(board.Paid->PaidDays == expected);

  board.Visit(Board::At(32, 9));  // one date skipped: the week again
  board.Visit(Board::At(33, 9));
  board.Visit(Board::At(32, 9));  // a clock that went back pays nothing
  // Day 30 had paid gift 2 of the new round, so the week that starts again is the first one: 1,
  // then 2.
  expected.insert(expected.end(), {1, 2});
  CHECK(board.Paid->PaidDays == expected);
}

TEST_CASE("an open crate keeps its gifts until they are collected") {
  Board board;
  board.Goodies->KeepGifts(board.Look(Board::At(1, 9)));
  // A fresh draw for day 1 would now hold 11 cards, so the 1 in the result shows that the kept
  // gift was paid.
  board.Gifts->More = 10;
  board.Goodies->UpdateConfigs();  // as the next game does
  board.Visit(Board::At(1, 10));
  // Nothing is kept any more, so this draw replaces day 1 as well: it becomes 1 + 10 = 11, and day
  // 2 holds 12.
  board.Goodies->UpdateConfigs();
  board.Visit(Board::At(2, 9));
  CHECK(board.Paid->PaidDays == std::vector{1, 12});
  CHECK(board.Record().Rewards[0].Wilds == 11);
}

TEST_CASE("skipped dates lose the week within the tolerance, and the board beyond it") {
  const struct {
    // DatesLater runs from the last collected date, so 2 means one skipped date. A streak of 10 is
    // three days into its second week: within the tolerance those three are lost and day 8
    // returns. After 14 the week is complete and nothing is lost. A streak of 38 is 10 in the next
    // round of 28.
    int Streak, Tolerance, DatesLater, Day, Missed;
  } cases[] = {{10, 1, 1, 11, 0}, {10, 1, 2, 8, 3},  {10, 0, 2, 1, 0},
               {10, 1, 3, 1, 0},  {14, 1, 2, 15, 0}, {38, 1, 2, 8, 3}};
  for (auto [streak, tolerance, datesLater, day, missed] : cases) {
    CAPTURE(streak);
    Board board(tolerance);
    board.Record().DailyStreak = streak;
    board.Look(Board::At(datesLater, 8));
    auto shown = board.Look(Board::At(datesLater, 9));  // a second look takes nothing more
    CHECK(std::pair(shown.CurrentRewardDay, shown.MissedDays) == std::pair(day, missed));
    CHECK(board.Goodies->IsAvailableToCollectReward());
  }
}

TEST_CASE("a day's gifts are different ones, valued by their level cost, and each multiplier is used once") {
  auto day = ParseJson<DailyGoodiesDailyData>(R"({"day": 1, "value": 1000, "quantity": 4, "bonuses": [
      {"skuId": 130, "weight": 5}, {"skuId": 253, "weight": 5}, {"skuId": 132, "weight": 0}]})");
  DailyGoodiesLevelCostConfigData costs;
  costs.Entries = ParseJson<std::vector<DailyGoodiesLevelCostData>>(
      R"([{"skuId": 130, "levelCost": 300}, {"skuId": 253, "levelCost": 9}])");
  DailyGoodiesMultiplierConfigData multipliers;
  multipliers.Entries = ParseJson<std::vector<DailyGoodiesMultiplierData>>(R"([{"multiplier": 1.5, "weight": 1}])");
  Random random(1);
  std::set<std::pair<int, double>> drawn;
  for (int round = 0; round < 20; ++round) {
    auto gifts = DrawGifts(day, costs, multipliers, random);
    // Four gifts are asked for, but only two have a weight above 0, and none is drawn twice.
    CHECK(gifts.Undos == 0);
    drawn.emplace(gifts.Wilds, gifts.CreditsFactor);
  }
  // Each gift is worth 1000, and the single multiplier raises one of them to 1500. Wild cards have
  // a level cost of 300: 1000 / 300 is rounded up to 4, and 1500 / 300 is 5. The credits factor
  // takes the value undivided. Twenty rounds have to show both outcomes and no other.
  CHECK(drawn == std::set<std::pair<int, double>>{{4, 1500}, {5, 1000}});

  DailyGoodiesConfigData config;
  for (day.Day = 1; day.Day <= 28; ++day.Day) config.DailyDataDescription.push_back(day);
  CHECK(Validate(config));
  // Index 5 held day 6, so that day is now missing and 29 lies past the end of the board.
  config.DailyDataDescription[5].Day = 29;
  CHECK(!Validate(config));
}

TEST_CASE("the daily streak counts played UTC dates and notes the gap") {
  PlayerData player;
  player.LastDailyStreakTime = kMidnight - 1;
  player.LastLevelLost = true;
  // Only two seconds have passed, but the UTC date has changed, which counts as one day.
  CHECK(DailyStreak::TryUpdateDailyStreak(player, kMidnight + 1));
  CHECK((player.DailyStreakDay == 1 && player.DaysSinceLastSession == 1 && player.EasierLevelCounter == 1));
  CHECK(!DailyStreak::TryUpdateDailyStreak(player, kMidnight + kDay - 1));
  CHECK(DailyStreak::TryUpdateDailyStreak(player, kMidnight + 4 * kDay));
  // Three dates without play neither add to the streak nor reset it; only DaysSinceLastSession
  // shows them.
  CHECK((player.DailyStreakDay == 2 && player.DaysSinceLastSession == 4 && player.EasierLevelCounter == 1));
  CHECK(!DailyStreak::TryUpdateDailyStreak(player, kMidnight));
  CHECK(player.DailyStreakDay == 2);
}

TEST_CASE("rate-us comes again only after four wheels and more than two weeks, and pays whole thousands") {
  using namespace Features::RateUs;
  PlayerData player;
  CHECK(IsRateUsDue(player, RateUsSource::LuckyWheel, kMidnight));
  player.AppRatedData = std::make_shared<AppRateData>(AppRateData{{}, std::int64_t(kMidnight), 3, true});
  CHECK(!IsRateUsDue(player, RateUsSource::LuckyWheel, kMidnight + 15 * kDay));
  player.AppRatedData->AppRatedWheels = 4;
  // Exactly 14 days are still too few; one second more is enough.
  CHECK(!IsRateUsDue(player, RateUsSource::LuckyWheel, kMidnight + 14 * kDay));
  CHECK(IsRateUsDue(player, RateUsSource::LuckyWheel, kMidnight + 14 * kDay + 1));
  // The same record that is due for the wheel isn't due for recognition.
  CHECK(!IsRateUsDue(player, RateUsSource::Recognition, kMidnight + 15 * kDay));
  player.IsAppRated = true;
  CHECK(!IsRateUsDue(player, RateUsSource::LuckyWheel, kMidnight + 15 * kDay));

  // The pairs fit two and a half times the cost, rounded to the nearest thousand with halves going
  // up: 5000 gives 12,500 and so 13,000, 200 gives 500 and so 1000, and 199 stays just below the
  // half.
  for (auto [cost, credits] : {std::pair(5000, 13'000), {1000, 3000}, {200, 1000}, {199, 0}})
    CHECK(GetFeedbackReward(cost) == credits);
}

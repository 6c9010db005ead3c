/*
 * Checks how level costs are read from tables, asked of a fake server, kept on disk and served,
 * and how a discount on them runs. The table readers are tested on literal tables without a game.
 * The other tests build a Costs fixture, mostly start one sending controller, give the fake server
 * its answer, run a loader to its end and look at the cost or at the requests that were recorded.
 * The answer has to be set before the load that is meant to receive it.
 */
#include <doctest/doctest.h>

#include "common/player/queries/LevelNumbers.h"
#include "map/level-start/LevelStartFixture.h"
#include "map/level-start/api/ILevelDiscount.h"
#include "map/level-start/api/LevelCostLoaders.h"
#include "map/level-start/costs/GladeLevelCostUtils.h"
#include "map/level-start/costs/LevelCostMessages.h"
#include "map/level-start/costs/LevelCostProvider.h"

using namespace Common;
using namespace Features::LevelCost;

namespace {
// The hash is made from the map's number, so that a request shows which table it speaks of: map 2
// gets 102.
std::string MapEntry(int map, int startCost) {
  return '"' + std::to_string(map) + R"(":{"baseHash":)" + std::to_string(100 + map) +
         R"(,"baseConfig":{"mode1":{"levelStartCosts":[{"L":1,"V":)" + std::to_string(startCost) + "}]}}}";
}
// The hashes 7 and 8 of the shared parts come back in the next request, where the request test
// looks for them.
std::string AnswerWith(const std::string& maps, int version = 5) {
  return R"({"progressLevelCosts":{)" + maps + R"(},"configVersionId":)" + std::to_string(version) +
         R"(,"harvest":{"baseHash":7,"baseConfig":{"cropHarvestPrizes":[{"L":1,"V":50}]}},
              "shopFactor":{"baseHash":8,"baseConfig":[{"L":1,"V":1}]}})";
}

struct Costs : Features::LevelStartFixture {
  using LevelStartFixture::LevelStartFixture;
  // T is the controller that sends, for the progress maps or for the glades.
  template <class T>
  void StartSending() {
    RunToEnd(Tree.Children().InitAndRun(Factory<T>(Services)));
  }
  Task<Ref<ProgressLevelCostData>> Load(int map) {
    return UpdateProgressLevelCost(Tree.Children(), Factory<GetProgressLevelCostDataController>(Services), map, {});
  }
  /// What the map's first level costs; -1 without costs. The refresh in the background ends too.
  int StartCostOf(int map) {
    // The load may end with a cached table while its refresh still runs. The frames and the idle
    // wait let that refresh reach the cache, so a new price shows up on the next call, not on this
    // one.
    auto data = RunToEnd(Load(map));
    RunToEnd(DelayFrames(3));
    Workers::WaitUntilIdle();
    return data ? GetLevelCostInCredits(data.get(), MainMapLevelNumber::First) : -1;
  }
  ICostOptionProvider<ProgressLevelsCostConfig>& Cache() {
    return *Get<ICostOptionProvider<ProgressLevelsCostConfig>>();
  }
};
}  // namespace

TEST_CASE("a table is read as steps, without fractions") {
  // An entry holds from its own level up to the next one: levels 5 to 9 read 99. Below the first
  // entry the value is 0, fractions are cut towards zero (-2.5 gives -2), and 1e20 is held at the
  // largest int.
  const LevelValueEntry table[] = {{5, 99.9f}, {10, -2.5f}, {20, 1e20f}};
  for (auto [level, value] : {std::pair{4, 0}, {5, 99}, {9, 99}, {10, -2}, {20, 2147483647}}) {
    CHECK(GetValueFromNodeRange(table, level) == value);
  }
}

TEST_CASE("a glade's table is read by the range of the crop, then by the row") {
  // The first number is the last crop an entry covers: crops 5 and 10 read the first entry, crop
  // 11 the second. Rows 0 to 4 take the first value and row 5 the second; row 14 is past the list
  // and keeps the last value. An empty list gives the default cost, a crop beyond the last entry
  // throws.
  const GladeLevelValueEntry table[] = {{10, {100, 200.9f}}, {20, {300}}, {22, {}}};
  CHECK(GetGladeValueFromNodeRange(table, {5, 4}) == 100);
  CHECK(GetGladeValueFromNodeRange(table, {5, 5}) == 200);
  CHECK(GetGladeValueFromNodeRange(table, {10, 14}) == 200);
  CHECK(GetGladeValueFromNodeRange(table, {11, 9}) == 300);
  CHECK(GetGladeValueFromNodeRange(table, {21, 0}) == DefaultLevelCostInCredits);
  CHECK_THROWS_AS(GetGladeValueFromNodeRange(table, {25, 0}), LevelCostException);
}

TEST_CASE("the nearest cached map stands in for one that is missing") {
  // For map 10 the stored 12 wins over 9, although 9 is closer; with nothing above 10 the highest
  // one below is taken, and an empty cache gives 0.
  for (auto [stored, nearest] : {std::pair<std::vector<int>, int>{{0, 12, 9}, 12}, {{0, 3, 8}, 8}, {{}, 0}}) {
    ProgressLevelsCostConfig cached;
    for (int map : stored) cached.ProgressLevelCosts[map];
    CHECK(int(GetNearestAvailableMap(cached, MapIndex(10))) == nearest);
  }
}

TEST_CASE("a request names the map, the player's own and the next one, with the hashes that are held") {
  Costs game;
  game.StartSending<ProgressLevelCostController>();
  game.Server->Answer.Content = AnswerWith(MapEntry(2, 700));
  CHECK(game.StartCostOf(2) == 700);

  // The player goes to the first level of map 4, so asking for map 2 names 2, then 4, then 3. Only
  // map 2 has been received, so the other two are sent with hash 0.
  game.MoveTo(GetLevelNumber(game.Player(), CropLevelIndex(GetStartCropIndex(MapIndex(4)), 0)).Number());
  game.StartCostOf(2);
  CHECK(game.Server->Requests.back() ==
        R"({"hash":{"progressionCosts":[{"mapId":2,"baseHash":102},{"mapId":4,"baseHash":0},{"mapId":3,"baseHash":0}],)"
        R"("harvest":{"baseHash":7},"shopFactor":{"baseHash":8},"gladeLevelCosts":null,"gladeRowPrizes":null,)"
        R"("vipLevelCosts":null},"maps":[2,4,3],"progressionCosts":true,"shopFactor":true,"harvest":true,)"
        R"("gladeLevelCosts":false,"gladeRowPrizes":false,"vipLevelCosts":false})");
  CHECK(game.Get<ILevelCostProvider>()->GetLastLevelCostInCredits() == 700);  // of the nearest map
}

TEST_CASE("cached costs are served at once and outlive the game; only news are written") {
  Costs first;
  first.StartSending<ProgressLevelCostController>();
  first.Server->Answer.Content = AnswerWith(MapEntry(2, 700));
  first.StartCostOf(2);

  // The second game shares the first one's folder, which is how it finds the costs without asking
  // the server.
  Costs game(first.Folder);
  int writes = 0;
  auto counting = game.Cache().Changed.Subscribe([&] { ++writes; });
  // An answer with nothing but a version confirms the held table: the costs stay and only the
  // version moves from 5 to 7. The second load brings 7 again, so nothing is written and the count
  // stays at 1.
  game.Server->Answer.Content = R"({"configVersionId":7})";
  CHECK(game.StartCostOf(2) == 700);  // before the login
  game.StartSending<ProgressLevelCostController>();
  CHECK(game.StartCostOf(2) == 700);
  CHECK(game.StartCostOf(2) == 700);
  CHECK(game.Cache().Config().ProgressLevelCosts.Find(2)->ConfigVersionId == 7);
  CHECK(writes == 1);

  // The first call still serves the held 700 while its refresh stores 900 for the second.
  game.Server->Answer.Content = AnswerWith(MapEntry(2, 900), 8);
  CHECK(game.StartCostOf(2) == 700);
  CHECK(game.StartCostOf(2) == 900);
}

TEST_CASE("a loader ends without costs when the server has none to give") {
  Costs game;
  game.StartSending<ProgressLevelCostController>();
  // In turn: an error status with a good body, a JSON null, a text that breaks off, and good costs
  // for map 1 when map 2 was asked for.
  const Http::HttpResponse answers[] = {{500, {}, AnswerWith(MapEntry(2, 700))},
                                        {200, {}, "null"},
                                        {200, {}, "{\"progressLevelCosts\":"},
                                        {200, {}, AnswerWith(MapEntry(1, 700))}};
  for (auto& answer : answers) {
    game.Server->Answer = answer;
    // The loader has to give up on the answer itself; waiting for a timeout would take longer than
    // this second.
    double start = FrameLoop::Main().Now();
    CHECK(game.StartCostOf(2) == -1);
    CHECK(FrameLoop::Main().Now() - start < 1);
  }
  // Without a login nothing is sent, so the count stays at the four requests of the loop.
  game.Server->LoggedIn = false;
  CHECK(game.StartCostOf(2) == -1);
  CHECK(game.Server->Requests.size() == std::size(answers));
}

TEST_CASE("a newer request ends the one under way") {
  Costs game;
  game.StartSending<ProgressLevelCostController>();
  game.Server->Answer.Content = AnswerWith(MapEntry(3, 700));
  // This load is still pending when the one for map 3 begins, and then ends with null.
  auto older = game.Load(2);
  CHECK(game.StartCostOf(3) == 700);
  CHECK(!RunToEnd(std::move(older)));
}

TEST_CASE("glade costs and row prizes come for all glade maps within reach") {
  Costs game;
  game.StartSending<GladeLevelCostController>();
  game.Server->Answer.Content = R"({"shopFactor":{"baseConfig":[{"L":1,"V":1}]},
    "gladeLevelCosts":{"0":{"baseConfig":{"mode1":{"undoCosts":[{"C":10,"V":[10,20]}]}}}},
    "gladeRowPrizes":{"0":{"baseConfig":[{"C":10,"V":[[],[{"skuId":130,"skuData":{"amount":2}}]]}]}}})";
  CHECK(RunToEnd(
      UpdateGladeLevelCost(game.Tree.Children(), Factory<GetGladeLevelCostDataController>(game.Services), 0, {})));
  CHECK(ParseJson<LevelCostRequest>(game.Server->Requests.at(0)).Maps == std::vector{0, 1});

  auto modes = game.Get<Features::Modes::IModesFacade>();
  // Row 6 falls to the second value of the pair, and crop 11 below is past the only entry, which
  // ends at 10.
  CHECK(modes->GetGladeLevelModeCost({3, 6}).UndoCost == 20);
  CHECK(modes->GetGladeRowPrizes({3, 14}).at(0).RawAdditionalData.at("amount") == 2);
  CHECK_THROWS_AS(modes->GetGladeLevelModeCost({11, 0}), LevelCostException);
  Workers::WaitUntilIdle();
}

TEST_CASE("a discount is banked, runs, freezes and ends") {
  Costs game;
  auto discount = game.Get<ILevelDiscount>();
  auto timer = game.Get<ILevelDiscountTimer>();
  CHECK(!discount->IsDiscountExists());

  // 900 is the time in seconds and 0.7 the share still to be paid: 1000 becomes 700, and 999
  // becomes 699 with the fraction cut. Until the waiting state is left, the 5000 seconds that pass
  // don't count.
  discount->SetDiscount(900, 0.7, SkuChangeSource::VideoAd);
  game.Clock->Now += 5000;
  CHECK(timer->SecondsLeft() == 900);
  CHECK(discount->CalculateDiscountLevelCost(1000) == 1000);

  timer->ChangeWaitingState(false);
  CHECK(discount->CalculateDiscountLevelCost(1000) == 700);
  CHECK(discount->CalculateDiscountLevelCost(999) == 699);

  // 300 of the 900 seconds are used before the freeze, so 600 remain however long it lasts. A free
  // round in hand keeps the discount from being activated again.
  game.Clock->Now += 300;
  timer->ChangeFrozenState(true);
  game.Clock->Now += 5000;
  game.Player().FreeRounds = 1;
  discount->TryToActivateLevelDiscount();
  CHECK(timer->SecondsLeft() == 600);
  CHECK(!discount->IsDiscountActive());

  game.Player().FreeRounds = 0;
  for (int level = 0; level < 29; ++level) discount->TryToActivateLevelDiscount();
  game.Server->TickElapsed();
  CHECK(discount->IsDiscountActive());

  // doctest runs the whole test once for each subcase, so both endings start from the same 600
  // seconds.
  SUBCASE("by its time") { game.Clock->Now += 600; }
  SUBCASE("by its levels, also when two end between ticks") {
    discount->TryToActivateLevelDiscount();
    discount->TryToActivateLevelDiscount();
    game.Server->TickElapsed();
  }
  CHECK(!discount->IsDiscountExists());
  CHECK(discount->CalculateDiscountLevelCost(1000) == 1000);
}

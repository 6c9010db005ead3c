/*
 * Tests the leagues from fetching to prizes against servers that live in memory. The fixture binds
 * these fakes together with the real league services, and each test changes the fakes' public
 * fields, fetches, and checks the data that results. Time passes only through the fixture's Play
 * and its clock, so waiting and expiry need no real delay. The last test needs no fixture, as it
 * computes a profile from a plain record.
 */
#include <doctest/doctest.h>

#include "common/finance/FinanceInstaller.h"
#include "common/player/PlayerFixture.h"
#include "common/player/queries/SetToLevel.h"
#include "engine/localization/StringTables.h"
#include "events/contests/api/LoggedInFixture.h"
#include "events/leagues/LeagueTerms.h"
#include "events/leagues/boards/LeagueBoardStates.h"
#include "events/leagues/service/LeagueRecords.h"
#include "events/leagues/service/MasterLeagueLevelProvider.h"

using namespace Common;
using namespace Common::Contests;
using namespace Features::MasterLeagues;
using DataState = MasterLeaguesDataState;

namespace {

// Holds the bonuses that wait for the player. Tests fill Listed, and Collected keeps the ids of
// the collected ones in order, so that a double collection would show.
struct Waiting : Object, IBonusService {
  std::vector<Bonus> Listed;
  std::vector<std::int64_t> Collected;
  BonusServiceState ServiceState() const override { return BonusServiceState::FetchFinished; }
  std::vector<Bonus> GetBonusesByType(BonusType type) const override {
    auto found = Listed;
    std::erase_if(found, [&](auto& bonus) { return bonus.BonusTypeId != std::int64_t(type); });
    return found;
  }
  bool HasBonusesByType(BonusType type) const override { return !GetBonusesByType(type).empty(); }
  // Gives nothing, so a bonus reaches the code under test only through GetBonusesByType and leaves
  // the list only through CollectBonus.
  std::vector<Bonus> PopBonusListByType(BonusType) override { return {}; }
  void CollectBonus(std::int64_t id) override {
    Collected.push_back(id);
    std::erase_if(Listed, [&](auto& bonus) { return bonus.Id == id; });
  }
  void FetchBonuses() override {}
};

// Answers with the same Runs for either league, so a change to Runs[0] affects both the masters
// and the monthly league at their next fetch.
struct Contests_ : Object, IContestsServerRequests {
  std::vector<ContestRun> Runs;
  std::vector<ContestPlayer> Players;
  bool HasBoards = true;
  int Joins = 0;
  Task<std::optional<std::vector<ContestRun>>> GetRuns(Common::Contests::ContestTag, CancellationToken) override {
    co_return Runs;
  }
  Task<bool> JoinToBoard(std::string, CancellationToken) override {
    // Counted because several tests have to prove that no join was attempted, which the resulting
    // state alone wouldn't show.
    ++Joins;
    co_return true;
  }
  Task<std::optional<ContestBoard>> GetBoard(std::string runId, CancellationToken) override {
    // The board takes the id that was asked for, so it fits any run. Without boards the request
    // yields nullopt, which stands for a failed load.
    co_return HasBoards ? std::optional(ContestBoard{runId, 0, Players}) : std::nullopt;
  }
};

struct Purse : Object, IFinanceProcessor {
  std::map<RewardSkuId, int> Granted;
  bool IsEnough(const IPrice&) const override { return true; }
  Subscription SubscribeEnoughChanged(Ref<const IPrice>, std::function<void(bool)>) override { return {}; }
  bool Process(Ref<IPrice>, const SkuChangeInfo&, bool) override { return true; }
  bool Process(Ref<IReward> reward, const SkuChangeInfo&, bool) override {
    // Adds up instead of overwriting, so a prize granted twice would show as a doubled amount. The
    // cast to a reference throws std::bad_cast for a reward without an amount.
    Granted[reward->Kind] += dynamic_cast<RewardWithAmount&>(*reward).Amount;
    return true;
  }
};

// The bonus type also serves as the id, so two bonuses of one type would be collected together.
// The last two arguments are inserted as raw JSON and have to be valid JSON themselves.
Bonus MakeBonus(BonusType type, const std::string& additional, const std::string& units) {
  auto number = std::to_string(int(type));
  return ParseJson<Bonus>(R"({"id":)" + number + R"(,"bonusTypeId":)" + number + R"(,"additionalData":)" + additional +
                          R"(,"skuUnits":)" + units + "}");
}

/// A player who has won all levels, before the two leagues.
struct Player_ : PlayerFixture {
  Player_() {
    Engine::StringTables::Current().Open({"en"}, [](std::string) -> Task<std::string> {
      co_return R"({"MasterLeagues": {"ComingSoonName": "Mystery farmer"}})";
    });
    // The fakes have to be bound before Start(), and the services are resolved only once the
    // player has the progress set below.
    Services->Bind(Purse_).As<IFinanceProcessor>();
    Services->Bind(Bonuses).As<IBonusService>();
    Services->Bind(Server).As<IContestsServerRequests>();
    Services->Bind(std::make_shared<LoggedIn>()).As<UserService::IAuthorizationContextProvider>();
    Services->Bind<IUserSessionNotifier>(Sessions);
    Services->Bind(Sync).As<ISyncService>();
    Services->Bind<RandomWithSeedWithSeedFactory>().As<IRandomWithSeedFactory>().Single();
    Services->Bind<MastersLeagueServiceWrapper>().Single();
    Services->Bind<MonthlyLeagueServiceWrapper>().Single();
    Services->Bind<MasterLeaguesService>().Single();
    Services->Bind<MasterLeagueLevelProvider>().Single();
    Start();
    SetProgressToLevel(Player(), Player(), MainMapLevelNumber(11392), 3);
    Leagues = Services->Resolve<MasterLeaguesService>();
    Levels = Services->Resolve<MasterLeagueLevelProvider>();
    // One run that lasts another hour and isn't joined yet.
    Server->Runs = {{.RunId = "run-1", .TimeToFinishMs = 3'600'000}};
  }
  ~Player_() {
    // Stops the fetching and runs one more frame, so that pending work can end while the fakes and
    // services still exist.
    Leagues->StopFetchLeagueData();
    Play(0.1);
  }

  static void Play(double seconds) {
    // Steps of 0.1 s, with the workers idle after each, keep the outcome independent of thread
    // timing. Play(0.3) makes three steps; Play(1) makes eleven, because ten additions of 0.1 stay
    // just below 1.
    for (double time = 0; time < seconds; time += 0.1) {
      FrameLoop::Main().Step(0.1);
      Workers::WaitUntilIdle();
    }
  }
  // Restarts the fetching of one league and gives it about a second to finish. The tests read the
  // returned reference before they fetch that league again.
  const MasterLeaguesData& Fetch(Features::MasterLeagues::ContestTag tag = ContestTag::MastersLeague) {
    Leagues->GetLeagueServiceByTag(tag).StartFetchLeagueData();
    Play(1);
    return *Leagues->GetLeagueData(tag);
  }

  // These initializers run before the constructor's body, so the fakes already exist when they are
  // bound there.
  Ref<Purse> Purse_ = std::make_shared<Purse>();
  Ref<Waiting> Bonuses = std::make_shared<Waiting>();
  Ref<Contests_> Server = std::make_shared<Contests_>();
  Ref<IUserSessionNotifier> Sessions = std::make_shared<IUserSessionNotifier>();
  Ref<SettledSync> Sync = std::make_shared<SettledSync>();
  Ref<MasterLeaguesService> Leagues;
  Ref<MasterLeagueLevelProvider> Levels;
};

}  // namespace

TEST_CASE("a league's levels follow from its run and round, for all players alike") {
  // Pins the seed to a fixed number. If the hash changed, players with different builds would get
  // different levels in the same run.
  CHECK(GetSeedOfRun("run-1") == 647436697);
  Player_ player;
  // Without this the fetched league stays Absent, as the next test shows, and no round can be
  // played.
  player.Leagues->SetIsJoinRequired(true);
  auto play = [&] { return player.Levels->GetRandomLeagueLevel(100).Number(); };
  std::vector<int> levels;
  for (int round = 0; round < 4; ++round) {
    REQUIRE(player.Fetch().IsActive());
    levels.push_back(play());
    // Asking again, losing and fetching again must all leave the round's level as it is; only the
    // win below moves on to the next round.
    CHECK(play() == levels.back());
    player.Levels->ReportLeagueLevelLose();
    player.Fetch();
    CHECK(play() == levels.back());
    player.Levels->ReportLeagueLevelWon(3);
    // From now on the server reports the run as joined. A newly joined run of the masters league
    // starts with round 0, which would undo the progress between rounds.
    player.Server->Runs[0].Joined = true;
  }
  CHECK(levels == std::vector{58, 43, 57, 54});
  // Four wins with three stars each.
  CHECK(player.Player().ClubMember->LeagueScore == 12);

  player.Levels->ResetPlayedLevels();  // as after a restart
  // With the levels in memory forgotten, the saved round alone decides: round 2 is the third entry
  // of {58, 43, 57, 54}, hence 57.
  player.Player().LeagueInfo->Round = 2;
  player.Fetch();
  CHECK(play() == 57);
  CHECK(player.Levels->GetRandomLeagueLevel(1).Number() == 57);  // the round's level is drawn once

  player.Server->Runs = {{.RunId = "run-2", .TimeToFinishMs = 3'600'000}};
  player.Fetch();
  CHECK(play() != 57);  // a new run has levels of its own
}

TEST_CASE("what a league shows follows from its run and from the player's progress") {
  Player_ player;
  CHECK(player.Fetch().State == DataState::Absent);
  // The board is filled even though no league was joined: 25 places for the masters league and 50
  // for the monthly one.
  CHECK(player.Fetch().Competitors.CompetitorsHolder.size() == 25);
  player.Server->Runs[0].TimeToStartMs = 1000;
  CHECK(player.Fetch(ContestTag::MonthlyLeague).State == DataState::Future);
  CHECK(player.Fetch(ContestTag::MonthlyLeague).Competitors.CompetitorsHolder.size() == 50);
  player.Server->Runs[0].TimeToStartMs = 0;

  player.Leagues->SetIsJoinRequired(true);
  // Round 5 is a leftover that only the masters league may clear. The monthly fetch must keep it,
  // and the masters fetch after it sets it to 0.
  Ensure(player.Player().LeagueInfo).Round = 5;
  CHECK(player.Fetch(ContestTag::MonthlyLeague).IsActive());
  CHECK(player.Player().LeagueInfo->Round == 5);
  CHECK(player.Fetch().Round == 0);  // a new run of the masters league begins with the first round
  CHECK(player.Server->Joins == 2);

  player.Server->HasBoards = false;
  CHECK(player.Fetch().Error == MasterLeaguesErrorType::ReopenPopupError);
  SetProgressToLevel(player.Player(), player.Player(), MainMapLevelNumber(40), 3);
  // Remembered here because the fetches above have joined already; a player at level 40 must add
  // no further join.
  int joins = player.Server->Joins;
  CHECK(player.Fetch().State == DataState::BlockByLevel);
  CHECK(player.Server->Joins == joins);
}

TEST_CASE("no league is joined, and no round forgotten, before it is certain which farm stays and what it has won") {
  Player_ player;
  player.Leagues->SetIsJoinRequired(true);
  // While the sync is unsettled the player's record may still be replaced, so the league has to
  // remain Fetching.
  player.Sync->IsSettled = false;
  Ensure(player.Player().LeagueInfo).Round = 5;
  CHECK(player.Fetch().State == DataState::Fetching);
  player.Play(6);  // the first try has waited in vain
  // The prize belongs to run-0, while the server offers run-1. Once the sync settles, the prize
  // has to come first: round 5 stays and run-1 isn't joined.
  player.Bonuses->Listed = {MakeBonus(BonusType::MasterLeague, R"({"runId":"run-0","rank":2})", "[]")};
  player.Sync->IsSettled = true;
  player.Play(0.5);
  CHECK(player.Leagues->GetLeagueData(ContestTag::MastersLeague)->IsReward());
  CHECK(player.Player().LeagueInfo->Round == 5);
  CHECK(player.Server->Joins == 0);
}

TEST_CASE("a prize that waits is granted once, and units that can't be read cost only themselves") {
  Player_ player;
  // Of the five units two survive. The first 4200262 wins over its duplicate, two values are too
  // few for 4200261, and 139 has none. The nine values of 4200263 are more than needed and are
  // drawn from.
  player.Bonuses->Listed = {
      MakeBonus(BonusType::MasterLeague,
                R"({"runId":"run-0","rank":2,"score":40,"leagueRewardViewType":"LEAGUE_REWARD_VIEW_TYPE_1"})",
                R"([{"skuId":4200262,"skuData":{"values":[5,5,5]}},{"skuId":4200262,"skuData":{"values":[9,9,9]}},
                    {"skuId":4200261,"skuData":{"values":[1,2]}},{"skuId":139,"skuData":{}},
                    {"skuId":4200263,"skuData":{"values":[1,2,3,4,5,6,7,8,9]}}])"),
      MakeBonus(BonusType::MonthlyLeague, R"({"rank":6})", R"([{"skuId":0,"skuData":{"amount":1500}}])")};
  auto& data = player.Fetch();
  REQUIRE(data.ContainsReward());
  CHECK(data.Bonus->LeaguesRewardType == MasterLeaguesRewardType::Second);
  CHECK(data.Bonus->Rewards.size() == 2);
  // One of the three fives is the prize itself, which leaves two for the other chests.
  CHECK(data.Bonus->GetRewardBySku(SkuId::FreeUndo).OtherRewardsAmount == std::vector{5, 5});
  // The amount is drawn from nine values, so the test notes it and expects exactly this amount to
  // be granted, even after three more fetches.
  int drawn = data.Bonus->GetRewardBySku(SkuId::FreePlus5).WinRewardAmount;
  for (int again = 0; again < 3; ++again) player.Fetch();  // as on the way back online, before the open chest
  auto& masters = player.Leagues->GetLeagueServiceByTag(ContestTag::MastersLeague);
  masters.CollectBonus();
  // The second call must change nothing: neither the granted amounts nor the one entry in the
  // history.
  masters.CollectBonus();
  CHECK(player.Purse_->Granted ==
        std::map<RewardSkuId, int>{{RewardSkuId::FreeUndo, 5}, {RewardSkuId::FreePlus5, drawn}});
  REQUIRE(player.Player().LeagueHistory.size() == 1);
  CHECK(player.Player().LeagueHistory[0].Rank == 2);
  CHECK(player.Fetch().State == DataState::Absent);

  auto& monthly = player.Fetch(ContestTag::MonthlyLeague);  // its bonus names no run, so there is no board
  CHECK(monthly.Error == MasterLeaguesErrorType::NewLeagueLoadingError);
  CHECK(monthly.ContainsReward());
  // Rank 6 is too low for a ranked prize, yet the bonus carries credits, and these have to be paid
  // out all the same.
  CHECK(monthly.IsRankLowerThanRequiredForReward());
  player.Leagues->GetLeagueServiceByTag(ContestTag::MonthlyLeague).CollectBonus();
  CHECK(player.Purse_->Granted[RewardSkuId::Credits] == 1500);
  CHECK(player.Bonuses->Collected.size() == 2);
}

TEST_CASE("a chest that waits holds the same in the next game") {
  // Builds a new game each time and first takes drawnBefore numbers from the shared random source.
  // If the chest drew from that source, look(0) and look(1) would differ.
  auto look = [](int drawnBefore) {
    Player_ player;
    while (drawnBefore--) player.Services->Resolve<IRandom>()->Next();
    player.Bonuses->Listed = {MakeBonus(BonusType::MasterLeague, R"({"runId":"run-0","rank":1})",
                                        R"([{"skuId":4200263,"skuData":{"values":[1,2,3,4,5,6,7,8,9]}}])")};
    auto won = player.Fetch().Bonus->GetRewardBySku(SkuId::FreePlus5);
    // Compares the prize and both other amounts, as the player would see all three.
    return std::vector{won.WinRewardAmount, won.OtherRewardsAmount.at(0), won.OtherRewardsAmount.at(1)};
  };
  CHECK(look(0) == look(1));
}

TEST_CASE("another player's record gets neither the former one's prize nor that player's levels") {
  Player_ player;
  auto replaceRecord = [&] {
    // The content is copied unchanged; what makes it count as another player's record is the
    // remote update.
    player.Repository<PlayerData>()->Update(std::make_shared<PlayerData>(player.Player()), UpdateReasonType::Remote);
  };
  player.Leagues->SetIsJoinRequired(true);
  REQUIRE(player.Fetch().IsActive());
  CHECK(player.Levels->GetRandomLeagueLevel(100).Number() == 58);
  replaceRecord();
  player.Play(1);
  // The former level 58 would exceed the limit of 20. As a drawn level is otherwise kept whatever
  // the limit, a result up to 20 proves that it was forgotten.
  CHECK(player.Levels->GetRandomLeagueLevel(20).Number() <= 20);

  player.Bonuses->Listed = {
      MakeBonus(BonusType::MonthlyLeague, R"({"rank":6})", R"([{"skuId":0,"skuData":{"amount":1500}}])")};
  REQUIRE(player.Fetch(ContestTag::MonthlyLeague).ContainsReward());
  // The record changes between the fetch and the collection, so the prize on display belongs to
  // the former player and must not be granted.
  replaceRecord();
  player.Leagues->GetLeagueServiceByTag(ContestTag::MonthlyLeague).CollectBonus();
  CHECK(player.Purse_->Granted.empty());
}

TEST_CASE("a league that ends waits for its prize") {
  Player_ player;
  player.Leagues->SetIsJoinRequired(true);
  REQUIRE(player.Fetch().IsActive());
  // The run lasts 3,600 s, so this is one second past its end.
  player.Clock->Now += 3601;
  player.Play(0.3);
  CHECK(player.Leagues->GetLeagueData(ContestTag::MastersLeague)->State == DataState::Finished);
  player.Play(5);
  // The bonus arrives only after some seconds without one, so the finished league has to keep
  // asking. Its units are empty, hence a reward state that contains no reward.
  player.Bonuses->Listed = {MakeBonus(BonusType::MasterLeague, R"({"runId":"run-1","rank":20})", "[]")};
  player.Play(3);
  auto data = player.Leagues->GetLeagueData(ContestTag::MastersLeague);
  CHECK(data->IsReward());
  CHECK(!data->ContainsReward());
}

TEST_CASE("the player's record counts medals and keeps the best place") {
  PlayerData player;
  // With no league played, -1 stands for "no place yet".
  CHECK(GetProfileData(player).BestRank == -1);
  // Place 4 earns no medal but counts as a league. The best place comes third, so neither the
  // first nor the last entry could pass for it.
  for (int rank : {4, 2, 1, 2}) {
    LeagueHistoryProperty league;
    league.Rank = rank;
    player.LeagueHistory.push_back(league);
  }
  auto profile = GetProfileData(player);
  CHECK(profile.BestRank == 1);
  CHECK(profile.GoldRanksCount == 1);
  CHECK(profile.SilverRanksCount == 2);
  CHECK(profile.BronzeRanksCount == 0);
  CHECK(profile.LeaguesCount == 4);
}

#include <doctest/doctest.h>

#include "base/FrameLoop.h"
#include "common/player/PlayerFixture.h"
#include "events/contests/api/LoggedInFixture.h"
#include "events/tournaments/api/TournamentFlags.h"
#include "events/tournaments/badge/TournamentBadge.h"
#include "events/tournaments/service/TournamentService.h"

using namespace Common;
using namespace Common::Contests;
using namespace Features::Tournaments;
using Features::Playfield::Data::Cards::CardFaceType;
using Features::Playfield::Data::Cards::CardValue;
using enum TournamentDataState;

namespace {

struct Waiting : Object, IBonusService {
  std::vector<Bonus> Bonuses;
  BonusServiceState ServiceState() const override { return BonusServiceState::FetchFinished; }
  std::vector<Bonus> GetBonusesByType(BonusType) const override { return Bonuses; }
  bool HasBonusesByType(BonusType) const override { return !Bonuses.empty(); }
  std::vector<Bonus> PopBonusListByType(BonusType) override { return std::exchange(Bonuses, {}); }
  void CollectBonus(std::int64_t) override {}
  void FetchBonuses() override {}
};
struct ContestsServer : Object, IContestsServerRequests {
  std::vector<ContestRun> Runs;
  bool Joins = true, HasBoard = true;
  int Joined = 0;
  Task<std::optional<std::vector<ContestRun>>> GetRuns(ContestTag, CancellationToken) override { co_return Runs; }
  Task<bool> JoinToBoard(std::string, CancellationToken) override {
    ++Joined;
    co_return Joins;
  }
  Task<std::optional<ContestBoard>> GetBoard(std::string runId, CancellationToken) override {
    if (!HasBoard) co_return std::nullopt;
    ContestBoard board{runId};
    board.Players = {{.UserId = "rival", .Score = 90, .Rank = 1}, {.UserId = "me", .Score = 60, .Rank = 2}};
    co_return board;
  }
};
struct OnDevice : Object, ITournamentAssetsHandler {
  bool IsAssetsReady() const override { return true; }
  Task<> PrepareAssets() override { return {}; }
};

struct TournamentFixture : PlayerFixture {
  explicit TournamentFixture(std::string folder = "") : PlayerFixture(std::move(folder)) {
    Features->Active = {std::string(FeaturesID::Tournaments)};
    Services->Bind(Server).As<IContestsServerRequests>();
    Services->Bind(Bonuses).As<IBonusService>();
    Services->Bind(Pushes).As<IContestsEventsDispatcher>();
    Services->Bind(std::make_shared<LoggedIn>()).As<UserService::IAuthorizationContextProvider>();
    Services->Bind(std::make_shared<IUserSessionNotifier>());
    Services->Bind(std::make_shared<OnDevice>()).As<ITournamentAssetsHandler>();
    Services->Bind(Sync).As<ISyncService>();
    Services->Bind<TournamentServiceWrapper>().As<ITournamentService, ITournamentNotifier>().Single();
    Start();
    Repository<UnsyncedData>()->Get()->UserID = "me";
    Tournament = Services->Resolve<ITournamentService>();
    Server->Runs = {Run("run-1")};
  }
  ~TournamentFixture() {
    Tournament->StopFetchTournamentData();
    Pass(0.1);
  }

  static ContestRun Run(std::string id) {
    ContestRun run;
    run.RunId = std::move(id);
    run.TimeToStartMs = -300'000, run.TimeToFinishMs = 3'600'000, run.TimeLeftToEnterBoardMs = 1'800'000;
    run.ScoreThreshold = 50;
    run.AdditionalData.Text =
        R"({"scope":{"levelTypes":[0],"replay":false},"triggers":[{"triggerType":1,"points":10}]})";
    return run;
  }
  static void Pass(double seconds) { RunToEnd(Delay(seconds)); }
  void Fetch(double seconds = 0.2) {
    Tournament->StartFetchTournamentData(false).Forget();
    Pass(seconds);
  }
  void Push(const std::string& runId, bool hasReward) {
    Pushes->RunCompleted({.RunId = runId, .HasReward = hasReward, .Score = 60, .Rank = 37});
    Pass(0.2);
  }
  TournamentDataState State() const { return Tournament->CurrentTournamentData()->State; }
  TournamentProperties& Properties() { return *Player().TournamentProperties; }

  struct Relay : Object, IContestsEventsDispatcher {};
  Ref<ContestsServer> Server = std::make_shared<ContestsServer>();
  Ref<Waiting> Bonuses = std::make_shared<Waiting>();
  Ref<Relay> Pushes = std::make_shared<Relay>();
  Ref<SettledSync> Sync = std::make_shared<SettledSync>();
  Ref<ITournamentService> Tournament;
};

}  // namespace

TEST_CASE("the player joins a new run and gets a lucky card") {
  TournamentFixture game;
  std::vector<CardFaceType> chosen;
  auto listening = game.Services->Resolve<ITournamentNotifier>()->RandomLuckyCardSelected.Subscribe(
      [&](const CardValue& card) { chosen.push_back(card.CardFace); });
  game.Sync->IsSettled = false;  // a farm with its own card may still win
  game.Fetch();
  CHECK(!game.Server->Joined);
  game.Sync->IsSettled = true;
  game.Pass(0.2);
  CHECK(game.State() == Threshold);
  CHECK(game.Server->Joined == 1);
  CHECK(game.Properties().EndTime == game.Clock->Now + 3600);
  CHECK(game.Tournament->GetSecondsTillJoinTimeEnd() == 1800);
  REQUIRE(chosen.size() == 1);
  CHECK(chosen[0] != CardFaceType::KING);
  CHECK(game.Properties().TournamentLuckyCard->CardFace == chosen[0]);
  CHECK(IsRequireShowRulesPopup(*game.Tournament, game.Player()));

  game.Server->Runs[0].Joined = game.Server->Runs[0].InBoard = true;
  game.Fetch();
  CHECK(game.State() == Leaderboard);
  CHECK(game.Tournament->RecentRank() == 2);
  CHECK(chosen.size() == 1);
  CHECK(IsRequireAutomaticShowTournamentPopup(*game.Tournament, game.Player()));
}

TEST_CASE("a run goes on in a player's record that took the place of the former one") {
  TournamentFixture game;
  game.Fetch();
  game.Player().TournamentProperties = nullptr;
  CHECK(!IsRequireShowRulesPopup(*game.Tournament, game.Player()));
  game.Fetch();
  CHECK(game.State() == Threshold);
  CHECK(game.Properties().AdditionalData);
}

TEST_CASE("what goes wrong is shown and tried again") {
  TournamentFixture game;
  SUBCASE("a refused join") {
    game.Server->Joins = false;
    game.Fetch();
    CHECK(game.Tournament->CurrentTournamentData()->ErrorType == TournamentErrorType::General);
    CHECK(game.Server->Joined == 2);
    game.Server->Joins = true;
    game.Pass(10.2);
    CHECK(game.State() == Threshold);
  }
  SUBCASE("a run that earns no points") {
    game.Server->Runs[0].AdditionalData.Text = R"({"triggers":[{"triggerType":-1,"points":10}]})";
    game.Fetch();
    CHECK(game.Tournament->CurrentTournamentData()->ErrorType == TournamentErrorType::WrongConfiguration);
  }
}

TEST_CASE("a lost run is shown until the player has seen it, and once only") {
  TournamentFixture game;
  game.Fetch();
  game.Push("a league's run", false);
  CHECK(game.State() == Threshold);

  game.Server->HasBoard = false;
  game.Push("run-1", false);
  game.Push("run-1", false);
  REQUIRE(game.State() == Lose);
  CHECK(game.Tournament->CurrentTournamentData()->FinalRank == 37);
  {
    TournamentFixture restarted(game.Folder);
    restarted.Fetch();
    CHECK(restarted.State() == Lose);
  }
  game.Server->Runs.clear();
  game.Tournament->OnTournamentEnded(false);
  game.Pass(0.2);
  CHECK(game.State() == Absent);
  game.Push("run-1", false);
  CHECK(game.State() == Absent);
}

TEST_CASE("a loss that is told of late is shown before the next run") {
  TournamentFixture game;
  game.Fetch();
  game.Server->Runs = {game.Run("run-2")};
  game.Fetch();
  {
    TournamentFixture restarted(game.Folder);
    restarted.Push("run-1", false);
    CHECK(restarted.State() == Lose);
  }
  game.Push("run-1", false);
  CHECK(game.State() == Lose);
  game.Tournament->OnTournamentEnded(false);
  game.Pass(0.2);
  game.Push("run-1", false);
  CHECK(game.State() == Threshold);
  game.Push("run-2", false);
  CHECK(game.State() == Lose);
}

TEST_CASE("the prize of an ended run is waited for") {
  TournamentFixture game;
  game.Fetch();
  game.Push("run-1", true);
  CHECK(game.State() == Loading);
  SUBCASE("it comes") {
    Bonus bonus;
    bonus.Id = 5;
    bonus.AdditionalData["rank"] = {"2"};  // and no run: the prize is shown without a board
    bonus.SkuUnits = {{0, {{"amount", {"500"}}}}};
    game.Bonuses->Bonuses = {bonus};
    game.Pass(3);
    REQUIRE(game.State() == Reward);
    CHECK(game.Tournament->CurrentTournamentData()->TournamentBonus->Rank == 2);
    CHECK_FALSE(game.Tournament->CurrentTournamentData()->TournamentCompetitors);

    game.Tournament->OnBonusCollected();
    game.Bonuses->Bonuses.clear();
    game.Push("run-1", true);
    CHECK(game.State() == Reward);  // until the popup has closed
  }
  SUBCASE("it doesn't") {
    game.Pass(10);
    CHECK(game.State() == Loading);
    game.Pass(3);
    CHECK(game.Tournament->CurrentTournamentData()->ErrorType == TournamentErrorType::CalculatingResultError);
  }
}

TEST_CASE("a place shows its first three rewards") {
  auto unit = [](SkuId sku, const char* data) { return ContestSkuReward{std::int32_t(sku), {data}}; };
  auto reward =
      CreateTournamentReward({unit(SkuId::FreeUndo, R"({"amount": 3})"), unit(SkuId::Credits, R"({})"),
                              unit(SkuId::Credits, R"({"amount": 500})"), unit(SkuId::Credits, R"({"amount": 9})"),
                              unit(SkuId::Gems, R"({"amount": 9})"), unit(SkuId::FreeWild, "null"),
                              unit(SkuId::DecoItem, R"({"decoId": 17})"), unit(SkuId::FreeWild, R"({"amount": 1})")});
  CHECK(reward.Rewards == SkuAmounts{{SkuId::Credits, 500}, {SkuId::DecoItem, 17}, {SkuId::FreeWild, 1}});
}

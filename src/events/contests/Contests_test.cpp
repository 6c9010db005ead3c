#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "base/RunToEnd.h"
#include "engine/app/Lifecycle.h"
#include "engine/scene/LinkFields.h"
#include "engine/scene/Scene.h"
#include "engine/ui/ScrollView.h"
#include "events/contests/ContestsServerRequests.h"
#include "events/contests/api/BoardRowsView.h"
#include "events/contests/api/CompetitorNames.h"
#include "events/contests/api/ContestFetch.h"
#include "events/contests/api/LoggedInFixture.h"
#include "net/http/GateDecorators.h"
#include "net/http/ScriptedHttp.h"

using namespace Common;
using namespace Common::Contests;

namespace {

struct Competitor : ContestCompetitorBase {};
using Competitors = ContestCompetitorsBase<Competitor>;

struct Client {
  Ref<Http::ScriptedHttp> Http = std::make_shared<Http::ScriptedHttp>();
  Ref<ContestsService> Service = std::make_shared<ContestsService>(std::make_shared<ServerSideInfo>("https://host/"),
                                                                   Http::AuthorizedHttpService{Http});
  Ref<ContestsServerRequests> Requests = std::make_shared<ContestsServerRequests>(Service);
};

}  // namespace

TEST_CASE("the contests' client escapes what it is given and reads runs and boards") {
  Client client;
  client.Http->Answers = {{200, {}, R"({"contestRuns":[{"runId":"r","timeToFinishMs":1500,"joined":true,"user":null,
                                       "additionalData":{"scope":{"replay":false}}}]})"}};
  auto runs = RunToEnd(client.Service->GetActiveContestRunsByTagsAsync({"a b", "c"}, {}));
  CHECK(client.Http->Requests[0].Url == "https://host/contests-api/public/v1/runs/active?tags=a%20b&tags=c");
  REQUIRE(runs.size() == 1);
  CHECK(runs[0].TimeToFinishMs == 1500);
  CHECK(!runs[0].User);
  CHECK(runs[0].AdditionalData.Text == R"({"scope":{"replay":false}})");

  client.Http->Answers = {{200, {}, R"({"runId":"r/1","players":[{"userId":"7","rank":2,"score":30,"userInfo":null,
      "rewards":{"skuList":[{"skuId":0,"skuData":{"amount":500}}],"additionalData":null}}]})"}};
  auto board = RunToEnd(client.Requests->GetBoard("r/1", {}));
  CHECK(client.Http->Requests[1].Url ==
        "https://host/contests-api/public/v2/runs/r%2F1/board/players-with-rewards?offset=0&limit=600");
  REQUIRE(board);
  auto rows = CreateCompetitors<Competitors>("7", board->Players, [](auto&, auto&) {});
  REQUIRE(rows.SelfCompetitor());
  CHECK(rows.SelfCompetitor()->ContestName == "Farmer");

  client.Http->Answers = {{200, {}, "{}"}};
  CHECK(RunToEnd(client.Requests->JoinToBoard("r", {})));
  CHECK(client.Http->Requests[2].Method == Http::HttpMethod::Post);
  CHECK(client.Http->Requests[2].Url == "https://host/contests-api/public/v1/runs/r");

  client.Http->Answers = {{200, {}, "null"}};
  CHECK(RunToEnd(client.Service->GetUserPastContestsAsync({.Limit = 10}, {})).empty());
  CHECK(client.Http->Requests[3].Url == "https://host/contests-api/public/v1/history/runs/user?offset=0&limit=10");
  CHECK_THROWS_AS(RunToEnd(client.Service->GetPastContestBoardAsync("b", {.Offset = -1}, {})), ArgumentError);
}

TEST_CASE("a call that fails is an empty answer and a line in the log") {
  Client client;
  client.Http->Answers = {{403, {}, R"({"message":"no such run"})"}};
  LogCapture log;
  CHECK(!RunToEnd(client.Requests->GetRuns(ContestTag::MastersLeague, {})));
  CHECK(!RunToEnd(client.Requests->JoinToBoard(" ", {})));
  auto lines = log.Lines(LogLevel::Error);
  REQUIRE(lines.size() == 2);
  CHECK(lines[0].ends_with("GetActiveContestRunsByTags : no such run"));
  CHECK(client.Http->Requests.size() == 1);
}

TEST_CASE("a call that ends with the game is no failure") {
  Client client;
  Http::AuthorizedHttpService http{
      std::make_shared<Http::LifetimeDecorator>(client.Http, std::make_shared<Http::NetworkLifetime>())};
  auto service = std::make_shared<ContestsService>(std::make_shared<ServerSideInfo>("https://host/"), http);
  LogCapture log;
  auto asking = std::make_shared<ContestsServerRequests>(service)->GetRuns(ContestTag::Tournament, {});
  Engine::Lifecycle::Current().Quit();
  CHECK_THROWS_AS(RunToEnd(std::move(asking)), OperationCanceled);
  CHECK(log.Lines(LogLevel::Error).empty());
  Engine::Lifecycle::Current().Reset();
}

TEST_CASE("boards go by rank, players without one first, and the player's own row keeps its place") {
  Competitors board;
  board.CompetitorsHolder.resize(4);
  board.CompetitorsHolder[0] = {{"", "third", 3, 1}};
  board.CompetitorsHolder[1] = {{"", "first", 1, 5}};
  board.CompetitorsHolder[2] = {{"", "none", {}, 0}};
  board.CompetitorsHolder[3] = {{"", "also first", 1, 5}};
  board.SelfIndex = 0;
  auto ordered = InRankOrder(board);
  std::string names;
  for (auto& row : ordered.CompetitorsHolder) names += row.ContestName + ";";
  CHECK(names == "none;first;also first;third;");
  CHECK(ordered.SelfIndex == 3);

  ZebProfile profile{.ContestPlayerName = "Ann"};
  ContestCompetitorBase unnamed{.FacebookName = "Anna"};
  CHECK(ExtractCompetitorProfileName(unnamed, profile, true) == "Ann");
  CHECK(ExtractCompetitorProfileName(unnamed, profile, false) == "Anna");
}

// ---- the updates of a contest

namespace {

struct Bonuses : Object, IBonusService {
  std::vector<Bonus> Waiting;
  int Fetches = 0;
  BonusServiceState ServiceState() const override { return BonusServiceState::FetchFinished; }
  std::vector<Bonus> GetBonusesByType(BonusType) const override { return Waiting; }
  bool HasBonusesByType(BonusType) const override { return !Waiting.empty(); }
  std::vector<Bonus> PopBonusListByType(BonusType) override { return std::exchange(Waiting, {}); }
  void CollectBonus(std::int64_t) override {}
  void FetchBonuses() override { ++Fetches; }
};

struct Server : Object, IContestsServerRequests {
  std::vector<ContestRun> Runs;
  bool Answers = true, Joins = true;
  std::string Calls;
  Task<std::optional<std::vector<ContestRun>>> GetRuns(ContestTag, CancellationToken) override {
    Calls += "runs ";
    co_return Answers ? std::optional(Runs) : std::nullopt;
  }
  Task<bool> JoinToBoard(std::string runId, CancellationToken) override {
    Calls += "join:" + runId + " ";
    co_return Joins;
  }
  Task<std::optional<ContestBoard>> GetBoard(std::string runId, CancellationToken) override {
    Calls += "board:" + runId + " ";
    co_return Answers ? std::optional(ContestBoard{runId}) : std::nullopt;
  }
};

/// Notes what it is shown.
struct Contest : ContestFetch {
  Contest(Ref<Server> server, Ref<Bonuses> bonuses)
      : Contest(std::move(server), std::move(bonuses), std::make_shared<LoggedIn>()) {}
  Contest(Ref<Server> server, Ref<Bonuses> bonuses, Ref<LoggedIn> login)
      : ContestFetch({std::move(server), std::move(bonuses), login, SamePlayer()}, {.Tag = ContestTag::Tournament}),
        Login(login) {}
  using ContestFetch::Fetch;
  using ContestFetch::StopFetch;

  Ref<LoggedIn> Login;
  std::string Seen;
  bool Settled = false, Ended = false, OnBoard = true;
  int Ends = 0;

  void Forget(bool) override {}
  void ShowReward(const Bonus&, const std::optional<ContestBoard>& board) override {
    Seen += board ? "reward " : "reward-without-board ";
    Settled = true;
  }
  Task<Outcome> ShowRun(std::optional<ContestRun> run, CancellationToken token) override {
    if (!run) {
      Seen += "absent ";
      co_return Outcome();
    }
    if (!run->Joined) {
      if (auto failure = co_await JoinRun(run->RunId, token)) co_return failure;
    }
    co_return co_await ReadBoard(*run, token);
  }
  bool ShowBoard(const ContestRun&, const ContestBoard&) override {
    Seen += OnBoard ? "board " : "";
    return OnBoard;
  }
  void ShowFailure(ContestFailure failure) override { Seen += "failure" + std::to_string(int(failure)) + " "; }
  bool IsSettled() const override { return Settled; }
  double UpdateDelay() const override { return 60; }
  bool IsEndWatched() const override { return true; }
  bool HasRunEnded() const override { return Ended; }
  void OnRunEnded() override {
    ++Ends;
    Fetch(false).Forget();
  }
};

void Pass(double seconds) { RunToEnd(Delay(seconds)); }

}  // namespace

TEST_CASE("an update waits for the login, prefers the run that the player has joined, and tries again once") {
  auto server = std::make_shared<Server>();
  auto contest = std::make_shared<Contest>(server, std::make_shared<Bonuses>());
  server->Runs = {{.RunId = "a"}, {.RunId = "b", .Joined = true}};
  contest->Login->IsDone = false;
  contest->Fetch(false).Forget();
  Pass(1);
  CHECK(server->Calls.empty());
  contest->Login->IsDone = true;
  Pass(1);
  CHECK(server->Calls == "runs board:b ");
  CHECK(contest->Seen == "board ");

  server->Calls.clear();
  contest->Seen.clear();
  server->Runs = {{.RunId = "a"}};
  server->Joins = false;
  Pass(60);
  CHECK(server->Calls == "runs join:a runs join:a ");
  CHECK(contest->Seen == "failure1 ");

  contest->StopFetch();
  server->Calls.clear();
  Pass(100);
  CHECK(server->Calls.empty());
}

TEST_CASE("an ended run's bonus is awaited for five tries, and one without a run is paid without its board") {
  auto server = std::make_shared<Server>();
  auto bonuses = std::make_shared<Bonuses>();
  auto contest = std::make_shared<Contest>(server, bonuses);
  contest->Fetch(true).Forget();
  Pass(12);
  CHECK(contest->Seen.empty());
  Pass(1);
  CHECK(contest->Seen == "failure4 ");

  contest->Seen.clear();
  bonuses->Waiting.resize(1);
  RunToEnd(contest->Fetch(false));
  CHECK(contest->Seen == "reward-without-board ");
  bonuses->Waiting[0].AdditionalData["runId"] = {"\"r\""};
  RunToEnd(contest->Fetch(false));
  CHECK(server->Calls == "board:r ");
  CHECK(contest->Seen == "reward-without-board reward ");
}

TEST_CASE("a run that the service lists beyond its end is asked for every ten seconds") {
  auto server = std::make_shared<Server>();
  auto contest = std::make_shared<Contest>(server, std::make_shared<Bonuses>());
  server->Runs = {{.RunId = "a", .Joined = true}};
  contest->Ended = true;
  contest->Fetch(false).Forget();
  Pass(35);
  CHECK(contest->Ends == 4);
  contest->StopFetch();
  Pass(1);
}

// ---- the board

namespace {

struct Row : Engine::Component {
  int Index = -1, Fills = 0;
  static void Describe(Fields<Row>&) {}
};

/// A window for five rows, with the docks of the player's own row over its first and last one.
struct Board {
  static constexpr float kRow = 100, kWindow = 500;
  Engine::Scene Scene;
  Engine::ScrollView* Scroll;
  BoardRowsView* View;
  int Made = 0;

  Board() {
    auto& top = Scene.Root().Add("Board");
    top.SetActive(false);
    top.SetSize({800, kWindow});
    auto& content = top.Add("Content");
    content.SetAnchors({0, 1}, {1, 1});
    content.SetPivot({0.5f, 1});
    Scroll = &top.Add<Engine::ScrollView>();
    Scroll->SetContent(content);
    Scroll->SetDirections(false, true);
    auto addDock = [&](const char* name, float height) {
      auto& dock = top.Add(name);
      dock.SetPosition({0, height, 0});
      return Engine::Link(dock);
    };
    View = &top.Add<BoardRowsView>();
    auto set = [&](const char* field, auto value) {
      *static_cast<decltype(value)*>(ClassOf<BoardRowsView>().Find(field)->Of(View)) = value;
    };
    set("_scroll", Engine::Link(*Scroll));
    set("_upperSelfRowPosition", addDock("Upper", 200));
    set("_bottomSelfRowPosition", addDock("Bottom", -200));
    set("_selfRowHolder", addDock("Holder", 0));
    set("_aboveBottomSelfRow", addDock("Above", -100));
    set("_rowHeight", kRow);
    top.SetActive(true);
  }
  ~Board() { Step(); }

  void Show(int count, int self) {
    auto make = [this](Engine::Node& holder) -> Row& {
      ++Made;
      return holder.Add("Row").Add<Row>();
    };
    auto fill = [](Row& row, int index) {
      row.Index = index;
      ++row.Fills;
    };
    View->Show<Row>({count, self, make, make, fill});
  }
  void Step(int frames = 1) {
    while (frames--) FrameLoop::Main().Step(1 / 60.);
  }
  void ScrollTo(float offset) {
    Scroll->Content()->SetAnchoredPosition({0, offset});
    Step();
  }
  Row* At(int index) const { return static_cast<Row*>(View->RowAt(index)); }
  float HeightOf(int index) const { return At(index)->Owner().WorldPosition().y; }
};

}  // namespace

TEST_CASE("a long board has only the rows in sight, and keeps the player's own") {
  Board board;
  board.Show(600, 300);
  board.Step();
  CHECK(board.HeightOf(0) == doctest::Approx(200));
  CHECK(board.HeightOf(300) == doctest::Approx(-200));  // docked below
  CHECK(!board.At(299));
  int made = board.Made;
  CHECK(made <= 8);

  for (float offset = 0; offset <= 59'500; offset += 731) board.ScrollTo(offset);
  CHECK(board.Made <= made + 1);
  board.ScrollTo(59'500);
  CHECK(board.HeightOf(300) == doctest::Approx(200));
  CHECK(board.HeightOf(599) == doctest::Approx(-200));
  CHECK(board.At(599)->Index == 599);
  board.ScrollTo(29'800);
  CHECK(board.HeightOf(300) == doctest::Approx(0));  // in its place

  board.Show(3, -1);  // the player is no longer on it
  board.ScrollTo(0);
  CHECK(board.At(2)->Index == 2);
  CHECK(!board.At(3));
}

TEST_CASE("a row comes into sight above the docked own one, and rows in sight stay") {
  Board board;
  board.Show(600, 300);
  board.Step();
  board.View->SnapToRow(2);
  board.Step(30);
  CHECK(board.HeightOf(0) == doctest::Approx(200));
  board.View->SetScrollingActive(false);  // for the player
  board.View->SnapToRow(20);
  board.Step(30);
  board.View->SetScrollingActive(true);
  REQUIRE(board.At(20));
  CHECK(board.HeightOf(20) == doctest::Approx(-100));
  board.View->SnapToSelfRow();
  board.Step(30);
  CHECK(board.HeightOf(299) == doctest::Approx(-100));
  CHECK(board.Scroll->HasInertia());
}

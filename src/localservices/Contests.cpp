// The lucky card tournament and the two leagues. The player competes with bots, whose scores follow from run, bot and
// time alone. The player's own score comes in the events of levels.

#include <algorithm>
#include <cmath>

#include "localservices/Backend.h"
#include "localservices/Bonuses.h"
#include "localservices/Calendar.h"

namespace LocalServices {

namespace {

constexpr auto kDue = "contests/due";  // when the runs end that players have joined

/// Between 0 and 1, always the same for these two.
double Chance(const std::string& run, int bot) {
  std::uint64_t hash = 14695981039346656037u;
  for (unsigned char letter : run + "/" + std::to_string(bot)) hash = (hash ^ letter) * 1099511628211u;
  return double((hash ^ (hash >> 29)) % 10007) / 10007;
}

class ContestsService {
 public:
  explicit ContestsService(Backend& backend) : _backend(backend), _contests(backend.Content("contests")) {}

  Json ActiveRuns(Call& call) {
    auto tags = call.Query("tags");
    auto runs = Json::array();
    for (auto& [tag, contest] : _contests.at("contests").items()) {
      if (!tags.empty() && std::ranges::find(tags, tag) == tags.end()) continue;
      End(call, tag);
      auto run = RunOf(call, tag);
      if (run.at("joined")) RememberEnd(call, run);  // another user may have joined it, and the farm is this one's now
      if (run.at("start") <= call.Now) runs.push_back(Describe(call, tag, contest, run));
    }
    return {{"contestRuns", runs}};
  }

  Json Join(Call& call) {
    auto run = Find(call);
    if (call.Now >= run.at("end")) throw Unknown(call);
    if (!run.at("joined")) {
      run["joined"] = true;
      Save(call, run);
      RememberEnd(call, run);
    }
    return {};
  }

  /// The boards of ended runs stay as they were.
  Json Board(Call& call) {
    auto run = Find(call);
    auto number = [&](const char* name) { return std::stoul(call.Query(name).at(0)); };
    auto players = Ranked(call, run);
    size_t offset = std::min<size_t>(number("offset"), players.size()), limit = number("limit");
    auto page = Json::array();
    for (size_t i = offset; i < players.size() && i - offset < limit; ++i) page.push_back(players[i]);
    return {{"runId", run.at("runId")}, {"totalPlayersCount", players.size()}, {"players", page}};
  }

  void AddTournamentScore(Call& call, std::int64_t points) {
    End(call, "Tournament");
    if (auto run = RunOf(call, "Tournament"); run.at("joined")) AddScore(call, run, points);
  }
  /// Who hasn't collected the last run's prize yet can't join the next one, but plays on: these stars count, too.
  void AddLeagueScore(Call& call, std::int64_t stars) {
    for (auto* tag : {"Masters", "Monthly"}) {
      End(call, tag);
      AddScore(call, RunOf(call, tag), stars);
    }
  }

  /// Runs end by themselves, also while their player is away.
  void Tick(Time now) {
    if (now < _nextEnd) return;
    _nextEnd = now + kMinute;  // for another try, if this one fails
    Store::Transaction transaction(_backend.Store);
    auto due = _backend.Store.Get(kDue, Json::object());
    Time next = now + kDay;
    for (auto& [key, end] : due.items()) {
      if (now < end) {
        next = std::min(next, end.get<Time>());
        continue;
      }
      static const Request kNone;
      Call call(kNone, _backend.Store, now);
      auto slash = key.find('/');
      call.UserId = key.substr(0, slash);
      End(call, key.substr(slash + 1));
    }
    transaction.Commit();
    _nextEnd = next;
  }

 private:
  const Json& Contest(const std::string& tag) const { return _contests.at("contests").at(tag); }
  int Days(const std::string& tag) const { return Contest(tag).at("days"); }
  static std::string KeyOf(const std::string& tag, int number) {
    return "contest/" + tag + "-" + std::to_string(number);
  }
  static void Save(Call& call, const Json& run) { call.Save("contest/" + run.at("runId").get<std::string>(), run); }

  Json RunOf(Call& call, const std::string& tag) {
    auto run = CurrentRun(call, tag, Days(tag));
    auto known = call.Load(KeyOf(tag, run.Number));
    if (!known.is_null()) return known;
    known = {{"runId", tag + "-" + std::to_string(run.Number)},
             {"tag", tag},
             {"start", run.Start},
             {"end", run.End},
             {"joined", false},
             {"score", 0}};
    Save(call, known);
    return known;
  }

  void RememberEnd(const Call& call, const Json& run) {
    auto due = call.Store.Get(kDue, Json::object());
    auto& end = due[call.UserId + "/" + run.at("tag").get<std::string>()];
    if (end == run.at("end")) return;
    end = run.at("end");
    call.Store.Set(kDue, due);
    _nextEnd = 0;
  }

  static void AddScore(Call& call, Json run, std::int64_t points) {
    if (points <= 0) return;
    run["score"] = run.at("score").get<std::int64_t>() + points;
    Save(call, run);
  }

  Json Find(Call& call) {
    auto run = call.Load("contest/" + PercentDecoded(call.PathValues.at(0)));
    if (run.is_null()) throw Unknown(call);
    return run;
  }
  static Refusal Unknown(const Call& call) { return {403, {{"message", "There is no run " + call.PathValues.at(0)}}}; }

  static bool IsOnBoard(const Json& contest, const Json& run) {
    return run.at("joined") && run.at("score").get<std::int64_t>() >= contest.at("threshold").get<std::int64_t>();
  }

  Json Describe(Call& call, const std::string& tag, const Json& contest, const Json& run) {
    Time end = run.at("end"), left = end - call.Now;
    Time toEnter = std::max<Time>(0, left - contest.at("closedMinutes").get<Time>() * kMinute);
    Json user;
    if (run.at("joined")) {
      user = {{"rank", nullptr}, {"score", run.at("score")}};
      if (IsOnBoard(contest, run)) user["rank"] = OwnPlace(call, Ranked(call, run)).at("rank");
    }
    return {{"runId", run.at("runId")},
            {"name", contest.at("name")},
            {"contestType", tag},
            {"tags", {tag}},
            {"timeToStartMs", run.at("start").get<Time>() - call.Now},
            {"timeToFinishMs", left},
            {"timeLeftToJoinRunMs", toEnter},
            {"timeLeftToEnterBoardMs", toEnter},
            {"joined", run.at("joined")},
            {"inBoard", IsOnBoard(contest, run)},
            {"durationMs", end - run.at("start").get<Time>()},
            {"scoreThreshold", contest.at("threshold")},
            {"additionalData", contest.at("additionalData")},
            {"user", user}};
  }

  /// What the bot has at that time. Some are early, others late.
  static std::int64_t BotScore(const Json& contest, const Json& run, int bot, Time now) {
    Time start = run.at("start"), end = run.at("end");
    double passed = double(std::clamp(now, start, end) - start) / double(end - start);
    double chance = Chance(run.at("runId"), bot), place = double(bot) / contest.at("bots").get<double>();
    double final = contest.at("bestScore").get<double>() * std::pow(1 - 0.9 * place, 2) * (0.9 + 0.1 * chance);
    std::int64_t step = contest.at("scoreStep");
    return std::int64_t(final * std::pow(passed, 0.6 + 0.8 * chance)) / step * step;
  }

  std::vector<Json> Ranked(Call& call, const Json& run) {
    auto& contest = Contest(run.at("tag"));
    auto& names = _contests.at("botNames");
    auto& nicknames = _contests.at("botNicknames");
    std::vector<Json> players;
    if (IsOnBoard(contest, run)) {
      auto profile = call.Load("profile", Json::object());
      players.push_back({{"userId", call.UserId},
                         {"score", run.at("score")},
                         {"userInfo",
                          {{"contestPlayerName", profile.value("contestPlayerName", "")},
                           {"firstName", profile.value("firstName", "")}}}});
    }
    for (int bot = 0; bot < contest.at("bots"); ++bot) {
      auto name = size_t(Chance(run.at("runId"), -1) * 1000) + size_t(bot);
      std::string nickname = nicknames.at((name + name / names.size()) % nicknames.size());
      players.push_back({{"userId", "bot-" + std::to_string(bot)},
                         {"score", BotScore(contest, run, bot, call.Now)},
                         {"userInfo",
                          {{"contestPlayerName", nickname + " " + names.at(name % names.size()).get<std::string>()},
                           {"firstName", ""}}}});
    }
    // The player comes before a bot with the same score.
    std::ranges::sort(players, std::greater(), [](auto& player) {
      return std::pair(player["score"].template get<std::int64_t>(),
                       !player["userId"].template get<std::string>().starts_with("bot-"));
    });
    for (size_t i = 0; i < players.size(); ++i) {
      players[i]["rank"] = i + 1;
      auto* prize = PrizeOf(contest, int(i) + 1);
      players[i]["rewards"] =
          prize ? Json{{"skuList", _backend.InCredits(call, prize->at("board"))}, {"additionalData", TierOf(*prize)}}
                : Json();
    }
    return players;
  }

  static const Json* PrizeOf(const Json& contest, int rank) {
    for (auto& prize : contest.at("prizes")) {
      if (rank <= prize.at("toRank")) return &prize;
    }
    return nullptr;
  }
  static Json TierOf(const Json& prize) {
    return prize.contains("tier") ? Json{{"leagueRewardViewType", prize.at("tier")}} : Json::object();
  }
  static Json OwnPlace(const Call& call, const std::vector<Json>& players) {
    auto own = std::ranges::find_if(players, [&](auto& player) { return player.at("userId") == call.UserId; });
    return own == players.end() ? Json() : *own;
  }

  /// Closes the run if its time has come: first the bonus stands, then the tournament's push tells of it. A league's
  /// player gets a bonus for any place, for it also closes the run in the client's books.
  void End(Call& call, const std::string& tag) {
    auto current = CurrentRun(call, tag, Days(tag));
    if (!current.HasEnded(call.Now)) return;
    bool isTournament = Contest(tag).at("pushes");
    SettleRun(call, tag, isTournament ? current.PauseAfter(call.Now, 1) : 0);
    auto due = call.Store.Get(kDue, Json::object());
    due.erase(call.UserId + "/" + tag);
    call.Store.Set(kDue, due);
    auto run = call.Load(KeyOf(tag, current.Number));
    if (!run.is_null() && !run.at("joined") && run.at("score") > 0) {  // its stars bring a prize all the same
      run["joined"] = true;
      Save(call, run);
    }
    auto own = run.is_null() ? Json() : OwnPlace(call, Ranked(call, run));
    if (own.is_null()) return;
    auto& contest = Contest(tag);
    auto* prize = PrizeOf(contest, own.at("rank"));
    if (prize || !isTournament) {
      Json data = {{"runId", run.at("runId")}, {"rank", own.at("rank")}, {"score", own.at("score")}};
      if (prize) data.update(TierOf(*prize));
      GiveBonus(call, {{"bonusTypeId", contest.at("bonusTypeId")},
                       {"skuUnits", prize ? _backend.InCredits(call, prize->at("board")) : Json::array()},
                       {"additionalData", data}});
    }
    if (!isTournament) return;
    _backend.Pushes.Send(call, "contest-reward-service.run-completed",
                         {{"contestId", tag},
                          {"runId", run.at("runId")},
                          {"hasReward", prize != nullptr},
                          {"score", own.at("score")},
                          {"rank", own.at("rank")}});
  }

  Backend& _backend;
  Json _contests;
  Time _nextEnd = 0;
};

}  // namespace

void AddContests(Backend& backend) {
  const std::string path = "contests-api/public/";
  auto service = std::make_shared<ContestsService>(backend);
  backend.Get(path + "v1/runs/active", [=](Call& call) { return service->ActiveRuns(call); });
  backend.Post(path + "v1/runs/{}", [=](Call& call) { return service->Join(call); });
  backend.Get(path + "v2/runs/{}/board/players-with-rewards", [=](Call& call) { return service->Board(call); });
  backend.OnEvent(Stream::Client, "tournament_level_end",
                  [=](Call& call, const Json& event) { service->AddTournamentScore(call, event.at("score")); });
  backend.OnEvent(Stream::Game, "masters_league_won",
                  [=](Call& call, const Json& event) { service->AddLeagueScore(call, event.at("stars")); });
  backend.TickListeners.push_back([=](Time now) { service->Tick(now); });
}

}  // namespace LocalServices

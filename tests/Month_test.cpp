// Seconds: 120
#include "common/analytics/IZebEventStream.h"
#include "common/finance/PlayerGoods.h"
#include "localservices/Backend.h"
#include "net/http/ApiServiceBase.h"
#include "tests/AccountPlayer.h"
#include "tests/Newcomer.h"

using LocalServices::Json;

namespace {
/// What the reported changes add up to. It has to be what the player has, whenever the player stands on the map.
class Ledger {
 public:
  void Compare(Newcomer& game) {
    game.Services.Faults.clear();
    auto user = game.Resolve<IRepository<UnsyncedData>>()->Get()->UserID;
    if (std::exchange(_user, user) != user) BeginAnew();  // the former account reports the rest when it is back
    Users.insert(user);
    Tell(game, "compares what " + user + " has");
    auto stream = game.Resolve<EventStream::IZebEventStream>();
    game.PlayUntil("the services", [&] { return stream->Flush(), !stream->HasUnsentEvents(); }, 120);
    Collect(game.Services.Noted());
    for (auto kind : FinanceProcessorWallet({}).Kinds()) {
      auto balance = game.Player().Get(kind);
      if (_isOpen) {
        CHECK_MESSAGE(balance == _balances[kind] + _changes[kind], ToText(kind), " was ", _balances[kind],
                      ", and since then\n", _sources[kind]);
      }
      _balances[kind] = balance;
    }
    _changes.clear(), _sources.clear();
    _isOpen = true;
  }
  /// Also needed before a game ends, with which its journal goes.
  void Collect(LocalServices::Journal& journal) {
    for (auto& event : journal.EventsOf("balance_update")) {
      auto report = Json::parse(event.Json);
      for (auto& item : report.at("sku_update")) {
        auto kind = ToRewardSkuId(item.at("sku_id").get<SkuId>());
        if (!FinanceProcessorWallet::Has(kind)) continue;
        _changes[kind] += item.at("update").begin()->get<std::int64_t>();
        _sources[kind] += report.at("source_type").get<std::string>() + " " + item.dump() + "\n";
      }
    }
    journal.Events = {};
  }
  /// What a level has changed is reported at its end, which a killed game doesn't reach.
  void BeginAnew() { _isOpen = false; }

  std::set<std::string> Users;

 private:
  std::string _user;
  std::map<RewardSkuId, std::int64_t> _balances, _changes;
  std::map<RewardSkuId, std::string> _sources;
  bool _isOpen = false;
};

/// Some features say as an error that their service has failed, which it does here on request.
class AcceptsServerErrors : public ILogSink {
 public:
  explicit AcceptsServerErrors(std::vector<Ref<ILogSink>> others) : _others(std::move(others)) {}
  void Write(const LogEntry& entry) override {
    constexpr auto kNamed =
        std::array{"Status code: 500", "Internal server error", "product from payment service", "Download Error"};
    auto isNamed = [&](std::string_view end) { return entry.Text.ends_with(end); };
    if (std::ranges::any_of(kNamed, isNamed) || IsServerError(entry.Failure)) return;
    for (auto& other : _others) other->Write(entry);
  }

 private:
  static bool IsServerError(const std::exception_ptr& failure) {
    try {
      if (failure) std::rethrow_exception(failure);
    } catch (const Http::ApiResponseException& error) {
      return error.Response.StatusCode == 500;
    } catch (...) {
    }
    return false;
  }
  const std::vector<Ref<ILogSink>> _others;
};

enum class End { Closed, KilledInLevel, LeftOpen, ClosedInLevel, Killed };

/// A player at the start of the month, and the events that end and begin anew in it.
struct MonthlyPlayer {
  int Level = 200;
  std::vector<std::string> Events = {"dice",          "farmer_pass", "narrative", "piggy", "win_streak",
                                     "store-coupons", "album",       "farm",      "deco",  "Tournament"};
};

class Month {
 public:
  Month(int sittings, int visits, MonthlyPlayer player = {})
      : _sittings(sittings), _visitsEach(visits), _player(std::move(player)), _log(SetLogSinks({})) {
    SetLogSinks({std::make_shared<AcceptsServerErrors>(_log)});
  }
  ~Month() { SetLogSinks(_log); }
  Month(const Month&) = delete;

  void Play() {
    for (int sitting = 0; sitting < _sittings; ++sitting) {
      CAPTURE(sitting);
      auto end = End(sitting % 5);
      bool isKilled = end == End::Killed || end == End::KilledInLevel;
      TestFolder killed;
      {
        LocalServices::Options options{.Level = sitting ? 0 : _player.Level, .Flags = kOffByDefault};
        if (sitting % 4 == 3) options.Faults.insert("offline");
        Newcomer game(_diary, _folder.Path, options);
        game.UsesWilds = true;
        game.RetriesLevels = false;
        Sit(game, end, sitting);
        _ledger.Collect(game.Services.Noted());
        if (isKilled) CopyAsKilled(_folder, killed);
        game.Services.Skip(kDays / _sittings);
        if (end == End::LeftOpen && !HasQuit()) Sit(game, end, sitting);
        game.Play(game.FrameSeconds);
        if (!isKilled) _ledger.Collect(game.Services.Noted());
      }
      if (end == End::KilledInLevel) _ledger.BeginAnew();
      if (!isKilled) continue;
      std::filesystem::remove_all(_folder.Path);
      std::filesystem::rename(killed.Path, _folder.Path);
    }
    if (_sittings > 2) CheckEvents();
    MESSAGE(_diary.Won, " levels won of ", _diary.Started, ", ", _diary.Harvests, " harvests, ", _diary.Screens.size(),
            " screens");
  }

 private:
  static constexpr double kDays = 36, kWildSeconds = 15;
  static inline const std::map<std::string, bool> kOffByDefault = {
      {"UndoForWild", true}, {"Echo", true}, {"MasterLeagues", true}, {"GoldBlastInCropMaster", true}};

  static bool HasQuit() { return Engine::Lifecycle::Current().IsQuitting(); }

  /// Whatever is shown, it leads back to the map.
  static void ReturnToMap(Newcomer& game) {
    game.BeginAnew();
    game.StaysInLeagues = false;
    for (int idle = 0; idle < 3 && !HasQuit();) {  // popups may follow one another
      if (!game.IsOnMap()) {
        game.GoOn();
        idle = 0;
      } else {
        game.Play(0.5);
        ++idle;
      }
    }
  }

  void Sit(Newcomer& game, End end, int sitting) {
    ReturnToMap(game);
    game.Services.IsReachable = true;
    _ledger.Compare(game);
    for (auto [kind, amount] : {std::pair{RewardSkuId::Credits, 50'000}, {RewardSkuId::FreeWild, 10}}) {
      Ref<IReward> gift = std::make_shared<RewardWithAmount>(kind, amount);
      game.Resolve<IFinanceProcessor>()->Process(gift, SkuChangeSource::Cheats);
    }
    using Kind = Fault::Kind;
    auto trouble = std::array{Kind::AnswerLost, Kind::NoAnswer, Kind::Answer, Kind::Delay}[size_t(sitting % 4)];
    for (int visit = 0; visit < _visitsEach && !HasQuit(); ++visit) {
      if (visit % 2) game.Services.Faults.push_back({.Is = trouble, .Count = 2, .Delay = 5'000});
      VisitFromMap(game);
      ReturnToMap(game);
    }
    if (HasQuit()) return;
    _ledger.Compare(game);
    if (_visitsEach == 1) return;
    game.BeginAnew();
    game.StaysInLeagues = true;
    game.PlayRound();
    ReturnToMap(game);
    if (HasQuit()) return;
    _ledger.Compare(game);
    if (end == End::ClosedInLevel || end == End::KilledInLevel) {
      game.StaysInLeagues = true;
      game.GoOnUntil([&] { return game.IsPlaying(); });
    }
  }

  /// Presses the button of the map that was pressed least, and then whatever comes.
  void VisitFromMap(Newcomer& game) {
    auto buttons = ReachableButtons(game);
    if (buttons.empty()) return;
    auto least = std::ranges::min_element(buttons, {}, [&](auto& button) { return _visits[PathOf(*button.Node)]; });
    ++_visits[PathOf(*least->Node)];
    Tell(game, "visits " + PathOf(*least->Node));
    game.Input.Tap(least->Pixel);
    game.Play(2);
    for (double time = 0; time < kWildSeconds && !HasQuit(); time += 0.25) {
      if (RootController::Instance()) TouchSomething(game, _random);
      game.Play(0.25);
    }
  }

  /// Each live event has begun anew, so it has ended.
  void CheckEvents() {
    if (_ledger.Users.size() > 1) return;  // whoever changes the account may leave an event before its end
    Newcomer game(_diary, _folder.Path);
    for (int day = 0; day < 2; ++day) {  // the farm's next season begins some minutes after the former is closed
      ReturnToMap(game);
      game.Play(5);
      game.Services.Skip(1);
    }
    for (auto& event : _player.Events) {
      auto run = game.Services.Inside().Store.Get("user/" + *_ledger.Users.begin() + "/run/" + event, Json::object());
      CHECK_MESSAGE(run.value("number", 0) >= 2, event, " ", run.dump());
    }
  }

  const int _sittings, _visitsEach;
  const MonthlyPlayer _player;
  const std::vector<Ref<ILogSink>> _log;
  TestFolder _folder;
  Diary _diary;
  Ledger _ledger;
  Random _random{WildSeed()};
  std::map<std::string, int> _visits;
};
}  // namespace

TEST_CASE("two visits of a player whom every event awaits, a week apart: the wallet is what was reported") {
  Month(2, 1).Play();
}

// Only on request: MONTH_SITTINGS=40 plays more than once a day.
TEST_CASE("five weeks with every event: each screen has a way on, and the wallet is what was reported" *
          doctest::skip(!std::getenv("MONTH_SITTINGS"))) {
  Month(NumberFrom("MONTH_SITTINGS", 5), 5).Play();
}

TEST_CASE("five weeks of a player who wins the last level, and competes in the leagues" *
          doctest::skip(!std::getenv("MONTH_SITTINGS"))) {
  Month(NumberFrom("MONTH_SITTINGS", 5), 5, {11391, {"Masters", "Monthly"}}).Play();
}

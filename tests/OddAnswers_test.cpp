// Seconds: 90
#include "base/LogCapture.h"
#include "tests/LevelPlayer.h"

using LocalServices::Fault;

namespace {

/// A start with every event on.
struct Start : LevelPlayer {
  explicit Start(const TestFolder& folder) : LevelPlayer(folder.Path, {.Level = 60}, Form::AsPlayersGetIt) {}

  /// A popup or a lesson may stand in front of it.
  bool IsMapShown() const {
    auto root = RootController::Instance();
    auto map = root ? FindRunning<RootMapState>(*root) : nullptr;
    return map && map->CurrentState() == ControllerState::Running && !Find("SplashScreen") && Shows("MapCanvas");
  }
  /// The paths that the services were asked for.
  std::set<std::string> Arrive() {
    PlayUntil("the map", [this] { return IsMapShown(); }, 60);
    Play(6);
    CHECK(IsMapShown());
    std::set<std::string> paths;
    for (auto& call : Services.Noted().Calls) paths.insert(call.substr(call.find(' ') + 1));
    return paths;
  }
};

/// Without a good answer to these no event is on.
bool IsNeededByEvents(const std::string& path) {
  for (auto* part : {"login", "registration", "session", "segmentation-api", "segmented-configs"}) {
    if (path.contains(part)) return true;
  }
  return false;
}

}  // namespace

TEST_CASE("whatever the services answer at the start, the map comes") {
  std::set<std::string> asked = Start(TestFolder()).Arrive();
  struct {
    const char* What;
    int Status;
    const char* Body;
  } answers[] = {{"object", 200, "{}"}, {"null", 200, "null"}, {"list", 200, "[]"}, {"refusal", 400, R"({"code":1})"}};
  for (auto& answer : answers) {
    CAPTURE(std::string(answer.What));
    for (bool areEventsOn : {true, false}) {
      auto left = asked;
      std::erase_if(left, [&](auto& path) { return IsNeededByEvents(path) == areEventsOn; });
      // Some calls only follow a good answer to another: theirs is odd in the next round.
      for (int round = 1; !left.empty() && round < 4; ++round) {
        LogCapture log;
        TestFolder folder;
        Start game(folder);
        for (auto& path : left)
          game.Services.Faults.push_back({path, Fault::Kind::Answer, Fault::kAlways, answer.Status, answer.Body});
        for (auto& path : game.Arrive()) left.erase(path);
        std::string which = answer.What + std::string(areEventsOn ? "_events" : "_login") + std::to_string(round);
        game.Screen.Write("odd_answers_" + which);
      }
    }
  }
}

// Seconds: 60
#include "base/LogCapture.h"
#include "tests/LevelPlayer.h"

using LocalServices::Fault;

namespace {

/// A start with every event on.
struct Start : LevelPlayer {
  Start() : LevelPlayer(Folder().Path, {.Level = 60}, Form::AsPlayersGetIt) {}

  /// The paths that the services were asked for, each once.
  std::set<std::string> Asked() {
    std::set<std::string> paths;
    for (auto& call : Services.Noted().Calls) paths.insert(call.substr(call.find(' ') + 1));
    return paths;
  }
  bool IsOnMap() const {
    auto root = RootController::Instance();
    auto map = root ? FindRunning<RootMapState>(*root) : nullptr;
    return map && map->CurrentState() == ControllerState::Running && !Find("SplashScreen") && Shows("MapCanvas");
  }

 private:
  static const TestFolder& Folder() {
    static std::optional<TestFolder> folder;
    return folder.emplace();
  }
};

/// Without these no event is on.
bool IsNeededByEvents(const std::string& path) {
  for (auto* part : {"login", "registration", "session", "segmentation-api", "segmented-configs"}) {
    if (path.contains(part)) return true;
  }
  return false;
}

}  // namespace

TEST_CASE("whatever the services answer at the start, the map comes") {
  std::set<std::string> asked;
  {
    Start game;
    game.PlayUntil("the map", [&] { return game.IsOnMap(); });
    game.Play(10);
    asked = game.Asked();
  }
  const std::tuple<const char*, int, const char*> answers[] = {
      {"object", 200, "{}"}, {"null", 200, "null"}, {"list", 200, "[]"}, {"refusal", 400, R"({"code":1})"}};
  auto start = [](const std::string& what, const std::vector<std::string>& paths, int status, const char* body) {
    LogCapture log;
    CAPTURE(what);
    Start game;
    for (auto& path : paths) game.Services.Faults.push_back({path, Fault::Kind::Answer, Fault::kAlways, status, body});
    game.PlayUntil("the map", [&] { return game.IsOnMap(); }, 60);
    game.Play(10);
    CHECK(game.IsOnMap());
    std::filesystem::create_directories("build/pictures");
    game.Screen.Take().SavePng("build/pictures/odd_answers_" + what + ".png");
  };
  if (auto* path = std::getenv("ODD_PATH")) {  // one call alone; "?" lists them
    for (auto& each : asked) std::printf("%s\n", each.c_str());
    for (auto& [what, status, body] : answers) {
      if (*path != '?') start(std::string("alone_") + what, {path}, status, body);
    }
    return;
  }
  std::vector<std::string> needed, others;
  for (auto& path : asked) (IsNeededByEvents(path) ? needed : others).push_back(path);
  for (auto& [what, status, body] : answers) {
    start(std::string(what) + "_events", others, status, body);
    start(std::string(what) + "_login", needed, status, body);
  }
}

// Seconds: 60
#include "base/Files.h"
#include "base/LogCapture.h"
#include "tests/Sight.h"

namespace fs = std::filesystem;

namespace {

/// The delivered content, with every kind of damage among what the map's buttons open.
struct DamagedContent : TestFolder {
  DamagedContent() {
    fs::create_directories(Path);
    for (auto& file : fs::directory_iterator(Engine::FindInstalledContent())) {
      fs::create_symlink(file.path(), Path / file.path().filename());
    }
    for (auto* bundle : {"shop", "album", "farm", "contests", "level-start"}) Change(bundle, Shorten);
    for (auto* bundle : {"pass", "tournaments", "prizes", "narrative", "tutorials"}) Change(bundle, AddNoise);
    for (auto* bundle : {"dice", "coupons", "hub"}) Change(bundle, Empty);
    for (auto* bundle : {"glade", "win-streak", "friends"}) fs::remove(FileOf(bundle));
  }

 private:
  static void Shorten(std::string& bytes) { bytes.resize(bytes.size() / 2); }
  static void Empty(std::string& bytes) { bytes.clear(); }
  static void AddNoise(std::string& bytes) {
    for (size_t at = 0; at < bytes.size(); at += 5) bytes[at] = char(at * 31);
  }
  fs::path FileOf(const std::string& bundle) const { return Path / (bundle + ".bundle"); }
  template <class F>
  void Change(const std::string& bundle, F change) {
    auto bytes = Files::Read(FileOf(bundle).string()).value();
    change(bytes);
    fs::remove(FileOf(bundle));  // the link
    Files::Replace(FileOf(bundle).string(), bytes);
  }
};

struct PlayerOfDamaged : LevelPlayer {
  PlayerOfDamaged(const fs::path& content, bool isServed) : LevelPlayer(NotStarted(), {}, WithEvents()) {
    FrameSeconds = 1 / 20.;
    using enum LocalServices::Fault::Kind;
    if (!isServed) Services.Faults.push_back({"files/", NoAnswer, LocalServices::Fault::kAlways});
    Runner->Content = content;
    Runner->Start().Forget();
    PlayUntil("the map", [this] { return RunnerOf<RootMapState>() && !Find("SplashScreen"); }, 60);
    Play(10);  // the badges of all events
    ComeBack(*this);
  }
  static LocalServices::Options WithEvents() {
    LocalServices::Options options{.Level = 120};
    for (auto* flag : {"DiceQuest", "FarmerPass", "MyFarm", "GoldenGladeFeature", "Narrative", "Piggy", "Tournaments",
                       "CropMaster", "HallOfFarms", "CollectiblesAlbum"})
      options.Flags.emplace(flag, true);
    return options;
  }

  bool IsTold() const { return Reads("The game is damaged") || Reads("Please try again"); }
  std::map<std::string, Engine::vec2> Buttons() const {
    std::map<std::string, Engine::vec2> places;
    for (auto& button : ReachableButtons(*this)) places.emplace(PathOf(*button.Node), button.Pixel);
    return places;
  }
};

}  // namespace

TEST_CASE("whatever file is damaged, every button of the map answers, and the player comes back") {
  DamagedContent content;
  for (bool isServed : {false, true}) {
    CAPTURE(isServed);
    LogCapture log;
    PlayerOfDamaged game(content.Path, isServed);
    int opened = 0, told = 0;
    for (auto& [path, place] : game.Buttons()) {
      for (int times = 0; times < 2; ++times) {  // the second tap is answered, too
        auto now = game.Buttons();
        if (!now.contains(path)) continue;  // an event's badge may have gone
        CAPTURE(path);
        game.Input.Tap(now[path]);
        bool isTold = false;
        for (double time = 0; time < 9 && !isTold; time += 0.25) {
          game.Play(0.25);
          isTold = game.IsTold();
        }
        CHECK((isTold || !IsIdle(game)));
        ++(isTold ? told : opened);
        ComeBack(game);
      }
    }
    CHECK(opened + told > 10);
    CHECK((told > 0) == !isServed);
  }
}

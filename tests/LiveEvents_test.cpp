// Seconds: 30
#include "common/player/records/TutorialRecords.h"
#include "events/pass/api/IMissions.h"
#include "farm/deco/api/DecoFeatures.h"
#include "farm/season/api/IFarmService.h"
#include "map/win-streak/api/WinStreak.h"
#include "tests/MapPlayer.h"
#include "tests/Newcomer.h"

namespace {
/// Starts with services that aren't as they should be.
struct TroubledStart : LevelPlayer {
  TroubledStart(const std::filesystem::path& folder, const LocalServices::Options& options,
                const std::function<void(TestServices&)>& trouble)
      : LevelPlayer(NotStarted(), folder, options) {
    trouble(Services);
    Runner->Start().Forget();
    WaitForMap();
  }
};
}  // namespace

TEST_CASE("a device's wrong clock ends neither a pass nor a streak") {
  const LocalServices::Options options{.Level = 40, .Flags = {{"FarmerPass", true}}};
  using Features::WinStreak::IWinStreakProgressMonitor;
  TestFolder folder;
  {
    MapPlayer game(folder.Path, options);
    game.PlayUntil("both", [&] { return game.Shows("MissionsBadge") && game.Shows("WinStreakBadge"); });
    game.Resolve<IWinStreakProgressMonitor>()->IncreaseCarrots(4);
    Update(*game.Resolve<IRepository<FarmerPassData>>(), [](auto& pass) { pass.MissionPointsBalance = 30; });
  }
  for (int days : {40, -400, 0}) {
    CAPTURE(days);
    TroubledStart game(folder.Path, options, [days](TestServices& services) {
      services.Clock.Advance(std::chrono::days(days));
      services.IsReachable = days == 0;
    });
    game.Play(20);
    CHECK(game.Resolve<IWinStreakProgressMonitor>()->CarrotsCount() == 4);
    CHECK(game.Resolve<IRepository<FarmerPassData>>()->Get()->MissionPointsBalance == 30);
  }
}

TEST_CASE("farm and deco store come back on the map after a failure of their services") {
  using namespace Features;
  const LocalServices::Options options{.Level = 28, .Flags = {{"MyFarm", true}}};
  auto areStatuses = [](GameTest& game, Farm::FarmStatus farm, Deco::DecoStoreFeatureStatus deco) {
    return game.Resolve<Farm::IFarmService>()->FarmStatus() == farm &&
           game.Resolve<Deco::IDecoStoreFeature>()->Status() == deco;
  };
  auto areOn = [&](GameTest& game) {
    return areStatuses(game, Farm::FarmStatus::Active, Deco::DecoStoreFeatureStatus::Active);
  };
  TestFolder folder;
  {
    MapPlayer game(folder.Path, options);
    game.PlayUntil("both", [&] { return areOn(game); });
  }
  TroubledStart game(folder.Path, options, [](TestServices& services) {
    for (auto* path : {"brm-my-farm-progression-service", "brm-deco-store-service"})
      services.Faults.push_back({.Path = path, .Status = 400, .Body = R"({"code":-7})"});
  });
  game.Play(5);
  REQUIRE(areStatuses(game, Farm::FarmStatus::Disable, Deco::DecoStoreFeatureStatus::Disabled));
  game.PlayUntil("both", [&] { return areOn(game); }, 200);
}

TEST_CASE("a player who never closes the game finds the next run of each event") {
  LocalServices::Options options{.Level = 130};
  for (auto* flag : {"Narrative", "FarmerPass", "MyFarm", "DiceQuest", "CollectiblesAlbum",
                     "CollectiblesAlbumLevelPacks", "Tournaments"})
    options.Flags[flag] = true;
  Diary diary;
  Newcomer game(diary, {}, options, GameTest::Form::Quiet);
  auto deco = game.Resolve<Features::Deco::IDecoStoreFeature>();
  auto isRunning = [&](const std::string& event) {
    if (event == "the deco store") return deco->GetTimeToEnd() > 0;  // its badge comes with the farm's lessons
    auto* badge = game.FindActive(game.Screen.Scene.Root(), event);
    if (!badge) return false;
    auto texts = badge->AllBelow<Engine::Text>(Engine::Search::ActiveOnly);
    return std::ranges::none_of(texts, [](auto* text) { return text->Get() == "Ended"; });
  };
  auto waitFor = [&](std::set<std::string> events) {
    for (int minutes = 0; !events.empty(); ++minutes) {
      REQUIRE_MESSAGE(minutes < 60, "This doesn't run: ", *events.begin());
      while (!game.IsOnMap()) game.GoOn();
      game.Services.Skip(1. / 24 / 60);
      game.Play(2);
      std::erase_if(events, isRunning);
    }
  };
  const std::set<std::string> events = {"NarrativeLobbyBadge", "MissionsBadge",   "FarmLobbyBadge",
                                        "DiceQuestBadge",      "AlbumLobbyBadge", "the deco store"};
  waitFor(events);
  waitFor({"WinStreakBadge", "TournamentBadge"});
  game.Services.Skip(31);
  game.Play(2);
  game.Services.Skip(2.1);  // after so long a time some begin days later
  waitFor(events);
  CHECK(game.Resolve<Features::Missions::IMissionsDataProvider>()->GetActiveMissions().size() == 3);

  game.Player().TutorialFlags->TutorialCollectiblesAlbumInfoCompleted = true;
  while (!game.IsOnMap()) game.GoOn();
  game.Tap("AlbumLobbyBadge/_badgeButton");
  game.PlayUntil("the album", [&] { return game.Shows("AlbumCanvas"); });
  game.PlayUntil("the way back", [&] {
    if (game.Shows("_exitButton")) game.Tap("_exitButton");
    return !game.Shows("AlbumCanvas");
  });
  waitFor({"WinStreakBadge", "TournamentBadge"});  // these begin with a visit to the map
}

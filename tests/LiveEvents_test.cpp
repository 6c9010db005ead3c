// Seconds: 100
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/analytics/IZebEventStream.h"
#include "common/finance/FinanceProcessor.h"
#include "common/player/records/TutorialRecords.h"
#include "events/dice/service/DiceQuestPrizes.h"
#include "events/dice/service/DiceQuestService.h"
#include "events/pass/api/IMissions.h"
#include "farm/deco/api/DecoFeatures.h"
#include "farm/season/api/IFarmService.h"
#include "localservices/Backend.h"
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

const std::set<std::string> kEventBadges = {"NarrativeLobbyBadge", "MissionsBadge",  "FarmLobbyBadge", "DiceQuestBadge",
                                            "AlbumLobbyBadge",     "WinStreakBadge", "TournamentBadge"};

/// Source and goods.
using Payments = std::multiset<std::pair<std::string, std::string>>;

/// Has won something in the events that they still owe.
struct Creditor : Newcomer {
  Creditor(Diary& diary, const std::filesystem::path& folder, int level = 0)
      : Newcomer(diary, folder, WithEvents(level), Form::Quiet) {}
  static LocalServices::Options WithEvents(int level) {
    LocalServices::Options options{.Level = level};
    for (auto* flag : {"Narrative", "FarmerPass", "MyFarm", "DiceQuest", "CollectiblesAlbum", "Tournaments"})
      options.Flags[flag] = true;
    return options;
  }

  /// Takes what comes until the map is left alone.
  void TakeAll() {
    for (int idle = 0; idle < 5; ++idle) {
      for (; !IsOnMap(); idle = 0) Shows("_playBtn") ? PressBack() : GoOn();
      Play(1);
    }
  }
  void WinInEvents() {
    TakeAll();
    PlayUntil("the events", [&] { return std::ranges::all_of(kEventBadges, [&](auto& each) { return Shows(each); }); });
    for (auto [kind, amount] : {std::pair{RewardSkuId::NarrativeEnergy, 3},
                                {RewardSkuId::Gems, 300},
                                {RewardSkuId::DecoCurrency, 300},
                                {RewardSkuId::MissionPoints, 60}})
      Resolve<IFinanceProcessor>()->Process(std::make_shared<RewardWithAmount>(kind, amount), SkuChangeSource::Cheats);
    Resolve<IAnalyticsStream>()->SendAuthorized(
        Resolve<CommonEventFactory>()->Create("tournament_level_end").With("score", 1'000'000));
    Player().DiceQuestPlayerData->BoardTutorialFinished = true;  // it would throw once more
    while (Resolve<IRepository<Features::DiceQuest::DiceQuestData>>()->Get()->RewardsToCollect.empty()) {
      Resolve<Features::DiceQuest::DiceQuestService>()->ThrowDice({}).Forget();
      Play(1);
    }
    TakePayments();
  }
  /// Those since the last call, apart from levels and harvests.
  Payments TakePayments() {
    auto stream = Resolve<EventStream::IZebEventStream>();
    PlayUntil("the services", [&] { return stream->Flush(), !stream->HasUnsentEvents(); });
    Payments payments;
    for (auto& event : Services.Noted().EventsOf("balance_update")) {
      auto report = LocalServices::Json::parse(event.Json);
      for (auto& item : report.at("sku_update"))
        payments.emplace(report.at("source_type"), item.at("sku_id").dump() + item.at("update").dump());
    }
    std::erase_if(payments, [](auto& each) { return each.first == "InLevel" || each.first == "Harvest"; });
    Services.Noted().Events.clear();
    return payments;
  }
};
}  // namespace

TEST_CASE("wherever the player is as the events end, each pays once what it owes") {
  Payments owed;
  std::set<std::string> places = kEventBadges;
  places.insert({"map", "level", "background"});
  for (auto& place : places) {
    CAPTURE(place);
    TestFolder folder;
    Diary diary;
    Payments paid;
    {
      Creditor game(diary, folder.Path, 40);
      game.WinInEvents();
      if (kEventBadges.contains(place)) game.Touch(*game.Find(place));
      if (place == "level") game.GoOnUntil([&] { return game.IsPlaying(); });
      Engine::Lifecycle::Current().SetPaused(place == "background");
      game.Play(3);
      game.Services.Skip(31);
      game.Play(1);
      Engine::Lifecycle::Current().SetPaused(false);
      if (place != "level") game.TakeAll();
      paid = game.TakePayments();
    }
    Creditor game(diary, folder.Path);  // some wait for the next visit to the map
    game.TakeAll();
    paid.merge(game.TakePayments());
    if (owed.empty()) owed = paid;
    CHECK(paid == owed);
  }
  std::set<std::string> sources;
  for (auto& [source, goods] : owed) sources.insert(source);
  CHECK(sources == std::set<std::string>{"DecoStore", "DiceQuestTile", "FarmReward", "FarmerPassReset",
                                         "NarrativeCollected", "TournamentCompleted", "my_trail_milestone"});
}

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

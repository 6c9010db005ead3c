// Seconds: 120
#include "common/finance/FinanceProcessor.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Finish.h"
#include "ecs/components/MetaFeatures.h"
#include "engine/content/Catalogue.h"
#include "events/pass/FarmerPassFacade.h"
#include "events/pass/MissionsBadgeViews.h"
#include "events/pass/MissionsPopupRelays.h"
#include "farm/season/api/IFarmProgressService.h"
#include "farm/season/api/IFarmService.h"
#include "map/level-start/api/IModesFacade.h"
#include "playfield/views/boosters/ExtraWildCardHolderView.h"
#include "presentation/windows/info/InfoViews.h"
#include "tests/MapPlayer.h"

using namespace Features::Missions;

namespace {

// Plays real levels and compares the progress of the pass's missions with the player's own count.
// Serve sets the missions that the server will answer with, and Restart makes the pass fetch them,
// so a change needs both calls in this order. PlayCard and Win write what was played into Played,
// under the names of the mission types. As each served mission has its type as its id, a test can
// look up the expected number by the mission's id.
struct MissionsPlayer : LevelPlayer {
  /// Without types the local services choose the missions.
  explicit MissionsPlayer(std::vector<std::string> types = {}, const std::filesystem::path& folder = {}, int level = 12,
                          bool hasFarm = false)
      : LevelPlayer(folder,
                    {.Level = level, .Flags = {{"FarmerPass", true}, {"MyFarm", hasFarm}, {"WinStreak", false}}}) {
    // Before the map is reached, so that the first fetch already gets these missions.
    if (!types.empty()) Serve(types);
    WaitForMap();
    PlayUntil("the pass", [this] { return Resolve<IFarmerPassFacade>()->IsReadyToUse(); });
    // A stock of 200 wild cards, so that PlayCard can go on where no card fits.
    Resolve<IFinanceProcessor>()->Process(std::make_shared<RewardWithAmount>(RewardSkuId::FreeWild, 200),
                                          SkuChangeSource::InLevel);
  }

  /// The server now has one long mission in each row.
  void Serve(std::vector<std::string> types) {
    std::string rows;
    for (auto& type : types) {
      // Each type becomes a row of its own with one mission, as in [{"id": "stars", ...}],[{"id":
      // "wilds", ...}]. The amount of 500 is far above what these tests reach, so no mission is
      // completed on the way.
      rows += (rows.empty() ? "" : ",") + ("[{\"id\": \"" + type + "\", \"missionType\": \"" + type) +
              R"(", "missionAmount": 500, "endTime": 4e12, "skuRewards": {"4200291": {"skuData": {"amount": 5}}}}])";
    }
    // The former answer would last for good and stand before the new one, so it has to go first.
    std::erase_if(Services.Faults, [](auto& fault) { return fault.Path == "brm-missions"; });
    Services.Faults.push_back({.Path = "brm-missions",
                               .Count = LocalServices::Fault::kAlways,
                               .Status = 200,
                               .Body = R"({"status": 200, "missions": {"regularV4": [)" + rows + "]}}"});
  }
  /// The missions are fetched now.
  void Restart() {
    // Disposed first, so that the pass starts anew. The second of play lets the answer arrive.
    Resolve<FarmerPassFacade>()->Dispose();
    Resolve<FarmerPassFacade>()->Init();
    Play(1);
  }
  // In the order in which the missions were served, which the tests rely on when they use an
  // index.
  std::vector<std::int64_t> Progress() const {
    std::vector<std::int64_t> progress;
    for (auto& mission : Resolve<IMissionsDataProvider>()->GetActiveMissions()) progress.push_back(mission->Progress);
    return progress;
  }
  int CardsPlayed() const {
    // Wild cards have no ClassicCard and aren't counted, just as the missions for red and black
    // cards leave them out.
    return int(World().GetGroup(M::AllOf(M::PlayedCard, M::PlayfieldCard, M::ClassicCard)).Count());
  }
  auto& Canvas() const { return *Screen.Scene.Root().GetBelow<Features::Playfield::Views::PlayfieldCanvas>(); }
  void Undo() {
    Play(1);
    TapAt(Canvas().UndoPriceView().Button().Owner());
    Play(1);
  }

  /// A card that fits, behind a bought wild card where none does. Counts what it has played.
  void PlayCard() {
    auto available = World().GetGroup(M::AvailableToPlay);
    // Gives up after five rounds, so a level where nothing fits fails the test and doesn't run
    // forever.
    for (int tries = 0; available.IsEmpty(); ++tries) {
      REQUIRE(tries < 5);
      // Counted only while the tray's card isn't wild. A second round that still finds the wild
      // card from the last tap doesn't count it twice.
      Played["wilds"] += !World().trayCardEntity()->isWildCard();
      TapAt(Canvas().ExtraWildCardHolder().Owner());
      Play(0.5);
    }
    auto& card = *available.First();
    TapAt(card.cardView().View->RootXY());
    // The tap may not have played the card, and a card without a suit counts for none of these
    // missions.
    if (!card.hasPlayedCard() || !card.hasClassicCard()) return;
    static constexpr const char* kSuits[] = {"play_clubs", "play_diamonds", "play_hearts", "play_spades"};
    int suit = int(card.classicCard().CardSuit);
    ++Played[kSuits[suit]];
    // The suit is the index into the names above: hearts are 2, so they count for "play_hearts"
    // and, like diamonds with 1, for the red cards.
    ++Played[suit == 1 || suit == 2 ? "play_red_cards" : "play_black_cards"];
  }
  void Leave() {
    Play(2);
    Input.KeyDown(Engine::Key::Back);
    Press("Leave");
    WaitForMap();
  }
  void Win() {
    // Starts the count anew, so afterwards Played holds this one level. What isn't listed reads as
    // 0.
    Played = {{"levels", 1}, {"levels_in_row", 1}, {"levels_first_try", 1}};
    WaitForLevel();
    while (!World().isRequestFinish()) PlayCard();
    Played["stars"] = World().starsGained().Value;
    // Cards left in the stack at the end count as saved, without the played and the hidden ones. A
    // wild card among them counts as a wild, too.
    for (auto& card : World().GetGroup(M::StackCard)) {
      if (card.hasPlayedCard() || card.isHiddenCard()) continue;
      ++Played["save_cards"];
      Played["wilds"] += card.isWildCard();
    }
    Press("Next");
    PlayUntil("the map", [this] { return !LevelRunner(); });
  }

  std::map<std::string, std::int64_t> Played;
};

}  // namespace

TEST_CASE("won levels count for each kind of mission what was played in them") {
  MissionsPlayer game;
  for (std::vector<std::string> types : {std::vector<std::string>{"play_hearts", "play_black_cards", "wilds"},
                                         {"levels", "stars", "save_cards"},
                                         {"levels_first_try", "levels_in_row", "levels_mode_2"},
                                         {"play_clubs", "play_red_cards", "play_spades"}}) {
    CAPTURE(types[0]);
    game.Serve(types);
    // The new missions start at zero, so their progress can be compared with the single level won
    // next.
    game.Restart();
    game.Win();
    for (auto& mission : game.Resolve<IMissionsDataProvider>()->GetActiveMissions()) {
      CAPTURE(mission->Id);
      // Nothing here writes "levels_mode_2", so its expected number is 0: a win in the ordinary
      // mode mustn't count for it.
      CHECK(mission->Progress == game.Played[mission->Id]);
      CHECK(mission->StoredProgress == 0);
    }
  }
}

TEST_CASE("an undone card doesn't count; played ones outlive a quit and a kill, a row of wins only the kill") {
  TestFolder folder;
  std::vector<std::string> types{"play_red_cards", "play_black_cards", "levels_in_row"};
  std::int64_t cards = 0;
  {
    MissionsPlayer game(types, folder.Path);
    game.Win();
    // Red and black together are all cards with a suit, whichever the level happened to offer.
    cards = game.Progress()[0] + game.Progress()[1];
    game.WaitForLevel();
    while (game.CardsPlayed() < 3) game.PlayCard();
    int before = game.CardsPlayed();
    game.Undo();
    CHECK(game.CardsPlayed() < before);
    // Counted after the undo, without the card taken back. The block then ends in the middle of
    // the level, which stands for the kill.
    cards += game.CardsPlayed();
  }
  MissionsPlayer game(types, folder.Path, 0);
  CHECK(game.Progress()[0] + game.Progress()[1] == cards);
  game.WaitForLevel();
  // The one win of the first game is kept here while the next level is played.
  CHECK(game.Resolve<IMissionsDataProvider>()->GetActiveMissions().at(2)->StoredProgress == 1);
  while (!game.CardsPlayed()) game.PlayCard();
  cards += game.CardsPlayed();
  game.Leave();
  // Leaving the level keeps its cards, but it breaks the row, so the row's progress falls to 0.
  CHECK(game.Progress()[0] + game.Progress()[1] == cards);
  CHECK(game.Progress()[2] == 0);
}

TEST_CASE("gems, the higher modes and the farm's tasks count") {
  using namespace Features::Farm;
  MissionsPlayer game({}, {}, 60, true);
  game.PlayUntil("the farm", [&] { return game.Resolve<IFarmService>()->FarmStatus() == FarmStatus::Active; });
  auto player = [&] { return game.Resolve<IRepository<PlayerData>>()->Get(); };
  auto& shown = *player()->TutorialFlags;
  // These lessons count as seen, so none of them interrupts the levels below.
  shown.TutorialMode2InfoComplete = shown.TutorialMode3InfoComplete = true;
  shown.Farm->GemsInLevelComplete = shown.Farm->IntroduceGemsComplete = true;
  game.Serve({"collect_gems", "levels_mode_2", "levels_mode_3"});
  game.Restart();
  auto gems = game.Resolve<IRepository<GemsData>>();
  // Taken once before both levels, because the mission's progress adds up over the two wins.
  int before = gems->Get()->Gems;
  // Expected progress after each win. A win in Mode3 counts for the second mode's mission as well,
  // so that one stands at 2 when the third's stands at 1.
  for (auto [mode, inSecond, inThird] : {std::tuple{GamePriceMode::Mode2, 1, 0}, {GamePriceMode::Mode3, 2, 1}}) {
    // Filled up before each level, so that the price of the mode can be paid.
    player()->Credits = 500'000;
    game.Resolve<Features::Modes::IModesFacade>()->SetMode(mode);
    game.Win();
    CHECK(gems->Get()->Gems > before);
    CHECK(game.Progress() == std::vector<std::int64_t>{gems->Get()->Gems - before, inSecond, inThird});
  }

  game.Serve({"my_farm_complete_tasks"});
  game.Restart();
  game.Restart();  // the handler listens once, however often the pass has started
  // One finished task has to count once. If each start had added another listener, the progress
  // would be higher than 1.
  game.Resolve<IFarmProgressService>()->TaskCompleted();
  CHECK(game.Progress() == std::vector<std::int64_t>{1});
}

TEST_CASE("the golden trail and an unfinished collection outlive a start without the configuration") {
  TestFolder folder;
  {
    MissionsPlayer game({}, folder.Path);
    CHECK(!game.Resolve<MissionsRecoveryHandler>()->IsRewardsCollectionInProgress());
    // The collection is started and never finished before this game ends.
    game.Resolve<MissionsRecoveryHandler>()->StartRewardsCollectionFlow();
    Update(*game.Resolve<IRepository<FarmerPassData>>(), [](FarmerPassData& pass) {
      pass.MissionPointsBalance = pass.MissionPointsViewedFreemium = 70;
      pass.IsGoldenTrailActive = true;
    });
  }
  // Nothing removed would mean that the configuration is kept elsewhere, and the test would prove
  // nothing.
  REQUIRE(std::filesystem::remove_all(folder.Path / "files/Library/Configs") > 0);  // as on a new device
  MissionsPlayer game({}, folder.Path, 0);
  game.Play(3);
  auto pass = game.Resolve<IRepository<FarmerPassData>>()->Get();
  CHECK(pass->MissionPointsBalance == 70);
  CHECK(pass->IsGoldenTrailActive);

  auto recovery = game.Resolve<MissionsRecoveryHandler>();
  // Reads the record's mark and clears it in one step, so the next check can rest on the device's
  // own mark alone.
  CHECK(std::exchange(game.Resolve<IRepository<MissionsData>>()->Get()->IsCollectionFlowInterrupted, false));
  CHECK(recovery->IsRewardsCollectionInProgress());  // the device's mark is enough
  recovery->FinishRewardsCollectionFlow();
  CHECK(!recovery->IsRewardsCollectionInProgress());
}

TEST_CASE("the trail's timer counts days, then hours, then seconds, and ends") {
  MapPlayer game({}, {.Level = 12});
  auto& top = game.Screen.Scene.Root().Add("TrailTimer");
  auto& timer = top.Add<TrailTimerView>();
  // The view is built here without its prefab, so its links are filled by the name of the field.
  // The cast is unchecked: the type of the part has to be the one that the field links to.
  auto link = [&]<class T>(const char* field, T& part) {
    *static_cast<Engine::Link<T>*>(ClassOf<TrailTimerView>().Find(field)->Of(&timer)) = part;
  };
  link("_backGroundImage", top.Add<Engine::Image>());
  // Each text sits on a node named after its field, which is how the check below tells which one
  // is shown.
  for (auto* field : {"_timerField", "_timerMonoField", "_endedField"}) link(field, top.Add(field).Add<Engine::Text>());
  timer.SetupTimer(1).Forget();
  game.Play(0.1);
  // 98400 is one day and 12000 seconds, shown as 3 hours. 17999 is 4 h, 59 min and 59 s, and one
  // second more changes from the clock to hours and minutes. That case comes after 0, so the timer
  // also has to return from its end.
  for (auto [seconds, shown] : {std::pair{98'400, "_timerField 1d 3hr"},
                                {17'999, "_timerMonoField 04:59:59"},
                                {0, "_endedField "},
                                {18'000, "_timerField 5hr 0m"}}) {
    timer.UpdateTimer(seconds);
    std::string seen;
    // All active texts are joined, so a field that should be hidden but isn't fails the check.
    for (auto* text : top.AllBelow<Engine::Text>(Engine::Search::ActiveOnly)) {
      seen += text->Owner().Name() + " " + text->Get();
    }
    CHECK(seen == std::string(shown));
  }
}

TEST_CASE("the player is asked before a level is given up that a mission needs") {
  MissionsPlayer game({"levels_in_row", "streaks"});
  game.Win();
  CHECK(game.Progress()[1] > 0);
  game.WaitForLevel();
  // Otherwise the forced undo's lesson could come up when the stack is used up.
  game.Resolve<IRepository<ITutorialDataPart>>()->Get()->TutorialForcedUndoUsed = true;
  game.UseUpStack();
  game.Press("End level");
  game.Play(1);
  // One level won in a row, of the 500 that Serve asks for.
  CHECK(game.Find("_progressField")->Get<Engine::Text>()->Get() == "1/500");
  game.WritePictures("missions_quit");
  // Back answers the question with no, and the level goes on. The second "End level" then gives it
  // up.
  game.Input.KeyDown(Engine::Key::Back);
  game.Press("End level");
  game.Press("Leave");
  game.PlayUntil("the end", [&] { return game.World().isRequestFinish(); });
  game.Play(1);
  CHECK(game.Progress()[0] == 0);
  CHECK(game.Resolve<IMissionsDataProvider>()->GetActiveMissions()[0]->StoredProgress == 0);
}

TEST_CASE("the badge shows the pass of the local services, rings, and gets the next pass") {
  MissionsPlayer game;
  game.PlayUntil("the badge", [&] { return game.Find("MissionsBadge"); });
  // No types were given, so these are the three missions that the local services choose.
  CHECK(game.Progress().size() == 3);
  game.Screen.Scene.Root().GetBelow<MissionsBadgeView>()->ShowNotificationAsync().Forget();
  game.Play(7);
  CHECK(game.Find("_bellView")->IsActive());
  CHECK(game.Find("MissionsBadge")->FindBelow("_statusTextField")->Get<Engine::Text>()->Get().starts_with("13"));
  game.WritePictures("missions_badge");

  // Moves the clock past the end of this pass, which had 13 days and some hours left.
  game.Services.Skip(14);
  auto pass = game.Resolve<IRepository<FarmerPassData>>();
  // Has a longer limit than usual, since the game has to notice by itself that the pass has
  // changed.
  game.PlayUntil("the next pass", [&] { return pass->Get()->ConfigName == "pass_2"; }, 90);
  game.Restart();  // in place of the minutes until the next fetch
  game.PlayUntil("its missions", [&] { return game.Resolve<IFarmerPassFacade>()->IsReadyToUse(); });
  game.PlayUntil("its badge", [&] { return game.Find("MissionsBadge"); });
}

TEST_CASE("the level-start popup wears its downloaded skin, also offline, and doesn't wait for a slow server") {
  MapPlayer game({}, {.Level = 30});
  game.KnowAllModes();
  game.PlayUntil("the download", [&] { return game.Services.Noted().CountCalls("files/level_start_skin"); });
  game.Play(1);
  // The test runs once for each subcase, from the start of the game. This one changes nothing.
  SUBCASE("online") {}
  SUBCASE("offline") {
    // Cut off after the skin was asked for, so the popup has to make do with what is on the
    // device.
    game.Services.IsReachable = false;
    game.Play(5);
  }
  SUBCASE("slow") {
    game.Services.Faults.push_back({.Path = "assets-service", .Is = LocalServices::Fault::Kind::Delay, .Delay = 4000});
  }
  game.TapStone(game.CurrentLevel());
  // The short limit of 2 fails the test if the popup waits for the slowed server before its button
  // can be used.
  game.PlayUntil(
      "the popup", [&] { return game.Find("_playBtn") && game.Find("_playBtn")->Get<Engine::Button>()->CanBeUsed(); },
      2);
  game.PlayUntil("the skin", [&] { return game.Find("TrimLeft")->IsActiveInTree(); }, 5);
  game.WritePictures("level_start_skin");
}

TEST_CASE("a remote bundle of the catalogue comes from the services' files, and only whole") {
  MapPlayer game({}, {.Level = 12});
  auto catalogue = game.Resolve<Engine::Catalogue>();
  std::vector<std::string> keys{"LevelStartSkin"};
  int failures = 0;
  auto listening = catalogue->DownloadFailed.Subscribe([&](auto, auto) { ++failures; });
  game.Play(3);  // the preloading asks for files too
  // Both a refusal and an answer with the wrong content have to fail. The second has status 200,
  // so the status alone can't decide it.
  for (int status : {404, 200}) {
    game.Services.Faults.push_back({.Path = "files/", .Status = status, .Body = "cut"});
    auto download = catalogue->StartDownload(keys);
    game.Play(2);
    // Still to be loaded: nothing of the failed download may count as the bundle.
    CHECK(catalogue->DownloadSize(keys) > 0);
  }
  CHECK(failures == 2);
  // Without a fault the same keys can be asked for again, and the failures before don't stand in
  // the way.
  auto download = catalogue->StartDownload(keys);
  game.PlayUntil("the bundle", [&] { return catalogue->DownloadSize(keys) == 0; });
}

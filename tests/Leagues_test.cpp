// Seconds: 150
// Also on a slow network after 10 s
#include "assets/download/ShadowPreloadAssetsController.h"
#include "base/LogCapture.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IGameEventStream.h"
#include "common/player/queries/LevelNumbers.h"
#include "common/player/queries/SetToLevel.h"
#include "common/player/records/MissionRecords.h"
#include "engine/ui/InputField.h"
#include "events/leagues/map/MasterLeaguesBadge.h"
#include "events/leagues/prizes/LeagueRewardPopupViews.h"
#include "events/leagues/screen/LeagueOverlayStates.h"
#include "events/leagues/screen/MasterLeaguePopupState.h"
#include "events/leagues/service/LeagueRecords.h"
#include "localservices/Backend.h"
#include "presentation/flows/CommonRequests.h"
#include "tests/Newcomer.h"
#include "tests/SurePlayer.h"
#include "tutorials/map/api/MapLessonsSwitch.h"

using namespace Features::MasterLeagues;

namespace {

// Counted from one, as MainMapLevelNumber takes it. One more than this stands for a player with
// every level behind them, which is what WinAllLevels sets.
constexpr int kLastLevel = 11391;

/// The whole game, with a player who has won all levels but the last one, or all.
struct LeaguePlayer : SurePlayer {
  using Flags = decltype(LocalServices::Options::Flags);
  // Tests that reopen a folder pass level 0 and then read what the earlier game on that folder had
  // saved.
  explicit LeaguePlayer(int level = kLastLevel, Flags flags = {}, const std::filesystem::path& folder = {})
      : SurePlayer(folder, Options(level, std::move(flags))) {
    Screen.Resize({1280, 720});
    WaitForMap();
  }
  // Static, because it runs before the base class is built. emplace leaves a key that is already
  // there, so a test's own flags win: {"MastersLeaguePowerUps", false} stays false although the
  // loop would turn it on.
  static LocalServices::Options Options(int level, Flags flags) {
    for (auto* on : {"MasterLeagues", "MastersLeaguePowerUps", "LuckyWheelInMasterLeague"}) flags.emplace(on, true);
    for (auto* off : {"WinStreak", "Mpp"}) flags.emplace(off, false);
    return {.Level = level, .Flags = std::move(flags)};
  }

  /// If pictures are wanted: drawing takes longer than playing.
  void DrawPictures(const std::string& name) {
    if (PictureTest::WantedPictures()) WritePictures("league_" + name);
  }

  // Starts from the root controller on each call, and gives false when there is no root or no such
  // state, so it can be polled while screens change. A state that was found but isn't Running
  // doesn't count either. It is static so that a test with another kind of player can use it too.
  template <class TState>
  static bool IsIn() {
    auto root = RootController::Instance();
    auto state = root ? FindRunning<TState>(*root) : nullptr;
    return state && state->CurrentState() == ControllerState::Running;
  }
  /// The popup is shown, with nothing over it.
  bool Rests() const { return IsIn<MasterLeagueCoreOverlayState>(); }
  bool IsFetching() const {
    return Masters().State == MasterLeaguesDataState::Fetching || Monthly().State == MasterLeaguesDataState::Fetching;
  }
  // Waits for the popup and for the data of both leagues, since one of them may still be fetching
  // when the other is done. INFO adds the screen's name to a failure in this scope.
  void WaitForLeagues() {
    INFO("in ", NameOfScreen(*this));
    PlayUntil("the leagues", [this] { return Rests() && !IsFetching(); }, 60);
    Play(1);
  }
  // The popup can be back before the round is counted, so the number is polled after the leagues
  // have come to rest. A lost round leaves the number as it was.
  void WaitForRound(int round) {
    WaitForLeagues();
    PlayUntil("the services' count", [=, this] { return Masters().Round == round; });
  }
  // Asks the service anew each time, so a condition that polls Masters() or Monthly() sees the
  // present data and not what was there when the wait began.
  const MasterLeaguesData& Data(ContestTag league) const {
    return *Resolve<MasterLeaguesService>()->GetLeagueData(league);
  }
  const MasterLeaguesData& Masters() const { return Data(ContestTag::MastersLeague); }
  const MasterLeaguesData& Monthly() const { return Data(ContestTag::MonthlyLeague); }
  // The badge belongs to the map's scene, so the tap goes through the map's camera. This fits only
  // when the tap leads to the leagues: tests that expect a notice instead tap the badge
  // themselves.
  void OpenLeagues() {
    WaitForMap();
    PlayUntil("the badge", [this] { return Shows("MasterLeaguesBadge"); });
    TapAt(*Find("MasterLeaguesBadge"), "Cameras/Map");
    WaitForLeagues();
  }
  /// Skips the last level.
  void WinAllLevels() {
    SetProgressToLevel(Player(), Player(), MainMapLevelNumber(kLastLevel + 1), 3);
    auto payload = std::make_shared<RootMapStatePayload>(RootMapStatePayload::Entering(GoToMapFlowType::GoToMap));
    // The map on screen was built for the old progress, so the root map state is entered again.
    // This dereferences the running CoreMapState, so the player must be on the map.
    FindRunning<CoreMapState>(*RootController::Instance())
        ->DispatchEvent(
            ChangeStateEvent(StateMachineTools::Exit(Factory<RootMapState>(Runner->Game())).WithPayload(payload)));
    // Without this wait, a WaitForMap that follows could be content with the old map, which is
    // still there for a moment.
    PlayUntil("the map's end", [this] { return !IsOnMap(); });
  }
  // Looks only among the active parts below the leagues' screen, so a hidden tab's button of the
  // same name isn't touched. The leagues must be open.
  void TapPart(std::string_view name) {
    auto* part = FindActive(*Find("MasterLeagueState"), name);
    REQUIRE_MESSAGE(part, "There is no ", std::string(name));
    Touch(*part);
  }
  /// Uses the profile's tab.
  void ChangeName(const std::string& name, const std::function<void()>& answer = [] {}) {
    static constexpr auto kPopup = "MasterLeagueChangeNamePopup";
    TapPart("_changePlayerName");
    PlayUntil("the name", [this] { return Shows(kPopup); });
    Play(1);
    DrawPictures("name");
    Find(kPopup)->GetBelow<Engine::InputField>()->SetContent(name);
    Tap(std::string(kPopup) + "/Window/_okButton");
    // Runs between the OK and the popup's end, so a caller can deal with an alert that would
    // otherwise keep the popup open. By default it does nothing.
    answer();
    PlayUntil("the name's end", [this] { return !Shows(kPopup); });
  }
  void Leave() {
    TapPart("_okButton");
    WaitForMap();
  }
  void StartRound() {
    PlayUntil("the league", [this] { return FindActive(*Find("MasterLeagueState"), "_playButton"); });
    TapPart("_playButton");
    // The condition also acts: if a level popup with a usable play button turns up, it is clicked,
    // and polling goes on until the round is ready. With the power-ups off no such popup comes,
    // and the same loop just waits.
    PlayUntil("the round", [this] {
      if (auto* play = Find("_playBtn"); play && play->Get<Engine::Button>()->CanBeUsed()) {
        Play(1);
        DrawPictures("level_start");
        Engine::Click(*play);
      }
      return IsReady();
    });
    Play(0.5);
  }
  void WinRound() {
    StartRound();
    FinishRound();
  }
  // Sets the playfield's own flags instead of playing the cards, so the round must have been
  // started. It ends with the press on "Next"; the way back to the leagues is left to the caller,
  // who usually calls WaitForRound.
  void FinishRound() {
    World().isPlayfieldCleared(true);
    World().isRequestFinish(true);
    PlayUntil("the win's window", [this] { return FindButton("Next"); });
    Play(2);
    DrawPictures("won");
    Press("Next");
  }
  /// Reports stars that other rounds would have brought.
  void ReportStars(int stars) {
    // The event goes straight to the stream, with no round played, so the league's round count and
    // the wheel aren't what this is for. Flush sends it before the play that gives the count time
    // to arrive.
    Resolve<IGameEventStream>()->SendAuthorized(
        Resolve<CommonEventFactory>()->Create("masters_league_won").With("stars", stars));
    Resolve<IGameEventStream>()->Flush();
    Play(2);
  }
  // A reference to the live record: tests also write through it, for instance to put the wheel one
  // step before its end.
  IUnmappedPlayerDataPart& Record() const { return *Resolve<IRepository<IUnmappedPlayerDataPart>>()->Get(); }
  int Wheel() const { return Ensure(Record().MasterLeagueLuckyWheelInfo).Progress; }

  /// Finds the button by the label that is seen: a wheel's button has several.
  void TouchButton(std::string_view label) {
    // Filled by the condition below and used after the wait. A button matches only if it is
    // active, its visible text equals the whole label, and it can be used, so one that is still
    // fading in or locked is polled again.
    Engine::Button* button = nullptr;
    PlayUntil(std::string(label).c_str(), [&] {
      for (auto* candidate : Screen.Scene.Root().AllBelow<Engine::Button>(Engine::Search::ActiveOnly)) {
        auto* text = candidate->Owner().GetBelow<Engine::Text>(Engine::Search::ActiveOnly);
        if (text && text->Get() == label && candidate->CanBeUsed()) {
          button = candidate;
          return true;
        }
      }
      return false;
    });
    Play(0.7);
    Touch(button->Owner());
  }
  /// Touches the middle one of three whenever it can be, until the popup has gone.
  void PickPrizes() {
    // Does nothing before the popup opens and after it has closed, nor while the list holds any
    // other number of prizes than three.
    auto touchMiddle = [this] {
      auto* popup = Find("MasterLeagueRewardsPopup");
      if (!popup) return;
      auto& prizes = popup->Get<MasterLeagueRewardPopupView>()->RewardsList();
      auto* button = prizes.size() == 3 ? prizes[1]->Owner().GetBelow<Engine::Button>() : nullptr;
      if (button && button->CanBeUsed()) Touch(button->Owner());
    };
    // Touching is part of the polled condition, so several picks in a row need no count: each poll
    // tries the middle prize and then asks whether the leagues are at rest again.
    auto rests = [&] {
      touchMiddle();
      return Rests();
    };
    PlayUntil("the leagues", rests, 90);
  }
  void CollectSafe() {
    // Searched again for the touch after the pause, rather than keeping what the first wait found.
    auto find = [this] { return FindActive(Screen.Scene.Root(), "MonthlyLeagueRewardsPopup"); };
    PlayUntil("the safe's credits", find);
    Play(4);
    DrawPictures("credits");
    Touch(*FindActive(*find(), "_collectButton"));
    WaitForLeagues();
  }
};

/// What the player is paid while it lives.
struct Payments {
  // Amounts of one kind are added up, so a prize paid twice shows as double its amount.
  // Transactions that aren't a RewardWithAmount are left out. The handler holds this object's
  // address, so it must stay where it was built.
  explicit Payments(const GameTest& game)
      : _heard(game.Resolve<IFinanceProcessor>()->TransactionProcessed.Subscribe([this](const ITransaction& reward) {
          if (auto* paid = dynamic_cast<const RewardWithAmount*>(&reward)) Paid[paid->Kind] += paid->Amount;
        })) {}
  std::map<RewardSkuId, std::int64_t> Paid;

 private:
  // Declared after Paid on purpose: members are built in order and destroyed in reverse, so the
  // map exists whenever the handler can run.
  Subscription _heard;
};

}  // namespace

// Two games share one folder. The first stands in its own block, so it has ended before the second
// opens the same saved state, and the prizes are then collected by the second.
TEST_CASE("the last level leads to the leagues: rounds, a wheel, and both prizes are paid once") {
  TestFolder folder;
  {
    LeaguePlayer game(kLastLevel, {}, folder.Path);
    CHECK(!game.Resolve<MasterLeaguesService>()->IsPlayerAtBadge());
    // Here the last level is really played, as the way from its win to the badge is what is being
    // tested; other tests jump over it with WinAllLevels.
    game.WaitForLevel();
    game.Win();
    game.Press("Next");
    game.Press("OK");  // the last field is complete
    game.WaitForMap();
    game.Play(4);
    game.DrawPictures("map");
    CHECK(game.Resolve<MasterLeaguesService>()->IsPinOnMastersLeagueBadge());

    game.OpenLeagues();
    game.DrawPictures("masters");
    CHECK(game.Masters().IsActive());
    CHECK(game.Monthly().IsActive());
    CHECK(game.Masters().Competitors.SelfCompetitor());
    game.TapPart("_monthlyLeagueTab");
    game.Play(1);
    game.DrawPictures("monthly");
    game.TapPart("_profileTab");
    game.Play(1);
    game.DrawPictures("profile");
    game.ChangeName("Rosa");
    CHECK(game.Reads("Rosa"));
    // Pushed only after the first change of name, which therefore gets its answer, while the
    // second one runs into the notice.
    game.Services.Faults.push_back(
        {.Path = "user-profile-service", .Is = LocalServices::Fault::Kind::Delay, .Delay = 400'000});
    game.ChangeName("Ida", [&] {  // the server doesn't answer
      game.PlayUntil("the notice", [&] { return game.Shows("Alert"); }, 7);
      game.Tap("Alert/Window/Buttons/OK");
    });
    game.TapPart("_mastersLeagueTab");

    game.WinRound();
    game.WaitForRound(1);
    CHECK(game.Wheel() == 1);
    game.Play(2);
    CHECK(game.Reads("1/25"));
    CHECK(game.Masters().Competitors.SelfCompetitor()->Score > 0);

    game.StartRound();
    // Drawing without playing a card loses the round. Both the round count and the wheel must then
    // stay at 1.
    game.PlayLevel(LevelPlayer::Way::OnlyDraw);
    game.Play(5);
    game.DrawPictures("lost");
    game.Press("OK");
    game.WaitForRound(1);
    CHECK(game.Wheel() == 1);

    // One short of full, so that a single win brings the spin. After it the progress is back at 0,
    // which is checked below.
    Ensure(game.Record().MasterLeagueLuckyWheelInfo).Progress = MaxMasterLeagueWheelProgress - 1;
    game.WinRound();
    game.TouchButton("Spin");
    game.TouchButton("Collect");
    game.WaitForRound(2);
    CHECK(game.Wheel() == 0);
    // So many stars lift the player to a place with prizes to pick; the second test, with one won
    // round, ends without any.
    game.ReportStars(1'000'000);
    game.Leave();
    // Enough to end the masters' run but not the monthly one. The 23 skipped later make 30 in all,
    // and by then the monthly run is over too.
    game.Services.Skip(7);
  }

  LeaguePlayer game(0, {}, folder.Path);  // a prize waits while the game is closed
  game.PlayUntil("the prize", [&] { return game.Masters().ContainsReward(); });
  game.DrawPictures("map_prize");
  game.OpenLeagues();
  game.DrawPictures("masters_prize");
  {
    Payments payments(game);
    // A copy, because the league's data moves on to the next run once the prizes are collected,
    // and the amounts are compared after that.
    auto prizes = game.Masters().Bonus->Rewards;
    CHECK(prizes.size() == 4);
    game.TapPart("_collectButton");
    game.Play(3);
    game.DrawPictures("pick");
    game.PickPrizes();
    // Equal sizes mean that no other kind was paid; the loop then checks each amount, which would
    // be doubled if a prize were paid twice.
    CHECK(payments.Paid.size() == prizes.size());
    for (auto& [kind, prize] : prizes) CHECK(payments.Paid[ToRewardSkuId(kind)] == prize.WinRewardAmount);
    game.PlayUntil("the next run", [&] { return game.Masters().IsActive(); });
    CHECK(game.Masters().Round == 0);
  }

  game.Services.Skip(23);
  game.TapPart("_monthlyLeagueTab");
  game.PlayUntil("the safe", [&] { return game.Monthly().ContainsReward(); });
  game.Play(1);
  game.DrawPictures("monthly_prize");
  // The old run is over but not yet collected, so these stars belong to the next one: its score
  // must be 30 at the end of this test.
  game.ReportStars(30);  // won before the prize is collected
  Payments payments(game);
  auto won = game.Monthly().Bonus->GetRewardBySku(SkuId::Credits).WinRewardAmount;
  CHECK(won > 0);
  game.TapPart("_collectButton");
  game.CollectSafe();
  // Compares the whole map, so a second payment or one of another kind fails as well.
  CHECK(payments.Paid == std::map<RewardSkuId, std::int64_t>{{RewardSkuId::Credits, won}});
  game.PlayUntil("the next run", [&] { return game.Monthly().IsActive(); });
  CHECK(game.Monthly().Competitors.SelfCompetitor()->Score == 30);
}

TEST_CASE("lower places are paid on the spot, and without a prize the next run begins at once") {
  LeaguePlayer game(kLastLevel, {{"MastersLeaguePowerUps", false}});
  game.WinAllLevels();
  game.OpenLeagues();
  game.Play(1);
  game.DrawPictures("level_cost");
  CHECK(game.Shows("_playButtonLevelCostView"));
  game.WinRound();  // without the level's popup
  game.WaitForLeagues();
  // The run ends while the game can't reach the server, and the result must still come after the
  // connection is back.
  game.Services.IsReachable = false;  // as the round ends
  game.Services.Skip(7);
  game.Play(20);
  game.Services.IsReachable = true;
  // IsReward tells that the run has a result, ContainsReward that there is something to collect.
  // Here the first is true and the second isn't, and the play button leads on to the next run.
  game.PlayUntil("the result", [&] { return game.Masters().IsReward(); }, 90);
  game.Play(1);
  game.DrawPictures("no_prize");
  CHECK(!game.Masters().ContainsReward());
  game.TapPart("_playButton");
  game.PlayUntil("the next run", [&] { return game.Masters().IsActive(); });
  CHECK(game.Masters().Round == 0);
  CHECK(game.Record().LeagueHistory.size() == 1);

  game.TapPart("_monthlyLeagueTab");
  auto leagues = game.Services.Inside().Content("contests").at("contests");
  // Takes the best score from the backend's own content, so the stars follow if that number
  // changes: a best score of 901 would give 450.
  game.ReportStars(leagues.at("Monthly").at("bestScore").get<int>() / 2);  // in the middle of those with a prize
  game.Services.Skip(23);
  game.PlayUntil("the prize", [&] { return game.Monthly().ContainsReward(); });
  CHECK(game.Monthly().IsRankLowerThanRequiredForReward());
  game.Play(1);
  game.DrawPictures("coins");
  Payments payments(game);
  auto won = game.Monthly().Bonus->GetRewardBySku(SkuId::Credits).WinRewardAmount;
  game.TapPart("_collectButton");
  // A second touch, if the button is still there, must not pay again; the comparison of payments
  // below would show it.
  if (auto* button = game.Find("MasterLeagueState/_collectButton")) game.Touch(*button);
  game.PlayUntil("the next run", [&] { return game.Monthly().IsActive(); });
  CHECK(payments.Paid == std::map<RewardSkuId, std::int64_t>{{RewardSkuId::Credits, won}});
  game.Play(2);
  game.PressBack();
  game.WaitForMap();
}

TEST_CASE("the badge says what it waits for, and the leagues what went wrong") {
  LeaguePlayer game;
  // Not OpenLeagues, which would wait for leagues that don't open before the last level is won.
  game.PlayUntil("the badge", [&] { return game.Shows("MasterLeaguesBadge"); });
  game.TapAt(*game.Find("MasterLeaguesBadge"), "Cameras/Map");
  game.PlayUntil("the information", [&] { return game.Reads("Win every level on the map"); });
  game.Press("OK");
  game.WaitForMap();

  // Set before the levels are won, so that the first opening of the leagues already fails. It
  // holds until the faults are cleared.
  game.Services.Faults.push_back(
      {"contests-api/public/v2", LocalServices::Fault::Kind::Answer, LocalServices::Fault::kAlways});
  game.WinAllLevels();
  // Optional, so that the capture can end and start again within one game. It covers only the
  // stretches where errors are expected, and is reset before the leagues have to work again.
  std::optional<LogCapture> log(std::in_place);
  game.OpenLeagues();
  game.PlayUntil("the error", [&] { return game.Masters().Error == MasterLeaguesErrorType::ReopenPopupError; }, 90);
  game.Play(1);
  game.DrawPictures("error");
  CHECK(game.FindActive(*game.Find("MasterLeagueState"), "_errorText"));
  CHECK(!log->Lines(LogLevel::Error).empty());
  log.reset();
  game.Services.Faults.clear();
  // The error asks for the popup to be opened again, so recovery is tested by leaving and coming
  // back, not by waiting.
  game.Leave();
  game.OpenLeagues();
  game.PlayUntil("the league", [&] { return game.Masters().IsActive(); });
  game.Leave();

  game.Services.IsReachable = false;
  log.emplace();
  // Gives the game time to notice that the server is gone before the badge is tapped.
  game.Play(12);
  log.reset();
  game.TapAt(*game.Find("MasterLeaguesBadge"), "Cameras/Map");
  game.PlayUntil("the alert", [&] { return game.Shows("Alert"); });
  game.Tap("Alert/Window/Buttons/OK");
  game.Play(1);
  CHECK(game.IsOnMap());
}

TEST_CASE("a lesson shows the badge once") {
  LeaguePlayer game;
  game.Resolve<Tutorial::MapLessonsSwitch>()->IsOn = true;
  auto isShown = [&] {
    return game.Resolve<IRepository<ITutorialDataPart>>()->Get()->TutorialMastersLeagueFirstIntroShown;
  };
  game.WinAllLevels();
  game.PlayUntil("the lesson", [&] { return game.Reads("The Masters League is"); });
  game.Play(1);
  game.DrawPictures("lesson");
  // The flag must not be set while the lesson is still on the screen, only once it has been
  // answered.
  CHECK(!isShown());
  AnswerPrompt(game);
  game.WaitForMap();
  CHECK(isShown());
  game.OpenLeagues();
  game.Leave();
  game.Play(3);
  CHECK(!game.Reads("The Masters League is"));

  Factory<PlayerMarkerAndLevelProposalState> proposal(game.Runner->Game());  // there is no next level to propose
  // Enters the proposal directly. The map has to go and come back by itself, where a wait for a
  // level to propose would never end.
  FindRunning<CoreMapState>(*RootController::Instance())
      ->DispatchEvent(ChangeStateEvent(StateMachineTools::GoTo(proposal).WithoutPayload()));
  game.PlayUntil("the marker's jump", [&] { return !game.IsOnMap(); });
  game.WaitForMap();
}

TEST_CASE("who has won all levels is led from the story to a level chosen on the map, or else back to the map") {
  LeaguePlayer game(kLastLevel, {{"FarmerPass", true}, {"Narrative", true}});
  game.WinAllLevels();
  // Used twice with the same steps; only the player's LevelIndex differs. Past the last level the
  // story leads back to the map, and with a level of the map set it leads to that level's popup.
  auto playFromStory = [&] {
    game.WaitForMap();
    game.PlayUntil("the story's badge", [&] { return game.Shows("NarrativeLobbyBadge"); });
    game.Play(1);
    game.Touch(*game.Find("NarrativeLobbyBadge"));
    game.PlayUntil("the story", [&] { return game.Shows("_letsGoButton"); });
    game.Play(3);
    game.Touch(*game.Find("_letsGoButton"));
  };
  playFromStory();
  game.WaitForMap();
  CHECK(!game.Shows("NarrativePopup"));

  game.Record().LevelIndex = GetCropLevelIndex(MainMapLevelNumber(kLastLevel));
  playFromStory();
  game.PlayUntil("the level's popup", [&] { return game.Shows("LevelProposalStructureView"); });
}

TEST_CASE("a round that is too dear leads to the shop and back, and the farmer pass counts it") {
  LeaguePlayer game(kLastLevel, {{"FarmerPass", true}, {"MastersLeaguePowerUps", false}});
  game.WinAllLevels();
  game.OpenLeagues();
  // Keeps the old credits and leaves 5, too few for a round. They are given back below, since the
  // round that is won later has to be paid for.
  auto credits = std::exchange(game.Player().Credits, 5);
  game.TapPart("_playButton");
  game.PlayUntil("the shop", [&] { return game.Shows("StorePopup"); });
  game.Play(2.5);
  game.DrawPictures("shop");
  game.Touch(*game.Find("StorePopup")->FindBelow("_closeButton"));
  game.WaitForLeagues();
  game.Player().Credits = credits;
  game.Touch(*game.Find("MissionsBadge"));
  game.PlayUntil("the missions", [&] { return game.Shows("MissionsPopup"); });
  game.Play(3);
  game.DrawPictures("missions_popup");
  game.Touch(*game.Find("MissionsPopup")->FindBelow("_closeButton"));
  game.WaitForLeagues();
  Ensure(game.Record().MasterLeagueLuckyWheelInfo).Progress = MaxMasterLeagueWheelProgress - 1;
  auto& row = game.Resolve<IRepository<MissionsData>>()->Get()->RegularGroupData0->RegularMissionsRow;
  // Leaves only the missions for levels won on the first try active, so that one is sure to be
  // running when the round is won.
  for (auto& mission : row) mission->Active = mission->MissionType == MissionType::LevelsOnFirstTry;
  // One star for the iterator, one for the pointer it yields. The reference is to the mission
  // itself, so its progress can be read after the round. The row must hold a mission of that type.
  auto& firstTry = **std::ranges::find(row, true, [](auto& mission) { return mission->Active; });
  game.WinRound();
  CHECK(firstTry.Progress == 1);
  game.Play(3);
  game.DrawPictures("missions");
  game.TouchButton("Spin");
  game.TouchButton("Collect");
  game.WaitForRound(1);
  CHECK(game.Wheel() == 0);
}

TEST_CASE("a round whose level isn't on the device is played on the first or the last map") {
  // Claims that every map's configuration still has to be loaded and all else is there, and never
  // loads anything. So no level of a map that isn't on the device can be chosen.
  struct MissingMaps : Object, IShadowPreloadAssetsController {
    bool IsPreloadInProcess(const std::string&) const override { return false; }
    Task<> WaitForPreloadComplete(std::string) override { return {}; }
    Ref<DownloadReporter> GetCurrentProgressStatus(const std::string&) const override { return nullptr; }
    Task<bool> NeedToPreloadAsset(std::string key, CancellationToken) override {
      co_return key.starts_with("MapConfig_");
    }
    Task<> PreloadAsset(std::string, CancellationToken) override { return {}; }
  };
  LeaguePlayer game(kLastLevel, {{"MastersLeaguePowerUps", false}});
  game.WinAllLevels();
  auto& container = *game.Runner->Game();
  // The old binding goes first, and both steps come before the leagues open, so that the choice of
  // a level meets the replacement.
  container.Unbind<IShadowPreloadAssetsController>();
  container.Bind<IShadowPreloadAssetsController>(std::make_shared<MissingMaps>());
  game.OpenLeagues();
  for (int round = 1; round <= 2; ++round) {
    std::string selected;
    {
      // Lives only while the round starts, so a line from the round before can't be taken for this
      // one. If several lines fit, the last counts.
      LogCapture log;
      game.StartRound();
      for (auto& line : log.Lines()) {
        if (line.contains("Master league level") && line.contains("Selected ")) selected = line;
      }
    }
    REQUIRE(!selected.empty());
    // "Selected " has 9 characters, so the text after it starts with the number, and stoi stops at
    // the first character that isn't a digit: "Selected 120 x" gives 120.
    int map = GetMapIndex(MainMapLevelNumber(std::stoi(selected.substr(selected.find("Selected ") + 9))));
    CHECK_MESSAGE((map == 0 || map == int(kLastMapIndex)), selected);
    game.FinishRound();
    game.WaitForRound(round);
  }
}

TEST_CASE("with every event on, who wins the last level comes to the leagues, plays rounds, and comes back") {
  Diary diary;
  Newcomer game(diary, {}, {.Level = kLastLevel});
  game.Resolve<Tutorial::MapLessonsSwitch>()->IsOn = false;  // all of them would come at once
  Ensure(game.Player().TutorialFlags->DecoCollection).DecoStoreLobbyBadgeComplete = true;
  // Adds the purchase to each poll of GoOnUntil, and then asks the caller's condition. Every wait
  // in this test goes through it, as that lesson could come at any of them.
  auto goOnUntil = [&](auto condition) {
    game.GoOnUntil([&] {
      // A lesson wants a decoration to be bought, which a newcomer never does.
      auto* decoration = game.Find("DecoStoreConfirmationPopup");
      auto* buy = decoration ? game.FindActive(*decoration, "_buyButton") : nullptr;
      if (buy && buy->Get<Engine::Button>()->CanBeUsed()) game.Touch(*buy);
      return condition();
    });
  };
  auto winRound = [&] {
    goOnUntil([&] { return game.IsPlaying(); });
    game.World().isPlayfieldCleared(true);
    game.World().isRequestFinish(true);
  };
  auto rests = [] { return LeaguePlayer::IsIn<MasterLeagueCoreOverlayState>(); };
  // This first win is the last level itself, not a league's round.
  winRound();
  // With all events on, other popups may come between the map and the leagues, so the badge is
  // tapped again whenever the map is free, at most 20 times.
  for (int tries = 0; !rests(); ++tries) {
    REQUIRE(tries < 20);
    goOnUntil([&] { return game.IsOnMap() && !IsPrompting(game); });
    if (auto* badge = game.Find("MasterLeaguesBadge")) game.TapAt(*badge, "Cameras/Map");
    game.Play(5);
  }
  auto leagues = game.Resolve<MasterLeaguesService>();
  auto count = [&](const char* event) { return game.Services.Noted().EventsOf(event).size(); };
  // Counted after the last level's win, which may have sent such events itself, so that only the
  // two league rounds make the difference: exactly 2 more for the ribbons.
  auto tournamentLevels = count("tournament_level_end"), ribbons = count("deco_currency_update");
  for (int won = 1; won <= 2; ++won) {
    winRound();
    goOnUntil([&] { return leagues->GetLeagueData(ContestTag::MastersLeague)->Round == won; });
  }
  // Behind the last level there are no others for the tournament and the deco store.
  CHECK(count("tournament_level_end") > tournamentLevels);
  CHECK(count("deco_currency_update") == ribbons + 2);
  goOnUntil(rests);
  game.PressBack();
  goOnUntil([&] { return game.IsOnMap(); });
}

TEST_CASE("a won round counts, for the wheel too, when the game ends before the leagues are back") {
  TestFolder folder;
  {
    LeaguePlayer game(kLastLevel, {}, folder.Path);
    game.WinAllLevels();
    game.OpenLeagues();
    game.StartRound();
    game.World().isPlayfieldCleared(true);
    game.World().isRequestFinish(true);
    // Long enough for the win to be saved, but "Next" is never pressed, and the block's end closes
    // the game.
    game.Play(0.5);
  }
  LeaguePlayer game(0, {}, folder.Path);
  // Read from the saved record and not from the service, so the check doesn't depend on an answer
  // from the server.
  CHECK(GetLeagueRound(game.Record()) == 1);
  CHECK(game.Wheel() == 1);
}

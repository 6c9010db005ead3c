// Seconds: 160
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "events/narrative/NarrativeMissionsButton.h"
#include "events/narrative/NarrativeMissionsLink.h"
#include "events/narrative/popup/NarrativeRootStateImplementation.h"
#include "events/pass/api/IMissions.h"
#include "tests/Goods.h"

// The story puzzle in the whole game.

using namespace Features::Narrative;

namespace {

// A level player with the pass and the story switched on, and the steps that the tests below
// share. Given a folder, it goes on with what an earlier game left there, so that game has to be
// destroyed first.
struct StoryPlayer : LevelPlayer {
  explicit StoryPlayer(const std::filesystem::path& folder = {}, std::set<std::string> faults = {})
      : LevelPlayer(folder, Options(std::move(faults))) {}
  // Static, because the constructor calls it for the argument of the base, before this object
  // exists.
  static LocalServices::Options Options(std::set<std::string> faults) {
    LocalServices::Options options{.Level = 27, .Flags = {{"FarmerPass", true}, {"Narrative", true}}};
    options.Faults = std::move(faults);
    return options;
  }

  NarrativeData& Record() const { return *Player().NarrativeData; }
  // Null when no active node has the name. TextOf and CountShown use the result at once, so they
  // need their node on the screen.
  Engine::Node* Shown(std::string_view name) const { return FindActive(Screen.Scene.Root(), name); }
  std::string TextOf(std::string_view name) const { return Shown(name)->Get<Engine::Text>()->Get(); }
  template <class T>
  static bool IsIn() {
    // A state can be found before it runs, so finding it isn't enough: it also has to have reached
    // Running.
    auto state = FindRunning<T>(*RootController::Instance());
    return state && state->CurrentState() == ControllerState::Running;
  }
  int CountShown(std::string_view name) const {
    // Only active images below the popup count, compared by the names of their nodes. The popup
    // has to be open.
    auto nodes = Shown("NarrativePopup")->AllBelow<Engine::Image>(Engine::Search::ActiveOnly);
    return int(std::ranges::count(nodes, name, [](auto* image) { return image->Owner().Name(); }));
  }

  /// With a finger, so that whatever lies above the node gets the touch.
  void Touch(std::string_view name) {
    auto* node = Shown(name);
    REQUIRE_MESSAGE(node, "There is no ", std::string(name));
    Input.Tap(PixelOf(*node, node->Bounds().Center()));
    // Lets the game handle the tap before the test looks for the next node.
    Play(0.1);
  }
  void WaitForBadge() {
    // The map can be there well before the badge, which waits for the story's picture, so each has
    // its own wait.
    WaitForMap();
    PlayUntil("the badge", [this] { return Shown("NarrativeLobbyBadge"); });
    Play(0.6);
  }
  void WaitForButtons() {
    // This state follows both the opening and the taking of rewards, so waiting for it also tells
    // that the pieces are placed and paid.
    PlayUntil("the story's buttons", IsIn<NarrativeCoreState>);
    Play(0.3);
  }
  void WaitForRewards() {
    PlayUntil("the rewards", [this] { return Shown("_takeRewardButton"); });
    Play(0.7);
  }
  void Close() {
    Touch("_closeButton");
    WaitForMap();
  }
  /// Waits until a lesson lets one area be tapped, and taps it twice.
  void FollowLesson(const std::string& picture) {
    using Common::Tutorial::TutorialCloneButtonView;
    PlayUntil(picture.c_str(), [this] { return ShownByLesson<TutorialCloneButtonView>(*this); });
    // The lesson has to outlast the back key and the six seconds after it, as its view is looked
    // up again below.
    Input.KeyDown(Engine::Key::Back);
    Play(6);
    Screen.Write(picture);
    // The place is read before the first tap, which may take the view away. The second tap then
    // hits the same spot, whatever lies there by now.
    Engine::vec2 target = ShownByLesson<TutorialCloneButtonView>(*this)->Owner().WorldPosition();
    for (int taps = 0; taps < 2; ++taps) {
      Input.Tap(target);
      Play(0.05);
    }
    Play(0.5);
  }
  /// Leaves a lesson's explanation alone until it goes on by itself.
  void ReadLesson(const std::string& picture) {
    PlayUntil(picture.c_str(), [this] { return Shown("TutorialScreenButton"); });
    Play(2);
    Screen.Write(picture);
    // Nothing is tapped here, so the button has to vanish by itself within the limit of 11.
    PlayUntil("the explanation's end", [this] { return !Shown("TutorialScreenButton"); }, 11);
  }
  void WaitForMissions() {
    PlayUntil("the missions", IsIn<Features::Missions::MissionsPopupListState>);
    Play(0.5);
  }
  /// Pays pieces as a claimed mission does.
  void Earn(int pieces, const std::string& mission) {
    RewardList rewards{std::make_shared<RewardWithAmount>(RewardSkuId::NarrativeEnergy, pieces)};
    // First the wallet gets the pieces, then the story hears which mission they came from. That
    // name comes back in Placings. The save is requested last, so that it covers both, and a later
    // game in the same folder can find them.
    Resolve<IFinanceProcessor>()->Process(rewards[0], SkuChangeSource::MissionCompleted);
    Resolve<INarrativeForMissions>()->RequestNarrativeEnergyCollectedEvent(rewards, mission, "bonus");
    Resolve<IRequestSaveNotifier>()->RequestSave();
    Play(1);
  }
  /// The bonuses and placed pieces that the services have heard of: "bonus 1", "mission 1".
  std::vector<std::string> Placings() {
    // Events may still wait in the stream, so they are flushed and given a second to arrive.
    Resolve<IAnalyticsStream>()->Flush();
    Play(1);
    std::vector<std::string> lines;
    for (auto& event : Services.Noted().Events) {
      auto fields = ParseJson<OrderedMap<std::string, JsonText>>(event.Json);
      // Events without this field aren't about placing and are left out. One with the mission "a"
      // and the progress 0 becomes "a 0"; one without a mission becomes "bonus" and its number.
      // The list isn't emptied, so a later call returns the earlier lines again.
      auto* passed = fields.Find("milestone_current_progress");
      auto* mission = fields.Find("mission_3_event_uid");
      if (passed) lines.push_back((mission ? ParseJson<std::string>(mission->Text) : "bonus") + " " + passed->Text);
    }
    return lines;
  }
  /// What the services have heard of the puzzle's screens and buttons.
  std::vector<std::string> Impressions() {
    Resolve<IAnalyticsStream>()->Flush();
    Play(1);
    std::vector<std::string> names;
    for (auto& event : Services.Noted().Events) {
      auto fields = ParseJson<OrderedMap<std::string, JsonText>>(event.Json);
      auto* name = fields.Find("impression_name");
      // Other features report impressions too, so the text of the event also has to name the
      // puzzle.
      if (name && event.Json.contains("narrative_puzzle")) names.push_back(ParseJson<std::string>(name->Text));
    }
    return names;
  }
};

/// Leaves a player who knows the farmer pass, and whose story has begun.
void LetStoryBegin(const std::filesystem::path& folder, int pieces) {
  StoryPlayer game(folder);
  game.WaitForBadge();
  // The flag is set before Earn, whose request to save comes after it. With 0 pieces Earn still
  // asks for that save.
  Update(*game.Resolve<IRepository<PlayerData>>(),
         [](auto& player) { player.TutorialFlags->TutorialFarmerPassPopupShown = true; });
  game.Earn(pieces, "early");
}

/// Leaves a player whose story has ended with pieces still waiting. Returns the wallet.
Goods LetStoryEndWithPieces(const std::filesystem::path& folder, int pieces) {
  StoryPlayer game(folder);
  game.WaitForBadge();
  game.Earn(pieces, "late");
  game.Services.Skip(7.5);
  // A single frame, because a story that ends on the map soon opens by itself, and its pieces
  // shall still wait when this game closes.
  game.Play(1 / 60.);
  return Goods::Of(game);
}

/// What the first milestones on the way pay.
Goods PrizesUntil(GameTest& game, int milestones) {
  Goods prizes;
  // Milestones count from 0 in the settings: for 2, the rewards of /milestones/0 and /milestones/1
  // are added. The final rewards lie elsewhere and aren't included.
  for (int i = 0; i < milestones; ++i)
    prizes = prizes + Goods::In(game, "narrative", "/milestones/" + std::to_string(i) + "/rewards");
  return prizes;
}

}  // namespace

TEST_CASE("a story is put together from its first piece to its last, and the next one follows") {
  StoryPlayer game;
  game.WaitForBadge();
  game.Touch("NarrativeLobbyBadge");
  game.WaitForButtons();
  CHECK(game.TextOf("_titleText") == "The Lantern Picnic");
  CHECK(game.TextOf("_counterText") == "0/12");
  CHECK(game.CountShown("_lockedDynamicImage") == 1);
  game.Touch("_infoButton");
  game.Play(1);
  game.WritePictures("story_info");
  game.Tap("NarrativeInfoPopup/Stage/Window/_closeButton");
  game.WaitForButtons();
  game.Close();

  // The first milestone comes with the third piece and the second with the fifth. Two pieces
  // therefore reach none, and the popup goes straight to its buttons.
  game.Earn(2, "a");
  CHECK(game.TextOf("_bellText") == "2");
  game.WritePictures("story_badge");
  game.Touch("NarrativeLobbyBadge");
  game.WaitForButtons();
  CHECK(game.TextOf("_counterText") == "2/12");
  // Opening the popup raises EnergyViewed to the balance. The bell stands for the difference, so
  // it is gone after closing.
  CHECK(game.Record().EnergyViewed == 2);
  game.Close();
  CHECK(!game.Shown("_bellRoot"));

  // Taken before any milestone is paid, so that the later checks can count all prizes from here.
  auto wallet = Goods::Of(game);
  game.Earn(2, "b");
  game.Earn(2, "c");
  game.Touch("NarrativeLobbyBadge");
  game.WaitForRewards();
  game.WritePictures("story_rewards");
  CHECK(game.TextOf("_storyText").starts_with("Mouse thought"));
  CHECK(game.Placings().size() == 2);  // nothing is reported before it is paid
  // The second tap comes 0.1 seconds after the first and must not pay the prizes again, which the
  // wallet shows below.
  game.Touch("_takeRewardButton");
  game.Touch("_takeRewardButton");
  game.WaitForButtons();
  CHECK(Goods::Of(game) == wallet + PrizesUntil(game, 2));
  // The number is that of the milestones reached, with the piece itself counted. The third piece
  // is the first of "b": it reaches milestone 1, so "bonus 1" comes just before "b 1". In the same
  // way the fifth piece brings "bonus 2" and then "c 2".
  CHECK(game.Placings() == std::vector<std::string>{"a 0", "a 0", "bonus 1", "b 1", "b 1", "bonus 2", "c 2", "c 2"});
  // One revealed part for each of the six pieces. Two milestones are paid, which leaves two icons
  // besides the final one.
  CHECK(game.CountShown("_revealedDynamicImage") == 6);
  CHECK(game.CountShown("_lockedDynamicImage") == 1);
  CHECK(game.CountShown("NarrativeMilestoneIcon") == 2);

  game.Touch("_finalMilestoneIcon");
  game.Play(1);
  REQUIRE(game.Shown("NarrativeTooltip"));
  game.WritePictures("story");
  game.Touch("_closeButton");  // only closes the tooltip
  game.Play(0.5);
  CHECK(!game.Shown("NarrativeTooltip"));
  game.Touch("NarrativeMilestoneIcon");
  game.Play(1);
  CHECK(game.Shown("NarrativeTooltipBoosterReward"));
  // Nothing is touched meanwhile: this tooltip goes away with time.
  game.Play(3);
  CHECK(!game.Shown("NarrativeTooltip"));
  game.Close();

  game.Earn(20, "d");
  // Six pieces and 20 more would be 26, but the balance stops at the 12 that the picture needs.
  CHECK(game.Record().EnergyBalance == 12);
  game.Touch("NarrativeLobbyBadge");
  game.WaitForRewards();
  game.WritePictures("story_last_rewards");
  game.Touch("_takeRewardButton");
  game.WaitForButtons();
  CHECK(Goods::Of(game) == wallet + PrizesUntil(game, 4) + Goods::In(game, "narrative", "/finalRewards"));
  CHECK((game.Shown("_completedRibbon") && game.Shown("_finalBackground")));
  game.Play(1.5);
  game.WritePictures("story_done");
  game.Close();

  game.Resolve<NarrativeEventDataProvider>()->RequestUpdate();
  game.Play(3);
  // The skip is in days, and seven of them bring this story to its end. The record then belongs to
  // the next one.
  game.Services.Skip(7);
  game.PlayUntil("the next story", [&] { return game.Record().EventId == "story_2"; });
  game.WaitForBadge();
  game.Earn(1, "e");
  game.Touch("NarrativeLobbyBadge");
  game.WaitForButtons();
  CHECK(game.TextOf("_titleText") == "The Runaway Pumpkin");
  // The new story counts from zero: nothing of the former 12 pieces, or of the surplus, is carried
  // over.
  CHECK(game.TextOf("_counterText") == "1/12");
  game.WritePictures("story_next");
  game.Touch("_letsGoButton");
  game.PlayUntil("the level's popup", [&] { return game.Shown("_playBtn") && !game.Shown("NarrativePopup"); });
}

TEST_CASE("a piece that comes while others are placed keeps its milestone for the next opening") {
  StoryPlayer game;
  game.WaitForBadge();
  auto wallet = Goods::Of(game);
  // Four pieces pass only the first milestone, at the third piece. The one that comes while its
  // rewards are shown is the fifth, which reaches the second.
  game.Earn(4, "a");
  game.Touch("NarrativeLobbyBadge");
  game.WaitForRewards();
  game.Earn(1, "b");
  game.Touch("_takeRewardButton");
  game.WaitForButtons();
  game.Close();
  // The late piece has neither been placed nor paid yet, and the bell has to say so, or the player
  // wouldn't know to open the popup again.
  CHECK(Goods::Of(game) == wallet + PrizesUntil(game, 1));
  REQUIRE(game.Shown("_bellRoot"));

  game.Touch("NarrativeLobbyBadge");
  game.WaitForRewards();
  game.Touch("_takeRewardButton");
  game.WaitForButtons();
  CHECK(Goods::Of(game) == wallet + PrizesUntil(game, 2));
  CHECK(game.Placings() == std::vector<std::string>{"a 0", "a 0", "bonus 1", "a 1", "a 1", "bonus 2", "b 2"});
}

TEST_CASE("a story that ends while the map is shown opens by itself, and the back key doesn't skip its rewards") {
  StoryPlayer game;
  game.WaitForBadge();
  auto wallet = Goods::Of(game);
  game.Earn(3, "a");
  game.Services.Skip(7.5);
  game.WaitForRewards();
  // The button has to survive the key, as the next touch requires it to be shown.
  game.PressBack();
  game.Touch("_takeRewardButton");
  game.WaitForButtons();
  game.Close();
  CHECK(Goods::Of(game) == wallet + PrizesUntil(game, 1));
}

TEST_CASE("pieces that wait when the story ends are collected at the next start, once") {
  TestFolder folder;
  // Three pieces are just enough for the first milestone, so there are rewards to wait for.
  LetStoryEndWithPieces(folder.Path, 3);
  {
    // This game ends with the rewards on the screen but not taken. The inner scopes close each
    // game before the next one opens the folder.
    StoryPlayer quitter(folder.Path);
    quitter.WaitForRewards();
  }
  Goods wallet;
  {
    StoryPlayer game(folder.Path);
    game.WaitForRewards();
    // What the wallet has to be, worked out before the button is pressed. The last start compares
    // with it again, which would reveal a second payment.
    wallet = Goods::Of(game) + PrizesUntil(game, 1);
    game.Touch("_takeRewardButton");
    game.WaitForButtons();
    game.WritePictures("story_ended");
    game.Close();
    CHECK(Goods::Of(game) == wallet);
  }
  StoryPlayer game(folder.Path);
  game.WaitForBadge();
  CHECK(game.Record().EventId == "story_2");
  CHECK(game.Record().EnergyBalance == 0);
  CHECK(Goods::Of(game) == wallet);
}

TEST_CASE("an ended story whose popup can't open doesn't keep the player from the map") {
  TestFolder folder;
  LetStoryEndWithPieces(folder.Path, 2);
  // Without the stored art the popup depends on the network, which fails in a different way in
  // each subcase. Doctest runs the whole test anew for each of them, so both begin with a fresh
  // folder.
  std::filesystem::remove_all(folder.Path / "files" / "FeatureAssets");
  LogCapture log;
  std::set<std::string> faults;
  SUBCASE("offline") { faults = {"offline"}; }
  SUBCASE("on a slow network") {}
  StoryPlayer game(folder.Path, faults);
  using LocalServices::Fault;
  game.Services.Faults.push_back(
      {.Path = "assets-service", .Is = Fault::Kind::Delay, .Count = Fault::kAlways, .Delay = 400'000});
  game.WaitForMap();
  game.Play(10);
  CHECK(game.IsOnMap());
  CHECK(!game.Shown("NarrativePopup"));
  auto isFailedTry = [](auto& line) { return line.contains("Exception in state"); };
  // Exactly one try: the popup was attempted, and its failure didn't lead to another attempt while
  // the map was shown.
  CHECK(std::ranges::count_if(log.Lines(LogLevel::Error), isFailedTry) == 1);
  // The two pieces still count as not viewed, so the failed opening hasn't used them up.
  CHECK(game.Record().EnergyBalance - game.Record().EnergyViewed == 2);
}

TEST_CASE("an ended story whose art is no longer served is paid without its picture, and the next one begins") {
  TestFolder folder;
  auto wallet = LetStoryEndWithPieces(folder.Path, 3);
  LogCapture log;
  StoryPlayer game(folder.Path);
  // The request succeeds, but its answer is an empty list. Unlike a delay or a lost network, this
  // gives the story nothing more to wait for.
  game.Services.Faults.push_back(
      {.Path = "assets-service", .Count = LocalServices::Fault::kAlways, .Status = 200, .Body = "[]"});
  game.WaitForMap();
  // No button is pressed here, so the prizes have to be paid without the player's help.
  game.PlayUntil("the next story", [&] { return game.Record().EventId == "story_2"; });
  CHECK(Goods::Of(game) == wallet + PrizesUntil(game, 1));
}

TEST_CASE("a picture that comes late still brings the badge, and the missions then pay pieces") {
  StoryPlayer game;
  game.Services.Faults.push_back(
      {.Path = "assets-service", .Is = LocalServices::Fault::Kind::Delay, .Count = 50, .Delay = 8000});
  game.WaitForMap();
  auto missions = game.Resolve<Features::Missions::IMissionsDataProvider>();
  game.PlayUntil("missions", [&] { return missions->HasActiveMissions(); });
  // The missions are ready before the picture is. Until the badge can be shown, none of them may
  // offer a piece.
  CHECK(!missions->HasRewardInActiveMissions(RewardSkuId::NarrativeEnergy));
  game.WaitForBadge();
  CHECK(missions->HasRewardInActiveMissions(RewardSkuId::NarrativeEnergy));

  auto updater = game.Resolve<Features::Missions::IMissionsDataUpdater>();
  // An amount of 1000 is enough to complete the mission, and claiming it pays one piece. Its id is
  // kept beside the piece, as the reports name the mission later.
  updater->TryToApplyMissionsProgress(MissionType::SpecificSuitHearts, kEmptyGuid, 1000);
  updater->ClaimCompletedMissionsAndStartNext();
  CHECK(game.TextOf("_bellText") == "1");
  CHECK(game.Record().MissionV3UIdsArray.size() == 1);
}

TEST_CASE("a player is led from the badge through the picture to the missions, and back to place the first piece") {
  TestFolder folder;
  // No piece yet, so the lessons start with the badge and the missions instead of with placing.
  LetStoryBegin(folder.Path, 0);
  StoryPlayer game(folder.Path);
  game.AskForMapLessons();
  game.Screen.Resize({2048, 1536});
  game.FollowLesson("story_lesson_badge");
  game.ReadLesson("story_lesson_picture");
  game.FollowLesson("story_lesson_button");
  game.ReadLesson("story_lesson_missions");
  game.WaitForMissions();
  CHECK(game.Player().TutorialFlags->TutorialMissionsV4NarrativesPuzzleCompleted);
  game.Close();

  game.Resolve<Features::Missions::IMissionsDataUpdater>()->TryToApplyMissionsProgress(MissionType::SpecificSuitHearts,
                                                                                       kEmptyGuid, 1000);
  game.Touch("MissionsBadge");
  game.PlayUntil("the piece", [&] {
    // Several rewards may come one after another, so the condition itself takes each of them until
    // the lesson's button appears.
    if (game.Shown("_takeRewardButton")) game.Touch("_takeRewardButton");
    return game.Shown("TutorialCloneButton");
  });
  game.FollowLesson("story_lesson_piece");
  game.WaitForButtons();
  game.WritePictures("story_from_missions");
  CHECK(game.TextOf("_counterText") == "1/12");

  game.Touch("_missionsButton");
  game.WaitForMissions();
  auto* skinned = game.Shown("_narrativeButton")->GetBelow<DynamicAssets::DynamicView>();
  auto& icon = *game.Shown("_narrativeButton")->FindBelow("Icon")->Get<Engine::Image>();
  // The story's icon is remembered, then replaced by the default one. The two have to differ, or
  // the last comparison would prove nothing about the skin being applied again.
  auto ofStory = icon.Picture();
  skinned->SetDefault();
  CHECK(icon.Picture() != ofStory);
  game.Resolve<NarrativeDynamicDataObserver>()->RequestApplyData({*skinned});
  CHECK(icon.Picture() == ofStory);
  game.Touch("_narrativeButton");
  game.WaitForButtons();
  game.Close();

  // The walk above doesn't send these two events, so they are sent directly and close the list.
  game.Resolve<SubNarrativeAnalytics>()->SendLobbyBadgeFirstProgressionTutorialClickEvent();
  game.Resolve<SubNarrativeAnalytics>()->SendMissionsButtonTutorialClickEvent();
  // In order: the badge's lesson opens the puzzle, its button leads to the missions, and the first
  // piece leads back. Then the two buttons are used once more without a lesson, which gives the
  // same three names again.
  CHECK(game.Impressions() ==
        std::vector<std::string>{"click_puzzle_from_saga_tutorial", "puzzle_pop_up", "click_puzzle_to_mission_3",
                                 "click_puzzle_from_mission_3", "puzzle_pop_up", "click_puzzle_to_mission_3",
                                 "click_puzzle_from_mission_3", "puzzle_pop_up",
                                 "first_progression_puzzle_from_saga_tutorial", "click_puzzle_to_mission_3_tutorial"});
}

TEST_CASE("a first piece that waits is pointed out on the map") {
  TestFolder folder;
  // With one piece waiting, the lesson points at the badge to have it placed. It counts as
  // completed although the missions were never visited.
  LetStoryBegin(folder.Path, 1);
  StoryPlayer game(folder.Path);
  game.AskForMapLessons();
  game.FollowLesson("story_lesson_bell");
  game.WaitForButtons();
  CHECK(game.Record().EnergyViewed == 1);
  game.Close();
  CHECK(game.Player().TutorialFlags->TutorialMissionsV4NarrativesPuzzleCompleted);
}

// Seconds: 30
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "events/tournaments/carousel/LuckyCardSwitcherViews.h"
#include "events/tournaments/info/TournamentRulesState.h"
#include "events/tournaments/popup/TournamentStateImplementation.h"
#include "framework/controllers/ObjectHolder.h"
#include "map/scene/canvas/MapCanvas.h"
#include "tests/Prompts.h"
#include "tests/SlowAssets.h"
#include "tests/StateTest.h"
#include "tutorials/map/api/MapLessonsSwitch.h"

// The tournament's screens over a plain field, with the tournament as each test sets it.

using namespace Features::Tournaments;
using namespace Common;
using Features::Map::Views::MapCanvas;
using enum TournamentDataState;

namespace {

class SetTournament : public Object, public ITournamentService, public ITournamentNotifier {
 public:
  void Set(TournamentData data) {
    _data = std::make_shared<TournamentData>(std::move(data));
    TournamentDataUpdated();
  }
  Ref<const TournamentData> CurrentTournamentData() const override { return _data; }
  std::optional<std::int32_t> RecentRank() const override { return {}; }
  void UpdateRecentRank() override {}
  bool IsActive() const override { return _data != nullptr; }
  bool IsFeatureAvailable() const override { return true; }
  bool IsModeAvailable() const override { return true; }
  bool IsJoinTimeReached() const override { return SecondsToJoin == 0; }
  bool IsThresholdPassed() const override { return true; }
  double GetSecondsTillFinish() const override { return 187'200; }
  double GetSecondsTillJoinTimeEnd() const override { return SecondsToJoin; }
  void SetTournamentOffline() override {}
  Task<> StartFetchTournamentData(bool) override {
    if (Next) Set(*Next);
    return {};
  }
  void StopFetchTournamentData() override {}
  void OnBonusCollected() override { ++Collected; }
  void OnTournamentEnded(bool) override { ++Ended; }

  double SecondsToJoin = 80'000;
  int Collected = 0, Ended = 0;
  std::optional<TournamentData> Next;

 private:
  Ref<TournamentData> _data;
};

struct WithTournament {
  Ref<SetTournament> Tournament = std::make_shared<SetTournament>();
};
struct TournamentTest : WithTournament, StateTest {
  TournamentTest()
      : StateTest([this](Container& container) {
          container.Unbind<ITournamentService>();
          container.Unbind<ITournamentNotifier>();
          container.Bind(Tournament).As<ITournamentService, ITournamentNotifier>();
        }) {
    auto node = std::make_shared<Engine::Node>("MapCanvas");
    auto& canvas = node->Add<MapCanvas>();
    canvas.SetEnabled(false);  // it has no map's buttons
    node->SetAnchors({0, 0}, {1, 1});
    Canvas()->Adopt(node);
    Top().Resources().Attach(
        Resolve<ObjectHolderAcrossControllersChildren<MapCanvas>>()->GetDisposableFromBindObject(Self(&canvas)));
    auto properties = std::make_shared<TournamentProperties>();
    properties->AdditionalData = std::make_shared<TournamentAdditionalData>(ParseJson<TournamentAdditionalData>(
        R"({"scope": {"levelTypes": [0], "replay": false}, "modeMultipliers": {"0": 1, "1": 2, "2": 3},
            "triggers": [{"triggerType": 0, "points": 5}, {"triggerType": 1, "points": 10}]})"));
    properties->TournamentLuckyCard = std::make_shared<TournamentLuckyCard>();
    properties->TournamentLuckyCard->CardFace = CardFaceType::SEVEN;
    Player().TournamentProperties = properties;
  }

  static TournamentData Data(TournamentDataState state, int players, int self) {
    TournamentData data{state};
    static const char* const kNames[] = {"mabel", "oskar", "june", "tilda", "wendel", "priya", "anouk"};
    auto& board = data.TournamentCompetitors.emplace();
    board.SelfIndex = self;
    for (int i = 0; i < players; ++i) {
      auto& row = board.CompetitorsHolder.emplace_back();
      row.ContestName = i == self ? "ann marie-lou" : kNames[i % 7];
      row.Rank = i + 1;
      row.Score = 2480 / (i + 1);
      auto& rewards = row.TournamentCompetitorReward.Rewards;
      if (i < 20) rewards[SkuId::Credits] = 50'000 / (i + 1);
      if (i == 0) rewards[SkuId::DecoItem] = 105;
      if (i < 3) rewards[SkuId::FreeWild] = 3 - i;
    }
    auto& run = data.TournamentRun.emplace();
    run.ScoreThreshold = 50;
    return data;
  }

  /// Hands the event on as the map's root state does.
  void End() {
    Top().DivingEvent(TournamentEndedEvent(false));
    Play(1);
  }
  void OpenPopup(const TournamentData& data) {
    Tournament->Set(data);
    Open<TournamentState>({}, 1.5);
  }
};

}  // namespace

TEST_CASE("the popup shows the screen that fits the tournament") {
  TournamentTest test;
  test.OpenPopup(TournamentTest::Data(Leaderboard, 40, 11));
  CHECK(test.Reads("Ann Marie-lou"));
  test.WritePictures("tournament");

  auto threshold = TournamentTest::Data(Threshold, 1, 0);
  test.Player().TournamentProperties->TournamentLuckyCard->CardFace = CardFaceType::KING;  // the next run's
  test.Tournament->Set(threshold);
  test.Play(1);
  CHECK(test.Reads("50"));
  auto cards = test.Find("_luckyCardHolder")->AllBelow<Engine::Image>();
  CHECK(std::ranges::any_of(cards, [](auto* image) { return image->Picture().Name() == "small_red_K"; }));
  test.WritePictures("tournament_threshold");

  test.Tournament->Set(TournamentTest::Data(Offline, 12, 3));
  test.Play(1);
  test.WritePictures("tournament_offline");

  TournamentData failed{Error};
  failed.ErrorType = TournamentErrorType::CalculatingResultError;
  test.Tournament->Set(failed);
  test.Play(1);
  CHECK(test.Reads("adding up the results"));
  test.WritePictures("tournament_error");

  test.Tournament->Set({Loading});
  test.Play(1);
  test.PressBack();
  CHECK(test.HasGoneBack());
}

TEST_CASE("the popup follows a tournament that changes while it opens or changes screens") {
  for (double delay : {0.1, 0.3, 1.5}) {
    CAPTURE(delay);
    TournamentTest test;
    test.Tournament->Set({Loading});
    test.Open<TournamentState>({}, delay);
    if (delay == 1.5) test.WritePictures("tournament_loading");
    test.Tournament->Set(TournamentTest::Data(Threshold, 1, 0));
    test.Play(1.5);
    CHECK(test.Shows("TournamentThresholdState"));
    CHECK_FALSE(test.Shows("LoadingTournament"));

    test.Tournament->Set({Loading});
    test.Play(delay);
    test.Tournament->Set(TournamentTest::Data(Lose, 40, 36));
    test.Play(1.5);
    CHECK(test.Shows("TournamentLeaderboardState"));
    CHECK_FALSE(test.Shows("LoadingTournament"));
  }
}

TEST_CASE("below the threshold the popup says when it is too late for the board") {
  TournamentTest test;
  test.Tournament->SecondsToJoin = 0;
  test.OpenPopup(TournamentTest::Data(Threshold, 1, 0));
  test.WritePictures("tournament_too_late");
  test.Press("TournamentThresholdState/Panel/_okButton");
  CHECK(test.HasGoneBack());
}

TEST_CASE("a lost run is left only through its result") {
  TournamentTest test;
  auto lost = TournamentTest::Data(Lose, 40, 36);
  lost.FinalRank = 37;
  test.OpenPopup(lost);
  test.PressBack();
  CHECK_FALSE(test.HasGoneBack());
  test.WritePictures("tournament_final_board");
  test.Press("TournamentLeaderboardState/Panel/_okButton");
  CHECK(test.Reads("#37"));
  test.WritePictures("tournament_lost");
  test.PressBack();
  CHECK_FALSE(test.HasGoneBack());
  test.Press("TournamentLosePopup/_okButton");
  test.End();
  CHECK(test.Tournament->Ended == 1);
  CHECK(test.HasGoneBack());
}

TEST_CASE("a result that can't be shown doesn't hold the player") {
  TournamentTest test;
  auto broken = TournamentTest::Data(Reward, 40, 3);  // without its bonus
  LogCapture log;
  test.OpenPopup(broken);
  test.Press("TournamentLeaderboardState/Panel/_okButton");
  CHECK(test.HasGoneBack());
}

TEST_CASE("a prize is paid once, whatever the player taps") {
  TournamentTest test;
  TournamentData won{Reward};
  won.TournamentBonus.emplace();
  won.TournamentBonus->Rank = 10;
  won.TournamentBonus->BonusId = 7;
  won.TournamentBonus->TournamentCompetitorReward.Rewards = {{SkuId::Credits, 30'000}, {SkuId::FreeWild, 2}};
  auto before = test.Player().Credits;
  test.OpenPopup(won);
  CHECK(test.Reads("Well played!"));
  test.WritePictures("tournament_prize");
  for (int taps = 0; taps < 3; ++taps) test.Tap("TournamentRewardsPopup/_rewardsView/_takeRewardButton");
  test.Play(4);
  test.End();
  CHECK(test.Player().Credits - before == 30'000);
  CHECK(test.Tournament->Collected == 1);
  CHECK(test.Tournament->Ended == 1);
  CHECK(test.HasGoneBack());
}

TEST_CASE("the rules show the lucky card and let the player choose another") {
  TournamentTest test;
  test.Tournament->Set(TournamentTest::Data(Threshold, 1, 0));
  test.Open<TournamentRulesState>({}, 4);
  test.WritePictures("tournament_rules");
  test.Tap("_changeLuckyCardButton");
  test.Play(1);
  test.WritePictures("lucky_card");
  auto press = [&](const char* arrow, double seconds) {
    auto* node = test.Find(arrow);
    REQUIRE(node);
    test.Input.PointerDown(GameTest::PixelOf(*node));
    test.Play(seconds);
    test.Input.PointerUp(GameTest::PixelOf(*node));
    test.Play(1);
  };
  auto& wheel = *test.Find("_luckyCardSwitcherRotateView")->Get<LuckyCardSwitcherRotateView>();
  wheel.Init(CardFaceType::KING);
  press("_rightArrowButton", 0.1);
  CHECK(wheel.CurrentSelectedCard() == CardFaceType::ACE);
  press("_rightArrowButton", 0.8);  // a hold goes on until it is let go
  auto reached = wheel.CurrentSelectedCard();
  CHECK(reached > CardFaceType::THREE);
  press("_leftArrowButton", 0.1);
  CHECK(wheel.CurrentSelectedCard() == DecrementLuckyCard(reached));
  test.FrameSeconds = 0.25;
  press("_rightArrowButton", 0.1);  // a late frame makes no hold of a tap
  CHECK(wheel.CurrentSelectedCard() == reached);
  wheel.Init(CardFaceType::EIGHT);
  test.Press("_pickButton");
  CHECK(test.Player().TournamentProperties->TournamentLuckyCard->CardFace == CardFaceType::EIGHT);
  test.Press("TournamentRulesPopup/Stage/_backgroundRect/_okButton");
  CHECK(test.HasGoneBack());
  CHECK_FALSE(test.Player().TournamentProperties->IsRulesPopupRequired);
}

TEST_CASE("the rules have room for one way to earn points, and for three") {
  TournamentTest test;
  test.Tournament->Set(TournamentTest::Data(Threshold, 1, 0));
  auto show = [&](const char* triggers, const char* picture) {
    auto& properties = *test.Player().TournamentProperties;
    properties.IsRulesPopupRequired = true;
    properties.AdditionalData = std::make_shared<TournamentAdditionalData>(ParseJson<TournamentAdditionalData>(
        std::string(R"({"scope": {"replay": true}, "triggers": )") + triggers + "}"));
    test.Open<TournamentRulesState>({}, 4);
    test.WritePictures(picture);
    test.Press("TournamentRulesPopup/Stage/_backgroundRect/_okButton");
    CHECK(test.HasGoneBack());
  };
  show(R"([{"triggerType": 0, "points": 5}])", "tournament_rules_one");
  show(R"([{"triggerType": 0, "points": 5}, {"triggerType": 1, "points": 10}, {"triggerType": 0, "points": 2}])",
       "tournament_rules_three");
}

TEST_CASE("the information explains how points are earned") {
  TournamentTest test;
  test.OpenPopup(TournamentTest::Data(Leaderboard, 12, 2));
  test.Press("_infoButton");
  test.Play(0.5);
  test.WritePictures("tournament_info");
  auto touch = [&](Engine::Node& node) {
    test.Input.Tap(GameTest::PixelOf(node));
    test.Play(0.5);
  };
  auto& trigger = *test.Find("TournamentInfoTrigger/_triggerButton");
  for (bool isShown : {true, false, true}) {  // a tap on what it explains only closes the tooltip
    touch(trigger);
    CHECK(test.Shows("TournamentInfoTriggerTooltip") == isShown);
  }
  CHECK(test.Reads("cards left"));
  test.WritePictures("tournament_info_tooltip");
  test.PressBack();
  CHECK_FALSE(test.Shows("TournamentInfoTriggerTooltip"));
  CHECK(test.Shows("TournamentInfoPopup"));
  touch(trigger);
  touch(*test.Find("TournamentInfoPopup/Stage/Window/GotIt"));  // a tap beside it also does what it does without it
  CHECK_FALSE(test.Shows("TournamentInfoTriggerTooltip"));
  CHECK_FALSE(test.Shows("TournamentInfoPopup"));
  CHECK_FALSE(test.HasGoneBack());

  for (bool isLessonDue : {true, false}) {  // the lesson opens the tooltip itself
    test.Player().TournamentProperties->IsDecoItemTutorialRequired = isLessonDue;
    test.Tap("TournamentLeaderboardRow/Rewards/_tournamentRewardViews_1/_decoRewardButton");
    test.Play(0.5);
    CHECK(test.Shows("TournamentDecoTooltip") != isLessonDue);
  }
  test.WritePictures("tournament_deco");
  test.PressBack();
  CHECK_FALSE(test.Shows("TournamentDecoTooltip"));
  test.PressBack();
  CHECK(test.HasGoneBack());
}

TEST_CASE("the back key, a second tap and the popup's end do no harm while the information loads") {
  for (int frames = 0; frames < 4; ++frames) {
    CAPTURE(frames);
    TournamentTest test;
    auto data = TournamentTest::Data(Leaderboard, 12, 2);
    test.OpenPopup(data);
    SlowAssets::Install(*test.Runner->Game());
    auto tap = [&] {
      Engine::Click(*test.Find("_infoButton"));
      for (int frame = 0; frame < frames; ++frame) test.Play(1 / 60.);
    };
    tap();
    test.PressBack();
    CHECK(test.Shows("TournamentInfoPopup"));
    test.PressBack();
    tap();
    tap();
    test.Play(1);
    test.PressBack();
    CHECK_FALSE(test.Shows("TournamentInfoPopup"));
    CHECK_FALSE(test.HasGoneBack());
    tap();
    test.OpenPopup(data);
    CHECK_FALSE(test.Shows("TournamentInfoPopup"));
  }
}

TEST_CASE("the rules of later tournaments hint at the wheel until any tap") {
  using Tutorial::TutorialCloneButtonView;
  TournamentTest test;
  test.Resolve<Tutorial::MapLessonsSwitch>()->IsOn = true;
  test.Player().TournamentProperties->IsFirstLuckyCardRulePopupTutorial = false;
  test.Tournament->Set(TournamentTest::Data(Threshold, 1, 0));
  for (bool isOnButton : {false, true}) {
    test.Player().TournamentProperties->IsRulesPopupRequired = true;
    test.Open<TournamentRulesState>({}, 7);
    REQUIRE(ShownByLesson<TutorialCloneButtonView>(test));
    if (!isOnButton) test.WritePictures("tournament_hint_rules");
    test.Input.Tap(isOnButton ? GameTest::PixelOf(*test.Find("TournamentRulesPopup/Stage/_backgroundRect/_okButton"))
                              : Engine::vec2(20));
    test.Play(1);
    CHECK_FALSE(ShownByLesson<TutorialCloneButtonView>(test));
    CHECK(test.HasGoneBack() == isOnButton);
  }
}

TEST_CASE("the information points twice at a way to earn points") {
  using Tutorial::TutorialHandView;
  TournamentTest test;
  test.Resolve<Tutorial::MapLessonsSwitch>()->IsOn = true;
  auto& record = *test.Player().TournamentProperties;
  record.IsDecoItemTutorialRequired = record.IsInfoButtonLeaderboardPopupTutorial =
      record.IsSelectLuckyCardButtonInfoPopupTutorial = false;
  test.OpenPopup(TournamentTest::Data(Leaderboard, 12, 2));
  for (bool isFollowed : {true, false}) {
    test.Press("_infoButton");
    test.Play(7);
    REQUIRE(ShownByLesson<TutorialHandView>(test));
    CHECK(record.IsTooltipInfoPopupTutorial == isFollowed);
    if (isFollowed) {
      test.WritePictures("tournament_lesson_trigger");
      AnswerPrompt(test);
      CHECK(test.Shows("TournamentInfoTriggerTooltip"));
      test.PressBack();
    }
    test.PressBack();
    CHECK_FALSE(test.Shows("TournamentInfoPopup"));
  }
  CHECK_FALSE(record.IsTooltipInfoPopupTutorial);
  test.Press("_infoButton");
  test.Play(7);
  CHECK_FALSE(ShownByLesson<TutorialHandView>(test));

  test.Press("_changeLuckyCardButton");
  test.Play(1);
  test.Find("_luckyCardSwitcherRotateView")->Get<LuckyCardSwitcherRotateView>()->Init(CardFaceType::EIGHT);
  test.Press("_pickButton");
  CHECK(record.TournamentLuckyCard->CardFace == CardFaceType::EIGHT);
}

TEST_CASE("the back key leaves the name, and the tournament where the board needs one, but not its result") {
  TournamentTest test;
  test.OpenPopup(TournamentTest::Data(Leaderboard, 12, 2));
  test.Press("_editButton");
  REQUIRE(test.Shows("TournamentChangeNamePopup"));
  test.PressBack();
  CHECK_FALSE(test.Shows("TournamentChangeNamePopup"));
  CHECK(test.Shows("TournamentPopup"));

  for (auto state : {Leaderboard, Lose}) {
    auto nameless = TournamentTest::Data(state, 12, 2);
    nameless.TournamentCompetitors->CompetitorsHolder[2].ContestName.clear();
    test.OpenPopup(nameless);
    REQUIRE(test.Shows("TournamentChangeNamePopup"));
    test.PressBack();
    CHECK(test.Shows("TournamentChangeNamePopup") == (state == Lose));
    CHECK(test.HasGoneBack() == (state == Leaderboard));
  }
  test.Tournament->Next = TournamentTest::Data(Threshold, 1, 0);
  test.Find("TournamentChangeNamePopup")->GetBelow<Engine::InputField>()->SetContent("Ida");
  test.Press("TournamentChangeNamePopup/Window/_okButton");
  test.Play(12);  // there is no server to keep the name
  test.Press("Alert/Window/Buttons/OK");
  CHECK_FALSE(test.Shows("TournamentChangeNamePopup"));
  CHECK(test.Shows("TournamentLeaderboardState"));
}

// Seconds: 60
// Also on a slow network after 10 s
#include <doctest/doctest.h>

#include "common/player/records/UnsyncedData.h"
#include "ecs/components/MetaFeatures.h"
#include "events/tournaments/api/ITournamentService.h"
#include "session/profile/api/UserProfile.h"
#include "tests/SurePlayer.h"

using namespace Features::Tournaments;

namespace {

/// A player who meets a tournament on the map, and wins points for it in levels.
struct Competitor : SurePlayer {
  explicit Competitor(const std::filesystem::path& folder = {})
      : SurePlayer(folder,
                   {.Level = 20, .Flags = {{"Tournaments", true}, {"TournamentMode", true}, {"WinStreak", false}}}) {
    AskForMapLessons();
    Screen.Resize({2340, 1080});
  }

  ITournamentService& Service() const { return *Resolve<ITournamentService>(); }
  TournamentDataState State() const {
    auto data = Service().CurrentTournamentData();
    return data ? data->State : TournamentDataState::Absent;
  }
  TournamentProperties& Record() const { return *Player().TournamentProperties; }
  int Points() const {
    return World().hasTournamentAccumulatedPoints() ? World().tournamentAccumulatedPoints().Value : 0;
  }
  /// Taps on what the lesson lets through, as soon as it shows that.
  void FollowLesson() {
    using namespace Common::Tutorial;
    PlayUntil("a lesson", [this] { return ShownByLesson<TutorialCloneButtonView>(*this) || IsPrompting(*this); });
    Play(1);
    AnswerPrompt(*this);
  }
  /// Knows all that lessons tell, and has read the rules.
  void KnowTournaments() {
    PlayUntil("the rules", [this] { return Shows("TournamentRulesPopup"); }, 60);
    auto& record = Record();
    record.IsFirstLuckyCardRulePopupTutorial = record.IsFirstLuckyCardLevelTutorial =
        record.RemainingCardTutorialRequired = record.IsBadgeTutorialRequired = false;
    PlayUntil("the map", [this] {
      if (Shows("TournamentRulesPopup")) PressBack();
      return IsOnMap();
    });
    Play(1);
  }
};

}  // namespace

TEST_CASE("a tournament is taught as the player meets it") {
  Competitor game;
  game.PlayUntil("the rules", [&] { return game.Shows("TournamentRulesPopup"); }, 60);
  auto former = game.Record().TournamentLuckyCard->CardFace;
  CHECK(game.Record().TournamentLuckyCard->IsValid());
  game.PlayUntil("the lesson", [&] { return ShownByLesson<Common::Tutorial::TutorialCloneButtonView>(game); });
  game.Play(1);
  game.WritePictures("tournament_lesson_rules");
  game.FollowLesson();
  CHECK(!game.Record().IsFirstLuckyCardRulePopupTutorial);
  game.PlayUntil("the wheel", [&] { return game.Shows("LuckyCardSwitcherPopup"); });
  game.Press("Pick");
  CHECK(game.Record().TournamentLuckyCard->CardFace == former);
  game.Play(2);
  game.PlayUntil("the map", [&] {
    if (game.Shows("TournamentRulesPopup")) game.PressBack();
    return game.IsOnMap();
  });

  game.WaitForLevel();
  game.PlayUntil("the level's lesson", [&] {
    if (!IsPrompting(game)) game.MakeMove();
    return IsPrompting(game);
  });
  game.Play(1);
  game.WritePictures("tournament_lesson_level");
  AnswerPrompt(game);
  CHECK(!game.Record().IsFirstLuckyCardLevelTutorial);
  game.Win();
  game.PlayUntil("the lesson of the stack", [&] { return game.Shows("TutorialTextWithImage"); });
  game.Play(1);
  game.WritePictures("tournament_lesson_stack");
  AnswerPrompt(game);
  CHECK(!game.Record().RemainingCardTutorialRequired);
  game.Play(1.2);
  game.WritePictures("tournament_cashed_cards");
  game.Press("Next");
}

TEST_CASE("the board leads to its rules, and the map to the badge") {
  Competitor game;
  game.KnowTournaments();
  game.Record().IsBadgeTutorialRequired = true;
  game.Resolve<Common::IUserProfileServiceWrapper>()->UpdateUserProfile("Ann").Forget();
  game.WaitForLevel();
  game.Win();
  game.Press("Next");
  game.PlayUntil("the board", [&] { return game.Shows("TournamentLeaderboardState"); }, 60);
  game.PlayUntil("its lesson", [&] { return ShownByLesson<Common::Tutorial::TutorialCloneButtonView>(game); });
  game.Play(1);
  game.WritePictures("tournament_lesson_info");
  CHECK(!game.Record().IsInfoButtonLeaderboardPopupTutorial);  // also when the player leaves now
  game.FollowLesson();
  game.PlayUntil("the lucky card's lesson", [&] {
    return game.Shows("TournamentInfoPopup") && ShownByLesson<Common::Tutorial::TutorialHandView>(game);
  });
  game.Play(1);
  game.WritePictures("tournament_lesson_switch");
  game.Input.Tap({20, 20});
  game.Play(1);
  CHECK(!game.Record().IsSelectLuckyCardButtonInfoPopupTutorial);
  game.Press("Got it");
  game.Play(1);
  game.PressBack();
  game.PlayUntil("the badge's lesson", [&] { return ShownByLesson<Common::Tutorial::TutorialCloneButtonView>(game); });
  game.Play(1);
  game.WritePictures("tournament_lesson_badge");
  game.FollowLesson();
  CHECK(!game.Record().IsBadgeTutorialRequired);
  game.PlayUntil("the popup", [&] { return game.Shows("TournamentPopup"); });
}

TEST_CASE("lucky cards and the cards that are left earn points, which the services count once") {
  Competitor game;
  game.KnowTournaments();
  auto face = game.Record().TournamentLuckyCard->CardFace;
  game.WaitForLevel();
  int lucky = 0;
  for (auto& card : game.World().GetGroup(M::AllOf(M::PlayfieldCard, M::ClassicCard))) {
    lucky += card.classicCard().CardFace == face;
    CHECK(card.isTournamentLuckyCard() == (card.classicCard().CardFace == face));
  }
  game.Win();
  game.Play(0.05);
  int left = game.World().GetGroup(M::AllOf(M::StackCard).NoneOf(M::PlayedCard, M::HiddenCard)).Count();
  int points = 10 * lucky + 5 * left;
  CHECK(game.CountEvents("\"tournament_level_end\"") == 2);  // in both streams
  CHECK(game.CountEvents("\"score\":" + std::to_string(points)) >= 2);
  game.Press("Next");

  // The board opens by itself and asks for a name.
  game.PlayUntil("the name", [&] { return game.Shows("TournamentChangeNamePopup"); }, 60);
  game.Play(1);
  game.WritePictures("tournament_name");
  game.Tap("TournamentChangeNamePopup/Window/_okButton");
  game.Play(0.5);
  CHECK(game.Shows("TournamentChangeNamePopup"));
  for (auto* typed : {"   ", "ann marie-lou"}) {
    game.Input.TextTyped(typed);
    game.Play(0.2);
    game.Tap("TournamentChangeNamePopup/Window/_okButton");
    game.Play(1);
  }
  CHECK(!game.Shows("TournamentChangeNamePopup"));
  CHECK(game.Resolve<Common::IUserProfileServiceWrapper>()->CurrentProfile().ContestPlayerName == "Ann Marie-lou");
  game.PlayUntil("the new name on the board", [&] { return game.Reads("Ann Mar"); });
  REQUIRE(game.State() == TournamentDataState::Leaderboard);
  CHECK(game.Service().CurrentTournamentData()->SelfCompetitor()->Score == points);
  game.WritePictures("tournament_board");
}

TEST_CASE("the first decoration to win is explained, wherever it stands on the board") {
  Competitor game;
  game.KnowTournaments();
  game.Resolve<Common::IUserProfileServiceWrapper>()->UpdateUserProfile("Ann").Forget();
  std::string players;
  for (int rank = 1; rank <= 40; ++rank) {
    auto id = rank == 2 ? game.Resolve<IRepository<UnsyncedData>>()->Get()->UserID : "bot-" + std::to_string(rank);
    const char* prize =
        rank == 25 ? R"({"skuId":4200273,"skuData":{"decoId":105}})" : R"({"skuId":0,"skuData":{"amount":5}})";
    players += (rank > 1 ? "," : "") + std::string(R"({"userId":")") + id + R"(","score":9,"rank":)" +
               std::to_string(rank) + R"(,"userInfo":{"contestPlayerName":"Ann"},"rewards":{"skuList":[)" + prize +
               "]}}";
  }
  game.Services.Faults.push_back({.Path = "contests-api/public/v2/runs/",
                                  .Count = LocalServices::Fault::kAlways,
                                  .Status = 200,
                                  .Body = R"({"runId":"r","totalPlayersCount":40,"players":[)" + players + "]}"});
  game.WaitForLevel();
  game.Win();
  game.Press("Next");
  game.PlayUntil("the lesson", [&] { return ShownByLesson<Common::Tutorial::TutorialCloneButtonView>(game); }, 60);
  game.Play(1);
  game.WritePictures("tournament_lesson_deco");
  game.FollowLesson();
  CHECK(!game.Record().IsDecoItemTutorialRequired);
  game.PlayUntil("the tooltip", [&] { return game.Shows("TournamentDecoTooltip"); });
  game.Play(1);
  game.WritePictures("tournament_deco_tooltip");
  game.Input.Tap({20, 20});
  game.PlayUntil("the next lesson", [&] { return ShownByLesson<Common::Tutorial::TutorialCloneButtonView>(game); });
  CHECK(!game.Shows("TournamentDecoTooltip"));
}

// Seconds: 60
#include <doctest/doctest.h>

#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "engine/ui/InputField.h"
#include "events/tournaments/api/ITournamentService.h"
#include "events/tournaments/badge/TournamentBadge.h"
#include "tests/Goods.h"

// The lucky card tournament in the whole game, from joining a run to its result.

using namespace Features::Tournaments;

namespace {

struct Contestant : LevelPlayer {
  explicit Contestant(const std::filesystem::path& folder = {})
      : LevelPlayer(folder, {.Level = 20, .Flags = {{"Tournaments", true}}}) {}

  TournamentDataState State() const {
    auto data = Resolve<ITournamentService>()->CurrentTournamentData();
    return data ? data->State : TournamentDataState::Absent;
  }
  void WaitFor(const char* screen) {
    PlayUntil(screen, [&] { return Shows(screen); }, 60);
    Play(1);
  }
  void Press(std::string_view path) {
    Tap(path);
    Play(1);
  }
  /// Reports points as the ends of won levels do.
  void Score(int points) {
    auto event = Resolve<CommonEventFactory>()->Create("tournament_level_end").With("score", points);
    Resolve<IAnalyticsStream>()->SendAuthorized(std::move(event));
    Resolve<IAnalyticsStream>()->Flush();
    Play(1);
    Resolve<ITournamentService>()->StartFetchTournamentData(false).Forget();
  }
  /// Plays past the rules of a new run, and onto its board.
  void Compete(int points) {
    WaitFor("TournamentRulesPopup");
    PlayUntil("the lucky card", [this] { return !Player().TournamentProperties->IsRulesPopupRequired; });
    Press("TournamentRulesPopup/Stage/_backgroundRect/_okButton");
    CHECK(Player().TournamentProperties->TournamentLuckyCard->IsValid());
    Score(points);
    WaitFor("TournamentLeaderboardState");
  }
  void GiveName(const std::string& name) {
    WaitFor("TournamentChangeNamePopup");
    Find("TournamentChangeNamePopup")->GetBelow<Engine::InputField>()->SetContent(name);
    Press("TournamentChangeNamePopup/Window/_okButton");
  }
  void Close() {
    Press("TournamentPopup/Stage/Window/CloseButton");
    WaitForMap();
  }
  void EndRun() { Services.Skip(1.1); }
};

}  // namespace

TEST_CASE("a player competes, loses one run and wins the next") {
  TestFolder folder;
  Goods wallet;
  {
    Contestant game(folder.Path);
    int doubleBadges = 0;
    game.StepFrame = [&] {
      FrameLoop::Main().Step(game.FrameSeconds);
      doubleBadges += game.Screen.Scene.Root().AllBelow<TournamentBadgeView>().size() > 1;
    };
    game.Services.Inside().Pushes.DeliversTwice = true;
    game.Compete(100);
    game.GiveName("ann");
    game.WritePictures("tournament_board");
    game.Close();
    game.PlayUntil("the badge", [&] { return game.Shows("TournamentBadge"); });
    game.Play(1);
    game.WritePictures("tournament_badge");

    game.EndRun();
    game.WaitFor("TournamentLeaderboardState");
    CHECK(game.State() == TournamentDataState::Lose);
    game.Press("TournamentLeaderboardState/Panel/_okButton");
    game.Press("TournamentLosePopup/_okButton");

    game.Compete(1'000'000);
    game.Close();
    game.EndRun();
    game.WaitFor("TournamentLeaderboardState");
    CHECK(game.State() == TournamentDataState::Reward);
    CHECK(doubleBadges <= 1);  // frames: that of an ended run goes before the next one comes
    wallet = Goods::Of(game);
  }  // killed before the prize was taken
  {
    Contestant game(folder.Path);
    // The services name the prize long before it is certain which farm stays.
    game.Services.Faults.push_back(
        {.Path = "brm-sync-service/public/v1", .Is = LocalServices::Fault::Kind::Delay, .Delay = 7000});
    game.WaitFor("TournamentLeaderboardState");
    game.Press("TournamentLeaderboardState/Panel/_okButton");
    game.WaitFor("TournamentRewardsPopup");
    game.WritePictures("tournament_prize_in_game");
    game.Tap("TournamentRewardsPopup/_rewardsView/_takeRewardButton");
    wallet = wallet + Goods::In(game, "contests", "/contests/Tournament/prizes/0/board");
    CHECK(Goods::Of(game) == wallet);
  }  // and as it was
  Contestant game(folder.Path);
  game.WaitFor("TournamentRulesPopup");
  CHECK(Goods::Of(game) == wallet);
}

// Seconds: 150
#include "base/LogCapture.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IGameEventStream.h"
#include "common/player/queries/SetToLevel.h"
#include "common/player/records/TutorialRecords.h"
#include "events/leagues/map/MasterLeaguesBadge.h"
#include "events/leagues/prizes/LeagueRewardPopupViews.h"
#include "events/leagues/screen/LeagueOverlayStates.h"
#include "events/leagues/screen/MasterLeaguePopupState.h"
#include "events/leagues/service/LeagueRecords.h"
#include "presentation/flows/CommonRequests.h"
#include "tests/SurePlayer.h"

using namespace Features::MasterLeagues;

namespace {

constexpr int kLastLevel = 11391;

/// The whole game, with a player who has won all levels but the last one, or all.
struct LeaguePlayer : SurePlayer {
  using Flags = decltype(LocalServices::Options::Flags);
  explicit LeaguePlayer(int level = kLastLevel + 1, Flags flags = {}, const std::filesystem::path& folder = {})
      : SurePlayer(folder, Options(level, std::move(flags))) {
    Screen.Resize({1280, 720});
    WaitForMap();
  }
  static LocalServices::Options Options(int level, Flags flags) {
    for (auto* on : {"MasterLeagues", "MastersLeaguePowerUps", "LuckyWheelInMasterLeague"}) flags.emplace(on, true);
    for (auto* off : {"WinStreak", "Mpp"}) flags.emplace(off, false);
    return {.Level = level, .Flags = std::move(flags)};
  }

  /// With LEAGUE_PICTURES=1: drawing takes longer than playing.
  void DrawPictures(const std::string& name) {
    if (std::getenv("LEAGUE_PICTURES")) WritePictures("league_" + name);
  }

  template <class TState>
  static bool IsIn() {
    auto root = RootController::Instance();
    auto state = root ? FindRunning<TState>(*root) : nullptr;
    return state && state->CurrentState() == ControllerState::Running;
  }
  /// The popup is shown, with nothing over it.
  bool Rests() const { return IsIn<MasterLeagueCoreOverlayState>(); }
  void WaitForLeagues() {
    PlayUntil("the leagues", [this] { return Rests(); }, 60);
    Play(1);
  }
  const MasterLeaguesData& Data(ContestTag league) const {
    return *Resolve<MasterLeaguesService>()->GetLeagueData(league);
  }
  const MasterLeaguesData& Masters() const { return Data(ContestTag::MastersLeague); }
  const MasterLeaguesData& Monthly() const { return Data(ContestTag::MonthlyLeague); }
  void OpenLeagues() {
    PlayUntil("the badge", [this] { return Shows("MasterLeaguesBadge"); });
    TapAt(*Find("MasterLeaguesBadge"), "Cameras/Map");
    WaitForLeagues();
  }
  /// Skips the last level.
  void WinAllLevels() {
    SetProgressToLevel(Player(), Player(), MainMapLevelNumber(kLastLevel + 1), 3);
    auto payload = std::make_shared<RootMapStatePayload>(RootMapStatePayload::Entering(GoToMapFlowType::GoToMap));
    FindRunning<CoreMapState>(*RootController::Instance())
        ->DispatchEvent(
            ChangeStateEvent(StateMachineTools::Exit(Factory<RootMapState>(Runner->Game())).WithPayload(payload)));
    PlayUntil("the map's end", [this] { return !IsOnMap(); });
    WaitForMap();
  }
  void TapPart(std::string_view name) {
    auto* part = FindActive(*Find("MasterLeagueState"), name);
    REQUIRE_MESSAGE(part, "There is no ", std::string(name));
    Touch(*part);
  }
  void Leave() {
    TapPart("_okButton");
    WaitForMap();
  }
  void StartRound() {
    TapPart("_playButton");
    PlayUntil("the round", [this] {
      if (auto* play = Find("_playBtn"); play && play->Get<Engine::Button>()->CanBeUsed()) Engine::Click(*play);
      return IsReady();
    });
    Play(0.5);
  }
  void WinRound() {
    StartRound();
    World().isPlayfieldCleared(true);
    World().isRequestFinish(true);
    Play(6);
    DrawPictures("won");
    Press("Next");
  }
  /// As if other rounds had been won too.
  void ReportStars(int stars) {
    Resolve<IGameEventStream>()->SendAuthorized(
        Resolve<CommonEventFactory>()->Create("masters_league_won").With("stars", stars));
    Resolve<IGameEventStream>()->Flush();
    Play(2);
  }
  IUnmappedPlayerDataPart& Record() const { return *Resolve<IRepository<IUnmappedPlayerDataPart>>()->Get(); }
  int Wheel() const { return Ensure(Record().MasterLeagueLuckyWheelInfo).Progress; }

  /// By the label that is seen: a wheel's button has several.
  void TouchButton(std::string_view label) {
    Engine::Button* button = nullptr;
    PlayUntil(std::string(label).c_str(), [&] {
      for (auto* candidate : Screen.Scene.Root().AllBelow<Engine::Button>(Engine::Search::ActiveOnly)) {
        auto* text = candidate->Owner().GetBelow<Engine::Text>(Engine::Search::ActiveOnly);
        if (text && text->Get() == label && candidate->CanBeUsed()) return button = candidate, true;
      }
      return false;
    });
    Play(0.7);
    Touch(button->Owner());
  }
  /// Touches the middle one of three whenever it can be, until the popup has gone.
  void PickPrizes() {
    auto touchMiddle = [this] {
      auto* popup = Find("MasterLeagueRewardsPopup");
      if (!popup) return;
      auto& prizes = popup->Get<MasterLeagueRewardPopupView>()->RewardsList();
      auto* button = prizes.size() == 3 ? prizes[1]->Owner().GetBelow<Engine::Button>() : nullptr;
      if (button && button->CanBeUsed()) Touch(button->Owner());
    };
    PlayUntil("the leagues", [&] { return touchMiddle(), Rests(); }, 90);
  }
  void CollectSafe() {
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
  explicit Payments(const GameTest& game)
      : _heard(game.Resolve<IFinanceProcessor>()->TransactionProcessed.Subscribe([this](const ITransaction& reward) {
          if (auto* paid = dynamic_cast<const RewardWithAmount*>(&reward)) Paid[paid->Kind] += paid->Amount;
        })) {}
  std::map<RewardSkuId, std::int64_t> Paid;

 private:
  Subscription _heard;
};

}  // namespace

TEST_CASE("the last level leads to the leagues: rounds, a wheel, and both prizes are paid once") {
  TestFolder folder;
  {
    LeaguePlayer game(kLastLevel, {}, folder.Path);
    CHECK(!game.Resolve<MasterLeaguesService>()->IsPlayerAtBadge());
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
    game.TapPart("_mastersLeagueTab");

    game.WinRound();
    game.WaitForLeagues();
    CHECK(game.Masters().Round == 1);
    CHECK(game.Wheel() == 1);
    CHECK(game.Masters().Competitors.SelfCompetitor()->Score > 0);

    game.StartRound();
    game.PlayLevel(LevelPlayer::Way::OnlyDraw);
    game.Play(5);
    game.DrawPictures("lost");
    game.Press("OK");
    game.WaitForLeagues();
    CHECK(game.Masters().Round == 1);
    CHECK(game.Wheel() == 1);

    Ensure(game.Record().MasterLeagueLuckyWheelInfo).Progress = MaxMasterLeagueWheelProgress - 1;
    game.WinRound();
    game.TouchButton("Spin");
    game.TouchButton("Collect");
    game.WaitForLeagues();
    CHECK(game.Wheel() == 0);
    CHECK(game.Masters().Round == 2);
    game.ReportStars(900);
    game.Leave();
    game.Services.Skip(7);
  }

  LeaguePlayer game(0, {}, folder.Path);  // a prize waits while the game is closed
  game.PlayUntil("the prize", [&] { return game.Masters().ContainsReward(); });
  game.DrawPictures("map_prize");
  game.OpenLeagues();
  game.DrawPictures("masters_prize");
  {
    Payments payments(game);
    auto prizes = game.Masters().Bonus->Rewards;
    CHECK(prizes.size() == 4);
    game.TapPart("_collectButton");
    game.Play(3);
    game.DrawPictures("pick");
    game.PickPrizes();
    CHECK(payments.Paid.size() == prizes.size());
    for (auto& [kind, prize] : prizes) CHECK(payments.Paid[ToRewardSkuId(kind)] == prize.WinRewardAmount);
    CHECK(game.Masters().IsActive());
    CHECK(game.Masters().Round == 0);
  }

  game.Services.Skip(23);
  game.TapPart("_monthlyLeagueTab");
  game.PlayUntil("the safe", [&] { return game.Monthly().ContainsReward(); });
  game.Play(1);
  game.DrawPictures("monthly_prize");
  Payments payments(game);
  auto won = game.Monthly().Bonus->GetRewardBySku(SkuId::Credits).WinRewardAmount;
  CHECK(won > 0);
  game.TapPart("_collectButton");
  game.CollectSafe();
  CHECK(payments.Paid == std::map<RewardSkuId, std::int64_t>{{RewardSkuId::Credits, won}});
  CHECK(game.Monthly().IsActive());
}

TEST_CASE("LOOK") {
  LeaguePlayer game(kLastLevel + 1, {{"FarmerPass", true}});
  game.WinAllLevels();
  game.Play(4);
  game.WritePictures("league_pass_map");
  game.OpenLeagues();
  game.WritePictures("league_pass");
  game.TapPart("_profileTab");
  game.Play(0.5);
  game.TapPart("_changePlayerName");
  game.Play(1);
  game.WritePictures("league_name");
}

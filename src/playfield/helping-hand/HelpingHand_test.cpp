#include <doctest/doctest.h>

#include "common/player/queries/CropQueries.h"
#include "common/player/records/DailyRecords.h"
#include "ecs/components/Finish.h"
#include "playfield/card-generator/PlayfieldCardGenerator.h"
#include "playfield/core/LevelFixture.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/helping-hand/HelpingHandInstaller.h"
#include "playfield/helping-hand/HelpingHandPreset.h"
#include "playfield/helping-hand/HelpingHandSystems.h"

using namespace Features::Playfield;
using Data::HelpingHand::HelpingHandSettings;
using enum Data::Cards::CardFaceType;

namespace {
/// Draws are all misses: only a rewritten card fits on the sixes.
struct HelpedLevel : LevelFixture {
  HelpedLevel(HelpingHandSettings settings, int board = 2,
              std::initializer_list<Feature> features = {Feature::CoreFeature})
      : LevelFixture(Deal(board)) {
    Services->Bind<CardGenerator::PlayfieldCardGenerator>().As<CardGenerator::ICardGenerator>().Single();
    Installers::InstallHelpingHand(*Services);
    *Services->Resolve<HelpingHandSettings>() = std::move(settings);
    Start(features);
  }
  static Data::LevelPropertyBase Deal(int board) {
    Data::LevelPropertyBase deal;
    deal.Groups = {{}, {.GenerateType = Data::Groups::GenerateType::CARD}};
    deal.CurrentAvailableCardsForGeneration.assign(56, 1);
    for (int i = 0; i < board; ++i) deal.Playfield.push_back(MakeCard(SIX, {i * 200, 0}));
    deal.Stack.assign(400, MakeCard(TEN));
    for (auto& card : deal.Stack) card.GroupIndex = 1;
    return deal;
  }
  int Misses() { return World().helpingHandCounter().Value; }
  bool IsHelped() { return Tray().classicCard().CardFace == FIVE || Tray().classicCard().CardFace == SEVEN; }
};
}  // namespace

TEST_CASE("after some misses in a row a drawn card may fit") {
  HelpedLevel level(
      {.LimitInARow = 3, .LimitCardsOnPlayfield = 3, .LimitPercentageCap = 100, .LimitMultiplicator = 100});
  for (int draw = 1; draw <= 3; ++draw) {
    level.Draw();
    CHECK(!level.IsHelped());
    CHECK(level.Misses() == draw);
  }
  level.Draw();
  CHECK(level.IsHelped());
  CHECK(level.Tray().isRequestCreateUndoStep());
  CHECK(level.BoardCard(0).isAvailableToPlay() == false);  // found playable in the next tick
  level.Tick();
  CHECK(level.BoardCard(0).isAvailableToPlay());
  CHECK(level.Misses() == 0);
}

TEST_CASE("the chance grows with the misses, up to its cap") {
  int helped = 0, draws = 0;
  HelpedLevel level({.LimitInARow = 0, .LimitCardsOnPlayfield = 3, .LimitPercentageCap = 20, .LimitMultiplicator = 10});
  for (; draws < 390; ++draws) {
    level.Draw();
    helped += level.IsHelped();
  }
  CHECK(helped > 390 / 10);
  CHECK(helped < 390 / 4);
}

TEST_CASE("too many cards in view, or cards that were not drawn at random, get no help") {
  HelpingHandSettings always{
      .LimitInARow = 0, .LimitCardsOnPlayfield = 3, .LimitPercentageCap = 100, .LimitMultiplicator = 100};
  HelpedLevel crowded(always, 4);
  crowded.Draw();
  CHECK(!crowded.IsHelped());
  CHECK(crowded.Misses() == 0);
  HelpedLevel fixed(always);
  fixed.LevelFixture::Deal->Groups[1].GenerateType = Data::Groups::GenerateType::SUIT;
  fixed.Draw();
  CHECK(!fixed.IsHelped());
  CHECK(!fixed.Tray().isIgnoreHelpingHand());
}

TEST_CASE("only a card that the stack has just given is changed") {
  HelpingHandSettings always{
      .LimitInARow = 0, .LimitCardsOnPlayfield = 3, .LimitPercentageCap = 100, .LimitMultiplicator = 100};
  HelpedLevel level(always);
  SUBCASE("not when it has none to give") {
    for (int i = 0; i < 400; ++i) level.StackCard(i).isHiddenCard(true);
    level.World().isRequestToMoveNextStackCardToTray(false);  // the card dealt first has arrived
  }
  SUBCASE("not what another finger plays upon it") {
    level.BoardCard(0).ReplaceGroupPropertyIndex(1);
    level.BoardCard(0).isAvailableToPlay(true);
    level.BoardCard(0).isTap(true);
  }
  level.Draw();
  CHECK(!level.IsHelped());
}

TEST_CASE("the help follows from power-ups and the player's history") {
  using S = HelpingHandSettings;
  Data::StartLevelConfig start;
  Common::PlayerData player;
  player.LevelIndex = {0, 2};
  Common::ExpandCropsPlayed(player, player.LevelIndex);
  auto level = Common::GetPlayerLevelProperty(player, player.LevelIndex);
  bool hasPaid = false;
  auto help = [&] { return HelpingHand::GetHelpForPlayer(start, player, hasPaid); };
  CHECK(!help());

  player.HelpingHandAfterPurchase = std::make_shared<Common::HelpingHandAfterPurchaseData>();
  player.HelpingHandAfterPurchase->LevelMultipliers.resize(2);
  player.HelpingHandAfterPurchase->LevelMultipliers[1].Level = 3;
  player.HelpingHandAfterPurchase->LevelMultipliers[1].Multiplier = 0.25;
  player.LevelsWonSinceLastPurchase = 2;
  CHECK(!help());
  hasPaid = true;
  CHECK(help() == S::PurchaseHelp(25));

  level->NumStarted = 1;
  player.ProgressLevelsLostOnFirstPlaySinceLastWonOnFirstPlay = 5;
  CHECK(help() == S::First100Help());
  start.LevelType = Data::GameLevelType::Glade;
  CHECK(help() == S::PurchaseHelp(25));

  for (auto [won, granted, multiplicator] : {std::tuple(0, 3, 40), {1, 3, 30}, {2, 3, 20}, {0, 1, 40}}) {
    player.LevelsWonSinceLastSupportHelpingHand = won;
    player.SupportNumberOfHelpingHands = granted;
    CHECK(help() == S::SupportHelp(multiplicator));
  }
  for (auto [starts, multiplicator] : {std::pair(10, 10), {15, 25}, {20, 40}, {99, 40}}) {
    level->NumStarted = starts;
    CHECK(help() == S::TenTimesNotCompletedHelp(multiplicator));
  }
  level->NumWon = 1;
  CHECK(help() == S::SupportHelp(40));
  player.EasierLevelCounter = 1;
  level->NumStarted = 10;
  CHECK(help() == S::LastLevelLostYesterdayHelp(20));

  start.PowerUpRemoveSuicide = true;
  CHECK(HelpingHand::GetHelpForPowerUps(start) == S::PowerUpsRemove());
  start.PowerUpWildDrop = true;
  CHECK(HelpingHand::GetHelpForPowerUps(start) == S::PowerUpWildDrop());
}

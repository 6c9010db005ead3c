// Seconds: 60
#include "playfield/obstacles/ObstacleDeals.h"
#include "playfield/views/obstacles/RopeViews.h"
#include "tests/AnimalPlayer.h"

using namespace Features::Playfield;

namespace {
/// Two rows of cards that fit on each other and on the stack's.
Data::LevelPropertyBase TwoRows(Data::Cards::CardAddonType addon = {}) {
  using Data::Cards::CardFaceType;
  Data::LevelPropertyBase deal;
  for (int i = 0; i < 10; ++i) {
    deal.Playfield.push_back(
        MakeCard(i % 2 ? CardFaceType::SIX : CardFaceType::SEVEN, {i % 5 * 300 - 600, i < 5 ? 300 : 140}));
    auto& card = deal.Playfield.back();
    if (i % 3 == 0) card.CardSuit = Data::Cards::CardSuitType::HEARTS;
    if (i % 4 == 1) {
      card.AddonType = addon;
      card.NumberOfMoves = 2;
      card.CardChangerType = Data::Cards::CardChangerType::FACE_INC;
    }
  }
  for (int i = 0; i < 6; ++i) deal.Stack.push_back(MakeCard(i % 2 ? CardFaceType::EIGHT : CardFaceType::FIVE));
  return deal;
}

/// Won in whatever order it is played.
Data::LevelPropertyBase TwoRowsAndLongStack() {
  auto deal = TwoRows();
  for (size_t i = 0; i < 14; ++i) deal.Stack.push_back(deal.Stack[i]);
  return deal;
}

void PlayToWin(AnimalPlayer& game) {
  game.Rest();
  game.CheckBoardIsShown();
  CHECK(game.PlayLevel());
  game.PlayUntil("the win", [&] { return game.FindButton("Next"); });
}
}  // namespace

TEST_CASE("the slice cuts three cards before the first move") {
  AnimalPlayer game(TwoRowsAndLongStack(), {&Data::StartLevelConfig::PowerUpRemoveCardsAtStart});
  game.WaitForStep(Data::PlayFieldUnfoldState::SliceCard);
  game.Play(1.1);
  game.WritePictures("power_up_slice");
  game.Play(0.65);
  game.WritePictures("power_up_slice_mirrored");
  game.Rest();
  CHECK(game.World().GetGroup(M::AllOf(M::PlayfieldCard, M::HiddenCard)).Count() == 3);
  PlayToWin(game);
}

TEST_CASE("a lock opens when the first sliced card breaks its code") {
  auto deal = TwoRows();
  for (auto& card : deal.Playfield) card.CardFace = Data::Cards::CardFaceType::SIX;
  deal.CodeBreakers = {{Data::CodeBreaker::DirectionType::RIGHT, {450, 135}, {{}}}};
  deal.CodeBreakers[0].CardValues[0].CardFace = Data::Cards::CardFaceType::SIX;
  AnimalPlayer game(deal, {&Data::StartLevelConfig::PowerUpRemoveCardsAtStart});
  game.Rest();
  CHECK(!game.World().GetGroup(M::CodeBreaker).First()->isPresentVisuallyOnPlayfield());
  game.Move(9);
}

TEST_CASE("a wide board moves on from a card that was sliced from under another before the wild drop") {
  using enum Data::Cards::CardFaceType;
  auto deal =
      MakeDeal({MakeCard(SIX, {-800, 100}), With(Data::Cards::CardAddonType::REFLECTION, MakeCard(NONE, {-800, 0})),
                MakeCard(SIX, {1400, 0})});
  for (size_t i = 1; i < deal.Stack.size(); i += 2) deal.Stack[i].CardFace = SIX;
  AnimalPlayer game(deal,
                    {&Data::StartLevelConfig::PowerUpRemoveCardsAtStart, &Data::StartLevelConfig::PowerUpWildDrop});
  game.Rest();
  REQUIRE(game.Card(0).isSlicedCardByPowerUp());
  CHECK(game.PlayLevel());
}

TEST_CASE("the wild drop deals three wild cards under the board") {
  AnimalPlayer game(TwoRowsAndLongStack(), {&Data::StartLevelConfig::PowerUpWildDrop});
  game.WaitForStep(Data::PlayFieldUnfoldState::WildDrop);
  game.Play(0.6);
  game.WritePictures("power_up_wild_drop");
  game.Rest();
  game.WritePictures("power_up_wild_dropped");
  CHECK(game.World().GetGroup(M::WildDropView).Count() == 3);
  PlayToWin(game);
}

TEST_CASE("the windmill drops into the stack, blows the open cards away, and does so again after an undo") {
  AnimalPlayer game(TwoRows(), {&Data::StartLevelConfig::PowerUpClearPlayables});
  game.WaitForStep(Data::PlayFieldUnfoldState::Windmill);
  game.Play(0.9);
  game.WritePictures("power_up_windmill_deal");
  game.Rest();
  game.WritePictures("power_up_windmill_in_stack");
  auto blown = game.World().GetGroup(M::PlayedByWindmillCard);
  for (int draws = 0; draws < 6 && blown.IsEmpty(); ++draws) {
    game.Rest();
    game.Draw();
  }
  game.Play(2);
  game.WritePictures("power_up_windmill");
  game.Rest();
  CHECK(blown.Count() == 5);
  game.CheckBoardIsShown();
  game.Undo();
  game.Rest();
  CHECK(blown.IsEmpty());
  game.CheckBoardIsShown();
  game.WritePictures("power_up_windmill_undone");
  game.Draw();
  CHECK(blown.Count() == 5);
  game.Rest();
  game.CheckBoardIsShown();
  game.PlayLevel();
}

TEST_CASE("the windmill also takes a card that still flies back from an undo") {
  AnimalPlayer game(TwoRowsAndLongStack(), {&Data::StartLevelConfig::PowerUpClearPlayables});
  game.Rest();
  auto& windmill = *game.World().GetGroup(M::WindmillCard).First();
  while (game.World().trayCardEntity()->playedCard().StackCardIndex + 1 < windmill.stackCard().Order) {
    game.Draw();
    game.Rest();
  }
  int card = game.World().GetGroup(M::AvailableToPlay).First()->CreationIndex();
  game.Move(card);
  game.Undo();
  REQUIRE(game.Card(card).hasUndoMove());
  game.Draw();
  REQUIRE(game.Card(card).isPlayedByWindmillCard());
  game.Play(3);
  PlayToWin(game);
}

TEST_CASE("a remover takes its obstacles off the open cards at once, and off the others as they come free") {
  using Config = Data::StartLevelConfig;
  using Data::Cards::CardAddonType;
  for (auto [powerUp, addon, view, name] :
       {std::tuple(&Config::PowerUpRemoveSuicide, CardAddonType::SUICIDE, M::BombView, "bombs"),
        {&Config::PowerUpRemoveValueChanger, CardAddonType::CHANGER, M::ValueChangerView, "changers"}}) {
    AnimalPlayer game(TwoRows(addon), {powerUp});
    game.WaitForStep(Data::PlayFieldUnfoldState::DealStack);
    auto shown = game.World().GetGroup(view);
    game.PlayUntil("the intro's end", [&] { return game.IsReady(); });
    game.Play(0.1);
    game.WritePictures(std::string("power_up_remove_") + name);
    game.Play(3);
    game.WritePictures(std::string("power_up_removed_") + name);
    for (auto& card : shown) CHECK(!card.isOpened());
    game.Move(5);
    game.Move(6);
    CHECK(shown.IsEmpty());
    game.Undo();
    PlayToWin(game);
  }
}

TEST_CASE("a lock goes by its remover, and by the windmill together with a rope") {
  auto deal = TwoRows();
  deal.CodeBreakers = {{Data::CodeBreaker::DirectionType::RIGHT, {450, 135}, {{}}}};
  deal.CodeBreakers[0].CardValues[0].CardFace = Data::Cards::CardFaceType::SIX;
  Tie(deal, 5, 7);
  for (auto powerUp :
       {&Data::StartLevelConfig::PowerUpRemoveCodeBreaker, &Data::StartLevelConfig::PowerUpClearPlayables}) {
    AnimalPlayer game(deal, {powerUp});
    auto& lock = *game.World().GetGroup(M::CodeBreaker).First();
    auto& rope = *game.World().GetGroup(M::RopeCardIds).First();
    game.Rest();
    if (powerUp == &Data::StartLevelConfig::PowerUpClearPlayables) {
      for (int draws = 0; draws < 6 && !lock.isHiddenCard(); ++draws) {
        game.Draw();
        game.Rest();
      }
      CHECK(rope.ropeView().View->IsHidden());
      game.Undo();
      game.Rest();
      game.WritePictures("power_up_windmill_lock_undone");
      CHECK(lock.isPresentVisuallyOnPlayfield());
      CHECK(!rope.ropeView().View->IsHidden());
      game.Draw();
      game.Rest();
    }
    CHECK(lock.isHiddenCard());
    CHECK(!lock.isPresentVisuallyOnPlayfield());
    game.CheckBoardIsShown();
    game.PlayLevel();
  }
}

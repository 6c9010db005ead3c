// Seconds: 60
#include "playfield/views/power-ups/PowerUpViews.h"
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
    if (i % 4 == 1)
      card.AddonType = addon, card.NumberOfMoves = 2, card.CardChangerType = Data::Cards::CardChangerType::FACE_INC;
  }
  for (int i = 0; i < 6; ++i) deal.Stack.push_back(MakeCard(i % 2 ? CardFaceType::EIGHT : CardFaceType::FIVE));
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
  AnimalPlayer game(TwoRows(), {&Data::StartLevelConfig::PowerUpRemoveCardsAtStart});
  game.WaitForStep(Data::PlayFieldUnfoldState::SliceCard);
  game.Play(1.1);
  game.WritePictures("power_up_slice");
  game.Play(0.65);
  game.WritePictures("power_up_slice_mirrored");
  game.Rest();
  CHECK(game.World().GetGroup(M::AllOf(M::PlayfieldCard, M::HiddenCard)).Count() == 3);
  PlayToWin(game);
}

TEST_CASE("the wild drop deals three wild cards under the board") {
  AnimalPlayer game(TwoRows(), {&Data::StartLevelConfig::PowerUpWildDrop});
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
  for (int draws = 0; draws < 6 && blown.IsEmpty(); ++draws) game.Rest(), game.Draw();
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

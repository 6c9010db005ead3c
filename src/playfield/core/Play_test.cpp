/*
 * Runs small deals through a level's systems and checks which cards are played, opened, drawn or
 * refused. Each case builds a deal, gives it to a LevelFixture, calls Start and then reads
 * components back from the entities. Tap and Draw bring their results by themselves, while a
 * component that a case sets by hand mostly needs a Tick before the rules answer to it. Board and
 * stack cards are addressed by their index in the deal.
 */
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "playfield/core/LevelFixture.h"
#include "playfield/core/PlayRule.h"

using namespace Features::Playfield;
using namespace Data::Cards;
using enum CardFaceType;

namespace {
// Cards in the stack do with the default position; on the board it decides what overlaps.
CardProperty Wild(glm::vec2 position = {0, 0}) {
  CardProperty card;
  card.ExtraType = CardExtraType::WILD;
  card.Position = position;
  return card;
}
Data::LevelPropertyBase Deal(std::vector<CardProperty> board, std::vector<CardProperty> stack) {
  Data::LevelPropertyBase deal;
  deal.Playfield = std::move(board);
  deal.Stack = std::move(stack);
  return deal;
}
// The stack card that the current run began with, then the card's place in that run. The opening
// FIVE gives (0, 0), the first board card on it (0, 1), and the next card drawn starts over with
// (1, 0).
std::pair<int, int> Place(const PlayFieldEntity& card) {
  return {card.playedCard().StackCardIndex, card.playedCard().OrderOnCurrentTrayCard};
}
}  // namespace

TEST_CASE("a tapped card that fits is played, another stays where it lies") {
  LevelFixture level(
      Deal({MakeCard(SIX, {-400, 0}), MakeCard(NINE, {0, 0}), MakeCard(SEVEN, {400, 0})}, {MakeCard(FIVE)}));
  level.Start();
  CHECK(level.World().maxVisibleStackCards().Value == 20);
  CHECK(level.World().maxStackWidth().Value == 380);
  CHECK(Place(level.Tray()) == std::pair(0, 0));

  level.Tap(level.BoardCard(1));
  // A NINE doesn't fit the FIVE on the tray.
  CHECK(!level.BoardCard(1).hasPlayedCard());
  level.Tap(level.BoardCard(0));
  CHECK(&level.Tray() == &level.BoardCard(0));
  CHECK(Place(level.Tray()) == std::pair(0, 1));
  // The refused tap is used up, so it can't play the card later, when the tray has changed.
  CHECK(!level.BoardCard(1).isTap());
  // The SEVEN fits only since the SIX came onto the tray.
  CHECK(level.BoardCard(2).isAvailableToPlay());
}

TEST_CASE("of two cards tapped at once one is played") {
  LevelFixture level(Deal({MakeCard(SIX, {-400, 0}), MakeCard(FOUR, {0, 0})}, {MakeCard(FIVE)}));
  level.Start();
  // Set without a tick, so this tap is still waiting when Tap adds the second. Either card would
  // fit the FIVE.
  level.BoardCard(0).isTap(true);
  level.Tap(level.BoardCard(1));
  CHECK(level.BoardCard(0).hasPlayedCard());
  CHECK(!level.BoardCard(1).hasPlayedCard());
}

TEST_CASE("a card tapped at once with the stack is played, and nothing is drawn beneath it") {
  LevelFixture level(Deal({MakeCard(SIX, {-400, 0}), MakeCard(KING, {0, 0})}, {MakeCard(FIVE), MakeCard(TWO)}));
  level.Start();
  level.World().isRequiredNextStackCard(true);
  level.Tap(level.BoardCard(0));
  // Still the run of stack card 0. Had the TWO been drawn, the first number would be 1.
  CHECK(Place(level.Tray()) == std::pair(0, 1));
  CHECK(!level.StackCard(1).hasPlayedCard());
}

TEST_CASE("a covered card opens when everything above it has left") {
  // The second and third lie on the first.
  LevelFixture level(
      Deal({MakeCard(KING, {0, 0}), MakeCard(SIX, {-100, 0}), MakeCard(SEVEN, {100, 0})}, {MakeCard(FIVE)}));
  level.Start();
  auto& below = level.BoardCard(0);
  CHECK(below.lockedByCards().EntitiesCreationIndex.size() == 2);
  CHECK(!level.BoardCard(1).hasLockedByCards());
  CHECK(level.BoardCard(1).locksCards().EntitiesCreationIndex == std::vector{0});
  // Depth counts layers from the bottom: 0 for a card that lies on nothing, 1 for one directly on
  // it.
  CHECK(below.treeDepth().Value == 0);
  CHECK(level.BoardCard(2).treeDepth().Value == 1);
  CHECK(!below.isOpened());
  level.Tap(level.BoardCard(1));
  // The SIX has left, but the SEVEN still covers the KING.
  CHECK(!below.isOpened());
  // A hidden card counts as gone, just like a played one.
  level.BoardCard(2).isHiddenCard(true);
  level.Tick();
  CHECK(below.isOpened());
  // Without its PlayedCard the SIX lies on the board again, and the KING has to close.
  level.BoardCard(1).RemovePlayedCard();
  level.Tick();
  CHECK(!below.isOpened());
}

TEST_CASE("a draw turns the next stack card onto the tray and names what was missed") {
  LevelFixture level(Deal({MakeCard(SIX, {-400, 0}), Wild({0, 0}), MakeCard(QUEEN, {400, 0})},
                          {MakeCard(FIVE), MakeCard(TWO), Wild()}));
  level.Start();
  level.World().isRequiredNextStackCard(true);
  level.Draw();  // two requests, one card
  CHECK(&level.Tray() == &level.StackCard(1));
  CHECK(Place(level.Tray()) == std::pair(1, 0));
  // With the FIVE on the tray the SIX and the wild card could have been played; the QUEEN
  // couldn't, so index 2 is absent.
  CHECK(level.World().requiredShakingCards().EntitiesCreationIndex == std::vector{0, 1});
  CHECK(!level.World().isRequiredNextStackCard());

  level.Tap(level.BoardCard(1));  // a wild card doesn't lengthen the run
  CHECK(Place(level.Tray()) == std::pair(1, 0));
  level.Draw();
  CHECK(&level.Tray() == &level.BoardCard(1));  // a wild card on the tray wants a card first
  // On a wild card even the QUEEN fits, and as an ordinary card it takes place 1 of the run.
  level.Tap(level.BoardCard(2));
  CHECK(Place(level.Tray()) == std::pair(1, 1));
  level.Draw();
  CHECK(level.Tray().isWildCard());
  level.Tap(level.BoardCard(0));
  LogCapture log;
  // Stack cards 0 to 2 have all been drawn, so this looks for index 3, logs the failure and leaves
  // the SIX on the tray.
  level.Draw();
  CHECK(log.Lines().back().ends_with("Cannot find next stack card with index 3"));
  CHECK(&level.Tray() == &level.BoardCard(0));
}

TEST_CASE("a blocked card leaves by itself when its steps are gone") {
  CardProperty mouse;
  mouse.AddonType = CardAddonType::MOUSE;
  LevelFixture level(
      Deal({mouse, MakeCard(SIX, {400, 0}), MakeCard(SEVEN, {-400, 0})}, {MakeCard(FIVE), MakeCard(TWO)}));
  level.Start();
  auto& blocked = level.BoardCard(0);
  blocked.isBlockCard(true);
  // Starts at 0. The next tick counts the SIX, whose UnblockStep names this card, and makes it 1.
  blocked.AddLeftBlockCardSteps(0);
  level.BoardCard(1).AddUnblockStep(blocked.id().Id);
  level.Tick();
  CHECK(blocked.leftBlockCardSteps().Value == 1);
  level.Tap(level.BoardCard(1));
  CHECK(blocked.isRequestAutoplayCard());
  level.World().isRequiredNextStackCard(true);  // refused: the player waits for the mouse
  CHECK(!level.World().isRequiredNextStackCard());
  // The SEVEN would fit the SIX, but the tap is refused while the mouse has yet to leave.
  // Afterwards the mouse is hidden without having come onto the tray, and the player may move
  // again.
  level.Tap(level.BoardCard(2));
  CHECK(!level.BoardCard(2).hasPlayedCard());
  CHECK(blocked.isHiddenCard());
  CHECK(&level.Tray() == &level.BoardCard(1));
  CHECK(!level.World().isDisallowPlayerStepByLogic());
}

TEST_CASE("a card needs every reason against it to go before it can be played") {
  // The SIX fits the FIVE, so nothing but the two flags can keep it from being played.
  LevelFixture level(Deal({MakeCard(SIX)}, {MakeCard(FIVE)}));
  level.Start();
  auto& card = level.BoardCard(0);
  card.isUnplayableCardByRopes(true);
  card.isUnplayableCardByScroll(true);
  level.Tick();
  CHECK(!card.isAvailableToPlay());
  card.isUnplayableCardByRopes(false);
  level.Tick();
  CHECK(!card.isAvailableToPlay());
  card.isUnplayableCardByScroll(false);
  level.Tick();
  CHECK(card.isAvailableToPlay());
}

TEST_CASE("the stack closes behind an extra card that is hidden") {
  LevelFixture level(Deal({}, std::vector(5, MakeCard(FIVE))));
  level.Start();
  auto& extra = level.StackCard(2);
  extra.AddExtraStackCard(0, 0);
  auto orders = [&] {
    std::vector<int> found;
    for (int i = 0; i < 5; ++i) found.push_back(level.StackCard(i).stackCard().Order);
    return found;
  };
  extra.isHiddenCard(true);
  // The hidden card keeps its order 2 and the one behind it moves up to the same number. This
  // happens without a tick, as does the way back.
  CHECK(orders() == std::vector{0, 1, 2, 2, 3});
  extra.isHiddenCard(false);
  CHECK(orders() == std::vector{0, 1, 2, 3, 4});
}

TEST_CASE("thick piles are measured at once") {
  Data::LevelPropertyBase deal = Deal({}, {MakeCard(FIVE)});
  // Neighbours lie one unit apart, so all 60 overlap and the last one's longest chain down has 59
  // steps. A measurement that followed every chain separately would double its work with each card
  // and never finish.
  for (int i = 0; i < 60; ++i) deal.Playfield.push_back(MakeCard(SIX, {i, 0}));
  LevelFixture level(deal);
  level.Start();
  CHECK(level.BoardCard(59).treeDepth().Value == 59);
}

/*
 * Plays short deals through the challenge systems and checks the progress index after taps, draws
 * and undos; the sprite names are checked without a level. The five, six and seven on the board
 * follow the four in the tray, so they can be tapped in that order. The cases differ mainly in
 * suits and in what the challenge asks for.
 */
#include <doctest/doctest.h>

#include "ecs/components/MetaFeatures.h"
#include "playfield/boosters/BoosterFixture.h"
#include "playfield/hooks/glade/ChallengeViewSystems.h"
#include "playfield/hooks/glade/GladeHook.h"

using namespace Features::Playfield;
using namespace Data::Cards;
using Data::Challange::ChallengeType;
using enum CardFaceType;
using CardSuitType::CLUBS, CardSuitType::DIAMONDS, CardSuitType::HEARTS, CardSuitType::SPADES;

namespace {

// A field that is left out asks for nothing, so kSeven takes a seven of any suit and colour.
constexpr CardValue kRed{.CardColor = CardSuitColorType::RED}, kAny{.CardColor = CardSuitColorType::WILD};
constexpr CardValue kSeven{.CardFace = SEVEN}, kSpade{.CardSuit = SPADES};

/// On the board lie a 5, a 6 and a 7 of these suits. The tray has a 4, and the stack a red 5.
Data::LevelPropertyBase ChallengeDeal(ChallengeType type, std::vector<CardValue> wanted,
                                      std::array<CardSuitType, 3> suits) {
  Data::LevelPropertyBase deal;
  // No test taps the king, so the board isn't empty after the three taps.
  deal.Playfield = {MakeCard(FIVE, {-400, 0}), MakeCard(SIX, {0, 0}), MakeCard(SEVEN, {400, 0}),
                    MakeCard(KING, {800, 0})};
  for (size_t i = 0; i < suits.size(); ++i) deal.Playfield[i].CardSuit = suits[i];
  deal.Stack = {MakeCard(FOUR), MakeCard(FIVE)};
  // Red on purpose: the drawn card has a wanted colour, so only its coming from the stack can keep
  // it from counting.
  deal.Stack[1].CardSuit = HEARTS;
  deal.Challenge = {std::move(wanted), type};
  return deal;
}

struct ChallengeLevel : BoosterFixture {
  explicit ChallengeLevel(Data::LevelPropertyBase deal) : BoosterFixture(std::move(deal)) {
    // The systems are bound before Start is called with the feature that uses them.
    GoldenGlade::InstallGladeHook(*Services);
    Start({Feature::CoreFeature, Feature::UndoFeature, Feature::GoldenGladeFeature});
  }
  int Progress() { return World().goldenGladeChallengeProgressIndex().Value; }
};

}  // namespace

TEST_CASE("a challenge counts its cards in their order, and an undo takes each step back") {
  using enum ChallengeType;
  struct Case {
    const char* Name;
    ChallengeType Type;
    std::vector<CardValue> Wanted;
    std::array<CardSuitType, 3> Suits;
    std::array<int, 3> Progress;
  };
  // In the second case the six of clubs is neither a seven nor red, so the run falls to 0, and the
  // seven can't start a new one. In the third the six of diamonds is no seven but is red, so the
  // index stays at 1 and the seven makes it 2. In the last the challenge is complete at 2, and the
  // seven of clubs no longer breaks the streak.
  for (auto& test : {Case{"others between", LEVEL, {kRed, kSeven}, {HEARTS, CLUBS, CLUBS}, {1, 1, 2}},
                     {"a broken run", STREAK, {kRed, kSeven}, {HEARTS, CLUBS, CLUBS}, {1, 0, 0}},
                     {"a run that begins anew", STREAK, {kRed, kSeven}, {HEARTS, DIAMONDS, CLUBS}, {1, 1, 2}},
                     {"out of order", LEVEL, {kSpade, kRed}, {HEARTS, CLUBS, SPADES}, {0, 0, 1}},
                     {"done for good", STREAK, {kAny, kSpade}, {HEARTS, SPADES, CLUBS}, {1, 2, 2}}}) {
    CAPTURE(test.Name);
    ChallengeLevel level(ChallengeDeal(test.Type, test.Wanted, test.Suits));
    for (int card = 0; card < 3; ++card) {
      level.Tap(level.BoardCard(card));
      CHECK(level.Progress() == test.Progress[size_t(card)]);
    }
    for (int card = 2; card >= 0; --card) {
      level.Undo();
      // Taking back a card must restore the value from before its tap, also where that tap changed
      // nothing. Before the first card it is 0.
      CHECK(level.Progress() == (card ? test.Progress[size_t(card - 1)] : 0));
    }
  }
}

TEST_CASE("a drawn card never counts, and breaks a streak") {
  for (auto type : {ChallengeType::LEVEL, ChallengeType::STREAK}) {
    ChallengeLevel level(ChallengeDeal(type, {kRed, kRed}, {HEARTS, CLUBS, CLUBS}));
    level.Tap(level.BoardCard(0));
    level.Draw();
    // The drawn five of hearts would fit the second red card. It leaves the level challenge at 1
    // and throws the streak back to 0, and the undo brings both to 1.
    CHECK(level.Progress() == (type == ChallengeType::LEVEL ? 1 : 0));
    level.Undo();
    CHECK(level.Progress() == 1);
  }
}

TEST_CASE("a big card counts with either of its values, and a colour card with its colour alone") {
  constexpr CardValue kRedSeven{.CardColor = CardSuitColorType::RED, .CardFace = SEVEN};
  auto progressWith = [](CardValue wanted, auto change) {
    // The second wanted card keeps the challenge open, so a result of 1 is a step and not the end.
    auto deal = ChallengeDeal(ChallengeType::LEVEL, {wanted, kAny}, {HEARTS, CLUBS, CLUBS});
    deal.Stack[0].CardSuit = HEARTS;
    change(deal.Playfield[0]);
    ChallengeLevel level(std::move(deal));
    level.Tap(level.BoardCard(0));
    // Without this a refused tap would also give 0, and the checks that expect 0 would pass for
    // the wrong reason.
    REQUIRE(level.BoardCard(0).hasPlayedCard());
    return level.Progress();
  };
  // Makes the five of hearts a seven of diamonds as well.
  auto big = [](auto& card) {
    card.CardFace2 = SEVEN;
    card.CardSuit2 = DIAMONDS;
  };
  auto red = [](auto& card) {
    card.CardFace = CardFaceType::NONE;
    card.ExtraType = CardExtraType::COLOR_CARD;
    card.ColorCardType = ColorCardType::RED;
  };
  CHECK(progressWith(kSeven, big) == 1);
  // Hearts is in one half and the seven in the other, and the halves must not be mixed.
  CHECK(progressWith({.CardSuit = HEARTS, .CardFace = SEVEN}, big) == 0);
  // The colour card has no face, yet its red is enough for a red seven.
  CHECK(progressWith(kRedSeven, red) == 1);
  CHECK(progressWith({.CardColor = CardSuitColorType::BLACK}, red) == 0);
}

TEST_CASE("the meter shows a suit rather than a face, and a colour behind either") {
  using namespace GoldenGlade::View;
  // The suit wins although a queen is given too, and the colour isn't part of a suit's name.
  CHECK(GetFaceName({CardSuitColorType::RED, HEARTS, QUEEN}) == "glade_meter_suit_hearts");
  CHECK(GetFaceName({.CardColor = CardSuitColorType::RED, .CardFace = QUEEN}) == "glade_meter_face_red_Q");
  CHECK(GetFaceName({.CardFace = TEN}) == "glade_meter_face_wild_10");
  CHECK(GetColorName({.CardFace = TEN}).empty());
  // A card wanted for its colour alone has no face picture, only the one for the colour.
  CHECK(GetFaceName(kAny).empty());
  CHECK(GetColorName(kAny) == "glade_meter_color_anycolor");
}

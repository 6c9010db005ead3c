#include "playfield/core/PlayRule.h"

#include <doctest/doctest.h>

#include "ecs/components/CardAddons.h"
#include "playfield/core/LevelFixture.h"
#include "playfield/core/SetCard.h"

using namespace Features::Playfield;
using namespace Data::Cards;

namespace {
CardProperty Parse(const std::string& text) {
  auto level = ParseJson<Data::LevelProperty>(R"({"Playfield":[{)" + text + "}]}");
  return level.Original.Playfield.at(0);
}
}  // namespace

TEST_CASE("which card may be played onto which") {
  const std::string ace = R"("CardSuit":"CLUBS","CardFace":"ACE")", king = R"("CardSuit":"HEARTS","CardFace":"KING")",
                    queen = R"("CardSuit":"CLUBS","CardFace":"QUEEN")", five = R"("CardSuit":"CLUBS","CardFace":"5")",
                    redFive = R"("CardSuit":"HEARTS","CardFace":"5")", wild = R"("ExtraType":"WILD")",
                    big = R"("CardSuit":"HEARTS","CardFace":"6","CardSuit2":"CLUBS","CardFace2":"QUEEN")",
                    red = R"("ExtraType":"COLOR_CARD","ColorCardType":"RED")",
                    black = R"("ExtraType":"COLOR_CARD","ColorCardType":"BLACK")", mouse = R"("AddonType":"MOUSE")",
                    cheese = R"("AddonType":"CHEESE")";
  struct Row {
    std::string First, Second;
    bool IsMatch;
  };
  for (auto& [first, second, isMatch] :
       {Row{king, ace, true}, Row{king, queen, true}, Row{queen, ace, false}, Row{five, redFive, false},
        Row{wild, wild, false}, Row{wild, five, true}, Row{wild, mouse, true}, Row{big, five, true},
        Row{big, king, true}, Row{big, queen, false}, Row{big, big, false}, Row{red, redFive, true},
        Row{red, five, false}, Row{red, black, true}, Row{red, big, true}, Row{black, big, false},
        Row{mouse, red, false}, Row{mouse, mouse, false}, Row{cheese, five, false}}) {
    CAPTURE(first);
    CAPTURE(second);
    Data::LevelPropertyBase deal;
    deal.Playfield = {Parse(first), Parse(second)};
    LevelFixture level(deal);
    level.Start();
    CHECK(Extensions::IsMatchToPlay(level.BoardCard(0), level.BoardCard(1)) == isMatch);
    CHECK(Extensions::IsMatchToPlay(level.BoardCard(1), level.BoardCard(0)) == isMatch);
  }
}

TEST_CASE("a card record becomes components") {
  struct Row {
    std::string Text;
    std::vector<int> Kinds;
    CardBackType Back;
  };
  using M = PlayFieldMatcher;
  using Back = CardBackType;
  for (auto& [text, kinds, back] :
       {Row{R"("CardFace":"5","CardSuit":"HEARTS")", {M::ClassicCard, M::NormalCard, M::CardSuitColor}, Back::DEFAULT},
        Row{R"("ExtraType":"WILD")", {M::WildCard, M::ExtraCard, M::NormalCard}, Back::WILD},
        Row{R"("ExtraType":"WILD","CardBack":"WILD_FRONT")", {M::WildCard}, Back::WILD_FRONT},
        Row{R"("ExtraType":"ADD_CARDS","NumberOfCardsToAdd":2)", {M::AddNCard}, Back::DEFAULT},
        Row{R"("AddonType":"SUICIDE","NumberOfMoves":7,"CardFace":"2")", {M::Bomb, M::ClassicCard}, Back::DEFAULT},
        Row{R"("AddonType":"FROG","CardFace":"2")", {M::Lily, M::PreferredLilyForJumpIn}, Back::LILY},
        Row{R"("AddonType":"MOUSE","CardBack":"MOUSE")", {M::Mouse, M::AlwaysShowFront}, Back::MOUSE},
        Row{R"("AddonType":"SURPRISE","ExtraType":"COLOR_CARD")", {M::SurpriseCard, M::ColorCard}, Back::SURPRISE},
        Row{R"("CardBack":"CARROT","ExtraType":"WILD")", {M::WildCard}, Back::WILD},
        Row{R"("CardBack":"CARROT","CardFace":"2")", {M::CarrotCard}, Back::CARROT}}) {
    CAPTURE(text);
    PlayFieldContext world;
    auto& card = world.CreateEntity();
    Extensions::SetCard(card, Parse(text));
    for (int kind : kinds) CHECK(card.Has(Common::Ecs::Kind(kind)));
    CHECK(card.cardBack().CardBack == back);
  }
  CHECK_THROWS_AS(
      [] {
        PlayFieldContext world;
        Extensions::SetCard(world.CreateEntity(), Parse(R"("AddonType":77)"));
      }(),
      ArgumentOutOfRange);
}

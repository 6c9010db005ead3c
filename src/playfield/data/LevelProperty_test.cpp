/*
 * Checks how the text of a level becomes a LevelProperty and turns back into text, and how one
 * deal is copied into another. ReadCard gives the cases a card made from a few members, and
 * FailureOf gives them the reason why a text was refused. The cases build their own data and share
 * no state, so they can run in any order.
 */
#include "playfield/data/LevelProperty.h"

#include <doctest/doctest.h>

using namespace Features::Playfield::Data;
using namespace Cards;

namespace {
// The members are pasted between the braces of a single board card, so an empty string reads
// {"Playfield":[{}]} and gives a card of defaults. REQUIRE ends the case before element 0 is
// touched if the count is wrong.
CardProperty ReadCard(const std::string& members) {
  auto level = ParseJson<LevelProperty>(R"({"Playfield":[{)" + members + "}]}");
  REQUIRE(level.Original.Playfield.size() == 1);
  return level.Original.Playfield[0];
}
// A text that is read without trouble gives an empty string, which matches none of the endings
// expected below, so an unexpected success fails the check.
std::string FailureOf(const std::string& json) {
  try {
    ParseJson<LevelProperty>(json);
  } catch (JsonError& error) {
    return error.what();
  }
  return "";
}
bool EndsWith(const std::string& text, std::string_view end) { return text.ends_with(end); }
}  // namespace

TEST_CASE("what a level does not say is as the game expects it") {
  auto deal = ParseJson<LevelProperty>("{}").Original;
  CHECK(deal.SimulateBoundStack == 10);
  CHECK(deal.SimulateBoundPlayfield == 5);
  CHECK(deal.MaxVisibleCardsCount() == 20);
  CHECK(deal.HasUndo);
  CHECK(!deal.FrogProperty);
  auto card = ReadCard("");
  CHECK(card.CardFace == CardFaceType::NONE);
  // -1 stands for no rope, because 0 is already the index of a card.
  CHECK(card.ConnectedCardIndex == -1);
  CHECK(card.RopeLengthFactor == 1);
}

TEST_CASE("faces, backs and places are read as levels have them") {
  struct Row {
    const char* Text;
    CardFaceType Face;
  };
  // 2 and 10 mean the printed faces TWO and TEN, while 0, 1 and 11 count from ACE as 0 and give
  // ACE, TWO and QUEEN. So "1" and "2" are the same face.
  for (auto [text, face] :
       {Row{R"("10")", CardFaceType::TEN}, Row{"10", CardFaceType::TEN}, Row{R"("2")", CardFaceType::TWO},
        Row{R"("1")", CardFaceType::TWO}, Row{R"("0")", CardFaceType::ACE}, Row{R"("11")", CardFaceType::QUEEN},
        Row{R"("KING")", CardFaceType::KING}, Row{"null", CardFaceType::NONE}}) {
    CAPTURE(text);
    CHECK(ReadCard(R"("CardFace":)" + std::string(text)).CardFace == face);
  }
  // Inside a card the case of a name does not matter and an unknown member is skipped with all it
  // holds. At the top of a level both are refused, as the failures below show.
  CHECK(ReadCard(R"("cardface":"ACE","later":[1,{}])").CardFace == CardFaceType::ACE);
  CHECK(ReadCard(R"("CardBack":"CHECKPOINT")").CardBack == CardBackType::WILD);
  CHECK(ReadCard(R"("CardBack":"CARROT")").CardBack == CardBackType::CARROT);
  CHECK(ReadCard(R"("Position":[])").Position == glm::vec2(0, 0));
  CHECK(ReadCard(R"("Position":[5])").Position == glm::vec2(5, 0));
  CHECK(ReadCard(R"("Position":[5,6,7])").Position == glm::vec2(5, 6));
}

TEST_CASE("a level that cannot be read says why") {
  CHECK(EndsWith(FailureOf(R"({"name":"x"})"), "Missed property processing name"));
  CHECK(EndsWith(FailureOf(R"({"":1})"), "Missed property processing "));
  CHECK(EndsWith(FailureOf(R"({"Stack":[{"CardFace":"A"}]})"), "Cannot read type CardFaceType"));
  CHECK(EndsWith(FailureOf(R"({"Stack":[{"CardBack":"x"}]})"), "Cannot read type CardBackType"));
}

TEST_CASE("a level comes back from its own text") {
  // Some names differ from the members they fill: StreakPropertiesList goes to StreakList and
  // mRewardsCount to RewardsCount.
  auto level = ParseJson<LevelProperty>(R"({"Name":"t1","Playfield":[{"CardFace":"5","CardSuit":"HEARTS",
    "Position":[0.5,-100]}],"Stack":[{"GroupIndex":1}],"Groups":[{"DrawType":"SUIT"}],"Distribution":[0,55],
    "Streaks":[{"StreakPropertiesList":[{"StreakType":"WILD","BoneProperty":{"Type":"ON","Count":2}}]}],
    "CodeBreakers":[{"Direction":"LEFT","CardValues":[{"CardFace":"2"}]}],"Challenge":{"ChallengeType":"STREAK"},
    "BoneRewards":[{"Rewards":[{"RewardType":"UNDO","BonesCount":1,"mRewardsCount":3}]}],
    "Alternatives":[{"Name":"other"}]})");
  CHECK(level.Original.CodeBreakers.at(0).CardValues.at(0).CardFace == CardFaceType::TWO);
  CHECK(level.Original.Streaks.at(0).StreakList.at(0).BoneProperty->Count == 2);
  CHECK(level.Alternatives.at(0).Name == "other");
  auto written = ToJson(level);
  // The backslashes belong to the output: a level is written as one JSON string with its quotes
  // escaped, and ParseJson accepts that form as well as a plain object.
  CHECK(written.find(R"(\"CardFace\":\"5\")") != written.npos);
  auto again = ParseJson<LevelProperty>(written);
  CHECK(ToJson(again) == written);
  // Equal texts alone would not show that a value was written at all, so one deep value is checked
  // too.
  CHECK(again.Original.BoneRewards.at(0)->Rewards.at(0)->RewardsCount == 3);

  auto alone = ToJson(LevelProperty());
  CHECK(EndsWith(alone, R"(, \"Alternatives\":[] }")"));
  CHECK(ParseJson<LevelProperty>(R"({"Alternatives":null})").Alternatives.empty());
}

TEST_CASE("a copied deal shares nothing with its original and keeps its own extra cards") {
  LevelPropertyBase deal, copy;
  deal.Playfield.resize(3);
  deal.Playfield[1].CardFace = CardFaceType::SIX;
  deal.RestoredBoneRewards = std::make_shared<Bones::BoneRewardsProperty>();
  deal.RestoredBoneRewards->Rewards.push_back(std::make_shared<Bones::BoneRewardsElementProperty>());
  deal.LastFaceType = CardFaceType::SIX;
  deal.HasUndo = false;
  deal.CarrotCardsAmount = 3;
  deal.ExtraCardsByAddNCard.resize(1);
  // Five cards must shrink to three, which shows that the board is replaced and not appended to.
  copy.Playfield.resize(5);
  copy.ExtraCardsByAddNCard.resize(2);
  copy.CopyFrom(deal);
  CHECK(copy.Playfield.size() == 3);
  CHECK(copy.Playfield[1].CardFace == CardFaceType::SIX);
  CHECK(copy.LastFaceType == CardFaceType::SIX);
  CHECK(!copy.HasUndo);
  // The empty deal above shows 20 cards; the 3 carrot cards that were copied bring it to 17.
  CHECK(copy.MaxVisibleCardsCount() == 17);
  CHECK(copy.ExtraCardsByAddNCard.size() == 2);
  // The rewards and each element are held by shared pointers, so both levels must be cloned for
  // this write to stay out of the original.
  copy.RestoredBoneRewards->Rewards[0]->Collected = true;
  CHECK(!deal.RestoredBoneRewards->Rewards[0]->Collected);
}

/*
 * Tests the queries on cards and deals with data built in memory rather than read from text.
 * Larger sets of inputs stand as rows of a table, and CAPTURE names the row when a check in the
 * loop fails. The board case changes one deal step by step, so its checks depend on the lines
 * before them.
 */
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "common/player/queries/CropQueries.h"
#include "playfield/data/CardQueries.h"
#include "playfield/data/LevelQueries.h"

using namespace Features::Playfield::Data;
using namespace Cards;
using namespace Extensions;

namespace {
// All but the position is default, so such a card raises no feature except by where it lies.
CardProperty At(float x, float y = 0) {
  CardProperty card;
  card.Position = {x, y};
  return card;
}
}  // namespace

TEST_CASE("faces are neighbours around the king") {
  using enum CardFaceType;
  struct Row {
    CardFaceType Original, Compared;
    bool IsMatch;
  };
  // Faces match when they are one step apart, in either direction and across KING and ACE. A face
  // does not match itself, apart from NONE, which matches nothing else.
  for (auto [original, compared, isMatch] :
       {Row{KING, ACE, true}, Row{ACE, KING, true}, Row{KING, QUEEN, true}, Row{FIVE, FIVE, false},
        Row{FIVE, SEVEN, false}, Row{NONE, NONE, true}, Row{NONE, ACE, false}, Row{ACE, NONE, false}}) {
    CAPTURE(ToText(original));
    CAPTURE(ToText(compared));
    CHECK(IsMatchToPlay(original, compared) == isMatch);
  }
  CHECK(GetCardFaceWithDelta(KING, 1) == ACE);
  CHECK(GetCardFaceWithDelta(ACE, -1) == KING);
  // Thirteen steps are a full round, so -14 from TWO ends one step back, at ACE.
  CHECK(GetCardFaceWithDelta(TWO, -14) == ACE);
  CHECK(GetCardFaceWithDelta(SIX, 13) == SIX);
  CHECK(GetCardFaceWithDelta(NONE, 2) == NONE);
  CHECK(GetStringValue(TEN) == "10");
  CHECK(GetStringValue(QUEEN) == "Q");
  CHECK(GetStringValue(NONE) == "undefined");
}

TEST_CASE("every kind of card has an index") {
  for (int index = 0; index < CardConstants::CountCardsInDeckWExtraCards; ++index) {
    CardProperty card;
    SetCardType(card, index);
    // Coming back to the same number for the whole range also proves that no two indices share a
    // kind of card.
    CHECK(GetCardTypeIndex(card) == index);
  }
  CardProperty card;
  CHECK(GetCardTypeIndex(card) == -1);
  // 37 is 2 * 13 + 11, and QUEEN is face 11 when ACE is 0.
  SetCardType(card, 37);
  CHECK(card.CardSuit == CardSuitType::HEARTS);
  CHECK(card.CardFace == CardFaceType::QUEEN);
  SetCardType(card, 53);
  CHECK(card.ExtraType == CardExtraType::ADD_CARDS);
  // The face is left over from index 37: an extra card is told by its ExtraType, and SetCardType
  // does not clear the face.
  CHECK(card.CardFace == CardFaceType::QUEEN);
  // The capture has to exist before the call whose error it counts.
  LogCapture log;
  SetCardType(card, 56);
  CHECK(!IsCardValid(card));
  CHECK(log.Lines(LogLevel::Error).size() == 1);
}

TEST_CASE("a board needs what its cards need") {
  LevelPropertyBase deal;
  deal.CodeBreakers.resize(1);
  // The code breaker does not count, because the board has no cards yet.
  CHECK(!GetLevelFeatures(deal).HasAnyFeature());

  deal.CodeBreakers.clear();
  deal.Playfield = {At(0), At(2048 - 176.9f)};  // outlines from end to end just fit
  CHECK(!GetLevelFeatures(deal).HasAnyFeature());
  deal.Playfield[1].Position.x += 1;
  CHECK(GetLevelFeatures(deal).HasScrolling);
  deal.Playfield[1] = At(0, 600);
  CHECK(GetLevelFeatures(deal).HasLadder);

  CardProperty surprise = At(0);
  surprise.CardBack = CardBackType::SURPRISE;
  surprise.ExtraType = CardExtraType::WILD;
  surprise.ConnectedCardIndex = 1;
  deal.Playfield = {surprise};
  // Comparing the whole record shows that neither the wild card nor the rope of the hidden card
  // raised a flag.
  LevelFeatures onlySurprise;
  onlySurprise.HasSurpriseCards = true;
  CHECK(GetLevelFeatures(deal) == onlySurprise);

  // With an ordinary back the same card shows its traits, and cheese alone is enough for HasMouse.
  surprise.CardBack = CardBackType::DEFAULT;
  surprise.AddonType = CardAddonType::CHEESE;
  deal.Playfield = {surprise};
  auto features = GetLevelFeatures(deal);
  CHECK(features.HasExtraWildCards);
  CHECK(features.HasMouse);
  CHECK(features.HasConnectedCards);
  CHECK(HasWildCard(deal));
  CHECK(HasConnectedCardsInViewport(deal));
}

TEST_CASE("boosters are offered once the player knows them") {
  struct Row {
    int Current, Latest;
    bool IsAlternative, HasWild, HasPlus5, HasUndo;
  };
  // In the first row 4 is past the levels for undo and plus 5, but 4 and 5 are both below 6 for
  // the wild card. The third row keeps undo and plus 5 at level 1 only because the level is an
  // alternative. The fourth is a replay: 9 unlocks the wild card, while plus 5 still goes by the
  // current level 2.
  for (auto [current, latest, isAlternative, hasWild, hasPlus5, hasUndo] :
       {Row{4, 5, false, false, true, true}, Row{1, 1, false, false, false, false}, Row{1, 1, true, false, true, true},
        Row{2, 9, false, true, false, true}, Row{6, 6, false, true, true, true}}) {
    CAPTURE(current);
    CAPTURE(latest);
    Common::PlayerData player;
    player.LevelIndex = Common::GetCropLevelIndex(Common::MainMapLevelNumber(current));
    auto index = Common::GetCropLevelIndex(Common::MainMapLevelNumber(latest));
    // LevelIndex sets the current level, the enabled entry the latest one. The crops are expanded
    // first so that this entry is there to be enabled.
    Common::ExpandCropsPlayed(player, index);
    Common::GetPlayerLevelProperty(player, index)->IsEnabled = true;
    LevelPropertyBase deal;
    deal.UsesAlternativeLevel = isAlternative;
    // One player record serves as both the player part and the crop part.
    SetupUnusedLevelFeatures(deal, player, player);
    CHECK(deal.HasCornerWildCard == hasWild);
    CHECK(deal.HasPlus5 == hasPlus5);
    CHECK(deal.HasUndo == hasUndo);
  }
}

TEST_CASE("small questions about levels") {
  CHECK(GetScrollLadderPageIndex(700) == 0);
  CHECK(GetScrollLadderPageIndex(700.5f) == 1);
  CHECK(GetScrollLadderPageIndex(1784) == 1);
  CHECK(GetScrollLadderPageIndex(1785) == 2);

  Streaks::StreakElementProperty streak;
  streak.StreakType = Streaks::StreakType::WILD;
  CHECK(GetStreakNumberOfCards(&streak) == 6);
  streak.StreakType = Streaks::StreakType::NONE;
  CHECK(GetStreakNumberOfCards(&streak) == 0);
  CHECK(GetStreakNumberOfCards(nullptr) == 5);

  // The samples differ only in count or in being collected, so each comparison below turns on a
  // single value.
  auto rewards = [](int count, bool isCollected) {
    Bones::BoneRewardsProperty made;
    made.Rewards.push_back(std::make_shared<Bones::BoneRewardsElementProperty>());
    made.Rewards[0]->RewardsCount = count;
    made.Rewards[0]->Collected = isCollected;
    return made;
  };
  Bones::BoneRewardsProperty none;
  auto open = rewards(2, false), collected = rewards(2, true), more = rewards(3, false);
  CHECK(IsAllBoneRewardsCollected(&none));
  CHECK(IsAllBoneRewardsCollected(&collected));
  CHECK(!IsAllBoneRewardsCollected(&open));
  CHECK(EqualsWithoutCollected(&open, &collected));
  CHECK(!EqualsWithoutCollected(&open, &more));
  // Null stands for an empty list, which differs from a list with one reward.
  CHECK(!EqualsWithoutCollected(&open, nullptr));
}

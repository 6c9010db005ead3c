/*
 * Checks the tolerance of level comparison from both sides, with one small level parsed from JSON.
 * First a copy that went through text collects changes that must not count, then single changes
 * that must count are tried on fresh copies.
 */
#include "playfield/data/LevelComparison.h"

#include <doctest/doctest.h>

using namespace Features::Playfield::Data;
using Extensions::IsSame;

TEST_CASE("a level is the same after it was written and read, and another after a change that counts") {
  auto level = ParseJson<LevelProperty>(R"({"Name":"t","DealDuration":0.3,"Playfield":[{"Position":[0.1,-7]},{}],
    "Stack":[{}],"Streaks":[{"StreakPropertiesList":[{"BoneProperty":{"Type":"ON"}}]}],"StarLimits":[0.1,0.7,1.1],
    "BoneRewards":[{"Rewards":[{"RewardType":"UNDO","BonesCount":1}]}],"SurpriseCards":{},
    "Challenge":{"CardValues":[{"CardFace":"2"}]}})");
  auto same = ParseJson<LevelProperty>(ToJson(level));
  CHECK(IsSame(level, same));
  // These changes pile up on one copy: the shift of 0.005 stays under the limit of 0.01, and the
  // emptied stack is skipped as a missing list.
  auto& deal = same.Original;
  deal.BoneRewards[0]->Rewards[0]->Collected = true;
  deal.Playfield[0].ColorCardType = Cards::ColorCardType::RED;
  deal.Playfield[0].Position.x += 0.005f;
  deal.Stack.clear();
  deal.HasWinStreak = true;
  CHECK(IsSame(level, same));

  // Takes a new deep copy for each change, so that no failure can come from an earlier one.
  auto isSameAfter = [&](auto change) {
    auto other = DeepCopy(level);
    change(other.Original);
    return IsSame(level, other);
  };
  // Shows that copying alone changes nothing; otherwise the negative checks below would prove
  // little.
  CHECK(isSameAfter([](auto&) {}));
  CHECK(!isSameAfter([](auto& other) { other.Playfield[0].Position.x += 0.02f; }));
  // Cuts two cards to one; both lists are still filled, so unlike the emptied stack their lengths
  // count.
  CHECK(!isSameAfter([](auto& other) { other.Playfield.resize(1); }));
  CHECK(!isSameAfter([](auto& other) { other.StarLimits[1] = 0.71f; }));
  CHECK(!isSameAfter([](auto& other) { other.Streaks[0].StreakList[0].BoneProperty.reset(); }));
  CHECK(!isSameAfter([](auto& other) { other.SurpriseCards.reset(); }));
  CHECK(!IsSame(Challange::ChallengeProperty(), Challange::ChallengeProperty()));
}

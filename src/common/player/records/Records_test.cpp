/*
 * Checks the stored form of the player records against fixed texts and values. One part walks the
 * field tables to find clashing keys, another sends a player through reading, writing and deep
 * copying, and the rest pins down small value types such as crops and level numbers. The cases
 * share no state, so they can run in any order. Several expected texts describe data that already
 * exists in storage, so a failure here usually means that the format has changed.
 */
#include <doctest/doctest.h>

#include <set>

#include "common/player/configs/LuckyWheelConfig.h"
#include "common/player/records/ChangeLog.h"
#include "common/player/records/Config.h"
#include "common/player/records/CostRecords.h"
#include "common/player/records/DailyRecords.h"
#include "common/player/records/GoldBlastRecords.h"
#include "common/player/records/MainData.h"
#include "common/player/records/MiniGameRecords.h"
#include "common/player/records/MissionRecords.h"
#include "common/player/records/PackageServiceState.h"
#include "common/player/records/PiggyRecords.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/SocialRecords.h"
#include "common/player/records/TutorialRecords.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/records/VideoAdRecords.h"
#include "common/player/records/ZavData.h"
#include "common/player/world/MainMapLevelNumber.h"

using namespace Common;

// Walks the field tables depth first. The caller's seen set is shared by the whole walk, so each
// class is checked once and records that refer to each other can't cause endless recursion.
static void CheckNames(const ClassInfo& info, std::set<const ClassInfo*>& seen) {
  if (!seen.insert(&info).second) return;
  std::set<std::string_view> names;
  for (auto& field : info.Fields) {
    CAPTURE(info.Name);
    CAPTURE(field.Name);
    // A field that is never written can't put its key into the output a second time, so it may
    // share a name with another field. For the rest, insert reports false on a repeated name.
    if (field.When != Write::Never) CHECK(names.insert(field.Name).second);
    // Peels off containers until the innermost element type is left, since a list has no class of
    // its own and its records would otherwise go unchecked.
    auto* type = field.Type;
    while (type->Element) type = &type->Element();
    if (type->Class) CheckNames(type->Class(), seen);
  }
}

TEST_CASE("no record has two members of one name") {
  std::set<const ClassInfo*> seen;
  for (auto* info :
       {&ClassOf<PlayerData>(), &ClassOf<UnsyncedData>(), &ClassOf<PurchaseMissionDto>(),
        &ClassOf<RegularPromoMissionDto>(), &ClassOf<LeagueData>(), &ClassOf<SocialData>(), &ClassOf<Costs>(),
        &ClassOf<ChangeLog>(), &ClassOf<MainData>(), &ClassOf<LuckyWheelConfigData>()}) {
    CheckNames(*info, seen);
  }
  // Guards against an empty success: if the walk stopped descending, seen would hold just the ten
  // roots above and no name clash in a nested record could be found.
  CHECK(seen.size() > 80);
}

TEST_CASE("a new player's record") {
  std::string text = ToJson(PlayerData());
  // Pins the order of the first keys and the number style too: integers are written as 0,
  // floating-point members as 0.0.
  CHECK(text.starts_with(
      R"({"Version":0,"Credits":0,"FirstStartTimestamp":0.0,"Timestamp":0.0,"VipPoints":0,"Gems":0,)"));
  // These defaults are written although nobody set them, including -1 and false. The closing brace
  // in the last text also requires IsMigratedToTarnu to be the final key.
  for (auto written : {R"("GladeScreenIndex":-1,)", R"("CreditsMultiplierFactor":1.0,)", R"("GDPRVersionAccepted":-1,)",
                       R"("BoosterRemoveSuicide":0,)", R"("IsMigratedToTarnu":false})"}) {
    CAPTURE(written);
    CHECK(text.contains(written));
  }
  // These are searched for without quotes, so a longer key that merely contains one of them would
  // fail the check as well.
  for (auto left :
       {"AppVersion", "CropsPlayed", "FreeUndo", "MissionsV4", "DoubleHarvestTimeActive", "TutorialFlags"}) {
    CAPTURE(left);
    CHECK(!text.contains(left));
  }
}

TEST_CASE("the player's record survives storing") {
  // The credits are 2^53 + 1, which a double can't hold; a detour through floating point would
  // turn the final 3 into a 2.
  std::string_view stored =
      R"({"Version":2,"Credits":9007199254740993,"BoosterWildDrop":3,"CropsPlayed":[{"Id":0,"LevelsPlayed":)"
      R"([{"IsEnabled":true,"NumWon":2,"BoneRewardsProperty":{"Rewards":[{"RewardType":"COINS","BonesCount":3}]}}]}],)"
      R"("PurchaseDataV2":[{"packIndex":"PIGGY","validationType":2,"timestamp":5}],)"
      R"("SuperLuckyWheelRestoreData":{"SuperLuckyWheelRestoreState":"PURCHASED"},"LevelIndex":null,)"
      R"("MissionsV4":{"regularGroupData0":{"regularMissions":[{"missionType":"levels_in_row","bonusUID":"1"},)"
      R"({"missionType":null}]}},)"
      R"("TournamentProperties":{"remainingCardTutorialRequired":false,"tournamentLuckyCard":{)"
      R"("tournament_lucky_card_face_type":3,"other":1}},"DoubleHarvestTimeActive":true,"FromTheFuture":{"a":[1]}})";
  PlayerData player;
  // Set beforehand to show that a stored null resets the member to its default instead of leaving
  // the old value in place.
  player.LevelIndex = {3, 4};
  Populate(stored, player);
  CHECK(player.LevelIndex == CropLevelIndex());
  // The stored text says true, yet the member stays false: this key is neither taken in nor
  // written out.
  CHECK(!player.DoubleHarvestTimeActive);
  // Reading fills in a crop's members, but that must not count as a change by the player.
  CHECK(!player.CropsPlayed[0]->IsDirty());
  CHECK(player.PurchaseDataV2[0]->PackIndex == ShopProductIndex::PIGGY);
  CHECK(player.MissionsData->RegularGroupData0->RegularMissionsRow[0]->MissionType == MissionType::LevelsInRow);
  CHECK(!player.TournamentProperties->RemainingCardTutorialRequired);
  // The stored text has no key for this member, so the default from construction survives although
  // its neighbour was overwritten.
  CHECK(player.TournamentProperties->IsRulesPopupRequired);
  CHECK(player.TournamentProperties->TournamentLuckyCard->IsValid());

  std::string written = ToJson(player);
  // The output isn't compared with the input, because "PIGGY" becomes 19 and 2 becomes "VALID".
  // The unknown key FromTheFuture has to come through intact.
  for (auto part : {R"("Credits":9007199254740993)", R"("validationType":"VALID")", R"("packIndex":19)",
                    R"("SuperLuckyWheelRestoreState":"PURCHASED")", R"("missionType":"levels_in_row")",
                    R"("FromTheFuture":{"a":[1]})", R"("RewardType":"COINS")"}) {
    CAPTURE(part);
    CHECK(written.contains(part));
  }
  // Once written, the text is stable: another reading and writing changes nothing.
  CHECK(ToJson(ParseJson<PlayerData>(written)) == written);

  PlayerData copy = DeepCopy(player);
  CHECK(ToJson(copy) == written);
  // Levels are held by shared pointers, so an ordinary copy would let this change reach the first
  // player. The check below proves that the copy owns its nested objects.
  copy.CropsPlayed[0]->LevelsPlayed[0]->NumWon = 7;
  copy.MissionsData->RegularGroupData0 = nullptr;
  CHECK(ToJson(player) == written);
}

TEST_CASE("the wallet by kinds") {
  PlayerData player;
  player.Set(RewardSkuId::DoubleCredits, 5);
  player.Set(RewardSkuId::PowerUpWildDrop, INT32_MAX);
  CHECK(player.CreditsMultiplierRounds == 5);
  CHECK(player.Get(RewardSkuId::PowerUpWildDrop) == INT32_MAX);
  // The ll suffix makes the sum 2147483648 in 64 bits, as plain int arithmetic would overflow
  // before the call. The refused value must leave the earlier amount untouched, which the next
  // check confirms.
  CHECK_THROWS_AS(player.Set(RewardSkuId::PowerUpWildDrop, INT32_MAX + 1ll), OverflowError);
  CHECK(player.PowerUpWildDrop == INT32_MAX);
  // Not every kind can be fetched through Get: Gems is rejected with an exception rather than
  // answered with 0.
  CHECK_THROWS_AS(player.Get(RewardSkuId::Gems), ArgumentOutOfRange);
}

TEST_CASE("levels know whether they changed") {
  PlayerCropProperty crop;
  crop.LevelsPlayed.push_back(std::make_shared<PlayerLevelProperty>());
  crop.SetCropType(CropType::WHEAT);
  // Neither appending a level directly to the list nor setting the crop type marks the crop as
  // changed.
  CHECK(!crop.IsDirty());
  auto bones = std::make_shared<BoneRewardsProperty>();
  bones->Rewards.push_back(std::make_shared<BoneRewardsElementProperty>());
  crop.LevelsPlayed[0]->BoneRewardsPropertyAlternative = bones;
  crop.SetNoDirty();
  CHECK(!crop.IsDirty());
  // The local pointer and the level share one object, so this edit sits three steps below the
  // crop: level, bones, element. IsDirty has to look all the way down to notice it.
  bones->Rewards[0]->Collected = true;
  CHECK(crop.IsDirty());
  crop.SetNoDirty();
  crop.WheelPlayed = false;
  CHECK(crop.IsDirty());
}

TEST_CASE("crops stand in texts by name, also by former ones") {
  struct Case {
    const char* Text;
    CropType Crop;
  };
  // An upper-case name with a space is accepted for MONKEY_ORANGE, but matching is case-sensitive,
  // and an unmatched text gives NONE instead of an error. A number is read as the enum value.
  for (auto [text, crop] : {Case{"\"CARROT\"", CropType::CARROT}, Case{"\"MONKEY ORANGE\"", CropType::MONKEY_ORANGE},
                            Case{"\"Monkey Orange\"", CropType::NONE}, Case{"207", CropType::SOYBEAN},
                            Case{"\"VIP_GOLD\"", CropType::VIP_GOLD}}) {
    CAPTURE(text);
    CHECK(ParseJson<CropType>(text) == crop);
  }
  // Numbers are accepted from stored texts, so a crop inserted earlier in the enum would shift the
  // later ones and change what old data means.
  CHECK(static_cast<int>(CropType::MOONWALKER) == 469);
  CHECK(ToJson(CropType::SOYBEAN) == "\"SOYBEAN\"");
  CHECK(ToJson(CropType::NONE) == "\"NONE\"");
}

TEST_CASE("level numbers") {
  CHECK(MainMapLevelNumber::First + 4 == MainMapLevelNumber(5));
  CHECK(MainMapLevelNumber(7) - MainMapLevelNumber(3) == 4);
  // Negative, unreadable, null and wrongly typed input all end as 0, while digits inside a string
  // still count: "12" gives 12.
  for (auto [text, number] : {std::pair("-4", 0), {"\"12\"", 12}, {"\"x\"", 0}, {"null", 0}, {"{}", 0}, {"7", 7}}) {
    CAPTURE(text);
    CHECK(ParseJson<MainMapLevelNumber>(text).Number() == number);
  }
  CHECK(ToJson(MainMapLevelNumber(-3)) == "0");
}

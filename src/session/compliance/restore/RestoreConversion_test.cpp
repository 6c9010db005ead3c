/*
 * Checks how a bonus in JSON turns into rewards, prices, shown entries, popup visibility and event
 * fields. Convert builds a player with fixed balances and runs the real conversion; Listed turns
 * the resulting lists into short texts that the cases compare.
 */
#include "session/compliance/restore/RestoreConversion.h"

#include <doctest/doctest.h>

#include "common/player/records/MissionRecords.h"

using namespace Features::Compliance;

namespace {

// Fixed balances behind the expected values: 5 undos, 150 mission points, 60000 milliseconds of
// turbo harvest, 4 gems, and 1500 credits unless a case says otherwise. There is no deco currency
// balance.
RestoreData Convert(std::string_view json, std::int64_t credits = 1500) {
  Common::PlayerData player;
  player.Credits = credits;
  player.FreeUndo = 5;
  player.FarmerPassData = std::make_shared<Common::FarmerPassData>();
  player.FarmerPassData->MissionPointsBalance = 150;
  Common::Bonus bonus;
  bonus.Id = 9;
  bonus.AdditionalData = ParseJson<decltype(bonus.AdditionalData)>(json);
  // Milestone 3 is worth 300 points, so a player with 150 is given 150 more.
  auto target = [](int milestone) { return milestone * 100; };
  return ConvertToRestoreData(bonus,
                              {.Player = player, .TurboMilliseconds = 60'000, .Gems = 4, .TargetOfMilestone = target});
}

/// " Credits:500" for each.
template <class T>
std::string Listed(const std::vector<Ref<T>>& transactions) {
  std::string text;
  for (auto& each : transactions) {
    // A reward without an amount, such as a deco item, is listed by its kind alone.
    auto* counted = dynamic_cast<Common::ITransactionWithAmount*>(each.get());
    text += (text.empty() ? "" : " ") + ToText(each->Kind) + (counted ? ":" + std::to_string(counted->Amount) : "");
  }
  return text;
}

}  // namespace

TEST_CASE("a restore gives and takes by what the player has") {
  struct Case {
    const char* Json;
    std::string Rewards, Prices, Shown;
    // Raised in one row to exceed 32 bits: 4294968000 - 4294970000 must still come out as -2000.
    std::int64_t Credits = 1500;
  };
  // Some rows expect silence: credits that aren't an object are ignored, and addDecoCurrency does
  // nothing as Convert gives no such balance. Taking 2 hours of turbo harvest costs only the 60000
  // milliseconds that are left.
  for (auto& test : std::initializer_list<Case>{
           {R"({"credits":{"setCredits":1000}})", "", "Credits:500", ""},
           {R"({"credits":{"setCredits":1500,"addCredits":200}})", "Credits:200", "", "Credits:200"},
           {R"({"credits":{"addCredits":-3000}})", "", "Credits:1500", ""},
           {R"({"credits":{"setCredits":4294968000}})", "", "Credits:2000", "", 4'294'970'000},
           {R"({"credits":{"addCredits":9000000000}})", "Credits:2147483647", "", "Credits:2147483647"},
           {R"({"credits":5})", "", "", ""},
           {R"({"turboHarvest":{"add":2}})", "TurboHarvest:7200000", "", "TurboHarvest:7200000"},
           {R"({"turboHarvest":{"add":-2}})", "", "TurboHarvest:60000", ""},
           {R"({"inGames":{"addUndos":-2},"boosters":{"suicide":1}})", "PowerUpRemoveBombs:1", "FreeUndo:2",
            "FreeUndo:-2 PowerUpRemoveBombs:1"},
           {R"({"myFarm":{"decoItemId":7,"setGems":10,"addDecoCurrency":3}})", "Gems:6 DecoItem", "",
            "Gems:6 DecoItem"},
           {R"({"farmerPass":{"addGoldenTicket":true}})", "GoldenTicket:1", "", "GoldenTicket:1"},
           {R"({"farmerPass":{"setMilestone":3}})", "MissionPoints:150", "", ""},
           {R"({"farmerPass":{"setMilestone":0}})", "", "MissionPoints:150", ""},
           {R"({"farmerPass":{"addMissionPoints":20}})", "MissionPoints:20", "", "MissionPoints:20"}}) {
    CAPTURE(test.Json);
    auto restore = Convert(test.Json, test.Credits);
    CHECK(Listed(restore.Rewards) == test.Rewards);
    CHECK(Listed(restore.Prices) == test.Prices);
    CHECK(Listed(restore.RewardsToShow) == test.Shown);
  }
}

TEST_CASE("a restore shows its popup for a message, or for rewards that it doesn't hide") {
  CHECK(Convert(R"({"setToProgressionLevel":12})").IsPopupHidden());
  // A message of one space counts as blank, so the wish to hide the popup holds despite the
  // reward.
  CHECK(Convert(R"({"credits":{"addCredits":1},"messageText":{"customMessageBody":" ","hideInfoMessage":true}})")
            .IsPopupHidden());
  // A real message wins over the wish to hide.
  CHECK_FALSE(Convert(R"({"messageText":{"customMessageBody":"Hello","hideInfoMessage":true}})").IsPopupHidden());
  CHECK_FALSE(Convert(R"({"credits":{"addCredits":1}})").IsPopupHidden());
}

// Three values are turned down by checks in Build, and the last while the credits object is
// parsed. Null is refused for a whole number, though a part such as credits may be null.
TEST_CASE("a restore with a value of a wrong kind is refused") {
  for (auto json : {R"({"helpingHandLevels":null})", R"({"setToProgressionLevel":"3"})", R"({"batchId":4})",
                    R"({"credits":{"addCredits":"many"}})"}) {
    CAPTURE(json);
    CHECK_THROWS_AS(Convert(json), JsonError);
  }
}

TEST_CASE("the event of a restore names what was asked for") {
  auto restore = Convert(R"({"credits":{"setCredits":7,"addCredits":3},"turboHarvest":{},"setToProgressionLevel":0,
      "inGames":{"addUndos":-2,"addWilds":1},"farmerPass":{"setMilestone":2},"batchId":" "})");
  // Compares exact text, so the order of the fields counts too. The added credits yield to the set
  // ones, the lost undos and the blank batch leave no field, while a turbo harvest of 0 and a
  // level of 0 do appear.
  CHECK(ToJson(WithRestoreFields({}, restore).Fields) ==
        R"({"hide_info_message":"false","set_credits":7,"add_turbo_harvest":0,"set_to_level":0,"add_free_wilds":1,)"
        R"("set_milestone":2,"restore_type":1,"zeb_bonus_id":9})");
}

/*
 * Runs PlayerDataMigrator over small records, made by hand or read from JSON, and checks the
 * fields it changes. Version and country come from the device's facts, which live outside the
 * tests, so each test holds a Migration object that puts them back. Running one migrator several
 * times also shows that its two flags are worked out anew for each record.
 */
#include "common/player/migration/PlayerDataMigrator.h"

#include <doctest/doctest.h>

#include "common/player/PlayerFixture.h"
#include "common/player/queries/SetToLevel.h"
#include "common/player/records/TutorialRecords.h"
#include "engine/device/Device.h"

using namespace Common;

namespace {
// Former copies the facts before a test changes them, and the destructor writes them back even if
// the test ends by an exception, so no version or country reaches the next test.
struct Migration {
  PlayerDataMigrator Migrator{std::make_shared<Random>(1)};
  HandClock Clock;
  Engine::DeviceFacts Former = Engine::Device().Facts;
  ~Migration() { Engine::Device().Facts = Former; }
  void Run(PlayerData& player, std::string version = "1.28.0") {
    Engine::Device().Facts.ApplicationVersion = version;
    Migrator.UpdateAfterImport(player, Clock);
  }
};
}  // namespace

TEST_CASE("a new version brings its goods") {
  Migration migration;
  struct Case {
    const char *Stored, *Running, *After;
    bool Updated, WhatsNew, Badge;
    int PowerUps;
  };
  // A stored 1.28.1 stays when 1.28.0 runs, yet this counts as an update. From 1.28.0 to 1.28.2
  // only the last number changes, which brings neither popup nor power-ups.
  for (auto [stored, running, after, updated, whatsNew, badge, powerUps] :
       {Case{"1.27.3", "1.28.0", "1.28.0", true, true, false, 3},
        Case{"1.28.1", "1.28.0", "1.28.1", true, false, false, 0},
        Case{"1.28.0", "1.28.2", "1.28.2", true, false, false, 0},
        Case{"1.28.0", "1.28.0", "1.28.0", false, false, false, 0},
        Case{"1.18.0", "1.28.0", "1.28.0", true, true, true, 3}}) {
    CAPTURE(stored);
    PlayerData player;
    player.AppVersion = stored;
    migration.Run(player, running);
    CHECK(player.AppVersion == after);
    CHECK(migration.Migrator.WasApplicationUpdated() == updated);
    CHECK(player.ShowWhatsNewPopup == whatsNew);
    CHECK(player.ShowNewShopBadge == badge);
    CHECK(player.PowerUpRemoveSuicide == powerUps);
  }
}

TEST_CASE("league regions by the device's country") {
  Migration migration;
  struct Case {
    const char *Stored, *Country, *After;
  };
  // A region that is kept may differ in case or have two digits; region4 and regionX give way to
  // the country's own, region1 for US and region2 for DE.
  for (auto [stored, country, after] :
       {Case{"Region2", "US", "Region2"}, Case{"region12", "US", "region12"}, Case{"region4", "US", "region1"},
        Case{"regionX", "DE", "region2"}, Case{"", "JP", "region3"}}) {
    CAPTURE(stored);
    PlayerData player;
    player.AppVersion = "1.0.0";
    player.LeagueRegion = stored;
    Engine::Device().Facts.Region = country;
    migration.Run(player);
    CHECK(player.LeagueRegion == after);
  }
}

TEST_CASE("broken progress is mended") {
  Migration migration;
  PlayerData player;
  Populate(R"({"AppVersion":"1.28.0","Version":1,"MapIndex":60,"LevelIndex":{"CropIndex":900,"Index":3},)"
           R"("LastPlayedLevelIndex":{"CropIndex":-1,"Index":5},"GladeIndex":null,"LeagueRegion":null,)"
           R"("CropsPlayed":[{"LevelsPlayed":[{"IsEnabled":true,"NumStars":2},{"IsEnabled":true}]},null]})",
           player);
  migration.Run(player);
  CHECK(player.MapIndex == 45);
  CHECK(player.LastPlayedLevelIndex == CropLevelIndex(0, 0));
  // The JSON has two stars but no win for this level, so one win is added and the stars stay.
  CHECK(player.CropsPlayed[0]->LevelsPlayed[0]->NumWon == 1);
  CHECK(player.CropsPlayed[0]->LevelsPlayed[0]->NumStars == 2);
  CHECK(migration.Migrator.WasPlayerDataFixed());
  CHECK(player.LevelIndex == CropLevelIndex(0, 1));  // not beyond the latest level
  CHECK(!player.OutOfCreditsFirstEvent);
  CHECK(player.Version == 2);
  // Nothing is left to mend now, so this run must clear the flag.
  migration.Run(player);
  CHECK(!migration.Migrator.WasPlayerDataFixed());

  SetProgressToLevel(player, player, GetLevelNumber(player, {4, 0}), 1);
  // Back at 1, the record goes through the upgrade again, this time with progress up to crop 4.
  player.Version = 1;
  migration.Run(player);
  CHECK(player.OutOfCreditsFirstEvent);
}

TEST_CASE("the farm of a former save is taken over once") {
  Migration migration;
  PlayerData player;
  player.AppVersion = "1.28.0";
  player.FarmProgressLegacy = std::make_shared<MyFarmProgressLegacy>(ParseJson<MyFarmProgressLegacy>(
      R"({"seasonId":7,"harvestMultiplier":1.5,"tutorialFlags":{"FarmNamingComplete":true}})"));
  migration.Run(player);
  CHECK(player.FarmHarvestMultiplier == 1.5);
  CHECK(player.TutorialFlags->Farm->SeasonId == 7);
  CHECK(player.TutorialFlags->Farm->NamingComplete);
  // Changes what the first run took over: if the former farm were read again, this would turn
  // true.
  player.TutorialFlags->Farm->NamingComplete = false;
  migration.Run(player);
  CHECK(!player.TutorialFlags->Farm->NamingComplete);
}

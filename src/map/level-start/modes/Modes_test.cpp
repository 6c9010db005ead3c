/*
 * Tests the mode facade through a whole game fixture: which mode is current, what is stored, when
 * modes open and when a discount applies. Starting a second fixture on the first one's folder
 * stands for restarting the game on the same device.
 */
#include <doctest/doctest.h>

#include "common/player/records/TutorialRecords.h"
#include "map/level-start/LevelStartFixture.h"
#include "map/level-start/api/LevelStartFlags.h"
#include "map/level-start/modes/ModesFixture.h"

using namespace Common;
using namespace Features::Modes;
using enum GamePriceMode;

namespace {
struct WithModes : Features::LevelStartFixture {
  // Every test starts at level 30 with the flag on and the configuration loaded, so all three
  // modes are open and a test only takes away what it is about.
  explicit WithModes(const std::string& folder = "") : LevelStartFixture(folder) {
    ModesConfig->ChangeValue(ServersModes());
    SwitchOn(FeaturesID::NewGamePriceModesOpening);
    MoveTo(30);
  }
  Ref<IModesFacade> Modes = Get<IModesFacade>();
};
}  // namespace

TEST_CASE("the chosen mode stays on the device and counts only while the modes are active") {
  WithModes first;
  first.Modes->SetMode(Mode3);
  WithModes game(first.Folder);
  CHECK(game.Modes->CurrentMode() == Mode3);

  // The test case runs once for each subcase, and the checks at its end follow each of them. Level
  // 19 still keeps Mode3 although that mode opens at 30: being active and being opened are
  // separate limits.
  SUBCASE("not before level 19") {
    game.MoveTo(19);
    CHECK(game.Modes->CurrentMode() == Mode3);
    game.MoveTo(18);
  }
  SUBCASE("not without the flag") { game.Features->Active.clear(); }
  SUBCASE("not with the built-in configuration") { game.ModesConfig->ChangeValue({}); }
  CHECK(game.Modes->CurrentMode() == Mode1);
  CHECK(game.Modes->GetFreeRoundPrice()->Kind == RewardSkuId::FreeRoundsMode1);
}

TEST_CASE("another user begins with the first mode") {
  WithModes game;
  game.Modes->SetMode(Mode3);
  game.Server->UserChanged("another");
  CHECK(game.Modes->CurrentMode() == Mode1);
  // A restart in the same folder also gives Mode1, so the old choice is gone from storage and not
  // just from memory.
  CHECK(WithModes(game.Folder).Modes->CurrentMode() == Mode1);
}

TEST_CASE("a stored value that is no mode counts as the first") {
  WithModes first;
  Engine::Preferences::Current().Set(ModesFacade::GamePriceModeKey, "7");
  Engine::Preferences::Current().Save();
  CHECK(WithModes(first.Folder).Modes->CurrentMode() == Mode1);
}

TEST_CASE("modes open with their levels and are introduced in their order") {
  WithModes game;
  int changes = 0;
  auto counting = game.Modes->ModeChanged.Subscribe([&] { ++changes; });
  // At level 25 only Mode2 has opened. From Mode1 the decrease does nothing, the first increase
  // reaches Mode2 and the second is stopped because Mode3 needs 30, which leaves one change
  // announced.
  game.MoveTo(25);
  game.Modes->DecreaseMode();
  game.Modes->IncreaseMode();
  game.Modes->IncreaseMode();
  CHECK(game.Modes->CurrentMode() == Mode2);
  CHECK(changes == 1);

  game.MoveTo(30);
  CHECK(game.Modes->CanShowTutorial(Mode2));
  CHECK(!game.Modes->CanShowTutorial(Mode3));
  game.Player().TutorialFlags->TutorialMode2InfoComplete = true;
  CHECK(!game.Modes->CanShowTutorial(Mode2));
  CHECK(game.Modes->CanShowTutorial(Mode3));
  CHECK(game.Modes->GetRewardsForMode(Mode2).RewardsData.FreeRoundsMode2 == 2);
  CHECK(game.Modes->GetRewardsForMode(Mode3).RewardsData.FreeRoundsMode3 == 0);
}

TEST_CASE("a free round of the first mode is a discount on a higher mode that has none of its own") {
  WithModes game;
  game.SwitchOn(FeaturesID::LevelCostWithFreeRoundDiscountEnabled);
  // Own free rounds come before the discount: Mode2 with 3 and 1 gets none. Mode3 with 1 and 1
  // does, since a round of Mode2 is not its own.
  const struct {
    GamePriceMode Mode;
    int First, Second;
    bool IsActive;
  } cases[] = {
      {Mode2, 3, 0, true}, {Mode2, 3, 1, false}, {Mode2, 0, 0, false}, {Mode1, 3, 0, false}, {Mode3, 1, 1, true}};
  for (auto& c : cases) {
    game.Modes->SetMode(c.Mode);
    game.Player().FreeRounds = c.First;
    game.Player().FreeRoundsMode2 = c.Second;
    CHECK(game.Modes->IsFreeRoundDiscountActive() == c.IsActive);
  }
}

// Seconds: 60
#include <doctest/doctest.h>

#include "common/player/records/GoldBlastRecords.h"
#include "events/gold-blast/RootMineState.h"
#include "tests/MapPlayer.h"

using namespace Features::GoldBlast;

namespace {
// Plays the mine's mini game by touches on a wide screen, starting it directly from the map's
// running state. Each step waits for a window to be visible before it touches a button inside it.
// The game's own record of beaten moles and elapsed time then shows whether touches and pauses
// were counted rightly.
struct MinePlayer : MapPlayer {
  explicit MinePlayer(bool isOn) : MapPlayer({}, {.Level = 30, .Flags = {{"GoldBlastInCropMaster", isOn}}}) {
    Screen.Resize({2340, 1080});
  }
  void Launch() {
    auto map = FindRunning<RootMapState>(*RootController::Instance());
    // The launch runs on while the test plays, so its task isn't awaited.
    map->Children().Create(Factory<GoldBlastLaunchState>(Runner->Game()))->Initialize().Forget();
    Play(0.5);
  }
  void WaitFor(const char* window) {
    // A window can be there before its view is visible. Shows comes first, so that Find has
    // something to return.
    PlayUntil(window, [&] { return Shows(window) && Find(window)->GetBelow<UIView>()->IsVisible(); });
    Play(0.3);
  }
  void TouchIn(const std::string& window, const std::string& button) {
    Touch(*Find(window + "/Stage/Window/" + button));
  }
  void WaitForGame() {
    PlayUntil("the game", [this] { return Shows("_playfieldMineUIHolder"); });
  }
  bool IsMoleOut(int hole) const {
    return Find("_moleHoles_" + std::to_string(hole) + "/Window/_mole")->Position().y > -100;
  }
};
}  // namespace

TEST_CASE("the mine is played by touches, from its offer back to the map") {
  MinePlayer game(true);
  game.Launch();
  game.WaitFor("GoldBlastOfferPopup");
  game.WritePictures("mine_offer");
  game.TouchIn("GoldBlastOfferPopup", "_howToPlayButton");
  game.WaitFor("GoldBlastHowToPlayPopup");
  game.WritePictures("mine_howto");
  game.PressBack();
  game.WaitFor("GoldBlastOfferPopup");
  game.PressBack();  // the player has to decide
  CHECK(game.Shows("GoldBlastOfferPopup"));
  game.TouchIn("GoldBlastOfferPopup", "_acceptButton");
  game.PlayUntil("the countdown", [&] { return game.Shows("PlayfieldMineGameStartView"); });
  game.WaitForGame();

  game.Play(1.5);
  REQUIRE(game.IsMoleOut(1));
  game.Touch(*game.Find("_moleHoles_1"));
  game.Play(0.6);
  CHECK(!game.IsMoleOut(1));
  // One hit has to record one mole, the one with id 0.
  CHECK(game.Player().GoldBlastData->CurrentGameData->BeatenMolesId == std::vector{0});
  game.Play(3.2);
  game.WritePictures("mine_game");
  game.Touch(*game.Find("_pauseButton"));
  game.WaitFor("PlayfieldMineGamePauseView");
  game.WritePictures("mine_pause");
  int time = game.Player().GoldBlastData->CurrentGameData->CurrentGameTimeInMilliseconds;
  // About 1.5 + 0.6 + 3.2 = 5.3 seconds have been played, so more than 5000 ms are expected.
  CHECK(time > 5000);
  game.Play(10);
  game.PressBack();
  game.WaitForGame();
  game.PressBack();
  game.WaitFor("PlayfieldMineGamePauseView");
  int later = game.Player().GoldBlastData->CurrentGameData->CurrentGameTimeInMilliseconds;
  // The pause lasted 10 seconds. Had it counted, the time would have grown by 10000 or more, past
  // the limit of 5000.
  CHECK((later > time && later < time + 5000));  // the pause didn't count
  game.TouchIn("PlayfieldMineGamePauseView", "_refuseButton");
  game.WaitFor("PlayfieldMineAreYouSurePopup");
  // To accept in this popup means to play on, and to refuse means to leave, as the end of the test
  // shows.
  game.TouchIn("PlayfieldMineAreYouSurePopup", "_acceptButton");
  game.WaitForGame();
  game.Play(30);  // the time is over, and the player can still leave
  game.PressBack();
  game.WaitFor("PlayfieldMineGamePauseView");
  game.TouchIn("PlayfieldMineGamePauseView", "_refuseButton");
  game.WaitFor("PlayfieldMineAreYouSurePopup");
  game.TouchIn("PlayfieldMineAreYouSurePopup", "_refuseButton");
  game.WaitForMap();
  CHECK(!game.Find("MineCanvas"));
}

TEST_CASE("without its flag the mine stays closed") {
  MinePlayer game(false);
  game.Launch();
  // The launch is asked for in the same way as above, so it is the flag that has to keep the
  // player on the map.
  game.Play(2);
  CHECK(game.IsOnMap());
}

// Seconds: 50
#include "base/Errors.h"
#include "base/LogCapture.h"
#include "playfield/requests/ILevelListener.h"
#include "tests/LevelPlayer.h"

TEST_CASE("levels are played by touches, won and lost, and a restart goes on where the player stopped") {
  TestFolder folder;
  CropLevelIndex reached;
  int won = 0;
  {
    LevelPlayer game(folder.Path);
    for (int played = 0; won == 0 || played < 2; ++played) {
      REQUIRE(played < 12);
      game.WaitForLevel();
      auto level = game.CurrentLevel();
      if (game.PlayLevel()) {
        ++won;
        game.Press("Next");
        CHECK(level < game.CurrentLevel());
        CHECK(game.Level(level)->NumWon == 1);
        CHECK(game.Level(level)->NumStars >= 1);
      } else {
        game.Press("Retry");
        CHECK(level == game.CurrentLevel());
      }
    }
    game.WaitForLevel();
    reached = game.CurrentLevel();
    game.Input.KeyDown(Engine::Key::Back);
    game.Press("Leave");
    game.WaitForMap();
    game.WaitForLevel();
    CHECK(game.CurrentLevel() == reached);
    CHECK(!game.PlayLevel(LevelPlayer::Way::OnlyDraw));
    game.Press("To the map");
    CHECK(game.Level(reached)->NumWon == 0);
  }
  LevelPlayer game(folder.Path);
  game.WaitForLevel();
  CHECK(game.CurrentLevel() == reached);
  CHECK(reached.Index >= won);
  CHECK(game.Level({0, 0})->NumWon == 1);
}

TEST_CASE("a level that can't start is explained, and the game goes on") {
  struct Broken : Object, Features::Playfield::ILevelListener {
    bool IsOver = false;
    void OnLevelStarting(const Features::Playfield::RequestPlayfieldStatePayload&) override {
      if (!std::exchange(IsOver, true)) throw InvalidOperation("broken");
    }
  };
  LevelPlayer game;
  game.WaitForMap();
  {
    LogCapture log;
    game.Runner->Game()->Bind(std::make_shared<Broken>()).As<Features::Playfield::ILevelListener>();
    game.TapStone({0, 0});
    game.Press("Play");
    game.Press("OK");
    CHECK(log.Lines(LogLevel::Error).size() == 1);
  }
  game.WaitForLevel();
}

TEST_CASE("a level that ends while its menu opens ends when the menu is closed") {
  LevelPlayer game;
  game.WaitForLevel();
  game.Find("PlayfieldCanvas")->Get<Features::Playfield::Views::PlayfieldCanvas>()->OnOpenMenu();
  game.World().isPlayfieldCleared(true);
  game.World().isRequestFinish(true);
  game.Play(2);
  CHECK(!game.FindButton("Next"));
  game.Input.KeyDown(Engine::Key::Back);
  game.Press("Next");
}

#pragma once
#include "tests/Sight.h"

/// The player pays, and the server takes a while over the receipt. Meanwhile the player presses the back key and all
/// that is in reach. A window that sells bears it: it stays until the payment has ended.
template <class F>
void PayImpatiently(LevelPlayer& game, F pay) {
  game.Services.Faults.push_back({.Path = "android-api", .Is = LocalServices::Fault::Kind::Delay, .Delay = 1500});
  pay();
  for (int tries = 0; tries < 4; ++tries) {
    game.Input.KeyDown(Engine::Key::Back);
    for (auto& button : ReachableButtons(game)) game.Input.Tap(button.Pixel);
    game.Play(0.25);
  }
}

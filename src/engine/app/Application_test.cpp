/*
 * Plays one whole offscreen run, from arguments to the written picture, with a tap, a pushed key
 * and a task that outlives the end. The start callback subscribes, builds the button and starts a
 * waiting task; the end callback starts one more. Handlers only take notes in locals, which are
 * checked after Run has returned.
 */
#include "engine/app/Application.h"

#include <SDL2/SDL_events.h>
#include <doctest/doctest.h>

#include "base/FrameLoop.h"
#include "base/TestFolder.h"
#include "engine/app/Lifecycle.h"
#include "engine/device/Folders.h"
#include "engine/graphics/Picture.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

using namespace Engine;

namespace {
// A red button in the lower left quarter of the screen.
Button& AddButton() {
  auto& canvas = Scene::Current().Root().Add("Canvas");
  canvas.Add<Canvas>();
  auto& node = canvas.Add("Button");
  node.SetAnchors({0, 0}, {0.5f, 0.5f});
  node.SetSizeDelta({0, 0});
  node.Add<Image>().SetColor({1, 0, 0, 1});
  return node.Add<Button>();
}
}  // namespace

TEST_CASE("a game runs without a display, is touched, leaves a picture and ends in order") {
  TestFolder folder;
  auto picture = (folder.Path / "out.png").string(), data = (folder.Path / "data").string();
  const char* arguments[] = {"--offscreen",  "--seconds",     "2",      "--size",    "400x200", "--tap", "50,150@1",
                             "--screenshot", picture.c_str(), "--data", data.c_str()};
  Application application("Test", LaunchOptions::Parse(arguments));

  std::string told;
  std::vector<double> clicks;
  // Kept outside the start callback, which returns before the events come that these listen to.
  Subscription subscriptions[3];
  bool backPressed = false;
  int result = application.Run(
      [&] {
        auto& lifecycle = Lifecycle::Current();
        subscriptions[0] = lifecycle.PauseChanged.Subscribe([&](bool) { told += "pause "; });
        subscriptions[1] = lifecycle.Quitting.Subscribe([&] { told += "quit "; });
        subscriptions[2] = AddButton().Clicked.Subscribe([&] { clicks.push_back(FrameLoop::Main().Now()); });
        // The window's own events arrive as well.
        SDL_Event key{.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_ESCAPE}}};
        SDL_PushEvent(&key);
        // The flag is a parameter and not a capture: the lambda object dies with this statement,
        // while its coroutine still waits and would reach for captures that are gone.
        [](bool& pressed) -> Task<> {
          co_await WaitUntil([] { return Input::Current().WentDown(Key::Back); });
          pressed = true;
        }(backPressed)
                                 .Forget();
      },
      [&] {
        told += "end ";
        [](std::string& story) -> Task<> {
          co_await Delay(0.5);
          story += "last task ";
        }(told)
                                      .Forget();
      });
  CHECK(result == 0);
  // Quit pauses first, then tells Quitting, and the end callback follows. The last words come half
  // a second later, so frames must go on after it.
  CHECK(told == "pause quit end last task ");
  CHECK(backPressed);
  REQUIRE(clicks.size() == 1);
  CHECK(clicks[0] == doctest::Approx(1.1).epsilon(0.05));
  CHECK(Folders::Persistent().string().starts_with(data));

  auto seen = Picture::LoadPng(picture);
  CHECK(seen.Width == 400);
  CHECK(seen.Height == 200);
  // Rows go from the top and a pixel has four bytes, red first: (50, 150) starts at byte (150 *
  // 400 + 50) * 4 = 240200.
  auto red = [&](int x, int y) { return int(seen.Pixels[(size_t(y) * 400 + size_t(x)) * 4]); };
  CHECK(red(50, 150) == 255);
  CHECK(red(50, 50) == 0);
  CHECK(red(300, 150) == 0);
}

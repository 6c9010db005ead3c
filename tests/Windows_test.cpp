#include "base/LogCapture.h"
#include "playfield/flow/PlayfieldMenuState.h"
#include "presentation/windows/WindowState.h"
#include "tests/StateTest.h"

using namespace Common;
using namespace Features::Playfield;

namespace {
struct Script {
  Engine::Link<Engine::Node> Parent;
  std::function<Task<>()> Opening, Buying;
};

/// The menu's window with the behaviour that a test gives it.
class ScriptedState : public WindowState<MenuView, Script> {
  Task<> OnOpen(CancellationToken token) override {
    co_await OpenWindow("MenuPopup", Payload().Parent, token);
    if (Payload().Opening) co_await Payload().Opening();
    OnTap(View().OnOpenShop, &ScriptedState::Buy);
  }
  Task<> Buy() {
    co_await Payload().Buying();
    co_await CompleteWhenHidden(GoBack());
  }
};

void BindScripted(Container& container) { container.Bind<ScriptedState>(); }
}  // namespace

TEST_CASE("the menu of a level closes by its button and by the back key") {
  StateTest test;
  auto request = RequestMenuStateEvent::QuitFromLevelRequest(test.Canvas());
  test.Open<PlayfieldMenuState>(request);
  test.WritePictures("level_menu");
  test.Press("_closeButton");
  CHECK(test.HasGoneBack());
  CHECK(!test.Find("MenuPopup"));

  test.Open<PlayfieldMenuState>(request);
  test.PressBack();
  CHECK(test.HasGoneBack());
}

TEST_CASE("a window takes no second tap while the first one is at work or after it has answered") {
  StateTest test(BindScripted);
  int purchases = 0;
  auto buy = [&] {
    ++purchases;
    return Delay(0.35);
  };
  test.Open<ScriptedState>({test.Canvas(), {}, buy});
  test.Tap("_shopButton");
  test.Tap("_closeButton");
  CHECK(test.IsIn<ScriptedState>());
  while (test.Find("_shopButton")) test.Tap("_shopButton");
  test.Play(0.1);
  CHECK(purchases == 1);
  CHECK(test.HasGoneBack());
}

TEST_CASE("a window that fails is taken away, and the flow goes back") {
  StateTest test(BindScripted);
  LogCapture log;
  auto fail = []() -> Task<> { throw Error("broken"); };
  SUBCASE("while it opens") { test.Open<ScriptedState>({test.Canvas(), fail, {}}); }
  SUBCASE("without a parent") { test.Open<ScriptedState>({}); }
  SUBCASE("in a tap") {
    test.Open<ScriptedState>({test.Canvas(), {}, fail});
    test.Press("_shopButton");
  }
  CHECK(log.Lines(LogLevel::Error).size() == 1);
  CHECK(test.HasGoneBack());
  CHECK(!test.Find("MenuPopup"));
}

TEST_CASE("what still fails after a window's screen has ended is no failure of the window") {
  StateTest test(BindScripted);
  auto failLater = []() -> Task<> {
    co_await Delay(0.3);
    throw Error("what it needs has gone");
  };
  test.Open<ScriptedState>({test.Canvas(), {}, failLater});
  test.Tap("_shopButton");
  LogCapture log;
  test.Open<ScriptedState>({test.Canvas(), {}, failLater});  // ends the first
  CHECK(log.Lines(LogLevel::Error).empty());
  CHECK(log.Lines(LogLevel::Warning).size() == 1);
}

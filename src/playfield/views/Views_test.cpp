// Cards and the canvas of a level, made of their templates.
#include "engine/graphics/SpriteRenderer.h"
#include "engine/ui/CanvasGroup.h"
#include "playfield/views/PlayfieldViews.h"
#include "playfield/views/canvas/CanvasParts.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "playfield/views/cards/CardParts.h"
#include "playfield/views/cards/CardTurning.h"
#include "playfield/views/cards/CardView.h"
#include "playfield/views/cards/CardVisibility.h"
#include "presentation/finance/FinanceViews.h"
#include "presentation/graphics/GraphicsComponents.h"
#include "presentation/windows/WindowTest.h"
#include "presentation/windows/WindowsInstaller.h"
#include "presentation/windows/info/InfoViews.h"

using namespace Features::Playfield::Views;
using Engine::vec3;

namespace {
// Registers the components before it makes anything, as the templates are loaded by name and their
// components are looked up by name too. The card is made second because it goes under the
// playfield transform of the canvas.
struct LevelTest : WindowTest {
  PlayfieldCanvas* Canvas;
  CardView* Card;
  explicit LevelTest(Engine::vec2 screen = {1280, 720}) : WindowTest(screen) {
    Common::RegisterGraphicsComponents();
    Common::RegisterFinanceComponents();
    Common::InstallWindows(*In);
    RegisterPlayfieldComponents();
    View->SetOrthographic(false);
    Canvas = &Make<PlayfieldCanvas>("PlayfieldCanvas", Scene.Root());
    Canvas->SetCameraToPlayfieldCanvas(*View);
    Card = &Make<CardView>("BaseCard", Canvas->PlayfieldTransform());
    Card->SetCamera(*View);
    Step();
  }
  ~LevelTest() {
    // The body of a derived destructor runs before that of its base, so the scene of WindowTest is
    // still there for this last frame.
    Canvas->Owner().Destroy();
    Step();
  }
  template <class T>
  T& Make(const char* key, Engine::Node& parent) {
    return RunToEnd(Assets->LoadAsync<T>(key)).MakeUnder(parent);
  }
  // Reads the active flag of the front's node and not the angle of the card, so a test can compare
  // the two.
  bool ShowsFront() { return Card->RootXY().Find("_cardFront")->IsActive(); }
  // Passes the time in frames of 0.05 s. A remainder takes a whole frame, so up to one frame more
  // than asked may pass; the checks leave room for that.
  void Wait(double seconds) {
    for (; seconds > 0; seconds -= 0.05) Step(1, 0.05);
  }
};
constexpr float kPi = std::numbers::pi_v<float>;
}  // namespace

TEST_CASE("stack, tray and undo stand at the lower edge of every screen") {
  LevelTest test({1280, 720});
  auto& canvas = *test.Canvas;
  auto isNear = [](vec3 a, vec3 b) { return glm::distance(a, b) < 0.5f; };
  CHECK(isNear(canvas.BottomElements().Position(), {0, -600, 0}));
  CHECK(isNear(canvas.TrayTransform().Position(), {120, -530, 0}));
  CHECK(isNear(canvas.StackTransform().Position(), {-120, -530, 0}));
  CHECK(isNear(canvas.UndoPriceView().Owner().Position(), {360, -547, 0}));
  // Flights reckon in units of the scene: on the canvas they are the same.
  CHECK(canvas.Owner().WorldScale().x == doctest::Approx(1).epsilon(0.001));

  // One screen is wider than the 1280 x 720 at the start and one is narrower: 2.17 and 1.33
  // against 1.78.
  for (Engine::vec2 size : {Engine::vec2(2340, 1080), Engine::vec2(2048, 1536)}) {
    Engine::Screen::SetSize(size);
    test.Step(2);
    CHECK(canvas.Owner().WorldScale().x == doctest::Approx(1).epsilon(0.001));
    // Takes a point 140 below the tray's origin and measures it from the canvas's origin. On a
    // canvas 1080 high it has to lie between -540 and -500: on the screen, yet within 40 of its
    // lower edge. World and canvas units can be compared directly because the scale was just found
    // to be 1.
    float foot = canvas.TrayTransform().ToWorld({0, -140, 0}).y - canvas.Owner().WorldPosition().y;
    CHECK(foot > -canvas.Owner().Size().y / 2);
    CHECK(foot < -canvas.Owner().Size().y / 2 + 40);
  }
}

TEST_CASE("a card shows the side that the camera sees") {
  LevelTest test;
  CHECK(test.ShowsFront());
  auto turn = test.Card->ShowBackAsync({}, 0.4f);
  // A quarter of the 0.4 s has gone, so the front must still be up. After the next wait 0.6 s have
  // gone, and the turn must be over.
  test.Wait(0.1);
  CHECK(test.ShowsFront());
  test.Wait(0.5);
  CHECK(turn.IsDone());
  CHECK(!test.ShowsFront());
  CHECK(test.Card->VirtualRealAngle().y == doctest::Approx(-kPi));

  CancellationSource source;
  auto back = test.Card->ShowFrontAsync(source.Token(), 0.4f, 0.2f);
  test.Wait(0.3);
  // Cancels the turn before its end and then waits far longer than it would have taken: the back
  // must stay up.
  source.Cancel();
  test.Wait(1);
  CHECK(!test.ShowsFront());
  // The task was kept so that its outcome can be seen here: a cancelled turn throws and does not
  // end as if it were done.
  CHECK_THROWS_AS(RunToEnd(std::move(back)), OperationCanceled);
}

TEST_CASE("of a card that is hidden and shown at once the newest wins") {
  LevelTest test;
  auto cheese = Visibility::Implementations::MouseCardVisibilitySwitcher::CheeseVisibilitySwitcher();
  auto& node = test.Card->Owner();
  cheese->Hide(*test.Card, {}).Forget();
  test.Wait(0.5);
  // Nobody awaits the hide, and the show starts 0.5 s after it. Two seconds later nothing of the
  // hide may be left: not the switched-off node, nor a changed size or alpha.
  cheese->Show(*test.Card, {}).Forget();
  test.Wait(2);
  CHECK(node.IsActive());
  CHECK(node.Scale() == vec3(1));
  CHECK(test.Card->CanvasGroup().Alpha() == 1);
  cheese->Hide(*test.Card, {}).Forget();
  test.Wait(1.1);
  CHECK(!node.IsActive());
  // The hidden card has its full size back although its node is off.
  CHECK(node.Scale() == vec3(1));
}

TEST_CASE("a card that goes back to its pool forgets its touch, its face and what it carried") {
  LevelTest test;
  test.Card->SetColorCardFrontImage({}, {}, {});
  int clicks = 0;
  test.Card->OnClick = [&] { ++clicks; };
  test.Card->SetInteractive(true);
  test.Step();
  // The input takes points of the screen, so the card's place in the world goes through the camera
  // first.
  test.TheInput.Tap(Engine::vec2(test.View->WorldToScreen(test.Card->Owner().WorldPosition())));
  test.Step(2);
  // Proves that the touch worked before the return, or the empty OnClick below would say little.
  CHECK(clicks == 1);

  auto addOn = RunToEnd(test.Assets->LoadAsync<CardView>("BaseCard"));
  // A link turns false when its target is gone, so it can be asked after the return, where a plain
  // reference would dangle.
  Engine::Link<CardView> carried(test.Card->AddOn(addOn, CardView::Place::Front));
  test.Card->SetSemiVisible(0.5f, 1);
  test.Wait(1);
  CHECK(test.Card->CanvasGroup().Alpha() == doctest::Approx(0.5));
  test.Card->AfterReturnToPool();
  test.Step();
  CHECK(!carried);
  CHECK(!test.Card->OnClick);
  CHECK(test.Card->CanvasGroup().Alpha() == 1);
  CHECK(test.Card->FrontPictures().size() == 1);
}

TEST_CASE("a card's first flash is seen to its end") {
  LevelTest test;
  auto& flash = *test.Card->Owner().GetBelow<CardFlashFadeView>();
  flash.SetToFadedIn();
  auto fading = flash.DoFadeOut(0.5f, {});
  // At 0.3 s the fade of 0.5 s is under way and the node must be on; at 0.6 s it must have
  // switched itself off.
  test.Wait(0.3);
  CHECK(flash.Owner().IsActive());
  test.Wait(0.3);
  CHECK(!flash.Owner().IsActive());
}

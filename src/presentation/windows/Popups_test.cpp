/*
 * Opens popups in a test window and checks their layout, their answers and what is left after they
 * go. Most tests build a request, open a state with it, tap a part that is found by its field's
 * name, and read the entry in the state's result. Others run a popup without a state, or the dark
 * behind it, directly. Frames move only by steps, so each test steps after opening and after
 * stopping, before it looks at the page.
 */
#include "common/player/storage/SaveTroubles.h"
#include "engine/device/Device.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "framework/controllers/TestTree.h"
#include "presentation/localization/Terms.h"
#include "presentation/windows/OverlayCanvas.h"
#include "presentation/windows/WindowTest.h"
#include "presentation/windows/WindowsInstaller.h"
#include "presentation/windows/background/BackgroundControllers.h"
#include "presentation/windows/popups/FailurePopupController.h"
#include "presentation/windows/popups/GenericPopupController.h"
#include "presentation/windows/popups/PopupStates.h"

using namespace Common;
namespace Terms = Localization::CommonTerms;

namespace {
// The windows are installed into the container that WindowTest brings, and the tree is the parent
// of the controllers under test.
struct PopupTest : WindowTest {
  TestTree Tree;
  explicit PopupTest(Engine::vec2 screen = {1280, 720}) : WindowTest(screen) { InstallWindows(*In); }

  // Initialises the state to its end but doesn't wait for its execution, which goes on until the
  // popup is answered. The steps give the popup frames to appear before a test taps on it.
  template <class S>
  Ref<S> Open(typename S::ArgsType request) {
    auto state = Tree.Children().Create(Factory<S>(In));
    RunToEnd(state->Initialize(std::move(request)));
    state->Execute().Forget();
    Step(6);
    return state;
  }
  // For parts that must be there, since the result is dereferenced unchecked. Tests for absence
  // call FindBelow themselves.
  Engine::Node& Part(const char* name) { return *Page->FindBelow(name); }
};
// The words are a parameter of the coroutine and not a capture: the lambda is gone when the
// function returns, while a parameter lives in the coroutine's own frame.
GenericPopupRequest::PopupText Text(std::string text) {
  return [](std::string words) -> Task<std::string> { co_return words; }(std::move(text));
}
// Each call makes a new entry. The tests compare pointers, so equal keys don't make two entries
// the same.
StackEntry SomeState() {
  auto entry = std::make_shared<StackedControllerInfo>();
  entry->Key = "next";
  return entry;
}
bool GoesBack(const StackInstruction& answer) { return answer.Entry->IsGoBack; }
}  // namespace

TEST_CASE("a popup grows around its text, and its buttons end the state") {
  PopupTest test;
  auto next = SomeState();
  auto state =
      test.Open<QuitGameGenericPopupState>(QuitGameGenericPopupRequest::GetQuitGamePopupRequest(*test.Page, next));
  CHECK(test.Part("_titleField").Get<Engine::Text>()->Get() == "Leave the game?");
  test.Tap(test.Part("_genericPopupButtonViews_1"));
  // The second button carries the entry that was given to the request.
  CHECK(state->Result().Get().Entry == next);
  RunToEnd(state->Stop());
  test.Step(5);
  CHECK(!test.Page->FindBelow("_titleField"));
}

TEST_CASE("a popup's picture has room of its own above the text") {
  PopupTest test;
  auto request = GenericPopupRequest::GetBombEndPopupRequest(*test.Page, Text("Boom"), Text("text"));
  // Opens the same request with another picture and returns the window's height. The popup is
  // stopped before the return, so that the next one is measured alone.
  auto heightWith = [&](std::string picture) {
    request.Picture = std::move(picture);
    auto state = test.Open<GenericPopupState>(request);
    float height = test.Part("_windowRectTransform").Size().y;
    // The container has children only when the request names a picture.
    CHECK(test.Part("_pictureContainer").Children().empty() == request.Picture.empty());
    if (!request.Picture.empty()) test.Check("popup_with_picture");
    RunToEnd(state->Stop(true));
    test.Step(2);
    return height;
  };
  CHECK(heightWith(request.Picture) > heightWith("") + 300);
}

TEST_CASE("the close button leads where the request says, the back key goes back") {
  PopupTest test;
  auto no = SomeState(), close = SomeState();
  // Builds a new request for each of the two openings, with the same entries for no and close.
  auto request = [&] {
    return GenericPopupRequest::GetAreYouSureDownloadPopup(
        *test.Page, GetTranslation(Localization::Map::AreYouSureDownloadPopup_Title, {12, 23}),
        GetTranslation(Localization::Map::AreYouSureDownloadPopup_Text), no, SomeState(), close);
  };
  auto state = test.Open<GenericPopupState>(request());
  test.Tap(test.Part("_closeButton"));
  test.Tap(test.Part("_genericPopupButtonViews_0"));  // the first answer counts
  CHECK(state->Result().Get().Entry == close);
  RunToEnd(state->Stop(true));
  test.Step(2);

  state = test.Open<GenericPopupState>(request());
  // The back key doesn't use the close entry, though the request has one.
  state->OnBackKeyPressed();
  test.Step();
  CHECK(GoesBack(state->Result().Get()));
  RunToEnd(state->Stop());
  test.Step(4);
}

TEST_CASE("a popup that is stopped while its texts are still to come goes without a trace") {
  PopupTest test;
  CompletionSource<std::string> words;
  // A text that comes only when the source is completed. The source is a parameter, so the waiting
  // coroutine holds its own copy.
  auto late = [](CompletionSource<std::string> from) -> Task<std::string> { co_return co_await from; };
  auto request = GenericPopupRequest::GetStreakPopupRequest(*test.Page, late(words), Text("text"));
  auto popup = std::make_shared<StockPopup>(test.In->Resolve<IAssetProvider>());
  auto opening = popup->Open(request, {});
  test.Step(20);
  // The window is already there while its title is still awaited.
  CHECK(test.Page->FindBelow("_titleField"));
  // Closing is asked for before the words come, so the opening resumes into a popup that is
  // already going. It has to throw and not fill in the texts.
  popup->Close(true).Forget();
  words.TrySetResult("too late");
  test.Step(3);
  CHECK_THROWS_AS(RunToEnd(std::move(opening)), OperationCanceled);
  CHECK(!test.Page->FindBelow("_titleField"));
}

TEST_CASE("a tutorial's popup also calls back; the one for updates stays") {
  PopupTest test;
  std::string trace;
  auto tutorial = test.Open<TutorialGenericPopupState>(TutorialGenericPopupRequest::BaseRequest(
      *test.Page, Text("Harvest"), Text("Crops grow while you play."), 980, {}, [&] { trace += "button "; },
      [&] { trace += "close "; }));
  test.Tap(test.Part("_genericPopupButtonViews_0"));
  tutorial->OnBackKeyPressed();
  // The back key runs the close callback even after the button has run its own.
  CHECK(trace == "button close ");
  CHECK(GoesBack(tutorial->Result().Get()));
  RunToEnd(tutorial->Stop(true));
  test.Step(2);

  std::string opened;
  // Replaces the device's way of opening addresses, so that the test only notes the address. The
  // lambda refers to a local string, so the former function has to be put back before the test
  // ends.
  auto former = std::exchange(Engine::Device().Open, [&](const std::string& address) {
    opened = address;
    return true;
  });
  auto update = test.Open<ForceUpdateGenericPopupState>({*test.Page, Text("Time for an update"), Text("A new field.")});
  test.Tap(test.Part("_genericPopupButtonViews_0"));
  update->OnBackKeyPressed();
  CHECK(!opened.empty());
  // Neither the button nor the back key has given a result, so the popup stays until the state is
  // stopped.
  CHECK(!update->Result().Value);
  Engine::Device().Open = former;
  RunToEnd(update->Stop(true));
  test.Step(2);
}

TEST_CASE("a popup without a state waits for its first button over the dark") {
  PopupTest test;
  auto picture = RunToEnd(test.Assets->LoadAsync<Engine::Sprite>("PlayfieldMap3_1"));
  // A picture of the field lies below, so that the dark has something to cover.
  auto& field = test.Page->Add("field").Add<Engine::Image>();
  field.SetPicture(picture);
  field.SetNativeSize();
  auto request = GenericPopupRequest::GetAreYouSureDownloadPopup(
      *test.Page, GetTranslation(Localization::Map::AreYouSureDownloadPopup_Title, {12, 23}),
      GetTranslation(Localization::Map::AreYouSureDownloadPopup_Text), {}, {}, {});
  auto popup = test.Tree.Children().RunToDispose(Factory<GenericPopupController>(test.In), request);
  test.Step(40);
  // The taps below need the popup's nodes, so the test stops here if it has already gone.
  REQUIRE(!popup.IsDone());
  test.Check("popup_over_field");
  // The second button doesn't end the wait; only the first one does.
  test.Tap(test.Part("_genericPopupButtonViews_1"));
  CHECK(!popup.IsDone());
  test.Tap(test.Part("_genericPopupButtonViews_0"));
  RunToEnd(std::move(popup));
  test.Step(3);
  CHECK(!test.Page->FindBelow("_titleField"));
  // The dark has to go along with the popup, not only the window.
  CHECK(!test.Page->FindBelow("BlackBackgroundPopup"));
}

TEST_CASE("the notice of a failure asks whether the disk is full") {
  PopupTest test;
  // The controller gets its canvas through the interface. It stands on the page, so Part also
  // finds the notice's button.
  test.In->Bind<OverlayCanvas>(Self(&test.Page->Add<OverlayCanvas>())).As<IOverlayCanvas>();
  auto troubles = std::make_shared<SaveTroubles>();
  test.In->Bind<SaveTroubles>(troubles);
  auto notice = test.Tree.Children().RunToDispose(Factory<FailurePopupController>(test.In));
  test.Step(40);
  // The reminder is there while the notice is still open, before its button is tapped.
  CHECK(troubles->TakeReminder());
  test.Tap(test.Part("_genericPopupButtonViews_0"));
  RunToEnd(std::move(notice));
}

TEST_CASE("the dark lies on the screen that is up, also when the former one leaves late") {
  PopupTest test;
  auto canvases = test.In->Resolve<IBackgroundCanvasViewModel>();
  auto& map = test.Page->Add("map").Add<BackgroundCanvas>();
  auto& level = test.Page->Add("level").Add<BackgroundCanvas>();
  auto ofMap = canvases->SetBackgroundCanvasView(map), ofLevel = canvases->SetBackgroundCanvasView(level);
  // The map's registration ends after the level has taken over. That must not take the level's
  // canvas away, so the dark is expected below the level.
  ofMap->Dispose();
  auto dark = test.Tree.Children().Create(Factory<BackgroundController>(test.In));
  RunToEnd(dark->Initialize());
  // Execution ends by itself while the dark stays visible.
  RunToEnd(dark->Execute());
  auto* view = level.Owner().GetBelow<BackgroundView>();
  REQUIRE(view);
  CHECK(view->IsVisible());
  // Stopping only hides the view; it is still on the canvas until the controller is disposed.
  RunToEnd(dark->Stop());
  CHECK(!view->IsVisible());
  dark->Dispose();
  CHECK(!level.Owner().GetBelow<BackgroundView>());
}

TEST_CASE("the stock popup fits all kinds of screens") {
  // The sides are about 2.17:1, 4:3 and 16:9. Each size gets a test window of its own.
  for (Engine::vec2 size : {Engine::vec2(2340, 1080), Engine::vec2(2048, 1536), Engine::vec2(1280, 720)}) {
    CAPTURE(size.x);
    PopupTest test(size);
    auto request = GenericPopupRequest::GetFacebookMenuPopupRequest(
        *test.Page, Text("Your account"),
        Text("You are playing as Bean & Son. Your farm is kept safe on the server, so you can go on with it on any "
             "device."),
        {});
    // Two more buttons and a long text make the window large, which puts the fit to the test.
    request.ButtonConfigurations.push_back(PopupButtonConfiguration::GoldOk());
    request.ButtonConfigurations.push_back({Terms::Common_ContactSupport, GenericPopupButtonColors::SeaWave});
    auto state = test.Open<GenericPopupState>(request);
    CHECK(test.IsOnScreen(test.Part("_windowRectTransform")));
    // The named check is made at PopupTest's default size only; at the others the window just has
    // to fit.
    if (size.x == 1280) test.Check("popup");
    RunToEnd(state->Stop(true));
    test.Step(2);
  }
}

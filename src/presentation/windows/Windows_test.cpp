/*
 * Opens windows from their prefabs on a simulated screen and checks how they fit it, answer taps
 * and give way to one another, along with the loaders and the device's own alerts. Most tests make
 * a WindowTest, let InstallWindows bind into its container, then load a view under the page and
 * move time on with Step, because showing and removing take some steps to be seen. RunToEnd drives
 * a task to its end where the result is needed at once. The alert test swaps a service of the
 * global device and has to put it back.
 */
#include "common/player/storage/SaveTroubles.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/controllers/TestTree.h"
#include "presentation/windows/OverlayCanvas.h"
#include "presentation/windows/WindowTest.h"
#include "presentation/windows/WindowsInstaller.h"
#include "presentation/windows/alerts/NativePopupController.h"
#include "presentation/windows/info/AddCreditsPopupView.h"
#include "presentation/windows/loaders/LoaderControllers.h"
#include "presentation/windows/menu/MenuViews.h"

using namespace Common;

namespace {
// Show is started without being awaited, and the six steps let it get far enough for the caller to
// look or tap. What is returned is an owning reference to the view, while its node stays on the
// page until Close.
template <class T>
Ref<T> Open(WindowTest& test, const char* key) {
  auto& view = RunToEnd(test.Assets->LoadAsync<T>(key)).MakeUnder(*test.Page);
  view.Show().Forget();
  test.Step(6);
  return Self(&view);
}
// The steps after Destroy let the removal take effect before the next window is opened on the same
// page.
void Close(WindowTest& test, UIWindow& view) {
  view.Owner().Destroy();
  test.Step(2);
}
}  // namespace

TEST_CASE("menus and settings fit all kinds of screens") {
  // The ratios are about 2.17, 1.33 and 1.78, so a long, a nearly square and a middling screen are
  // tried.
  for (Engine::vec2 size : {Engine::vec2(2340, 1080), Engine::vec2(2048, 1536), Engine::vec2(1280, 720)}) {
    CAPTURE(size.x);
    WindowTest test(size);
    InstallWindows(*test.In);
    auto look = [&](UIWindow& view, const std::string& name) {
      CHECK_MESSAGE(test.IsOnScreen(*view.Owner().Find("Window")), name);
      // The fit is checked at all three sizes, but Check runs for the 1280 wide one alone, so each
      // name is used once.
      if (size.x == 1280) test.Check(name);
      Close(test, view);
    };
    auto menu = Open<MenuView>(test, "MenuPopup");
    RunToEnd(menu->SetQuitButtonText({"MenuPopup/QuitLevel", "CommonTerms"}));
    look(*menu, "menu");
    auto settings = Open<SettingsView>(test, "SettingsPopup");
    RunToEnd(settings->SetUserInfo("4815162342", "0451"));
    settings->FacebookSwitchableButton().SetView(false);
    look(*settings, "settings");
    auto sound = Open<SoundSettingsView>(test, "SoundSettingsPopup");
    sound->SetSoundSettings(true, false);
    look(*sound, "sound_settings");
    auto rules = Open<GameRulesView>(test, "GameRulesPopup");
    test.Tap(rules->ScrollDownButton().Owner());
    // Scrolling takes time, so the position is read only after these steps. The test asks for less
    // than half and not for an exact place.
    test.Step(12);
    CHECK(rules->ScrollRect().NormalizedPosition().y < 0.5f);
    Close(test, *rules);
    auto sync = Open<SyncView>(test, "SyncPopup");
    RunToEnd(sync->SetRemoteText(false));
    sync->SetMetaInfo("Level: 1184\nGlade levels: 12\nCredits: 12,450",
                      "Level: 1209\nGlade levels: 15\nCredits: 8,000");
    // The levels repeat those in the texts above, 1184 first and 1209 second, and only the second
    // outcome is marked as recommended.
    RunToEnd(sync->SetOutcomes({.Level = 1184}, {.Level = 1209, .HasOwnPurchases = true, .IsRecommended = true}));
    look(*sync, "sync");
  }
}

TEST_CASE("what was added to the account is shown, the rest is not") {
  WindowTest test;
  InstallWindows(*test.In);
  auto added = Open<AddCreditsPopupView>(test, "AddCreditsPopup");
  int closed = 0;
  // TurboHarvest is in milliseconds: 5'400'000 / 3'600'000 is 1.5, so that item reads "1.5hr".
  // Amounts that aren't named here stay zero and their items are hidden.
  added->Prepare({.TitleText = "Thank you!",
                  .BodyText = "Your farm has been restored, with a little extra.",
                  .Credits = 12'500,
                  .FreeWild = 3,
                  .FreePlus5 = 2,
                  .TurboHarvest = 5'400'000,
                  .PowerUpWildDrop = 1,
                  .VipPoints = 250,
                  .ButtonText = "Collect",
                  .CreditsText = "credits",
                  .VipText = "VIP points",
                  .OnClosePopup = [&] { ++closed; }});
  test.Check("added_to_account");
  // The view's handler for this button calls OnClosePopup and nothing else, so the same view can
  // be prepared again below.
  test.Tap(*test.Page->FindBelow("_mainButton"));
  CHECK(closed == 1);
  // A second Prepare must leave nothing of the first: the items and VIP points fall back to zero
  // and their groups go. It also replaces the callback by an empty one.
  added->Prepare({.Credits = 100});
  test.Step();
  CHECK(!test.Page->FindBelow("_freeItemsParent")->IsActive());
  CHECK(!test.Page->FindBelow("_vip")->IsActive());
  Close(test, *added);
}

TEST_CASE("the second of two quick taps doesn't close the window that the first has opened") {
  WindowTest test;
  InstallWindows(*test.In);
  // Open isn't used here, because its six steps would run past the early moment in which a tap has
  // to be ignored.
  auto& menu = RunToEnd(test.Assets->LoadAsync<MenuView>("MenuPopup")).MakeUnder(*test.Page);
  int closed = 0;
  auto listening = menu.OnClose.Subscribe([&] { ++closed; });
  auto& dark = *menu.Owner().FindBelow("_fadeButton");
  menu.Show().Forget();
  test.Step(2);
  // Two steps after Show the click is still ignored. After four more, six in all, the same click
  // closes the window.
  Engine::Click(dark);
  CHECK(closed == 0);
  test.Step(4);
  Engine::Click(dark);
  CHECK(closed == 1);
  Close(test, menu);
}

TEST_CASE("loaders come, turn and go") {
  WindowTest test;
  InstallWindows(*test.In);
  TestTree tree;
  for (auto& payload :
       {ElasticLoaderPayload::Default(*test.Page, "Connecting…"), ElasticLoaderPayload::Loading(*test.Page, "Loading…"),
        ElasticLoaderPayload::CloudsLoader(*test.Page)}) {
    auto loader = tree.Children().Create(Factory<ElasticLoaderController>(test.In));
    RunToEnd(loader->Initialize(payload));
    // Initialize puts the loader's node on the page but leaves it off; Execute is what turns it
    // on.
    CHECK(!test.Page->FindBelow(payload.PrefabKey)->IsActive());
    RunToEnd(loader->Execute());
    CHECK(test.Page->FindBelow(payload.PrefabKey)->IsActive());
    if (payload.PrefabKey == "Loading") {
      test.Step(12);  // the crops come only when it lasts
      test.Check("loader", 0.25);
    }
    RunToEnd(loader->Stop());
    loader->Dispose();
    test.Step(2);
    CHECK(!test.Page->FindBelow(payload.PrefabKey));
  }
}

TEST_CASE("a loader waits for a task, which decides where to go") {
  WindowTest test;
  InstallWindows(*test.In);
  // The page itself serves as the overlay canvas, so the loader's view can be looked for below it.
  auto canvas = Self(&test.Page->Add<OverlayCanvas>());
  test.In->Bind<OverlayCanvas>(canvas).As<IOverlayCanvas>();
  TestTree tree;
  // The source is a parameter and not a capture, so the coroutine's frame holds its own copy while
  // it waits. Setting the result on the caller's copy still reaches it, as copies share their
  // state.
  auto answer = [](CompletionSource<bool> from) -> Task<bool> { co_return co_await from; };
  for (bool isGood : {true, false}) {
    CompletionSource<bool> done;
    auto good = std::make_shared<StackedControllerInfo>(), bad = std::make_shared<StackedControllerInfo>();
    auto state = tree.Children().Create(Factory<LoaderState>(test.In));
    RunToEnd(state->Initialize(RequestLoaderStateEvent(good, StackEntry(bad), answer(done), LoaderType::Loading())));
    CHECK(test.Page->GetBelow<LoaderView>()->IsVisible());
    // The state is started while the task is still open, so it has to wait; only then does the
    // result arrive. True must lead to good and false to bad, and as both are made alike, it is
    // the pointer that tells them apart.
    auto running = state->Execute();
    done.TrySetResult(isGood);
    RunToEnd(std::move(running));
    CHECK(state->Result().Get().Entry == (isGood ? good : bad));
    RunToEnd(state->Stop());
    state->Dispose();
    test.Step(2);
    CHECK(!test.Page->GetBelow<LoaderView>());
  }
}

TEST_CASE("the device asks with the buttons that an alert has") {
  // Keeps the last text it was given and answers Neutral at once, whichever buttons the alert has.
  struct Alerts : Engine::IAlerts {
    Engine::AlertText Text;
    Task<Engine::AlertAnswer> Show(Engine::AlertText text, CancellationToken) override {
      Text = std::move(text);
      co_return Engine::AlertAnswer::Neutral;
    }
  };
  WindowTest test;
  auto alerts = std::make_shared<Alerts>();
  // The device is global, so the former service is kept and put back in the last line; otherwise
  // later tests would ask this local one.
  auto former = std::exchange(Engine::Device().Alerts, alerts);
  TestTree tree;
  auto troubles = std::make_shared<SaveTroubles>();
  // Each call makes a new controller and runs it until it is disposed, so nothing but troubles and
  // alerts carries over from one question to the next.
  auto ask = [&](NativeAlertConfig config) {
    return RunToEnd(tree.Children().RunToDisposeForResult(
        [&] { return std::make_shared<NativePopupController>(Optional<SaveTroubles>{troubles}); }, std::move(config)));
  };
  ask(NativeAlertConfig::ContactSupportConfirm());
  // This alert isn't one of failure, so there must be no reminder yet. That way the one found
  // below can only come from NoInternet.
  CHECK(!troubles->TakeReminder());
  CHECK(ask(NativeAlertConfig::NoInternet()) == Engine::AlertAnswer::Neutral);
  CHECK_MESSAGE(troubles->TakeReminder(), "a full disk may be the reason");
  // The text is that of the latest alert, NoInternet, which has a neutral key only; the positive
  // key was left at its default and becomes an empty text.
  CHECK(alerts->Text.Neutral == "OK");
  CHECK(alerts->Text.Positive.empty());
  CHECK(alerts->Text.CanBeCancelled);
  Engine::Device().Alerts = former;
}

TEST_CASE("a window that is shown before it is created stays shown") {
  Engine::Scene scene;
  auto& node = scene.Root().Add("window");
  // The node is off when the view is added, so Show is called before the view is created. Turning
  // the node on afterwards must not undo it.
  node.SetActive(false);
  auto& view = node.Add<UIView>();
  auto shown = view.Show();
  node.SetActive(true);
  RunToEnd(std::move(shown));
  CHECK(view.IsVisible());
}

TEST_CASE("a window that opens below another leaves that one in sight") {
  WindowTest test;
  InstallWindows(*test.In);
  auto& above = test.Scene.Root().Add("Above");
  // The high order puts this canvas over the page, so the window opened later is still the lower
  // one.
  above.Add<Engine::Canvas>().SetOrder(900);
  auto& upper = RunToEnd(test.Assets->LoadAsync<MenuView>("MenuPopup")).MakeUnder(above);
  upper.Show().Forget();
  auto lower = Open<SettingsView>(test, "SettingsPopup");
  auto alphaOf = [](UIWindow& window) { return Engine::CanvasGroup::Of(*window.Owner().Find("Window")).Alpha; };
  CHECK(alphaOf(upper) == 1);
  // The lower window keeps its content at zero alpha while the upper one is up. Once that is gone
  // it appears by itself within four steps, without a second Show.
  CHECK(alphaOf(*lower) == 0);
  Close(test, upper);
  test.Step(4);
  CHECK(alphaOf(*lower) == 1);
  Close(test, *lower);
}

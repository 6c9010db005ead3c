#include "engine/text/Text.h"
#include "framework/controllers/TestTree.h"
#include "framework/states/StateMachine.h"
#include "presentation/localisation/Terms.h"
#include "presentation/windows/WindowTest.h"
#include "presentation/windows/WindowsInstaller.h"
#include "presentation/windows/popups/GenericPopupController.h"
#include "presentation/windows/popups/PopupStates.h"

using namespace Common;
namespace Terms = Localization::CommonTerms;

namespace {
struct PopupTest : WindowTest {
  TestTree Tree;
  explicit PopupTest(Engine::vec2 screen = {1280, 720}) : WindowTest(screen) { InstallWindows(*In); }

  template <class S>
  Ref<S> Open(typename S::ArgsType request) {
    auto state = Tree.Children().Create(Factory<S>(In));
    RunToEnd(state->Initialize(std::move(request)));
    state->Execute().Forget();
    Step(6);
    return state;
  }
  Engine::Node& Part(const char* name) { return *Page->FindBelow(name); }
};
GenericPopupRequest::PopupText Text(std::string text) {
  return [](std::string words) -> Task<std::string> { co_return words; }(std::move(text));
}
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
  test.Save("popup_quit");
  CHECK(test.Part("_titleField").Get<Engine::Text>()->Get() == "Leave the game?");
  test.Tap(test.Part("_genericPopupButtonViews_1"));
  CHECK(state->Result().Get().Entry == next);
  RunToEnd(state->Stop());
  test.Step(5);
  CHECK(!test.Page->FindBelow("_titleField"));
}

TEST_CASE("the close button leads where the request says, the back key goes back") {
  PopupTest test;
  auto no = SomeState(), close = SomeState();
  auto request = [&] {
    return GenericPopupRequest::GetAreYouSureDownloadPopup(
        *test.Page, GetTranslation(Localization::Map::AreYouSureDownloadPopup_Title),
        GetTranslation(Localization::Map::AreYouSureDownloadPopup_Text), no, SomeState(), close);
  };
  auto state = test.Open<GenericPopupState>(request());
  test.Tap(test.Part("_closeButton"));
  test.Tap(test.Part("_genericPopupButtonViews_0"));  // the first answer counts
  CHECK(state->Result().Get().Entry == close);
  RunToEnd(state->Stop(true));
  test.Step(2);

  state = test.Open<GenericPopupState>(request());
  state->OnBackKeyPressed();
  test.Step();
  CHECK(GoesBack(state->Result().Get()));
  RunToEnd(state->Stop());
  test.Step(4);
}

TEST_CASE("pictures to look at: the stock popup on all kinds of screens") {
  for (auto [name, size] : std::initializer_list<std::pair<const char*, Engine::vec2>>{
           {"wide", {2340, 1080}}, {"tablet", {2048, 1536}}, {"small", {1280, 720}}}) {
    PopupTest test(size);
    auto request = GenericPopupRequest::GetFacebookMenuPopupRequest(
        *test.Page, Text("Your account"),
        Text("You are playing as Bean & Son. Your farm is kept safe on the server, so you can go on with it on any "
             "device."),
        {});
    request.ButtonConfigurations.push_back(PopupButtonConfiguration::GoldOk());
    request.ButtonConfigurations.push_back({Terms::Common_ContactSupport, GenericPopupButtonColors::SeaWave});
    auto state = test.Open<GenericPopupState>(request);
    test.Save(std::string("popup_") + name);
    RunToEnd(state->Stop(true));
    test.Step(2);
  }
}

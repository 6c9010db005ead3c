// Seconds: 40
#include "app/states/RootStateTracker.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "engine/text/Font.h"
#include "framework/controllers/RootController.h"
#include "session/login/api/Session.h"
#include "session/login/api/SessionDoors.h"
#include "tests/GameTest.h"

using namespace Common;

TEST_CASE("the game starts behind its splash screen, runs and ends") {
  TestFolder folder;
  GameTest(folder.Path).Play(3);  // the hints have a flag, which the first start fetches
  GameTest game(folder.Path);
  game.Play(0.1);
  REQUIRE(game.Find("SplashScreen"));
  game.Play(0.7);
  CHECK(game.Find("SplashScreen/_hintContainer")->IsActive());
  game.Play(4);
  CHECK(!game.Find("SplashScreen"));
  CHECK(game.Resolve<IRootStateTracker>()->Current() == "Map");
  CHECK(Engine::Fonts::Fallbacks().at(0)->GlyphOf(U'Ж'));  // as in the names of players
}

TEST_CASE("each start is counted, also after a restart of the program") {
  TestFolder folder;
  int launches[3];
  for (int& launch : launches) {
    GameTest game(folder.Path);
    game.Play(3);
    launch = game.Resolve<IRepository<UnsyncedData>>()->Get()->LaunchCounter;
  }
  CHECK(launches[1] == launches[0] + 1);
  CHECK(launches[2] == launches[0] + 2);
}

TEST_CASE("a game that is closed while it loads ends as well") {
  for (double time : {0., 0.05, 0.3, 0.55, 0.6, 0.7, 1., 6.}) {
    GameTest game;
    game.Play(time);
  }
}

TEST_CASE("the services start once, when the privacy policy is accepted") {
  GameTest game;
  game.AskForPrivacyPolicy();
  game.Play(5);
  auto session = RootController::Instance()->Children().Controllers().front();
  auto starts = [&] {
    return std::ranges::count_if(session->Children().Controllers(),
                                 [](auto& child) { return dynamic_cast<ServicesInitializeController*>(child.get()); });
  };
  CHECK(starts() == 0);
  for (auto& call : game.Services.Noted().Calls) CHECK(call.contains("non-authenticated/events"));  // the popup's
  game.Tap("PrivacyPolicyInitialPopup/Window/_acceptButton");
  CHECK(starts() == 1);
  session->DispatchEvent(ServicesInitializationEvent());
  game.Resolve<IPrivacyPolicyFacade>()->OnAccept();
  CHECK(starts() == 1);
}

// Seconds: 60
#include <doctest/doctest.h>

#include "AccountPlayer.h"
#include "localservices/Backend.h"
#include "localservices/sockets/Host.h"
#include "session/push/MessagingService.h"

using Common::Messaging::MessageInfoData;
using Common::Messaging::MessagingService;

namespace {
constexpr const char* kUser = "1000001";
constexpr const char* kType = "a.test.push";

/// A feature that subscribes as early as it can.
struct Listener {
  explicit Listener(GameTest& game) {
    RunToEnd(WaitUntil([&] { return game.Runner->Game() && game.Runner->Game()->TryResolve<MessagingService>(); }));
    Service = game.Resolve<MessagingService>();
    Received = Service->MessageReceived.Subscribe([this](auto& info) {
      CHECK(FrameLoop::IsMainThread());
      Messages.push_back(info);
    });
    for (int features = 0; features < 2; ++features) Service->Subscribe(kType).Forget();
  }
  void AwaitMessages(size_t count) {
    RunToEnd(WaitUntil([&] { return Messages.size() >= count; }));
  }

  Ref<MessagingService> Service;
  Subscription Received;
  std::vector<MessageInfoData> Messages;
};

/// The game as main starts it: against the services behind their sockets.
struct GameOverSockets : GameTest {
  explicit GameOverSockets(const LocalServices::Host& host) : GameTest(NotStarted()) {
    Runner->Services.BaseUrl = host.Address();
    Runner->Services.Connection = {
        {.TrustedAddress = host.Address(), .TrustedCertificate = host.Certificate(), .PacesFrames = true}};
    Runner->Start().Forget();
  }
};
}  // namespace

TEST_CASE("the push line starts when the flag comes late, and a push comes again in each run until it is confirmed") {
  TestFolder folder;
  for (bool isFirstRun : {true, false}) {
    GameTest game(folder.Path);
    auto& pushes = game.Services.Inside().Pushes;
    if (isFirstRun) {
      game.Services.Faults.push_back(
          {.Path = "segmentation-api", .Is = LocalServices::Fault::Kind::Delay, .Delay = 6000});
      pushes.Send(kUser, kType, {{"gift", 5}}, true);
    }
    Listener listener(game);
    if (isFirstRun) {
      game.Play(5);
      CHECK(game.Services.Noted().CountCalls("messaging-corvane") == 0);
    }
    listener.AwaitMessages(1);
    game.Play(1);
    REQUIRE(listener.Messages.size() == 1);
    auto& message = listener.Messages[0];
    CHECK(message.Message.Text == R"({"gift":5})");
    CHECK(listener.Service->GetMessages(Common::Messaging::KeyHashOf(kType)) == listener.Messages);
    if (isFirstRun) continue;

    listener.Service->ConfirmMessages(message);
    game.Play(1);
    CHECK(pushes.Waiting(kUser).empty());
    CHECK(listener.Service->GetMessages(message.KeyHash).empty());
  }
}

TEST_CASE("after a day in the background the line comes back with the renewed session") {
  GameTest game;
  Listener listener(game);
  RunToEnd(WaitUntil([&] { return listener.Service->IsConnected(); }));
  Engine::Lifecycle::Current().SetPaused(true);
  CHECK_FALSE(listener.Service->IsConnected());
  game.Services.Skip(1);
  game.Services.Inside().Pushes.Send(kUser, kType, 1);
  Engine::Lifecycle::Current().SetPaused(false);
  listener.AwaitMessages(1);
}

TEST_CASE("the push line follows the player into another account") {
  TestFolder store;
  DeviceOfPlayer phone{store}, tablet{store};
  {
    AccountPlayer game(phone.Data.Path, phone.Options(12));
    game.Settle();
    game.SignInWithFacebook("Ann");
    game.AwaitButton("OK");
  }
  AccountPlayer game(tablet.Data.Path, tablet.Options(1));
  auto& pushes = game.Services.Inside().Pushes;
  Listener listener(game);
  game.Settle();
  auto guest = game.Device().UserID;
  pushes.Send(guest, kType, 1, true);
  listener.AwaitMessages(1);

  game.SignInWithFacebook("Ann");
  game.PlayUntil("the other account", [&] { return game.Device().UserID != guest; });
  game.Play(1);
  pushes.Send(guest, kType, 2);
  pushes.Send(game.Device().UserID, kType, 3);
  listener.AwaitMessages(2);
  game.Play(1);
  auto unconfirmed = listener.Service->GetMessages(Common::Messaging::KeyHashOf(kType));
  REQUIRE(unconfirmed.size() == 1);
  CHECK(unconfirmed[0].Message.Text == "3");
  CHECK(pushes.Waiting(guest).size() == 2);
}

TEST_CASE("with the flag off there is no push line") {
  GameTest game({.Flags = {{"Messaging", false}}});
  game.Play(8);
  CHECK(game.Services.Noted().CountCalls("segmentation-api") > 0);
  CHECK(game.Services.Noted().CountCalls("messaging-corvane") == 0);
}

TEST_CASE("over real sockets the game logs in, gets a push, reconnects, and confirms") {
  TestFolder store;
  LocalServices::Setup setup{"content/services", store.Path};
  LocalServices::Services backOffice(setup);  // shares the store
  auto& pushes = backOffice.Inside().Pushes;
  LocalServices::Host host(setup);
  auto realTime =
      FrameLoop::Main().Attach(FramePoint::Start, [] { std::this_thread::sleep_for(std::chrono::milliseconds(2)); });
  GameOverSockets game(host);
  Listener listener(game);
  pushes.Send(kUser, kType, 1, true);
  listener.AwaitMessages(1);

  Engine::Lifecycle::Current().SetFocused(false);
  game.Play(0.2);
  pushes.Send(kUser, kType, 2);
  listener.Service->ConfirmMessages(listener.Messages[0]);
  Engine::Lifecycle::Current().SetFocused(true);
  listener.AwaitMessages(2);
  RunToEnd(WaitUntil([&] { return pushes.Waiting(kUser).empty(); }));
  CHECK(listener.Messages.size() == 2);
}

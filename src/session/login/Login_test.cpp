#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "base/RunToEnd.h"
#include "common/player/repositories/HeldRecord.h"
#include "framework/controllers/TestTree.h"
#include "session/login/LoginEventSenders.h"
#include "session/login/start/ServicesStartControllers.h"

using namespace Common;

namespace {
/// Notes events with their reasons, and the nodes of the funnel.
struct Diary : IAnalyticsStream, ILoadingFunnel {
  std::string Text;
  void Note(const std::string& entry) { Text += (Text.empty() ? "" : " ") + entry; }

  void SendAsync(EventStream::Event event, bool) override { Note(ParseJson<std::string>(event.Fields["reason"].Text)); }
  void SendAuthorized(EventStream::Event, bool) override {}
  void SendUnauthorized(EventStream::Event, bool) override {}
  void SendAsyncByLogin(EventStream::Event, bool) override {}
  void Flush() override {}

  void Start() override {}
  void StartNode(const std::string&, const std::string&) override { Note("("); }
  void FinishNode(const std::string&) override { Note(")"); }
  void Finish() override {}
};
}  // namespace

TEST_CASE("a failed login is reported with what disables it, then with its reason") {
  struct Case {
    Response Failure;
    LoginType Type;
    const char* Reasons;
  };
  using enum ResponseStatus;
  for (auto& [failure, type, reasons] : std::vector<Case>{
           {{NoInternetException, -1}, LoginType::Guest, "NETWORK_UNAVAILABLE ERROR SERVER_RETRY_LIMIT_REACHED"},
           {{UserBanned, 10102}, LoginType::Guest, "PARSE_SESSION_LOGIN"},
           {{InvalidTokenException, 400}, LoginType::Guest, "INVALID_INSTALLATION_TOKEN"},
           {{InternalError, 10108},
            LoginType::Apple,
            "SESSION_INVALID APPLE_CONNECT_FAILED PARSE_LOGIN_TOKEN_REGISTER"},
           {{LoginFailedException, 20101}, LoginType::Apple, "APPLE_CONNECT_FAILED SERVER_CONNECT"},
           {{LoginFailedException, 20101},
            LoginType::Facebook,
            "FACEBOOK_NEED_REAUTHENTICATE FACEBOOK_NEED_REAUTHENTICATE"},
           {{InternalError, 10999}, LoginType::Facebook, "SERVER_RETRY_LIMIT_REACHED"}}) {
    auto diary = std::make_shared<Diary>();
    auto events = std::make_shared<CommonEventFactory>([] { return CommonEventFacts(); });
    LoginEventSender({.Stream = diary, .Events = events}).TrySendLoginErrorEvent(failure, type);
    CHECK(diary->Text == reasons);
  }
}

TEST_CASE("the services start in the order of their rows, wait for the awaited ones, and go on after a failure") {
  LogCapture log;
  TestTree tree;
  auto diary = std::make_shared<Diary>();
  auto container = std::make_shared<Container>();
  container->Bind(diary).As<ILoadingFunnel>();
  container->Bind<HeldRecord<RuntimeData>>().As<IRepository<RuntimeData>>().Single();
  auto join = [&](JoinPlace<ServicesStart> row, int frames, bool fails = false) {
    JoinServicesStart<Diary>(*container, row, [=](this auto, Diary& noted, CancellationToken token) -> Task<> {
      co_await DelayFrames(frames, token);
      noted.Note(std::string(row.Row));
      if (fails) throw Error("broken");
    });
  };
  join("Sync", 1);
  join("HangReports", 1, true);
  join("Store", 30);
  join("Login", 2);
  join("Attribution", 5);
  RunToEnd(tree.Root->Children().Run([&] { return container->Make<ServicesInitializeControllerImplementation>(); }));
  RunToEnd(DelayFrames(40));
  CHECK(diary->Text == "( Attribution ( Login ) ( HangReports ) ) Sync Store");
}

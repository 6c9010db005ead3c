/*
 * Runs the whole HTTP stack, from the factory through the decorators to the deserialized answer,
 * against scripted or silent services. The cases check the class and text of each failure, the
 * reading of incidents, the number and timing of attempts, and that a call ends on time even if
 * its sender doesn't.
 */
#include "net/http/ScriptedHttp.h"
#include "net/realtime/http/CorvaneHttpDecorators.h"
#include "net/realtime/shared/RealtimeTest.h"

using namespace Corvane;
using namespace Corvane::Http;

namespace {
// The settings are given as time-out, attempts and pause: {0, 3, 1000} means no limit and three
// attempts, 1000 ms apart.
Task<CorvaneHttpResponse<AuthResponseDto>> Ask(Ref<::Http::IHttpService> service, CorvaneHttpClientSettings settings,
                                               CancellationToken token = {}) {
  SystemNetCorvaneHttpClientFactory factory{[=] { return service; }, std::make_shared<NestedJsonDtoFormatter>(),
                                            settings};
  // The local reference keeps the client alive while the call is awaited.
  auto client = factory.Create();
  co_return co_await client->SendAsync<AuthResponseDto>(
      {CorvaneHttpMethod::Post, "https://h/auth?socket_session=secret", {}, CorvaneJsonContent::Of(ProlongDto())},
      token);
}

// Ignores its token and fails only after 3000 ms, so a call that ends earlier was ended by the
// layers above.
struct SilentHttp : ::Http::IHttpService {
  Task<::Http::HttpResponse> SendRequestAsync(::Http::HttpRequest, CancellationToken) override {
    co_await DelayMs(3000);
    throw ::Http::NoResponseException("late");
  }
};
}  // namespace

TEST_CASE("each failure of a call has its own class, and none shows the session or the body") {
  const std::pair<::Http::HttpResponse, const char*> cases[] = {
      {{0}, "CorvaneConnectionHttpException:Failed to send http request."},
      {{401},
       "CorvaneUnauthorizedHttpException:Http request 'Post https://h/auth?socket_session=***' got status code '401'"},
      {{302}, "CorvaneStatusHttpException:"},
      {{204}, "CorvaneContentHttpException:Empty content received"},
      {{200, {}, "{secret"}, "CorvaneContentHttpException:Can't deserialize '<7 bytes>' to 'Corvane.AuthResponseDto'"},
  };
  // Must exist before the calls, as it is searched for what they log.
  LibraryLog log;
  for (auto& [answer, expected] : cases) {
    auto http = std::make_shared<::Http::ScriptedHttp>();
    http->Answers = {answer};
    auto reason = BuildReasonForException(RunToFailure(Ask(http, {1000, 1, 0})));
    CHECK_MESSAGE(reason.contains(expected), reason);
    CHECK(http->Requests.at(0).Content->Content == R"({"client":null,"extraParams":{}})");
  }
  // The word stands both in the url's query and in the broken body, so one search covers both
  // leaks.
  CHECK_FALSE(log.Has("secret"));
}

TEST_CASE("an incident is read from its header only where that is whole") {
  auto read = [](std::string header) {
    std::vector values{header};
    auto incident = BuildCorvaneIncident(&values);
    return incident ? incident->Code + "/" + incident->Message : "none";
  };
  // The order of the items doesn't matter, the space before "Down" is kept, and "=now" is cut off.
  CHECK(read("message= Down=now;errorCode=E1") == "E1/ Down");
  // In turn: no message, a message given twice, an empty item after the last ";", and an empty
  // header.
  for (auto* broken : {"errorCode=E1", "errorCode=E1;message=a;message=b", "errorCode=E1;message=a;", ""}) {
    CHECK(read(broken) == "none");
  }
}

TEST_CASE("a failed call is repeated after the pause, unless the server has refused it") {
  auto http = std::make_shared<::Http::ScriptedHttp>();
  LibraryLog log;
  SUBCASE("until it works") {
    // A status of 503 and a failed connection are both repeated; the third attempt succeeds.
    http->Answers = {{503}, {0}, {200, {}, R"({"socketSession":"s"})"}};
    Stopwatch watch;
    CHECK(RunToEnd(Ask(http, {0, 3, 1000})).Content.SocketSession == "s");
    // Two pauses of 1000 ms make 2000 ms; the division lets up to 99 ms more pass.
    CHECK(watch() / 100 == 20);
    CHECK(log.Has("Attempt 1 failed with http code '503'. Try again in $1000 ms"));
  }
  SUBCASE("as often as is set") {
    // The one scripted answer has to serve all three attempts.
    http->Answers = {{500}};
    auto failure = RunToFailure(Ask(http, {0, 3, 10}));
    CHECK(MessageOf(failure) == "All 3 retries failed");
    CHECK(As<IRetryException>(failure)->RetryExceptions.size() == 3);
  }
  SUBCASE("refused") {
    http->Answers = {{404}};
    CHECK(As<CorvaneStatusHttpException>(RunToFailure(Ask(http, {0, 3, 10}))));
    // Three attempts were allowed, but a 404 ends the call after the first.
    CHECK(http->Requests.size() == 1);
  }
}

TEST_CASE("a call ends with its time-out or its token, also when the sender heeds neither") {
  Stopwatch watch;
  CHECK(MessageOf(RunToFailure(Ask(std::make_shared<SilentHttp>(), {500, 1, 0}))).ends_with("timed out after 500 ms"));
  CancellationSource caller;
  CancelAfterMs(caller, 100);
  // The token is cancelled after 100 ms, well before the limit of 500 ms, and the cancellation
  // isn't repeated although three attempts are set.
  CHECK(IsCancellation(RunToFailure(Ask(std::make_shared<SilentHttp>(), {500, 3, 0}, caller.Token()))));
  // 500 ms for the first call and 100 ms for the second make 600 ms; waiting for even one sender
  // would take 3000 ms.
  CHECK(watch() < 700);
  // Gives the abandoned senders time to finish their 3000 ms before the test ends.
  Pass(3000);
}

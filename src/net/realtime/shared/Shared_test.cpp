/*
 * Tests the helpers that the real-time client is built on: endpoint addresses, JSON formatting,
 * time-outs, wake-ups, disposal and the emergency log. Tasks are driven by the frame loop through
 * RunToEnd, RunToFailure and Pass, and durations are read from its real clock. The log test sets
 * the static state of LogManager and EmergencyLogManager, so it has to take its handler and
 * storage out again at the end.
 */
#include "net/realtime/shared/AsyncCondition.h"
#include "net/realtime/shared/DisposableAsyncObject.h"
#include "net/realtime/shared/DtoFormatter.h"
#include "net/realtime/shared/EmergencyLog.h"
#include "net/realtime/shared/RealtimeTest.h"

using namespace Corvane;

// Without a scheme the port decides: 443 gives https and 80 gives http, and both vanish from the
// result as default ports, while 8080 fails. Scheme and host are lowered, the path keeps its case,
// and the auth path goes in before the query.
TEST_CASE("an endpoint's address is an http or https one, and keeps the letter case of its path") {
  const std::pair<const char*, const char*> cases[] = {
      {"HTTPS://Push.Example/Base//", "https://push.example/Base/auth"},
      {"h:443/A?x=1", "https://h/A/auth?x=1"},
      {"h:80", "http://h/auth"},
      {"https://[::1]:8443", "https://[::1]:8443/auth"},
      {"https://bücher.example/ü", "https://xn--bcher-kva.example/%C3%BC/auth"},
      {"h", "Port or protocol is required"},
      {"h:8080", "Can't derive protocol from port '8080'"},
      {"WSS://h", "Invalid scheme: wss"},
      {"https://https://h", "Unexpected '://' found"},
      {"https://h:70000", "Invalid port"},
      {"https://user@h", "hostname"},
      {"https://h/a\r\nX: y", "Invalid URI"},
  };
  // The outcome is either the URI or the message of the error, so one table holds good and bad
  // addresses. Only a part has to match, as with "hostname".
  for (auto [address, expected] : cases) {
    std::string outcome;
    try {
      outcome = TestEndpoint(address).AuthUri().ToString();
    } catch (const ArgumentError& error) {
      outcome = error.what();
    }
    CHECK_MESSAGE(outcome.contains(expected), outcome);
  }
}

// An endpoint holds a token or a session; passing both to the constructor throws. WithSession
// therefore has to drop the token, and ToString must leak neither of them.
TEST_CASE("an endpoint gives up its access token for a session, and shows neither") {
  ConnectionEndpoint endpoint("https://h", "secret-token", std::nullopt, "/topic", "auth");
  CHECK_FALSE(endpoint.ToString().contains("secret"));
  auto authorized = endpoint.WithProxy("proxy", 0).WithSession("secret-session");
  CHECK_FALSE(authorized.AccessToken());
  CHECK_FALSE(authorized.ToString().contains("secret"));
  CHECK(authorized.Proxy()->GetProxy().ToString() == "http://proxy:0/");
  // A port of -1 means no proxy, while the 0 above is kept as a real port.
  CHECK_FALSE(authorized.WithProxy("proxy", -1).HasProxy());
  CHECK_THROWS_AS(ConnectionEndpoint("https://h", "token", "session", "", ""), ArgumentError);
}

// A nested value is kept as compact JSON text: blanks between tokens go, the one inside "b c"
// stays. The number 5 becomes "5", and true becomes "True" with a capital letter.
TEST_CASE("a text member takes any JSON value, and a failure doesn't quote the text") {
  NestedJsonDtoFormatter formatter;
  auto answer = formatter.Deserialize<AuthResponseDto>(R"({"socketSession": { "a" : [1, "b c"] }, "other": {"x": 1},
    "transports": [{"type": 5, "subProtocols": [{"type": true, "version": [1, 2]}], "parameters": {"t": {"u": 1}}}]})");
  CHECK(answer.SocketSession == R"({"a":[1,"b c"]})");
  auto& transport = answer.Transports->at(0);
  CHECK(transport.Type == "5");
  CHECK(transport.SubProtocols.at(0).Type == "True");
  CHECK(transport.SubProtocols.at(0).Version == "[1,2]");
  CHECK(transport.Parameters.at("t").Text == R"({"u":1})");
  CHECK_FALSE(formatter.Deserialize<AuthResponseDto>(R"({"socketSession":null})").SocketSession);
  CHECK_THROWS_WITH_AS(formatter.Deserialize<AuthResponseDto>("secret"),
                       "Failed to deserialize string '<6 bytes>' to type Corvane.AuthResponseDto",
                       DtoFormatterException);
  // The brackets are balanced, so it is the depth of 900 that is refused, and with the formatter's
  // own exception.
  CHECK_THROWS_AS(formatter.Deserialize<JsonText>(std::string(900, '[') + std::string(900, ']')),
                  DtoFormatterException);
}

TEST_CASE("a time-out, the caller's cancellation and one that nobody asked for are told apart") {
  struct Case {
    TimeoutHelpers::Action Action;
    int CallerCancelsAt, EndsAt;
    const char* Reason;
  };
  // Each action gets 500 ms. The second obeys its token and fails at 500 with the cancellation as
  // the inner failure; the third ignores it and is given up at 500 + 1000 = 1500, with no inner
  // failure. In the fourth the caller cancels first, so its cancellation comes through unchanged.
  const Case cases[] = {
      {[](auto token) { return DelayMs(200, token); }, kInfinite, 200, "null"},
      {[](auto token) { return DelayMs(9000, token); }, kInfinite, 500,
       "Corvane.TimeoutException:Corvane operation timed out -> OperationCanceled:"},
      {[](auto) { return DelayMs(2000); }, kInfinite, 1500, "Corvane.TimeoutException:Corvane operation timed out"},
      {[](auto token) { return DelayMs(9000, token); }, 100, 100, "OperationCanceled:"},
      {[](auto) -> Task<> { throw OperationCanceled(); }, kInfinite, 0, "Corvane.UnexpectedCancellationException:"},
      {[](auto) -> Task<> { throw Error("own"); }, kInfinite, 0, "Error:own"},
  };
  for (auto& each : cases) {
    CancellationSource caller;
    CancelAfterMs(caller, each.CallerCancelsAt);
    Stopwatch watch;
    auto reason =
        BuildReasonForException(RunToFailure(TimeoutHelpers::ExecuteWithTimeout(each.Action, 500, caller.Token())));
    CHECK_MESSAGE(reason.starts_with(each.Reason), reason);
    CHECK(std::abs(watch() - each.EndsAt) < 40);
  }
  // The third action runs on to 2000 ms, 500 ms beyond its time-out. This lets it finish before
  // the test ends.
  Pass(600);
}

TEST_CASE("a condition and an event wake their waiters, but never inside the call") {
  AsyncCondition condition(false);
  CHECK_FALSE(RunToEnd(condition.Activation(100, {})));
  auto waiting = condition.Activation(kInfinite, {});
  // Activate ends the wait even though the condition is off again before the waiter runs. IsDone
  // is still false below, because the waiter goes on only after this call has returned to the
  // frame loop.
  condition.Activate();
  condition.Deactivate();
  CHECK_FALSE(waiting.IsDone());
  CHECK(RunToEnd(std::move(waiting)));
  waiting = condition.Activation(kInfinite, {});
  condition.Cancel();
  CHECK(IsCancellation(RunToFailure(std::move(waiting))));

  AsyncAutoResetEvent event;
  // Two Sets without a waiter leave one signal, not two: the first wait takes it, and the second
  // needs another Set.
  event.Set();
  event.Set();
  CHECK(event.WaitAsync().IsDone());
  auto second = event.WaitAsync();
  Pass();
  CHECK_FALSE(second.IsDone());
  event.Set();
  RunToEnd(std::move(second));
}

TEST_CASE("every caller of a failed disposal gets its failure") {
  int disposals = 0;
  // Taking the lambda by value copies it into the coroutine, so its capture stays valid after the
  // first suspension.
  auto dispose = [&disposals](this auto) -> Task<> {
    ++disposals;
    co_await DelayMs(20);
    throw Error("stuck");
  };
  DisposableAsyncObject guard(dispose, "Client", Logger("Test"));
  // The second call comes while the first disposal is still waiting, the third below after it has
  // failed. All get the same failure from a single run.
  auto first = guard.DisposeAsync(), second = guard.DisposeAsync();
  CHECK_THROWS_AS(guard.ThrowIfDisposed(), ObjectDisposed);
  CHECK(MessageOf(RunToFailure(std::move(first))) == "stuck");
  CHECK(MessageOf(RunToFailure(std::move(second))) == "stuck");
  CHECK(MessageOf(RunToFailure(guard.DisposeAsync())) == "stuck");
  CHECK(disposals == 1);
}

TEST_CASE("the emergency log keeps lines of every level, and drops old ones only down to its minimum") {
  using namespace Logging;
  using namespace std::chrono_literals;
  // The clock stands still until Advance, so the age of a line doesn't depend on how long the test
  // takes.
  HandSetClock clock({});
  auto storage = std::make_shared<TimeWindowLogStorage>(60s, 20480, EmergencyLogManager::LocalNow);
  EmergencyLogManager::SetEmergencyLogStorage(storage);
  CHECK_THROWS_AS(EmergencyLogManager::SetEmergencyLogStorage(storage), EmergencyLogStorageAlreadyExistsException);
  LibraryLog log;
  // LibraryLog has opened the mask to all levels. Narrowed again, it keeps the Debug lines from
  // the handler, while the storage still gets them.
  LogManager::LogLevel = Logging::LogLevel::UpInfo;
  for (int i = 0; i < 30; ++i) Logger("Test").Debug("{}", std::string(1000, 'x'));
  CHECK(EmergencyLogManager::GetLogs().size() == 30);
  clock.Advance(61s);
  Logger("Test").About("7").Info("late {}", true);
  // All thirty old lines are past the 60 s window, yet twenty stay beside the new one, since
  // dropping more would go below the minimum of 20480.
  CHECK(EmergencyLogManager::GetLogs().size() == 21);
  CHECK(log.Has("ConnectionId 7: late True"));
  CHECK_FALSE(log.Has("xxx"));
  // A second storage is refused while one is set, so this one must be removed for later users.
  EmergencyLogManager::SetEmergencyLogStorage(nullptr);
}

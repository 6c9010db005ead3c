/*
 * Drives the long-polling transport against two hand-operated HTTP services, one for polls and one
 * for POSTs, so that a test decides when and how a request ends. The fixture wires the transport
 * to both services, to its channels and to a list of the failures that the stop event brings. The
 * cases follow batching, poll numbers, timeouts, a refused start, and what becomes of a job when
 * its POST is refused or the transport stops.
 */
#include "net/realtime/shared/RealtimeTest.h"
#include "net/realtime/transports/LongPollingTransport.h"

using namespace Corvane;
using namespace Corvane::Transports;
using namespace std::string_literals;

namespace {
/// Answers when the test does.
struct HeldHttp : Object, ::Http::IHttpService {
  Task<::Http::HttpResponse> SendRequestAsync(::Http::HttpRequest request, CancellationToken token) override {
    Requests.push_back(std::move(request));
    // The request is on record before this wait, so a test can look at it while it is still
    // unanswered.
    co_return (co_await Answers.Read(token)).value();
  }
  void Answer(::Http::HttpResponse response) {
    Answers.TryWrite(std::move(response));
    Pass();
  }
  std::string RequestIds() const {
    std::string ids;
    // Takes all that follows "&rid=", so the number has to be the last argument; polls 1, 2 and 3
    // give "123".
    for (auto& request : Requests) ids += request.Url.substr(request.Url.find("&rid=") + 5);
    return ids;
  }
  std::vector<::Http::HttpRequest> Requests;
  Channel<::Http::HttpResponse> Answers;
};

struct Polling {
  explicit Polling(Ref<CorvaneContext> context = std::make_shared<CorvaneContext>()) : Context(std::move(context)) {}
  ~Polling() {
    RunToEnd(Transport->Stop(false));
    Pass(20);
  }
  Task<> Begin() {
    TransportRequest request{
        .Endpoint = TestEndpoint(),
        .TransportType = TransportType::HttpLongPolling,
        .TransportsSettings = {{"websocket"}, {"long-polling", {}, {{"getPollingTimeoutMs", {"\"250\""}}}}}};
    return Transport->Start(request, Channels, TransferMode::Binary, "1", {});
  }
  void Open() {
    auto starting = Begin();
    // The start ends only with an answered poll, so the answer has to be given before the start is
    // awaited.
    Polls->Answer({200, {{"set-cookie", {"node=7; HttpOnly"}}}});
    RunToEnd(std::move(starting));
  }
  Task<> Send(std::string payload) {
    auto job = std::make_shared<Job<Bytes>>(std::move(payload));
    Channels.Input.TryWrite(job);
    return job->Completion();
  }

  Ref<CorvaneContext> Context;
  Ref<HeldHttp> Polls = std::make_shared<HeldHttp>(), Posts = std::make_shared<HeldHttp>();
  Ref<LongPollingTransport> Transport = std::make_shared<LongPollingTransport>(
      Context, LogContext(), [this](auto&) { return Polls; }, [this](auto&) { return Posts; });
  TransportChannel Channels;
  std::vector<std::exception_ptr> Stops;
  Subscription Stopped = Transport->Stopped.Subscribe([this](auto& failure) { Stops.push_back(failure); });
};

// Type and length take four bytes each, highest first. Only the last length byte is filled in, so
// at most 255 bytes fit; "xyz" makes a frame of 11.
std::string Framed(char type, const std::string& bytes) {
  return "\0\0\0"s + type + "\0\0\0"s + char(bytes.size()) + bytes;
}
}  // namespace

TEST_CASE_FIXTURE(Polling, "what waits goes out in one batch, and each poll has the next number") {
  Open();
  auto first = Send("xyz"), second = Send("");
  Pass();
  REQUIRE(Posts->Requests.size() == 1);
  CHECK(Posts->Requests[0].Content->Content == Framed(1, "xyz") + Framed(1, ""));
  CHECK(Posts->Requests[0].Headers.at("Cookie") == std::vector{"node=7"s});
  CHECK_FALSE(first.IsDone());
  Posts->Answer({200});
  CHECK((first.IsDone() && second.IsDone()));

  // The last frame has 8 + 9 bytes and is cut to 12, which leaves its header and four bytes of
  // payload.
  Polls->Answer(
      {200, {}, Framed(1, "a") + Framed(2, "skipped") + Framed(1, "b") + Framed(1, "not whole").substr(0, 12)});
  Polls->Answer({200, {}, Framed(1, "c") + Framed(0, "Bye") + Framed(1, "after")});
  for (auto* expected : {"a", "b", "c"}) CHECK(Channels.Output.TryRead() == expected);
  CHECK_FALSE(RunToEnd(Channels.Output.Read()));
  CHECK(Stops == std::vector<std::exception_ptr>{nullptr});
  CHECK(Polls->RequestIds() == "123");

  // The context hands over number 3, which the poll with the close frame had used.
  Polling next(Context);
  next.Open();
  CHECK(next.Polls->RequestIds() == "34");
}

TEST_CASE_FIXTURE(Polling, "three polls in a row that time out keep their number and end the transport") {
  Open();
  // With 250 ms a poll, number 2 goes out at about 0, 250 and 500 ms and is answered at 600.
  // Number 3 then goes out at 600, 850 and 1100 and gives up at 1350, before the 1400 ms are over.
  Pass(600);
  Polls->Answer({200});
  Pass(800);
  CHECK(Polls->RequestIds() == "1222333");
  REQUIRE(Stops.size() == 1);
  CHECK(MessageOf(Stops[0]) == "Communication failed");
  CHECK(MessageOf(InnerOf(Stops[0])) == "HttpLongPolling timed out on poll 3 times");
}

TEST_CASE_FIXTURE(Polling, "a first poll that is refused fails the start") {
  auto starting = Begin();
  Polls->Answer({404});
  CHECK(MessageOf(RunToFailure(std::move(starting))) == "Connection failed on send loop ping");
  CHECK(Stops.empty());
}

TEST_CASE_FIXTURE(Polling, "the jobs of a POST end as it does") {
  Open();
  // Awaiting moves the job out of the lambda, so each subcase may call this only once.
  auto failure = [job = Send("x")]() mutable { return RunToFailure(std::move(job)); };
  Pass();
  SUBCASE("refused") {
    Posts->Answer({404});
    CHECK(MessageOf(failure()) == "Long polling got status code 'NotFound'");
    CHECK(As<TransportInvalidRequestException>(Stops.at(0)));
  }
  SUBCASE("a graceful stop lets it finish") {
    auto stopping = Transport->Stop(true);
    Pass(100);
    CHECK_FALSE(stopping.IsDone());
    Posts->Answer({200});
    CHECK_FALSE(failure());
  }
  SUBCASE("any other stop cancels it") {
    RunToEnd(Transport->Stop(false));
    CHECK(IsCancellation(failure()));
  }
}

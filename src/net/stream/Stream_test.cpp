/*
 * Tests the event stream from the call that sends an event to the request that reaches the server,
 * and separately its storage, rate limiter and HTTP sender. StreamTest supplies a temporary
 * folder, a scripted server and a user whom a test can switch at will. Most cases look at two
 * ends: the files under es0 and the bodies the server received. Destroying a stream and starting
 * another on the same folder plays a restart.
 */
#include <doctest/doctest.h>

#include "base/Files.h"
#include "base/RunToEnd.h"
#include "base/TestFolder.h"
#include "base/WallClock.h"
#include "engine/app/Lifecycle.h"
#include "net/http/ScriptedHttp.h"
#include "net/stream/ZebEventStream.h"

using namespace EventStream;
using StreamEvent = EventStream::Event;

namespace {
// The callbacks in Config hold this object's address and read User and IsLoggedIn when called, so
// assigning those members takes effect on a running stream. Other settings are made before Start.
struct StreamTest {
  ~StreamTest() { RunToEnd(DelayFrames(5)); }
  Ref<ZebEventStream> Start() { return std::make_shared<ZebEventStream>(Config); }
  std::vector<std::string> Bodies() const {
    std::vector<std::string> bodies;
    for (auto& request : Server->Requests) bodies.push_back(request.Content->Content);
    return bodies;
  }

  TestFolder Place;
  std::string Folder = Place.Path;
  std::string User = "42";
  bool IsLoggedIn = true;
  Ref<Http::ScriptedHttp> Server = std::make_shared<Http::ScriptedHttp>();
  EventStreamConfig Config{.Endpoint = {"plain", Server},
                           .AuthEndpoint = {"authorized", Server},
                           .UserIdSource = [this] { return User; },
                           .AuthorizedFlagSource = [this] { return IsLoggedIn; },
                           .UserIdMaxLength = 10,
                           .StorageBaseDir = Folder};
};
StreamEvent Numbered(int number) { return StreamEvent{"probe", {}}.With("n", number); }
// The line that Numbered gives while no NameOfNameField is set, so without the event's name. For
// one digit it is 8 bytes long with its line break.
std::string LineOf(int number) { return "{\"n\":" + std::to_string(number) + "}\n"; }
}  // namespace

TEST_CASE("a batch is sent again under its id, also after a restart, and nobody's events wait behind it") {
  HandSetClock clock(IWallClock::Moment(std::chrono::seconds(1'704'067'200)));
  StreamTest test;
  // The 500 ends the first flush, so event 2, which belongs to no user, isn't tried until the
  // second one.
  test.Server->Answers = {{500}, {200}};
  {
    auto stream = test.Start();
    stream->SendAuthorized(Numbered(1));
    stream->SendUnauthorized(Numbered(2));
    CHECK(!RunToEnd(stream->FlushAsync()));
  }
  auto id = test.Server->Requests.at(0).Headers["Request-Id"].at(0);
  // The last part of the name is the clock's time in steps of 100 nanoseconds since 1601:
  // (1,704,067,200 + 11,644,473,600) * 10,000,000.
  CHECK(Files::List(test.Folder + "/es0/42") == std::vector{"batch_" + id + "_133485408000000000"});

  auto stream = test.Start();
  // Nothing has been sent to the new stream yet; it knows of the events from the files alone.
  CHECK(stream->HasUnsentEvents());
  CHECK(RunToEnd(stream->FlushAsync()));
  CHECK(!stream->HasUnsentEvents());
  CHECK(test.Bodies() == std::vector{LineOf(1), LineOf(1), LineOf(2)});
  CHECK(test.Server->Requests[1].Headers["Request-Id"][0] == id);
  CHECK(test.Server->Requests[1].Url == "authorized/file");
  CHECK(test.Server->Requests[2].Url == "plain/file");
}

TEST_CASE("events that a full disk doesn't take are stored in their order once it does") {
  StreamTest test;
  auto blocked = test.Folder + "/es0/42/current.txt";
  // A directory in the place of the file makes writing fail, and its content keeps it from being
  // simply replaced or removed.
  std::filesystem::create_directories(blocked + "/full");
  auto stream = test.Start();
  for (int number : {1, 2}) {
    stream->SendAuthorized(Numbered(number));
    RunToEnd(DelayFrames(5));
  }
  CHECK(stream->HasUnsentEvents());
  std::filesystem::remove_all(blocked);
  stream->SendAuthorized(Numbered(3));
  CHECK(RunToEnd(stream->FlushAsync()));
  // One body with all three lines shows that events 1 and 2 were held in memory and written ahead
  // of 3.
  CHECK(test.Bodies() == std::vector{LineOf(1) + LineOf(2) + LineOf(3)});
}

TEST_CASE("a user's events wait for that user's login, and an id can't leave the folder") {
  StreamTest test;
  auto stream = test.Start();
  test.User = "../x";
  stream->SendAsync(Numbered(1));
  // The event already belongs to the user who was set when it was sent, so a flush for 43 must
  // leave it alone.
  test.User = "43";
  RunToEnd(stream->FlushAsync());
  test.User = "../x";
  test.IsLoggedIn = false;
  RunToEnd(stream->FlushAsync());
  CHECK(test.Bodies().empty());
  // Dots and slashes are percent-encoded, which turns the id into a single folder name below es0.
  CHECK(Files::Read(test.Folder + "/es0/%2E%2E%2Fx/current.txt") == LineOf(1));
  test.IsLoggedIn = true;
  RunToEnd(Delay(11));  // the stream's timer
  CHECK(test.Bodies() == std::vector{LineOf(1)});

  // A blank id and one of 11 characters, one more than UserIdMaxLength allows, are rejected at the
  // call.
  for (auto* wrong : {" ", "12345678901"}) {
    test.User = wrong;
    CHECK_THROWS_AS(stream->SendAuthorized(Numbered(2)), InvalidOperation);
  }
}

TEST_CASE("a batch that is empty or always refused doesn't hold up the later ones") {
  StreamTest test;
  // The files stand for what a former run left: an empty batch, one the server will refuse, and
  // one whose name has no id. Only the second leads to a request; its 400 is final, so event 3
  // follows in the same flush, which still succeeds.
  Files::Replace(test.Folder + "/es0/42/batch_0f8fad5b-d9cb-469f-a165-70867728950e_1", "");
  Files::Replace(test.Folder + "/es0/42/batch_1f8fad5b-d9cb-469f-a165-70867728950e_2", LineOf(1));
  Files::Replace(test.Folder + "/es0/42/batch_nameless", LineOf(2));
  test.Server->Answers = {{400}, {200}};
  auto stream = test.Start();
  stream->SendAsync(Numbered(3));
  CHECK(RunToEnd(stream->FlushAsync()));
  CHECK(test.Bodies() == std::vector{LineOf(1), LineOf(3)});
  CHECK(!stream->HasUnsentEvents());
}

TEST_CASE("a batch that the disk doesn't give goes out once it does") {
  StreamTest test;
  auto batch = test.Folder + "/es0/42/batch_0f8fad5b-d9cb-469f-a165-70867728950e_1";
  Files::Replace(batch, LineOf(1));
  auto stream = test.Start();
  CHECK(stream->HasUnsentEvents());
  Files::Delete(batch);
  // Under the batch's name there is now something that can't be read as a file. The stream must
  // neither send nor forget the batch, but try it again at the next flush.
  std::filesystem::create_directory(batch);
  RunToEnd(stream->FlushAsync());
  CHECK(test.Bodies().empty());
  std::filesystem::remove(batch);
  Files::Replace(batch, LineOf(1));
  RunToEnd(stream->FlushAsync());
  CHECK(test.Bodies() == std::vector{LineOf(1)});
}

TEST_CASE("a file becomes a batch above its limit, and above the storage's the oldest batch goes") {
  StreamTest test;
  EventStorage storage(test.Folder, 2 * 8, 4 * 8);
  auto add = [&](int number) {
    storage.Queue(Numbered(number), "42");
    storage.SaveQueued();
    auto reports = storage.TakeReports();
    return reports.empty() ? "" : ToText(reports[0].Is);
  };
  int number = 0;
  // With 8 bytes a line, events 1 and 2 just fill the 16 allowed. Event 3 makes 24, and the file
  // becomes a batch. Event 4 brings the total to 32, still within the limit; event 5 makes 40, so
  // the batch of the first three goes and 16 bytes remain.
  for (std::string report : {"", "", "BatchFull", "", "BatchEviction"}) CHECK(add(++number) == report);
  CHECK(storage.GetBatch("42")->Events == LineOf(4) + LineOf(5));
}

TEST_CASE(
    "a line is one line of JSON, whatever its texts hold, and is written before the game goes to the background") {
  StreamTest test;
  auto stream = test.Start();
  // The tab and the line break turn into spaces, while the backslash is doubled as JSON demands,
  // so the n after it isn't taken for a line break.
  stream->SendAsync(StreamEvent{"probe", {}}.With("text", "a\tb\nc:\\new"));
  // No frame runs before the file is read, so the write has to be complete when SetPaused returns.
  Engine::Lifecycle::Current().SetPaused(true);
  CHECK(Files::Read(test.Folder + "/es0/42/current.txt") == "{\"text\":\"a b c:\\\\new\"}\n");
  // The lifecycle is shared by the whole process; left paused, it would affect later tests.
  Engine::Lifecycle::Current().Reset();
}

TEST_CASE("a flood of one event is stopped after a while, and let through again when it has ebbed") {
  // The second entry for the name wins, so the limit is 1 and not 99. The breaker must be on,
  // since ToLimits is dereferenced unchecked below.
  auto config = ParseJson<CesRateLimiterConfigData>(R"({"circuit_breaker_is_enabled":true,"event_limits":[
      {"event_name":"probe","rate_limit_per_second":99},{"event_name":"probe","rate_limit_per_second":1}]})");
  RateLimiter limiter(*config.ToLimits());
  std::vector<std::string> told;
  auto circuit =
      limiter.ServiceEvent.Subscribe([&](auto& event) { told.push_back(event.Fields.Find("eventType")->Text); });
  auto passes = [&](const char* name, double after) {
    FrameLoop::Main().Sleep(after);
    StreamEvent event{name, {}};
    return limiter.Process(event);
  };
  // The sixth event is the first excess, 6 / 5 = 1.2, but all ten pass because the wait of 2
  // seconds has only begun.
  for (int i = 0; i < 10; ++i) CHECK(passes("probe", 0));
  // The ten events are still in the ring: 11 / 5 = 2.2 is above 1, and 2.1 seconds have passed, so
  // the circuit opens.
  CHECK(!passes("probe", 2.1));
  CHECK(passes("other", 0));
  // The rate is down to 1 / 5 = 0.2, but the circuit has been open for 8 of its 10 seconds. The
  // next call comes at 10.1 and closes it.
  CHECK(!passes("probe", 8));
  CHECK(passes("probe", 2.1));
  CHECK(told == std::vector<std::string>{"\"event_type_circuit_open\"", "\"event_type_circuit_closed\""});
}

TEST_CASE("configured events are sampled, enriched and named") {
  StreamTest test;
  test.Config.BlackList = {"banned"};
  test.Config.NameOfNameField = "name";
  test.Config.AmbientContext->UserSeed = 150;
  test.Config.AmbientContext->SetValueFunc("level", [] { return JsonText{"7"}; });
  // With the seed 150, a share of 51 lets probe through and one of 50 stops rare. The field "at"
  // is filled from the ambient "level", and "kind" accepts only 1.
  test.Config.EventsConfiguration = std::make_shared<EventsConfiguration>(
      EventsConfiguration{{"probe", {{{"at", "level"}, {"kind", "", {"1"}}}, 51}}, {"rare", {{}, 50}}});
  auto stream = test.Start();
  // The name "banned" isn't configured either, yet it doesn't throw as "unknown" does: the black
  // list is asked first.
  for (auto* name : {"banned", "rare"}) stream->SendAsync({name, {}});
  // An empty optional leaves no field in the line.
  stream->SendAsync(Numbered(1).With("kind", 1).With("none", std::optional<int>()));
  CHECK_THROWS_AS(stream->SendAsync(Numbered(2).With("kind", 2)), InvalidOperation);
  CHECK_THROWS_AS(stream->SendAsync({"unknown", {}}), ArgumentError);
  RunToEnd(stream->FlushAsync());
  CHECK(test.Bodies() == std::vector<std::string>{"{\"at\":7,\"kind\":1,\"n\":1,\"name\":\"probe\"}\n"});

  auto sender = std::make_shared<HttpEventSender>(test.Config.Endpoint, test.Config.AuthEndpoint, "Id");
  CHECK(RunToEnd(sender->SendAsync({StreamEvent().With("a", "b c")}, "id", false)).IsSuccess());
  // Decoded, the field holds the JSON array [{"a":"b c"}]; form encoding writes the space as a
  // plus.
  CHECK(test.Bodies().back() == "records=%5B%7B%22a%22%3A%22b+c%22%7D%5D");
}

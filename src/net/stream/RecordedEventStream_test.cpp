/*
 * Checks that credits in the player's record and the events that tell of them survive a kill
 * together or not at all. A Device joins a player, a RecordedEventStream and a scripted server
 * over one folder; copying that folder between two frames stands for the kill, and a second Device
 * on the copy is the restart. Requests of both runs are gathered by request id, as a server would
 * that counts each batch once.
 */
#include "net/stream/RecordedEventStream.h"

#include <doctest/doctest.h>

#include <filesystem>

#include "base/TestFolder.h"
#include "base/Workers.h"
#include "common/player/PlayerFixture.h"
#include "net/http/ScriptedHttp.h"

using namespace Common;

namespace {
/// A device whose game earns credits, and the services that count what its events tell.
struct Device {
  explicit Device(const std::string& folder) : Player(folder) {
    Player.Services->Bind<EventStream::ZebEventStream>(std::make_shared<EventStream::ZebEventStream>(
        EventStream::EventStreamConfig{.Endpoint = {"plain", Server},
                                       .AuthEndpoint = {"authorized", Server},
                                       .UserIdSource = [] { return "42"; },
                                       .AuthorizedFlagSource = [] { return true; },
                                       .StorageBaseDir = folder + "/events"}));
    Player.Services->Bind<RecordedEventStream>().As<IPostBaseInitialize>().Single();
    Player.Start();
  }
  // Gives coroutines still under way the frames to finish while the members they use exist.
  ~Device() { RunFrames(30); }
  // Waiting for the workers before each step ties their results to a fixed frame, so a run can be
  // repeated. A count of 0 only waits for them.
  static void RunFrames(int count) {
    for (; count > 0; --count) {
      Workers::WaitUntilIdle();
      FrameLoop::Main().Step(1 / 60.);
    }
    Workers::WaitUntilIdle();
  }
  void Earn(int credits) {
    Player.Services->Resolve<RecordedEventStream>()->SendAuthorized(
        EventStream::Event{"earned", {}}.With("credits", credits));
    Update(*Player.Repository<PlayerData>(), [&](auto& player) { player.Credits += credits; });
  }

  Ref<Http::ScriptedHttp> Server = std::make_shared<Http::ScriptedHttp>();
  PlayerFixture Player;
};

/// Batches by their ids, as the services know them.
using Batches = std::map<std::string, std::string>;
// A batch sent again under the same id overwrites its entry and counts once; the same event under
// a second id would show up twice.
void AddTo(Batches& batches, const Http::ScriptedHttp& server) {
  for (auto& request : server.Requests) batches[request.Headers.at("Request-Id").at(0)] = request.Content->Content;
}
}  // namespace

TEST_CASE("the services count what the record holds, whenever the game is killed") {
  TestFolder folder;
  auto& root = folder.Path;
  int lost = 0, kept = 0;
  for (int frame = 0; frame < 12; ++frame) {
    CAPTURE(frame);
    auto first = root / ("first" + std::to_string(frame)), killed = root / ("killed" + std::to_string(frame));
    Batches batches;
    std::int64_t before;
    {
      Device device(first);
      before = device.Player.Player().Credits;
      device.Earn(5);
      Device::RunFrames(frame);
      // No frame runs between this copy and AddTo, so files and requests show the same moment.
      // What the first device sends while it is destroyed isn't counted.
      std::filesystem::copy(first, killed, std::filesystem::copy_options::recursive);
      AddTo(batches, *device.Server);
    }
    Device device(killed);
    bool isEarned = device.Player.Player().Credits != before;
    Device::RunFrames(30);
    AddTo(batches, *device.Server);
    std::string counted;
    for (auto& [id, events] : batches) counted += events;
    CHECK(counted == (isEarned ? "{\"credits\":5}\n" : ""));
    ++(isEarned ? kept : lost);
  }
  // Both outcomes must occur, or the twelve frames would have missed the moment of the save.
  CHECK(lost > 0);
  CHECK(kept > 0);
}

TEST_CASE("an event alone is no change of the record that the server should hear of") {
  TestFolder folder;
  Device device(folder.Path);
  int changes = 0;
  auto listening = device.Player.Repository<PlayerData>()->OnUpdated.Subscribe([&](auto&) { ++changes; });
  device.Player.Services->Resolve<RecordedEventStream>()->SendAuthorized({"earned", {}});
  Device::RunFrames(30);
  CHECK(device.Server->Requests.size() == 1);
  CHECK(changes == 0);
}

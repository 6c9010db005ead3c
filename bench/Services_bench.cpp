// A call through the game's whole chain beside bare libcurl, both to the same server over TLS; and what sending an
// event costs its caller.
#include <curl/curl.h>

#include "Floor.h"
#include "common/configurations/SegmentConfigsInstaller.h"
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/player/PlayerFixture.h"
#include "common/session/IAuthorizationFacade.h"
#include "common/session/Session.h"
#include "engine/device/Folders.h"
#include "localservices/sockets/Server.h"
#include "net/http/ApiServiceBase.h"
#include "net/http/HttpInstallers.h"
#include "net/stream/StreamInstallers.h"
#include "session/availability/AvailabilityInstallers.h"

using namespace Common;

namespace {
// Stands in for signing in: no request is made, and a refresh gives the same token again.
struct OneSession : IAuthorizationFacade {
  Task<std::string> GetSessionTokenAsync() override { co_return HeldSessionToken(); }
  Task<std::string> RefreshSessionTokenAsync() override { return GetSessionTokenAsync(); }
  std::string HeldSessionToken() const override { return "e30.eyJ1c2VySWQiOiI0MiJ9.x"; }  // of the user 42
};

struct ConnectedGame : PlayerFixture {
  // Server is declared below, yet it is already made here: members are initialised before the
  // constructor's body runs. Its address and certificate go into the bindings, and all of them are
  // in place before Start.
  ConnectedGame() {
    SetMinimumLogLevel(LogLevel::Information);
    Engine::Folders::SetData(Folder);
    Services->Bind(std::make_shared<ServerSideInfo>(Server.Address()));
    Http::BuildConfiguration configuration{
        .TrustedAddress = Server.Address(), .TrustedCertificate = Server.Certificate(), .PacesFrames = true};
    Services->Bind(std::make_shared<Http::Connection>(configuration));
    Services->Bind(std::make_shared<IApplicationLifecycleNotifier>());
    Services->Bind(std::make_shared<OneSession>()).As<IAuthorizationFacade>();
    // Has to come before the installers, as SendAnEvent resolves this type and is meant to measure
    // the game's stream.
    Services->Unbind<IAnalyticsStream>();
    for (auto install : {Http::InstallNetwork, Http::InstallHttpTimingMetrics, Http::InstallSessionValidation,
                         Http::InstallHttpChain, InstallBlackoutMaintenance, InstallMultipleTabs, InstallSegmentConfigs,
                         InstallEventStreams, InstallAnalytics}) {
      install(*Services);
    }
    Start();
    // The same user that OneSession's token names.
    Repository<UnsyncedData>()->Get()->UserID = "42";
  }
  // Gives each request the same answer without looking at it: status 200, a fixed date and 1,000
  // bytes. So the server's work is alike for both sides of the comparison.
  LocalServices::Server Server{{[](auto&, auto, LocalServices::Reply reply) {
    reply({{200, {{"Date", "Mon, 02 Mar 2026 10:00:00 GMT"}}, std::string(1000, 'x')}});
  }}};
};

void CallThroughTheChain(benchmark::State& state) {
  ConnectedGame game;
  auto http = game.Services->Resolve<Http::IHttpService>("authorized");
  auto url = game.Server.Address() + "service/public/state", pem = game.Server.Certificate();
  std::string body(300, 'x'), content;

  auto* curl = curl_easy_init();
  // NOCOPY means that libcurl keeps the pointer, so pem must live until the handle is cleaned up.
  curl_blob certificate{pem.data(), pem.size(), CURL_BLOB_NOCOPY};
  // The plus turns the lambda into a plain function pointer, which a variadic call such as
  // curl_easy_setopt needs. Returning count says that all bytes were taken; any other number would
  // make libcurl abort the transfer.
  auto keep = +[](char* bytes, size_t, size_t count, void* to) {
    static_cast<std::string*>(to)->append(bytes, count);
    return count;
  };
  curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
  curl_easy_setopt(curl, CURLOPT_PROXY, "");
  curl_easy_setopt(curl, CURLOPT_CAINFO_BLOB, &certificate);
  // Makes the request a POST, like ours. The text isn't copied, so body has to outlive the calls.
  curl_easy_setopt(curl, CURLOPT_POSTFIELDS, body.c_str());
  curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, keep);
  curl_easy_setopt(curl, CURLOPT_WRITEDATA, &content);

  // Starts the call and steps the frame loop until it is done, so the time includes waiting for
  // the loop to notice the answer.
  auto ours = [&] {
    auto call = http->GetStringResponseAsync({Http::HttpMethod::Post, url, {}, Http::RequestContent::Json(body)}, {});
    using Time = std::chrono::steady_clock;
    for (auto last = Time::now(); !call.IsDone();) {  // in real time, or the pause before another try would never end
      auto now = Time::now();
      // Passes the time since the last turn and moves last on in one go: turns 2 ms apart step by
      // 0.002.
      FrameLoop::Main().Step(std::chrono::duration<double>(now - std::exchange(last, now)).count());
    }
    benchmark::DoNotOptimize(RunToEnd(std::move(call)));
  };
  auto bare = [&] {
    // Without this the text would grow by 1,000 bytes with each call.
    content.clear();
    if (curl_easy_perform(curl) != CURLE_OK) state.SkipWithError("The bare call failed.");
  };
  CompareWithFloor(state, 1, ours, bare);
  curl_easy_cleanup(curl);
}
BENCHMARK(CallThroughTheChain)->UseManualTime();

// Each event finds the stream at rest, so it also pays for starting the saving.
void SendAnEvent(benchmark::State& state) {
  ConnectedGame game;
  auto stream = game.Services->Resolve<IAnalyticsStream>();
  auto events = game.Services->Resolve<CommonEventFactory>();
  std::vector<double> seconds;
  for (auto _ : state) {
    // Made before the clock starts: only the sending is measured.
    auto event = events->Create("level_start");
    auto begin = std::chrono::steady_clock::now();
    stream->SendAuthorized(std::move(event));
    seconds.push_back(std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count());
    state.SetIterationTime(seconds.back());
    // Outside the measured time, these frames let the stream come to rest before the next event.
    RunToEnd(DelayFrames(3));
  }
  std::ranges::sort(seconds);
  // The median, because a few slow sends would shift the mean. With 2,000 samples it is number
  // 1000 of the sorted ones, turned from seconds into nanoseconds.
  state.counters["median_ns"] = seconds[seconds.size() / 2] * 1e9;
}
// Manual time makes the benchmark use SetIterationTime, so the frames between events don't count.
BENCHMARK(SendAnEvent)->UseManualTime()->Iterations(2000);
}  // namespace

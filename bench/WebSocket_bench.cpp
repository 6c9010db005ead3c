// Messages of 200 bytes there and back over TLS on this machine, through our transport and through a plain blocking
// client. The frame loop is stepped as fast as answers come; in the game a message waits for the next frame.
#include <ctime>
#include <utility>

#include "Floor.h"
#include "tests/WebSocketPeer.h"

// After the standard headers: these rely on some without including them.
#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/ssl/ssl_stream.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>

namespace asio = boost::asio;
namespace beast = boost::beast;

template <class T>
static void StepUntilDone(const Task<T>& task) {
  while (!task.IsDone()) FrameLoop::Main().Step(0);
}

/// Adds the processor time that this thread spends in the work.
static void CountProcessorTime(double& seconds, const std::function<void()>& work) {
  auto now = [] {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
  };
  seconds -= now();
  work();
  seconds += now();
}

static void RoundTrips(benchmark::State& state) {
  constexpr int kMessages = 500;
  const std::string message(200, 'x');
  WebSocketPeer peer;
  auto& address = peer.Server.Address();
  StepUntilDone(peer.Connect(address, peer.Server.Certificate()));

  asio::io_context loop;
  asio::ssl::context tls(asio::ssl::context::tlsv12_client);
  beast::websocket::stream<beast::ssl_stream<asio::ip::tcp::socket>> plain(loop, tls);
  auto& socket = beast::get_lowest_layer(plain);
  socket.connect({asio::ip::address_v4::loopback(), static_cast<unsigned short>(Corvane::Uri::Parse(address).Port)});
  socket.set_option(asio::ip::tcp::no_delay(true));
  plain.next_layer().handshake(asio::ssl::stream_base::client);
  plain.handshake("127.0.0.1", "/");
  plain.binary(true);

  auto ours = [&] {
    for (int i = 0; i < kMessages; ++i) StepUntilDone(peer.Ask(message));
  };
  auto floor = [&] {
    beast::flat_buffer answer;
    for (int i = 0; i < kMessages; ++i) {
      plain.write(asio::buffer(message));
      answer.consume(plain.read(answer));
    }
  };
  double ourSeconds = 0, floorSeconds = 0;
  CompareWithFloor(
      state, kMessages, [&] { CountProcessorTime(ourSeconds, ours); },
      [&] { CountProcessorTime(floorSeconds, floor); });
  state.counters["cpu_ratio"] = ourSeconds / floorSeconds;
  StepUntilDone(peer.Transport->Stop(false));
}
BENCHMARK(RoundTrips)->UseManualTime()->Iterations(60);

#include "WebSocketPeer.h"
#include "net/realtime/shared/RealtimeTest.h"

using namespace Corvane;

TEST_CASE_FIXTURE(WebSocketPeer, "messages of every size cross real sockets and TLS, plain and compressed") {
  // The server takes real time over the longest.
  auto realTime =
      FrameLoop::Main().Attach(FramePoint::Start, [] { std::this_thread::sleep_for(std::chrono::milliseconds(3)); });
  for (bool compresses : {false, true}) {
    RunToEnd(Connect(Server.Address(), Server.Certificate(), compresses));
    for (size_t size : {0, 125, 1537, 4097, 1537, 5'000'000}) {
      std::string message;
      while (message.size() < size) message += std::to_string(message.size() * 7919 % 1000);
      CHECK(bool(RunToEnd(Ask(message)) == message));
    }
    Stopwatch watch;
    RunToEnd(Transport->Stop(true));
    CHECK(watch() < 4000);  // the server has answered the close frame
  }
}

TEST_CASE_FIXTURE(WebSocketPeer, "the end of a real connection is told, as a failure only where it broke") {
  for (std::string how : {"close", "cut", "quit"}) {
    RunToEnd(Connect(Server.Address(), Server.Certificate()));
    std::vector<bool> failures;
    auto stopped = Transport->Stopped.Subscribe([&](auto& failure) { failures.push_back(failure != nullptr); });
    if (how == "quit") {
      FrameLoop::Main().Close();
      CHECK(failures.size() == 1);
      continue;
    }
    CHECK_FALSE(RunToEnd(Ask(how)));
    RunToEnd(WaitUntil([&] { return !failures.empty(); }));
    CHECK(failures == std::vector{how == "cut"});
  }
}

TEST_CASE_FIXTURE(WebSocketPeer, "a certificate is refused unless it is trusted and bears the server's name") {
  LocalServices::Server foreign({});
  auto byName = "https://localhost" + Server.Address().substr(Server.Address().rfind(':'));
  const std::pair<std::string, std::string> cases[] = {
      {Server.Address(), foreign.Certificate()}, {Server.Address(), ""}, {byName, Server.Certificate()}};
  for (auto& [address, certificate] : cases) {
    auto reason = BuildReasonForException(RunToFailure(Connect(address, certificate)));
    CHECK_MESSAGE(reason.contains("certificate verify failed"), reason);
  }
}

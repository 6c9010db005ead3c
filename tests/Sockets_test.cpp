#include <doctest/doctest.h>
#include <netinet/in.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

#include <ctime>
#include <thread>

#include "localservices/sockets/Host.h"

using namespace Http;

namespace {
Ref<IHttpService> ClientOf(const std::string& address, const std::string& certificate) {
  HttpServiceBuilder builder;
  builder.Configuration = {.Timeout = 30,
                           .LargestContent = 1 << 20,
                           .TrustedAddress = address,
                           .TrustedCertificate = certificate,
                           .PacesFrames = true};
  return builder.Build();
}

/// Answers by the path.
void Misbehave(const LocalServices::Request& request, LocalServices::Time, LocalServices::Reply reply) {
  if (request.Target == "/silent") return;
  if (request.Target == "/broken") return reply(std::nullopt);
  if (request.Target == "/huge") return reply({{200, {}, std::string(2 << 20, 'x')}});
  if (request.Target == "/packed") return reply({{200, {{"Content-Encoding", "gzip"}}, "not packed at all"}});
  if (request.Target == "/plain") return reply({{302, {{"Location", "http://127.0.0.1:1/"}}, ""}});
  if (request.Target == "/moved") return reply({{307, {{"Location", "/echo"}}, ""}});
  if (request.Target == "/lost") return reply({{307, {{"Location", "/silent"}}, ""}});
  auto type = request.Headers.contains("content-type") ? request.Headers.at("content-type") : "none";
  reply({{418, {{"X-Type", type}}, request.Method + " " + request.Target + " " + request.Body}});
}
}  // namespace

TEST_CASE("a request crosses the sockets as it was written") {
  LocalServices::Server server({Misbehave});
  setenv("https_proxy", "http://127.0.0.1:1", 1);
  auto http = ClientOf(server.Address(), server.Certificate());
  std::string bytes("a\0b", 3);
  auto answer = RunToEnd(
      http->SendRequestAsync({HttpMethod::Put, server.Address() + "moved", {}, RequestContent::Text(bytes)}, {}));
  CHECK(answer.StatusCode == 418);
  CHECK(answer.Content == "PUT /echo " + bytes);
  CHECK(answer.TryGetHeader("x-type")->at(0) == "text/plain; charset=utf-8");
  answer = RunToEnd(http->SendRequestAsync({HttpMethod::Post, server.Address() + "echo?a=1"}, {}));
  CHECK(answer.Content == "POST /echo?a=1 ");
  CHECK(answer.TryGetHeader("x-type")->at(0) == "none");
  unsetenv("https_proxy");
}

TEST_CASE("an answer that is missing, huge or damaged is none, and so is that of a server with another certificate") {
  LocalServices::Server server({Misbehave}), foreign({Misbehave});
  auto http = ClientOf(server.Address(), server.Certificate());
  for (std::string path : {"broken", "huge", "packed", "plain"}) {
    INFO(path);
    CHECK_THROWS_AS(RunToEnd(http->SendRequestAsync({.Url = server.Address() + path}, {})), NoResponseException);
  }
  for (std::string path : {"silent", "lost"}) {
    HttpRequest request{.Url = server.Address() + path, .Timeout = 0.3};
    CHECK_THROWS_WITH(RunToEnd(http->SendRequestAsync(request, {})), "Http response timeout.");
  }
  CHECK_THROWS_AS(RunToEnd(http->SendRequestAsync({.Url = foreign.Address()}, {})), NoResponseException);
  auto deceived = ClientOf(foreign.Address(), server.Certificate());
  CHECK_THROWS_AS(RunToEnd(deceived->SendRequestAsync({.Url = foreign.Address()}, {})), NoResponseException);
  CHECK(RunToEnd(http->SendRequestAsync({.Url = server.Address()}, {})).StatusCode == 418);
  RunToEnd(DelayFrames(2));
}

TEST_CASE("a request that is sent once more because its connection broke counts as two attempts") {
  int handled = 0;
  LocalServices::Server server({[&](auto& request, auto, LocalServices::Reply reply) {
    bool isLost = request.Target == "/collect" && ++handled == 1;
    reply(isLost ? std::nullopt : std::optional(LocalServices::Response()));
  }});
  auto http = ClientOf(server.Address(), server.Certificate());
  RunToEnd(http->SendRequestAsync({.Url = server.Address()}, {}));  // leaves its connection for the next one
  HttpRequest request{HttpMethod::Post, server.Address() + "collect"};
  CHECK(RunToEnd(http->SendRequestAsync(request, {})).StatusCode == 200);
  CHECK(handled == 2);
  CHECK(*request.Attempts == 2);
}

/// Sends the headers of one answer at once, then a piece of its content each 0.4 seconds.
struct Trickle {
  explicit Trickle(int pieces) : _listening(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    socklen_t size = sizeof address;
    auto* plain = reinterpret_cast<sockaddr*>(&address);
    REQUIRE((bind(_listening, plain, size) == 0 && listen(_listening, 1) == 0));
    getsockname(_listening, plain, &size);
    Address = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
    _sending = std::thread([this, pieces] {
      _client = accept(_listening, nullptr, nullptr);
      Send("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(kPieces * kPiece) + "\r\n\r\n");
      for (int sent = 0; sent < pieces; ++sent) {
        std::this_thread::sleep_for(std::chrono::milliseconds(400));
        Send(std::string(kPiece, 'x'));
      }
    });
  }
  ~Trickle() {
    _sending.join();
    close(_client);
    close(_listening);
  }
  static constexpr int kPieces = 4, kPiece = 1000;
  std::string Address;

 private:
  void Send(const std::string& text) const { send(_client, text.data(), text.size(), MSG_NOSIGNAL); }
  int _listening, _client = -1;
  std::thread _sending;
};

TEST_CASE("the time-out ends the wait for an answer and for more of it, but no long download") {
  Trickle whole(Trickle::kPieces), cut(1);
  auto http = ClientOf("", "");
  auto answer = RunToEnd(http->SendRequestAsync({.Url = whole.Address, .Timeout = 1}, {}));
  CHECK(answer.Content.size() == Trickle::kPieces * Trickle::kPiece);
  CHECK_THROWS_AS(RunToEnd(http->SendRequestAsync({.Url = cut.Address, .Timeout = 1}, {})), NoContentError);
}

TEST_CASE("without a free file descriptor the services wait, and answer as soon as there is one") {
  LocalServices::Server server({Misbehave});
  auto http = ClientOf(server.Address(), server.Certificate());
  int clients[10];  // more than the descriptors that may become free meanwhile
  for (int& client : clients) client = socket(AF_INET, SOCK_STREAM, 0);
  rlimit former{};
  getrlimit(RLIMIT_NOFILE, &former);
  rlimit full{rlim_t(clients[9] + 1), former.rlim_max};
  setrlimit(RLIMIT_NOFILE, &full);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(std::uint16_t(std::stoi(server.Address().substr(server.Address().rfind(':') + 1))));
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  for (int client : clients) CHECK(connect(client, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0);
  auto began = std::clock();
  std::this_thread::sleep_for(std::chrono::milliseconds(300));
  CHECK(std::clock() - began < CLOCKS_PER_SEC / 10);
  setrlimit(RLIMIT_NOFILE, &former);
  for (int client : clients) close(client);
  CHECK(RunToEnd(http->SendRequestAsync({.Url = server.Address()}, {})).StatusCode == 418);
}

TEST_CASE("the services come back on their port, and take another while it is in use") {
  TestFolder folder;
  LocalServices::Setup setup{"content/services", folder.Path};
  auto address = LocalServices::Host(setup).Address();
  LocalServices::Host again(setup);
  CHECK(again.Address() == address);
  CHECK(LocalServices::Host(setup).Address() != address);
}

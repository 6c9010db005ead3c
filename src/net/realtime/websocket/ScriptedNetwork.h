/*
 * Plays the network in tests: it notes resolve, connect and TLS calls in Steps and gives its
 * sockets one shared memory stream. A test starts a connect through Connector, lets the request be
 * written, then calls Answer, which takes that request and puts the reply into the stream.
 */
#pragma once
#include "net/realtime/sockets/MemoryStream.h"
#include "net/realtime/websocket/WebSocketConnector.h"

namespace Corvane::WebSockets {

/// For tests: a network with one server, whose side of the stream the test writes.
struct ScriptedNetwork : Object, Sockets::INetwork {
  static constexpr const char* kUpgraded =
      "HTTP/1.1 101 Switching Protocols\r\nconnection: upgrade\r\nUpgrade: WebSocket\r\nSec-WebSocket-Accept: "
      "ACCEPT\r\n";

  std::vector<std::string> Addresses = {"open"};  ///< any other refuses
  bool IsTlsSilent = false;
  std::string Steps;  ///< "resolve h|connect open:443|tls h|"
  Ref<Sockets::MemoryStream> Stream = std::make_shared<Sockets::MemoryStream>();

  /// Answers the upgrade request that has been written, and gives that. ACCEPT stands for the right answer to its key.
  std::string Answer(std::string answer) const {
    auto request = Stream->TakeWritten();
    // The search minds the case, so it passes over the header name Sec-WebSocket-Accept. A key is
    // 16 bytes in Base64, hence the 24 characters after "Key: ".
    if (auto place = answer.find("ACCEPT"); place != answer.npos) {
      answer.replace(place, 6, HttpCommunicator::AcceptOf(request.substr(request.find("Key: ") + 5, 24)));
    }
    // kUpgraded has already ended its last field, so this line break is the blank line that closes
    // the header.
    Stream->Incoming.TryWrite(answer + "\r\n");
    return request;
  }
  Ref<IWebSocketConnector> Connector(Ref<IWebSocketConnectorObserver> observer = nullptr) {
    return std::make_shared<DefaultWebSocketConnector>(DefaultWebSocketConnector::Needs{
        Self(this), std::make_shared<HttpCommunicator>(nullptr, LogContext()), std::move(observer)});
  }

  Task<std::vector<std::string>> Resolve(std::string host, CancellationToken) override {
    Steps += "resolve " + host + "|";
    co_return Addresses;
  }
  Ref<Sockets::ISocket> CreateSocket() override { return std::make_shared<Socket>(Self(this)); }

 private:
  struct Socket : Sockets::ISocket {
    explicit Socket(Ref<ScriptedNetwork> network) : Of(std::move(network)) {}
    Task<> Connect(std::string address, int port) override {
      Of->Steps += Format("connect {}:{}|", address, port);
      IsOpen = address == "open";
      if (!IsOpen) throw Sockets::IOException(address + " refuses");
      co_return;
    }
    Task<> UpgradeToTls(Sockets::TlsOptions options) override {
      Of->Steps += "tls " + options.Host + "|";
      // Stays pending while the test writes nothing, which leaves the connector waiting in its TLS
      // step.
      if (char byte; Of->IsTlsSilent) co_await Read({&byte, 1});
    }
    Task<size_t> Read(std::span<char> buffer) override { return Of->Stream->Read(buffer); }
    Task<> Write(std::string bytes) override { return Of->Stream->Write(std::move(bytes)); }
    void Dispose() override {
      // A refused socket is disposed by the connector too, and must leave the shared stream open
      // for the next address.
      if (IsOpen) Of->Stream->Dispose();
    }
    Ref<ScriptedNetwork> Of;
    bool IsOpen = false;
  };
};

}  // namespace Corvane::WebSockets

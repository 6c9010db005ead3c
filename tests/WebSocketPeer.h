#pragma once
#include "localservices/sockets/Server.h"
#include "net/realtime/sockets/AsioNetwork.h"
#include "net/realtime/transports/WebSocketTransport.h"

/// A server that sends every message back, over real sockets, and our transport to it. It closes on "close", and breaks
/// the connection on "cut".
struct WebSocketPeer {
  struct Echo : LocalServices::PushLine {
    explicit Echo(LocalServices::LineEnd client) : Client(std::move(client)) {}
    void Receive(std::string_view message, LocalServices::Time) override {
      if (message == "close") return Client.Close(LocalServices::LineEnd::How::Clean);
      if (message == "cut") return Client.Close(LocalServices::LineEnd::How::Cut);
      Client.Send(std::string(message));
    }
    LocalServices::LineEnd Client;
  };

  /// Connects to this address and trusts that certificate there.
  Task<> Connect(const std::string& address, const std::string& certificate, bool compresses = false) {
    using namespace Corvane;
    using namespace Corvane::WebSockets;
    auto network =
        Sockets::MakeAsioNetwork({.TrustedAddress = address, .TrustedCertificate = certificate, .PacesFrames = true});
    auto connector = std::make_shared<DefaultWebSocketConnector>(
        DefaultWebSocketConnector::Needs{network, std::make_shared<HttpCommunicator>(nullptr, LogContext())});
    Transport = std::make_shared<Transports::WebSocketTransport>(std::make_shared<CustomClientWebSocket>(connector),
                                                                 LogContext(), kInfinite);
    Channels = {};
    return Transport->Start({{address, std::nullopt, "session", "", ""}, CompressionSettings(compresses)}, Channels,
                            TransferMode::Binary, "1", {});
  }
  Task<std::optional<std::string>> Ask(std::string message) {
    Channels.Input.TryWrite(std::make_shared<Corvane::Job<std::string>>(std::move(message)));
    return Channels.Output.Read();
  }

  LocalServices::Server Server{
      {.Open = [](auto&, auto, auto client) { return LocalServices::Opening{std::make_shared<Echo>(client)}; }}};
  Ref<Corvane::Transports::ITransport> Transport;
  Corvane::TransportChannel Channels;
};

#pragma once
#include "net/realtime/shared/Job.h"
#include "net/realtime/shared/Settings.h"

namespace Corvane::Transports {

class TransportException : public CommunicationException {
 public:
  TransportException(Corvane::TransportType type, const std::string& message, std::exception_ptr inner = nullptr)
      : CommunicationException(message, std::move(inner)), TransportType(type) {}
  Corvane::TransportType TransportType;
};
class TransportConnectException : public TransportException {
  using TransportException::TransportException;
};
class TransportConnectTimeoutException : public TransportException {
  using TransportException::TransportException;
};
/// The server has refused the request: trying again is of no use.
class TransportInvalidRequestException : public TransportException {
  using TransportException::TransportException;
};

/// The server's name for a transport: "websocket" or "long-polling".
std::string NameOf(TransportType type);

/// Where and how a transport connects.
struct TransportRequest {
  ConnectionEndpoint Endpoint;
  Corvane::CompressionSettings CompressionSettings{};
  std::vector<std::string> SubProtocols = {};
  Corvane::TransportType TransportType = Corvane::TransportType::WebSocket;
  std::vector<TransportSettings> TransportsSettings = {};
  std::optional<WebProxy> Proxy = {};

  /// The endpoint's address with the transport's scheme, and with type, sub-protocols and session as its query.
  Uri GetUri() const;
};

/// Carries the bytes of one connection. Started once, stopped once.
class ITransport {
 public:
  virtual ~ITransport() = default;
  /// Once, when a transport that had started has ended: with a TransportException, or with none after a clean stop.
  Event<const std::exception_ptr&> Stopped;
  /// Whenever data comes: a sign of life.
  Event<> Receiving;

  virtual Corvane::TransportType TransportType() const = 0;
  virtual TransferMode Mode() const = 0;
  /// Ends when the connection is made. Every job of the channel is completed, failed or cancelled.
  virtual Task<> Start(TransportRequest request, TransportChannel channel, TransferMode requestedTransferMode,
                       std::string connectionId, CancellationToken token) = 0;
  virtual Task<> Stop(bool graceful) = 0;
};

class ITransportFactory {
 public:
  virtual ~ITransportFactory() = default;
  virtual Ref<ITransport> CreateTransport(TransportType preferredTransportType) = 0;
};

class TransportBase : public Object, public ITransport {
 public:
  TransferMode Mode() const final { return _mode; }
  Task<> Start(TransportRequest request, TransportChannel channel, TransferMode requestedTransferMode,
               std::string connectionId, CancellationToken token) final;

 protected:
  explicit TransportBase(Logger log) : _log(std::move(log)) {}
  virtual Task<> InternalStart(CancellationToken token) = 0;

  const TransportRequest& Request() const { return *_request; }
  /// The server's entry for this transport; none without one.
  const TransportSettings* GetTransportSettings() const;
  /// What the first of two loops has failed with, when both have ended.
  static Task<std::exception_ptr> EndOfBoth(Task<> first, Task<> second);
  /// The failure as a TransportException; none for none.
  std::exception_ptr AsTransportFailure(const std::exception_ptr& failure) const;
  /// Closes both channels, and fails the jobs that will never be sent.
  void CloseChannels();

  Logger _log;  // about the connection, from the start on
  TransportChannel _channel;
  std::string _connectionId;

 private:
  std::optional<TransportRequest> _request;
  TransferMode _mode = TransferMode::Binary;
};

}  // namespace Corvane::Transports

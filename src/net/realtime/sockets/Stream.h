#pragma once
#include <span>
#include <string>
#include <vector>

#include "base/Cancellation.h"
#include "base/Task.h"

namespace Corvane::Sockets {

class IOException : public Error {
  using Error::Error;
};

/// Bytes in both directions: one read and one write at a time. A wait is ended by disposing the stream, and then fails
/// with IOException.
class IStream : public IDisposable {
 public:
  /// Reads at least one byte, or 0 at the end of the stream.
  virtual Task<size_t> Read(std::span<char> buffer) = 0;
  virtual Task<> Write(std::string bytes) = 0;
};

/// A certificate and its key, as PEM.
struct ClientCertificate {
  std::string Chain, Key;
};

struct TlsOptions {
  std::string Host;  ///< the server's name, which its certificate must bear
  int Port = 0;
  std::vector<ClientCertificate> ClientCertificates = {};
};

class ISocket : public IStream {
 public:
  /// Connects to an IP address. Small writes are not delayed.
  virtual Task<> Connect(std::string address, int port) = 0;
  /// From here on the bytes go through TLS. The server's certificate is always checked.
  virtual Task<> UpgradeToTls(TlsOptions options) = 0;
};

class INetwork {
 public:
  virtual ~INetwork() = default;
  /// The IP addresses of a host; that of an address is itself.
  virtual Task<std::vector<std::string>> Resolve(std::string host, CancellationToken token) = 0;
  virtual Ref<ISocket> CreateSocket() = 0;
};

}  // namespace Corvane::Sockets

#pragma once
#include <filesystem>
#include <memory>
#include <string>

#include "localservices/Wire.h"

namespace LocalServices {

/// Carries requests over HTTPS and lines over WebSocket, on a thread of its own and on 127.0.0.1 alone. The handlers
/// run on that thread.
class Server {
 public:
  struct Handlers {
    std::function<void(const Request&, Time now, Reply)> Handle;
    std::function<void(Time now)> Tick;  ///< ten times a second
    std::function<Opening(const Request& upgrade, Time now, LineEnd client)> Open;
  };

  /// Listens on the port that the file names where that is free, and notes its port there: a client keeps its downloads
  /// by their address. Without a file, on any port. Throws where it can't listen.
  explicit Server(Handlers handlers, const std::filesystem::path& portFile = {});
  ~Server();

  /// "https://127.0.0.1:41234/"
  const std::string& Address() const { return _address; }
  /// Made for this run, as PEM: what a client has to trust for this address.
  const std::string& Certificate() const { return _certificate; }

 private:
  struct Parts;
  std::unique_ptr<Parts> _parts;
  std::string _address, _certificate;
};

}  // namespace LocalServices

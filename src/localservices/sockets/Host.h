#pragma once
#include "localservices/Services.h"
#include "localservices/sockets/Server.h"

namespace LocalServices {

/// The services behind their server, for as long as it stands.
class Host {
 public:
  explicit Host(const Setup& setup)
      : _services(setup),
        _server(
            {.Handle = [this](auto& request, Time now, Reply reply) { _services.Handle(request, now, reply); },
             .Tick = [this](Time now) { _services.Tick(now); },
             .Open = [this](auto& upgrade, Time now, LineEnd client) { return _services.Open(upgrade, now, client); }},
            setup.Store.empty() ? setup.Store : setup.Store / "port") {}

  const std::string& Address() const { return _server.Address(); }
  const std::string& Certificate() const { return _server.Certificate(); }

 private:
  Services _services;
  Server _server;
};

}  // namespace LocalServices

#pragma once
#include "base/Container.h"
#include "base/Log.h"
#include "common/session/Session.h"
#include "map/level-start/costs/LevelCostMessages.h"
#include "net/http/HttpService.h"

namespace Features::Map::Data::LevelCost {

/// The one call of the level-cost server.
class LevelCostSender : public Object {
 public:
  LevelCostSender(Named<Http::IHttpService, "authorized"> http, Ref<Common::ILoginState> login,
                  Ref<Common::ServerSideInfo> server)
      : _http(std::move(http)), _login(std::move(login)), _server(std::move(server)) {}

  /// Never fails: without a usable answer the reason is logged and the result is none.
  Task<std::optional<LevelCostResponse>> Send(LevelCostRequest request, CancellationToken token);

 private:
  std::optional<LevelCostResponse> Read(const Http::HttpResponse& answer) const;

  Ref<Http::IHttpService> _http;
  Ref<Common::ILoginState> _login;
  Ref<Common::ServerSideInfo> _server;
  Ref<ILogger> _logger = GetLogger("LevelCost");
};

}  // namespace Features::Map::Data::LevelCost

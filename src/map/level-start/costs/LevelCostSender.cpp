/*
 * Posts a cost request as JSON to the selected server and parses the answer. A missing login, a
 * cancel, a failed request, a status other than 200 and unreadable JSON are logged and end in the
 * same empty optional. The controller can therefore go on to OnHandled without telling the cases
 * apart.
 */
#include "map/level-start/costs/LevelCostSender.h"

namespace Features::Map::Data::LevelCost {

static constexpr auto kLevelCostServiceURL = "brm-level-costs/public/v1/costs";

static std::string NotLoaded(const std::string& reason) { return "Level cost not loaded: " + reason; }

Task<std::optional<LevelCostResponse>> LevelCostSender::Send(LevelCostRequest request, CancellationToken token) {
  if (!_login->IsLoggedIn()) {
    _logger->Debug(NotLoaded("Authentication is required"));
    co_return std::nullopt;
  }
  try {
    auto answer = co_await _http->SendRequestAsync({.Method = Http::HttpMethod::Post,
                                                    .Url = _server->SelectedBaseUrl + kLevelCostServiceURL,
                                                    .Content = {{ToJson(request), "application/json", "utf-8"}}},
                                                   token);
    // An answer that arrives after the cancel is dropped here, so a replaced request doesn't reach
    // the cache.
    token.ThrowIfCancelled();
    co_return Read(answer);
  } catch (const OperationCanceled&) {
    _logger->Information(NotLoaded("Task was canceled"));
  } catch (const InvalidOperation&) {
    _logger->Information(NotLoaded("Authentication is required"));
  } catch (const std::exception& failure) {
    // This general handler has to stay last, as the first matching one is taken.
    _logger->Information(NotLoaded(failure.what()));
  }
  co_return std::nullopt;
}

std::optional<LevelCostResponse> LevelCostSender::Read(const Http::HttpResponse& answer) const {
  if (answer.StatusCode != 200) {
    _logger->Debug("Request error. Status code: " + std::to_string(answer.StatusCode));
    return std::nullopt;
  }
  try {
    if (auto response = ParseJson<std::optional<LevelCostResponse>>(answer.Content)) return response;
    // A JSON null parses to an empty optional; throwing sends it through the same log as malformed
    // text.
    throw JsonError("the answer is null");
  } catch (const JsonError& failure) {
    _logger->Information(std::string("Level cost response couldn't be deserialized:") + failure.what());
    return std::nullopt;
  }
}

}  // namespace Features::Map::Data::LevelCost

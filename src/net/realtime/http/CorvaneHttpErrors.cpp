#include "net/realtime/http/CorvaneHttpErrors.h"

#include <map>

#include "net/realtime/shared/Logging.h"
#include "net/realtime/shared/Texts.h"

namespace Corvane::Http {

std::optional<CorvaneIncident> BuildCorvaneIncident(const std::vector<std::string>* values) {
  try {
    if (!values || values->empty()) throw Error("There is no incident header.");
    OrderedTexts items;
    for (auto item : Split(values->front(), ";")) {
      auto parts = Split(item, "=");
      items.Add(std::string(parts.at(0)), std::string(parts.at(1)));
    }
    return CorvaneIncident{items.Get("message").value(), items.Get("errorCode").value()};
  } catch (const std::exception&) {
    Logger("CorvaneIncidentHelpers", {"CorvaneIncidentHelpers"})
        .Debug(std::current_exception(), "Exception on corvane incident building");
    return std::nullopt;
  }
}

std::string StatusName(int code) {
  static const std::map<int, std::string> kNames = {
      {400, "BadRequest"},
      {401, "Unauthorized"},
      {402, "PaymentRequired"},
      {403, "Forbidden"},
      {404, "NotFound"},
      {405, "MethodNotAllowed"},
      {406, "NotAcceptable"},
      {407, "ProxyAuthenticationRequired"},
      {408, "RequestTimeout"},
      {409, "Conflict"},
      {410, "Gone"},
      {411, "LengthRequired"},
      {412, "PreconditionFailed"},
      {413, "RequestEntityTooLarge"},
      {414, "RequestUriTooLong"},
      {415, "UnsupportedMediaType"},
      {426, "UpgradeRequired"},
      {429, "TooManyRequests"},
  };
  auto found = kNames.find(code);
  return found == kNames.end() ? std::to_string(code) : found->second;
}

CorvaneStatusHttpException::CorvaneStatusHttpException(const std::string& method, const std::string& url, int httpCode,
                                                       std::optional<CorvaneIncident> incident)
    : CorvaneHttpException(Format("Http request '{} {}' got status code '{}'", method, url, httpCode)),
      HttpCode(httpCode),
      Url(url),
      Incident(std::move(incident)) {}

}  // namespace Corvane::Http

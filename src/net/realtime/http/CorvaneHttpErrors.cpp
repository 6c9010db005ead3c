/*
 * Turns the details of a refused request into data: the incident header into a CorvaneIncident,
 * the status into an exception that carries both. A header that can't be read costs only the
 * incident, as its errors are caught and logged here.
 */
#include "net/realtime/http/CorvaneHttpErrors.h"

#include "net/realtime/shared/Logging.h"
#include "net/realtime/shared/Texts.h"

namespace Corvane::Http {

std::optional<CorvaneIncident> BuildCorvaneIncident(const std::vector<std::string>* values) {
  try {
    if (!values || values->empty()) throw Error("There is no incident header.");
    OrderedTexts items;
    for (auto item : Split(values->front(), ";")) {
      // Text after a second "=" is dropped, so "message= Down=now" gives " Down". An item without
      // "=" makes at(1) throw, which ends in no incident.
      auto parts = Split(item, "=");
      items.Add(std::string(parts.at(0)), std::string(parts.at(1)));
    }
    // A missing name makes value() throw, so half an incident is never returned.
    return CorvaneIncident{items.Get("message").value(), items.Get("errorCode").value()};
  } catch (const std::exception&) {
    Logger("CorvaneIncidentHelpers", {"CorvaneIncidentHelpers"})
        .Debug(std::current_exception(), "Exception on corvane incident building");
    return std::nullopt;
  }
}

CorvaneStatusHttpException::CorvaneStatusHttpException(const std::string& method, const std::string& url, int httpCode,
                                                       std::optional<CorvaneIncident> incident)
    : CorvaneHttpException(Format("Http request '{} {}' got status code '{}'", method, url, httpCode)),
      HttpCode(httpCode),
      Url(url),
      Incident(std::move(incident)) {}

}  // namespace Corvane::Http

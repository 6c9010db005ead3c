/*
 * Defines the failures of an HTTP call as one family under CorvaneHttpException, so that callers
 * can catch them all together or tell them apart by class. The retry layer relies on this: it
 * catches the base, and looks at HttpCode only where the failure is a status exception.
 */
#pragma once
#include "net/realtime/shared/Failures.h"

namespace Corvane::Http {

/// What the server tells of a failure in the header "corvane-engine-incident".
struct CorvaneIncident {
  std::string Message, Code;
};

/// Reads the header's values; none where the first isn't "errorCode=E1;message=Down".
std::optional<CorvaneIncident> BuildCorvaneIncident(const std::vector<std::string>* values);

// Both ends count: 400 and 499 are client errors, 399 and 500 are not.
inline bool IsClientError(int code) { return code >= 400 && code <= 499; }

class CorvaneHttpException : public Error {
  using Error::Error;
};
class CorvaneConnectionHttpException : public CorvaneHttpException {
  using CorvaneHttpException::CorvaneHttpException;
};
// Covers an answer without content, such as a 204, as well as a body that can't be deserialized.
class CorvaneContentHttpException : public CorvaneHttpException {
  using CorvaneHttpException::CorvaneHttpException;
};
class CorvaneResponseReadingHttpException : public CorvaneHttpException {
  using CorvaneHttpException::CorvaneHttpException;
};
class CorvaneRequestTimeoutHttpException : public CorvaneHttpException {
  using CorvaneHttpException::CorvaneHttpException;
};
// Holds the failures of the attempts in their order, so the last entry tells why the call was
// given up.
class CorvaneRetryHttpException : public RetryFailure<CorvaneHttpException> {
  using RetryFailure::RetryFailure;
};

class CorvaneStatusHttpException : public CorvaneHttpException {
 public:
  // The url goes into the message unchanged, so it must be masked before it gets here.
  CorvaneStatusHttpException(const std::string& method, const std::string& url, int httpCode,
                             std::optional<CorvaneIncident> incident);
  int HttpCode;
  std::string Url;  ///< with the session masked
  std::optional<CorvaneIncident> Incident;
};

// Has its own class so that matching can tell a 401, which calls for new parameters, from other
// statuses.
class CorvaneUnauthorizedHttpException : public CorvaneStatusHttpException {
 public:
  static constexpr int kCode = 401;
  CorvaneUnauthorizedHttpException(const std::string& method, const std::string& url,
                                   std::optional<CorvaneIncident> incident)
      : CorvaneStatusHttpException(method, url, kCode, std::move(incident)) {}
};

}  // namespace Corvane::Http

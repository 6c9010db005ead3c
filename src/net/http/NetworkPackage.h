#pragma once
#include <initializer_list>
#include <typeinfo>

#include "base/Event.h"
#include "base/Log.h"
#include "common/data/JsonData.h"
#include "net/http/HttpService.h"

// What a call of the typed client ends with. Any record with a member table can be its request or its response; a
// response may have a `bool IsValid() const` that rejects what was read but is of no use.

namespace Http {

struct NetworkEmptyRequest {
  static void Describe(Fields<NetworkEmptyRequest>&) {}
};
struct NetworkEmptyResponse {
  static void Describe(Fields<NetworkEmptyResponse>&) {}
};

namespace NetworkHttpStatus {
inline constexpr std::int32_t Undefined = 0, Ok = 200, Created = 201, Accepted = 202, NoContent = 204,
                              ResetContent = 205, Found = 302, NotModified = 304, BadRequest = 400, Unauthorized = 401,
                              Forbidden = 403, NotFound = 404, Conflict = 409, PayloadTooLarge = 413,
                              UnsupportedMediaType = 415, InternalServerError = 500, NotImplemented = 501,
                              BadGateway = 502, ServiceUnavailable = 503, GatewayTimeout = 504;
}

struct NetworkTimeoutSettings {
  std::int32_t RequestAttemptTimeoutMs;
  std::int32_t RequestFullTimeoutMs;  ///< with all attempts and the wait for the login
};

/// The body of a 400 or 500.
struct NetworkServerError : Common::JsonData {
  std::int32_t Code = 0;
  std::string Message, IncidentId;
  static void Describe(Fields<NetworkServerError>& f);
};

struct NetworkPackageMeta {
  std::string RequestUri;    ///< without its query
  double RoundtripTime = 0;  ///< seconds
  std::int32_t RequestAttemptsCount = 1;
  std::string ToString() const;
};

/// All of a package but its records.
struct NetworkOutcome {
  std::int32_t HttpStatusCode = NetworkHttpStatus::Undefined;  ///< stays so where no answer came
  std::optional<NetworkServerError> ServerError;
  std::exception_ptr ClientError;  ///< no answer, a time-out, an answer that can't be read
  NetworkPackageMeta Meta;
  bool HasValidResponse = false;

  bool HasError() const { return ServerError || ClientError; }
  bool IsSuccess() const { return HasValidResponse && !HasError(); }
  bool IsSessionInvalid() const { return HttpStatusCode == NetworkHttpStatus::Unauthorized; }
  bool HasServerError() const { return ServerError.has_value(); }
  bool HasServerError(std::int32_t code) const { return ServerError && ServerError->Code == code; }
  bool IsNoResponseException() const { return As<NoResponseException>(ClientError) != nullptr; }
  /// True for exactly this class.
  template <class T>
  bool IsClientException() const {
    auto* failure = As<T>(ClientError);
    return failure && typeid(*failure) == typeid(T);
  }
  std::string ErrorText() const;
};

template <class TRequest, class TResponse>
struct NetworkPackage : NetworkOutcome {
  std::optional<TRequest> Request;
  Ref<TResponse> Response;  ///< none where none was read

  // The answer of a module that fails a call without sending it.
  static NetworkPackage OfClientError(std::exception_ptr failure) { return {{.ClientError = std::move(failure)}}; }
  static NetworkPackage OfNoResponse(const std::string& reason) {
    return OfClientError(std::make_exception_ptr(NoResponseException(reason)));
  }
};

/// Success and the errors that the caller expects are information, other errors are for debugging; an answer that is
/// neither a response nor an error is an error. A caller that expects any code also expects that no answer comes.
void LogNetworkPackage(ILogger& logger, const NetworkOutcome& package,
                       std::initializer_list<std::int32_t> ignoredErrorCodes = {});
void LogErrorWithMeta(ILogger& logger, LogLevel level, const NetworkOutcome& package);

/// Where the ids meet that services give to their failures; the support keeps the last one.
struct NetworkIncidentNotifier {
  Event<const std::string&> IncidentReceived;
  void ReportIncident(const std::string& incidentId) const { IncidentReceived.SafeInvoke(incidentId); }
};

}  // namespace Http

#pragma once
#include <span>

#include "net/http/ApiServiceBase.h"
#include "net/user/ClientInfo.h"
#include "net/user/UserServiceErrors.h"
#include "net/user/UserServiceEvents.h"

namespace UserService {

/// A line of a service's table of refusals: Maps<UserIsBannedException>("10102").
struct ErrorCode {
  std::string_view Code;
  void (*Throw)(std::string methodName, const UserServiceErrorResponse& error, const Http::HttpResponse& response);
};
template <class TError>
constexpr ErrorCode Maps(std::string_view code) {
  return {code, [](std::string methodName, const UserServiceErrorResponse& error, const Http::HttpResponse& response) {
            throw TError(std::move(methodName), error, response);
          }};
}

/// A flat JSON object of texts. A missing one is written as null.
using TextMembers = std::vector<std::pair<std::string, OptionalText>>;
std::string ToJsonObject(const TextMembers& members);

/// Base of the clients of the user service's back end.
class UserServiceApiBase : public Http::ApiServiceBase {
 public:
  struct Needs {
    Ref<ClientInfo> Client;
    Ref<Http::IHttpService> Unauthorized;
    Http::AuthorizedHttpService Authorized;
  };
  static constexpr const char* kWithCredentialsHeader = "withCredentials";

  explicit UserServiceApiBase(Needs needs)
      : ApiServiceBase(needs.Client->BaseUrl, needs.Unauthorized), _use(std::move(needs)) {}

 protected:
  struct Call {
    std::string MethodName;  ///< stands in errors
    std::string Path;
    Http::HttpMethod Method = Http::HttpMethod::Post;
    OptionalText Body = {};
    bool IsAuthorized = false;
    bool WithCredentials = false;  ///< the browser sends its cookies
    bool WrapsNoResponse = false;  ///< a missing answer is NoApiResponseException in place of NoResponseException
    std::span<const ErrorCode> Codes = {};  ///< the first one that fits counts
    std::function<void()> Check = {};       ///< of the arguments, before anything is sent

    std::string Event = {};  ///< the name of its UserServiceApiCall; empty: it has none
    std::map<std::string, OptionalText> Values = {};
    bool ReportsPathOnly = false;
  };

  /// Succeeds with any 2xx answer that `read` accepts.
  Task<> Send(Call call, CancellationToken token, std::function<void(const Http::HttpResponse&)> read = {});

  /// Needs status 200 and a record.
  template <class T>
  Task<T> SendFor(Call call, CancellationToken token) {
    T result;
    co_await Send(std::move(call), token, [&](const Http::HttpResponse& response) { result = Parse<T>(response); });
    co_return result;
  }
  template <class T>
  T Parse(const Http::HttpResponse& response) const {
    CheckStatus(response);
    auto record = ParseStringResponse<std::optional<T>>(response);
    if (!record) throw Http::InvalidApiResponseException(response, "Failed to parse result.");
    return *std::move(record);
  }

  const ClientInfo& Client() const { return *_use.Client; }

 private:
  Task<Http::HttpResponse> Exchange(Call call, CancellationToken token);
  static void ValidateResponse(const Http::HttpResponse& response, const Call& call);

  Needs _use;
};

}  // namespace UserService

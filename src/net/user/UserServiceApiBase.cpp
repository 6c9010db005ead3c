/*
 * Sends a described call to the back end, turns a refused answer into a typed exception and
 * reports the outcome as an event. Send leads the way: check, exchange, validation, then the
 * caller's reading of the answer. A failure in any of these steps is held until the event is out,
 * and then thrown on.
 */
#include "net/user/UserServiceApiBase.h"

namespace UserService {

std::string ToJsonObject(const TextMembers& members) {
  JsonWriter writer;
  writer.BeginObject();
  for (auto& [name, value] : members) {
    writer.Name(name);
    value ? writer.Text(*value) : writer.Null();
  }
  writer.EndObject();
  return writer.Take();
}

Task<> UserServiceApiBase::Send(Call call, CancellationToken token,
                                std::function<void(const Http::HttpResponse&)> read) {
  UserServiceApiCall event;
  try {
    if (call.Check) call.Check();
    // Exchange gets a copy, as the call is still needed for the error codes and the event.
    auto response = co_await Exchange(call, token);
    ValidateResponse(response, call);
    if (read) read(response);
  } catch (...) {
    event.Exception = std::current_exception();
  }
  if (!call.Event.empty()) {
    event.Name = call.Event + (event.Exception ? "Failed" : "");
    event.Url = Http::UriUtil::WithoutQuery(call.ReportsPathOnly ? call.Path : CompleteUrl(call.Path));
    // Moved, since nothing reads the values after this.
    event.Values = std::move(call.Values);
    Http::TessalineManager::Publish(event);
  }
  if (event.Exception) std::rethrow_exception(event.Exception);
}

Task<Http::HttpResponse> UserServiceApiBase::Exchange(Call call, CancellationToken token) {
  Http::HttpRequest request{call.Method, CompleteUrl(call.Path)};
  if (call.Body) request.Content = Http::RequestContent::Json(*call.Body);
  if (call.WithCredentials) request.SetHeader(kWithCredentialsHeader, "true");
  auto& http = call.IsAuthorized ? *_use.Authorized : *_use.Unauthorized;
  try {
    co_return co_await http.GetStringResponseAsync(request, token);
  } catch (const Http::NoResponseException&) {
    // Without the flag the exception passes unchanged; with it the original becomes the inner
    // error.
    if (!call.WrapsNoResponse) throw;
    throw Http::NoApiResponseException("Failed to get response. Url: " + Http::UriUtil::WithoutQuery(request.Url),
                                       std::current_exception());
  }
}

void UserServiceApiBase::ValidateResponse(const Http::HttpResponse& response, const Call& call) {
  if (response.IsSuccessStatusCode()) return;
  std::optional<UserServiceErrorResponse> error;
  try {
    error = Http::DtoFormatter::Deserialize<decltype(error)>(response.Content);
  } catch (const Http::DtoFormatterException&) {  // as an empty one
  }
  // Content that could not be read leaves no code to look up, so the exception carries the whole
  // response.
  if (!error) throw UserServiceApiResponseException(response);
  for (auto& known : call.Codes) {
    if (known.Code == error->Code) known.Throw(call.MethodName, *error, response);
  }
  throw UserServiceApiException(call.MethodName, *error, response);
}

}  // namespace UserService

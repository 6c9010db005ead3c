#include "net/stream/HttpEventSender.h"

#include "base/Utf8.h"
#include "net/http/Uri.h"

namespace EventStream {

static void RequireText(const std::string& text, const char* name) {
  if (IsBlank(text)) throw ArgumentError("Value cannot be null or whitespace.", name);
}

HttpEventSender::HttpEventSender(Endpoint plain, Endpoint authorized, std::string requestIdHeaderName)
    : _plain(std::move(plain)),
      _authorized(std::move(authorized)),
      _requestIdHeaderName(std::move(requestIdHeaderName)) {
  RequireText(_plain.Url, "url");
  RequireText(_authorized.Url, "authUrl");
  RequireText(_requestIdHeaderName, "requestIdHeaderName");
}

Task<ZebEventSenderResult> HttpEventSender::SendAsync(std::string lines, const std::string& requestId,
                                                      bool isAuthorized) {
  RequireText(lines, "stringData");
  auto endpoint = isAuthorized ? _authorized : _plain;
  endpoint.Url += "/file";
  return Post(std::move(endpoint), {std::move(lines), Http::MediaTypes::OctetStream, "utf-8"}, requestId);
}

Task<ZebEventSenderResult> HttpEventSender::SendAsync(const std::vector<Event>& events, const std::string& requestId,
                                                      bool isAuthorized) {
  if (events.empty()) throw ArgumentError("Events cannot be an empty collection.", "events");
  std::vector<decltype(Event::Fields)> records;
  for (auto& event : events) records.push_back(event.Fields);
  auto form = Http::UriQueryBuilder("", true).AppendArgument("records", ToJson(records)).Build();
  return Post(isAuthorized ? _authorized : _plain, Http::RequestContent::Form(std::move(form)), requestId);
}

Task<ZebEventSenderResult> HttpEventSender::Post(Endpoint endpoint, Http::RequestContent content,
                                                 std::string requestId) {
  Http::HttpRequest request{Http::HttpMethod::Post, endpoint.Url, {}, std::move(content)};
  request.SetHeader(_requestIdHeaderName, std::move(requestId));
  try {
    auto response = co_await endpoint.Service->GetStringResponseAsync(std::move(request), {});
    co_return {.StatusCode = response.StatusCode};
  } catch (const std::exception&) {
    co_return {.Failure = std::current_exception()};
  }
}

}  // namespace EventStream

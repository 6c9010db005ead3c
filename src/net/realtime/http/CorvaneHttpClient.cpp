/*
 * Sends a JSON request and turns the text of the answer into a record. Send has ExecuteRequest
 * convert and send the request and sort out failures, then gives the text to DeserializeContent.
 * Transport failures, refused statuses and unreadable content each get their own exception type.
 * Addresses are masked in logs and errors.
 */
#include "net/realtime/http/CorvaneHttpClient.h"

#include "net/realtime/shared/Tasks.h"

namespace Corvane::Http {

Task<::Http::HttpResponse> HttpClientCancellationChecker::SendAsync(Ref<::Http::IHttpService> client,
                                                                    ::Http::HttpRequest request,
                                                                    CancellationToken token) {
  try {
    // A token that has already fired starts no request.
    token.ThrowIfCancelled();
    // The service gets the token so that it can stop its work, while the wrapper ends the wait
    // even if it doesn't.
    co_return co_await WithCancellation(client->SendRequestAsync(std::move(request), token), {}, token);
  } catch (const OperationCanceled&) {
    throw CanceledException("Send async has been cancelled");
  }
}

Task<Ref<void>> SystemNetCorvaneHttpClient::Send(CorvaneHttpRequest request, DtoType answer, CancellationToken token) {
  Logger log("SystemNetCorvaneHttpClient");
  log.Debug("Start '{}' '{}'", request.Method, request.MaskedUri());
  // Passes a copy of the request, as the closing log line still reads it.
  auto content = DeserializeContent(answer, co_await ExecuteRequest(request, std::move(token)));
  log.Debug("Finished '{}' '{}'", request.Method, request.MaskedUri());
  co_return content;
}

Task<std::string> SystemNetCorvaneHttpClient::ExecuteRequest(CorvaneHttpRequest request, CancellationToken token) {
  ::Http::HttpResponse response;
  try {
    // The source is asked again for each request, so the service may change between calls.
    response = co_await HttpClientCancellationChecker::SendAsync(_source(), ConvertRequest(request), std::move(token));
  } catch (const ::Http::NoContentError&) {
    throw CorvaneResponseReadingHttpException("Can't read http response", std::current_exception());
  } catch (const ::Http::NoResponseException&) {
    auto failure = std::current_exception();
    // Shows the message of the innermost cause, and keeps the whole failure attached.
    throw CorvaneConnectionHttpException(MessageOf(GetRootException(failure)), failure);
  }
  if (response.IsSuccessStatusCode()) co_return std::move(response.Content);
  // Read before the status is sorted, because both exceptions below carry it.
  auto incident = BuildCorvaneIncident(response.TryGetHeader("corvane-engine-incident"));
  // Tested ahead of the general status error, which would otherwise cover this code too and hide
  // it from callers that handle it by type.
  if (response.StatusCode == CorvaneUnauthorizedHttpException::kCode) {
    throw CorvaneUnauthorizedHttpException(ToText(request.Method), request.MaskedUri(), incident);
  }
  throw CorvaneStatusHttpException(ToText(request.Method), request.MaskedUri(), response.StatusCode, incident);
}

::Http::HttpRequest SystemNetCorvaneHttpClient::ConvertRequest(const CorvaneHttpRequest& request) const {
  auto method = request.Method == CorvaneHttpMethod::Post ? ::Http::HttpMethod::Post : ::Http::HttpMethod::Get;
  ::Http::HttpRequest converted{.Method = method, .Url = request.Uri, .Headers = request.Headers, .WantsText = true};
  if (auto& content = request.Content) {
    // The payload is an untyped pointer, so the type stored beside it has to tell the formatter
    // how to read it.
    converted.Content = ::Http::RequestContent::Json(_formatter->Serialize(content->Type, content->Payload.get()));
  }
  return converted;
}

Ref<void> SystemNetCorvaneHttpClient::DeserializeContent(const DtoType& type, const std::string& text) const {
  // Empty text never reaches the formatter and gets a message of its own.
  if (text.empty()) throw CorvaneContentHttpException("Empty content received");
  try {
    return _formatter->Deserialize(type, text);
  } catch (const DtoFormatterException&) {
    // The text is masked before it enters the message, and the formatter's failure goes along as
    // the cause.
    throw CorvaneContentHttpException(Format("Can't deserialize '{}' to '{}'", MaskedText(text), type.Name),
                                      std::current_exception());
  }
}

}  // namespace Corvane::Http

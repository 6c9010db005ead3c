#pragma once
#include "common/analytics/Event.h"
#include "net/http/HttpService.h"

namespace EventStream {

struct ZebEventSenderResult {
  std::int32_t StatusCode = 0;  ///< 0: no answer came
  std::exception_ptr Failure;
  bool IsSuccess() const { return StatusCode / 100 == 2; }
  /// The server will never take these bytes.
  bool IsDefiniteRefusal() const {
    return StatusCode == 400 || StatusCode == 413 || StatusCode == 415 || StatusCode == 422;
  }
};

/// Posts one batch. Its request id lets the server count it once, however often it comes.
class HttpEventSender : public Object {
 public:
  struct Endpoint {
    std::string Url;
    Ref<Http::IHttpService> Service;
  };
  HttpEventSender(Endpoint plain, Endpoint authorized, std::string requestIdHeaderName);

  /// The lines of a batch file, as they are.
  Task<ZebEventSenderResult> SendAsync(std::string lines, const std::string& requestId, bool isAuthorized);
  /// The events are sent as the form field "records".
  Task<ZebEventSenderResult> SendAsync(const std::vector<Event>& events, const std::string& requestId,
                                       bool isAuthorized);

 private:
  Task<ZebEventSenderResult> Post(Endpoint endpoint, Http::RequestContent content, std::string requestId);

  Endpoint _plain, _authorized;
  std::string _requestIdHeaderName;
};

}  // namespace EventStream

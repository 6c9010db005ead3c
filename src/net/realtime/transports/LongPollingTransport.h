#pragma once
#include "base/SharedTask.h"
#include "net/http/HttpService.h"
#include "net/realtime/http/CookieContainer.h"
#include "net/realtime/shared/CorvaneContext.h"
#include "net/realtime/transports/Transport.h"

namespace Corvane::Transports {

enum class PayloadFrameType { Close, Binary };

/// One frame of a poll's answer.
struct PayloadFrame {
  PayloadFrameType FrameType;
  Bytes Payload;  ///< of a close frame: the reason
  bool operator==(const PayloadFrame&) const = default;
};

/// Gives the service that sends, through the proxy where there is one.
using HttpHandlerFactory = std::function<Ref<::Http::IHttpService>(const std::optional<WebProxy>&)>;

/// One GET always waits at the server for what there is to receive; what is to be sent goes in batches by POST. The
/// start ends with the first answered poll.
class LongPollingTransport : public TransportBase {
 public:
  /// The context carries the number of the next poll from one transport to the next. Without a send handler the poll
  /// handler does both.
  LongPollingTransport(Ref<CorvaneContext> context, LogContext logContext, HttpHandlerFactory pollHandler,
                       HttpHandlerFactory sendHandler = nullptr);

  Corvane::TransportType TransportType() const override { return Corvane::TransportType::HttpLongPolling; }
  /// A graceful stop lets a POST that is on its way finish.
  Task<> Stop(bool graceful) override;
  int ReceiverTimeoutMs() const;

  static Bytes MessagesToPayload(const std::vector<SendJob>& batch);
  /// Skips frames of other types, and ends where a frame is not whole.
  static std::vector<PayloadFrame> PayloadToMessages(std::string_view body);

 private:
  Task<> InternalStart(CancellationToken token) override;
  Task<> Run(CancellationToken startToken);
  Task<> PollLoop(CancellationToken startToken);
  Task<> PollUntilStopped(CancellationToken startToken);
  /// False when the server has closed.
  bool TakeAnswer(std::string_view body);
  Task<> SendLoop();
  Task<> SendBatches(std::vector<SendJob>& batch);
  /// Sends the cookies too. Any status but a success is a failure.
  Task<::Http::HttpResponse> Send(Ref<::Http::IHttpService> handler, ::Http::HttpRequest request,
                                  CancellationToken token);

  Ref<CorvaneContext> _context;
  HttpHandlerFactory _makePollHandler, _makeSendHandler;
  Ref<::Http::IHttpService> _pollHandler, _sendHandler;
  Http::CookieContainer _cookies;
  Uri _uri;
  int _requestId;
  CancellationSource _transportCts, _nonGracefulStopCts;
  CompletionSource<> _ping;  // the start
  bool _hasPingFailed = false;
  std::optional<SharedTask<>> _running;
};

}  // namespace Corvane::Transports

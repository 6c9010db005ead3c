/*
 * Carries a connection over HTTP: repeated polls bring messages in, and POST requests to the same
 * address take them out. InternalStart launches Run, which keeps a poll loop and a send loop going
 * side by side. Whichever ends first cancels _transportCts and thereby ends the other; then Run
 * closes the channels and reports through Stopped. The start itself waits for _ping, which the
 * first answered poll fulfils.
 */
#include "net/realtime/transports/LongPollingTransport.h"

#include "base/Utf8.h"
#include "net/http/ApiServiceBase.h"
#include "net/realtime/http/CorvaneHttpClient.h"
#include "net/realtime/websocket/Frames.h"

namespace Corvane::Transports {

// The number of the next poll is kept in the context under this key, so that a later transport
// with the same context goes on counting instead of starting at 1.
constexpr const char* kRequestIdKey = "requestId";
constexpr int kFieldSize = 4;  // of a frame's type, and of its length

LongPollingTransport::LongPollingTransport(Ref<CorvaneContext> context, LogContext logContext,
                                           HttpHandlerFactory pollHandler, HttpHandlerFactory sendHandler)
    : TransportBase(Logger("LongPollingTransport", std::move(logContext))),
      _context(std::move(context)),
      _makePollHandler(std::move(pollHandler)),
      _makeSendHandler(std::move(sendHandler)),
      _requestId(_context->GetValueOrDefault(kRequestIdKey, 1)) {}

int LongPollingTransport::ReceiverTimeoutMs() const {
  constexpr int kDefaultPollingTimeoutMs = 10'000;
  constexpr auto kPollingTimeoutMsKey = "getPollingTimeoutMs";
  auto* settings = GetTransportSettings();
  // An absent, unreadable, zero or negative setting gives the default of 10 seconds.
  if (!settings || !settings->Parameters.contains(kPollingTimeoutMsKey)) return kDefaultPollingTimeoutMs;
  try {
    int timeoutMs = ParseJson<int>(settings->Parameters.at(kPollingTimeoutMsKey).Text);
    return timeoutMs > 0 ? timeoutMs : kDefaultPollingTimeoutMs;
  } catch (const Error&) {
    return kDefaultPollingTimeoutMs;
  }
}

Bytes LongPollingTransport::MessagesToPayload(const std::vector<SendJob>& batch) {
  Bytes body;
  // Each message becomes a frame of type, length and payload, both numbers big-endian: 5 bytes of
  // payload make 13 bytes of body.
  for (auto& job : batch) {
    WebSockets::AppendBigEndian(body, unsigned(PayloadFrameType::Binary), kFieldSize);
    WebSockets::AppendBigEndian(body, job->Payload.size(), kFieldSize);
    body += job->Payload;
  }
  return body;
}

std::vector<PayloadFrame> LongPollingTransport::PayloadToMessages(std::string_view body) {
  std::vector<PayloadFrame> frames;
  while (body.size() >= 2 * kFieldSize) {
    auto type = WebSockets::ReadBigEndian(body.substr(0, kFieldSize));
    auto length = WebSockets::ReadBigEndian(body.substr(kFieldSize, kFieldSize));
    body.remove_prefix(2 * kFieldSize);
    // A frame that claims more than is left ends the parsing, and the frames before it are kept.
    // Frames of an unknown type are stepped over by their length.
    if (length > body.size()) break;
    auto payload = body.substr(0, length);
    if (type == unsigned(PayloadFrameType::Binary)) frames.push_back({PayloadFrameType::Binary, Bytes(payload)});
    if (type == unsigned(PayloadFrameType::Close)) frames.push_back({PayloadFrameType::Close, RepairUtf8(payload)});
    body.remove_prefix(length);
  }
  return frames;
}

Task<> LongPollingTransport::InternalStart(CancellationToken token) {
  _log.Debug("Starting transport. Transfer mode: {}", Mode());
  _uri = Request().GetUri();
  // The address and the handlers must be set before Run, whose loops use them. Without a factory
  // for sending, both loops share one handler.
  _pollHandler = _makePollHandler(Request().Proxy);
  _sendHandler = _makeSendHandler ? _makeSendHandler(Request().Proxy) : _pollHandler;
  _running.emplace(Run(std::move(token)));
  return AwaitLater(_ping);
}

Task<> LongPollingTransport::Stop(bool graceful) {
  _log.Debug("Transport stopping (graceful = {})", graceful);
  // A graceful stop leaves this source alone, so that a POST under way may finish; polling and the
  // wait for new jobs end in both cases.
  if (!graceful) _nonGracefulStopCts.Cancel();
  _transportCts.Cancel();
  if (_running) co_await *_running;
}

Task<> LongPollingTransport::Run(CancellationToken startToken) {
  auto polling = PollLoop(std::move(startToken));
  auto failure = co_await EndOfBoth(std::move(polling), SendLoop());
  _pollHandler = _sendHandler = nullptr;
  CloseChannels();
  if (_hasPingFailed && As<TransportInvalidRequestException>(failure)) co_return;  // the starter has been told
  failure ? _log.Error(failure, "Transport stopped.") : _log.Debug("Transport stopped.");
  Stopped.SafeInvoke(AsTransportFailure(failure));
}

Task<::Http::HttpResponse> LongPollingTransport::Send(Ref<::Http::IHttpService> handler, ::Http::HttpRequest request,
                                                      CancellationToken token) {
  if (auto cookies = _cookies.GetCookieHeader(_uri); !cookies.empty()) request.SetHeader("Cookie", cookies);
  auto response = co_await Http::HttpClientCancellationChecker::SendAsync(handler, std::move(request), token);
  // Cookies are kept before the status is looked at, so those of a refused request count as well.
  if (auto* cookies = response.TryGetHeader("Set-Cookie")) {
    for (auto& cookie : *cookies) _cookies.SetCookie(_uri, cookie);
  }
  if (response.IsSuccessStatusCode()) co_return response;
  // The two kinds of error matter to the callers: Run and SendLoop treat
  // TransportInvalidRequestException in their own way.
  if (!Http::IsClientError(response.StatusCode)) {
    throw Error(Format("Response status code does not indicate success: {}.", response.StatusCode));
  }
  throw TransportInvalidRequestException(
      TransportType(), Format("Long polling got status code '{}'", ::Http::StatusName(response.StatusCode)));
}

// Receiving

Task<> LongPollingTransport::PollLoop(CancellationToken startToken) {
  _log.Debug("Poll loop started. Url: {}", _uri.Masked());
  auto failure = co_await FailureOf(PollUntilStopped(std::move(startToken)));
  if (IsCancellation(failure)) {
    _log.Debug("Poll loop cancelled");
    // A start that still waits for its first answer ends as cancelled. Any other failure leaves
    // _ping open here, and SendLoop fails it when the cancelling below has ended it.
    _ping.TrySetCanceled();
    failure = nullptr;
  }
  _log.Debug("Poll loop stopped");
  _transportCts.Cancel();
  if (failure) std::rethrow_exception(failure);
}

Task<> LongPollingTransport::PollUntilStopped(CancellationToken startToken) {
  constexpr int kMaxRetryTimeoutCount = 3;
  const int timeoutMs = ReceiverTimeoutMs();
  for (int timeouts = 0; !_transportCts.IsCancelled();) {
    CancellationSource timeout;
    CancelAfterMs(timeout, timeoutMs);
    auto uri = _uri;
    uri.Query += Format("&rid={}", _requestId);
    _log.Debug("Poll request {}", uri.Masked());
    // The poll ends by a stop, by its own timeout or, until the first answer, by the starter's
    // token.
    auto poll = CancellationSource::Linked({_transportCts.Token(), timeout.Token(), startToken});
    ::Http::HttpResponse response;
    try {
      response = co_await Send(_pollHandler, {.Url = uri.ToString()}, poll.Token());
    } catch (const OperationCanceled&) {
      // Only the poll's own timeout is worth another try. The retry repeats the same rid, and the
      // third timeout in a row gives up: after 30 seconds with the default.
      if (!timeout.IsCancelled() || _transportCts.IsCancelled()) throw;
      _log.Debug("Polling cancelled by timeout");
      if (++timeouts < kMaxRetryTimeoutCount) continue;
      throw TimeoutException(Format("{} timed out on poll {} times", TransportType(), timeouts));
    }
    timeouts = 0;
    // From the first answer on the connection is up, and cancelling the start must no longer end
    // it.
    startToken = {};
    _ping.TrySetResult();
    Receiving();
    _log.Debug("Successful poll response");
    // A close frame ends the loop without a failure, and PollLoop then stops the sender.
    if (!TakeAnswer(response.Content)) break;
    // The number moves on only after an answer has been taken, and is stored before the next poll
    // uses it.
    _context->SetValue(kRequestIdKey, ++_requestId);
  }
}

bool LongPollingTransport::TakeAnswer(std::string_view body) {
  for (auto& frame : PayloadToMessages(body)) {
    if (frame.FrameType == PayloadFrameType::Close) {
      _log.Info("Polling closed by the server. Close status {}", frame.Payload);
      // Messages in front of the close frame have been passed on already; what follows it is
      // dropped.
      _channel.Output.TryClose();
      return false;
    }
    // After a stop messages are no longer passed on, but a close frame behind them is still looked
    // for.
    if (_transportCts.IsCancelled()) continue;
    _log.Debug("Writing message to channel, Payload size: {}", frame.Payload.size());
    _channel.Output.TryWrite(std::move(frame.Payload));
  }
  return true;
}

// Sending

Task<> LongPollingTransport::SendLoop() {
  _log.Debug("Send loop started. Url: {}", _uri.Masked());
  // The batch lives here and not in SendBatches, so that the jobs of a failed POST are still at
  // hand to be cancelled or failed. After an orderly end it is empty.
  std::vector<SendJob> batch;
  auto failure = co_await FailureOf(SendBatches(batch));
  if (IsCancellation(failure)) {
    for (auto& job : batch) job->TryCancel();
    _log.Debug("Send loop canceled");
    failure = nullptr;
  } else {
    if (As<TransportInvalidRequestException>(failure)) _log.Error("Transport not available");
    for (auto& job : batch) job->TryFail(AsTransportFailure(failure));
  }
  // This succeeds only while no poll has been answered and no cancellation has settled _ping. Run
  // reads the result to tell whether the starter already knows of the failure.
  _hasPingFailed = _ping.TrySetException(
      std::make_exception_ptr(TransportConnectException(TransportType(), "Connection failed on send loop ping")));
  _transportCts.Cancel();
  if (failure) std::rethrow_exception(failure);
  _log.Debug("Send loop stopped");
}

Task<> LongPollingTransport::SendBatches(std::vector<SendJob>& batch) {
  // Waits for one job, then takes along whatever else is queued, so that a burst shares a POST.
  // Jobs that come during the request form the next batch.
  while (auto first = co_await _channel.Input.Read(_transportCts.Token())) {
    batch.push_back(std::move(*first));
    while (auto next = _channel.Input.TryRead()) batch.push_back(std::move(*next));
    _log.Debug("Sending {} message(s) to the server", batch.size());
    ::Http::RequestContent content{MessagesToPayload(batch), ::Http::MediaTypes::OctetStream};
    // It heeds the token of the hard stop and not _transportCts, which a graceful stop cancels
    // too.
    co_await Send(_sendHandler, {::Http::HttpMethod::Post, _uri.ToString(), {}, content}, _nonGracefulStopCts.Token());
    _log.Debug("Message(s) sent successfully");
    // Jobs are complete once the server has accepted the request. Clearing the batch then keeps a
    // later failure away from them.
    for (auto& job : batch) job->TryComplete();
    batch.clear();
  }
}

}  // namespace Corvane::Transports

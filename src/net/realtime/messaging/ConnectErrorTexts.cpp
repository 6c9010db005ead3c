/*
 * Turns a nested connection failure into one line for people. The outer exception's class names
 * the stage; the exception inside it, or the last attempt where there were several, names the
 * reason. A failure of no known stage is described by BuildReasonForException instead.
 */
#include "net/realtime/messaging/ConnectErrorTexts.h"

#include "net/realtime/client/AuthorizationService.h"
#include "net/realtime/messaging/IMessagingClient.h"
#include "net/realtime/messaging/Matching.h"
#include "net/realtime/transports/Transport.h"

namespace Messaging {

template <class... T>
static bool IsAnyOf(const std::exception_ptr& failure) {
  return (As<T>(failure) || ...);
}

// Failed and cancelled steps share a stage, as the reason tells them apart. Null means that the
// stage is unknown.
static const char* StageOf(const std::exception_ptr& failure) {
  using namespace Matching;
  using namespace Corvane::Authorization;
  if (IsAnyOf<MessagingMatchingApiException, MessagingMatchingApiCancelledException>(failure)) return "Matching -> Api";
  if (IsAnyOf<MatchingParametersProducerException, MatchingParametersProducerCancelledException>(failure)) {
    return "Matching -> Get parameters";
  }
  if (IsAnyOf<AuthorizationServiceException, AuthorizationCancelledException>(failure)) return "Auth";
  return As<Corvane::CorvaneConnectionException>(failure) ? "Transport" : nullptr;
}

// A cancellation may come without a cause, so null is answered before the class is looked at.
static std::string CancelledReasonOf(const std::exception_ptr& cause) {
  if (!cause) return "Internal ex is null";
  return As<Corvane::UnexpectedCancellationException>(cause) ? "Unexpectedly cancelled" : "Cancelled";
}

/// The failure of the last of several attempts; `otherwise` for any other failure.
static std::exception_ptr LastAttemptOf(const std::exception_ptr& failure, std::exception_ptr otherwise) {
  auto* retries = As<Corvane::IRetryException>(failure);
  // An empty list of attempts counts as no retry, since back() needs an element.
  return retries && !retries->RetryExceptions.empty() ? retries->RetryExceptions.back() : otherwise;
}

static std::string FailureReasonOf(const std::exception_ptr& cause) {
  using namespace Corvane;
  using namespace Corvane::Http;
  if (auto* status = As<CorvaneStatusHttpException>(cause)) {
    auto& incident = status->Incident;
    // With an incident this gives "Http code '503' (code: E1, message: Down)".
    return Format("Http code '{}'", status->HttpCode) +
           (incident ? Format(" (code: {}, message: {})", incident->Code, incident->Message) : "");
  }
  if (As<CorvaneRequestTimeoutHttpException>(cause)) return "Http timeout";
  if (As<CorvaneContentHttpException>(cause)) return "Dto deserialization failed";
  if (As<CorvaneValidationException>(cause)) return "Dto validation failed";
  if (As<CorvaneResponseReadingHttpException>(cause)) return "Http response reading failed";
  if (As<CorvaneConnectionHttpException>(cause)) return "Network -> " + MessageOf(cause);
  if (auto* transport = As<Transports::TransportException>(cause)) {
    // Uses the root's message, as the transport's name already stands for the layers between.
    return Format("{} -> {}", transport->TransportType, MessageOf(GetRootException(cause)));
  }
  // A callback for matching parameters that takes too long ends here, as "Matching -> Get
  // parameters -> Timeout". The HTTP time-out is another class, handled above.
  return As<TimeoutException>(cause) ? "Timeout" : "Unknown (" + BuildReasonForException(cause) + ")";
}

std::string BuildConnectExceptionText(const std::exception_ptr& failure) {
  auto* stage = StageOf(failure);
  if (!stage) return Corvane::BuildReasonForException(failure);
  // Retries can sit at two levels. Here the failure itself may hold the attempts; otherwise its
  // inner exception is taken.
  auto cause = LastAttemptOf(failure, Corvane::InnerOf(failure));
  // The cause may again be a list of attempts, as when the HTTP client gave up after three: if the
  // last got a 503, the text is "Matching -> Api -> Http code '503'". A cancellation is not
  // unpacked further.
  return Corvane::Format(
      "{} -> {}", stage,
      IsCancellation(failure) ? CancelledReasonOf(cause) : FailureReasonOf(LastAttemptOf(cause, cause)));
}

std::string BuildConnectExceptionTextWithVersion(const std::exception_ptr& failure) {
  return Corvane::Format("{}: {}", kMessagingVersion, BuildConnectExceptionText(failure));
}

}  // namespace Messaging

#include "net/http/GateDecorators.h"

#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/session/IAuthorizationFacade.h"
#include "engine/app/Lifecycle.h"
#include "net/http/DtoFormatter.h"
#include "net/http/NetworkPackage.h"

namespace Http {
namespace {

constexpr std::int32_t kUnauthorizedStatus = 401, kSessionMultiTabs = -1101;
constexpr std::int32_t kBlackoutStatus = 523, kBlackoutCode = 10109;

struct ServiceBlock {
  std::int32_t Code = 0;
  static void Describe(Fields<ServiceBlock>& f) { f("code", &ServiceBlock::Code); }
};
struct UnauthorizedResponse {
  std::int32_t ResultCode = 0;
  std::string IncidentId;
  std::optional<ServiceBlock> Service;

  static void Describe(Fields<UnauthorizedResponse>& f) {
    f("resultCode", &UnauthorizedResponse::ResultCode);
    f("incidentId", &UnauthorizedResponse::IncidentId);
    f("service", &UnauthorizedResponse::Service);
  }
};

template <class Cause>
NoResponseException Refusal() {
  return NoResponseException("Failed to get response content.", std::make_exception_ptr(Cause()));
}

bool IsMaintenanceAnswer(const HttpResponse& response) {
  if (response.StatusCode != kBlackoutStatus) return false;
  try {
    return ParseJson<NetworkServerError>(response.Content).Code == kBlackoutCode;
  } catch (const JsonError&) {
    return false;
  }
}

const char* SessionCodeName(std::int32_t code) {
  switch (code) {
    case -11: return "Session validation failed";
    case kSessionMultiTabs: return "Session multi tabs";
    case -1102: return "Session expired";
    case -1104: return "Session bad request";
    case -1105: return "Session killed";
    case -1106: return "Session token expired";
    case -1107: return "Session headers could not be forwarded";
    default: return "Unknown Code";
  }
}

}  // namespace

Task<HttpResponse> BlackoutMaintenanceHttpDecorator::SendRequestAsync(HttpRequest request, CancellationToken token) {
  bool isTest = _maintenance->IsBlackoutMaintenanceActive();
  if (isTest && !_maintenance->TryUseDisableBlackoutModeAttempt()) throw Refusal<BlackoutMaintenanceModeException>();
  HttpResponse response;
  try {
    response = co_await _inner->SendRequestAsync(std::move(request), token);
  } catch (...) {
    if (isTest) _maintenance->ReturnDisableBlackoutModeAttempt();
    throw;
  }
  bool isDetected = IsMaintenanceAnswer(response);
  if (isDetected != _maintenance->IsBlackoutMaintenanceActive()) {
    isDetected ? _maintenance->ActivateBlackoutMaintenance() : _maintenance->DeactivateBlackoutMaintenance();
  }
  if (isDetected) throw Refusal<BlackoutMaintenanceModeException>();
  co_return response;
}

void SessionValidationAnalytics::SendSessionResponseCode(std::int32_t code, const std::string& incidentId,
                                                         bool canProcess) const {
  _stream->SendAsyncByLogin(_events->Create("session_validation_status")
                                .With("error_code", code)
                                .With("incident_id", incidentId)
                                .With("error_name", SessionCodeName(code))
                                .With("can_process", canProcess));
  _stream->Flush();
}

Task<HttpResponse> SessionValidationHttpDecorator::SendRequestAsync(HttpRequest request, CancellationToken token) {
  if (_multipleTabs->IsSessionBlockedByMultipleTabs()) throw Refusal<MultipleTabsExceptions>();
  auto response = co_await _inner->SendRequestAsync(std::move(request), token);

  std::optional<UnauthorizedResponse> body;
  try {
    if (response.StatusCode == kUnauthorizedStatus) body = DtoFormatter::Deserialize<decltype(body)>(response.Content);
  } catch (const DtoFormatterException& error) {
    _logger->Error(std::string("Exception while deserialize ErrorResponse from content: ") + error.what());
  }
  auto code = !body ? 0 : body->Service ? body->Service->Code : body->ResultCode;
  bool isDetected = code == kSessionMultiTabs;
  if (isDetected != _multipleTabs->IsSessionBlockedByMultipleTabs()) {
    isDetected ? _multipleTabs->BlockCurrentSession() : _multipleTabs->UnblockCurrentSession();
  }
  if (body) _analytics->SendSessionResponseCode(code, body->IncidentId, isDetected);
  if (isDetected) throw Refusal<MultipleTabsExceptions>();
  co_return response;
}

Task<HttpResponse> AuthorizedHttpServiceDecorator::SendRequestAsync(HttpRequest request, CancellationToken token) {
  auto authorization = _authorization.Get();
  auto session = co_await authorization->GetSessionTokenAsync();
  token.ThrowIfCancelled();
  request.SetHeader(Headers::SessionToken, std::move(session));
  auto response = co_await _inner->SendRequestAsync(request, token);
  if (response.StatusCode != kUnauthorizedStatus) co_return response;

  session = co_await authorization->RefreshSessionTokenAsync();
  token.ThrowIfCancelled();
  request.SetHeader(Headers::SessionToken, std::move(session));
  co_return co_await _inner->SendRequestAsync(std::move(request), token);
}

NetworkLifetime::NetworkLifetime()
    : _quitting(Engine::Lifecycle::Current().Quitting.Subscribe([source = _source] { source.Cancel(); })) {
  if (Engine::Lifecycle::Current().IsQuitting()) _source.Cancel();
}

Task<HttpResponse> LifetimeDecorator::SendRequestAsync(HttpRequest request, CancellationToken token) {
  token = GetLinkedToken(token, _lifetime->Token());
  token.ThrowIfCancelled();
  co_return co_await _inner->SendRequestAsync(std::move(request), token);
}

}  // namespace Http

#include "session/sync/SyncRequests.h"

#include "common/analytics/EventNames.h"
#include "session/sync/api/SyncFlags.h"

namespace Common::Sync {
namespace {
struct StartSessionRequest {
  PlayerMetaData PlayerMetadata;
  std::optional<std::string> UserId;
  static void Describe(Fields<StartSessionRequest>& f) {
    f("metadata", &StartSessionRequest::PlayerMetadata);
    f("clientUserId", &StartSessionRequest::UserId);
  }
};
struct StartSessionResponse {
  bool IsSuccess = true;
  std::optional<StartSessionData> Data;
  static void Describe(Fields<StartSessionResponse>& f) {
    f("IsSuccess", &StartSessionResponse::IsSuccess);
    f("data", &StartSessionResponse::Data);
  }
};
struct PlayerDataContainerResponse {
  std::string Data;
  static void Describe(Fields<PlayerDataContainerResponse>& f) { f("data", &PlayerDataContainerResponse::Data); }
};

struct RefusedException : Error {
  explicit RefusedException(int status)
      : Error("Request error. Status code: " + std::to_string(status)), Status(status) {}
  int Status;
};

template <class T>
Http::HttpRequest JsonPost(std::string url, const T& body) {
  return {Http::HttpMethod::Post, std::move(url), {}, Http::RequestContent::Json(ToJson(body))};
}
}  // namespace

void StartSessionData::Describe(Fields<StartSessionData>& f) {
  f("cloudMetadata", &StartSessionData::CloudMetadata);
  f("hint", &StartSessionData::Hint);
}

void PlayerDataUploadRequest::Describe(Fields<PlayerDataUploadRequest>& f) {
  f("playerData", &PlayerDataUploadRequest::PlayerData);
  f("reason", &PlayerDataUploadRequest::Reason);
  f("playerMetadata", &PlayerDataUploadRequest::PlayerMetadata);
}

std::string ReasonToString(PushReason reason) {
  return reason == PushReason::SyncPopup ? "SYNC_POPUP" : reason == PushReason::UseClient ? "USE_CLIENT" : "REGULAR";
}

std::string SyncRequestsController::PlayerDataUrl() const {
  auto version = _use.Flags->IsActiveFeature(FeaturesID::PlayerDataV3Disabled) ? "v1" : "v3";
  return _use.Server->SelectedBaseUrl + "brm-sync-service/public/" + version + "/legacy/playerData";
}

Task<std::string> SyncRequestsController::Send(Http::HttpRequest request, const char* failureText,
                                               CancellationToken token) {
  auto response = co_await _use.Http->GetStringResponseAsync(std::move(request), token);
  token.ThrowIfCancelled();
  if (response.StatusCode == 200) co_return std::move(response.Content);
  RequestFailed.SafeInvoke(failureText, response.Content);
  throw RefusedException(response.StatusCode);
}

Task<std::optional<StartSessionData>> SyncRequestsController::SendStartSession(PlayerMetaData data,
                                                                               std::string currentPlayerDataUserId,
                                                                               CancellationToken token) {
  StartSessionRequest request{std::move(data)};
  if (currentPlayerDataUserId.empty()) {
    _logger->Information("Current player data user is null or empty");  // as on every new device
  } else {
    request.UserId = std::move(currentPlayerDataUserId);
  }
  try {
    auto url = _use.Server->SelectedBaseUrl + "brm-sync-service/public/v1/legacy/startSession";
    auto body = co_await Send(JsonPost(url, request), SyncServiceErrorMessage::StartSessionFailed, token);
    auto response = ParseJson<StartSessionResponse>(body);
    if (response.IsSuccess && response.Data) {
      _logger->Information("Start session in sync was success. Hint: " + response.Data->Hint);
      co_return std::move(response.Data);
    }
  } catch (const Error& error) {
    _logger->Debug(error.what());
  }
  co_return std::nullopt;
}

Task<PushResult> SyncRequestsController::SendPlayerData(PlayerDataUploadRequest uploadRequest,
                                                        CancellationToken token) {
  constexpr int kConflict = 409;
  PushStarted.SafeInvoke();
  try {
    co_await Send(JsonPost(PlayerDataUrl(), uploadRequest), SyncServiceErrorMessage::PushDataFailed, token);
  } catch (const Error& error) {
    _logger->Debug(error.what());
    auto* refusal = dynamic_cast<const RefusedException*>(&error);
    co_return refusal && refusal->Status == kConflict ? PushResult::Outdated : PushResult::Failed;
  }
  PushFinished.SafeInvoke();
  co_return PushResult::Done;
}

Task<std::optional<std::string>> SyncRequestsController::GetPlayerData(CancellationToken token) {
  try {
    auto body = co_await Send({.Url = PlayerDataUrl() + "/data"}, SyncServiceErrorMessage::GetDataFailed, token);
    auto data = ParseJson<PlayerDataContainerResponse>(body).Data;
    if (data.empty()) throw Error("The answer holds no player data.");
    _logger->Information("Get player data was success.");
    co_return data;
  } catch (const Error& error) {
    _use.Analytics->LogPlayerDataDownloadFailEvent(error.what());
    _logger->Debug(error.what());
  }
  co_return std::nullopt;
}

}  // namespace Common::Sync

/*
 * Asks the server for the missions' configuration and turns the answer into data. The active
 * missions are sent along with the names of the wanted groups, and the answer is read under the
 * same group name. Every failure while sending or parsing is logged and becomes an empty result,
 * so callers check for a value instead of catching exceptions.
 */
#include "events/pass/MissionsConfigService.h"

#include "base/Log.h"

namespace Features::Missions {

namespace {

// The pair by which the server is told what the player already has; progress isn't sent.
struct ActiveMissionInfoData {
  std::string MissionId;
  std::int64_t SegmentId = 0;
  static void Describe(Fields<ActiveMissionInfoData>& f) {
    f("missionId", &ActiveMissionInfoData::MissionId);
    f("segmentId", &ActiveMissionInfoData::SegmentId);
  }
};

struct RequestBodyData {
  std::vector<ActiveMissionInfoData> ActiveMissions;
  // Has to match the key that MissionsResponseGroupsData reads, or the rows of the group are not
  // found.
  std::vector<std::string> MissionsGroups = {"regularV4"};
  static void Describe(Fields<RequestBodyData>& f) {
    f("activeMissions", &RequestBodyData::ActiveMissions);
    f("missionsGroups", &RequestBodyData::MissionsGroups);
  }
};

}  // namespace

// The key in the JSON differs from the member's name, which alone tells that the value is in
// seconds.
void MissionsConfig::Describe(Fields<MissionsConfig>& f) { f("missionsInterval", &MissionsConfig::UpdateIntervalSec); }

void MissionsResponseGroupsData::Describe(Fields<MissionsResponseGroupsData>& f) {
  f("regularV4", &MissionsResponseGroupsData::RegularMissionsRows);
}

void MissionsResponseData::Describe(Fields<MissionsResponseData>& f) {
  f("status", &MissionsResponseData::Status);
  f("missions", &MissionsResponseData::Missions);
}

// Takes the list by value, so the coroutine has its own while it waits.
Task<std::optional<MissionsResponseData>> MissionsConfigService::GetMissionsFromServer(MissionList activeMissions,
                                                                                       CancellationToken token) {
  auto logger = GetLogger<MissionsConfigService>();
  RequestBodyData body;
  // Each entry must be non-null. With no active missions the request still goes out, with an empty
  // list.
  for (auto& mission : activeMissions) body.ActiveMissions.push_back({mission->Id, mission->SegmentId});
  Http::HttpRequest request{Http::HttpMethod::Post,
                            _server->SelectedBaseUrl + "brm-missions-configuration-service/public/v2/config",
                            {},
                            Http::RequestContent{ToJson(body, true), Http::MediaTypes::Json, "UTF-8"}};
  try {
    auto response = co_await _http->SendRequestAsync(std::move(request), token);
    // Any other status, even another successful one, is logged as an error and gives no data.
    if (response.StatusCode == 200) co_return ParseJson<MissionsResponseData>(response.Content);
    logger->Error("Request error. Status code: " + std::to_string(response.StatusCode));
  } catch (const JsonError&) {
    logger->Error("Failed to deserialize missions response", std::current_exception());
  } catch (...) {
    auto failure = std::current_exception();
    // A cancellation, a missing response or a blocked request is expected in daily use and is only
    // a warning. The cancellation isn't thrown on, so callers that care have to look at their
    // token.
    bool isOrdinary =
        IsCancellation(failure) || As<Http::NoResponseException>(failure) || Http::IsExceptionBlockedRequest(failure);
    logger->Log(isOrdinary ? LogLevel::Warning : LogLevel::Error, "Failed to get missions from server", failure);
  }
  co_return std::nullopt;
}

}  // namespace Features::Missions

#pragma once

#include "common/player/configs/SegmentedConfig.h"
#include "common/session/Session.h"
#include "events/pass/api/IMissions.h"
#include "net/http/ApiServiceBase.h"

namespace Features::Missions {

struct MissionsConfig : Common::SegmentedConfig {
  static constexpr auto ConfigId = "missions_v3";
  std::int32_t UpdateIntervalSec = 3600;
  static void Describe(Fields<MissionsConfig>& f);
};

struct MissionsResponseGroupsData : Common::JsonData {
  std::vector<MissionList> RegularMissionsRows;
  static void Describe(Fields<MissionsResponseGroupsData>& f);
};

struct MissionsResponseData : Common::JsonData {
  std::int32_t Status = 0;  ///< the service's own: only 200 is a success
  std::optional<MissionsResponseGroupsData> Missions;
  static void Describe(Fields<MissionsResponseData>& f);
};

/// Asks the server for the player's rows of missions.
class MissionsConfigService : public Object {
 public:
  MissionsConfigService(Http::AuthorizedHttpService http, Ref<Common::ServerSideInfo> server)
      : _http(std::move(http)), _server(std::move(server)) {}

  /// None after any failure, which is logged.
  Task<std::optional<MissionsResponseData>> GetMissionsFromServer(MissionList activeMissions, CancellationToken token);

 private:
  Ref<Http::IHttpService> _http;
  Ref<Common::ServerSideInfo> _server;
};

}  // namespace Features::Missions

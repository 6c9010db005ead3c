#include "localservices/Backend.h"
#include "localservices/Calendar.h"
#include "localservices/SkuRewards.h"

namespace LocalServices {

static Run PassRun(Call& call, const Json& pass) { return OngoingRun(call, "farmer_pass", pass.at("days"), 2); }

static Json TrailOf(const Json& pass, int runNumber) {
  auto milestones = Json::array();
  for (auto [list, isRegular] : {std::pair{"milestones", true}, {"doors", false}}) {
    for (auto& entry : pass.at(list)) {
      for (auto* side : {"FREE", "PREMIUM"}) {
        auto number = std::to_string(1'000'000'000'000 + runNumber * 1000 + int(milestones.size()));
        milestones.push_back({{"target", entry.at("target")},
                              {"trailType", side},
                              {"rewards", SkuRewards(entry.at(side))},
                              {"isRegular", isRegular},
                              {"weight", entry.value("weight", 0)},
                              {"source_uuid", "00000000-0000-4000-8000-" + number.substr(1)}});
      }
    }
  }
  return {{"configName", "pass_" + std::to_string(runNumber)}, {"milestones", milestones}};
}

static Json RowsOf(const Json& pass, const Run& run) {
  constexpr Time kTimeToCollect = 2 * kHour;  // what is completed at the very end
  Time end = run.End - kTimeToCollect;
  auto rows = Json::array();
  for (auto& row : pass.at("rows")) {
    auto missions = Json::array();
    for (auto& entry : row) {
      auto place = std::to_string(rows.size()) + "_" + std::to_string(missions.size());
      missions.push_back({{"id", "pass_" + std::to_string(run.Number) + "_" + place},
                          {"segmentId", 1},
                          {"startTime", run.Start},
                          {"endTime", end},
                          {"endJoinTime", end},
                          {"group", "regularV4"},
                          {"missionType", entry.at("type")},
                          {"missionAmount", entry.at("amount")},
                          {"skuRewards", SkuRewards(entry.at("rewards"))},
                          {"configTrailIndex", rows.size()},
                          {"configMissionIndex", missions.size()},
                          {"configBiPropGroupIndex", missions.size()}});
    }
    rows.push_back(missions);
  }
  return rows;
}

/// A client drops what isn't listed. A mission of a former pass stays, so that its reward can still be collected.
static void KeepMission(Json& rows, const Json& pass, const Run& run, const std::string& id) {
  int number = 0;
  size_t row = 0, place = 0;
  if (std::sscanf(id.c_str(), "pass_%d_%zu_%zu", &number, &row, &place) != 3 || number >= run.Number) return;
  auto former = RowsOf(pass, {number, 2 * run.Start - run.End, run.Start});
  if (row < former.size() && place < former[row].size()) rows[row].push_back(former[row][place]);
}

void AddMissions(Backend& backend) {
  auto pass = backend.Content("farmer_pass");

  backend.Configurations["farmer_pass_milestone"] = [pass](Call& call) {
    auto run = PassRun(call, pass);
    return std::vector<Variant>{{TrailOf(pass, run.Number), run.Start, run.End},
                                {TrailOf(pass, run.Number + 1), run.End, 2 * run.End - run.Start}};
  };

  backend.Post("brm-missions-configuration-service/public/v2/config", [pass](Call& call) -> Json {
    auto run = PassRun(call, pass);
    auto rows = RowsOf(pass, run);
    for (auto& active : call.Body().at("activeMissions").get<std::vector<Json>>()) {
      if (!active.at("missionId").is_string() || !active.at("segmentId").is_number()) {
        throw Refusal::Complaint("an active mission is mistyped");
      }
      KeepMission(rows, pass, run, active["missionId"]);
    }
    if (call.Body().at("missionsGroups") != Json::array({"regularV4"})) throw Refusal::Complaint("unknown groups");
    return {{"status", 200}, {"missions", {{"regularV4", rows}}}};
  });
}

}  // namespace LocalServices

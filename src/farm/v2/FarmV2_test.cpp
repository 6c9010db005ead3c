/*
 * Checks the second farm without a server or a scene. The network modules run against a client
 * that notes each request, so the test compares verbs, paths and bodies as plain strings. The
 * repository test changes the stored progress record and looks at the areas derived from it, then
 * goes the other way and writes areas back into the record. The last test feeds season JSON to the
 * function that picks the tasks open for the player. Farm records are parsed from JSON, so the
 * field names of the records are tested along the way.
 */
#include <doctest/doctest.h>

#include "base/RunToEnd.h"
#include "common/player/repositories/HeldRecord.h"
#include "farm/v2/hud/FarmV2TaskManager.h"
#include "farm/v2/network/FarmV2NetworkModules.h"
#include "farm/v2/service/FarmV2Feature.h"

using namespace Features::FarmV2;

namespace {

/// Notes what is sent, and answers with an empty record.
struct NotingClient : Object, Http::INetworkHttpClient {
  // One entry per request in the order of sending, as "VERB url" with " body" after it when there
  // is content.
  std::vector<std::string> Sent;
  Task<Http::NetworkOutcome> Send(Http::HttpRequest request, ResponseReader read, CancellationToken,
                                  Timeouts timeouts) override {
    // Runs for every request, so a module call that forgets the shared timeouts fails here even if
    // its path is right.
    CHECK(timeouts->RequestFullTimeoutMs == 5000);
    // Any method other than Get and Post is noted as PUT.
    const char* verb = request.Method == Http::HttpMethod::Get    ? "GET "
                       : request.Method == Http::HttpMethod::Post ? "POST "
                                                                  : "PUT ";
    Sent.push_back(verb + request.Url + (request.Content ? " " + request.Content->Content : std::string()));
    // The reader is given an empty object, so a response record has to parse with all its fields
    // missing.
    co_return {.HttpStatusCode = 200, .HasValidResponse = read("{}")};
  }
};

// Parses through the real field descriptions, so a test states just the fields it needs and the
// others keep their defaults.
Ref<FarmV2ProgressResponse> Farm(const char* json) {
  return std::make_shared<FarmV2ProgressResponse>(ParseJson<FarmV2ProgressResponse>(json));
}

}  // namespace

TEST_CASE("each action of the second farm has its own path") {
  auto client = std::make_shared<NotingClient>();
  auto server = std::make_shared<Common::ServerSideInfo>();
  // The base URL ends in a slash, and the expected URLs below have a single slash after the host.
  server->SelectedBaseUrl = "https://a/";
  FarmV2NetworkModule farm(client, server);
  FarmV2PermanentAreaNetworkModule areas(client, server);
  FarmV2SeasonAreaNetworkModule season(client, server);
  FarmV2HouseAreaNetworkModule house(client, server);
  RunToEnd(farm.GetProgress({}));
  RunToEnd(farm.ClaimRewards(4, {}));
  RunToEnd(areas.SetFarmName("Brook", {}));
  RunToEnd(areas.CompleteDeliveryBonusTask(5, {}));
  RunToEnd(areas.ConfirmUpgrade(7, 2, {}));
  RunToEnd(areas.ChooseSkin(7, 2, 3, {}));
  RunToEnd(season.CompleteTask(3, 12, {}));
  RunToEnd(season.Recomplete({}));
  RunToEnd(season.Exchange(6, {}));
  RunToEnd(house.ChooseDeco(8, 101, {}));
  const std::string base = "https://a/brm-my-farm-service/public/v1/";
  // Compares the whole list, so a missing, extra or reordered request fails too. Ids in the path
  // are not repeated in the body: ChooseSkin(7, 2, 3) puts 7 and 2 in the path and sends just the
  // skin id 3.
  CHECK(client->Sent == std::vector{"GET " + base + "progress", "POST " + base + R"(claim-rewards {"bonusId":4})",
                                    "PUT " + base + R"(permanent/farm-name {"name":"Brook"})",
                                    "POST " + base + "permanent/delivery-bonus-area/5/completion",
                                    "POST " + base + "permanent/areas/7/upgrades/2/activation",
                                    "POST " + base + R"(permanent/areas/7/upgrades/2 {"skinId":3})",
                                    "POST " + base + "season/chapters/3/tasks/12/completion",
                                    "POST " + base + "season/recompletion",
                                    "POST " + base + R"(season/exchange {"bonusId":6})",
                                    "PUT " + base + R"(permanent/house-area/placeholders/8 {"selectedDecoId":101})"});
}

TEST_CASE("the areas follow the stored farm, and are changed in it") {
  auto progress = std::make_shared<Common::HeldRecord<FarmV2ProgressResponse>>();
  // With no farm stored, the repository has to answer null rather than an empty farm.
  progress->Data = nullptr;
  FarmV2PermanentFarmRepository areas(progress);
  CHECK_FALSE(areas.Get());
  progress->Update(Farm(R"({"farmName": "Brook", "new": 1, "permanentAreas": [
    {"areaId": 1, "state": 3}, {"areaId": 2, "state": 2, "upgrades": [{"upgradeId": 1, "state": 4}, {"upgradeId": 2, "state": 1}]}]})"),
                   {});
  // Area 1 has state 3 and area 2 has state 2, so area 2 is the current one. Within it upgrade 1
  // has state 4 and upgrade 2 has state 1, which makes upgrade 2 current.
  CHECK(areas.Get()->CurrentArea->Id == 2);
  CHECK(areas.Get()->CurrentAreaUpgrade->Id == 2);
  // A field that the record doesn't describe survives reading and writing.
  CHECK(ToJson(*progress->Data).contains(R"("new":1)"));

  // Area 1 alone, in state 3, gives farm data without a current area.
  auto one = std::make_shared<FarmV2PermanentFarmData>(PermanentAreas{areas.Get()->TryGetArea(1)});
  CHECK_FALSE(one->CurrentArea);
  // Writing areas replaces the stored list, here two areas by one, and leaves other fields such as
  // the farm's name alone.
  areas.Update(one, {});
  CHECK(progress->Data->PermanentAreas.size() == 1);
  CHECK(progress->Data->FarmName == "Brook");

  progress->Update(nullptr, {});  // another user
  CHECK_FALSE(areas.Get());
  // Areas that arrive after the record was emptied must not bring a farm back into being.
  areas.Update(one, {});
  CHECK_FALSE(progress->Data);
}

TEST_CASE("the tasks that can be done now are the open ones of the first open group") {
  // Group 1 is skipped because its state is 2. Group 2 is the first with state 1, and of its tasks
  // 2 and 3 just task 3 has state 1. Group 3 has state 1 as well, but comes too late to count.
  auto progress = Farm(R"({"seasonArea": {"currentChapter": {"groups": [
    {"groupId": 1, "state": 2, "tasks": [{"taskId": 1, "state": 1}]},
    {"groupId": 2, "state": 1, "tasks": [{"taskId": 2, "state": 3}, {"taskId": 3, "state": 1}]},
    {"groupId": 3, "state": 1, "tasks": [{"taskId": 4, "state": 1}]}]}}})");
  auto tasks = GetCurrentTasks(*progress);
  REQUIRE(tasks.size() == 1);
  CHECK(tasks[0].Id == 3);
  // A farm without a season area gives no tasks.
  CHECK(GetCurrentTasks(*Farm("{}")).empty());
}

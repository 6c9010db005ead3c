#include "localservices/Backend.h"
#include "localservices/Calendar.h"

// The second farm, which no player is offered yet: always the same one.

namespace LocalServices {

void AddFarmV2(Backend& backend) {
  constexpr int kSeasonDays = 28;
  auto farm = backend.Content("farm_v2");
  backend.Get("brm-my-farm-service/public/v1/progress", [farm](Call& call) {
    auto answer = farm;
    answer.at("seasonArea")["seasonEndDate"] = CurrentRun(call, "farm-v2", kSeasonDays).End;
    return answer;
  });
}

}  // namespace LocalServices

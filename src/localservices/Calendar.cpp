#include "localservices/Calendar.h"

namespace LocalServices {

Run CurrentRun(Call& call, const std::string& event, int days) {
  constexpr Time kDatedBack = 5 * kMinute;
  auto run = call.Load("run/" + event, {{"number", 0}, {"settled", true}});
  if (run["settled"]) {
    run = {{"number", run["number"].get<int>() + 1}, {"settled", false}, {"start", call.Now - kDatedBack}};
    call.Save("run/" + event, run);
  }
  Time start = run["start"];
  return {run["number"], start, start + days * kDay};
}

void SettleRun(Call& call, const std::string& event) {
  auto run = call.Load("run/" + event);
  if (run.is_null()) return;
  run["settled"] = true;
  call.Save("run/" + event, run);
}

}  // namespace LocalServices

#include "localservices/Calendar.h"

namespace LocalServices {

Run CurrentRun(Call& call, const std::string& event, int days) {
  constexpr Time kDatedBack = 5 * kMinute;
  auto run = call.Load("run/" + event, {{"number", 0}, {"settled", true}});
  if (run["settled"]) {
    auto start = std::max(call.Now - kDatedBack, run.value("earliest", Time(0)));
    run = {{"number", run["number"].get<int>() + 1}, {"settled", false}, {"start", start}};
    call.Save("run/" + event, run);
  }
  Time start = run["start"];
  return {run["number"], start, start + days * kDay};
}

void SettleRun(Call& call, const std::string& event, Time pause) {
  auto run = call.Load("run/" + event);
  if (run.is_null()) return;
  run["settled"] = true;
  if (pause) run["earliest"] = call.Now + pause;
  call.Save("run/" + event, run);
}

Run OngoingRun(Call& call, const std::string& event, int days, int daysAfterReturn) {
  auto run = CurrentRun(call, event, days);
  if (!run.HasEnded(call.Now)) return run;
  SettleRun(call, event, run.PauseAfter(call.Now, daysAfterReturn));
  return CurrentRun(call, event, days);
}

}  // namespace LocalServices

#include "localservices/Backend.h"
#include "localservices/Calendar.h"

namespace LocalServices {

/// The timed win streak is a configuration with times. Nothing is owed at its end, so the next run follows at once.
void AddWinStreak(Backend& backend) {
  backend.Configurations["win_streak"] = [value = backend.Content("win_streak")](Call& call) {
    constexpr int kDays = 14;
    auto run = OngoingRun(call, "win_streak", kDays);
    return std::vector<Variant>{{value, run.Start, run.End}};
  };
}

}  // namespace LocalServices

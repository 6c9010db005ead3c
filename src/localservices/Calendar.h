#pragma once
#include "localservices/Call.h"

namespace LocalServices {

/// One run of a live event, for one player.
struct Run {
  int Number = 0;  ///< from 1; runs take the entries of their catalogue in turn
  Time Start = 0, End = 0;
  bool HasEnded(Time now) const { return now >= End; }
  /// Who comes back after a week or more meets the events one by one: the next run of some begins days later.
  Time PauseAfter(Time now, int daysAfterReturn) const { return HasEnded(now - 7 * kDay) ? daysAfterReturn * kDay : 0; }
};

/// The player's run of an event. It begins when it is first asked for, dated a little back, so nobody meets its last
/// hour first. An ended run stays the current one until it is settled.
Run CurrentRun(Call& call, const std::string& event, int days);
/// The run is exchanged or collected: the next one begins when it is asked for, but not before the pause is over.
void SettleRun(Call& call, const std::string& event, Time pause = 0);
/// The player's run of an event that leaves nothing to settle: after its end the next one begins.
Run OngoingRun(Call& call, const std::string& event, int days, int daysAfterReturn = 0);

}  // namespace LocalServices

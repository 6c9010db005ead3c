#pragma once
#include "localservices/Store.h"
#include "localservices/Wire.h"

namespace LocalServices {

/// The services' calendar: the caller's clock and the days that `--days` has added to it. It never runs backwards, or
/// whatever began while the device's clock was wrong would stand still until that date comes. A clock that is set back
/// is taken on from the latest time, and the calendar waits for it by and by.
class Clock {
 public:
  Clock(Store& store, int daysAhead);

  /// Wants to be called often, with the caller's time.
  void Follow(Time now);
  Time OnCalendar(Time now) const { return now + _ahead; }

 private:
  Store& _store;
  Time _wanted, _ahead;           // of the caller's clock: by `--days`, and now
  Time _latest = 0, _stored = 0;  // on the caller's clock
};

}  // namespace LocalServices

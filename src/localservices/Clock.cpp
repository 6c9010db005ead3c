#include "localservices/Clock.h"

#include <algorithm>

namespace LocalServices {

Clock::Clock(Store& store, int daysAhead)
    : _store(store), _wanted(store.Get("ahead", 0).get<Time>() + daysAhead * kDay), _ahead(_wanted) {
  if (daysAhead) store.Set("ahead", _wanted);
  auto seen = store.Get("clock");
  if (seen.is_null()) return;
  _latest = _stored = seen.at("latest");
  _ahead = std::max(_wanted, seen.at("ahead").get<Time>());
}

void Clock::Follow(Time now) {
  // A longer absence counts as one day, so that the real date can catch up with a calendar that has run ahead.
  constexpr Time kLongestStep = kDay;
  if (_latest) _ahead = std::max(_wanted, _latest + _ahead + std::clamp<Time>(now - _latest, 0, kLongestStep) - now);
  _latest = now;
  if (now >= _stored && now < _stored + kMinute) return;
  _stored = now;
  try {
    _store.Set("clock", {{"latest", _latest}, {"ahead", _ahead}});
  } catch (const std::runtime_error&) {
    // The disk is full: the next minute is noted again.
  }
}

}  // namespace LocalServices

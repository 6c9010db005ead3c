#pragma once
#include <map>
#include <string>

#include "base/Event.h"

namespace Features::Hub {

/// How much a visit of the map has asked of the player already. What only announces something asks whether to wait for
/// the next visit: nobody wants four windows after a level.
class VisitTouches : public Object {
 public:
  VisitTouches();
  /// A visit begins with each arrival from a level.
  void BeginVisit();
  /// This visit introduces a feature, so what only announces something leaves it alone.
  void ExpectIntroduction();
  /// For a second introduction, which then waits for a quieter visit.
  bool HasIntroduction() const { return _hasIntroduction; }
  static constexpr int kEnough = 2;
  /// The limit for lessons about badges: they lead to a screen with lessons of its own, or speak of one that was just
  /// open.
  static constexpr int kEnoughForBadges = 1;
  /// True when the visit has asked so many touches already. After three visits it only waits where one asks far too
  /// many; when the game has just started, where that asks more than the gifts of a day. What may come is not held back
  /// later in the same visit. Only for what each visit offers again: a lesson whose moment passes would never come.
  bool ShouldWait(const std::string& announcement, int enough = kEnough);
  /// It was due at an earlier visit, or before in this one.
  bool IsWaiting(const std::string& announcement) { return _announcements[announcement].WaitsSince >= 0; }

 private:
  struct Announcement {
    int WaitsSince = -1, CameWith = -1;  // visits
  };
  int _visit = 0, _touches = 0;
  bool _hasIntroduction = false;
  std::map<std::string, Announcement> _announcements;
  Subscription _counting;
};

}  // namespace Features::Hub

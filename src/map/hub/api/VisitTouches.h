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
  /// With each arrival from a level.
  void BeginVisit();
  /// Nothing waits for more than three visits.
  bool ShouldWait(const std::string& announcement);

 private:
  int _visit = 0, _touches = 0;
  std::map<std::string, int> _waiting;  // and since which visit
  Subscription _counting;
};

}  // namespace Features::Hub

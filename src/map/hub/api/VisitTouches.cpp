#include "map/hub/api/VisitTouches.h"

#include "engine/input/Input.h"

namespace Features::Hub {

VisitTouches::VisitTouches() {
  if (!Engine::Input::Exists()) return;
  _counting = Engine::Input::Current().PointerPressed.Subscribe([this](auto&) { ++_touches; });
}

void VisitTouches::BeginVisit() {
  ++_visit;
  _touches = 0;
}

bool VisitTouches::ShouldWait(const std::string& announcement) {
  constexpr int kEnough = 2, kMostVisits = 3;
  int since = _waiting.emplace(announcement, _visit).first->second;
  bool waits = _touches >= kEnough && _visit - since < kMostVisits;
  if (!waits) _waiting.erase(announcement);
  return waits;
}

}  // namespace Features::Hub

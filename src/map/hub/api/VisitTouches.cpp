#include "map/hub/api/VisitTouches.h"

#include "base/Log.h"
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
  auto [since, isNew] = _waiting.emplace(announcement, _visit);
  bool waits = _touches >= kEnough && _visit - since->second < kMostVisits;
  if (!waits) {
    _waiting.erase(since);
  } else if (isNew) {
    GetLogger<VisitTouches>()->Information(announcement + " waits for a later visit of the map");
  }
  return waits;
}

}  // namespace Features::Hub

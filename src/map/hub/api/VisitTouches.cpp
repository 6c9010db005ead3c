/*
 * Counts the presses of a visit and holds announcements back once they reach a limit. For each
 * name it keeps the visit since which it waits and the one in which it was let through.
 */
#include "map/hub/api/VisitTouches.h"

#include "base/Log.h"
#include "common/animation/WatchedShow.h"
#include "engine/input/Input.h"

namespace Features::Hub {

VisitTouches::VisitTouches() {
  if (!Engine::Input::Exists()) return;
  _counting = Engine::Input::Current().PointerPressed.Subscribe([this](auto&) {
    if (!Common::WatchedShow::IsAnyRunning()) ++_touches;  // those only hurry the show
  });
}

void VisitTouches::BeginVisit() {
  ++_visit;
  _touches = 0;
  _hasIntroduction = false;
}

void VisitTouches::ExpectIntroduction() {
  constexpr int kUsualTouches = 5;
  // Adds the five once a visit, however often it is called.
  if (!std::exchange(_hasIntroduction, true)) _touches += kUsualTouches;
}

bool VisitTouches::ShouldWait(const std::string& announcement, int enough) {
  constexpr int kMostVisits = 3, kFarTooMany = 7, kManyAtStart = 4;
  auto& [waitsSince, cameWith] = _announcements[announcement];
  if (cameWith == _visit) return false;
  bool isWaiting = waitsSince >= 0;
  // Waiting since visit 4, it gets the limit 7 from visit 7 on, so 5 touches no longer hold it
  // back.
  if (isWaiting && _visit - waitsSince >= kMostVisits) enough = kFarTooMany;
  if (_visit == 0) enough = kManyAtStart;  // what has waited before the game was closed is forgotten
  if (_touches < enough) {
    cameWith = _visit;
    waitsSince = -1;
    return false;
  }
  if (!isWaiting) {
    waitsSince = _visit;
    GetLogger<VisitTouches>()->Information(announcement + " waits for a later visit of the map");
  }
  return true;
}

}  // namespace Features::Hub

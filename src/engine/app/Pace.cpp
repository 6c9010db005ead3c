#include "engine/app/Pace.h"

#include <utility>

#include "engine/app/Application.h"

namespace Engine {

static int gHurries = 0;
HurriedFrames::HurriedFrames() { ++gHurries; }
HurriedFrames::~HurriedFrames() { --gHurries; }

double Pace::BeginFrame(bool isTouched) {
  auto last = std::exchange(_frame, Time::now());
  if (isTouched) _touch = _frame;
  return std::chrono::duration<double>(_frame - last).count();
}

bool Pace::IsPictureDue(bool rests) {
  if (_isShown && _frame < _nextPicture) return false;
  _nextPicture = After(rests && IsLeftAlone() ? 2 : 1);
  return true;
}

// A load that lasts while nobody plays waits for an answer, of the player or a server, and not for frames.
bool Pace::IsHurried() const { return !_isShown || (gHurries > 0 && !IsLeftAlone()); }

Pace::Time::time_point Pace::After(double part) const {
  // A little less than the display's, so that a frame is never too late for it.
  std::chrono::duration<double> frame(0.98 / Application::TargetFrameRate());
  return _frame + std::chrono::duration_cast<Time::duration>(part * frame);
}

bool Pace::IsLeftAlone() const { return _frame - _touch > std::chrono::seconds(15); }

}  // namespace Engine

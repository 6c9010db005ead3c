#include "common/scene/WayOut.h"

#include "base/FrameLoop.h"
#include "engine/ui/CanvasGroup.h"

namespace Common {

void WayOut::OnLateUpdate() {
  constexpr double kBetweenStates = 0.2, kFade = 0.15;  // seconds
  if (!_event) return;
  double passed = FrameLoop::Main().Delta(Clock::Unscaled);
  bool isAnswered = _event->HasSubscribers();
  _unanswered = isAnswered ? 0 : _unanswered + passed;
  bool isSeen = _unanswered < kBetweenStates;
  auto& group = Owner().GetOrAdd<Engine::CanvasGroup>();
  group.SetAlpha(std::clamp(group.Alpha() + float((isSeen ? passed : -passed) / kFade), 0.f, 1.f));
  group.SetBlocksTouches(isSeen);
}

}  // namespace Common

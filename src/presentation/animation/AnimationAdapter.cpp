/*
 * Starts a named animation and lets a coroutine wait for its end, frame by frame, through the
 * virtual methods that each kind of figure supplies.
 */
#include "presentation/animation/AnimationAdapter.h"

#include "base/FrameLoop.h"

namespace Common {

Task<> AnimationAdapter::WaitForComplete(CancellationToken token) {
  return WaitUntil([self = Engine::Link(*this)] { return self->IsComplete(); }, std::move(token));
}

Task<> AnimationAdapter::Play(std::string animationName, bool loop, AnimCancellationType cancellationType,
                              CancellationToken token) {
  SetAnimation(animationName, loop);
  // A node outside the active tree skips the wait, but a cancelled token is still answered below.
  if (Owner().IsActiveInTree()) {
    do {  // the end of the frame: what was just set has been taken up
      co_await NextFrame({}, FramePoint::LastPostLateUpdate);
    } while (!token.IsCancelled() && !IsComplete());
  }
  if (!token.IsCancelled()) co_return;
  switch (cancellationType) {
    case AnimCancellationType::Stop: StopPlaying(); break;
    case AnimCancellationType::Reset: ResetPose(); break;
    case AnimCancellationType::Throw: throw OperationCanceled();
  }
}

}  // namespace Common

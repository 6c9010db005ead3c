#pragma once
#include "base/Task.h"
#include "engine/scene/Node.h"

namespace Common {

/// What a wait for an animation does when it is cancelled.
enum class AnimCancellationType {
  Stop,   ///< the figure stays as it is
  Reset,  ///< back to its first pose
  Throw,  ///< it plays on; the wait ends as cancelled
};

/// Plays animations by name, whatever kind of figure it is.
class AnimationAdapter : public Engine::Component {
 public:
  /// Plays at once, in place of what is playing. Fails when there is no such animation.
  virtual void SetAnimation(const std::string& animationName, bool loop) = 0;
  virtual std::optional<std::string> GetCurrentAnimationName() const = 0;
  /// It has been played through once, also when it loops; or nothing plays.
  virtual bool IsComplete() const = 0;
  Task<> WaitForComplete(CancellationToken token = {});
  /// Switches over and waits until it has been played once. On a hidden figure it doesn't wait.
  Task<> Play(std::string animationName, bool loop = false,
              AnimCancellationType cancellationType = AnimCancellationType::Stop, CancellationToken token = {});

 protected:
  virtual void StopPlaying() = 0;
  virtual void ResetPose() = 0;
};

}  // namespace Common

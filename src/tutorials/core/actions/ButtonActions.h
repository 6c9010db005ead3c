#pragma once
#include "presentation/components/Controls.h"
#include "tutorials/core/TutorialAction.h"
#include "tutorials/core/views/ButtonViews.h"

// The running of these actions ends with the player's tap.

namespace Common::Tutorial {

struct TutorialCloneButtonActionConfig {
  Engine::Link<Engine::Node> TargetTransform;
  Engine::vec2 TargetPosition{0}, RectSize{0};
  Engine::Link<Engine::Button> TargetButton;  ///< is pressed with the clone; may be none
  bool PlayClickAudio = false;
};

/// Makes one area tappable above a mask.
class TutorialCloneButtonAction
    : public PooledTutorialAction<TutorialCloneButtonActionConfig, TutorialCloneButtonView> {
 public:
  TutorialCloneButtonAction() : PooledTutorialAction("TutorialCloneButton") {}

 protected:
  Task<> OnRunningAction(CancellationToken token) override;
  Task<> HideView(bool isForced) override;
};

struct TutorialScreenButtonActionConfig {
  Engine::Link<Engine::Node> TargetTransform;
  bool PlayClickAudio = true;
};

/// Takes all touches from its initialization on. While it runs, the lock of the screen is lifted.
class TutorialScreenButtonAction
    : public PooledTutorialAction<TutorialScreenButtonActionConfig, TutorialScreenButtonView> {
 public:
  explicit TutorialScreenButtonAction(Ref<CanvasLocker> locker)
      : PooledTutorialAction("TutorialScreenButton"), _canvasLocker(locker) {}

 protected:
  Task<> OnInitializeAction(CancellationToken token) override;
  Task<> OnRunningAction(CancellationToken token) override;
  Task<> HideView(bool) override { return {}; }

 private:
  Engine::Link<CanvasLocker> _canvasLocker;
};

}  // namespace Common::Tutorial

#pragma once
#include "playfield/tutorial/PlayfieldTutorialStep.h"

namespace Common::Tutorial {

/// On the first two levels, points at a card that fits whenever the player hesitates.
class TutorialHighlightCardController : public PlayfieldTutorialStep {
 protected:
  bool IsEnabledTutorial() override;
  void CreateTutorialActions() override;
  Task<> OnRunningTutorial(CancellationToken token) override;
};

}  // namespace Common::Tutorial

#pragma once
#include "playfield/tutorial/PlayfieldTutorialStep.h"

namespace Common::Tutorial {

/// Explains the dog's bar, and after the first streak where bones come from, until a level with them has been won.
class TutorialZavAndBonesIntroController : public PlayfieldTutorialStep {
 protected:
  bool IsEnabledTutorial() override;
  void CreateTutorialActions() override;
  Task<> OnRunningTutorial(CancellationToken token) override;

 private:
  Task<> RunFirstStep(std::string text, CancellationToken token);
  Task<> RunSecondStep(std::string text, CancellationToken token);
};

}  // namespace Common::Tutorial

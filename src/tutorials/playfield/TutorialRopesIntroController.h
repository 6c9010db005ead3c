#pragma once
#include "playfield/tutorial/PlayfieldTutorialStep.h"

namespace Common::Tutorial {

/// Explains ropes at the first pair and at the last, until a level with them has been won.
class TutorialRopesIntroController : public PlayfieldTutorialStep {
 protected:
  bool IsEnabledTutorial() override;
  void CreateTutorialActions() override;
  Task<> OnRunningTutorial(CancellationToken token) override;

 private:
  PlayFieldEntity& PartnerOf(const PlayFieldEntity& card) const;
  Task<> RunRopesIntroFirstStep(PlayFieldGroup open, std::string text, CancellationToken token);
  Task<> RunRopesIntroSecondStep(PlayFieldEntity& card, std::string text, CancellationToken token);
};

}  // namespace Common::Tutorial

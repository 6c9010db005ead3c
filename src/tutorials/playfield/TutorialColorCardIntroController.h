#pragma once
#include "common/localization/Localization.h"
#include "playfield/tutorial/PlayfieldTutorialStep.h"

namespace Common::Tutorial {

/// Explains colour cards in three prompts, until a level with them has been won.
class TutorialColorCardIntroController : public PlayfieldTutorialStep {
 protected:
  bool IsEnabledTutorial() override;
  void CreateTutorialActions() override;
  Task<> OnRunningTutorial(CancellationToken token) override;

 private:
  enum class Stage { PlayColorCard, FollowWithClassicCard, FinishWithColorCard };
  /// Points at the first of the cards, and passes a tap on it on. Nothing is shown, and false given, when there is
  /// none.
  Task<bool> PointAt(PlayFieldGroup cards, Stage stage, LocalizationConstantData term, CancellationToken token);
};

}  // namespace Common::Tutorial

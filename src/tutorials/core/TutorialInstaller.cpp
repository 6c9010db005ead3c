/*
 * Makes the lessons' parts known to the rest of the program. Component types of the views are
 * registered with the engine, while the actions, the session, the reports and the hook are bound
 * in the container given by the caller. A new action or view has to be added to its list here.
 */
#include "tutorials/core/TutorialInstaller.h"

#include "tutorials/core/TutorialActionNeeds.h"
#include "tutorials/core/TutorialAnalytics.h"
#include "tutorials/core/TutorialGemsFinishLevelWithWinHook.h"
#include "tutorials/core/TutorialSession.h"
#include "tutorials/core/actions/InfoActions.h"
#include "tutorials/core/actions/TutorialRewardMovingAction.h"

namespace Common::Tutorial {

// The fold makes one Bind call for each type, in the order of the list.
template <class... TActions>
static void BindActions(Container& container) {
  (container.Bind<TActions>(), ...);
}

void InstallTutorials(Container& container) {
  Engine::RegisterComponents<TutorialShade, TutorialHighlighterView, TutorialGPURenderView, TutorialGPUHighlighterView,
                             TutorialGlowView, TutorialAnimatedArrowView, TutorialHandView, TutorialPlayfieldArrowView,
                             TutorialStaticArrowView, TutorialThreeArrowsView, TutorialTextView,
                             TutorialTextWithImageView, TutorialPlayfieldTextWithGlowView, TutorialCloneButtonView,
                             TutorialScreenButtonView, TutorialMovingRewardView, WelcomePopupView,
                             TutorialWinStreakInfoView, TutorialPiggyInfoView, TutorialPiggyNotAGoodDealView>();
  BindActions<TutorialPlayfieldArrowAction, TutorialStaticArrowAction, TutorialAnimatedArrowAction, TutorialTextAction,
              TutorialThreeArrowsAction, TutorialScreenButtonAction, TutorialGlowAction, TutorialPlayAudioAction,
              TutorialHighlighterAction, TutorialHandAction, TutorialWelcomePopupAction,
              TutorialPlayfieldTextWithGlowAction, TutorialTextWithImageAction, TutorialCloneButtonAction,
              TutorialTimeStopAction, TutorialRewardMovingAction, TutorialPiggyInfoAction,
              TutorialPiggyNotAGoodDealAction, TutorialGPURendererAction, TutorialGPUHighlighterAction,
              TutorialWinStreakInfoAction>(container);
  // These three are single because they carry state between users. With a second session a lesson
  // shown once could come again, and a routine set on one hook would not be found by whoever runs
  // another.
  container.Bind<TutorialSession>().Single();
  container.Bind<TutorialAnalytics>().As<ITutorialAnalytics>().Single();
  container.Bind<TutorialGemsFinishLevelWithWinHook>().As<ITutorialGemsFinishLevelWithWinHook>().Single();
}

}  // namespace Common::Tutorial

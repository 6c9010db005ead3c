/*
 * Bundles the factories for tutorial actions, so that a step can receive them as one member and
 * hand them on inside PromptNeeds. TargetedPrompt picks a factory for each part it adds, together
 * with that part's configuration; several of the factories here are not used by it and serve steps
 * directly.
 */
#pragma once
#include "base/Container.h"
#include "tutorials/core/actions/ButtonActions.h"
#include "tutorials/core/actions/HighlightActions.h"
#include "tutorials/core/actions/PointerActions.h"
#include "tutorials/core/actions/TextActions.h"
#include "tutorials/core/actions/TutorialPlayAudioAction.h"
#include "tutorials/core/actions/TutorialTimeStopAction.h"

namespace Common::Tutorial {

/// The actions that most lessons choose from; a member of a step's Needs.
struct TutorialActionNeeds {
  Factory<TutorialHighlighterAction> Highlighter;
  Factory<TutorialGPURendererAction> GPURenderer;
  Factory<TutorialGPUHighlighterAction> GPUHighlighter;
  Factory<TutorialGlowAction> Glow;
  Factory<TutorialAnimatedArrowAction> AnimatedArrow;
  Factory<TutorialHandAction> Hand;
  Factory<TutorialPlayfieldArrowAction> PlayfieldArrow;
  Factory<TutorialStaticArrowAction> StaticArrow;
  Factory<TutorialThreeArrowsAction> ThreeArrows;
  Factory<TutorialTextAction> Text;
  Factory<TutorialPlayfieldTextWithGlowAction> PlayfieldTextWithGlow;
  // Serves both AddCloneButton and AddAudibleCloneButton, which differ only in the configuration
  // they pass.
  Factory<TutorialCloneButtonAction> CloneButton;
  Factory<TutorialScreenButtonAction> ScreenButton;
  Factory<TutorialPlayAudioAction> PlayAudio;
  Factory<TutorialTimeStopAction> TimeStop;
};

}  // namespace Common::Tutorial

#pragma once
#include "playfield/requests/LevelEndEvents.h"
#include "playfield/requests/PlayfieldRequests.h"
#include "presentation/windows/popups/PopupStates.h"

// The steps at the end of a level. Each sets something off in the level's systems and waits until these say that it is
// over. They have no time-out.

namespace Features::Playfield {

class WaitForAllAnimationEndState
    : public Common::WaitForBaseState<Common::WaitAllAnimationStartEvent, Common::WaitAllAnimationEndEvent> {};
class WaitForAfterGamePlayfieldState
    : public Common::WaitForBaseState<Common::WinAnimationPlayfieldStartEvent, Common::WinAnimationPlayfieldEndEvent> {
};
class WaitForExplodePlayfieldState
    : public Common::WaitForBaseState<Common::ExplodePlayfieldStartEvent, Common::ExplodePlayfieldEndEvent> {};
class WaitForPlayfieldFadeAnimationState
    : public Common::WaitForBaseState<Common::PlayfieldFadeStartEvent, Common::PlayfieldFadeEndEvent> {
 public:
  static Common::PlayfieldFadeStartEvent PayloadFor(const FinishPlayfieldEvent& finish) {
    return Common::PlayfieldFadeStartEvent(finish.IsWon);
  }
};

}  // namespace Features::Playfield

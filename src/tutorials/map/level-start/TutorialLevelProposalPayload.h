#pragma once
#include "map/level-start/api/LevelProposalRequests.h"

namespace Common::Tutorial {

/// The argument of a lesson inside the level-start popup.
template <class TPayload>
struct TutorialLevelProposalPayload {
  TPayload Payload;
  Engine::Link<Engine::Node> PopupParent;
  Engine::Link<Engine::Camera> TutorialWorldCamera;

  /// None where the popup lies on the screen itself.
  const Engine::Camera* Camera() const { return TutorialWorldCamera ? &*TutorialWorldCamera : nullptr; }
};

template <class T>
TutorialLevelProposalPayload<T> GetLevelProposalTutorialPayload(
    const Features::LevelProposal::BaseLevelProposalStateEvent& request, T payload) {
  return {std::move(payload), request.PopupParent, request.TutorialWorldCamera};
}

}  // namespace Common::Tutorial

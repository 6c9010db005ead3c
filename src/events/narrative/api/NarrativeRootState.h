#pragma once
#include "engine/scene/Node.h"
#include "framework/states/State.h"

namespace Features::Narrative {

enum class NarrativeRequestSource { Undefined, Badge, Missions, TutorialBadgeFirstImpression };

struct NarrativeStatePayload {
  NarrativeRequestSource RequestSource = NarrativeRequestSource::Undefined;
  Engine::Link<Engine::Node> ParentTransform;  ///< of the popup
};

/// The door to the popup of the story puzzle. Only the map's machine can run it.
class NarrativeRootState : public State<NarrativeStatePayload> {};

}  // namespace Features::Narrative

#pragma once
#include "events/narrative/api/NarrativeRootState.h"

namespace Features::Narrative {

/// Asks the map's hub, or its state of lessons, for the popup. A request that neither hears is lost.
class NarrativeStateRequestObserver : public Object {
 public:
  Event<const NarrativeStatePayload&> NarrativeStateRequested;
  void RequestNarrativeState(const NarrativeStatePayload& payload) const { NarrativeStateRequested(payload); }
};

}  // namespace Features::Narrative

#pragma once
#include "events/narrative/NarrativeProviders.h"
#include "events/narrative/api/NarrativeRootState.h"

namespace Features::Narrative {

/// Made anew for each entry of the map.
struct NarrativeForceCollectTry {
  Engine::Link<Engine::Node> Canvas;
  bool IsMade = false;
};

/// Opens the popup of an event that is over while pieces wait. It tries once: a popup that can't open comes back here.
class NarrativeForceCollectState : public State<Ref<NarrativeForceCollectTry>> {
 public:
  struct Needs {
    Ref<NarrativeDataProvider> Data;
    Ref<NarrativeEventDataProvider> Event;
    Ref<NarrativeStateProvider> Feature;
    Factory<NarrativeRootState> Root;
  };
  explicit NarrativeForceCollectState(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(Ref<NarrativeForceCollectTry> attempt, CancellationToken) override {
    bool isDue = _use.Data->NotCollectedPiecesCount() > 0 && _use.Event->TimeToEndSeconds() <= 0 &&
                 _use.Feature->IsFeatureEnabled();
    if (isDue && !std::exchange(attempt->IsMade, true)) {
      Complete(GoTo(_use.Root).WithPayload({NarrativeRequestSource::Badge, attempt->Canvas}));
    } else {
      GoToPreviousState();
    }
    return {};
  }

 private:
  Needs _use;
};

}  // namespace Features::Narrative

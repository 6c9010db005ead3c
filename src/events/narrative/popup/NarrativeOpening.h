#pragma once
#include "events/narrative/api/NarrativeRootState.h"
#include "events/narrative/popup/NarrativePopupView.h"
#include "events/narrative/puzzle/NarrativePuzzleElementsViewModel.h"

namespace Features::Narrative {

/// One opening of the popup: what the root state shares with the states of its inner machine. The configuration and the
/// energy are those of the moment at which it opened, so an event that ends meanwhile is shown and paid to its end.
struct NarrativeOpening {
  NarrativeStatePayload Request;
  Ref<const NarrativeConfig> Config;
  int Viewed = 0, Balance = 0;
  Engine::Link<NarrativePopupView> Popup;
  Ref<NarrativePuzzleElementsViewModel> Puzzle;
  Event<bool> BackgroundVisibilityRequested;

  bool IsCompleted() const { return Balance == Config->EnergyCap(); }
  bool IsFirstImpression() const {
    return Request.RequestSource == NarrativeRequestSource::TutorialBadgeFirstImpression;
  }
};

}  // namespace Features::Narrative

#pragma once
#include "events/narrative/NarrativeAnalytics.h"
#include "events/narrative/badge/NarrativeStateRequestObserver.h"
#include "events/narrative/lessons/NarrativeLesson.h"
#include "events/pass/api/IMissions.h"
#include "map/scene/canvas/MapCanvas.h"
#include "presentation/badges/BadgesAligner.h"
#include "tutorials/map/api/MapTutorials.h"

namespace Features::Narrative {

/// The badge that has been introduced. A popup that fails to open comes back to the map's lessons, and must not be led
/// to again before the next visit, which has another badge.
struct NarrativeIntroducedBadge {
  Engine::Link<Engine::Node> Badge;
};

/// A lesson that has the player tap the badge, and opens the popup.
class NarrativeBadgeTutorial : public Common::Tutorial::MapTutorialStep, public NarrativeLesson {
 public:
  struct Needs {
    Ref<NarrativeStateProvider> Feature;
    Ref<NarrativeDataProvider> Data;
    Ref<Missions::IMissionsDataProvider> ActiveMissions;
    Ref<SubNarrativeAnalytics> Impressions;
    Ref<NarrativeStateRequestObserver> Requests;
    Ref<Common::IBadgesAligner> Aligner;
    Ref<NarrativeIntroducedBadge> Introduced;
    Ref<Map::Views::MapCanvas> Canvas;
  };
  explicit NarrativeBadgeTutorial(Needs needs) : _use(std::move(needs)) {}

 protected:
  bool IsPuzzleRunning() const { return _use.Feature->IsFeatureActiveAndEnabled() && _base.Configs->IsPuzzle(); }
  /// Ends as soon as the badge stands on the map; none when it doesn't come.
  Task<Engine::Link<Engine::Node>> FindBadge(CancellationToken token) const;
  void RequestNarrativeState(NarrativeRequestSource source) const;

  Needs _use;
};

/// It comes before the first piece. It stores nothing: the lesson that it leads to in the missions popup does.
class TutorialNarrativeFirstImpressionBadgeController : public NarrativeBadgeTutorial {
 public:
  using NarrativeBadgeTutorial::NarrativeBadgeTutorial;
  bool IsEnabledTutorial() override;

 private:
  Task<bool> OnRunningTutorial(CancellationToken token) override;
};

/// It comes when the first piece waits.
class TutorialNarrativeFirstProgressionBadgeController : public NarrativeBadgeTutorial {
 public:
  using NarrativeBadgeTutorial::NarrativeBadgeTutorial;
  bool IsEnabledTutorial() override;

 private:
  Task<bool> OnRunningTutorial(CancellationToken token) override;
};

}  // namespace Features::Narrative

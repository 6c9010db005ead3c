#pragma once
#include "events/tournaments/api/TournamentAnalytics.h"
#include "events/tournaments/api/TournamentLessons.h"
#include "presentation/badges/BadgesAligner.h"
#include "tutorials/tournaments/TournamentPointer.h"

namespace Common::Tutorial {

/// Points at the tournament's badge on the map, once. A tap on it opens the popup.
class TournamentBadgeTutorialStateImplementation : public Features::Tournaments::TournamentBadgeTutorialState {
 public:
  struct Needs {
    TournamentMapLessonNeeds Lesson;
    Ref<IBadgesAligner> Badges;
    Ref<Features::Tournaments::ITournamentLobbyBadgeAnalytics> Analytics;
    Factory<Features::Tournaments::TournamentState> Popup;
  };
  explicit TournamentBadgeTutorialStateImplementation(Needs needs) : _use(std::move(needs)) {}
  void OnBackKeyPressed() override {}  // a tap anywhere ends the lesson

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<bool> PointAtBadge(CancellationToken token);

  Needs _use;
};

}  // namespace Common::Tutorial

#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/analytics/IGameEventStream.h"
#include "common/time/ITimeService.h"
#include "events/tournaments/api/ITournamentService.h"
#include "playfield/data/StartLevelConfig.h"

namespace Features::Playfield::Tournament {

/// What levels ask of the tournament.
class TournamentLevelFacade : public Object {
 public:
  struct Needs {
    Ref<Tournaments::ITournamentService> Service;
    Ref<Common::ITimeService> Time;
    Ref<Common::CommonEventFactory> Events;
    Ref<Common::IAnalyticsStream> Analytics;
    Ref<Common::IGameEventStream> GameEvents;
  };
  explicit TournamentLevelFacade(Needs needs) : _use(std::move(needs)) {}

  /// Whether the level's points count; `played` is what the player has done in it so far.
  bool IsTournamentLevel(const Common::PlayerLevelProperty& played, Common::GameLevelType levelType) const;
  /// False while the player has come too late for the board.
  bool ShouldCollectEnergy() const;
  /// A dearer mode of the level brings more points.
  bool ShouldUseModeMultipliers() const { return _use.Service->IsModeAvailable(); }
  /// The services count the player's points from this event alone.
  void TrySendTournamentLevelEndedEvent(bool isTournamentLevel, int accumulatedPoints) const;

 private:
  Needs _use;
};

}  // namespace Features::Playfield::Tournament

/*
 * Answers from the tournament service's current data whether a level counts and whether points may
 * be collected now, and sends the final score. A missing piece of that data makes the answer no.
 */
#include "playfield/hooks/tournaments/TournamentLevelFacade.h"

namespace Features::Playfield::Tournament {

using Tournaments::TournamentDataState;

bool TournamentLevelFacade::IsTournamentLevel(const Common::PlayerLevelProperty& played,
                                              Common::GameLevelType levelType) const {
  if (!_use.Service->IsFeatureAvailable() || !_use.Service->IsActive()) return false;
  auto data = _use.Service->CurrentTournamentData();
  bool isRunning =
      data && (data->State == TournamentDataState::Threshold || data->State == TournamentDataState::Leaderboard);
  if (!isRunning || !data->TournamentRun || !data->TournamentRun->TournamentAdditionalData) return false;
  auto& scope = data->TournamentRun->TournamentAdditionalData->Scope;
  if (!scope || !std::ranges::count(scope->LevelTypes, levelType)) return false;
  // Being in scope isn't enough: without Replay a level counts only until its first win, so NumWon
  // of 1 gives false. Masters league levels are exempt from this.
  return levelType == Common::GameLevelType::MastersLeague || scope->Replay || played.NumWon == 0;
}

bool TournamentLevelFacade::ShouldCollectEnergy() const {
  auto data = _use.Service->CurrentTournamentData();
  if (!data || !_use.Service->IsActive()) return false;
  // Only the Threshold state depends on the time to join; the other states collect without looking
  // at the run.
  if (data->State != TournamentDataState::Threshold) return true;
  return data->TournamentRun && data->TournamentRun->TimeRange.IsTimeToJoin(_use.Time->GetCurrentTime());
}

void TournamentLevelFacade::TrySendTournamentLevelEndedEvent(bool isTournamentLevel, int accumulatedPoints) const {
  if (!isTournamentLevel || !_use.Service->IsFeatureAvailable()) return;
  auto event = _use.Events->Create("tournament_level_end").With("score", accumulatedPoints);
  _use.Analytics->SendAuthorized(event);
  _use.Analytics->Flush();
  // The event goes to both streams, so it is moved only in the last use.
  _use.GameEvents->SendAuthorized(std::move(event));
}

}  // namespace Features::Playfield::Tournament

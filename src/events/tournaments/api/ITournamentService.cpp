#include "events/tournaments/api/ITournamentService.h"

namespace Features::Tournaments {

using enum TournamentDataState;

static const Common::TournamentProperties& Stored(const Common::IUnmappedPlayerDataPart& player) {
  static const Common::TournamentProperties kNone;
  return player.TournamentProperties ? *player.TournamentProperties : kNone;
}

static TournamentDataState StateOf(const ITournamentService& service) {
  auto data = service.CurrentTournamentData();
  return data ? data->State : Absent;
}

static bool IsReady(const ITournamentService& service) { return service.IsActive() && service.IsFeatureAvailable(); }

bool IsRequireShowRulesPopup(const ITournamentService& service, const Common::IUnmappedPlayerDataPart& player) {
  auto& stored = player.TournamentProperties;  // none: the service has yet to hear that another record is here
  return stored && stored->IsRulesPopupRequired && IsReady(service) && StateOf(service) == Threshold;
}

bool IsRequireAutomaticShowTournamentPopup(const ITournamentService& service,
                                           const Common::IUnmappedPlayerDataPart& player) {
  auto state = StateOf(service);
  if (state == Reward || state == Lose) return true;
  return IsReady(service) && state == Leaderboard && Stored(player).IsLeaderboardPopupRequired;
}

bool IsRequireShowLobbyBadgeTutorial(const ITournamentService& service, const Common::IUnmappedPlayerDataPart& player) {
  return IsReady(service) && Stored(player).IsBadgeTutorialRequired && !Stored(player).IsLeaderboardPopupRequired;
}

bool IsSelfCompetitorNameEmpty(const ITournamentService& service) {
  auto data = service.CurrentTournamentData();
  auto* player = data ? data->SelfCompetitor() : nullptr;
  return player && player->ContestName.empty() && player->FacebookName.empty();
}

}  // namespace Features::Tournaments

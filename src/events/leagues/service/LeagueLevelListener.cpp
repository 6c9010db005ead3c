#include "events/leagues/service/LeagueLevelListener.h"

#include "events/leagues/api/MasterLeagueFlags.h"
#include "events/leagues/service/LeagueRecords.h"
#include "playfield/requests/LevelEndEvents.h"
#include "playfield/requests/RequestPlayfieldStatePayload.h"

namespace Features::MasterLeagues {

void LeagueLevelListener::OnLevelStarting(const Playfield::RequestPlayfieldStatePayload& request) {
  _isLeagueLevel = request.StartLevelConfig.LevelType == Common::GameLevelType::MastersLeague;
}

void LeagueLevelListener::OnLevelWon(const Playfield::FinishPlayfieldEvent& finish) {
  if (!_isLeagueLevel) return;
  _use.Levels->ReportLeagueLevelWon(finish.CountStars);
  if (!_use.Flags->IsActiveFeature(Common::FeaturesID::LuckyWheelInMasterLeague)) return;
  Update(*_use.Player, [](Common::IUnmappedPlayerDataPart& player) {
    auto& progress = Ensure(player.MasterLeagueLuckyWheelInfo).Progress;
    progress = std::min(progress + 1, MaxMasterLeagueWheelProgress);
  });
}

}  // namespace Features::MasterLeagues

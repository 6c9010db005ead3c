/*
 * Answers what the level-start popup asks about a masters league level: its property, cost, title
 * and number, and the way into the playfield. The answers are computed on demand from the player's
 * data, the league and shared level data, and nothing is cached here.
 */
#include "events/leagues/screen/MasterLeagueLevelProposalGameEventSpecificBehaviour.h"

#include "events/leagues/LeagueTerms.h"
#include "map/data/MapLevelDataExtension.h"

namespace Features::MasterLeagues {

using Behaviour = MasterLeagueLevelProposalGameEventSpecificBehaviour;

Ref<Playfield::Data::LevelPropertyBase> Behaviour::GetLevelProperty(const Request& request) const {
  // A request of another type makes this cast throw std::bad_cast.
  auto& level = dynamic_cast<const LevelProposal::MasterLeagueLevelProposalStateEvent&>(request);
  auto deal = Map::Data::TryGetLevelProperty(
      {level.MapLevelData, _use.TutorialLevels->CurrentValue(), _use.WinStreakTutorialLevels->CurrentValue()},
      {*_use.Progress.Player->Get(), *_use.Progress.Crops->Get(), *_use.Tutorials->Get()},
      _use.WinStreak && _use.WinStreak->IsActiveOnMainMap(), level.CropLevelIndex);
  // A level without a property gives null, which callers must expect; otherwise the result is a
  // new copy.
  return deal ? std::make_shared<Playfield::Data::LevelPropertyBase>(*deal) : nullptr;
}

Map::Data::LevelCost::LevelCostByMode Behaviour::GetLevelCostByMode(const Request&) const {
  return GetLeagueLevelCost(*_use.Modes, _use.Progress);
}

Task<std::string> Behaviour::GetLevelViewTitle() const {
  return Common::GetTranslation(Common::Localization::MasterLeagues::RoundText);
}

int Behaviour::GetLevelNumber(const Request&) const {
  // Rounds count from zero: round 0 is shown as 1.
  return _use.Leagues->GetLeagueData(ContestTag::MastersLeague)->Round + 1;
}

StackEntry Behaviour::ExitToLevel(Playfield::RequestPlayfieldStatePayload level) const {
  // Whatever the payload held in these three fields is overwritten with the league's values.
  level.PlayfieldExitStates = _use.ExitStates;
  level.TutorialLevelData = _use.TutorialLevels->CurrentValue();
  level.ProgressLevelCostData = _use.Costs->CurrentValue();
  return StateMachineTools::Exit(_use.Level).WithPayload(std::move(level));
}

}  // namespace Features::MasterLeagues

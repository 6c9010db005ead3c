/*
 * Declares how the general level-start popup behaves for masters league levels. The popup works
 * through the interface, and this class fills it with league rules: cost and number come from the
 * player's progress and the league's round, while conditions, progress texts and attempt counts
 * are answered with fixed or empty results. It keeps only its dependencies, so one object can
 * serve many requests.
 */
#pragma once
#include "events/leagues/screen/MasterLeaguePopupState.h"
#include "map/level-start/popup/LevelProposalJoints.h"
#include "playfield/flow/ExitStates.h"

namespace Features::MasterLeagues {

/// What the level-start popup does for a level of the masters league.
class MasterLeagueLevelProposalGameEventSpecificBehaviour
    : public Object,
      public LevelProposal::ILevelProposalGameEventSpecificBehaviour {
 public:
  // Level data is reached through a holder and read with CurrentValue at each call, so an answer
  // uses what the holder has at that moment.
  template <class T>
  using Shared = Ref<ObjectHolderAcrossControllersChildren<T>>;
  struct Needs {
    PlayerProgressNeeds Progress;
    Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
    Shared<Map::Data::TutorialLevelData> TutorialLevels;
    Shared<Map::Data::TutorialWinStreakLevelData> WinStreakTutorialLevels;
    Shared<Map::Data::LevelCost::ProgressLevelCostData> Costs;
    // May be absent; then the win streak counts as inactive.
    Optional<Map::IWinStreakLevels> WinStreak;
    Ref<Modes::IModesFacade> Modes;
    Ref<MasterLeaguesService> Leagues;
    Ref<Playfield::MasterLeaguePlayfieldExitStates> ExitStates;
    Factory<MasterLeagueExitToPlayfieldState> Level;
  };
  explicit MasterLeagueLevelProposalGameEventSpecificBehaviour(Needs needs) : _use(std::move(needs)) {}

  Common::GameLevelType LevelType() const override { return Common::GameLevelType::MastersLeague; }
  Ref<Playfield::Data::LevelPropertyBase> GetLevelProperty(const Request& request) const override;
  // Adds no condition of its own: the popup state checks that the league is active before it asks
  // for a level.
  bool ValidateRunningPopupCondition(const Request&) const override { return true; }
  /// Whatever level is played costs what the latest completed one does.
  Map::Data::LevelCost::LevelCostByMode GetLevelCostByMode(const Request& request) const override;
  Task<std::string> GetLevelViewTitle() const override;
  /// The round.
  int GetLevelNumber(const Request& request) const override;
  // A league level has no progress text, so the request isn't looked at.
  Task<LevelProposal::LevelProposalProgressInfo> GetProgressInfo(LevelProposal::LevelProposalRequest) const override {
    co_return LevelProposal::LevelProposalProgressInfo{""};
  }
  // Deliberately empty: attempts at league levels aren't counted here.
  void UpdateNumberOfLevelAttempts(const Request&) override {}
  // Takes the payload by value because it completes it before passing it on.
  StackEntry ExitToLevel(Playfield::RequestPlayfieldStatePayload level) const override;

 private:
  Needs _use;
};

}  // namespace Features::MasterLeagues

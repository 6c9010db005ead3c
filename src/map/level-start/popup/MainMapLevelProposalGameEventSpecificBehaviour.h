/*
 * Declares the main map's answers to the questions the level start popup asks of its game event.
 * The object keeps no state of its own beyond its needs: each call takes the request and reads the
 * current data, so one instance can serve requests for different levels.
 */
#pragma once
#include "framework/controllers/ObjectHolder.h"
#include "map/data/MapLevelDataExtension.h"
#include "map/level-start/api/IModesFacade.h"
#include "map/level-start/costs/PlayerProgressNeeds.h"
#include "map/level-start/popup/LevelProposalJoints.h"
#include "map/scene/api/MapQuestions.h"
#include "playfield/flow/ExitStates.h"
#include "playfield/flow/RootPlayFieldState.h"

namespace Features::LevelProposal {

class MainMapLevelProposalGameEventSpecificBehaviour : public Object, public ILevelProposalGameEventSpecificBehaviour {
 public:
  // Holds a value that belongs to the map on show. It is read through CurrentValue at each use and
  // not kept, so a change of map is picked up.
  template <class T>
  using OfShownMap = Ref<ObjectHolderAcrossControllersChildren<T>>;
  struct Needs {
    PlayerProgressNeeds Progress;
    Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
    OfShownMap<Map::Data::MapLevelData> Levels;
    OfShownMap<Map::Data::TutorialLevelData> TutorialLevels;
    OfShownMap<Map::Data::TutorialWinStreakLevelData> WinStreakTutorialLevels;
    OfShownMap<LevelCost::ProgressLevelCostData> Costs;
    // May be absent; the win streak then counts as inactive when the level's property is looked
    // up.
    Optional<Map::IWinStreakLevels> WinStreak;
    Ref<Modes::IModesFacade> Modes;
    Ref<Playfield::MainMapPlayfieldExitStates> ExitStates;
    Factory<Playfield::RootPlayFieldState> Level;
  };
  explicit MainMapLevelProposalGameEventSpecificBehaviour(Needs needs) : _use(std::move(needs)) {}

  Common::GameLevelType LevelType() const override { return Common::GameLevelType::MainMap; }
  // Null if the level has no property, so test the result before use.
  Ref<Playfield::Data::LevelPropertyBase> GetLevelProperty(const Request& request) const override;
  bool ValidateRunningPopupCondition(const Request& request) const override;
  LevelCost::LevelCostByMode GetLevelCostByMode(const Request& request) const override;
  Task<std::string> GetLevelViewTitle() const override;
  int GetLevelNumber(const Request& request) const override;
  Task<LevelProposalProgressInfo> GetProgressInfo(LevelProposalRequest request) const override;
  // Counts the start and moves the player to the level. The starter calls it after the payment and
  // before ExitToLevel.
  void UpdateNumberOfLevelAttempts(const Request& request) override;
  // Takes the payload by value, adds the map's data and moves it into the returned entry.
  StackEntry ExitToLevel(Playfield::RequestPlayfieldStatePayload level) const override;

 private:
  Needs _use;
};

}  // namespace Features::LevelProposal

/*
 * Connects the level-start popup with the glade by handing it a level's data, cost and number and
 * by building the exit into play. The collaborators are bundled in Needs, passed once to the
 * constructor and kept as long as the object. What belongs to the shown glade is kept as holders,
 * not as values, and is read when a call needs it.
 */
#pragma once
#include "farm/glade/rules/GladeProgressNeeds.h"
#include "framework/controllers/ObjectHolder.h"
#include "map/data/MapLevelData.h"
#include "map/data/TutorialLevelData.h"
#include "map/level-start/api/IModesFacade.h"
#include "map/level-start/popup/LevelProposalJoints.h"
#include "playfield/flow/ExitStates.h"
#include "playfield/flow/RootPlayFieldState.h"

namespace Features::GoldenGlade {

/// What the level-start popup does for a level of the glade that is shown.
class GoldenGladeLevelProposalGameEventSpecificBehaviour
    : public Object,
      public LevelProposal::ILevelProposalGameEventSpecificBehaviour {
 public:
  // The holder is kept instead of its value because the methods ask for CurrentValue() on each
  // call; a copy stored here could go stale when another glade is shown.
  template <class T>
  using OfShownGlade = Ref<ObjectHolderAcrossControllersChildren<T>>;
  struct Needs {
    GladeProgressNeeds Progress;
    OfShownGlade<Map::Data::MapLevelData> Levels;
    OfShownGlade<Map::Data::TutorialLevelData> TutorialLevels;
    OfShownGlade<Map::Data::LevelCost::ProgressLevelCostData> MainCosts;
    Ref<Modes::IModesFacade> Modes;
    Ref<Playfield::GoldenGladePlayfieldExitStates> ExitStates;
    Factory<Playfield::RootPlayFieldState> Level;
  };
  explicit GoldenGladeLevelProposalGameEventSpecificBehaviour(Needs needs) : _use(std::move(needs)) {}

  Common::GameLevelType LevelType() const override { return Common::GameLevelType::Glade; }
  Ref<Playfield::Data::LevelPropertyBase> GetLevelProperty(const Request& request) const override;
  // Adds no condition of its own, whatever the request.
  bool ValidateRunningPopupCondition(const Request&) const override { return true; }
  Map::Data::LevelCost::LevelCostByMode GetLevelCostByMode(const Request& request) const override;
  Task<std::string> GetLevelViewTitle() const override;
  int GetLevelNumber(const Request& request) const override;
  Task<LevelProposal::LevelProposalProgressInfo> GetProgressInfo(LevelProposal::LevelProposalRequest) const override {
    co_return {};
  }
  void UpdateNumberOfLevelAttempts(const Request& request) override;
  StackEntry ExitToLevel(Playfield::RequestPlayfieldStatePayload level) const override;

 private:
  Needs _use;
};

}  // namespace Features::GoldenGlade

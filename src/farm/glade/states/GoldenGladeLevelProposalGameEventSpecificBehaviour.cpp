/*
 * Answers the level-start popup's questions about a glade level and prepares the exit into play.
 * GladeIndexOf narrows a request to the glade's own event, and the index found there selects the
 * level's data, cost, number and player record. ExitToLevel then adds the shown glade's data to
 * the payload and leaves with it.
 */
#include "farm/glade/states/GoldenGladeLevelProposalGameEventSpecificBehaviour.h"

#include "map/data/MapLevelDataExtension.h"
#include "presentation/localization/Terms.h"

namespace Features::GoldenGlade {

using GladeBehaviour = GoldenGladeLevelProposalGameEventSpecificBehaviour;

// Throws std::bad_cast if the request is another kind of event. The reference points into the
// request and must not outlive it.
static const Common::CropGladeIndex& GladeIndexOf(const LevelProposal::BaseLevelProposalStateEvent& request) {
  return dynamic_cast<const LevelProposal::GoldenGladeLevelProposalStateEvent&>(request).CropGladeIndex;
}

Ref<Playfield::Data::LevelPropertyBase> GladeBehaviour::GetLevelProperty(const Request& request) const {
  auto deal = Map::Data::TryGetGoldenGladeLevel(_use.Levels->CurrentValue(), *_use.Progress.Player->Get(),
                                                *_use.Progress.Crops->Get(), GladeIndexOf(request));
  return deal ? std::make_shared<Playfield::Data::LevelPropertyBase>(*deal) : nullptr;
}

Map::Data::LevelCost::LevelCostByMode GladeBehaviour::GetLevelCostByMode(const Request& request) const {
  return _use.Modes->GetGladeLevelModeCost(GladeIndexOf(request));
}

Task<std::string> GladeBehaviour::GetLevelViewTitle() const {
  return Common::GetTranslation(Common::Localization::Map::Popups_LevelStartObstaclePopup_Level);
}

// Indices count from 0, so index 4 is shown as level 5.
int GladeBehaviour::GetLevelNumber(const Request& request) const { return GladeIndexOf(request).Index + 1; }

void GladeBehaviour::UpdateNumberOfLevelAttempts(const Request& request) {
  ++GetPlayerLevelProperty(*_use.Progress.Crops->Get(), GladeIndexOf(request))->NumStarted;
}

StackEntry GladeBehaviour::ExitToLevel(Playfield::RequestPlayfieldStatePayload level) const {
  level.PlayfieldExitStates = _use.ExitStates;
  level.TutorialLevelData = _use.TutorialLevels->CurrentValue();
  level.ProgressLevelCostData = _use.MainCosts->CurrentValue();
  return StateMachineTools::Exit(_use.Level).WithPayload(std::move(level));
}

}  // namespace Features::GoldenGlade

/*
 * Answers for a main map level what the popup and the level starter ask: its property, cost,
 * number, progress text and the way in. The request is narrowed to the main map kind for its level
 * index, which is then looked up in the data of the shown map and in the player's progress.
 * UpdateNumberOfLevelAttempts is the one method here that writes progress, and it belongs before
 * ExitToLevel.
 */
#include "map/level-start/popup/MainMapLevelProposalGameEventSpecificBehaviour.h"

#include "common/player/queries/LevelNumbers.h"
#include "map/level-start/api/LevelStartTerms.h"
#include "presentation/localization/Terms.h"

namespace Features::LevelProposal {

using namespace Common;
using MainMapBehaviour = MainMapLevelProposalGameEventSpecificBehaviour;
using Playfield::Data::LevelPropertyBase;

static const CropLevelIndex& LevelIndexOf(const BaseLevelProposalStateEvent& request) {
  // A request of another kind throws std::bad_cast. The returned reference points into the request
  // and must not outlive it.
  return dynamic_cast<const MainMapLevelProposalStateEvent&>(request).CropLevelIndex;
}

Ref<LevelPropertyBase> MainMapBehaviour::GetLevelProperty(const Request& request) const {
  auto deal = Map::Data::TryGetLevelProperty(
      {_use.Levels->CurrentValue(), _use.TutorialLevels->CurrentValue(), _use.WinStreakTutorialLevels->CurrentValue()},
      {*_use.Progress.Player->Get(), *_use.Progress.Crops->Get(), *_use.Tutorials->Get()},
      _use.WinStreak && _use.WinStreak->IsActiveOnMainMap(), LevelIndexOf(request));
  // The caller gets its own copy, so what is later set up on the level's property doesn't reach
  // the map data. Null means that no property was found.
  return deal ? std::make_shared<LevelPropertyBase>(*deal) : nullptr;
}

bool MainMapBehaviour::ValidateRunningPopupCondition(const Request& request) const {
  // False once the player's current map is no longer the one that holds this level's crop.
  return GetMapIndexByCropIndex(LevelIndexOf(request).CropIndex) == _use.Progress.Player->Get()->MapIndex;
}

LevelCost::LevelCostByMode MainMapBehaviour::GetLevelCostByMode(const Request& request) const {
  return _use.Modes->GetLevelModeCost(LevelIndexOf(request));
}

Task<std::string> MainMapBehaviour::GetLevelViewTitle() const {
  return GetTranslation(Localization::Map::Popups_LevelStartObstaclePopup_Level);
}

int MainMapBehaviour::GetLevelNumber(const Request& request) const {
  return Common::GetLevelNumber(*_use.Progress.Player->Get(), LevelIndexOf(request)).Number();
}

Task<LevelProposalProgressInfo> MainMapBehaviour::GetProgressInfo(LevelProposalRequest request) const {
  namespace Terms = Localization::LevelProposal;
  constexpr int kLastLevelOfFirstCrops = 7, kAllStars = 3;
  auto crops = _use.Progress.Crops->Get();
  auto index = LevelIndexOf(*request);
  int number = GetLevelNumber(*request);

  std::int64_t wonFromHere = 0;
  // Counts the won levels from this one to the end of its crop, skipping gaps: if this level and
  // the second after it are won, the result is 2.
  for (auto next = index; IsIndexValid(next); ++next.Index) {
    auto played = TryGetPlayerLevelProperty(*crops, next);
    wonFromHere += played && played->NumWon > 0;
  }
  // Up to level 7 the fixed texts below are used even when wins were counted. Level 9 with 4 wins
  // from there on gives the prefix, " 4" and the rest as separate pieces.
  if (wonFromHere > 0 && number > kLastLevelOfFirstCrops) {
    auto prefix = co_await GetTranslation(Terms::GeneralFieldProgressPrefix);
    auto rest = co_await GetTranslation(Terms::GeneralFieldProgress, {wonFromHere});
    co_return LevelProposalProgressInfo{prefix, " " + std::to_string(wonFromHere), rest};
  }

  // The fallback for an unwon level without a text of its own, such as level 6. A win takes
  // precedence over the number: level 3 won with 2 stars gets PlayForMoreStars, not
  // Level3Progress.
  auto term = Terms::Level2Progress;
  if (auto played = TryGetPlayerLevelProperty(*crops, index); played && played->NumWon > 0) {
    term = played->NumStars == kAllStars ? Terms::Congratulations3Stars : Terms::PlayForMoreStars;
  } else if (number == 3 || number == 5) {
    term = Terms::Level3Progress;
  } else if (number == 4 || number == 7) {
    term = Terms::FinishFieldProgress;
  }
  co_return LevelProposalProgressInfo{co_await GetTranslation(term)};
}

/// The level takes its results to where the player stands, so the player has to stand on the level that is paid.
void MainMapBehaviour::UpdateNumberOfLevelAttempts(const Request& request) {
  auto& index = LevelIndexOf(request);
  ++GetPlayerLevelProperty(*_use.Progress.Crops->Get(), index)->NumStarted;
  // Skips the update when the player already stands there, so the repository isn't changed for
  // nothing.
  if (_use.Progress.Player->Get()->LevelIndex == index) return;
  Update(*_use.Progress.Player, [&](IUnmappedPlayerDataPart& player) { player.LevelIndex = index; });
}

StackEntry MainMapBehaviour::ExitToLevel(Playfield::RequestPlayfieldStatePayload level) const {
  // The map's values are read on leaving, so the level gets those that are current now.
  level.PlayfieldExitStates = _use.ExitStates;
  level.TutorialLevelData = _use.TutorialLevels->CurrentValue();
  level.ProgressLevelCostData = _use.Costs->CurrentValue();
  return StateMachineTools::Exit(_use.Level).WithPayload(std::move(level));
}

}  // namespace Features::LevelProposal

#pragma once
#include "framework/controllers/ControllerEvent.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/requests/IPlayfieldExitStates.h"

namespace Features::Map::Data {
struct TutorialLevelData;
namespace LevelCost {
struct ProgressLevelCostData;
}
}  // namespace Features::Map::Data

namespace Features::Playfield {

/// The level to play.
struct RequestPlayfieldStatePayload {
  Ref<Data::LevelPropertyBase> LevelProperty;  ///< the deal as it is stored; cards may be added to it
  Map::Data::LevelCost::LevelCostByMode LevelCostByMode;
  Data::StartLevelConfig StartLevelConfig;
  Ref<IPlayfieldExitStates> PlayfieldExitStates;
  Ref<Common::CropArrayIndex> LevelIndex;  ///< a CropLevelIndex or a CropGladeIndex
  // The level publishes these in their holders; none leaves the holder as it is.
  Ref<Map::Data::LevelCost::ProgressLevelCostData> ProgressLevelCostData;
  Ref<Map::Data::TutorialLevelData> TutorialLevelData;
  Data::TournamentLevelData TournamentLevelData;
  std::function<void()> OnFailedToStart;  ///< gives back what the level has cost; may be empty
};
using RequestPlayfieldStateEvent = ControllerEventWith<RequestPlayfieldStatePayload>;

}  // namespace Features::Playfield

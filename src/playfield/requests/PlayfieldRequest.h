#pragma once
#include "framework/controllers/ControllerEvent.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/requests/PlayfieldExitStates.h"

namespace Features::Playfield {

/// The level to play.
struct RequestPlayfieldStatePayload {
  Ref<Data::LevelPropertyBase> LevelProperty;  ///< the deal as it is stored; cards may be added to it
  Map::Data::LevelCost::LevelCostByMode LevelCostByMode;
  Data::StartLevelConfig StartLevelConfig;
  Ref<IPlayfieldExitStates> PlayfieldExitStates;
  Ref<Common::CropArrayIndex> LevelIndex;  ///< a CropLevelIndex or a CropGladeIndex
};
using RequestPlayfieldStateEvent = ControllerEventWith<RequestPlayfieldStatePayload>;

}  // namespace Features::Playfield

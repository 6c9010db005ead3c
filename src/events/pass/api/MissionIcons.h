#pragma once

#include <map>

#include "common/player/records/MissionRecords.h"
#include "engine/graphics/Sprite.h"

namespace Features::Missions {

/// A picture for each type of mission: the asset "MissionIconsByType".
struct MissionIcons {
  std::map<Common::MissionType, Engine::Sprite> SpriteByType;
  static void Describe(Fields<MissionIcons>& f) { f("SpriteByType", &MissionIcons::SpriteByType); }
};

}  // namespace Features::Missions

#pragma once
#include "common/player/queries/CropQueries.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"

namespace Features {

/// The two parts of the player's record that tell how far the player is.
struct PlayerProgressNeeds {
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
  Ref<Common::IRepository<Common::ICropDataPart>> Crops;

  Common::MainMapLevelNumber LatestLevel() const { return Common::GetLatestLevel(*Crops->Get(), *Player->Get()); }
};

}  // namespace Features

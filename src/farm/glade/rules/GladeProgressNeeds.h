#pragma once
#include "common/player/queries/CropQueries.h"
#include "farm/glade/api/GladeProgress.h"

namespace Features::GoldenGlade {

/// The two parts of the player's record that the glade works on.
struct GladeProgressNeeds {
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
  Ref<Common::IRepository<Common::ICropDataPart>> Crops;

  GladeIndexesData ShownPage() const { return GetDefaultGladeIndexesData(*Player->Get()); }
  int ShownCrop() const { return GetCurrentGladeCropIndex(*Player->Get()); }
  int CurrentRow(int cropIndex) const { return GetUnlockedButNotCompletedRowIndex(*Crops->Get(), cropIndex); }
  Common::MainMapLevelNumber LatestLevel() const { return GetLatestLevel(*Crops->Get(), *Player->Get()); }
};

}  // namespace Features::GoldenGlade

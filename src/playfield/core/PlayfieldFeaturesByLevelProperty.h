#pragma once
#include "playfield/core/PlayfieldSystemsOrder.h"

namespace Features::Playfield {

namespace Data {
struct LevelPropertyBase;
}

/// Which features a deal brings along. Each of them is in exactly one of the two answers; features that do not depend
/// on the deal are in neither.
struct PlayfieldFeaturesByLevelProperty {
  static EcsBusinessFeatures GetByUsed(const Data::LevelPropertyBase& deal) { return Get(deal, true); }
  static EcsBusinessFeatures GetByUnused(const Data::LevelPropertyBase& deal) { return Get(deal, false); }
  static EcsBusinessFeatures Get(const Data::LevelPropertyBase& deal, bool isByUsed);
};

}  // namespace Features::Playfield

#pragma once
#include "framework/systems/EcsFeatureSetup.h"
#include "playfield/core/PlayfieldSystemsOrder.h"

namespace Features::Playfield {

namespace Data {
struct AdditionalLevelFeatures;
struct LevelPropertyBase;
}  // namespace Data

/// The systems of one play: all there are, without those of what its deal and its start don't use.
struct UserPlayfieldSystems {
  static std::vector<Ref<Common::Ecs::EcsFeatureSetup>> GetSystemSetups(const Data::LevelPropertyBase& deal,
                                                                        const Data::AdditionalLevelFeatures& features);
  /// What is left out beside the features that the deal itself doesn't use.
  static EcsBusinessFeatures GetAdditionalUnusedFeatures(const Data::AdditionalLevelFeatures& features,
                                                         const Data::LevelPropertyBase& deal);
};

}  // namespace Features::Playfield

#pragma once
#include <vector>

#include "framework/systems/SystemType.h"

namespace Common::Ecs::FeaturePresets {

/// Systems that a world has together or not at all.
struct EcsBusinessFeature {
  std::vector<SystemType> SystemTypes;
};
using EcsBusinessFeatures = std::vector<const EcsBusinessFeature*>;

// What is left of a list of systems, in its order, each type once.
std::vector<SystemType> OnlyFeatures(const std::vector<SystemType>& preset, const EcsBusinessFeatures& enabled);
std::vector<SystemType> DisableFeatures(const std::vector<SystemType>& preset, const EcsBusinessFeatures& disabled);

}  // namespace Common::Ecs::FeaturePresets

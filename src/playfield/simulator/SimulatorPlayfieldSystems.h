#pragma once
#include "framework/systems/EcsFeatureSetup.h"

namespace Features::Playfield {

namespace Data {
struct LevelPropertyBase;
}

namespace Simulator {

/// What a simulated game plays with besides the rules.
struct PlayfieldEcsSimulatorArgs {
  bool IsNeedSimulateWithReward = false;  ///< counts the credits that it would bring
  bool IsNeedSimulateWithStars = false;   ///< for designers, on the main thread only
  static const PlayfieldEcsSimulatorArgs SimulationWithoutReward, SimulationWithReward;
};
inline constexpr PlayfieldEcsSimulatorArgs PlayfieldEcsSimulatorArgs::SimulationWithoutReward{false};
inline constexpr PlayfieldEcsSimulatorArgs PlayfieldEcsSimulatorArgs::SimulationWithReward{true};

/// The simulated player, which moves before the rules do.
class SimulatorSessionFeature : public Common::Ecs::EcsFeatureSetup {
 public:
  std::vector<Common::Ecs::SystemType> GetSystemsTypes() const override;
};

struct SimulatorPlayfieldSystems {
  /// The player and the rules that the deal needs. Boosters and side events stay out.
  static std::vector<Ref<Common::Ecs::EcsFeatureSetup>> GetSystemSetups(const Data::LevelPropertyBase& level,
                                                                        const PlayfieldEcsSimulatorArgs& args);
};

}  // namespace Simulator
}  // namespace Features::Playfield

#pragma once
#include <array>
#include <glm/vec2.hpp>
#include <span>
#include <vector>

#include "ecs/PlayField.h"
#include "framework/systems/EcsSystemController.h"

// Which card lies on which. Computed when a level starts and when cards are added; playing a card changes nothing here.

namespace Features::Playfield {

namespace Cards {
/// Of two cards that touch, the one with the higher sorting order covers the other.
class InitializeLockedCardsSystem : public Common::Ecs::Systems::Infrastructure::EcsSystemController,
                                    public Common::Ecs::IInitializeSystem,
                                    public Common::Ecs::IExecuteSystem {
 public:
  explicit InitializeLockedCardsSystem(Ref<PlayFieldContext> playField);
  void Initialize() override { CalculateLockedCardsStatus(); }
  void Execute() override;
  void CalculateLockedCardsStatus();

 private:
  /// All that decides which card covers which.
  struct Place {
    int Id = -1, Order = 0;
    glm::vec2 Position{0}, Size{0};
    std::array<glm::vec2, 8> Vertices{};
    bool operator==(const Place&) const = default;
  };
  struct Pile {
    PlayFieldEntity* Card = nullptr;
    Place At;
    std::vector<int> LockedBy, Locks;  // ids
  };
  void Compare(std::span<Pile> piles);

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _lying;
  std::vector<Pile> _piles;  // kept: a simulated board lies as it did before, game after game
};
}  // namespace Cards

namespace Depth {
/// How high a card lies: 0 on the ground, else one more than the highest card beneath it.
class UpdateTreeDepthSystem : public Common::Ecs::Systems::Infrastructure::EcsSystemController,
                              public Common::Ecs::IInitializeSystem,
                              public Common::Ecs::IExecuteSystem {
 public:
  explicit UpdateTreeDepthSystem(Ref<PlayFieldContext> playField);
  void Initialize() override;
  void Execute() override;

 private:
  void Raise(PlayFieldEntity& card, int depth);

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _unplayed;
};
}  // namespace Depth

}  // namespace Features::Playfield

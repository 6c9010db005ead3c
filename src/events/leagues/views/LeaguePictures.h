#pragma once
#include "engine/graphics/Sprite.h"
#include "events/leagues/data/MasterLeaguesData.h"

namespace Features::MasterLeagues {

/// The pictures that rows, badge and profile share: the asset "LeaguePictures".
struct LeaguePictures {
  std::vector<Engine::Sprite> Places;         ///< first, second, third, any other
  std::vector<Engine::Sprite> Chests, Safes;  ///< gold, silver, bronze, and the plain one

  /// Any other place looks alike; 0 is none yet.
  const Engine::Sprite& PlaceOf(int rank) const { return Places[rank >= 1 && rank <= 3 ? size_t(rank) - 1 : 3]; }
  /// None for a place that wins nothing of the kind.
  const Engine::Sprite* RewardOf(MasterLeaguesRewardType type, ContestTag league) const;
  /// The badge has no chest for the fifth kind.
  const Engine::Sprite* ChestOnBadge(MasterLeaguesRewardType type) const;
  static void Describe(Fields<LeaguePictures>& f);
};

/// Which of the four metals a prize is made of: gold 0, iron 3.
inline size_t MetalOf(MasterLeaguesRewardType type) {
  return type >= MasterLeaguesRewardType::First && type <= MasterLeaguesRewardType::Third ? size_t(type) : 3;
}

}  // namespace Features::MasterLeagues

#pragma once
#include "presentation/audio/AudioComponents.h"
#include "presentation/graphics/SpriteGroup.h"

namespace Features::Map::Views::LevelStone {

/// The three stars below an open stone.
class LevelStoneStarContainerView : public Engine::Component {
 public:
  static constexpr int MaxCountStars = 3;
  static void Describe(Fields<LevelStoneStarContainerView>& f);

  /// So many are lit; with all of them the stone gets its gold marker.
  void SetOpen(int count);
  /// Each new star falls onto its place, one after the other.
  Task<> AnimateStars(int from, int to);

 private:
  Task<> AnimateStar(Engine::Link<Engine::SpriteRenderer> star);

  std::vector<Engine::Link<Engine::SpriteRenderer>> _stars;
  Engine::Link<Engine::SpriteRenderer> _flyingStar;
  Engine::Link<Engine::Node> _markerGold;
  Engine::Link<Common::Audio> _starImpactAudio;
};

}  // namespace Features::Map::Views::LevelStone

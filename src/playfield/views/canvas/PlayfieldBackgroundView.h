#pragma once
#include "engine/scene/Node.h"

namespace Engine {
class AspectRatioFitter;
class Image;
class Sprite;
}  // namespace Engine

namespace Features::Playfield::Views {

/// The picture behind the board.
class PlayfieldBackgroundView : public Engine::Component {
 public:
  Engine::Node& BackgroundRectTransform() const { return *_backgroundRectTransform; }
  void UpdateBackground(const Engine::Sprite& sprite);
  /// Places it so that what matters in it is seen. Both indices count from 0; -1: it is no picture of a map.
  void SetupBackgroundLayout(int backgroundMapIndex, int backgroundImageIndex, bool isLadderEnabled,
                             bool isMasterLeagueBackground);
  static void Describe(Fields<PlayfieldBackgroundView>& f);

 private:
  Engine::Link<Engine::AspectRatioFitter> _aspectRatioFitter;
  Engine::Link<Engine::Image> _backgroundImage;
  Engine::Link<Engine::Node> _backgroundRectTransform;
};

}  // namespace Features::Playfield::Views

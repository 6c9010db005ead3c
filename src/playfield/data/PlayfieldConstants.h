#pragma once

// Measures of the playfield in board units, with y upwards, and the order in which it is drawn.

namespace Features::Playfield::Data {

namespace Constants {
struct PlayfieldConstants {
  static constexpr int MaxVisibleCardsCountDefault = 20;  ///< of the stack
  static constexpr float ScrollLadderPageSizeY = 1190;
  static constexpr float LadderScrollThresholdY = 700;  ///< what lies higher needs a ladder
  static constexpr float StackOffset = 20;
};

/// Bands of sorting orders, the lowest drawn first. The small values are offsets within a band.
struct DepthOrderConfiguration {
  static constexpr int DepthDistance = 20;  ///< between two cards
  static constexpr int BombDepth = 12;
  static constexpr int ObstacleBorderDepth = -1;
  static constexpr int ValueChangerParticlesDepth = 2;
  static constexpr int Reflection = 4;
  static constexpr int RopeDepthOffset = 5, RopePinDepthOffset = 6;
  static constexpr int CardScoreDepthOffset = 20;
  static constexpr int CodeBreakerCloudsDepthOffset = 100;
  static constexpr int PlayfieldDepthOrder = 1000;
  static constexpr int ObstacleDepthOrder = 3000;
  static constexpr int CodeBreakerDepthOrder = 5000;
  static constexpr int ShakeDepthOrder = 6000;
  static constexpr int TrayDepthOrder = 7000;
  static constexpr int ExtenderDepthOrder = 8000;
  static constexpr int StackDepthOrder = 9000;
  static constexpr int LadderDepth = 9900;
  static constexpr int AnimateDepthOrder = 10000;
  static constexpr int UICardDepthOrder = 25000;
  static constexpr int UpperAllDepthOrder = 30000;
};
}  // namespace Constants

namespace Scroll {
struct ScrollPlayfieldData {
  static constexpr float PlayfieldSize = 2048, PlayfieldVisibleSize = 2048;
  static constexpr float ScrollBorderSizeX = 40, ScrollEndBorderSizeX = 120;
};
struct PlayfieldBackgroundData {
  static constexpr float MaxBackgroundMoveDistance = 512;
  static constexpr float LadderBackgroundOffsetY = 256, NonLadderBackgroundOffsetY = 0;
};
}  // namespace Scroll

}  // namespace Features::Playfield::Data

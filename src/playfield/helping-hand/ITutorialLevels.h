#pragma once

namespace Features::Playfield {

namespace Data {
struct LevelPropertyBase;
}

namespace HelpingHand {

/// Knows the levels that teach something: they get no help. Without one there are none.
struct ITutorialLevels {
  virtual ~ITutorialLevels() = default;
  virtual bool IsTutorialLevel(const Data::LevelPropertyBase& level) const = 0;
};

}  // namespace HelpingHand
}  // namespace Features::Playfield

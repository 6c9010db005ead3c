#pragma once
#include "engine/graphics/SpriteRenderer.h"
#include "engine/text/Text.h"
#include "map/data/MapViewData.h"

// The plain parts of a stone. Each kind is a class of its own, because a class has one pool.

namespace Features::Map::Views::LevelStone {

/// Gives the sprite on its node the colour of the stone's crop.
class LevelStoneBackgroundView : public Engine::Component {
 public:
  static void Describe(Fields<LevelStoneBackgroundView>& f);
  void SetStoneType(Data::StoneViewType type);

 private:
  Engine::Sprite _blue, _cerulean, _smalt;
};

/// A bubble above the stone that shows which friend waits in the level.
struct LevelStoneIconView : LevelStoneBackgroundView {
  static void Describe(Fields<LevelStoneIconView>& f) { f.Base<LevelStoneBackgroundView>(); }
};
struct LevelStoneBoneView : LevelStoneIconView {
  static void Describe(Fields<LevelStoneBoneView>& f) { f.Base<LevelStoneIconView>(); }
};
struct LevelStoneNutView : LevelStoneIconView {
  static void Describe(Fields<LevelStoneNutView>& f) { f.Base<LevelStoneIconView>(); }
};
struct LevelStoneLilyView : LevelStoneIconView {
  static void Describe(Fields<LevelStoneLilyView>& f) { f.Base<LevelStoneIconView>(); }
};
struct LevelStoneCheeseView : LevelStoneIconView {
  static void Describe(Fields<LevelStoneCheeseView>& f) { f.Base<LevelStoneIconView>(); }
};

/// Writes into the text on its node.
class LevelStoneNumberTextView : public Engine::Component {
 public:
  static void Describe(Fields<LevelStoneNumberTextView>&) {}
  void SetText(std::string text) { Text().Set(std::move(text)); }
  void SetAlpha(float alpha) { Text().SetColor({Engine::vec3(Text().Color()), alpha}); }

 private:
  Engine::Text& Text() const { return *Owner().Get<Engine::Text>(); }
};
struct LevelStoneNumberMillenniumTextView : LevelStoneNumberTextView {
  static void Describe(Fields<LevelStoneNumberMillenniumTextView>&) {}
};
struct LevelStoneComingSoonTextView : Engine::Component {
  static void Describe(Fields<LevelStoneComingSoonTextView>&) {}
};

}  // namespace Features::Map::Views::LevelStone

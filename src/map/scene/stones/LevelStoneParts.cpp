/*
 * Puts the sprite that matches a stone's type on the renderer of the same node.
 */
#include "map/scene/stones/LevelStoneParts.h"

namespace Features::Map::Views::LevelStone {

void LevelStoneBackgroundView::Describe(Fields<LevelStoneBackgroundView>& f) {
  f("_blue", &LevelStoneBackgroundView::_blue);
  f("_cerulean", &LevelStoneBackgroundView::_cerulean);
  f("_smalt", &LevelStoneBackgroundView::_smalt);
}

void LevelStoneBackgroundView::SetStoneType(Data::StoneViewType type) {
  using enum Data::StoneViewType;
  // Smalt is also the fallback for a type that is neither Blue nor Cerulean.
  Owner().Get<Engine::SpriteRenderer>()->SetPicture(type == Blue ? _blue : type == Cerulean ? _cerulean : _smalt);
}

}  // namespace Features::Map::Views::LevelStone

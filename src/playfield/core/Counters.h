#pragma once
#include "ecs/PlayField.h"

namespace Features::Playfield::Extensions {

/// The value of a unique component that holds one int, such as PlayFieldMatcher::UsedUndoCount. An absent one counts 0.
inline int Counted(PlayFieldContext& playField, Common::Ecs::Kind counter) {
  auto* entity = playField.Single(counter);
  return entity ? *static_cast<const int*>(entity->Get(counter)) : 0;
}

}  // namespace Features::Playfield::Extensions

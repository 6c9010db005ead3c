#pragma once
#include "ecs/Input.h"
#include "ecs/Map.h"
#include "ecs/PlayField.h"

namespace Common::Ecs {

/// The three contexts of a world. Every runner has its own.
struct ExtendedContexts {
  ExtendedContexts(Ref<MapContext> map, Ref<PlayFieldContext> playField, Ref<InputContext> input)
      : Map(std::move(map)), PlayField(std::move(playField)), Input(std::move(input)) {}
  const Ref<MapContext> Map;
  const Ref<PlayFieldContext> PlayField;
  const Ref<InputContext> Input;
};

}  // namespace Common::Ecs

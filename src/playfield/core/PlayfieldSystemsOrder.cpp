/*
 * Turns Systems.inc into one ordered table by including it twice, first to declare the classes,
 * then to list them as rows. The systems of each feature, the full order and the logical order are
 * all picked from that table, each once, on first use.
 */
#include "playfield/core/PlayfieldSystemsOrder.h"

#define SYSTEM(feature, space, Class)    \
  namespace Features::Playfield::space { \
  class Class;                           \
  }
#define SYSTEM_OF(feature, space, Class) \
  namespace space {                      \
  class Class;                           \
  }
#include "playfield/core/Systems.inc"

namespace Features::Playfield {

using EcsFeatures::PlayfieldFeature;

namespace {
struct Row {
  PlayfieldFeature Feature;
  SystemType System;
};
// A marker and no system: its null pointer ends Logical's walk, and the other loops skip it.
constexpr Row kEndOfLogic{PlayfieldFeature::Count, nullptr};
constexpr Row kRows[] = {
#define SYSTEM(feature, space, Class) {PlayfieldFeature::feature, Common::Ecs::GetSystemType<space::Class>()},
#define SYSTEM_OF SYSTEM
#define END_OF_LOGIC kEndOfLogic,
#include "playfield/core/Systems.inc"
};
}  // namespace

const EcsBusinessFeature& EcsFeatures::GetFeature(PlayfieldFeature feature) {
  // Built once and never changed, so references and pointers to a feature stay valid and can be
  // compared.
  static const auto features = [] {
    std::array<EcsBusinessFeature, size_t(PlayfieldFeature::Count)> made;
    for (auto& row : kRows) {
      if (row.System) made[size_t(row.Feature)].SystemTypes.push_back(row.System);
    }
    return made;
  }();
  // Count has no entry, and at throws for it.
  return features.at(size_t(feature));
}
EcsBusinessFeatures EcsFeatures::GetFeatures(std::initializer_list<PlayfieldFeature> features) {
  EcsBusinessFeatures found;
  for (auto feature : features) found.push_back(&GetFeature(feature));
  return found;
}

const std::vector<SystemType>& PlayfieldSystemsOrder::Root() {
  static const auto types = [] {
    std::vector<SystemType> all;
    for (auto& row : kRows) {
      if (row.System) all.push_back(row.System);
    }
    return all;
  }();
  return types;
}
const std::vector<SystemType>& PlayfieldSystemsOrder::Logical() {
  static const auto types = [] {
    std::vector<SystemType> logical;
    // Nothing but the marker stops this loop, so END_OF_LOGIC must stay in the list.
    for (auto* row = kRows; row->System; ++row) logical.push_back(row->System);
    return logical;
  }();
  return types;
}

}  // namespace Features::Playfield

/*
 * Turns the map world's list of kinds into the table that its context is made with.
 */
#include "ecs/Map.h"

#include "ecs/KindTable.h"
#include "ecs/components/Infrastructure.h"
#include "ecs/components/Map.h"

using namespace Common::Ecs;

constexpr std::array<KindInfo, MapComponentsLookup::TotalComponents> MapComponentsLookup::Infos{
#define FLAG(space, K, k, C, undo) FlagInfo<Ecs::Components::space::C>(#K, undo),
#define DATA(space, K, k, C, undo) DataInfo<Ecs::Components::space::C>(#K, undo),
#define WORLD_KINDS "ecs/MapKinds.inc"
#include "ecs/EachKind.inc"
#undef WORLD_KINDS
};
// Kind numbers follow the order of the class names, so a misplaced entry stops the build.
static_assert(AreInOrder(MapComponentsLookup::Infos));

MapContext::MapContext() : Context("Map", Lookup::Infos, &Construct) {}

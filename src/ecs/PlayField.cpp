/*
 * Builds the play field's table of kinds for its context. It needs the full component classes,
 * since DataInfo makes functions that create, copy and delete them.
 */
#include "ecs/PlayField.h"

#include "ecs/KindTable.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/CardAddons.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Finish.h"
#include "ecs/components/Infrastructure.h"
#include "ecs/components/LevelViews.h"
#include "ecs/components/MetaFeatures.h"
#include "ecs/components/Obstacles.h"
#include "ecs/components/Statistics.h"
#include "ecs/components/Timelines.h"

using namespace Common::Ecs;

constexpr std::array<KindInfo, PlayFieldComponentsLookup::TotalComponents> PlayFieldComponentsLookup::Infos{
#define FLAG(space, K, k, C, undo) FlagInfo<Ecs::Components::space::C>(#K, undo),
#define DATA(space, K, k, C, undo) DataInfo<Ecs::Components::space::C>(#K, undo),
#define WORLD_KINDS "ecs/PlayFieldKinds.inc"
#include "ecs/EachKind.inc"
#undef WORLD_KINDS
};
// Two equal names fail too, and so does a table with too few entries, whose rest has an empty
// Type.
static_assert(AreInOrder(PlayFieldComponentsLookup::Infos));

PlayFieldContext::PlayFieldContext() : Context("PlayField", Lookup::Infos, &Construct) {}

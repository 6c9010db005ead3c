/*
 * Builds the input world's table of component kinds by including its list with FLAG and DATA
 * defined as table entries, and hands the table to Context.
 */
#include "ecs/Input.h"

#include "ecs/KindTable.h"

using namespace Common::Ecs;

constexpr std::array<KindInfo, InputComponentsLookup::TotalComponents> InputComponentsLookup::Infos{
#define FLAG(space, K, k, C, undo) FlagInfo<Ecs::Components::space::C>(#K, undo),
#define DATA(space, K, k, C, undo) DataInfo<Ecs::Components::space::C>(#K, undo),
#define WORLD_KINDS "ecs/InputKinds.inc"
#include "ecs/EachKind.inc"
#undef WORLD_KINDS
};
static_assert(AreInOrder(InputComponentsLookup::Infos));

InputContext::InputContext() : Context("Input", Lookup::Infos, &Construct) {}

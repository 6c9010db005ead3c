/*
 * Binds every nut to its nearest squirrel and counts on the squirrel how many nuts it waits for.
 * The nut carries the squirrel's id in UnblockStep. Unlike mice and cheeses, several nuts may
 * share one squirrel.
 */
#include "playfield/animals/SquirrelSystems.h"

#include <glm/geometric.hpp>

#include "base/Log.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Squirrel {

SquirrelInitializeSystem::SquirrelInitializeSystem(Ref<PlayFieldContext> playField)
    : _squirrels(playField->GetGroup(M::AllOf(M::Squirrel, M::CardPosition))),
      _unboundNuts(playField->GetGroup(M::AllOf(M::Nut, M::CardPosition).NoneOf(M::UnblockStep))) {}

void SquirrelInitializeSystem::Initialize() {
  for (auto& nut : _unboundNuts) {
    PlayFieldEntity* nearest = nullptr;
    float shortest = std::numeric_limits<float>::max();
    for (auto& squirrel : _squirrels) {
      float distance = glm::distance(squirrel.cardPosition().Position, nut.cardPosition().Position);
      // On equal distances the squirrel met first keeps the nut.
      if (distance < shortest) {
        nearest = &squirrel;
        shortest = distance;
      }
    }
    // No squirrel for this nut means none for the others; they stay unbound.
    if (!nearest) break;
    nearest->isBlockCard(true);
    // With three nuts, two of them nearest to A and one to B, A ends at 2 and B at 1.
    nearest->ReplaceLeftBlockCardSteps(nearest->hasLeftBlockCardSteps() ? nearest->leftBlockCardSteps().Value + 1 : 1);
    nut.AddUnblockStep(nearest->id().Id);
  }
  for (auto& squirrel : _squirrels) {
    if (squirrel.isBlockCard()) continue;
    Logger().Error("Incorrect level configurations: A squirrel has no nut");
    Extensions::HunterExtension::LeaveOut(squirrel);
  }
}

}  // namespace Features::Playfield::Squirrel

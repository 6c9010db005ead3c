/*
 * Ties mice to cheeses at the start of a level and then sends the cheeses off the board. The tie
 * is the UnblockStep on the cheese, which carries the id of its mouse. During play a free cheese
 * is marked for autoplay, and once it carries RequestPlayCard it is hidden and counted in
 * MouseWinCheeseCount. The pairing and autoplay groups exclude what their systems set, so a
 * handled card drops out by itself.
 */
#include "playfield/animals/MouseSystems.h"

#include <glm/geometric.hpp>

#include "base/Log.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"
#include "ecs/components/Statistics.h"
#include "playfield/core/Counters.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Mouse {

MouseInitializeSystem::MouseInitializeSystem(Ref<PlayFieldContext> playField)
    : _unpairedMice(
          playField->GetGroup(M::AllOf(M::Mouse, M::CardPosition).NoneOf(M::BlockCard, M::LeftBlockCardSteps))),
      _unpairedCheeses(playField->GetGroup(M::AllOf(M::Cheese, M::CardPosition).NoneOf(M::UnblockStep))) {}

void MouseInitializeSystem::Initialize() {
  if (_unpairedMice.Count() != _unpairedCheeses.Count()) {
    Logger().Error("Incorrect level configurations: Mice and cheeses should be the same amount");
  }
  struct Pair {
    PlayFieldEntity *Mouse, *Cheese;
    float Distance;
  };
  std::vector<Pair> pairs;
  for (auto& cheese : _unpairedCheeses) {
    for (auto& mouse : _unpairedMice) {
      pairs.push_back({&mouse, &cheese, glm::distance(mouse.cardPosition().Position, cheese.cardPosition().Position)});
    }
  }
  // Equal distances fall back to the ids, so the order of the groups does not decide the pairs.
  // With A-x 1, B-x 2, A-y 3 and B-y 10, mouse A takes cheese x, the next two entries are skipped,
  // and B gets y at 10.
  std::ranges::sort(pairs, {},
                    [](auto& pair) { return std::tuple(pair.Distance, pair.Cheese->id().Id, pair.Mouse->id().Id); });
  for (auto [mouse, cheese, distance] : pairs) {
    // BlockCard and UnblockStep, set below, take a pair out of these groups, so a card that is
    // missing here already has its partner.
    if (!_unpairedMice.Contains(*mouse) || !_unpairedCheeses.Contains(*cheese)) continue;
    mouse->isBlockCard(true);
    mouse->AddLeftBlockCardSteps(0);  // counted before anything reads it
    cheese->AddUnblockStep(mouse->id().Id);
  }
  // Whatever is still in either group found no partner.
  for (auto* surplus : {&_unpairedMice, &_unpairedCheeses}) {
    for (auto& card : *surplus) Extensions::HunterExtension::LeaveOut(card);
  }
}

// A cheese that lies free from the start is dealt first.
RequestAutoplayForCheeseCardSystem::RequestAutoplayForCheeseCardSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _free(_playField->GetGroup(M::AllOf(M::Cheese, M::Opened)
                                     .NoneOf(M::PlayedCard, M::HiddenCard, M::UnplayableCard, M::RequestAutoplayCard,
                                             M::ApplyUndoAction, M::RequireCardUnfoldAnimation))) {}
void RequestAutoplayForCheeseCardSystem::Execute() {
  if (_free.IsEmpty() || _playField->isRequestFinish()) return;
  for (auto& cheese : _free) cheese.isRequestAutoplayCard(true);
}

PlayCheeseCardSystem::PlayCheeseCardSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _requested(_playField->GetGroup(M::AllOf(M::Cheese, M::RequestPlayCard).NoneOf(M::ApplyUndoAction))) {}
void PlayCheeseCardSystem::Execute() {
  // One cheese per Execute, so that each asks for its own undo step.
  auto* cheese = _requested.First();
  if (!cheese) return;
  cheese->isRequestAutoplayCard(false);
  cheese->isRequestCreateUndoStep(true);
  cheese->isHiddenCard(true);
  _playField->ReplaceMouseWinCheeseCount(Extensions::Counted(*_playField, M::MouseWinCheeseCount) + 1);
}

CleanUpUnplayableCardByMouseSystem::CleanUpUnplayableCardByMouseSystem(Ref<PlayFieldContext> playField)
    : _present(playField->GetGroup(M::AllOf(M::Mouse, M::PresentVisuallyOnPlayfield))) {}
void CleanUpUnplayableCardByMouseSystem::Initialize() {
  // Clearing the flag also empties the group again, so a mouse that becomes present later is
  // caught as well.
  _appeared = _present.OnAdded([](PlayFieldEntity& mouse) { mouse.isPresentVisuallyOnPlayfield(false); });
}

}  // namespace Features::Playfield::Mouse

/*
 * Sends an analytics event when an entity comes to fit the matcher of a booster system. The base
 * class creates the event, adds the current level, lets the subclass add its own fields and sends
 * it. The subclasses differ in the name, the matcher and those fields.
 */
#include "playfield/finish/report/BoosterEventSystems.h"

#include "common/analytics/EventFields.h"
#include "common/player/queries/LevelNumbers.h"
#include "common/rewards/Transactions.h"
#include "ecs/components/Boosters.h"
#include "playfield/core/Counters.h"
#include "playfield/finish/report/CardsLeft.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Events {

void BoosterEventSystem::Initialize() {
  _used = _uses.OnAdded([this](PlayFieldEntity& entity) {
    auto event = _use.EventFactory->Create(_name).With(Common::PlayerDataEventFields::Level,
                                                       Common::GetCurrentLevel(*_use.Player->Get()).Number());
    AddFields(event, *_use.PlayField, entity);
    _use.Analytics->SendAuthorized(std::move(event));
  });
}

UndoEventSystem::UndoEventSystem(Needs needs)
    : BoosterEventSystem(std::move(needs), "level_undo", M::AllOf(M::UsingUndo)) {}
void UndoEventSystem::AddFields(EventStream::Event& event, PlayFieldContext& playField, const PlayFieldEntity&) {
  event.With("free", int(playField.isLastSpentFreeUndo()));
}

Plus5EventSystem::Plus5EventSystem(Needs needs)
    : BoosterEventSystem(std::move(needs), "level_plus5", M::AllOf(M::UsedPlus5Count)) {}
void Plus5EventSystem::AddFields(EventStream::Event& event, PlayFieldContext& playField, const PlayFieldEntity&) {
  // Not by the price: paying with the last free one has turned that into credits already.
  int freeSpent = Extensions::Counted(playField, M::Plus5FreeSpent);
  // Compares the counter with its value at the previous use and stores the new one. From 0 to 1
  // the use was free; if the next use leaves it at 1, that one was paid for. The counter must have
  // risen before UsedPlus5Count is added.
  bool isFree = std::exchange(_freeSpent, freeSpent) < freeSpent;
  event.With("cards_pf", playField.GetGroup(kBoardCardsLeft).Count()).With("free", int(isFree));
}

CornerWildEventSystem::CornerWildEventSystem(Needs needs)
    : BoosterEventSystem(std::move(needs), "level_wild", M::AllOf(M::CornerWildCard, M::PlayedCard)) {}
void CornerWildEventSystem::AddFields(EventStream::Event& event, PlayFieldContext& playField,
                                      const PlayFieldEntity& card) {
  // The card has to carry its undoFinance by the time it counts as played, because the price is
  // read from there without a check.
  event.With("cards_pf", playField.GetGroup(kBoardCardsLeft).Count())
      .With("cards_st", playField.GetGroup(kStackCardsLeft).Count())
      .With("free", int(card.undoFinance().Price->Kind == Common::RewardSkuId::FreeWild));
}

}  // namespace Features::Playfield::Events

/*
 * Makes the moves of the simulated player and notices when none is left. The systems meet in the
 * marks on cards and on the context: AvailableToPlay says what can be played, and the strategy's
 * type decides which system plays from it. When nothing is available, a stack card is requested,
 * or open reflection cards take on a face. CheckNoPlayableSystem reports the end once board, stack
 * and pending automatic plays offer nothing more.
 */
#include "playfield/simulator/MoveSystems.h"

#include "ecs/components/Cards.h"
#include "playfield/core/AvailabilitySystems.h"
#include "playfield/data/Cards.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Simulator::Systems {
namespace PlayCard {

using Stack::AvailablePlayCardSystem;

Priority::PlayFirstPriorityCardSystem::PlayFirstPriorityCardSystem(Ref<PlayFieldContext> playField)
    : BasePlayAvailableCardSystem(std::move(playField)), _priority(PlayField->GetGroup(M::PriorityCard)) {}
// Listeners of OnExecute are called even when no move may be made; those of the second event only
// when one may, and before the count is taken, so marks they change still matter. With two or more
// priority cards nothing is played here, and the choice falls to the best card systems.
void Priority::PlayFirstPriorityCardSystem::Execute() {
  OnExecute();
  if (!MayAct()) return;
  OnAfterUpdatePriorityCardsGroup(_priority);
  if (_priority.Count() == 1) PlayCard(*_priority.First());
}

PlayFirstAvailableCardSystem::PlayFirstAvailableCardSystem(Ref<PlayFieldContext> playField,
                                                           Ref<SimulatorStrategy> strategy)
    : BasePlayAvailableCardSystem(std::move(playField)),
      _strategy(std::move(strategy)),
      _available(PlayField->GetGroup(M::AvailableToPlay)) {}
void PlayFirstAvailableCardSystem::Execute() {
  // Each of the systems that play from the available cards answers to one strategy type, so they
  // can run side by side without both making a move.
  if (_strategy->Type != SimulatorIntelligenceTypes::DEFAULT || _available.IsEmpty() || !MayAct()) return;
  PlayCard(*_available.First());
}

PlayRandomAvailableCardSystem::PlayRandomAvailableCardSystem(Ref<PlayFieldContext> playField,
                                                             Ref<SimulatorStrategy> strategy, Ref<IRandom> random)
    : BasePlayAvailableCardSystem(std::move(playField)),
      _strategy(std::move(strategy)),
      _random(std::move(random)),
      _available(PlayField->GetGroup(M::AvailableToPlay)) {}
void PlayRandomAvailableCardSystem::Execute() {
  if (_strategy->Type != SimulatorIntelligenceTypes::RANDOM_PLAYABLE || _available.IsEmpty() || !MayAct()) return;
  int drawn = _random->Next(0, _available.Count() - 1);  // never the last of several
  for (auto& card : _available) {
    // Counts down to the drawn card: with 2 drawn, two cards are passed over and the third is
    // played. The return keeps it to one card.
    if (drawn-- == 0) return PlayCard(card);
  }
}

TryPlayNextStackCardSystem::TryPlayNextStackCardSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _available(_playField->GetGroup(M::AvailableToPlay)),
      _stack(_playField->GetGroup(M::AllOf(M::StackCard).NoneOf(M::PlayedCard))) {}
// Only requests the draw, by a flag on the context. A cleared board needs no further card, even if
// the stack still has some.
void TryPlayNextStackCardSystem::Execute() {
  bool isStuck = _available.IsEmpty() && !_stack.IsEmpty() && !_playField->isPlayfieldCleared();
  if (isStuck && !_playField->isDisallowPlayerStepByLogic()) _playField->isRequiredNextStackCard(true);
}

EmulateInTrayWildCardSystem::EmulateInTrayWildCardSystem(Ref<PlayFieldContext> playField,
                                                         Ref<SimulatorStrategy> strategy)
    : _playField(std::move(playField)),
      _strategy(std::move(strategy)),
      _available(_playField->GetGroup(M::AvailableToPlay)),
      _draws(_playField->GetGroup(M::RequiredNextStackCard)),
      _board(_playField->GetGroup(M::PlayfieldCard)) {}

// Keeps the board as it would be under a wild card. A card that loses its mark gets it back at
// once while it is open and active, and a request for a stack card is withdrawn as soon as it is
// made, such as that of TryPlayNextStackCardSystem.
void EmulateInTrayWildCardSystem::Initialize() {
  if (!_strategy->SimulateWithWilds) return;
  _closed = _available.OnRemoved([](PlayFieldEntity& card) {
    if (card.isOpened() && !AvailablePlayCardSystem::IsInactiveCard(card)) card.isAvailableToPlay(true);
  });
  _drawn = _draws.OnAdded([this](PlayFieldEntity&) { _playField->isRequiredNextStackCard(false); });
}
void EmulateInTrayWildCardSystem::Execute() {
  if (!_strategy->SimulateWithWilds || !_playField->isTrayCard()) return;
  for (auto& card : _board) {
    // The tray card isn't handed to these tests: a card qualifies by its own state, whatever lies
    // in the tray.
    card.isAvailableToPlay(card.isOpened() && !AvailablePlayCardSystem::IsInactiveCard(card) &&
                           AvailablePlayCardSystem::IsMatchableCard(card));
  }
}
// The draw callback holds a pointer to this system, so it must not outlive it.
void EmulateInTrayWildCardSystem::TearDown() {
  _closed.Dispose();
  _drawn.Dispose();
}

PlayAvailableReflectionCardSystem::PlayAvailableReflectionCardSystem(Ref<PlayFieldContext> playField,
                                                                     Ref<IRandom> random)
    : _playField(std::move(playField)),
      _random(std::move(random)),
      _reflections(_playField->GetGroup(M::AllOf(M::ReflectionCard, M::Opened))),
      _available(_playField->GetGroup(M::AvailableToPlay)) {}
// Turns open reflection cards into ordinary ones. As a rule they copy the tray card; if that is a
// wild card and nothing can be played, each gets a random face and suit instead, so that the game
// can go on.
void PlayAvailableReflectionCardSystem::Execute() {
  if (_reflections.IsEmpty()) return;
  auto* tray = _playField->trayCardEntity();
  if (!tray) return;
  using namespace Data::Cards;
  bool isStuck = tray->isWildCard() && _available.IsEmpty() && !_playField->isDisallowPlayerStepByLogic();
  // Without a face in the tray there is nothing to copy, and the reflections wait for a later run.
  if (!isStuck && (!tray->hasClassicCard() || tray->classicCard().CardFace == CardFaceType::NONE)) return;
  for (auto& card : _reflections) {
    _playField->isPresentSpecialPlayableCard(true);
    if (isStuck) {
      // The upper bound is not drawn itself, so the 1 added brings in KING, and SPADES below.
      auto face = CardFaceType(_random->Next(0, int(CardFaceType::KING) + 1));
      card.ReplaceClassicCard(face, CardSuitType(_random->Next(0, int(CardSuitType::SPADES) + 1)));
    } else {
      card.ReplaceClassicCard(tray->classicCard().CardFace, tray->classicCard().CardSuit);
    }
    // Takes the card out of the reflections, so the face it has now stays and isn't replaced on
    // the next run.
    card.RemoveReflectionCard();
  }
}

}  // namespace PlayCard

CheckNoPlayableSystem::CheckNoPlayableSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _available(_playField->GetGroup(M::AvailableToPlay)),
      _stack(_playField->GetGroup(M::AllOf(M::StackCard).NoneOf(M::PlayedCard))),
      _pending(_playField->GetGroup(M::RequestAutoplayCard)) {}
// Works the flag out anew on each run, so it drops again when a card becomes available. A pending
// automatic play may still change the board and holds it back, and once the finish has been
// requested it is no longer raised.
void CheckNoPlayableSystem::Execute() {
  bool isOver = _available.IsEmpty() && _stack.IsEmpty() && _pending.IsEmpty() && !_playField->isRequestFinish();
  _playField->isNoPlayableCards(isOver);
}

}  // namespace Features::Playfield::Simulator::Systems

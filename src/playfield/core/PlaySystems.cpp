#include "playfield/core/PlaySystems.h"

#include "base/Log.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"
#include "playfield/core/PlayRule.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {

Cards::AutoPlayCards::AutoplayCardSystem::AutoplayCardSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _pending(_playField->GetGroup(M::AllOf(M::PlayfieldCard, M::RequestAutoplayCard)
                                        .NoneOf(M::PlayedCard, M::HiddenCard, M::ApplyUndoAction))) {}
void Cards::AutoPlayCards::AutoplayCardSystem::Execute() {
  if (!_pending.IsEmpty() && _playField->isTrayCard()) _pending.First()->isRequestPlayCard(true);
}

namespace Stack {

TapToRequestPlayCardSystem::TapToRequestPlayCardSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)), _tapped(_playField->GetGroup(M::AllOf(M::Tap, M::AvailableToPlay))) {}
void TapToRequestPlayCardSystem::Execute() {
  if (_tapped.IsEmpty() || _playField->isDisallowPlayerStepByLogic()) return;
  for (auto& card : _tapped) card.isRequestPlayCard(true);
  _playField->isRequiredNextStackCard(false);  // it may not fit the card that a touch in the same frame would draw
}

NextStackCardSystem::NextStackCardSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _stack(_playField->GetGroup(M::AllOf(M::StackCard).NoneOf(M::HiddenCard))),
      _missed(_playField->GetGroup(M::AllOf(M::AvailableToPlay).NoneOf(M::ApplyUndoAction, M::CardAnimationType))) {}

void NextStackCardSystem::Execute() {
  if (!_playField->isRequiredNextStackCard()) return;
  auto* tray = _playField->trayCardEntity();
  if (!tray || tray->isWildCard()) return;
  int order = Extensions::GetLastPlayedCardEntity(*_playField).playedCard().StackCardIndex + 1;
  auto* card = GetStackCard(order);
  if (card && !card->hasCardAnimationType()) return ChooseNextStackCard(*card, order);
  Logger().Debug("Cannot find next stack card with index " + std::to_string(order));
}

PlayFieldEntity* NextStackCardSystem::GetStackCard(int order) const {
  for (auto& card : _stack) {
    if (card.stackCard().Order == order) return &card;
  }
  return nullptr;
}

void NextStackCardSystem::ChooseNextStackCard(PlayFieldEntity& card, int order) {
  bool isRegular = !card.isWindmillCard();
  if (isRegular) {
    std::vector<int> missed;
    for (auto& available : _missed) missed.push_back(available.id().Id);
    _playField->ReplaceRequiredShakingCards(std::move(missed));
  }
  Extensions::PutOnTray(*_playField, card, order, 0);
  _playField->isRegularCardPlayed(isRegular);
  _playField->isRequestToMoveNextStackCardToTray(true);
}

PlayCardSystem::PlayCardSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _requested(
          _playField->GetGroup(M::AllOf(M::AvailableToPlay, M::RequestPlayCard)
                                   .NoneOf(M::ApplyUndoAction, M::PlayedByWindmillCard, M::SlicedCardByPowerUp))),
      _pulled(_playField->GetGroup(M::AllOf(M::RequestAutoplayCard, M::RequestPlayCard, M::ConnectedCardId)
                                       .NoneOf(M::ApplyUndoAction, M::PlayedByWindmillCard))) {}

void PlayCardSystem::Execute() {
  if ((_requested.IsEmpty() && _pulled.IsEmpty()) || !_playField->isTrayCard()) return;
  if (auto* card = _requested.First()) PlayCard(*card);
  if (auto* card = _pulled.First()) PlayCard(*card);
}

void PlayCardSystem::PlayCard(PlayFieldEntity& card) {
  Extensions::PlayCard(*_playField, card);
  _playField->isRegularCardPlayed(!card.isRequestAutoplayCard());
  card.isTap(false);
  card.isRequestAutoplayCard(false);
  _playField->isResetHelpingHandCounterRequest(true);
}

}  // namespace Stack
}  // namespace Features::Playfield

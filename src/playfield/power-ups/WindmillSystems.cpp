/*
 * Puts the windmill into the stack and carries out its effect once it is drawn. The play system
 * hands the tray back to an earlier card and raises RequestToPlayCardsByWindmill. The mark system
 * answers by flagging open cards and code breakers, and the last system plays flagged cards as
 * their RequestPlayCard arrives. The cleanup system in the header clears the request, so the
 * marking has to run between the raising and the cleanup.
 */
#include "playfield/power-ups/WindmillSystems.h"

#include "common/random/WeightedPick.h"
#include "ecs/components/Cards.h"
#include "playfield/card-generator/ExtraStackCards.h"
#include "playfield/data/Cards.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::PowerUps::Windmill {

PowerUpWindmillAddCardSystem::PowerUpWindmillAddCardSystem(Ref<PlayFieldContext> playField, Ref<IRandom> random)
    : _playField(std::move(playField)),
      _random(std::move(random)),
      _windmills(_playField->GetGroup(M::WindmillCard)),
      _stack(_playField->GetGroup(M::AllOf(M::StackCard).NoneOf(M::HiddenCard))) {}

void PowerUpWindmillAddCardSystem::Execute() {
  // A windmill that already exists ends the call, so later ticks don't add a second one.
  if (!_playField->isEnabledPowerUpWindmill() || !_windmills.IsEmpty()) return;
  Data::Cards::CardProperty property;
  property.ExtraType = Data::Cards::CardExtraType::REMOVE_PLAYABLES;
  property.CardBack = Data::Cards::CardBackType::REMOVE_PLAYABLES;
  property.GroupIndex = 1;
  property.StackOrder = GetRandomStackPosition();
  auto& windmill = Extensions::GenerateExtraStackCard(*_playField, property, _playField->CreateEntity(), 0);
  windmill.AddStackCard(property.StackOrder);
  windmill.isHiddenCard(false);  // the cards behind it make room
  _playField->isRequestToPlayWindmillCardDealAnimation(true);
}

int PowerUpWindmillAddCardSystem::GetRandomStackPosition() {
  constexpr int kLastPlaceWeight = 6;
  std::vector<int> weights;
  // With three visible stack cards the weights are 8, 7 and 6 for places 1, 2 and 3. If nothing
  // can be drawn, the negative index is lifted to 0, which gives place 1.
  for (int behind = _stack.Count() - 1; behind >= 0; --behind) weights.push_back(kLastPlaceWeight + behind);
  return std::max(Common::GetRandomPositiveIndex(*_random, weights), 0) + 1;
}

PowerUpWindmillPlayCardSystem::PowerUpWindmillPlayCardSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _drawn(_playField->GetGroup(M::AllOf(M::WindmillCard, M::TrayCard))),
      _underTray(_playField->GetGroup(M::AllOf(M::PlayedCard).NoneOf(M::TrayCard, M::HiddenCard))) {}

void PowerUpWindmillPlayCardSystem::Execute() {
  auto* windmill = _drawn.First();
  if (!windmill) return;
  ChangeTrayCard(*windmill);
  // Without PlayedCard, and hidden, the windmill can't be taken for a card under the tray by a
  // later search. It has already lost TrayCard, so _drawn no longer holds it and the requests
  // below are raised once per draw.
  windmill->RemovePlayedCard();
  windmill->isHiddenCard(true);
  _playField->isRequestToPlayCardsByWindmill(true);
  _playField->isRequestToPlayWindmillCardAnimation(true);
}

void PowerUpWindmillPlayCardSystem::ChangeTrayCard(PlayFieldEntity& windmill) {
  auto place = [](const PlayFieldEntity& card) {
    return std::pair(card.playedCard().StackCardIndex, card.playedCard().OrderOnCurrentTrayCard);
  };
  // The search has to come before the flags change: the windmill still carries TrayCard, which
  // keeps it out of _underTray. Pairs compare by StackCardIndex first, so (4, 0) beats (3, 7).
  auto* last = _underTray.First();
  for (auto& card : _underTray) {
    if (place(card) >= place(*last)) last = &card;
  }
  windmill.isTrayCard(false);
  last->isTrayCard(true);
}

PowerUpMarkCardsAsPlayedByWindmill::PowerUpMarkCardsAsPlayedByWindmill(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _open(_playField->GetGroup(M::AllOf(M::PlayfieldCard, M::Opened)
                                     .NoneOf(M::PlayedCard, M::HiddenCard, M::RequestAutoplayCard, M::ApplyUndoAction,
                                             M::Squirrel, M::Cheese, M::Mouse, M::ReflectionCard, M::FrogSittingOnCard,
                                             M::OutOfViewport, M::UnplayableCard))),
      _codeBreakers(
          _playField->GetGroup(M::AllOf(M::CodeBreaker, M::CodeBreakerValues, M::CodeBreakerElementBreakingCardsIds)
                                   .NoneOf(M::UnplayableCard, M::HiddenCard))) {}

void PowerUpMarkCardsAsPlayedByWindmill::Execute() {
  if (!_playField->isRequestToPlayCardsByWindmill() || _open.IsEmpty()) return;
  for (auto& card : _open) card.isPlayedByWindmillCard(true);
  // Code breakers are hidden right here and therefore ask for their undo step here. The cards ask
  // for theirs only when PowerUpWindmillPlayOpenCardsSystem plays them.
  for (auto& codeBreaker : _codeBreakers) {
    codeBreaker.isRequestCreateUndoStep(true);
    codeBreaker.isHiddenCard(true);
    codeBreaker.isPlayedByWindmillCard(true);
  }
}

// A marked card goes even if the board has scrolled away from it meanwhile: else the player would wait for ever.
PowerUpWindmillPlayOpenCardsSystem::PowerUpWindmillPlayOpenCardsSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _requested(_playField->GetGroup(M::AllOf(M::PlayedByWindmillCard, M::RequestPlayCard)
                                          .NoneOf(M::ApplyUndoAction, M::PlayedCard, M::HiddenCard))) {}

void PowerUpWindmillPlayOpenCardsSystem::Execute() {
  // NoneOf leaves out cards that are already played or hidden, and those with an undo being
  // applied.
  auto* card = _requested.First();
  if (!card) return;
  card->isRequestCreateUndoStep(true);
  PlayAway(*_playField, *card);
}

}  // namespace Features::Playfield::PowerUps::Windmill

/*
 * Judges each card drawn from the stack and sums up the verdicts. The first system marks a tray
 * card as playable or unplayable against the open board cards; the second watches the marked cards
 * and writes two figures to the playfield context.
 */
#include "playfield/finish/report/StackStatisticsSystems.h"

#include <cmath>

#include "ecs/components/Statistics.h"
#include "playfield/core/PlayRule.h"
#include "playfield/data/PlayfieldStates.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Events {
using enum Data::Events::OpenedStackCardStatus;

UpdateOpenedStackCardStatusSystem::UpdateOpenedStackCardStatusSystem(Ref<PlayFieldContext> playField)
    : _onTray(playField->GetGroup(M::AllOf(M::TrayCard, M::StackCard))),
      _backOnTray(playField->GetGroup(M::AllOf(M::TrayCard, M::StackCard, M::ApplyUndoAction))),
      _open(playField->GetGroup(M::AllOf(M::PlayfieldCard, M::Opened).NoneOf(M::PlayedCard, M::HiddenCard))) {}

void UpdateOpenedStackCardStatusSystem::Initialize() {
  // Cards already on the tray raise no OnAdded, so they are judged here before the subscription
  // takes over.
  for (auto& card : _onTray) UpdateOpenedStackCardStatus(card);
  _drawn = _onTray.OnAdded([this](PlayFieldEntity& card) { UpdateOpenedStackCardStatus(card); });
}

// An undo puts the tray card back before the board: it is judged again now that both stand.
void UpdateOpenedStackCardStatusSystem::Execute() {
  for (auto& card : _backOnTray) UpdateOpenedStackCardStatus(card);
}

void UpdateOpenedStackCardStatusSystem::UpdateOpenedStackCardStatus(PlayFieldEntity& card) {
  bool isPlayable = false;
  // One matching open card is enough; with no open card the result stays unplayable.
  for (auto& open : _open) isPlayable |= Extensions::IsMatchToPlay(card, open);
  card.ReplaceOpenedStackCardStatus(isPlayable ? Playable : Unplayable);
}

CalculateUnplayableCardSequenceSystem::CalculateUnplayableCardSequenceSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)), _opened(_playField->GetGroup(M::OpenedStackCardStatus)) {}

void CalculateUnplayableCardSequenceSystem::Initialize() {
  CalculateUnplayableCardsInRow();
  _changed = _opened.OnAddedOrRemoved([this](PlayFieldEntity&) { CalculateUnplayableCardsInRow(); });
}

void CalculateUnplayableCardSequenceSystem::CalculateUnplayableCardsInRow() {
  // Keeps the earlier figures and avoids a division by zero below.
  if (_opened.IsEmpty()) return;
  int playable = 0, run = 0, longest = 0;
  for (auto& card : _opened) {
    auto status = card.openedStackCardStatus().Value;
    playable += status == Playable;
    // Any other status ends the run: two unplayable, one playable and three unplayable cards give
    // a longest run of 3.
    run = status == Unplayable ? run + 1 : 0;
    longest = std::max(longest, run);
  }
  // Halves go to the even number in the default rounding mode: 1 of 8 is 12.5 and gives 12, 3 of 8
  // is 37.5 and gives 38.
  _playField->ReplacePercentageOfPlayableCardsInStack(
      int(std::nearbyint(float(playable) * 100 / float(_opened.Count()))));
  _playField->ReplaceHighestUnplayableCardsInRow(longest);
}

}  // namespace Features::Playfield::Events

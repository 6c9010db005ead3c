#include "playfield/boosters/StreakSystems.h"

#include "base/Log.h"
#include "ecs/ContextsExtensions.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/Cards.h"
#include "ecs/components/MetaFeatures.h"
#include "playfield/boosters/Streaks.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/data/LevelQueries.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Streak {

void InitializeStreakPropertiesSystem::Initialize() {
  auto needsNoCard = [](auto& streak) { return Data::Extensions::GetStreakNumberOfCards(&streak) == 0; };
  if (_deal->Streaks.empty() || _deal->Streaks[0].StreakList.empty() ||
      std::ranges::any_of(_deal->Streaks[0].StreakList, needsNoCard)) {
    Logger().Information("There is no streak property. Streaks won`t work.");
    return;
  }
  auto& streaks = _deal->Streaks[0].StreakList;
  _playField->ReplaceStreakProperties(Ref<const std::vector<Data::Streaks::StreakElementProperty>>(_deal, &streaks));
}

UpdateStreakSystem::UpdateStreakSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::PlayedCard).AddedOrRemoved()}),
      _playField(playField),
      _played(playField->GetGroup(M::AllOf(M::PlayedCard).NoneOf(M::WindmillCard))) {}

void UpdateStreakSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  if (!_playField->hasStreakProperties()) {
    _playField->ReplacePlayedPlayfieldCardsInARow(_inARow++);
    return;
  }
  CalculateStreak();
  // The draw of a windmill leads here, too, but completes nothing.
  bool isRewarded = _isLastCompleting && _completed > Extensions::StreaksCount(*_playField);
  for (auto& card : cards) isRewarded &= !card.isApplyUndoAction() && !card.isWildCard();
  _playField->isRequestStreakCompleted(isRewarded);
  if (_completed != Extensions::StreaksCount(*_playField)) _playField->ReplaceStreaksCount(_completed);
  _playField->ReplacePlayedPlayfieldCardsInARow(_inARow);
}

void UpdateStreakSystem::CalculateStreak() {
  auto inOrder = [](auto* a, auto* b) {
    auto &first = a->playedCard(), &second = b->playedCard();
    return std::pair(first.StackCardIndex, first.OrderOnCurrentTrayCard) <
           std::pair(second.StackCardIndex, second.OrderOnCurrentTrayCard);
  };
  _inOrder.clear();
  for (auto& card : _played) _inOrder.push_back(&card);
  if (!std::ranges::is_sorted(_inOrder, inOrder)) std::ranges::sort(_inOrder, inOrder);

  _completed = _inARow = 0;
  int length = 0, needed = CardsNeeded(0);
  for (auto* card : _inOrder) {
    if (card->isPlayfieldCard() && !card->isWildCard()) {
      ++length;
      ++_inARow;
      if (!card->hasStreakCard() || card->streakCard().StreakCount != _completed) card->ReplaceStreakCard(_completed);
    } else if (card->hasStackCard()) {
      if (length) CleanUpStreakCards(_completed);
      length = _inARow = 0;
    }
    _isLastCompleting = needed > 0 && length == needed;
    if (!_isLastCompleting) continue;
    length = 0;
    needed = CardsNeeded(++_completed);
  }
}

void UpdateStreakSystem::CleanUpStreakCards(int streak) {
  for (auto& card : GetEntitiesWithStreakCard(*_playField, streak)) {
    if (_played.Contains(card)) card.RemoveStreakCard();
  }
}

int UpdateStreakSystem::CardsNeeded(int streak) const {
  int carrots = _playField->hasEnableStreakCarrotViews() ? _playField->enableStreakCarrotViews().Value : 0;
  return Data::Extensions::GetStreakNumberOfCards(Extensions::GetStreakDataByStreakCount(*_playField, streak)) -
         carrots;
}

}  // namespace Features::Playfield::Streak

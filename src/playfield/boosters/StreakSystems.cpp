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
  if (_deal->Streaks.empty() || _deal->Streaks[0].StreakList.empty()) {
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
  bool isRewarded = _isLastCompleting;
  for (auto& card : cards) isRewarded &= !card.isApplyUndoAction() && !card.isWildCard();
  _playField->isRequestStreakCompleted(isRewarded);
  if (_completed != Extensions::StreaksCount(*_playField)) _playField->ReplaceStreaksCount(_completed);
  _playField->ReplacePlayedPlayfieldCardsInARow(_inARow);
}

void UpdateStreakSystem::CalculateStreak() {
  _inOrder.clear();
  for (auto& card : _played) _inOrder.push_back(&card);
  std::ranges::sort(_inOrder, {}, [](auto* card) {
    auto& played = card->playedCard();
    return std::pair(played.StackCardIndex, played.OrderOnCurrentTrayCard);
  });
  _completed = _inARow = 0;
  int length = 0;
  for (auto* card : _inOrder) {
    if (card->isPlayfieldCard() && !card->isWildCard()) {
      ++length;
      ++_inARow;
      if (!card->hasStreakCard() || card->streakCard().StreakCount != _completed) card->ReplaceStreakCard(_completed);
    } else if (card->hasStackCard()) {
      length = _inARow = 0;
      CleanUpStreakCards(_completed);
    }
    int needed = CardsNeeded(_completed);
    _isLastCompleting = needed > 0 && length == needed;
    if (!_isLastCompleting) continue;
    ++_completed;
    length = 0;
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

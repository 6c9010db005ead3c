/*
 * Keeps the star points of the running level up to date. InitializeStarsSystem must run first,
 * because the other two read the rules and the shown streak points without asking whether they
 * exist. Both react to the same change of played cards; CountStarPointsSystem adds the streak sum
 * that CalculateStreakStarPointsSystem stores, so it would use the old sum if it ran before it.
 */
#include "playfield/core/StarSystems.h"

#include "ecs/ContextsExtensions.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Finish.h"
#include "playfield/core/Stars.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/data/LevelQueries.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Stars {

void InitializeStarsSystem::Initialize() {
  auto takeRules = [this] { _playField->ReplaceStarLogicConfiguration(_rules->CurrentValue()); };
  // The callback holds this system's pointer, so TearDown has to dispose of the subscription
  // before the system goes away.
  _changed = _rules->OnChange([takeRules](const Rules&) { takeRules(); });
  static const std::vector<float> kDefault{0.5f, 1, 1.2f};
  // A list with fewer than three limits is passed over as a whole, and entries after the third are
  // ignored.
  const auto& limits = _deal->StarLimitsManual.size() >= 3 ? _deal->StarLimitsManual
                       : _deal->StarLimits.size() >= 3     ? _deal->StarLimits
                                                           : kDefault;
  _playField->ReplaceStarLimits(limits[0], limits[1], limits[2]);
  _playField->ReplaceStreakStarPointsVisual(0);
  _playField->ReplaceStreakStarPoints(0);
  _playField->ReplaceStarPoints(0.f);
  _playField->ReplaceStarPointsVisual(0.f);
  takeRules();
}

CalculateStreakStarPointsSystem::CalculateStreakStarPointsSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::PlayedCard).AddedOrRemoved()}), _playField(playField) {}

// Sums all streaks from scratch, so a card taken back needs no special handling.
void CalculateStreakStarPointsSystem::Execute(EntitySpan<PlayFieldEntity>) {
  auto& rules = *_playField->starLogicConfiguration().Value;
  int streaks = _playField->hasStreaksCount() ? _playField->streaksCount().Value : 0;
  int sum = 0, last = 0;
  for (int streak = 0; streak < streaks; ++streak) {
    int length = GetEntitiesWithStreakCard(*_playField, streak).Count();
    last = Data::Extensions::GetStreakStarPointByStreakType(rules, length);
    sum += last;
  }
  _playField->ReplaceStreakStarPoints(sum);
  // The reward is what the streak with the highest index brings, not the sum.
  if (_playField->isRequestStreakCompleted()) _playField->ReplaceRequestStarPointsStreakReward(last);
  // The shown value is only lowered here: if it is 300 and the sum falls to 200, it becomes 200,
  // but a sum of 400 leaves it at 300.
  if (sum < _playField->streakStarPointsVisual().Value) _playField->ReplaceStreakStarPointsVisual(sum);
}

CountStarPointsSystem::CountStarPointsSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::PlayedCard).AddedOrRemoved()}),
      _playField(playField),
      _played(playField->GetGroup(M::AllOf(M::PlayedCard).NoneOf(M::StackCard))),
      _playedWilds(playField->GetGroup(M::AllOf(M::PlayedCard, M::PlayfieldCard, M::WildCard))) {}

void CountStarPointsSystem::Execute(EntitySpan<PlayFieldEntity>) {
  float points = 0;
  for (auto& card : _played) points += GetStarPointsByCard(card);
  float shown = points + float(_playField->streakStarPointsVisual().Value);
  _playField->ReplaceStarPoints(points + float(_playField->streakStarPoints().Value));
  _playField->ReplaceStarPointsVisual(shown);
  // The stars follow the shown points, so a streak counts towards them only once the meter has
  // taken it in.
  _playField->ReplaceStarsGained(Extensions::GetCurrentStarsCount(*_playField, shown));
}

float CountStarPointsSystem::GetStarPointsByCard(const PlayFieldEntity& card) const {
  if (card.isWildCard() || card.isWindmillCard()) return 0;
  auto& rules = *_playField->starLogicConfiguration().Value;
  auto& played = card.playedCard();
  int wilds = 0;  // earlier in the same run
  // StackCardIndex tells the runs apart, and a wild counts only if its order in the run is lower
  // than this card's.
  for (auto& wild : _playedWilds) {
    auto& place = wild.playedCard();
    wilds +=
        place.StackCardIndex == played.StackCardIndex && place.OrderOnCurrentTrayCard < played.OrderOnCurrentTrayCard;
  }
  float byPowerUp = card.isPlayedByWindmillCard()  ? rules.WindmillMultiplier
                    : card.isSlicedCardByPowerUp() ? rules.SlicerMultiplier
                                                   : 1;
  // The larger multiplier wins; they don't multiply each other, and the bonus for the order stays
  // outside. With base 100, order step 10, wild step 0.5 and cap 2, the fourth card after two
  // wilds brings 2 * 100 + 30 = 230.
  float byWilds = std::min(1 + rules.WildCardMultiplierInc * float(wilds), rules.WildCardMultiplierCap);
  return std::max(byPowerUp, byWilds) * float(rules.ScoreForPlayedCardBase) +
         float(rules.ScoreForPlayedCardInc * (played.OrderOnCurrentTrayCard - 1));
}

}  // namespace Features::Playfield::Stars

#include "playfield/boosters/Streaks.h"

#include "base/Errors.h"
#include "ecs/ContextsExtensions.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/Cards.h"
#include "playfield/core/PlayRule.h"
#include "playfield/data/Streaks.h"

namespace Features::Playfield::Extensions {

int StreaksCount(PlayFieldContext& playField) {
  return playField.hasStreaksCount() ? playField.streaksCount().Value : 0;
}
int StreaksCountVisual(PlayFieldContext& playField) {
  return playField.hasStreaksCountVisual() ? playField.streaksCountVisual().Value : 0;
}

const Data::Streaks::StreakElementProperty* GetStreakDataByStreakCount(PlayFieldContext& playField, int streak) {
  if (!playField.hasStreakProperties()) return nullptr;
  auto& streaks = *playField.streakProperties().Value;
  return &streaks[size_t(streak) % streaks.size()];
}
const Data::Streaks::StreakElementProperty* GetStreakDataByStreaksCountVisual(PlayFieldContext& playField) {
  return GetStreakDataByStreakCount(playField, StreaksCountVisual(playField));
}
const Data::Streaks::StreakElementProperty* GetStreakDataByNextStreaksCountVisual(PlayFieldContext& playField) {
  return GetStreakDataByStreakCount(playField, StreaksCountVisual(playField) + 1);
}

int GetStreakMultiplierByStreakCount(PlayFieldContext& playField, int streak) {
  auto cards = GetEntitiesWithStreakCard(playField, streak);
  if (cards.IsEmpty()) throw InvalidOperation("Streak completed with no streak cards");
  auto& first = *cards.First();
  if (!first.hasCardSuitColor()) return 1;
  for (auto& card : cards) {
    if (!IsColor(card, first.cardSuitColor().Value)) return 1;
  }
  return 2;
}

}  // namespace Features::Playfield::Extensions

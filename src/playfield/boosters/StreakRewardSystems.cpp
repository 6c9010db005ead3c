/*
 * Hands out what a completed streak earns: extra stack cards, credits or bones. Three systems read
 * the same request flag, and none of them lowers it, so their order among themselves doesn't
 * decide who gets to act. Each finds the finished streak at StreaksCount minus one, so the count
 * must already include it when they run. The card and bone systems ask for an undo step, while the
 * credits system remembers what it has paid.
 */
#include "playfield/boosters/StreakRewardSystems.h"

#include "common/finance/FinanceProcessor.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Obstacles.h"
#include "ecs/components/Statistics.h"
#include "playfield/boosters/Streaks.h"
#include "playfield/card-generator/ExtraStackCards.h"
#include "playfield/card-generator/ICardGenerator.h"
#include "playfield/core/LevelRewards.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/data/LevelProperty.h"

namespace Features::Playfield::Streak {

using Data::Streaks::StreakBoneType;
using Data::Streaks::StreakType;

CardStreakRewardSystem::CardStreakRewardSystem(Needs needs)
    : _use(std::move(needs)), _rewards(_use.PlayField->GetGroup(PlayFieldMatcher::StreakCardReward)) {}

void CardStreakRewardSystem::Execute() {
  if (!_use.PlayField->isRequestStreakCompleted()) return;
  // The index of the streak just finished: with a count of 3 it is 2. A count of 0 would give -1,
  // so the request must come after the count is raised.
  int streak = Extensions::StreaksCount(*_use.PlayField) - 1;
  int count = Extensions::GetStreakMultiplierByStreakCount(*_use.PlayField, streak);
  auto type = Extensions::GetStreakDataByStreakCount(*_use.PlayField, streak)->StreakType;
  if (type == StreakType::CARD) {
    int before = _use.PlayField->hasStreaksPlus1Count() ? _use.PlayField->streaksPlus1Count().Value : 0;
    _use.PlayField->ReplaceStreaksPlus1Count(before + count);
    // The lambda returns auto& so that the caller gets the property itself and not a copy.
    AddCards(
        [&]() -> auto& {
          return Extensions::GetNextRandomClassicCardProperty(*_use.Generator, *_use.Deal, *_use.PlayField,
                                                              *_use.Random);
        },
        streak, count);
  } else if (type == StreakType::WILD) {
    int before = _use.PlayField->hasStreaksWildsCount() ? _use.PlayField->streaksWildsCount().Value : 0;
    _use.PlayField->ReplaceStreaksWildsCount(before + count);
    AddCards([&]() -> auto& { return Extensions::GetNextWildCardProperty(*_use.Deal, *_use.PlayField, *_use.Random); },
             streak, count);
  }
}

void CardStreakRewardSystem::AddCards(const std::function<Data::Cards::CardProperty&()>& getNext, int streak,
                                      int count) {
  auto& reward = GetOrCreateReward(streak);
  // This component makes a new entity a member of _rewards, where GetOrCreateReward finds it if
  // the same streak is completed again.
  reward.ReplaceStreakCardReward(streak, count);
  auto place = [&](PlayFieldEntity& card, Data::Cards::CardProperty& property) {
    Extensions::SetStackCardIndexAtRandomVisiblePosition(*_use.PlayField, card, property, *_use.Random);
    card.isStreakCardRewardAddedCard(true);
  };
  Extensions::SetupExtraStackCards(*_use.PlayField, getNext, place, reward, count);
  // Asked for last, when the cards have been set up for this reward.
  reward.isRequestCreateUndoStep(true);
}

// Gives back a bare entity if the streak has no reward yet, so the caller has to add
// StreakCardReward to it.
PlayFieldEntity& CardStreakRewardSystem::GetOrCreateReward(int streak) {
  for (auto& reward : _rewards) {
    if (reward.streakCardReward().StreakIndex == streak) return reward;
  }
  return _use.PlayField->CreateEntity();
}

CreditsStreakRewardSystem::CreditsStreakRewardSystem(Ref<PlayFieldContext> playField,
                                                     Ref<Common::IFinanceProcessor> finance,
                                                     Ref<Common::IOptionsMonitor<Costs>> costs)
    : _playField(std::move(playField)), _finance(std::move(finance)), _costs(costs->CurrentValue()) {}

void CreditsStreakRewardSystem::Execute() {
  if (!_playField->isRequestStreakCompleted()) return;
  int streak = Extensions::StreaksCount(*_playField) - 1;
  auto type = Extensions::GetStreakDataByStreakCount(*_playField, streak)->StreakType;
  int credits = Extensions::GetStreakMultiplierByStreakCount(*_playField, streak) *
                Map::Data::LevelCost::GetStreakTreasureReward(*_costs, type);
  // Holds the credits paid for each streak index, so a streak that is undone and completed again
  // pays only what is new. After 100 for index 2, a second 100 pays nothing and 150 pays 50. The
  // list only grows: index 2 on an empty one makes three entries, all zero.
  _paid.resize(std::max(_paid.size(), size_t(streak) + 1));
  credits -= _paid[size_t(streak)];
  if (credits <= 0) return;
  _paid[size_t(streak)] += credits;
  _playField->ReplaceStreakCreditsReward(Extensions::StreakCreditsReward(*_playField) + credits);
  _finance->Process(std::make_shared<Common::RewardWithAmount>(Common::RewardSkuId::Credits, credits),
                    Common::SkuChangeInfo(Common::SkuChangeSource::InLevel), false);
}

void ZavAndBonesRewardSystem::Execute() {
  if (!_playField->isRequestStreakCompleted()) return;
  int streak = Extensions::StreaksCount(*_playField) - 1;
  auto& bones = Extensions::GetStreakDataByStreakCount(*_playField, streak)->BoneProperty;
  // A streak may have no bone property at all, so that is tested before its type is read.
  if (!bones || bones->Type != StreakBoneType::ON) return;
  // Without a counter entity the total starts at 0 and no undo step is asked for. With 4 collected
  // and 3 earned it becomes 7.
  int before = 0;
  if (auto* counter = _playField->bonesCollectedCountEntity()) {
    counter->isRequestCreateUndoStep(true);  // first: it records the count as it is now
    before = counter->bonesCollectedCount().Value;
  }
  _playField->ReplaceBonesCollectedCount(before + bones->Count);
}

}  // namespace Features::Playfield::Streak

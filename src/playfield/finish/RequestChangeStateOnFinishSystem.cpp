#include "playfield/finish/RequestChangeStateOnFinishSystem.h"

#include "framework/states/StateMirrorEvent.h"
#include "playfield/core/LevelRewards.h"
#include "playfield/finish/BoneRewards.h"
#include "playfield/finish/LevelEnd.h"
#include "playfield/requests/LevelEndEvents.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Finish {

RequestChangeStateOnFinishSystem::RequestChangeStateOnFinishSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::RequestFinish).Added()}),
      _playField(playField),
      _unplayed(playField->GetGroup(M::AllOf(M::StackCard, M::CardView).NoneOf(M::PlayedCard))) {}

void RequestChangeStateOnFinishSystem::Execute(Common::Ecs::EntitySpan<PlayFieldEntity>) {
  BubbleEvent(StateMirrorEvent(*this, CreateFinishPlayfieldEvent()));
}

static Common::FinishType GetFinishType(PlayFieldContext& playField) {
  if (playField.isBombFinish()) return Common::FinishType::Bomb;
  return playField.isCodeBreakerUnsolvable() ? Common::FinishType::CodeBreaker : Common::FinishType::Default;
}

FinishPlayfieldEvent RequestChangeStateOnFinishSystem::CreateFinishPlayfieldEvent() {
  using namespace Extensions;
  auto& world = *_playField;
  FinishPlayfieldEvent finish;
  finish.IsWon = IsWon(world);
  finish.IsPlayfieldCleared = world.isPlayfieldCleared();
  finish.IsChallengeCompleted = IsChallengeCompleted(world);
  finish.TypeFinish = GetFinishType(world);
  finish.CountStarPoints = StarPoints(world);
  finish.IsUsedAnyExtraCard = world.isUsedAnyExtraCard();
  if (finish.IsPlayfieldCleared) finish.CountRemainingCard = _unplayed.Count();
  finish.FinishLevelStats = {.CollectedCredits = CollectedCreditsReward(world),
                             .LevelCleared = LevelClearedReward(world),
                             .ChallengeCompleted = ChallengeCompletedReward(world),
                             .DoubleCreditsReward = DoubleCreditsReward(world),
                             .CollectedGems = AccumulatedGems(world),
                             .CollectedGemsBonus = AccumulatedGemsBonus(world)};
  if (!finish.IsWon) return finish;
  finish.CountStars = StarsGained(world);
  finish.FinishLevelStats.CollectedGemsPromotion = AccumulatedGemsPromotion(world);
  finish.FinishLevelStats.GemsPromotionPercentage = AccumulatedGemsPercentage(world);
  finish.FinishLevelStats.CollectedDecoCurrency = CollectedDecoCurrency(world);
  finish.ResultBoneRewards = GetResultBoneRewards(world);
  return finish;
}

}  // namespace Features::Playfield::Finish

#include "playfield/finish/FinishLevelRewardSystem.h"

#include "base/Log.h"
#include "common/finance/FinanceProcessor.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Finish.h"
#include "ecs/components/MetaFeatures.h"
#include "ecs/components/Obstacles.h"
#include "playfield/core/LevelRewards.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/finish/BoneRewards.h"
#include "playfield/finish/LevelEnd.h"

using M = PlayFieldMatcher;
using namespace Features::Playfield::Extensions;

namespace Features::Playfield::Finish {

FinishLevelRewardSystem::FinishLevelRewardSystem(Needs needs)
    : ReactiveEcsSystemController(needs.PlayField, {M::AllOf(M::RequestFinish).Added()}),
      _use(std::move(needs)),
      _costs(_use.Costs->CurrentValue()),
      _unplayed(_use.PlayField->GetGroup(M::AllOf(M::StackCard).NoneOf(M::PlayedCard, M::HiddenCard))),
      _boneRewards(_use.PlayField->GetGroup(M::AllOf(M::BonesReward, M::Collected))) {}

void FinishLevelRewardSystem::Execute(Common::Ecs::EntitySpan<PlayFieldEntity>) {
  if (_use.PlayField->isPlayfieldCleared()) {
    PayUnplayedStackCards();
    PayBoneRewards();
  }
  _use.Config->LevelType == Data::GameLevelType::Glade ? PayForGladeEnd() : PayForEnd();
  _use.PlayField->ReplaceCollectedCreditsReward(PlayedPlayfieldCardReward(*_use.PlayField) +
                                                UnplayedStackCardReward(*_use.PlayField) +
                                                StreakCreditsReward(*_use.PlayField));
  PayMultiplier();
}

void FinishLevelRewardSystem::PayUnplayedStackCards() {
  std::vector<PlayFieldEntity*> cards;
  for (auto& card : _unplayed) cards.push_back(&card);
  std::ranges::sort(cards, {}, [](auto* card) { return card->stackCard().Order; });
  int inARow = 0, sum = 0;
  for (auto* card : cards) {
    int reward = Map::Data::LevelCost::GetUnplayedStackCardReward(*_costs, ++inARow);
    int multiplier = card->isExtraCard() || card->isCarrotCard() ? 2 : 1;
    card->ReplaceCreditRewardPlayfield(reward);
    card->ReplaceCreditsRewardMultiplierPlayfield(multiplier);
    Pay(multiplier * reward);
    sum += multiplier * reward;
    Logger().Information("Unplayed stack card reward " + std::to_string(card->stackCard().Order) + " - " +
                         std::to_string(multiplier * reward) + " coins");
  }
  _use.PlayField->ReplaceUnplayedStackCardReward(sum);
}

void FinishLevelRewardSystem::PayBoneRewards() {
  for (auto& entity : _boneRewards) {
    if (auto reward = GetRewardFromSamsTreat(entity)) {
      _use.Finance->Process(reward, Common::SkuChangeSource::InLevel);
    } else {
      Logger().Warning("Reward type: " + ToText(entity.bonesReward().Type) + " is not supported!");
    }
  }
}

void FinishLevelRewardSystem::PayForEnd() {
  if (!_use.PlayField->isPlayfieldCleared()) return;
  int reward = DrawWonReward();
  _use.PlayField->ReplaceLevelClearedReward(reward);
  Pay(reward);
}

// Half of it is for the board, half for the challenge; one alone brings less.
void FinishLevelRewardSystem::PayForGladeEnd() {
  if (IsWon(*_use.PlayField)) {
    int board = DrawWonReward() / 2, challenge = DrawWonReward() / 2;
    _use.PlayField->ReplaceLevelClearedReward(board);
    _use.PlayField->ReplaceGoldenGladeChallengeCompletedReward(challenge);
    Pay(board + challenge);
  } else if (_use.PlayField->isPlayfieldCleared()) {
    int board = int(float(DrawWonReward()) * 0.2f);
    _use.PlayField->ReplaceLevelClearedReward(board);
    Pay(board);
  } else if (IsChallengeCompleted(*_use.PlayField)) {
    int challenge = int(float(DrawWonReward()) * 0.25f);
    _use.PlayField->ReplaceGoldenGladeChallengeCompletedReward(challenge);
    Pay(challenge);
  }
}

void FinishLevelRewardSystem::PayMultiplier() {
  int credits = (_use.Config->CreditsMultiplierFactor - 1) *
                (CollectedCreditsReward(*_use.PlayField) + LevelClearedReward(*_use.PlayField) +
                 ChallengeCompletedReward(*_use.PlayField));
  _use.PlayField->ReplaceDoubleCreditsReward(credits);
  Pay(credits);
}

int FinishLevelRewardSystem::DrawWonReward() {
  return Map::Data::LevelCost::GetLevelWonReward(*_costs, PlayedPlayfieldCardReward(*_use.PlayField),
                                                 StreakCreditsReward(*_use.PlayField),
                                                 UnplayedStackCardReward(*_use.PlayField), *_use.Random);
}
void FinishLevelRewardSystem::Pay(int credits) {
  _use.Finance->Process(std::make_shared<Common::RewardWithAmount>(Common::RewardSkuId::Credits, credits),
                        Common::SkuChangeSource::InLevel, false);
}

}  // namespace Features::Playfield::Finish

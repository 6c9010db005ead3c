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

FinishLevelRewardSystem::FinishLevelRewardSystem(Ref<PlayFieldContext> playField,
                                                 Ref<Common::IOptionsMonitor<Costs>> costs,
                                                 Ref<Data::StartLevelConfig> config,
                                                 Ref<Common::IFinanceProcessor> finance, Ref<IRandom> random)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::RequestFinish).Added()}),
      _playField(playField),
      _costs(costs->CurrentValue()),
      _config(std::move(config)),
      _finance(std::move(finance)),
      _random(std::move(random)),
      _unplayed(playField->GetGroup(M::AllOf(M::StackCard).NoneOf(M::PlayedCard, M::HiddenCard))),
      _boneRewards(playField->GetGroup(M::AllOf(M::BonesReward, M::Collected))) {}

void FinishLevelRewardSystem::Execute(Common::Ecs::EntitySpan<PlayFieldEntity>) {
  if (_playField->isPlayfieldCleared()) {
    PayUnplayedStackCards();
    PayBoneRewards();
  }
  _config->LevelType == Data::GameLevelType::Glade ? PayForGladeEnd() : PayForEnd();
  _playField->ReplaceCollectedCreditsReward(PlayedPlayfieldCardReward(*_playField) +
                                            UnplayedStackCardReward(*_playField) + StreakCreditsReward(*_playField));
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
  _playField->ReplaceUnplayedStackCardReward(sum);
}

void FinishLevelRewardSystem::PayBoneRewards() {
  for (auto& entity : _boneRewards) {
    if (auto reward = GetRewardFromSamsTreat(entity)) {
      _finance->Process(reward, Common::SkuChangeSource::InLevel);
    } else {
      Logger().Warning("Reward type: " + ToText(entity.bonesReward().Type) + " is not supported!");
    }
  }
}

void FinishLevelRewardSystem::PayForEnd() {
  if (!_playField->isPlayfieldCleared()) return;
  int reward = DrawWonReward();
  _playField->ReplaceLevelClearedReward(reward);
  Pay(reward);
}

// Half of it is for the board, half for the challenge; one alone brings less.
void FinishLevelRewardSystem::PayForGladeEnd() {
  if (IsWon(*_playField)) {
    int board = DrawWonReward() / 2, challenge = DrawWonReward() / 2;
    _playField->ReplaceLevelClearedReward(board);
    _playField->ReplaceGoldenGladeChallengeCompletedReward(challenge);
    Pay(board + challenge);
  } else if (_playField->isPlayfieldCleared()) {
    int board = int(float(DrawWonReward()) * 0.2f);
    _playField->ReplaceLevelClearedReward(board);
    Pay(board);
  } else if (IsChallengeCompleted(*_playField)) {
    int challenge = int(float(DrawWonReward()) * 0.25f);
    _playField->ReplaceGoldenGladeChallengeCompletedReward(challenge);
    Pay(challenge);
  }
}

void FinishLevelRewardSystem::PayMultiplier() {
  int credits =
      (_config->CreditsMultiplierFactor - 1) *
      (CollectedCreditsReward(*_playField) + LevelClearedReward(*_playField) + ChallengeCompletedReward(*_playField));
  _playField->ReplaceDoubleCreditsReward(credits);
  Pay(credits);
}

int FinishLevelRewardSystem::DrawWonReward() {
  return Map::Data::LevelCost::GetLevelWonReward(*_costs, PlayedPlayfieldCardReward(*_playField),
                                                 StreakCreditsReward(*_playField), UnplayedStackCardReward(*_playField),
                                                 *_random);
}
void FinishLevelRewardSystem::Pay(int credits) {
  _finance->Process(std::make_shared<Common::RewardWithAmount>(Common::RewardSkuId::Credits, credits),
                    Common::SkuChangeSource::InLevel, false);
}

}  // namespace Features::Playfield::Finish

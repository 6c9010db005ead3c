#include "playfield/hooks/deco/LevelWonDecoCurrencyRewardSystem.h"

#include "common/player/queries/CropQueries.h"
#include "common/random/WeightedPick.h"
#include "ecs/components/MetaFeatures.h"
#include "playfield/finish/LevelEnd.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::DecoCurrency {

LevelWonDecoCurrencyRewardSystem::LevelWonDecoCurrencyRewardSystem(Needs needs)
    : ReactiveEcsSystemController(needs.PlayField, {M::AllOf(M::RequestFinish).Added()}),
      _use(std::move(needs)),
      _mode(_use.Costs->CurrentValue()->Mode) {}

bool LevelWonDecoCurrencyRewardSystem::Filter(PlayFieldEntity& entity) {
  return entity.isRequestFinish() && Extensions::IsWon(*_use.PlayField) &&
         Common::IsLatestOpenedCrop(*_use.Crops->Get(), *_use.Player->Get()) && _use.Currency->IsFeatureAvailable() &&
         _use.Store->IsFeatureAvailable();
}

void LevelWonDecoCurrencyRewardSystem::Execute(EntitySpan<PlayFieldEntity>) {
  auto config = _use.Config->CurrentValue();
  auto* spinner = config->GetSpinnerConfig(_mode);
  if (!spinner || spinner->WeightedRewards.empty())
    return _logger->Error("Could not find a appropriate config for deco currency accumulation");
  int amount = Common::GetRandomElements(spinner->WeightedRewards, 1, *_use.Random).front().Amount();
  if (amount <= 0) return;
  Ref<Common::IReward> reward = std::make_shared<Common::RewardWithAmount>(Common::RewardSkuId::DecoCurrency, amount);
  _use.Finance->Process(reward, Common::SkuChangeSource::InLevel, false);
  _use.PlayField->ReplaceCollectedDecoCurrency(amount);
}

}  // namespace Features::Playfield::DecoCurrency

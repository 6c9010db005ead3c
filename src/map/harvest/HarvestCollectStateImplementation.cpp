#include "map/harvest/HarvestCollectStateImplementation.h"

#include <fmt/format.h>

#include "base/FrameLoop.h"
#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"
#include "common/player/queries/CropQueries.h"
#include "common/player/queries/PlayerQueries.h"
#include "map/hub/api/MapMachine.h"

namespace Features::Harvest {
using Common::RewardSkuId;
using Common::SkuChangeSource;
using Common::SkuId;

static Ref<Common::IReward> RewardOf(RewardSkuId kind, std::int64_t amount) {
  return std::make_shared<Common::RewardWithAmount>(kind, std::int32_t(std::min<std::int64_t>(amount, INT32_MAX)));
}

Task<StackInstruction> HarvestCollectStateImplementation::RunningForResult(CancellationToken token) {
  constexpr double kTimeToWatch = 2.2;  // before another window covers the map
  TryProcessVideoAdReward();
  ProcessCollectingHarvestRewards();
  _use.Save->RequestSave();
  if (Payload().IsTutorial || _isHarvestDaily) co_await Delay(kTimeToWatch, token);
  co_return Next();
}

StackInstruction HarvestCollectStateImplementation::Next() {
  for (auto& part : _isHarvestDaily ? _use.Parts.CreateAll() : std::vector<Ref<IHarvestCollectPart>>()) {
    auto next = part->AfterDailyHarvest();
    if (!next) continue;
    // The next state takes this one's place: going back to this one would pay again.
    auto forwarded = std::make_shared<StackedControllerInfo>(*next);
    forwarded->IsForwarded = true;
    return StackEntry(forwarded);
  }
  return Payload().IsTutorial ? GoBack() : GoBackTo<Common::CoreMapState>();
}

const Common::SkuRewardData* HarvestCollectStateImplementation::VideoReward(SkuId sku) const {
  auto* reward = Payload().VideoAdRewards->Rewards.Find(std::int32_t(sku));
  return reward ? &reward->SkuData : nullptr;
}

void HarvestCollectStateImplementation::TryProcessVideoAdReward() {
  if (!Payload().VideoAdRewards) return;
  for (auto& part : _use.Parts.CreateAll()) part->OnVideoAdRewards(*Payload().VideoAdRewards);
  if (auto* turbo = VideoReward(SkuId::TurboHarvest)) {
    _use.Finance->Process(RewardOf(RewardSkuId::TurboHarvest, turbo->Duration), SkuChangeSource::VideoAd);
  } else if (auto* doubled = VideoReward(SkuId::DoubleHarvest)) {
    _use.Finance->Process(RewardOf(RewardSkuId::DoubleHarvest, doubled->Amount), SkuChangeSource::VideoAd);
  }
}

void HarvestCollectStateImplementation::ProcessCollectingHarvestRewards() {
  int crops = int(_use.Crops->Get()->CropsPlayed.size());
  double multiplier = _use.HarvestData->Get()->GetHarvestMultiplier();
  auto regular = _use.Rewards->GetTotalHarvestReward(crops, HarvestRewardCalculationStrategy::Regular);
  auto daily = ProcessDailyHarvestReward(crops);
  Ref<Common::IPrice> oneRound = std::make_shared<Common::PriceWithAmount>(RewardSkuId::DoubleHarvest, 1);
  if (_use.Finance->IsEnough(*oneRound) && _use.Finance->Process(oneRound, SkuChangeSource::Harvest)) {
    regular = std::llrint(multiplier * double(regular));
  }
  Logger().Debug(fmt::format("Completed crops: {} Total reward for crops: {} (Regular: {} | DailyHarvest: {} )",
                             crops - 1, regular + daily, regular, daily));

  Update(*_use.Player, [this](auto& player) {
    player.LastHarvestTime = _use.Time->GetCurrentTime();
    // A video's turbo harvest begins when the map has shown its arrival.
    if (Payload().VideoAdRewards && !VideoReward(SkuId::TurboHarvest)) {
      Common::UpdateIsTurboHarvestActive(player, *_use.Time);
    }
  });
  _use.Finance->Process(RewardOf(RewardSkuId::Credits, regular + daily), SkuChangeSource::Harvest, false);
  SendHarvestBonusEvent(regular + daily, daily);
  _use.Dispatcher->RequestBeginHarvest({{daily > 0}, Payload().VideoAdRewards});
}

std::int64_t HarvestCollectStateImplementation::ProcessDailyHarvestReward(int completedCropsCount) {
  _isHarvestDaily = _use.Daily->IsDailyHarvestReady();
  if (!_isHarvestDaily) return 0;
  auto bonus =
      _use.Rewards->GetTotalHarvestReward(completedCropsCount, HarvestRewardCalculationStrategy::MyFarmMultiplierBonus);
  _use.Daily->DailyHarvestWasUsed();
  return bonus;
}

void HarvestCollectStateImplementation::SendHarvestBonusEvent(std::int64_t harvestReward,
                                                              std::int64_t dailyHarvestReward) {
  auto player = _use.Player->Get();
  _use.Analytics->SendAuthorized(
      Common::AddBonusDataEvent(_use.Events->Create("bonus"), _use.Online->IsOnline(),
                                Common::BonusEventFields::BonusTypeHarvest)
          .With(Common::PlayerDataEventFields::Level, Common::GetLatestLevel(*_use.Crops->Get(), *player).Number())
          .With(Common::BonusEventFields::CreditsGained, harvestReward)
          .With(Common::BonusEventFields::DailyHarvestExtra, dailyHarvestReward)
          .With(Common::BonusEventFields::IsTurboActive, int(player->DoubleHarvestTimeActive)));
}

}  // namespace Features::Harvest

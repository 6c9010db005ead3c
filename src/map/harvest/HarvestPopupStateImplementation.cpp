/*
 * Runs the harvest popup from opening to the player's answer. OnOpen picks the daily or regular
 * window, shows the prize and fruits and prepares the joined parts; OnShow then runs those parts
 * in turn until there is an answer. An answer, from a collect button or from a part, goes through
 * CollectWith, which hands the flow to the collect state. The amounts shown come from
 * HarvestRewardsController by way of TotalPrize.
 */
#include "map/harvest/HarvestPopupStateImplementation.h"

#include "common/numbers/ScientificNotation.h"
#include "map/data/MapAssetKeys.h"
#include "map/harvest/CropFruits.h"
#include "presentation/localization/Terms.h"

namespace Features::Harvest {

Task<> HarvestPopupStateImplementation::OnOpen(CancellationToken token) {
  // Decided once: the window stays as it is even if the daily harvest changes while it is open.
  // Active chooses the window, whereas ready decides whether the bonus is part of the prize at the
  // moment.
  bool isDaily = _use.Daily->IsDailyHarvestActive();
  co_await OpenWindow(isDaily ? DailyPopupName : RegularPopupName, Payload().TargetTransform, token);
  co_await View().Initialize();
  // The main button and the collect buttons of both video ad panels share one handler, so each of
  // them collects without an ad reward.
  OnTap(View().OnCollectButtonClick, &HarvestPopupStateImplementation::OnCollectButtonClick);
  OnTap(View().TurboHarvestVideoAdView().CollectButtonClick, &HarvestPopupStateImplementation::OnCollectButtonClick);
  OnTap(View().DoubleHarvestVideoAdView().CollectButtonClick, &HarvestPopupStateImplementation::OnCollectButtonClick);
  View().SetupHarvestRewards(TotalPrize());
  co_await InitFruitsImage(token);
  // Hidden before the parts are initialized, so that a part which shows its ad panel is not undone
  // here.
  View().HideVideoAd();
  if (isDaily) {
    UpdateDailyBonus();
    Listen(_use.Ticker->TickElapsed, [this] {
      UpdateDailyBonus();
      View().SetupHarvestRewards(TotalPrize());  // midnight may pass while the popup is open
    });
  }
  // Parts are created and initialized one after another in joined order, named by position: "0",
  // "1" and so on. OnShow keeps that order.
  for (auto& entry : _use.Parts) {
    auto part = Children().Create(entry, std::to_string(_parts.size()));
    _parts.push_back(part);
    co_await part->Initialize(this, token);
  }
}

Task<> HarvestPopupStateImplementation::OnShow(CancellationToken token) {
  _use.InApps->Reached(Offers::InAppMoment::AfterHarvest);
  co_await View().Show();
  for (auto& part : _parts) {
    // Checked before each part, because the player may collect while an earlier one is still
    // running; the remaining parts are then skipped.
    if (!IsAnswered()) co_await part->Execute(token);
  }
}

Task<> HarvestPopupStateImplementation::OnClose() {
  // Takes back the moment announced in OnShow, so it does not outlast the popup.
  _use.InApps->Withdrawn(Offers::InAppMoment::AfterHarvest);
  return WindowBehind::OnClose();
}

// The next state takes this one's place: whatever follows, the flow can't come back to a harvest that has been paid.
void HarvestPopupStateImplementation::CollectWith(Ref<Common::RewardsDto> videoAdRewards) {
  Complete(GoTo(_use.Collect).Forward().WithPayload(Common::RequestHarvestStateEvent(std::move(videoAdRewards))));
}

std::int64_t HarvestPopupStateImplementation::TotalPrize(int regularTimes) const {
  using enum HarvestRewardCalculationStrategy;
  // The number of crops played serves as an exclusive upper index. Played crops whose levels are
  // unfinished add 0.
  int crops = int(_use.Crops->Get()->CropsPlayed.size());
  auto bonus =
      _use.Daily->IsDailyHarvestReady() ? _use.Rewards->GetTotalHarvestReward(crops, MyFarmMultiplierBonus) : 0;
  // The factor applies to the regular reward and not to the daily bonus: with 1000 regular and 500
  // bonus, a factor of 2 gives 2500, not 3000.
  return regularTimes * _use.Rewards->GetTotalHarvestReward(crops, Regular) + bonus;
}

Task<std::string> HarvestPopupStateImplementation::GetDoubleHarvestHintText() {
  namespace Terms = Common::Localization::Map;
  // The text and the amount both depend on the daily bonus being ready. The amount is what a
  // doubled harvest would pay, with the bonus counted once.
  return Common::GetTranslation(_use.Daily->IsDailyHarvestReady() ? Terms::HarvestDailyBonusPopup_X2HarvestHint
                                                                  : Terms::HarvestBonusPopup_X2HarvestHint,
                                {Common::ScientificNotation::SetScientificNotationString(TotalPrize(2))});
}

Task<> HarvestPopupStateImplementation::InitFruitsImage(CancellationToken token) {
  constexpr size_t kMostKinds = 10;  // the basket's places
  ShownCrops shown(*_use.Crops->Get(), *_use.Player->Get());
  // Leaves before any sprite is loaded, since a coin stack needs none.
  if (shown.HasOnlyCoins) co_return View().FruitsView().ShowCoinStack();
  std::vector<std::string> keys;
  // Keeps the start within this map: a value of -1, for instance, becomes 0.
  int newest = std::clamp(shown.LastFinished, 0, shown.LastOfMap);
  // Walks from the newest crop backwards, so the latest fruits win when there are more than fit.
  // Starting at 14 with the first at 0, it takes 14 down to 5.
  for (int crop = newest; crop >= shown.First && keys.size() < kMostKinds; --crop) {
    keys.push_back(Map::Data::GetCropSpriteAddressablesName(Common::CropType(crop)));
  }
  auto fruits = co_await Assets().LoadAsync<Engine::Sprite>(std::move(keys), token);
  View().FruitsView().ShowFruits(fruits);
}

void HarvestPopupStateImplementation::UpdateDailyBonus() {
  // Requires the daily window; with the regular one the cast would throw. OnOpen therefore calls
  // this and starts the ticker only when it opened the daily popup.
  auto& view = dynamic_cast<DailyHarvestPopupView&>(View());
  bool isReady = _use.Daily->IsDailyHarvestReady();
  view.SetDailyBonus(_use.Multiplier->Get()->Multiplier);
  view.SetDailyBonusReady(isReady);
  // The countdown matters only while the bonus is still to come. Once it is ready, the view shows
  // it as ready instead.
  if (!isReady) view.UpdateDailyBonusTimer(_use.Daily->GetDailyHarvestTimeLeft());
}

}  // namespace Features::Harvest

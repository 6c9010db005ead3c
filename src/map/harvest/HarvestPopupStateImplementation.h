/*
 * Declares the popup state that asks the player to collect a harvest. It is both a window state
 * for the flow and an IHarvestPopup for the parts joined to it, which use that interface to reach
 * the view, see whether an answer exists and give one themselves. The parts live in _parts from
 * OnOpen onwards.
 */
#pragma once
#include "common/lifecycle/ITickerProvider.h"
#include "map/harvest/DailyHarvestService.h"
#include "map/harvest/api/HarvestPopupViews.h"
#include "map/harvest/api/HarvestStates.h"
#include "presentation/flows/Background.h"
#include "presentation/windows/WindowState.h"
#include "store/offers/api/InAppTriggerNotifier.h"

namespace Features::Harvest {

class HarvestPopupStateImplementation : public Common::WindowBehind<HarvestPopupState, BaseHarvestPopupView>,
                                        public IHarvestPopup {
 public:
  // HarvestPopupPools preloads by these names too.
  static constexpr auto RegularPopupName = "HarvestBonusPopup", DailyPopupName = "HarvestDailyBonusPopup";

  struct Needs {
    Ref<IDailyHarvestService> Daily;
    Ref<MultiplierRepository> Multiplier;
    Ref<IHarvestRewardsController> Rewards;
    Ref<PlayerRepository> Player;
    Ref<CropRepository> Crops;
    Ref<Common::ITickerProvider> Ticker;
    Ref<Offers::InAppTriggerNotifier> InApps;
    Factory<HarvestCollectState> Collect;
    Joined<HarvestPopupParts> Parts;
  };
  explicit HarvestPopupStateImplementation(Needs needs) : _use(std::move(needs)) {}

  BaseHarvestPopupView& HarvestPopupView() const override { return View(); }
  // Parts can ask this after a wait, as the player may have tapped a collect button in the
  // meantime.
  bool IsAnswered() const override { return Answer.IsDone(); }
  // Ends the popup and moves on to the collect state. Null means that no video ad reward goes with
  // the harvest.
  void CollectWith(Ref<Common::RewardsDto> videoAdRewards) override;
  Task<std::string> GetDoubleHarvestHintText() override;

 protected:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnClose() override;

 private:
  void OnCollectButtonClick() { CollectWith(nullptr); }
  // The factor multiplies the regular reward alone; a ready daily bonus is added once.
  std::int64_t TotalPrize(int regularTimes = 1) const;
  Task<> InitFruitsImage(CancellationToken token);
  void UpdateDailyBonus();

  Needs _use;
  // In joined order. Each part is added before its initialization is awaited.
  std::vector<Ref<HarvestPopupPart>> _parts;
};

}  // namespace Features::Harvest

#pragma once

#include "common/finance/RewardFormats.h"
#include "common/lifecycle/ITickerProvider.h"
#include "events/pass/MissionsAnalyticsService.h"
#include "events/pass/api/IFarmerPassFacade.h"
#include "events/pass/api/MissionsPopupRequests.h"
#include "framework/controllers/Controller.h"

// Small things that stand between the rules of the farmer pass and its popup.

namespace Features::Missions {

struct MissionsPopupService : Object {
  /// Why the popup was opened.
  MissionsPopupRequestSource RequestSource = MissionsPopupRequestSource::LobbyBadgeClick;
};

/// Hands the badge's display of the missions' progress to the state of the map that plays it.
class MissionsShowProgressHandler : public Object {
 public:
  void SetTask(std::function<Task<>(CancellationToken)> task) { _func = std::move(task); }
  Task<> Execute(CancellationToken token) const;

 private:
  std::function<Task<>(CancellationToken)> _func;
};

/// Marks a collection of rewards as under way, in the player's record and on the device, so that it goes on after a
/// restart.
class MissionsRecoveryHandler : public Object {
 public:
  MissionsRecoveryHandler(Ref<Common::IRepository<Common::MissionsData>> missions,
                          Ref<Common::IRepository<Common::UnsyncedData>> device, Ref<IFarmerPassFacade> pass)
      : _missions(std::move(missions)), _device(std::move(device)), _pass(std::move(pass)) {}

  bool IsRewardsCollectionInProgress() const;
  void StartRewardsCollectionFlow() { Mark(true); }
  void FinishRewardsCollectionFlow() { Mark(false); }

 private:
  std::string PreferenceKey() const { return "is_missions_rewards_flow_interrupted_" + _device->Get()->UserID; }
  void Mark(bool isUnderWay);

  Ref<Common::IRepository<Common::MissionsData>> _missions;
  Ref<Common::IRepository<Common::UnsyncedData>> _device;
  Ref<IFarmerPassFacade> _pass;
};

/// A child of the hub: asks for the popup when rewards have been left uncollected for too long.
class MissionsAutoShowPopupController : public Controller<> {
 public:
  struct Needs {
    Ref<Common::ITickerProvider> Ticker;
    Ref<IMissionsDataProvider> Missions;
    Ref<MissionsShowPopupObserver> Popup;
    Ref<MissionsAnalyticsService> Analytics;
  };
  explicit MissionsAutoShowPopupController(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

 private:
  void OnTickElapsed();
  Needs _use;
};

/// The empty text for a reward that has no format.
class MissionsRewardFormatConverterFacade : public Object, public Common::IRewardFormatConverterFacade {
 public:
  Task<std::string> GetFormattedReward(Ref<Common::IReward> reward, CancellationToken token) override;

 private:
  Ref<Common::DefaultRewardFormatConverter> _converter = std::make_shared<Common::DefaultRewardFormatConverter>();
};

}  // namespace Features::Missions

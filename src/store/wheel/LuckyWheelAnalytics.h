/*
 * Declares the sender of the wheels' analytics, with one bonus event for each kind of wheel and
 * one for the test group. The wedge and the last rewards are read from the rewards controller
 * during the call, so the free wheel calls it after CollectReward.
 */
#pragma once
#include <string>
#include <vector>

#include "base/Event.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/WheelRecords.h"
#include "common/player/repositories/IRepository.h"
#include "common/rewards/RewardRecords.h"
#include "store/wheel/LuckyWheelRewardsController.h"

namespace Features::LuckyWheel {

class LuckyWheelAnalytics : public Object {
 public:
  LuckyWheelAnalytics(Ref<Common::IAnalyticsStream> stream, Ref<Common::CommonEventFactory> events,
                      Ref<Common::IRepository<Common::PlayerData>> player)
      : _stream(std::move(stream)), _events(std::move(events)), _player(std::move(player)) {}

  // Returns without waiting for the crop's name, so the caller does not learn when the event goes
  // out.
  void SendFreeWheelBonus(const LuckyWheelRewardsController& rewards);
  void SendSuperWheelBonus(const LuckyWheelRewardsController& rewards, const Common::SuperLuckyWheelData& purchase);
  /// The hash of the paid wheel's configuration, or "control_group". An empty one is sent as null.
  void SendTestGroup(const std::string& group) const;

 private:
  // The event and the rewards come by value because the callers do not wait for the end.
  Task<> SendBonus(EventStream::Event event, int wedge, std::vector<Common::RewardListData> rewards);

  Ref<Common::IAnalyticsStream> _stream;
  Ref<Common::CommonEventFactory> _events;
  Ref<Common::IRepository<Common::PlayerData>> _player;
};

}  // namespace Features::LuckyWheel

/*
 * Declares the one place through which missions, milestones and the badge report what happened.
 * Callers pick a named method and pass only what the stored data can't tell; the service reads the
 * rest from its repositories, the clock and the device. Public methods are const and keep nothing
 * between calls, so the order of calls matters only through the player's record, which has to be
 * up to date first.
 */
#pragma once

#include "common/analytics/CommonAnalytics.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/time/ITimeService.h"
#include "events/pass/api/IMilestones.h"
#include "events/pass/api/IMissions.h"
#include "net/platform/DeviceInfo.h"

namespace Features::Missions {

namespace FarmerPassImpressionEventNames {
// The first name is the feature under which impressions are sent, the others say what was shown or
// clicked. The strings are what reaches the analytics and don't follow the constants:
// RewardTabClick is sent as a reward button. Changing one starts a new series there, while
// renaming a constant changes nothing.
inline constexpr auto MyTrailFeatureName = "my_trail", BadgeClick = "click_my_trail_badge",
                      InfoButtonClick = "click_my_trail_info_button", RewardTabClick = "click_my_trail_reward_button",
                      NarrativeBadgeClick = "click_my_trail_narrative_badge", DoorClick = "click_my_trail_door",
                      TutorialBadgeClick = "click_my_trail_badge_tutorial",
                      TutorialCollectEnergyClick = "click_trail_collect_energy_tutorial",
                      TutorialCollectRewardClick = "click_trail_collect_reward_tutorial",
                      PurchasePopupOpened = "purchase_popup", GetGoldenTicketClick = "golden_ticket_purchase_pop_up",
                      CollectGoldenTicketClick = "collect_golden_ticket",
                      PurchaseGoldenTicketClick = "click_golden_ticket_purchase",
                      TutorialGoldenTrailBadgeClick = "click_golden_trail_tutorial",
                      TutorialGoldenTrailCloseClick = "click_close_golden_trail_tutorial",
                      TutorialGoldenTrailFirstMilestoneClick = "click_golden_trail_first_milestone_tutorial",
                      TutorialGoldenTrailClaimRewards = "click_collect_golden_trail_first_milestone_tutorial";
}

// Gathers what the stored pass can't tell about one step on the trail. The name of the config, the
// number of milestones and the ticket are read from the record when the event is sent.
struct FarmerPassTrailProgressionEventConfig {
  std::string BarStatus;  ///< "bar_started", "bar_progress" or "bar_completed"
  // Sent as it is, without a cap at the milestone's goal.
  int MilestoneProgress = 0;
  // Must be set before sending, as the goal, the index and the source of the event are taken from
  // it.
  Missions::Milestone Milestone;
  int MissionPointsAdded = 0;
  std::string MissionId;  ///< or the other source of the points
  bool IsTrailCompleted = false;
};

/// Every event of the missions and the farmer pass. Those of the pass tell of its stored record.
class MissionsAnalyticsService : public Object {
 public:
  // Named members instead of a long list of constructor arguments, so that two services can't be
  // swapped unnoticed.
  struct Needs {
    Ref<Common::IAnalyticsStream> Stream;
    Ref<Common::CommonEventFactory> Events;
    // Read for the user's id alone.
    Ref<Common::IRepository<Common::UnsyncedData>> Device;
    Ref<Common::IRepository<Common::PlayerData>> Player;
    Ref<Common::ITimeService> Time;
    // Used for SendError alone; the other events go to Stream.
    Ref<Common::CommonAnalytics> Errors;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Common::IDeviceInfo> DeviceInfo;
  };
  explicit MissionsAnalyticsService(Needs needs) : _use(std::move(needs)) {}

  // The status is free text and isn't checked here. Pass kEmptyGuid if no level led to the event.
  void SendMissionStatusEvent(const Common::RegularMissionDto& mission, const std::string& status,
                              const std::string& levelEndedEventUid) const;
  // Needs the mission's BonusEventUID.
  void SendMissionsCompletedEvent(const Common::RegularMissionDto& mission) const;
  void SendDeletedEvent(const Common::RegularMissionDto& mission) const;
  void SendUnsupportedTypeEvent(const std::string& id) const;
  void SendNoMissionsEvent() const;
  void SendError(Common::ErrorCode errorCode, const std::string& message, const std::string& id) const;
  void SendCollectingUncollectedMissionsEvent() const { SendCollecting("missions"); }
  void SendCollectingUncollectedMilestonesEvent() const { SendCollecting("milestones"); }

  void SendFarmerPassConfigStartEvent() const;
  void SendFarmerPassConfigUpdateEvent() const { Send(OfPass("farmer_pass_update_config")); }
  // Has to be sent while the record of the pass still exists, or the event names no config.
  void SendFarmerPassConfigStopEvent() const { Send(OfPass("farmer_pass_stop")); }
  // Reads nothing of the pass, so it can also follow the removal of the record.
  void SendFarmerPassResetEvent() const { Send(_use.Events->Create("farmer_pass_reset_data")); }
  void SendGoldenTicketActivatedEvent() const { Send(_use.Events->Create("golden_ticket_activated")); }
  // The name should be one of FarmerPassImpressionEventNames; the feature's name is added by the
  // service.
  void SendImpressionEvent(const std::string& eventName) const;
  void SendImpressionClickEvent(const std::string& eventName) const;

  /// Tells of the bonus of a collected mission.
  void SendBonusEvent(const Common::RegularMissionDto& mission, int missionGroupId) const;
  /// Tells of a bonus of the trail.
  void SendBonusEvent(const std::string& bonusType, const std::vector<Common::RewardListData>& rewards,
                      const std::string& source) const;
  void SendTrailProgressionEvent(const FarmerPassTrailProgressionEventConfig& config) const;

 private:
  // This and OfPass only build an event, so the caller can add fields before it goes to Send.
  EventStream::Event OfMission(const Common::RegularMissionDto& mission, const std::string& status) const;
  EventStream::Event OfPass(const std::string& type) const;
  void SendCollecting(const std::string& from) const;
  // Takes the event by value and moves it on, so a caller with a named event has to give it up
  // with std::move.
  void Send(EventStream::Event event) const { _use.Stream->SendAuthorized(std::move(event)); }
  // Gives an empty record if the player has no pass, never a null.
  const Common::FarmerPassData& Pass() const;

  Needs _use;
};

}  // namespace Features::Missions

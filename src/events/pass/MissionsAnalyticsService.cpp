/*
 * Builds analytics events from a mission, from the stored record of the pass or from plain
 * arguments, and hands them to one stream. Two builders, one for missions and one for the pass,
 * fill the fields that several events share; the senders add their own and pass the finished event
 * on. Errors take another way, through the common error reports. Nothing is stored here, so each
 * event shows the player's data as it is at the moment of the call.
 */
#include "events/pass/MissionsAnalyticsService.h"

#include "base/UpperCase.h"
#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"
#include "common/finance/RewardConversion.h"
#include "common/player/queries/LevelNumbers.h"
#include "common/player/records/TutorialRecords.h"

namespace Features::Missions {

using namespace Common;

// Shared by the mission events and both kinds of bonus event, so that they carry the same version.
static constexpr auto kMissionVersion = "mission_v4";

const FarmerPassData& MissionsAnalyticsService::Pass() const {
  // Stands in while the player has no pass, so that callers can read fields without a check.
  // Events sent then carry the default values.
  static const FarmerPassData kNone;
  auto& pass = _use.Player->Get()->FarmerPassData;
  // The result refers to the player's own record, not to a copy, so it shouldn't be kept beyond
  // the event being built.
  return pass ? *pass : kNone;
}

// ---- missions

EventStream::Event MissionsAnalyticsService::OfMission(const RegularMissionDto& mission,
                                                       const std::string& status) const {
  // The status goes out under two names, mission_status and event_type, and both have to stay
  // equal. Progress is capped at the goal: 12 of 10 is reported as 10. The user's id is text in
  // the record and is sent as a number; atoll gives 0 for text that doesn't begin with one.
  return _use.Events->Create("mission_v3")
      .With("mission_status", status)
      .With("event_type", status)
      .With(PlayerDataEventFields::BoardId, mission.BoardId)
      .With("mission_id", mission.IndexInGroup)
      .With("mission_type", mission.MissionType)
      .With("mission_goal", mission.MissionAmount)
      .With("mission_current_progress", std::min(mission.Progress, mission.MissionAmount))
      .With(CommonEventFields::StartTimestamp, std::int64_t(mission.StartTime))
      .With(CommonEventFields::EndTimestamp, std::int64_t(mission.EndTime))
      .With("mission_version", kMissionVersion)
      .With("zeb_user_id", std::int64_t(std::atoll(_use.Device->Get()->UserID.c_str())))
      .With("mission_source_uuid", mission.Id)
      .With("event_ts", ToJson(_use.Time->GetCurrentTime()));
}

void MissionsAnalyticsService::SendMissionStatusEvent(const RegularMissionDto& mission, const std::string& status,
                                                      const std::string& levelEndedEventUid) const {
  auto event = OfMission(mission, status);
  // Without a level behind the change the caller passes kEmptyGuid, and the field is left out
  // instead of being sent empty.
  if (levelEndedEventUid != kEmptyGuid) event.With("level_event_uid", ToUpperAscii(levelEndedEventUid));
  Send(std::move(event));
}

void MissionsAnalyticsService::SendMissionsCompletedEvent(const RegularMissionDto& mission) const {
  // The same BonusEventUID is given to the bonus event of the mission, which lets the two be
  // joined. It has to be set on the mission before either is sent.
  Send(OfMission(mission, "mission_complete").With("bonus_event_uid", ToUpperAscii(mission.BonusEventUID)));
}

void MissionsAnalyticsService::SendDeletedEvent(const RegularMissionDto& mission) const {
  // Doesn't use OfMission, so goal and progress are absent. The time left turns negative for a
  // mission that has ended: an end at 1000 and a current time of 1600 give -600.
  Send(_use.Events->Create("mission_v3_technical")
           .With("event_type", "mission_deleted")
           .With("mission_uuid", mission.Id)
           .With("time_left", std::int64_t(mission.EndTime - _use.Time->GetCurrentTime())));
}

// Takes just the id, since the event tells nothing else of the mission.
void MissionsAnalyticsService::SendUnsupportedTypeEvent(const std::string& id) const {
  Send(
      _use.Events->Create("mission_v3_technical").With("event_type", "not_supported_mission").With("mission_uuid", id));
}

void MissionsAnalyticsService::SendNoMissionsEvent() const {
  Send(_use.Events->Create("farmerpass_error_report")
           .With("farmerpass_error_message", "SegmentedConfig: there are no missions"));
}

void MissionsAnalyticsService::SendError(ErrorCode errorCode, const std::string& message, const std::string& id) const {
  // The one sender that bypasses Send and the stream held here.
  _use.Errors->SendAndLogErrorReport(errorCode, message, id);
}

void MissionsAnalyticsService::SendCollecting(const std::string& from) const {
  Send(_use.Events->Create("farmer_pass_collecting").With("uncollected_rewards_from", from));
}

void MissionsAnalyticsService::SendBonusEvent(const RegularMissionDto& mission, int missionGroupId) const {
  // The event is created under the mission's own UID instead of without one, as the bonus of the
  // trail is.
  auto event = _use.Events->Create("bonus", mission.BonusEventUID);
  Send(AddBonusDataEvent(std::move(event), _use.Online->IsOnline(), BonusEventFields::BonusTypeMissionClaim)
           .With("mission_uuid", mission.Id)
           .With(CommonEventFields::SourceUuid, "")
           .With("mission_trail_index", missionGroupId)
           .With("mission_version", kMissionVersion)
           .With(BonusEventFields::Rewards, GetRewardListData(mission.RewardsList)));
}

// ---- the pass

EventStream::Event MissionsAnalyticsService::OfPass(const std::string& type) const {
  // The end time is multiplied by 1000 on its way out, so 1,700,000 in the record is sent as
  // 1,700,000,000.
  return _use.Events->Create(type)
      .With("config_name", Pass().ConfigName)
      .With("config_hash", Pass().ConfigHash)
      .With("config_end_time", Pass().EndTime * 1000);
}

void MissionsAnalyticsService::SendFarmerPassConfigStartEvent() const {
  auto& flags = _use.Player->Get()->TutorialFlags;
  Send(OfPass("farmer_pass_start")
           .With("ftue_passed", int(flags && flags->TutorialFarmerPassPopupShown))
           .With("trail_type", int(Pass().IsPremiumTrailValid)));
}

void MissionsAnalyticsService::SendImpressionEvent(const std::string& eventName) const {
  Send(_use.Events->CreateImpression(FarmerPassImpressionEventNames::MyTrailFeatureName, eventName));
}

void MissionsAnalyticsService::SendImpressionClickEvent(const std::string& eventName) const {
  Send(_use.Events->CreateImpressionClick(FarmerPassImpressionEventNames::MyTrailFeatureName, eventName));
}

void MissionsAnalyticsService::SendBonusEvent(const std::string& bonusType, const std::vector<RewardListData>& rewards,
                                              const std::string& source) const {
  // The ticket comes from the stored pass, so the record must already hold it when a bonus is
  // reported.
  Send(AddBonusDataEvent(_use.Events->Create("bonus"), _use.Online->IsOnline(), bonusType)
           .With(CommonEventFields::SourceUuid, source)
           .With("mission_version", kMissionVersion)
           .With(BonusEventFields::TransactionTicket, Pass().GoldenTicketTransactionTicket)
           .With(BonusEventFields::Rewards, rewards));
}

void MissionsAnalyticsService::SendTrailProgressionEvent(const FarmerPassTrailProgressionEventConfig& config) const {
  // Milestone is dereferenced without a check, so the caller has to set it.
  auto& milestone = *config.Milestone;
  auto& player = *_use.Player->Get();
  Send(_use.Events->Create("my_trail_progression")
           .With("platform_id", int(_use.DeviceInfo->GetPlatformType()))
           .With("last_played_level_index", GetLevelNumber(player, player.LastPlayedLevelIndex).Number() - 1)
           .With("milestone_bar_status", config.BarStatus)
           .With("milestone_bar_goal", GetTargetToShow(milestone))
           .With("milestone_bar_current_progress", config.MilestoneProgress)
           .With("milestone_id", GetMilestoneIndexToShow(milestone))
           .With("mission_points_amount", config.MissionPointsAdded)
           .With("number_of_milestones", Pass().RegularMilestonesTrail.size())
           .With("trail_completed", int(config.IsTrailCompleted))
           .With("golden_ticket_flag", int(Pass().IsPremiumTrailValid))
           .With(CommonEventFields::SourceUuid, milestone.SourceUuid)
           .With("mission_source_uuid", config.MissionId)
           .With("config_name", Pass().ConfigName)
           .With(BonusEventFields::TransactionTicket, Pass().GoldenTicketTransactionTicket));
  // Asks the stream to flush at once, after the event is in it; the other senders leave that to
  // the stream.
  _use.Stream->Flush();
}

}  // namespace Features::Missions

/*
 * Runs three rows of missions: a background loop fetches them from the server and hands each row
 * its part, while calls about progress are passed on to the rows. Questions start from the mission
 * in play in each row, and those that go through GetActiveMissions run the narrative conversion
 * first. A claim pays the completed missions, then moves the rows on and clears the forced popup
 * time. The current cancellation source also marks the service as running: without it progress is
 * neither applied nor undone.
 */
#include "events/pass/MissionsService.h"

#include "base/FrameLoop.h"
#include "common/player/queries/UserQueries.h"
#include "common/rewards/RewardValue.h"
#include "events/pass/MissionRules.h"

namespace Features::Missions {

using namespace Common;

MissionsService::MissionsService(Needs needs) : _use(std::move(needs)) {
  // The index given here comes back as GroupIndex and picks the row's part of the server's answer,
  // so it has to stay within 0 to 2.
  for (int index : {0, 1, 2}) _regularGroups.emplace_back(index, _use.Rows);
  if (!_use.Narrative) return;
  _narrativeRestores = _use.Narrative->RestoreNarrativesRequested.Subscribe([this] { UpdateMissionsRewardsList(); });
}

// ---- keeping in step with the server

void MissionsService::Init() {
  _recordUpdates = _use.Rows.Records->OnUpdated.Subscribe(this, &MissionsService::OnRepositoryUpdated);
  _userChanges = _use.Sessions->UserChanged.Subscribe(this, [this](const std::string&) { RestartFetching(); });
  UpdateMissionsRewardsList();
  // This works before the fetching starts because stored progress, unlike
  // TryToApplyMissionsProgress, doesn't ask for a running service.
  TryToApplyMissionsStoredProgress(kEmptyGuid);  // of a level in which the game was closed
  RestartFetching();
}

void MissionsService::Dispose() {
  _recordUpdates.Dispose();
  _userChanges.Dispose();
  // Emptying the source, rather than only cancelling it, is what makes later calls of
  // LookForNextRun and TryToApplyMissionsProgress do nothing.
  if (auto fetching = std::exchange(_fetching, std::nullopt)) fetching->Cancel();
}

void MissionsService::RestartFetching() {
  // The new source is in place before the former one is cancelled, so at most one loop holds a
  // live token.
  if (auto former = std::exchange(_fetching, CancellationSource())) former->Cancel();
  ProcessConfigUpdates(_fetching->Token()).Forget();
}

Task<> MissionsService::ProcessConfigUpdates(CancellationToken token) {
  constexpr int kShortestInterval = 10;  // seconds
  for (;;) {
    co_await ProcessFetch(token);
    // The interval is read again in each round, so a changed config counts from the next wait on.
    // A value of 3 waits 10 seconds, a value of 60 waits 60.
    co_await Delay(std::max(_use.Config->CurrentValue()->UpdateIntervalSec, kShortestInterval), token);
  }
}

Task<> MissionsService::ProcessFetch(CancellationToken token) {
  // Holds the request back until the device's record belongs to the user who is logged in, so that
  // one player's missions aren't sent for another.
  co_await WaitUntil([this] { return _use.Login->IsLoggedIn() && IsPlayerDataOfUser(*_use.Device->Get()); }, token);
  MissionList active;
  for (auto& group : _regularGroups) {
    if (auto mission = group.CalculateFirstActiveMission()) active.push_back(mission);
  }
  auto answer = co_await _use.Server->GetMissionsFromServer(std::move(active), token);
  // The user or the record may have changed during the request; an answer to a cancelled round
  // must not reach the rows.
  token.ThrowIfCancelled();

  double now = _use.Time->GetCurrentTime();
  // The time is noted whether or not the answer can be used.
  Update(*_use.Rows.Records, [now](MissionsData& record) { record.LastUpdateTimestamp = now; });
  if (answer && answer->Status == 200 && answer->Missions) {
    auto& rows = answer->Missions->RegularMissionsRows;
    // Makes the lookup by GroupIndex valid for any answer: with two rows sent a third, default one
    // is added, and with four the last is dropped.
    rows.resize(_regularGroups.size());
    for (auto& group : _regularGroups) group.OnMissionFetched(rows[size_t(group.GroupIndex())], now);
  }
  _use.Notifier->ConfigUpdated.SafeInvoke();
}

// A replaced record needs both a new fetch and new rewards lists; a mere update of the missions
// needs only the lists.
void MissionsService::OnRepositoryUpdated(const RepositoryUpdateReason& reason) {
  if (reason.IsReplacement()) RestartFetching();
  if (reason.IsReplacement() || reason.Type == UpdateReasonType::MissionsUpdate) UpdateMissionsRewardsList();
}

void MissionsService::UpdateMissionsRewardsList() {
  for (auto& group : _regularGroups) {
    for (auto& mission : group.GetMissions()) RebuildRewardsList(*mission);
  }
}

// ---- questions

MissionList MissionsService::MissionsInPlay() {
  MissionList missions;
  for (auto& group : _regularGroups) {
    if (auto mission = group.CalculatePlayableActiveMission()) missions.push_back(mission);
  }
  return missions;
}

MissionList MissionsService::NextMissions() const {
  MissionList missions;
  for (auto& group : _regularGroups) {
    if (auto mission = group.CalculateNextPlayableMission(_use.Time->GetCurrentTime())) missions.push_back(mission);
  }
  return missions;
}

MissionList MissionsService::GetActiveMissions() {
  auto missions = MissionsInPlay();
  // The handler has to see the active and the next missions together before the loop below
  // converts the first of them.
  _use.Conversion->CalculateNarrativeRewardsToRemove(missions, NextMissions());
  for (auto& mission : missions) _use.Conversion->ProcessNarrativeRewards(*mission, true);
  return missions;
}

MissionList MissionsService::GetNextMissionsToActivate() {
  auto missions = NextMissions();
  for (auto& mission : missions) _use.Conversion->ProcessNarrativeRewards(*mission, false);
  return missions;
}

Mission MissionsService::GetNextMissionAfter(const Mission& active) {
  // Compares references, so the caller must pass the very mission that the row holds, not a copy
  // of it.
  auto row = std::ranges::find(_regularGroups, active, &MissionsGroup::CalculateFirstActiveMission);
  if (row == _regularGroups.end()) return nullptr;
  auto next = GetNextMissionsToActivate();
  // Rows without a next mission leave no gap in the list, so the row's index can't be used. If
  // only rows 0 and 2 have one, that of row 2 stands at position 1.
  auto inRow = std::ranges::find_first_of(next, row->GetMissions());
  return inRow == next.end() ? nullptr : *inRow;
}

MissionList MissionsService::CompletedMissions() {
  auto missions = GetActiveMissions();
  std::erase_if(missions, [](auto& mission) { return !mission->Completed; });
  return missions;
}

bool MissionsService::HasCompletedMissions() {
  // Completion doesn't depend on rewards, so this skips the conversion.
  return std::ranges::any_of(MissionsInPlay(), &RegularMissionDto::Completed);
}

bool MissionsService::HasCompletedMissionsWithProgressShown() {
  return std::ranges::any_of(CompletedMissions(),
                             [](auto& mission) { return mission->LastDisplayedProgress == mission->MissionAmount; });
}

Mission MissionsService::GetActiveNotCompletedMissionsOfType(MissionType missionType) {
  for (auto& mission : GetActiveMissions()) {
    if (mission->MissionType == missionType && !mission->Completed) return mission;
  }
  return nullptr;
}

MissionList MissionsService::GetMissionsWithProgressToShow() {
  auto missions = GetActiveMissions();
  std::erase_if(missions, [](auto& mission) {
    // Progress beyond the goal doesn't count as unseen. With a goal of 10, progress 14 and 10
    // displayed, the mission is dropped; with progress 9 and 7 displayed it stays.
    return mission->LastDisplayedProgress >= std::min(mission->Progress, mission->MissionAmount);
  });
  return missions;
}

double MissionsService::GetTimeToEnd() {
  // Starting from 0 gives 0 both when no mission is in play and when all of them have ended.
  double longest = 0;
  for (auto& mission : MissionsInPlay()) longest = std::max(longest, mission->EndTime - _use.Time->GetCurrentTime());
  return longest;
}

RewardList MissionsService::GetCompletedMissionsCrmRewards() {
  RewardList rewards;
  for (auto& mission : CompletedMissions()) {
    std::ranges::copy_if(mission->RewardsList, std::back_inserter(rewards),
                         [](auto& reward) { return reward->Kind != RewardSkuId::MissionPoints; });
  }
  return rewards;
}

int MissionsService::GetMissionPointsForCompletedMissions() {
  int points = 0;
  for (auto& mission : CompletedMissions()) points += GetRewardValue(mission->RewardsList, RewardSkuId::MissionPoints);
  return points;
}

bool MissionsService::HasRewardInActiveMissions(RewardSkuId rewardSkuId) {
  return std::ranges::any_of(GetActiveMissions(), [&](auto& mission) {
    return !mission->Completed && GetRewardValue(mission->RewardsList, rewardSkuId) > 0;
  });
}

bool MissionsService::ShouldCollectUncollectedMissionsRewards() {
  double forced = _use.Device->Get()->RequestMissionsPopupTime;
  // A forced time of 0 means that none is set, hence the check before the comparison.
  return GetTimeToEnd() <= 0 || (forced > 0 && _use.Time->GetCurrentTime() >= forced);
}

// ---- progress

void MissionsService::TryToStoreMissionsProgress(const std::vector<MissionType>& missionTypes) {
  for (auto& group : _regularGroups) {
    for (auto type : missionTypes) group.TryToStoreProgress(type);
  }
}

void MissionsService::TryToStoreMissionsCardProgress(MissionType missionType, int amount) {
  for (auto& group : _regularGroups) group.TryToStoreMissionsProgress(missionType, amount);
}

void MissionsService::TryToUndoMissionsCardProgress(MissionType missionType, int amount) {
  // The amount is already negative, so storing it takes the progress back: -3 lowers it by 3.
  TryToStoreMissionsCardProgress(missionType, amount);
}

void MissionsService::TryToApplyMissionsProgress(MissionType missionType, const std::string& levelEndedEventUid,
                                                 int amount) {
  constexpr double kForcedPopupDelay = 86'400;
  if (!_fetching || missionType == MissionType::Unknown) return;
  for (auto& group : _regularGroups) group.TryToApplyMissionProgress(missionType, levelEndedEventUid, amount);
  // Only the first completion sets the time. Later ones leave it alone, or each would put the
  // popup off by another day. Completed at 1,000, the rewards are due at 87,400.
  if (HasCompletedMissions() && _use.Device->Get()->RequestMissionsPopupTime <= 0) {
    SetForcedPopupTime(_use.Time->GetCurrentTime() + kForcedPopupDelay);
  }
}

void MissionsService::TryToUndoMissionsProgress(MissionType missionType, int amount) {
  if (!_fetching || missionType == MissionType::Unknown) return;
  for (auto& group : _regularGroups) group.TryToUndoMissionProgress(missionType, amount);
}

void MissionsService::TryToApplyMissionsStoredProgress(const std::string& levelEndedEventUid) {
  for (auto& group : _regularGroups) group.TryToApplyMissionsStoredProgress(levelEndedEventUid);
}

void MissionsService::TryToResetMissionProgress(MissionType missionType) {
  for (auto& group : _regularGroups) group.TryToResetMissionProgress(missionType);
}

void MissionsService::SaveDisplayedProgress() {
  for (auto& group : _regularGroups) group.SaveDisplayedProgress();
}

void MissionsService::SetForcedPopupTime(double time) const {
  Update(*_use.Device, [time](UnsyncedData& device) { device.RequestMissionsPopupTime = time; });
}

void MissionsService::ClaimCompletedMissionsAndStartNext() {
  for (auto& group : _regularGroups) {
    auto mission = group.CalculatePlayableActiveMission();
    if (!mission || !mission->Completed) continue;
    // A copy, so that the payment and the narrative request work on the same list even if the
    // mission's own is rebuilt in between.
    auto rewards = mission->RewardsList;
    _use.Finance->Process(std::make_shared<RewardListContainer>(rewards),
                          {SkuChangeSource::MissionCompleted, mission->Id});
    _use.Rows.Analytics->SendBonusEvent(*mission, group.GroupIndex());
    if (_use.Narrative)
      _use.Narrative->RequestNarrativeEnergyCollectedEvent(rewards, mission->Id, mission->BonusEventUID);
  }
  double now = _use.Time->GetCurrentTime();
  // The rows move on only after the loop above has paid them, since the reset ends the completed
  // missions that it looks for. All rows share one start time.
  for (auto& group : _regularGroups) group.ResetCompletedMissionAndStartNext(now);
  // Back to 0, so that the next completion can set a new time.
  SetForcedPopupTime(0);
}

}  // namespace Features::Missions

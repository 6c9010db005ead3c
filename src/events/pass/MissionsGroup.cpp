#include "events/pass/MissionsGroup.h"

#include "base/Guid.h"
#include "events/pass/MissionRules.h"
#include "farm/season/api/FarmFlags.h"

namespace Features::Missions {

using namespace Common;

RegularGroupData& MissionsGroup::Row() const {
  if (!_use.Records->Get()) _use.Records->Update(std::make_shared<MissionsData>());
  auto& record = *_use.Records->Get();
  auto& row = _groupIndex == 2   ? record.RegularGroupData2
              : _groupIndex == 1 ? record.RegularGroupData1
                                 : record.RegularGroupData0;
  if (!row) row = std::make_shared<RegularGroupData>();
  std::erase(row->RegularMissionsRow, nullptr);
  return *row;
}

MissionList MissionsGroup::InTurn(int offset) const {
  auto missions = GetMissions();
  int count = int(missions.size()), current = Row().CurrentMissionIndex;
  if (current < 0 || current >= count) current = 0;
  if (count) std::ranges::rotate(missions, missions.begin() + (current + offset) % count);
  return missions;
}

Mission MissionsGroup::CurrentOfType(MissionType type) const {
  auto missions = InTurn(0);
  return !missions.empty() && missions[0]->MissionType == type ? missions[0] : nullptr;
}

void MissionsGroup::PointAt(const Mission& mission) const {
  int index = int(std::ranges::find(GetMissions(), mission) - GetMissions().begin());
  if (std::exchange(Row().CurrentMissionIndex, index) != index) Store();
}

// ---- which mission is played

Mission MissionsGroup::CalculateFirstActiveMission() const {
  for (auto& mission : InTurn(0)) {
    if (mission->Active) return mission;
  }
  return nullptr;
}

Mission MissionsGroup::CalculatePlayableActiveMission() {
  auto mission = CalculateFirstActiveMission();
  if (!mission) return nullptr;
  if (!mission->IsSupported) {
    ReportUnsupported(*mission);
    return nullptr;
  }
  PointAt(mission);
  return mission;
}

Mission MissionsGroup::CalculateNextPlayableMission(double now) const {
  for (auto& mission : InTurn(1)) {
    if (CanMissionBeActivated(*mission, now)) return mission;
  }
  return nullptr;
}

bool MissionsGroup::CanMissionBeActivated(const RegularMissionDto& mission, double now) const {
  if (!mission.IsSupported || now < mission.StartTime || now >= mission.EndTime) return false;
  switch (mission.MissionType) {
    case MissionType::LevelsMode2:
    case MissionType::LevelsMode3: return _use.Modes->IsActive();
    case MissionType::CompleteFarmTasks: return _use.Features->IsFeatureAvailable(std::string(FeaturesID::MyFarm));
    default: return true;
  }
}

void MissionsGroup::ReportUnsupported(RegularMissionDto& mission) const {
  if (std::exchange(mission.WasUnsupportedEventSend, true)) return;
  _use.Analytics->SendUnsupportedTypeEvent(mission.Id);
  Store();
}

void MissionsGroup::StartNextMission(double now) {
  for (auto& mission : InTurn(0)) {
    if (!mission->Active && CanMissionBeActivated(*mission, now)) {
      mission->Active = true;
      PointAt(mission);
      _use.Analytics->SendMissionStatusEvent(*mission, "mission_started", kEmptyGuid);
      return Store();
    }
    if (!mission->IsSupported) ReportUnsupported(*mission);
  }
}

void MissionsGroup::OnMissionFetched(const MissionList& fetchedMissions, double now) {
  auto find = [](const MissionList& missions, const std::string& id) {
    auto found = std::ranges::find(missions, id, &RegularMissionDto::Id);
    return found == missions.end() ? nullptr : *found;
  };
  MissionList merged;
  for (auto& fetched : fetchedMissions) {
    if (!fetched || find(merged, fetched->Id)) continue;
    auto known = find(GetMissions(), fetched->Id);
    auto& mission = *merged.emplace_back(known ? known : std::make_shared<RegularMissionDto>());
    UpdateDefinition(mission, *fetched);
    auto message = CheckSupportability(mission);
    if (!message.empty()) _use.Analytics->SendError(ErrorCode::MISSION_NOT_SUPPORTED, message, mission.Id);
  }
  for (auto& mission : GetMissions()) {
    if (!mission->Active || find(merged, mission->Id)) continue;
    if (mission->Completed) {
      merged.push_back(mission);  // the player has yet to collect its rewards
    } else {
      _use.Analytics->SendDeletedEvent(*mission);
    }
  }
  std::erase_if(merged, [now](auto& mission) {
    return mission->EndTime < now && !(mission->Completed && !mission->RewardClaimed);
  });

  Row().RegularMissionsRow = std::move(merged);
  Row().CurrentMissionIndex = 0;
  auto active = CalculateFirstActiveMission();
  if (active) PointAt(active);  // the cards of a level in play count at the current index
  Store(UpdateReasonType::MissionsUpdate);
  if (!active) StartNextMission(now);
}

void MissionsGroup::ResetCompletedMissionAndStartNext(double now) {
  auto mission = CalculatePlayableActiveMission();
  if (!mission || !mission->Completed) return;
  mission->Progress = mission->StoredProgress = mission->LastDisplayedProgress = 0;
  mission->Completed = mission->Active = false;
  PointAt(InTurn(1).front());
  Store();
  StartNextMission(now);
}

// ---- progress

void MissionsGroup::TryToStoreProgress(MissionType type) {
  if (auto mission = CurrentOfType(type)) {
    StoreProgress(*mission);
    Store();
  }
}

void MissionsGroup::TryToStoreMissionsProgress(MissionType type, int amount) {
  auto mission = CurrentOfType(type);
  if (!mission || !mission->Active) return;
  mission->StoredProgress = std::max<std::int64_t>(mission->StoredProgress + amount, 0);
  Store();
}

void MissionsGroup::Advance(RegularMissionDto& mission, int amount) const {
  ApplyProgress(mission, amount);
  if (mission.Progress >= mission.MissionAmount && !mission.Completed) {
    mission.Completed = true;
    mission.BonusEventUID = NewGuid();
    _use.Analytics->SendMissionsCompletedEvent(mission);
  }
  Store();
}

void MissionsGroup::TryToApplyMissionProgress(MissionType type, const std::string& levelEndedEventUid, int amount) {
  auto mission = CalculatePlayableActiveMission();
  if (!mission || mission->MissionType != type || amount <= 0) return;
  Advance(*mission, amount);
  _use.Analytics->SendMissionStatusEvent(*mission, "mission_progress", levelEndedEventUid);
}

void MissionsGroup::TryToApplyMissionsStoredProgress(const std::string& levelEndedEventUid) {
  auto mission = CalculatePlayableActiveMission();
  if (!mission || mission->StoredProgress <= 0) return;
  Advance(*mission, 0);
  if (mission->LastDisplayedProgress < mission->Progress) {
    _use.Analytics->SendMissionStatusEvent(*mission, "mission_progress", levelEndedEventUid);
  }
}

void MissionsGroup::TryToUndoMissionProgress(MissionType type, int amount) {
  auto mission = CalculatePlayableActiveMission();
  if (mission && mission->MissionType == type && amount > 0) {
    UndoProgress(*mission, amount);
    Store();
  }
}

void MissionsGroup::TryToResetMissionProgress(MissionType type) {
  auto mission = CurrentOfType(type);
  if (!mission) return;
  mission->Progress = mission->StoredProgress = mission->LastDisplayedProgress = 0;
  Store();
}

void MissionsGroup::SaveDisplayedProgress() {
  auto missions = InTurn(0);
  if (missions.empty()) return;
  missions[0]->LastDisplayedProgress = std::min(missions[0]->Progress, missions[0]->MissionAmount);
  Store();
}

}  // namespace Features::Missions

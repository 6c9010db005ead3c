#pragma once

#include "common/flags/FeatureProvider.h"
#include "events/pass/MissionsAnalyticsService.h"
#include "map/level-start/api/IModesFacade.h"

namespace Features::Missions {

/// One row of missions. It keeps nothing itself: it works on its row of the player's record.
class MissionsGroup {
 public:
  struct RowNeeds {
    Ref<Common::IRepository<Common::MissionsData>> Records;
    Ref<MissionsAnalyticsService> Analytics;
    Lazy<Modes::IModesFacade> Modes;
    Lazy<Common::IFeatureProvider> Features;
  };
  MissionsGroup(int groupIndex, RowNeeds needs) : _groupIndex(groupIndex), _use(std::move(needs)) {}

  int GroupIndex() const { return _groupIndex; }
  const MissionList& GetMissions() const { return Row().RegularMissionsRow; }

  /// The mission in play; none while the active one isn't supported.
  Mission CalculatePlayableActiveMission();
  /// Supported or not.
  Mission CalculateFirstActiveMission() const;
  /// The one that would be started next; that may be the one in play.
  Mission CalculateNextPlayableMission(double now) const;

  /// Merges the server's row into the stored one, drops what has expired, and starts a mission where none is active.
  void OnMissionFetched(const MissionList& fetchedMissions, double now);
  void ResetCompletedMissionAndStartNext(double now);

  void TryToStoreProgress(MissionType type);
  void TryToStoreMissionsProgress(MissionType type, int amount);
  void TryToApplyMissionProgress(MissionType type, const std::string& levelEndedEventUid, int amount);
  void TryToApplyMissionsStoredProgress(const std::string& levelEndedEventUid);
  void TryToUndoMissionProgress(MissionType type, int amount);
  void TryToResetMissionProgress(MissionType type);
  void SaveDisplayedProgress();

 private:
  Common::RegularGroupData& Row() const;
  /// Tells the repository of what was changed in the row.
  void Store(Common::RepositoryUpdateReason reason = {}) const { _use.Records->Update(_use.Records->Get(), reason); }
  /// All missions, beginning so many places after the current one.
  MissionList InTurn(int offset) const;
  /// The one at the current index; none unless it is of this type.
  Mission CurrentOfType(MissionType type) const;
  void PointAt(const Mission& mission) const;
  bool CanMissionBeActivated(const Common::RegularMissionDto& mission, double now) const;
  void StartNextMission(double now);
  void ReportUnsupported(Common::RegularMissionDto& mission) const;
  void Advance(Common::RegularMissionDto& mission, int amount) const;

  int _groupIndex;
  RowNeeds _use;
};

}  // namespace Features::Missions

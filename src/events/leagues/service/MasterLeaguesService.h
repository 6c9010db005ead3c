#pragma once
#include "common/flags/ISegmentationProvider.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "engine/scene/Node.h"
#include "events/leagues/service/LeaguesServiceWrapperBase.h"
#include "framework/controllers/Controller.h"
#include "map/scene/api/MapQuestions.h"

namespace Features::MasterLeagues {

/// The entry to both leagues: their data and flags, and where the badge stands on the map.
class MasterLeaguesService : public Object, public Map::IMasterLeaguesBadgeFacade {
 public:
  struct Needs {
    Ref<Common::ISegmentationProvider> Flags;
    Ref<MastersLeagueServiceWrapper> Masters;
    Ref<MonthlyLeagueServiceWrapper> Monthly;
    PlayerProgressNeeds Progress;
  };
  explicit MasterLeaguesService(Needs needs);

  Event<ContestTag> LeagueDataUpdated;
  /// Never none; its state is Undefined before the first fetch.
  LeagueDataRef GetLeagueData(ContestTag tag) const;
  /// Fails with ArgumentError for the tournament.
  LeaguesServiceWrapperBase& GetLeagueServiceByTag(ContestTag tag) const;

  bool IsFeatureAvailable() const override;
  /// League levels start through the popup with its power-ups.
  bool IsLevelStartPopupRequired() const;
  bool IsAnyLeagueActive() const;
  /// The feature is on, and the last map is shown.
  bool IsMasterLeagueAllowedForCurrentMap() const;
  /// The next place on the map is the badge: all levels are won.
  bool IsPlayerAtBadge() const;

  void StartFetchLeaguesData() const;
  void StopFetchLeagueData() const;
  void SetIsJoinRequired(bool isRequired) const;
  void SetMasterLeaguesOfflineStatus(bool isOffline) { _isOffline = isOffline; }
  bool IsMasterLeaguesOffline() const { return _isOffline; }

  // ---- the badge on the map
  glm::vec2 GetMarkerOnBadgeOffsetPosition() const override { return {-22, -437}; }
  void SetPinOnMastersLeagueBadge(bool isPinned) override { _isPinOnBadge = isPinned; }
  bool IsPinOnMastersLeagueBadge() const { return _isPinOnBadge; }
  /// Where the player's marker stands on it.
  glm::vec2 BadgeMarkerPosition() const { return _badgeMarkerPosition; }
  void SetBadgeMarkerPosition(glm::vec2 badge) { _badgeMarkerPosition = badge + GetMarkerOnBadgeOffsetPosition(); }
  /// None while the map shows no badge.
  Engine::Link<Engine::Node> BadgeTransform;

 private:
  Needs _use;
  Subscription _mastersUpdated, _monthlyUpdated;
  bool _isOffline = false, _isPinOnBadge = false;
  glm::vec2 _badgeMarkerPosition{0};
};

/// The place behind the last crop, where the badge stands.
bool IsMasterLeagueBadgeIndex(const Common::CropLevelIndex& level);

enum class MasterLeaguesContext { ProgressMap, Popup };

/// Fetches both leagues for as long as the screen that runs it is up, and anew when the player is back online.
class MasterLeaguesServiceUpdateController : public Controller<MasterLeaguesContext> {
 public:
  MasterLeaguesServiceUpdateController(Ref<MasterLeaguesService> leagues, Ref<Common::IUserOnlineStatusProvider> online)
      : _leagues(std::move(leagues)), _online(std::move(online)) {}

 private:
  Task<> OnInitialize(MasterLeaguesContext context, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  void OnUserStatusChanged(bool isOnline);

  Ref<MasterLeaguesService> _leagues;
  Ref<Common::IUserOnlineStatusProvider> _online;
  bool _isActivated = false;
};

}  // namespace Features::MasterLeagues

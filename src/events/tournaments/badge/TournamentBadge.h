#pragma once
#include "base/Updates.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/lifecycle/ITickerProvider.h"
#include "common/player/repositories/IRepository.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "events/tournaments/api/ITournamentService.h"
#include "events/tournaments/api/TournamentAnalytics.h"
#include "presentation/badges/BadgeControllers.h"
#include "presentation/badges/BadgeViews.h"
#include "presentation/badges/BadgesAligner.h"
#include "presentation/windows/OpensViews.h"

namespace Features::Tournaments {

enum class TournamentBadgeState {
  None = -1,
  Threshold,
  Leaderboard,
  LastHoursThreshold,
  LastHoursLeaderboard,
  Reward,
  Offline,
  OfflineReward,
  LastHoursOffline,
};

/// The tournament on the map: time left, and the rank once the player is on the board.
class TournamentBadgeView : public Common::TimerBadgeView {
 public:
  Task<> LoadBadgeTextsTranslation();
  Task<> Show();
  Task<> Hide();
  void UpdateBadge(double seconds, TournamentBadgeState state);
  TournamentBadgeState CurrentState() const { return _currentState; }
  void SetRankEnabled(bool isEnabled);
  void UpdateRankText(std::int32_t rank) const { _rankText->Set(std::to_string(rank)); }
  Task<> PlayUpdateToNewRankAnimation(std::int32_t recentRank, std::int32_t newRank);
  static void Describe(Fields<TournamentBadgeView>& f);

 protected:
  std::string FormatTime(double seconds) const override;

 private:
  void ShowState(TournamentBadgeState state);

  Engine::Link<Engine::Node> _activeView, _thresholdView, _ranksContainer;
  Engine::Link<Engine::Text> _rankText, _recentRankText, _timeText;
  Engine::Link<Engine::Image> _backgroundImage;  // behind the time
  Engine::Sprite _activeSprite, _endedSoonSprite, _endedSprite;
  Engine::Link<Engine::Animator> _badgeAnimator;
  Engine::vec4 _defaultTextColor{1}, _endedSoonTextColor{1}, _endedTextColor{1}, _offlineColor{0.6f, 0.6f, 0.6f, 1};
  std::vector<Engine::Link<Engine::Image>> _thingsToColor;
  std::string _daysTranslation, _hoursTranslation, _minutesTranslation, _endedString;
  TournamentBadgeState _currentState = TournamentBadgeState::None;
  bool _isRankEnabled = false;
};

class TournamentBadgeController : public Common::BadgeBaseController, public Common::OpensViews {
 public:
  struct Needs {
    Ref<ITournamentService> Service;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IBadgesAligner> Aligner;
    Ref<Common::ITickerProvider> Ticker;
    Ref<ITournamentLobbyBadgeAnalytics> Analytics;
  };
  explicit TournamentBadgeController(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  Task<> OnStop(bool isForced) override;
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  TournamentDataState DataState() const;
  Task<> UpdateBadgeAsync() { return _updates.Run(this, &TournamentBadgeController::UpdateOnce); }
  Task<> UpdateOnce();
  Task<> PlaceBadge();
  bool IsBadgeDue() const;
  void UpdateBadge();
  TournamentBadgeState BadgeStateNow(double secondsLeft) const;
  void UpdateRank();
  Task<> ShowNewRank(std::int32_t recentRank, std::int32_t newRank);
  Task<> RemoveBadge(bool shouldPlayAnimation);
  void OnTournamentBadgeClicked();

  Needs _use;
  Engine::Link<TournamentBadgeView> _view;
  std::vector<Subscription> _whilePlaced;
  Updates _updates;
  bool _rankAnimationInProgress = false, _isBadgeShown = false, _hasTournamentEnded = false;
};

}  // namespace Features::Tournaments

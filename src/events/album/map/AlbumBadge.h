#pragma once
#include "base/Updates.h"
#include "events/album/service/CollectiblesFeature.h"
#include "presentation/badges/BadgeControllers.h"
#include "presentation/badges/BadgeViews.h"
#include "presentation/badges/BadgesAligner.h"
#include "presentation/timers/AnimatedTimer.h"
#include "presentation/windows/OpensViews.h"

namespace Features::Collectibles {

class AlbumBadgeView : public Common::BadgeView {
 public:
  Common::BadgeNotificationBellView& Bell() const { return *_badgeNotificationBellView; }
  Common::AnimatedTimerView& TimerView() const { return *_timerView; }
  static void Describe(Fields<AlbumBadgeView>& f);

 private:
  Engine::Link<Common::BadgeNotificationBellView> _badgeNotificationBellView;
  Engine::Link<Common::AnimatedTimerView> _timerView;
};

/// Hears of the taps that lead into the album: on the badge, and in its lesson.
class AlbumBadgeNotifier : public Object {
 public:
  Event<> BadgeClicked;
};

/// The album's button on the map, with a countdown and a bell for new cards. The flag, the album and its pictures may
/// all come after the map.
class AlbumBadgeController : public Common::BadgeBaseController, public Common::OpensViews {
 public:
  static constexpr double kSecondsToMakeTimerRed = 18'000;
  struct Needs {
    Ref<AlbumBadgeNotifier> Notifier;
    Ref<Album::AlbumDataProvider> Album;
    Ref<CollectiblesFeature> Feature;
    Ref<CollectiblesAssetsPreloader> Assets;
    Ref<Common::IBadgesAligner> Aligner;
    Factory<Common::AnimatedTimerController> Timer;
  };
  explicit AlbumBadgeController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;
  Task<> UpdateBadge() { return _updates.Run(this, &AlbumBadgeController::UpdateOnce); }
  Task<> UpdateOnce();
  Task<> PlaceBadge(CancellationToken token);
  void UpdateBell(const CancellationToken& token) const;
  Task<> CountDown(CancellationToken token);

  Needs _use;
  Updates _updates;
  bool _isCounting = false;
  Engine::Link<AlbumBadgeView> _view;
};

}  // namespace Features::Collectibles

/*
 * Puts the album badge on the map once the feature and its assets allow it, then keeps its bell
 * and countdown current. Running updates at once and again on each StateChanged. PlaceBadge sets
 * _view, which the bell and the countdown dereference, so UpdateOnce stops while it is empty.
 */
#include "events/album/map/AlbumBadge.h"

namespace Features::Collectibles {

using namespace Common;

void AlbumBadgeView::Describe(Fields<AlbumBadgeView>& f) {
  f.Base<BadgeView>();
  f("_badgeNotificationBellView", &AlbumBadgeView::_badgeNotificationBellView);
  f("_timerView", &AlbumBadgeView::_timerView);
}

namespace {
struct AlbumTimeKeeper : ITimeKeeper {
  explicit AlbumTimeKeeper(Ref<Album::AlbumDataProvider> album) : _album(std::move(album)) {}
  double GetTimeToEnd() override { return _album->GetAlbumTimeLeft(); }

 private:
  Ref<Album::AlbumDataProvider> _album;
};
}  // namespace

Task<> AlbumBadgeController::Running(CancellationToken) {
  // Listens before the first update, so a change while the badge is loading isn't lost.
  Listen(_use.Feature->StateChanged, [this] { UpdateBadge().Forget(); });
  return UpdateBadge();
}

Task<> AlbumBadgeController::UpdateOnce() {
  auto token = GetCancellationToken();
  if (!_view) co_await PlaceBadge(token);
  if (!_view) co_return;
  UpdateBell(token);
  CountDown(token).Forget();  // also when the next album has begun
}

Task<> AlbumBadgeController::PlaceBadge(CancellationToken token) {
  if (!_use.Feature->IsFeatureAvailable()) {
    Logger().Information("Album feature isn't available, Badge won't load");
    co_return;
  }
  if (!_use.Assets->AreAllAssetsReady()) {
    Logger().Debug("Album assets are not ready. Waiting...");
    co_await _use.Assets->WaitForAssetsPreloading(token);
    Logger().Information("AlbumLobbyBadge prefab loaded");
  }
  auto badge = co_await Assets().LoadAsync<AlbumBadgeView>("AlbumLobbyBadge", token);
  // Keeps a badge from being added when the cancellation came during the load.
  token.ThrowIfCancelled();
  _view = _use.Aligner->AddBadge(badge, BadgeType::Album);
  if (!_view) co_return;
  Listen(_view->OnBadgeClick, [this] {
    if (_use.Album->IsAlbumActive()) _use.Notifier->BadgeClicked();
  });
}

Task<> AlbumBadgeController::CountDown(CancellationToken token) {
  // Updates can come while a countdown runs, and must not start a second one. RaisedFlag lowers
  // the flag on leaving, so a later update can count down for the next album.
  if (_isCounting || !_use.Album->IsAlbumActive()) co_return;
  RaisedFlag counting(_isCounting);
  // The time turns red with 18,000 seconds left, which is 5 hours.
  AnimatedTimerData timer{Self(&_view->TimerView()), std::make_shared<AlbumTimeKeeper>(_use.Album),
                          std::make_shared<DefaultTimeFormatConverter>(kSecondsToMakeTimerRed), kSecondsToMakeTimerRed};
  co_await Children().RunToDispose(_use.Timer, timer, {.Token = token});
}

void AlbumBadgeController::UpdateBell(const CancellationToken& token) const {
  auto& bell = _view->Bell();
  (_use.Album->HaveSetsNewCards() ? bell.ShowAsync(token) : bell.HideAsync(token)).Forget();
}

}  // namespace Features::Collectibles

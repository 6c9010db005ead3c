#include "events/album/map/AlbumBadge.h"

#include "base/RaisedFlag.h"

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

Task<> AlbumBadgeController::Running(CancellationToken token) {
  token = GetCancellationToken(token);
  Listen(_use.Feature->StateChanged, [this, token] { Update(token).Forget(); });
  return Update(token);
}

Task<> AlbumBadgeController::Update(CancellationToken token) {
  if (_view) {
    UpdateBell(token);
    co_return co_await CountDown(token);  // the next album may have begun
  }
  if (_isShown) co_return;
  if (!_use.Feature->IsFeatureAvailable()) {
    Logger().Information("Album feature isn't available, Badge won't load");
    co_return;
  }
  _isShown = true;
  std::exception_ptr failure;
  try {
    co_await ShowBadge(token);
  } catch (...) {
    failure = std::current_exception();
  }
  _isShown = bool(_view);
  if (failure) std::rethrow_exception(failure);
}

Task<> AlbumBadgeController::ShowBadge(CancellationToken token) {
  if (!_use.Assets->AreAllAssetsReady()) {
    Logger().Debug("Album assets are not ready. Waiting...");
    co_await _use.Assets->WaitForAssetsPreloading(token);
    Logger().Information("AlbumLobbyBadge prefab loaded");
  }
  auto badge = co_await Assets().LoadAsync<AlbumBadgeView>("AlbumLobbyBadge", token);
  token.ThrowIfCancelled();
  _view = _use.Aligner->AddBadge(badge, BadgeType::Album);
  if (!_view) co_return;
  Listen(_view->OnBadgeClick, [this] {
    if (_use.Album->IsAlbumActive()) _use.Notifier->BadgeClicked();
  });
  UpdateBell(token);
  CountDown(token).Forget();
}

Task<> AlbumBadgeController::CountDown(CancellationToken token) {
  if (_isCounting || !_use.Album->IsAlbumActive()) co_return;
  RaisedFlag counting(_isCounting);
  AnimatedTimerData timer{Self(&_view->TimerView()), std::make_shared<AlbumTimeKeeper>(_use.Album),
                          std::make_shared<DefaultTimeFormatConverter>(kSecondsToMakeTimerRed), kSecondsToMakeTimerRed};
  co_await Children().RunToDispose(_use.Timer, timer, {.Token = token});
}

void AlbumBadgeController::UpdateBell(const CancellationToken& token) const {
  auto& bell = _view->Bell();
  (_use.Album->HaveSetsNewCards() ? bell.ShowAsync(token) : bell.HideAsync(token)).Forget();
}

}  // namespace Features::Collectibles

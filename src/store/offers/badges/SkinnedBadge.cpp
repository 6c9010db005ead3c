/*
 * Brings the badge on screen in line with the id last asked for. ShowBadgeOf records the id and
 * starts Change unless it is running; Change hides and removes the old badge, then has AddBadge
 * load, place and skin the next one.
 */
#include "store/offers/badges/SkinnedBadge.h"

#include "base/RaisedFlag.h"
#include "common/animation/AnimatorTasks.h"

namespace Features::Offers {

void SkinnedBadgeView::Describe(Fields<SkinnedBadgeView>& f) {
  f.Base<TimerBadgeView>();
  f("_animator", &SkinnedBadgeView::_animator);
}

// The linked token also ends the wait when the view is destroyed.
Task<> SkinnedBadgeView::Show(CancellationToken token) {
  return Common::TriggerAsync(_animator, "show", GetLinkedToken(std::move(token), Destroyed()), Common::Sample::Now);
}

Task<> SkinnedBadgeView::Hide(CancellationToken token) {
  return Common::TriggerAsync(_animator, "hide", GetLinkedToken(std::move(token), Destroyed()), Common::Sample::Now);
}

Task<> SkinnedBadgeController::OnInitialize(CancellationToken) {
  // Takes the badge off the map when the controller's subscriptions end.
  Subscriptions().Attach([this] { RemoveBadge(); });
  return {};
}

void SkinnedBadgeController::ShowBadgeOf(std::string id) {
  _wanted = std::move(id);
  if (!_isChanging) Change(GetCancellationToken()).Forget();
}

void SkinnedBadgeController::UpdateTimer() const {
  // During a switch the view is still the old one, while SecondsLeft speaks of the new.
  if (IsCurrent()) _view->UpdateTimer(SecondsLeft());
}

Task<> SkinnedBadgeController::Change(CancellationToken token) {
  RaisedFlag changing(_isChanging);
  // Later requests only alter _wanted. If "8" and then "9" are asked for while "7" hides, "9"
  // follows directly.
  while (_shown != _wanted) {
    if (_view) co_await _view->Hide(token);
    token.ThrowIfCancelled();
    RemoveBadge();
    // Set before loading, so an id without a look ends the loop and isn't tried again.
    _shown = _wanted;
    if (!_shown.empty()) co_await AddBadge(token);
  }
}

Task<> SkinnedBadgeController::AddBadge(CancellationToken token) {
  auto look = co_await LoadLook(*_badge.Downloads, token);
  token.ThrowIfCancelled();
  if (!look.Skin) co_return;
  auto badge = co_await Assets().LoadAsync<SkinnedBadgeView>(_templateKey, token);
  token.ThrowIfCancelled();
  // Another id was named during the load; the loop in Change goes on with it.
  if (_shown != _wanted) co_return;

  _view = _badge.Aligner->AddBadge(badge, _type);
  if (!_view) co_return;
  _look = std::move(look);
  _badge.Skins->ApplyDynamicView(_look.Skin.get(), _view->DynamicView());
  _clicks = _view->OnBadgeClick.Subscribe(this, [this] {
    if (IsCurrent()) OnBadgeClicked();
  });
  co_await _view->InitView();
  token.ThrowIfCancelled();
  // Sets the time before the show animation, so the badge doesn't appear without it.
  UpdateTimer();
  co_await _view->Show(token);
}

void SkinnedBadgeController::RemoveBadge() {
  if (auto view = std::exchange(_view, {})) _badge.Aligner->RemoveBadge(view->Owner(), _type);
  _look = {};
}

}  // namespace Features::Offers

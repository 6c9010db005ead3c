#include "store/offers/messages/ActiveInAppsService.h"

namespace Features::Offers {

Task<> ActiveInAppsService::Initialize() {
  _subscriptions.clear();
  _subscriptions.push_back(_use.Observer->InAppActivated.Subscribe(this, &ActiveInAppsService::OnInAppActivated));
  _subscriptions.push_back(_use.Observer->InAppRemoved.Subscribe(this, &ActiveInAppsService::OnInAppRemoved));
  _subscriptions.push_back(_use.Ticker->TickElapsed.Subscribe(this, &ActiveInAppsService::OnTick));
  _subscriptions.push_back(_use.InApps->Restarted.Subscribe(this, &ActiveInAppsService::RemoveAll));

  for (auto& backup : _use.Stored->GetStoredInApps()) _use.Observer->InAppActivated(backup);
  auto login = _use.Triggers->GetConditionalTrigger(InAppsTriggerData::ConditionalLoginTrigger());
  // An empty entry would count as the server's word that the other backups of the login have ended.
  if (auto offline = _use.Stored->FindByTrigger(login); !offline.empty()) _use.Cache->Add(login, offline);
  return {};
}

InAppRef ActiveInAppsService::ActiveInAppWithBadge() const {
  auto found = std::ranges::find_if(_active, &ActiveInAppInfo::HasBadge);
  return found == _active.end() ? nullptr : *found;
}

InAppRef ActiveInAppsService::GetNextActiveInApp() {
  if (_active.size() < 2) {
    _use.Badge->BadgeRotateDeactivated();
    return nullptr;
  }
  std::ranges::rotate(_active, _active.begin() + 1);
  _current = _active.back();
  _use.Badge->BadgeChangeRequested(_current);
  return _current;
}

void ActiveInAppsService::OnInAppActivated(InAppRef inApp) {
  std::erase_if(_active, [&](auto& each) { return each->Id() == inApp->Id(); });
  _active.push_back(inApp);
  _current = std::move(inApp);
  if (_active.size() > 1) _use.Badge->BadgeRotateActivated();
}

void ActiveInAppsService::OnInAppRemoved(InAppRef inApp) {
  auto found = std::ranges::find(_active, inApp->Id(), &ActiveInAppInfo::Id);
  if (found == _active.end()) {
    return GetLogger<ActiveInAppsService>()->Information("No data to delete for inApp with id : " +
                                                         std::to_string(inApp->Id()));
  }
  auto removed = *found;
  auto next = _active.erase(found);
  _use.Cache->Remove(removed);
  if (_active.empty()) {
    _current = nullptr;
    return _use.Badge->BadgeHideRequested();
  }
  if (removed == _current) _current = next == _active.end() ? _active.front() : *next;
  _use.Observer->InAppActivated(_current);
}

void ActiveInAppsService::OnTick() {
  for (auto& inApp : InAppList(_active)) {
    double now = _use.Time->GetCurrentTime();
    inApp->TimeToLiveInSec = inApp->SecondsLeftAt(now);
    _use.Observer->InAppUpdated(inApp);
    if (inApp->TimeToLiveInSec < 1 || now >= inApp->TimeToBeCachedInSec) _use.Observer->InAppRemoved(inApp);
  }
}

/// All at once, so that none of them is activated for the next user.
void ActiveInAppsService::RemoveAll() {
  _current = nullptr;
  for (auto& inApp : std::exchange(_active, {})) _use.Observer->InAppRemoved(inApp);
  _use.Badge->BadgeHideRequested();
}

// ---- the rotation

Task<> InAppsBadgeRotationService::Initialize() {
  auto start = [this] {
    SetRotationTime(*_active->ActiveInApp());
    _isEnabled = true;
  };
  _subscriptions.clear();
  _subscriptions.push_back(_badge->BadgeRotateActivated.Subscribe(this, start));
  _subscriptions.push_back(_badge->BadgeRotateDeactivated.Subscribe(this, [this] { _isEnabled = false; }));
  _subscriptions.push_back(_ticker->TickElapsed.Subscribe(this, &InAppsBadgeRotationService::OnTick));
  return {};
}

void InAppsBadgeRotationService::OnTick() {
  if (!_isEnabled || --_secondsLeft > 0) return;
  if (auto next = _active->GetNextActiveInApp()) SetRotationTime(*next);
}

void InAppsBadgeRotationService::SetRotationTime(const ActiveInAppInfo& inApp) {
  int seconds = inApp.HasBadge() ? inApp.Assets().BadgeData.RotationTime : 0;
  _secondsLeft = seconds ? seconds : RotationTimeInSec;
}

}  // namespace Features::Offers

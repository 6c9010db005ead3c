#include "presentation/badges/BadgeViews.h"

#include "common/animation/AnimatorTasks.h"
#include "common/time/TimeFormat.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"

namespace Common {

void BadgeView::Describe(Fields<BadgeView>& f) { f("_badgeButton", &BadgeView::_badgeButton); }

void BadgeView::OnCreated() {
  Bind(_badgeButton, [this] { BadgeClicked(); });
}

void TimerBadgeView::Describe(Fields<TimerBadgeView>& f) {
  f.Base<BadgeView>();
  f("_timerText", &TimerBadgeView::_timerText).In("_badgeButton");
}

void TimerBadgeView::UpdateTimer(double seconds) { _timerText->Set(FormatTime(seconds)); }

std::string TimerBadgeView::FormatTime(double seconds) const {
  return ToFormatTimeWithoutDays(ToTimeSpan(std::nearbyint(seconds)));
}

void BadgeNotificationBellView::Describe(Fields<BadgeNotificationBellView>& f) {
  f("_animator", &BadgeNotificationBellView::_animator);
  f("_animatorShowStateName", &BadgeNotificationBellView::_animatorShowStateName);
  f("_animatorHideStateName", &BadgeNotificationBellView::_animatorHideStateName);
}

Task<> BadgeNotificationBellView::ShowAsync(CancellationToken token) {
  if (Owner().IsActive()) return {};
  Owner().SetActive(true);
  _animator->Advance(0);
  return PlayAsync(*_animator, _animatorShowStateName, GetLinkedToken(std::move(token), Destroyed()));
}

Task<> BadgeNotificationBellView::HideAsync(CancellationToken token) {
  if (!Owner().IsActive()) co_return;
  co_await PlayAsync(*_animator, _animatorHideStateName, GetLinkedToken(std::move(token), Destroyed()));
  Owner().SetActive(false);
}

}  // namespace Common

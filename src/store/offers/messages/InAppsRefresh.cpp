/*
 * Turns announced moments into fetches. TriggerOf maps a moment to a trigger, with the provider's
 * help where a condition belongs to it, and Refresh passes that to InAppsService, which does the
 * caching. Each moment has a cancellation source of its own, so a newer fetch replaces the older
 * one of the same moment.
 */
#include "store/offers/messages/InAppsRefresh.h"

#include "common/player/queries/LevelNumbers.h"

namespace Features::Offers {

InAppsConditionalTrigger InAppsConditionalTriggerProvider::GetConditionalTrigger(const InAppsTriggerData& data) const {
  // A given condition goes first, even at LevelUp, and is sent in lower camel case: FooBar becomes
  // fooBar.
  if (data.Condition) return {data.Trigger, ToLowerCamelCase(ToText(*data.Condition))};
  if (data.Trigger != InAppsTrigger::LevelUp) return {data.Trigger};
  auto& player = *_player->Get();
  auto index = data.IsNextLevelTrigger ? Common::GetNextIndex(player, player.LevelIndex) : player.LevelIndex;
  // The condition is the level's number and not its index: an index whose level has number 42
  // gives "42".
  return {data.Trigger, std::to_string(Common::GetLevelNumber(player, index).Number())};
}

Task<> InAppsRefreshService::Initialize() {
  // Lets a second call replace the subscriptions instead of doubling them.
  _subscriptions.clear();
  _subscriptions.push_back(_use.Moments->Reached.Subscribe(this, &InAppsRefreshService::OnReached));
  _subscriptions.push_back(_use.Moments->Withdrawn.Subscribe(this, &InAppsRefreshService::OnWithdrawn));
  _subscriptions.push_back(_use.Flags->OnUpdateFeatures.Subscribe(this, [this] {
    // OnReached clears the mark once messages are available, so later updates don't fetch again.
    if (_isLoginDue) OnReached(InAppMoment::Login);
  }));
  return {};
}

Task<> InAppsRefreshService::Refresh(InAppsConditionalTrigger trigger, CancellationToken token) {
  if (!_use.InApps->IsFeatureAvailable()) co_return;
  if (trigger.Trigger == InAppsTrigger::All) {
    co_await _use.InApps->GetAllInApps(token);
  } else {
    co_await _use.InApps->GetInAppsForEvent(trigger, token);
  }
}

InAppsConditionalTrigger InAppsRefreshService::TriggerOf(InAppMoment moment) const {
  switch (moment) {
    case InAppMoment::Login: return _use.Triggers->GetConditionalTrigger(InAppsTriggerData::ConditionalLoginTrigger());
    case InAppMoment::BackToMap:
      return _use.Triggers->GetConditionalTrigger(InAppsTriggerData::ConditionalBackToMapTrigger());
    case InAppMoment::NextLevelUp: return _use.Triggers->GetConditionalTrigger(InAppsTriggerData::NextLevelUpTrigger());
    case InAppMoment::AfterHarvest: return {InAppsTrigger::AfterHarvest};
    case InAppMoment::AfterPurchase: return {InAppsTrigger::AfterPurchase};
    case InAppMoment::FarmOpening: return {InAppsTrigger::FarmOpening};
  }
  throw ArgumentOutOfRange("moment", ToText(moment));
}

void InAppsRefreshService::OnReached(InAppMoment moment) {
  if (moment == InAppMoment::Login) _isLoginDue = !_use.InApps->IsFeatureAvailable();
  // A cancelled source stays cancelled, so a fresh one takes its place before the new token is
  // drawn.
  std::exchange(_fetches[moment], {}).Cancel();
  Refresh(TriggerOf(moment), _fetches[moment].Token()).Forget();
}

void InAppsRefreshService::OnWithdrawn(InAppMoment moment) {
  // Cancelled first, or a fetch under way could put its messages back after the removal.
  _fetches[moment].Cancel();
  _use.InApps->RemoveInApps(TriggerOf(moment));
}

}  // namespace Features::Offers

/*
 * Keeps fetched messages in a flat list of entries, one per trigger, and pushed messages in a
 * separate list that is handed over whole. Lookups walk the entries in the order in which their
 * triggers were first added. The getters return copies, so a caller may change the cache while it
 * loops over a result. Priority is applied on reading; the entries themselves stay in order of
 * arrival.
 */
#include "store/offers/messages/InAppsCache.h"

namespace Features::Offers {

/// Equal ones keep their order.
static InAppList ByPriority(const InAppList& inApps) {
  auto priorityOf = [](const InAppRef& inApp) { return inApp->Configuration().Priority; };
  InAppList sorted;
  // The place behind equal priorities is searched, so lower numbers come first: 2, 1, 2 turns into
  // 1, 2, 2, with the earlier 2 still ahead.
  for (auto& inApp : inApps) sorted.insert(std::ranges::upper_bound(sorted, priorityOf(inApp), {}, priorityOf), inApp);
  return sorted;
}

void CachedInAppsInfoProvider::Add(const InAppsConditionalTrigger& trigger, const InAppList& inApps) {
  auto found = std::ranges::find(_entries, trigger, &Entry::Trigger);
  auto& list = (found == _entries.end() ? _entries.emplace_back(trigger) : *found).InApps;
  list.insert(list.end(), inApps.begin(), inApps.end());
}

void CachedInAppsInfoProvider::Remove(const InAppRef& inApp) {
  auto found = std::ranges::find(_entries, inApp->Trigger, &Entry::Trigger);
  // The entry goes with its last message, after which GetInApps answers nullopt and no longer an
  // empty list.
  if (found != _entries.end() && std::erase(found->InApps, inApp) && found->InApps.empty()) _entries.erase(found);
}

void CachedInAppsInfoProvider::Remove(const InAppsConditionalTrigger& trigger) {
  std::erase_if(_entries, [&](auto& entry) { return entry.Trigger == trigger; });
}

InAppRef CachedInAppsInfoProvider::FindById(std::int64_t inAppId) const {
  auto all = GetAllInApps();
  auto found = std::ranges::find(all, inAppId, &ActiveInAppInfo::Id);
  // Null when the id is unknown; with duplicates the one in the earliest entry wins.
  return found == all.end() ? nullptr : *found;
}

std::optional<InAppList> CachedInAppsInfoProvider::GetInApps(const InAppsConditionalTrigger& trigger) const {
  auto found = std::ranges::find(_entries, trigger, &Entry::Trigger);
  if (found == _entries.end()) return std::nullopt;
  return ByPriority(found->InApps);
}

std::vector<InAppsConditionalTrigger> CachedInAppsInfoProvider::GetCachedTriggers() const {
  std::vector<InAppsConditionalTrigger> triggers;
  for (auto& entry : _entries) {
    if (entry.Trigger.Trigger != InAppsTrigger::OpenInapp) triggers.push_back(entry.Trigger);
  }
  return triggers;
}

InAppList CachedInAppsInfoProvider::GetCachedInApps() const {
  auto inApps = GetAllInApps();
  std::erase_if(inApps, [](auto& inApp) { return inApp->Trigger.Trigger == InAppsTrigger::OpenInapp; });
  return ByPriority(inApps);
}

InAppList CachedInAppsInfoProvider::GetAllInApps() const {
  InAppList all;
  for (auto& entry : _entries) all.insert(all.end(), entry.InApps.begin(), entry.InApps.end());
  return all;
}

InAppList InAppsJourneyStorage::TakeInApps(const InAppsConditionalTrigger& trigger) {
  using enum InAppsTrigger;
  auto kind = trigger.Trigger;
  // Tested before the exchange, which empties the storage in the same step that returns its
  // messages.
  if (kind != AfterPurchase && kind != ConditionalLogin && kind != ConditionalBackToMap) return {};
  return std::exchange(_inApps, {});
}

}  // namespace Features::Offers

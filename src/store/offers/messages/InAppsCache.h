#pragma once
#include "base/Object.h"
#include "store/offers/messages/InAppData.h"

namespace Features::Offers {

/// The messages that were fetched and are not queued yet, by their triggers.
class CachedInAppsInfoProvider : public Object {
 public:
  /// Without messages the trigger is still known to have been fetched.
  void Add(const InAppsConditionalTrigger& trigger, const InAppList& inApps);
  void Remove(const InAppRef& inApp);
  void Remove(const InAppsConditionalTrigger& trigger);
  void RemoveAll() { _entries.clear(); }

  InAppRef FindById(std::int64_t inAppId) const;
  /// The messages stand by their priority. None where the trigger isn't cached.
  std::optional<InAppList> GetInApps(const InAppsConditionalTrigger& trigger) const;
  // These two leave out the messages that only a button opens.
  std::vector<InAppsConditionalTrigger> GetCachedTriggers() const;
  InAppList GetCachedInApps() const;  ///< by their priority
  InAppList GetAllInApps() const;

 private:
  struct Entry {
    InAppsConditionalTrigger Trigger;
    InAppList InApps;
  };
  std::vector<Entry> _entries;
};

/// Pushed messages wait here for a moment at which they may be shown.
class InAppsJourneyStorage : public Object {
 public:
  void AddInApp(InAppRef inApp) { _inApps.push_back(std::move(inApp)); }
  /// Hands them over after a purchase, at the login and back on the map; at any other trigger they stay.
  InAppList TakeInApps(const InAppsConditionalTrigger& trigger);
  void Clear() { _inApps.clear(); }

 private:
  InAppList _inApps;
};

}  // namespace Features::Offers

#pragma once
#include "base/Container.h"
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/player/storage/DataProvider.h"
#include "common/time/ITimeService.h"
#include "store/offers/messages/InAppObservers.h"

// What the device keeps of messages. Both records are written when the game is paused or quits.

namespace Features::Offers {

struct InAppRecordNeeds {
  Named<Common::IDataProvider, Common::DataProviderId::SegmentConfig> Store;
  Ref<Common::ITimeService> Time;
  Ref<Common::IApplicationLifecycleNotifier> Lifecycle;
};

struct InAppsConfigData {
  InAppList ActiveInAppInfoList;
  InAppList Unsettled;
  static void Describe(Fields<InAppsConfigData>& f);
};

/// The backups: plain messages that are active. They bring their badges back after a restart, and stand in for a
/// server that doesn't answer.
class StoredInAppsProvider : public Object {
 public:
  static constexpr auto Name = "inapps_backup";

  StoredInAppsProvider(InAppRecordNeeds needs, Ref<InAppsObserver> observer);

  InAppList GetStoredInApps() const { return _data.ActiveInAppInfoList; }
  // These two find only what may be shown offline.
  InAppList FindByIds(const std::vector<std::int64_t>& inAppIds) const;
  InAppList FindByTrigger(const InAppsConditionalTrigger& trigger) const;

  /// Reward messages whose collection has begun and got no answer. The server may count them as collected and list
  /// them no more, so they are shown again from here. A change is written at once.
  InAppList GetUnsettled() const { return _data.Unsettled; }
  /// False while the disk doesn't take it.
  bool SetUnsettled(const InAppRef& inApp, bool isUnsettled);

 private:
  void AddInApp(const InAppRef& inApp);
  void RemoveInApp(const InAppRef& inApp);
  InAppList FindOffline(const std::function<bool(const ActiveInAppInfo&)>& fits) const;
  void SaveConfig() const { _use.Store->Set(Name, _data); }

  InAppRecordNeeds _use;
  InAppsConfigData _data;
  std::vector<Subscription> _subscriptions;
};

struct InAppViewInfo {
  double ViewTimestamp = 0;
  bool WasViewSend = false;  ///< the server knows of it, or needn't
  static void Describe(Fields<InAppViewInfo>& f);
};

struct InAppViewInfosData {
  std::int64_t Id = 0;
  std::vector<InAppViewInfo> ViewInfos;  ///< the oldest first
  static void Describe(Fields<InAppViewInfosData>& f);
};

struct InAppsViewInfosConfigData {
  std::vector<InAppViewInfosData> ViewInfosList;
  static void Describe(Fields<InAppsViewInfosConfigData>& f);
};

/// Each showing of each message: for its cooldown, and until the server has been told.
class InAppsViewInfoProvider : public Object {
 public:
  static constexpr auto Name = "inapps_view_infos_backup";
  static constexpr double ViewedInfoInCache = 7 * 86'400;  ///< seconds for which a reported view is kept

  explicit InAppsViewInfoProvider(InAppRecordNeeds needs);

  bool CanShowMessage(const ActiveInAppInfo& inApp) const;
  void AddViewInfo(const ActiveInAppInfo& inApp, bool wasViewSend = false);
  /// An id for each view that isn't reported.
  std::vector<std::int64_t> GetNotViewedInAppIds() const;
  /// Marks one view for each id.
  void UpdateViewedInApps(const std::vector<std::int64_t>& ids);
  void Clear() { _data = {}; }

 private:
  InAppRecordNeeds _use;
  InAppsViewInfosConfigData _data;
  std::vector<Subscription> _subscriptions;
};

}  // namespace Features::Offers

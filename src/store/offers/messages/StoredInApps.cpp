/*
 * Keeps two records in the device's store: the backups of active messages together with unsettled
 * rewards, and the times at which messages were shown. Each provider reads its record in its
 * constructor, drops what is out of date and from then on works on the copy in memory. That copy
 * goes back to the store when the game is paused or quits; only SetUnsettled writes at once. The
 * backups follow the observer's events, while the views change through direct calls.
 */
#include "store/offers/messages/StoredInApps.h"

namespace Features::Offers {

// The strings here and in the Describe methods below name the fields in the stored record, so
// renaming one loses what devices already hold under the old name.
void InAppViewInfo::Describe(Fields<InAppViewInfo>& f) {
  f("view_timestamp", &InAppViewInfo::ViewTimestamp);
  f("was_view_send", &InAppViewInfo::WasViewSend);
}

void InAppViewInfosData::Describe(Fields<InAppViewInfosData>& f) {
  f("id", &InAppViewInfosData::Id);
  f("view_infos", &InAppViewInfosData::ViewInfos);
}

void InAppsViewInfosConfigData::Describe(Fields<InAppsViewInfosConfigData>& f) {
  f("view_infos", &InAppsViewInfosConfigData::ViewInfosList);
}

void InAppsConfigData::Describe(Fields<InAppsConfigData>& f) {
  f("inapps", &InAppsConfigData::ActiveInAppInfoList);
  f("unsettled", &InAppsConfigData::Unsettled, Write::NotNull);
}

static std::vector<Subscription> WhenGameIsLeft(Common::IApplicationLifecycleNotifier& lifecycle,
                                                std::function<void()> save) {
  std::vector<Subscription> both;
  both.push_back(lifecycle.ApplicationPauses.Subscribe([save](bool isPaused) {
    // The event also comes with false, when the player returns, and then there is nothing to
    // write.
    if (isPaused) save();
  }));
  both.push_back(lifecycle.ApplicationQuit.Subscribe(save));
  return both;
}

// Compares ids and not pointers, since a message read from the store is another object than the
// same message from the server. The count tells SetUnsettled whether the message was listed.
static size_t EraseById(InAppList& list, std::int64_t id) {
  return std::erase_if(list, [id](auto& inApp) { return inApp->Id() == id; });
}

// ---- the backups

StoredInAppsProvider::StoredInAppsProvider(InAppRecordNeeds needs, Ref<InAppsObserver> observer)
    : _use(std::move(needs)),
      _data(_use.Store->Get<InAppsConfigData>(Name).value_or(InAppsConfigData())),
      _subscriptions(WhenGameIsLeft(*_use.Lifecycle, [this] { SaveConfig(); })) {
  double now = _use.Time->GetCurrentTime();
  // The null test guards the dereference after it. At clock 1000 a message cached until 1000 goes
  // and one cached until 1001 stays. Unsettled messages lose only their null entries, whatever
  // their age.
  std::erase_if(_data.ActiveInAppInfoList, [now](auto& inApp) { return !inApp || inApp->TimeToBeCachedInSec <= now; });
  std::erase(_data.Unsettled, nullptr);
  _subscriptions.push_back(observer->InAppActivated.Subscribe([this](InAppRef inApp) { AddInApp(inApp); }));
  _subscriptions.push_back(observer->InAppRemoved.Subscribe([this](InAppRef inApp) { RemoveInApp(inApp); }));
}

void StoredInAppsProvider::AddInApp(const InAppRef& inApp) {
  // Removing first keeps one entry for each id, with the newest object at the end of the list.
  RemoveInApp(inApp);
  if (inApp->RawData.GetMessageType() == InAppsMessageType::UniPopup) _data.ActiveInAppInfoList.push_back(inApp);
}

void StoredInAppsProvider::RemoveInApp(const InAppRef& inApp) { EraseById(_data.ActiveInAppInfoList, inApp->Id()); }

InAppList StoredInAppsProvider::FindOffline(const std::function<bool(const ActiveInAppInfo&)>& fits) const {
  // A copy, so that filtering leaves the record itself untouched.
  auto found = _data.ActiveInAppInfoList;
  std::erase_if(found, [&](auto& inApp) { return !inApp->Configuration().ShowInOffline || !fits(*inApp); });
  return found;
}

InAppList StoredInAppsProvider::FindByIds(const std::vector<std::int64_t>& inAppIds) const {
  // The result has the order of the backups, not of the ids, and an id given twice still finds its
  // message once.
  return FindOffline([&](auto& inApp) { return std::ranges::count(inAppIds, inApp.Id()) > 0; });
}

InAppList StoredInAppsProvider::FindByTrigger(const InAppsConditionalTrigger& trigger) const {
  return FindOffline([&](auto& inApp) { return inApp.Trigger == trigger; });
}

bool StoredInAppsProvider::SetUnsettled(const InAppRef& inApp, bool isUnsettled) {
  bool wasUnsettled = EraseById(_data.Unsettled, inApp->Id()) > 0;
  if (isUnsettled) _data.Unsettled.push_back(inApp);
  // Besides a real change, an earlier failed write is a reason to save, so calling again with the
  // same value works as a retry. Once a write has succeeded, the same call writes nothing.
  if (isUnsettled != wasUnsettled || _use.Store->FailureOf(Name)) SaveConfig();
  return !_use.Store->FailureOf(Name);
}

// ---- the views

InAppsViewInfoProvider::InAppsViewInfoProvider(InAppRecordNeeds needs)
    : _use(std::move(needs)),
      _data(_use.Store->Get<InAppsViewInfosConfigData>(Name).value_or(InAppsViewInfosConfigData())),
      _subscriptions(WhenGameIsLeft(*_use.Lifecycle, [this] { _use.Store->Set(Name, _data); })) {
  double oldest = _use.Time->GetCurrentTime() - ViewedInfoInCache;
  for (auto& record : _data.ViewInfosList) {
    // Unreported views stay however old they are, because GetNotViewedInAppIds still has to list
    // them for the server.
    std::erase_if(record.ViewInfos, [oldest](auto& view) { return view.WasViewSend && view.ViewTimestamp <= oldest; });
  }
  // CanShowMessage reads the last view of a record without checking for one, so no record may stay
  // empty.
  std::erase_if(_data.ViewInfosList, [](auto& record) { return record.ViewInfos.empty(); });
}

bool InAppsViewInfoProvider::CanShowMessage(const ActiveInAppInfo& inApp) const {
  auto record = std::ranges::find(_data.ViewInfosList, inApp.Id(), &InAppViewInfosData::Id);
  if (record == _data.ViewInfosList.end()) return true;
  // Whole seconds only: a cooldown of 90500 ms counts as 90 s, so a message last shown at 1000 may
  // be shown again from 1090.
  int cooldown = inApp.Configuration().ClientCooldown / 1000;
  return _use.Time->GetCurrentTime() - record->ViewInfos.back().ViewTimestamp >= cooldown;
}

void InAppsViewInfoProvider::AddViewInfo(const ActiveInAppInfo& inApp, bool wasViewSend) {
  auto& records = _data.ViewInfosList;
  auto found = std::ranges::find(records, inApp.Id(), &InAppViewInfosData::Id);
  // A new record gets its first view on the next line, so it is never left empty. Appending keeps
  // the newest view last, where CanShowMessage looks for it.
  auto& record = found == records.end() ? records.emplace_back(inApp.Id()) : *found;
  record.ViewInfos.push_back({_use.Time->GetCurrentTime(), wasViewSend});
}

std::vector<std::int64_t> InAppsViewInfoProvider::GetNotViewedInAppIds() const {
  std::vector<std::int64_t> ids;
  for (auto& record : _data.ViewInfosList) {
    // Repeats the id once for each unreported view: two such views of message 7 add 7, 7.
    ids.insert(ids.end(), size_t(std::ranges::count(record.ViewInfos, false, &InAppViewInfo::WasViewSend)), record.Id);
  }
  return ids;
}

void InAppsViewInfoProvider::UpdateViewedInApps(const std::vector<std::int64_t>& ids) {
  for (auto id : ids) {
    auto record = std::ranges::find(_data.ViewInfosList, id, &InAppViewInfosData::Id);
    if (record == _data.ViewInfosList.end()) continue;
    // Takes the oldest unreported view. With ids 7, 7 and a third view added after the list was
    // made, that third one stays unreported and goes into the next list.
    auto view = std::ranges::find(record->ViewInfos, false, &InAppViewInfo::WasViewSend);
    if (view != record->ViewInfos.end()) view->WasViewSend = true;
  }
}

}  // namespace Features::Offers

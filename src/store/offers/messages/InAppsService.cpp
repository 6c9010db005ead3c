/*
 * Takes messages from the server to the queue out of which they are shown. A fetch for a trigger
 * turns the server's records into ActiveInAppInfo objects and caches them; QueueInApps later moves
 * them into the queue, together with pushed and unsettled ones, and GetNextInAppInQueue hands them
 * out singly. Server calls run on tokens linked to _run, which Restart cancels when the user
 * changes. That is why GetInAppsForEvent looks at its token after each wait, before it touches the
 * cache.
 */
#include "store/offers/messages/InAppsService.h"

#include "common/texts/UpperCaseGuid.h"
#include "session/push/api/IMessagingService.h"
#include "store/offers/api/OffersFlags.h"

namespace Features::Offers {

static std::vector<InApp> ServerRecordsOf(const InAppList& inApps) {
  std::vector<InApp> records;
  for (auto& inApp : inApps) records.push_back(inApp->InApp);
  return records;
}

Task<> InAppsService::Initialize() {
  _userChanged = _use.Sessions->UserChanged.Subscribe(this, [this](const std::string&) { Restart(); });
  SetInAppsAsViewed({}).Forget();  // the start doesn't wait for a server
  return {};
}

bool InAppsService::IsFeatureAvailable() const { return _use.Flags->IsActiveFeature(Common::FeaturesID::InApps); }

void InAppsService::Restart() {
  _logger->Debug("User was changed. Reload InApps service started");
  // Stops the calls made for the former user; the new source gives later calls a token that isn't
  // cancelled.
  std::exchange(_run, {}).Cancel();
  // Copied before the cache is emptied, since the observers are told of the removals last and
  // should find cache, journey and queue already cleared.
  auto cached = _use.Cache->GetAllInApps();
  _use.Cache->RemoveAll();
  _use.Journey->Clear();
  _queue.clear();
  _taken.clear();
  Restarted();
  for (auto& inApp : cached) _use.Observer->InAppRemoved(inApp);
  for (auto& inApp : _use.Stored->GetStoredInApps()) _use.Observer->InAppRemoved(inApp);
  // Without this the next login online would queue the former user's unsettled messages.
  for (auto& inApp : _use.Stored->GetUnsettled()) _use.Stored->SetUnsettled(inApp, false);
}

void InAppsService::Erase() {
  Restart();
  // Restart leaves the views alone, so a mere change of the user keeps them.
  _use.Views->Clear();
}

// ---- the server

template <class T>
Task<std::optional<ResultOrUnit<T>>> InAppsService::ExecuteInAppsAsync(const char* method, Task<T> call) {
  try {
    if constexpr (std::is_void_v<T>) {
      co_await std::move(call);
      // A call without a result still has to differ from a failed one, so success is a Unit and
      // not nullopt.
      co_return Unit();
    } else {
      co_return co_await std::move(call);
    }
  } catch (const OperationCanceled&) {  // no fault
  } catch (const Error&) {
    _logger->Warning(std::string("Api method ") + method + " failed", std::current_exception());
  }
  // Cancelled and failed calls both end here; a caller that must tell them apart looks at its
  // token.
  co_return std::nullopt;
}

auto InAppsService::GetAllInApps(CancellationToken token) -> Task<Fetched> {
  return ExecuteInAppsAsync("GetInApps", _use.Client->GetInApps(UntilRestart(std::move(token))));
}

Task<std::vector<InApp>> InAppsService::GetInAppsByIds(std::vector<std::int64_t> ids, CancellationToken token) {
  token = UntilRestart(token);
  auto fetched = co_await ExecuteInAppsAsync("GetInAppsByIds", _use.Client->GetInAppsByIds(ids, token));
  // Without this check a cancelled call would be answered from the backups as if it had failed. An
  // empty answer from the server is a success and stays empty.
  if (token.IsCancelled()) co_return {};
  co_return fetched ? *fetched : ServerRecordsOf(_use.Stored->FindByIds(ids));
}

auto InAppsService::GetInAppsForEvent(InAppsConditionalTrigger trigger, CancellationToken token) -> Task<Fetched> {
  token = UntilRestart(token);
  auto eventName = ToLowerCamelCase(ToText(trigger.Trigger));
  auto fetched = co_await ExecuteInAppsAsync(
      "GetInAppsForEvent", _use.Client->GetInAppsForEvent(eventName, trigger.Condition.value_or(""), token));
  // A failed login leaves before RemoveInApps, so what is cached for it stays.
  if (token.IsCancelled() || (!fetched && trigger.Trigger == InAppsTrigger::ConditionalLogin)) co_return std::nullopt;

  // Add appends, so the former messages have to go first. They go after the fetch and not before
  // it, which keeps them usable while the server is asked.
  RemoveInApps(trigger);
  if (!fetched) fetched = ServerRecordsOf(_use.Stored->FindByTrigger(trigger));
  auto inApps = CreateActiveInApps(trigger, eventName, *fetched);
  auto connected = co_await ProcessInAppCta(inApps, token);
  // The user may have changed during the second wait too; without this check the messages would
  // land in the cache that Restart has just emptied.
  if (token.IsCancelled()) co_return std::nullopt;
  _use.Cache->Add(trigger, inApps);
  // The caller gets both kinds in one list, while the cache holds the connected ones under
  // OpenInapp.
  fetched->insert(fetched->end(), connected.begin(), connected.end());
  co_return fetched;
}

/// Fetches and caches the messages that the buttons of these open.
Task<std::vector<InApp>> InAppsService::ProcessInAppCta(InAppList inApps, CancellationToken token) {
  std::vector<std::int64_t> ids;
  for (auto& inApp : inApps) {
    for (auto& [button, index] : inApp->Assets().ConvertToList()) {
      // Two buttons that open message 7 ask the server for it once.
      bool isNew = !std::ranges::count(ids, button.ConnectedInAppId);
      if (button.ActionType == InAppActionType::OpenOtherInApp && isNew) ids.push_back(button.ConnectedInAppId);
    }
  }
  if (ids.empty()) co_return {};
  auto fetched = co_await GetInAppsByIds(ids, token);
  InAppsConditionalTrigger opened{InAppsTrigger::OpenInapp};
  for (auto& inApp : CreateActiveInApps(opened, "", fetched)) {
    // Nothing else takes these out of the cache, and the first of an id is the one that is found.
    if (auto former = _use.Cache->FindById(inApp->Id()); former && former->Trigger == opened)
      _use.Cache->Remove(former);
    _use.Cache->Add(opened, {inApp});
  }
  co_return fetched;
}

InAppRef InAppsService::CreateActiveInApp(const InAppsConditionalTrigger& trigger, const std::string& triggerName,
                                          const InApp& inApp) const {
  auto rawData = ReadRawData(inApp);
  if (!rawData) return nullptr;
  double now = _use.Time->GetCurrentTime();
  // The integer division drops the fraction: an Expiration of 1'000'900 gives 1000, which at a
  // time of 400 leaves 600 seconds.
  double timeToLive = double(inApp.Expiration / 1000) - now;
  // The plain timeToLive is passed on as it is, but the end of keeping is clamped: at a time of
  // 400, 200'000 seconds are cut to 86'400 and give 86'800, while -50 gives 400.
  return std::make_shared<ActiveInAppInfo>(inApp, timeToLive, now + std::clamp(timeToLive, 0.0, InAppsMaxTimeToLive),
                                           Common::Messaging::KeyHashOf(triggerName + trigger.Condition.value_or("")),
                                           std::move(*rawData), trigger, Common::NewUpperCaseGuid());
}

InAppList InAppsService::CreateActiveInApps(const InAppsConditionalTrigger& trigger, const std::string& triggerName,
                                            const std::vector<InApp>& inApps) const {
  InAppList made;
  for (auto& inApp : inApps) {
    // A message with broken data is left out, and the rest of the batch goes on.
    if (auto active = CreateActiveInApp(trigger, triggerName, inApp)) made.push_back(std::move(active));
  }
  return made;
}

Task<> InAppsService::SetInAppsAsViewed(CancellationToken token) {
  auto ids = _use.Views->GetNotViewedInAppIds();
  if (ids.empty()) co_return;
  auto reported = co_await ExecuteInAppsAsync("SetInAppsAsViewedByIds",
                                              _use.Client->SetInAppsAsViewedByIds(ids, UntilRestart(token)));
  // Marks just the ids that were sent: views added during the wait, or a report that failed, are
  // left for a later call.
  if (reported) _use.Views->UpdateViewedInApps(ids);
}

Task<InAppsUserReactionAnswer> InAppsService::SendUserReaction(InAppsUserReactionSendData data,
                                                               CancellationToken token) {
  InAppsUserReactionAnswer answer;
  try {
    auto result = co_await _use.Client->SendUserReaction(data.Id, data.Action, data.ActionValue, UntilRestart(token));
    // An accepted reaction without a body gets a default result, so that Result is set whenever
    // the call succeeds.
    answer.Result = result.value_or(Zeb::InApps::ActionResult());
  } catch (const OperationCanceled&) {  // no fault
  } catch (const Error& error) {
    _logger->Warning("Api method SendUserReaction failed", std::current_exception());
    constexpr int kRefusals[] = {400, 403, 404, 409, 410};  // the other statuses say nothing of this message
    auto* response = dynamic_cast<const Http::ApiResponseException*>(&error);
    // An error that carries no response leaves this false, as does a status of 500; a 409 makes it
    // true.
    answer.IsRefused = response && std::ranges::count(kRefusals, response->Response.StatusCode);
  }
  co_return answer;
}

Task<> InAppsService::LogUserReaction(InAppsUserReactionLogData data, CancellationToken token) {
  co_await ExecuteInAppsAsync("LogUserReaction", _use.Client->LogUserReaction(data.Id, data.CtaId, data.ActionId,
                                                                              data.Value, UntilRestart(token)));
}

// ---- the queue

bool InAppsService::IsQueued(const ActiveInAppInfo& inApp) const {
  // Compared by id, because the same message fetched twice is two objects.
  return std::ranges::count(_queue, inApp.Id(), &ActiveInAppInfo::Id) > 0;
}

void InAppsService::AddInAppToSequence(const InAppRef& inApp) {
  if (!inApp || inApp->RawData.GetMessageType() == InAppsMessageType::None) return;
  // Messages that act by themselves could open each other without end, and the player can't close them.
  if (inApp->IsAutomaticExecutable() && _taken.contains(inApp->Id())) return;
  if (!IsQueued(*inApp) && _use.Views->CanShowMessage(*inApp)) _queue.push_back(inApp);
}

/// A message that the server no longer lists for its trigger loses its backup and its badge.
void InAppsService::RemoveUnusedBackups(const InAppsConditionalTrigger& trigger) const {
  auto cached = _use.Cache->GetInApps(trigger);
  // Nullopt means that the trigger isn't cached, which says nothing about its backups. An empty
  // list means that no message is listed, and then the trigger's backups are all reported as
  // removed.
  if (!cached) return;
  for (auto& backup : _use.Stored->GetStoredInApps()) {
    bool isListed = std::ranges::count(*cached, backup->Id(), &ActiveInAppInfo::Id) > 0;
    if (backup->Trigger == trigger && !isListed) _use.Observer->InAppRemoved(backup);
  }
}

void InAppsService::QueueInApps(const std::vector<InAppsConditionalTrigger>& triggers) {
  for (auto& trigger : triggers) trigger.Trigger == InAppsTrigger::All ? QueueAllInApps() : QueueInApp(trigger);
}

void InAppsService::QueueInApp(const InAppsConditionalTrigger& trigger) {
  if (trigger.Trigger == InAppsTrigger::ConditionalLogin && _use.Online->IsOnline()) {
    // These go in ahead of the cached ones, so a message that is in both is queued as the
    // unsettled object and AddInAppToSequence turns the other away.
    for (auto& inApp : _use.Stored->GetUnsettled()) {
      // Whatever its cooldown says, but once: one that is skipped for its look stays unsettled.
      if (!IsQueued(*inApp) && !_taken.contains(inApp->Id())) _queue.push_back(inApp);
    }
  }
  // Has to come before RemoveInApps, as it compares the backups with the cached list.
  RemoveUnusedBackups(trigger);
  for (auto& inApp : _use.Cache->GetInApps(trigger).value_or(InAppList())) AddInAppToSequence(inApp);
  RemoveInApps(trigger);
  for (auto& inApp : _use.Journey->TakeInApps(trigger)) AddInAppToSequence(inApp);
}

void InAppsService::QueueAllInApps() {
  for (auto& trigger : _use.Cache->GetCachedTriggers()) RemoveUnusedBackups(trigger);
  // A copy sorted across the triggers, so the removal below doesn't disturb the loop. Messages
  // that a button opens aren't in it and stay cached for AddAdditionalInAppInQueue.
  for (auto& inApp : _use.Cache->GetCachedInApps()) {
    AddInAppToSequence(inApp);
    _use.Cache->Remove(inApp);
  }
}

Task<> InAppsService::AddAdditionalInAppInQueue(std::int64_t inAppId, CancellationToken token) {
  // It isn't taken out of the cache, so the button can find it there again.
  if (auto cached = _use.Cache->FindById(inAppId)) co_return AddInAppToSequence(cached);
  auto fetched = co_await GetInAppsByIds({inAppId}, token);
  if (!fetched.empty()) AddInAppToSequence(CreateInAppForTrigger(fetched.front(), InAppsTrigger::OpenInapp));
}

InAppRef InAppsService::GetNextInAppInQueue() {
  // Looks for the first message that may go now. With a reward at the front and a plain message
  // behind it, the plain one is handed out while the record may still be replaced, and the reward
  // keeps its place.
  auto next = std::ranges::find_if(
      _queue, [this](auto& inApp) { return !inApp->HasReward() || !_use.Sync->MayReplaceRecord(); });
  if (next == _queue.end()) {
    // Reached with an empty queue, but also when just held-back rewards are left. Either way the
    // round is over, and messages that act by themselves may be queued again.
    _taken.clear();
    return nullptr;
  }
  auto inApp = *next;
  _taken.insert(inApp->Id());
  _queue.erase(next);
  return inApp;
}

}  // namespace Features::Offers

#pragma once
#include <set>

#include "base/Log.h"
#include "base/SharedTask.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/session/Session.h"
#include "common/startup/Initialize.h"
#include "session/compliance/api/IPlayerTraces.h"
#include "session/sync/api/Sync.h"
#include "store/offers/clients/InAppsClient.h"
#include "store/offers/messages/InAppsCache.h"
#include "store/offers/messages/StoredInApps.h"

namespace Features::Offers {

struct InAppsUserReactionSendData {
  std::int64_t Id = 0;
  std::string Action;
  std::int32_t ActionValue = 0;
};

struct InAppsUserReactionLogData {
  std::int64_t Id = 0;
  std::int32_t CtaId = 0, ActionId = 0;
  std::string Value;
};

struct InAppsUserReactionAnswer {
  std::optional<Zeb::InApps::ActionResult> Result;  ///< the server has accepted it
  bool IsRefused = false;                           ///< with neither, nobody knows what the server has done
};

/// Fetches messages, keeps them by their triggers, and lines them up to be shown. A call that fails is logged, never
/// thrown. A change of the user forgets everything.
class InAppsService : public Object, public Common::IBootstrapInitialize, public Compliance::IPlayerTraces {
 public:
  static constexpr double InAppsMaxTimeToLive = 86'400;  ///< seconds for which a fetched message is kept

  struct Needs {
    Ref<Zeb::InApps::InAppsClient> Client;
    Ref<InAppsObserver> Observer;
    Ref<Common::ISegmentationProvider> Flags;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Common::ITimeService> Time;
    Ref<Common::IUserSessionNotifier> Sessions;
    Ref<InAppsJourneyStorage> Journey;
    Ref<CachedInAppsInfoProvider> Cache;
    Ref<StoredInAppsProvider> Stored;
    Ref<InAppsViewInfoProvider> Views;
    Lazy<Common::ISyncService> Sync;
  };
  explicit InAppsService(Needs needs) : _use(std::move(needs)) {}

  Task<> Initialize() override;
  void Erase() override;
  bool IsFeatureAvailable() const;

  /// Everything was forgotten: the messages so far were another user's.
  Event<> Restarted;

  // ---- the server

  using Fetched = std::optional<std::vector<InApp>>;
  /// None when the call fails. Nothing is cached.
  Task<Fetched> GetAllInApps(CancellationToken token);
  /// Takes them from the backups when the call fails.
  Task<std::vector<InApp>> GetInAppsByIds(std::vector<std::int64_t> ids, CancellationToken token);
  /// Caches the trigger's messages, and those that their buttons open. When the call fails the backups stand in, except
  /// at the login, whose backups are cached from the start on.
  Task<Fetched> GetInAppsForEvent(InAppsConditionalTrigger trigger, CancellationToken token);
  /// Reports the views that the server doesn't know of.
  Task<> SetInAppsAsViewed(CancellationToken token);
  Task<InAppsUserReactionAnswer> SendUserReaction(InAppsUserReactionSendData data, CancellationToken token);
  Task<> LogUserReaction(InAppsUserReactionLogData data, CancellationToken token);

  // ---- the queue

  /// Moves the triggers' messages from the cache into the queue.
  void QueueInApps(const std::vector<InAppsConditionalTrigger>& triggers);
  /// Serves a button that opens another message.
  Task<> AddAdditionalInAppInQueue(std::int64_t inAppId, CancellationToken token);
  /// None at its end. Rewards stay in it while the sync may still replace the record that they would go into.
  InAppRef GetNextInAppInQueue();
  void TriggerInApp(const InAppRef& inApp) const { _use.Observer->InAppPrepared(inApp); }

  /// None for a message whose data is broken.
  InAppRef CreateInAppForTrigger(const InApp& inApp, InAppsTrigger trigger) const {
    return CreateActiveInApp({trigger}, "", inApp);
  }
  void RemoveInApps(const InAppsConditionalTrigger& trigger) const { _use.Cache->Remove(trigger); }

 private:
  CancellationToken UntilRestart(CancellationToken token) const {
    return GetLinkedToken(std::move(token), _run.Token());
  }
  /// None when the call has failed.
  template <class T>
  Task<std::optional<ResultOrUnit<T>>> ExecuteInAppsAsync(const char* method, Task<T> call);
  InAppRef CreateActiveInApp(const InAppsConditionalTrigger& trigger, const std::string& triggerName,
                             const InApp& inApp) const;
  InAppList CreateActiveInApps(const InAppsConditionalTrigger& trigger, const std::string& triggerName,
                               const std::vector<InApp>& inApps) const;
  Task<std::vector<InApp>> ProcessInAppCta(InAppList inApps, CancellationToken token);

  void QueueInApp(const InAppsConditionalTrigger& trigger);
  void QueueAllInApps();
  void AddInAppToSequence(const InAppRef& inApp);
  bool IsQueued(const ActiveInAppInfo& inApp) const;
  void RemoveUnusedBackups(const InAppsConditionalTrigger& trigger) const;
  void Restart();

  Needs _use;
  InAppList _queue;
  std::set<std::int64_t> _taken;  // the ids that have left the queue since it last ran out
  CancellationSource _run;
  Subscription _userChanged;
  Ref<ILogger> _logger = GetLogger<InAppsService>();
};

}  // namespace Features::Offers

#pragma once
#include "events/contests/api/IContestsEventsDispatcher.h"
#include "session/push/api/IMessagingService.h"

namespace Common::Contests {

/// Subscribes to the pushes as soon as the push line is made.
class ContestsEventsDispatcher : public Object,
                                 public IContestsEventsDispatcher,
                                 public Messaging::IMessagingAdapterUser {
 public:
  void Initialize(Ref<Zeb::MessagingAdapter::IMessagingAdapter> adapter) override;
  void Dispose() override;

 private:
  std::vector<Ref<IDisposable>> _subscriptions;
};

}  // namespace Common::Contests

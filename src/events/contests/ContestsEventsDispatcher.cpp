#include "events/contests/ContestsEventsDispatcher.h"

#include "net/realtime/messaging/IMessagingAdapter.h"

namespace Common::Contests {

void ContestsEventsDispatcher::Initialize(Ref<Zeb::MessagingAdapter::IMessagingAdapter> adapter) {
  auto relay = [&]<class T>(const char* type, Event<const T&>& event) {
    _subscriptions.push_back(adapter->Subscribe<T>(type, [&event](const T& payload) { event.SafeInvoke(payload); }));
  };
  relay("contest-board-service.score-update", ScoreUpdated);
  relay("contest-board-service.threshold-reached", ThresholdReached);
  relay("contest-reward-service.run-completed", RunCompleted);
}

void ContestsEventsDispatcher::Dispose() {
  for (auto& subscription : std::exchange(_subscriptions, {})) subscription->Dispose();
}

}  // namespace Common::Contests

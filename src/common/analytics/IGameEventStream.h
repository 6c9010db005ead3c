#pragma once
#include "base/Cancellation.h"
#include "base/Task.h"
#include "common/analytics/Event.h"

namespace Common {

/// For the few events that the services count: gems, dice, decorations, ended levels. Each is posted at once.
class IGameEventStream {
 public:
  virtual ~IGameEventStream() = default;
  /// The event is the player's when there is a user id, else nobody's.
  virtual void SendAsync(EventStream::Event event) = 0;
  /// Dropped when there is no user id.
  virtual void SendAuthorized(EventStream::Event event) = 0;
  virtual void SendUnauthorized(EventStream::Event event) = 0;
  virtual void Flush() = 0;
  virtual bool HasUnsyncedEvent() = 0;
};

/// A feature's call isn't made, because the service lacks the events that it depends on.
class GameEventStreamNotSyncException : public Error {
  using Error::Error;
};

/// Whether the services have all events, within the time. Where it had to wait, it gives them two more seconds to count
/// them. The types stand in the warning.
Task<bool> WaitUntilSync(Ref<IGameEventStream> stream, std::vector<std::string> eventTypes, CancellationToken token,
                         std::int32_t timeoutMs = 3000);

}  // namespace Common

#pragma once
#include "common/analytics/Event.h"

namespace Common {

/// Where features report what happens. With `saveToLogs` the support finds the event in its log too.
class IAnalyticsStream {
 public:
  virtual ~IAnalyticsStream() = default;
  /// The event is the player's when there is a user id, else nobody's.
  virtual void SendAsync(EventStream::Event event, bool saveToLogs = true) = 0;
  /// Dropped when there is no user id.
  virtual void SendAuthorized(EventStream::Event event, bool saveToLogs = true) = 0;
  virtual void SendUnauthorized(EventStream::Event event, bool saveToLogs = true) = 0;
  /// The event is the player's while somebody is logged in.
  virtual void SendAsyncByLogin(EventStream::Event event, bool saveToLogs = true) = 0;
  /// What was sent leaves the device now and not with the next batch.
  virtual void Flush() = 0;
};

}  // namespace Common

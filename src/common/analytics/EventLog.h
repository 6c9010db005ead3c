/*
 * Records events in memory in place of both stream interfaces, so one object can be handed to code
 * that needs either. All send methods append to the same list, which keeps the order of calls but
 * not which method was used or the saveToLogs flag.
 */
#pragma once
#include "base/Object.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/analytics/IGameEventStream.h"

namespace Common {

/// For tests: all that was sent.
struct EventLog : Object, IAnalyticsStream, IGameEventStream {
  std::vector<EventStream::Event> Events;
  void SendAsync(EventStream::Event event, bool) override { Events.push_back(std::move(event)); }
  void SendAuthorized(EventStream::Event event, bool) override { Events.push_back(std::move(event)); }
  void SendUnauthorized(EventStream::Event event, bool) override { Events.push_back(std::move(event)); }
  void SendAsyncByLogin(EventStream::Event event, bool) override { Events.push_back(std::move(event)); }
  void SendAsync(EventStream::Event event) override { Events.push_back(std::move(event)); }
  void SendAuthorized(EventStream::Event event) override { Events.push_back(std::move(event)); }
  void SendUnauthorized(EventStream::Event event) override { Events.push_back(std::move(event)); }
  // Nothing is ever pending, so WaitUntilSync returns true at once, without its delays.
  bool HasUnsyncedEvent() override { return false; }
  // This one override serves both interfaces, as each declares a Flush of its own.
  void Flush() override {}
  std::vector<std::string> Names() const {
    std::vector<std::string> names;
    for (auto& event : Events) names.push_back(event.Name);
    return names;
  }
};

}  // namespace Common

#pragma once
#include "common/analytics/Event.h"

namespace EventStream {

/// Named<IZebEventStream, EventStreamId::GameEventStream> is the game's stream, a plain Ref the client's.
enum class EventStreamId { ClientEventStream, GameEventStream };

/// Writes events to files and posts them in batches, until the server has accepted each. Most features use
/// IAnalyticsStream or IGameEventStream, which stand on the two of these.
class IZebEventStream {
 public:
  virtual ~IZebEventStream() = default;
  /// The event is the player's where there is a user id, else nobody's.
  virtual void SendAsync(Event event) = 0;
  /// Fails with InvalidOperation without a user id.
  virtual void SendAuthorized(Event event) = 0;
  virtual void SendUnauthorized(Event event) = 0;
  /// Begins to post what is stored, without waiting for the stream's timer.
  virtual void Flush() = 0;
  /// These stop and start the timer alone.
  virtual void Pause() = 0;
  virtual void Resume() = 0;
  /// Whether the server still lacks events of the current user, in memory or in files.
  virtual bool HasUnsentEvents() = 0;
  /// Drops what the server still lacks of a user who was deleted.
  virtual void ForgetUser(const std::string&) {}

  void SendStoredEvents() { Flush(); }
  void SendImmediatelyAsync(Event event) {
    SendAsync(std::move(event));
    Flush();
  }
};

}  // namespace EventStream

#pragma once
#include <exception>

#include "net/realtime/shared/Settings.h"
#include "net/realtime/shared/Texts.h"

// What the real-time client tells its owner beside its events. An observer overrides the reports that it wants.

namespace Corvane {

enum class ReconnectReason { HeartbeatLost, TransportStopped, PauseResume };
enum class ReconnectErrorReason { Unknown, SessionError, NoNetworkConnection, NotResumed, Canceled, Disposed };
enum class ErrorReason { SenderTerminated, ProtocolErrorOccurred, TransportNotAvailable };

class IConnectionObserver {
 public:
  virtual ~IConnectionObserver() = default;
  virtual void Reconnect(ReconnectReason) {}
  virtual void ReconnectFailed(ReconnectReason, ReconnectErrorReason, const std::string& /*message*/,
                               const std::exception_ptr&) {}
  virtual void ErrorOccurred(ErrorReason, const std::string& /*message*/, const std::exception_ptr&) {}
};
class NullConnectionObserver final : public IConnectionObserver {};

class IConnectionLoopObserver {
 public:
  virtual ~IConnectionLoopObserver() = default;
  /// Called before each further attempt, with the failure of the last.
  virtual void OnConnectionLoopRetry(const std::exception_ptr& /*reason*/) {}
};

/// The life of each connection, by its id. A connection that has only been created has none yet.
class ICorvaneInternalObserver : public IConnectionLoopObserver {
 public:
  virtual void OnConnectionCreated(const std::string&) {}
  virtual void OnSubscribedToConnection(const std::string&) {}
  virtual void OnUnsubscribedFromConnection(const std::string&) {}
  virtual void OnConnectionStarted(const std::string&) {}
  virtual void OnConnectionStopped(const std::string&) {}
  virtual void OnCorvaneClientDisposeException(const std::exception_ptr&) {}
};
class NullCorvaneInternalObserver final : public ICorvaneInternalObserver {};

enum class CorvaneEventLevel { Info, Warn, Error };
enum class CorvaneEventType {
  ActivatePreferred,
  PreferredActivated,
  PreferredFailed,
  ActivateFallback,
  FallbackActivated,
  FallbackFailed
};
using EventMetadata = OrderedTexts;

/// A step in the choice of the transport.
struct CorvaneEvent {
  CorvaneEventLevel Level;
  CorvaneEventType Type;
  EventMetadata Metadata;
};

class ICorvaneEventObserver {
 public:
  virtual ~ICorvaneEventObserver() = default;
  virtual void OnCorvaneEvent(const CorvaneEvent&) {}
};
class NullCorvaneEventObserver final : public ICorvaneEventObserver {};

namespace CorvaneEventHelpers {
std::string MetadataKey(std::string_view key);
/// Describes one of the four steps that are no failure.
CorvaneEvent BuildStep(CorvaneEventType type, TransportType transport);
CorvaneEvent BuildPreferredFailed(const std::exception_ptr& failure, TransportType transport);
CorvaneEvent BuildFallbackFailed(const std::exception_ptr& failure, TransportType transport);
/// The innermost message; of several attempts, all of theirs in brackets.
std::string BuildTransportFailedReason(const std::exception_ptr& failure);
}  // namespace CorvaneEventHelpers

}  // namespace Corvane

#pragma once
#include "base/Event.h"
#include "net/realtime/shared/DisposableAsyncObject.h"
#include "net/realtime/shared/DtoFormatter.h"

namespace Messaging {

inline constexpr const char* kMessagingVersion = "4.6.5";

/// Writes in the scope "Messaging".
inline Corvane::Logger GetLogger(std::string_view tag) { return Corvane::Logger(tag, {"Messaging"}); }

enum class MessagingClientState {
  Created,
  Connecting,
  Connected,
  ConnectionInterrupted,
  Reconnecting,
  Reconnected,
  Disconnecting,
  Disconnected,
  Paused
};

/// Tells the server that a message has been dealt with. Empty where the server hasn't asked for that.
using ConfirmationCallback = std::function<void()>;

struct MessagingSubscription {
  std::string Type;
  Corvane::DtoType DtoType;
  std::function<void(const void* dto, ConfirmationCallback)> Handle;

  std::string ToString() const { return "MessagingSubscription(Type=" + Type + ";DtoType=" + DtoType.Name + ")"; }
};

/// Doesn't unsubscribe by itself when it goes. The client may be gone before.
struct MessagingSubscriptionToken {
  Ref<const MessagingSubscription> Subscription;
  std::function<void()> Unsubscribe = [] {};
};

/// Keeps a connection to the push service up, and hands each message to the subscribers of its type. Of Start, Stop,
/// Pause and Resume the newest call wins. It holds tasks until it is disposed.
class IMessagingClient : public Corvane::IDisposableAsync {
 public:
  /// Tells the type and the payload of a message that nobody has subscribed to.
  virtual Event<const std::string&, const std::string&>& UnsubscribedDtoReceived() = 0;
  virtual bool IsConnected() const = 0;
  /// Tries until it is connected or cancelled.
  virtual Task<> Start(CancellationToken token = {}) = 0;
  virtual Task<> Stop(CancellationToken token = {}) = 0;
  virtual Task<> Pause(CancellationToken token = {}) = 0;
  virtual Task<> Resume(CancellationToken token = {}) = 0;
  /// Without a network, connecting and sending wait.
  virtual void SetNetworkAvailable(bool available) = 0;
  virtual void SetProxy(const std::string& host, int port) = 0;

  /// Subscriptions outlast every connection.
  virtual MessagingSubscriptionToken AddSubscription(MessagingSubscription subscription) = 0;
  virtual void Unsubscribe(const Ref<const MessagingSubscription>& subscription) = 0;
  virtual void UnsubscribeAll() = 0;

  template <class TDto>
  MessagingSubscriptionToken Subscribe(std::string type,
                                       std::function<void(const TDto&, ConfirmationCallback)> handler) {
    auto handle = [handler](const void* dto, ConfirmationCallback confirm) {
      handler(*static_cast<const TDto*>(dto), std::move(confirm));
    };
    return AddSubscription({std::move(type), Corvane::DtoType::Of<TDto>(), handle});
  }
};

}  // namespace Messaging

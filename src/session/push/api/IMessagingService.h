#pragma once
#include <cstdint>
#include <functional>

#include "base/Event.h"
#include "base/Fields.h"
#include "base/Task.h"

namespace Zeb::MessagingAdapter {
class IMessagingAdapter;
}

namespace Common::Messaging {

/// The key is a type of message, such as "in.apps".
constexpr std::int32_t KeyHashOf(std::string_view key) {
  std::uint32_t hash = 2166136261;
  for (unsigned char c : key) hash = (hash ^ c) * 16777619;
  return std::int32_t(hash);
}

struct MessageInfoData {
  std::int32_t KeyHash = 0;
  JsonText Message;
  /// None where the server wants no confirmation. ConfirmMessages calls it.
  Ref<const std::function<void()>> ConfirmationAction;
  bool operator==(const MessageInfoData&) const = default;
};

/// The server's pushes, for the features. Each comes once, on the main thread.
///
///   _received = messaging->MessageReceived.Subscribe(this, &PiggyService::OnMessage);  // compares KeyHashOf(kType)
///   messaging->Subscribe(kType).Forget();
class IMessagingService {
 public:
  virtual ~IMessagingService() = default;
  /// Tells of the messages of all types that anybody has subscribed to.
  Event<const MessageInfoData&> MessageReceived;

  /// Can be called at any time, also before the flag has switched pushes on. A type that nobody has subscribed to is
  /// dropped.
  virtual Task<> Subscribe(std::string key) = 0;
  /// Those that have come and are not confirmed, oldest first.
  virtual std::vector<MessageInfoData> GetMessages(std::int32_t keyHash) const = 0;
  /// Forgets the message, and tells the server where that has asked to be told.
  virtual void ConfirmMessages(MessageInfoData info) = 0;
};

/// A client of the services that subscribes through the adapter. It is disposed when the game ends.
struct IMessagingAdapterUser : IDisposable {
  /// Once, before the push line starts.
  virtual void Initialize(Ref<Zeb::MessagingAdapter::IMessagingAdapter> adapter) = 0;
};
struct MessagingAdapterUsers {
  using Entry = IMessagingAdapterUser;
  static constexpr std::string_view Rows[] = {"Contests"};
};

}  // namespace Common::Messaging

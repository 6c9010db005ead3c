#pragma once
#include <set>

#include "base/JoinTable.h"
#include "base/Log.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "net/realtime/messaging/IMessagingClient.h"
#include "net/realtime/shared/Settings.h"
#include "net/user/IAuthorizationContextProvider.h"
#include "net/user/IUserServiceFacade.h"
#include "session/push/HttpClientFactory.h"
#include "session/push/api/IMessagingService.h"

namespace Common::Messaging {

struct MessagingLoggerSettings {
  /// Which of the real-time library's lines reach the game's log.
  Corvane::Logging::LogLevel TargetLogLevel = Corvane::Logging::LogLevel::None;
};

/// Owns the push line: it follows the session, the network and the focus, and ends with the game's session.
class MessagingService : public Object, public IMessagingService, public IDisposable {
 public:
  /// The features that subscribe may themselves be needed by the login.
  struct Needs {
    Lazy<UserService::IUserServiceFacade> Users;
    Lazy<UserService::IAuthorizationContextProvider> Login;
    Ref<IApplicationLifecycleNotifier> Lifecycle;
    Ref<IUserOnlineStatusProvider> Online;
    Ref<ISegmentationProvider> Flags;
    Ref<MessagingLoggerSettings> LoggerSettings;
    Ref<Http::Connection> Connection;
    Joined<MessagingAdapterUsers> AdapterUsers;
  };
  explicit MessagingService(Needs needs);

  struct Line {
    std::string BaseUrl;
    Corvane::TransportType TransportType = Corvane::TransportType::WebSocket;
    bool WithCompression = false;
    Corvane::WebProxyConfig Proxy = {};
  };
  /// While the flag is off these two wait for it: on a first run the flags come after the login.
  void Initialize();
  void Connect(Line line);
  bool IsConnected() const { return _client && _client->IsConnected(); }

  Task<> Subscribe(std::string key) override;
  std::vector<MessageInfoData> GetMessages(std::int32_t keyHash) const override;
  void ConfirmMessages(MessageInfoData info) override;
  void Dispose() override;

 private:
  void OnUpdateFeatures();
  Ref<::Messaging::IMessagingClient> CreateClient(const Line& line);
  void SubscribeOnClient(const std::string& key);
  void OnMessage(const std::string& key, const JsonText& payload, ::Messaging::ConfirmationCallback confirm);
  void OnSessionTokenUpdated(const std::string& token);
  void OnOnlineStatusChanged(bool isOnline);
  Task<> OnFocusChanged(bool hasFocus);

  Needs _use;
  Ref<ILogger> _logger = GetLogger<MessagingService>();
  Ref<HttpClientFactory> _httpClients;
  Ref<std::string> _sessionToken = std::make_shared<std::string>();  // shared with the client, which ends later
  bool _isInitialized = false;
  std::optional<Line> _awaitedLine;
  Ref<::Messaging::IMessagingClient> _client;
  std::vector<Ref<IMessagingAdapterUser>> _adapterUsers;
  std::set<std::string> _keys;
  std::vector<MessageInfoData> _messages;
  std::vector<Subscription> _subscriptions;
  Subscription _flagsUpdated;
};

}  // namespace Common::Messaging

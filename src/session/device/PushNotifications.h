#pragma once
#include "base/CompletionSource.h"
#include "base/Fields.h"
#include "base/Log.h"
#include "common/session/Session.h"
#include "common/startup/Initialize.h"
#include "engine/device/Kits.h"

namespace Features::Device {

struct PushNotification {
  std::string RawData, RawDataType;
  static void Describe(Fields<PushNotification>& f);
};

/// Registers the device for the notifications that servers send, and reads those that come.
class PushNotificationsController : public Object {
 public:
  explicit PushNotificationsController(Ref<Engine::IPushKit> kit);
  ~PushNotificationsController() override;

  Event<const PushNotification&> MessageReceived, MessageOpened;
  const std::optional<PushNotification>& LastOpenedMessage() const { return _lastOpened; }

  /// The device's token. All who ask meanwhile share one registration; after a failed one the next call tries again.
  Task<std::string> InitializeAsync();

 private:
  static Task<std::string> WaitFor(CompletionSource<std::string> registration) { co_return co_await registration; }
  void OnToken(const std::string& token, const std::string& error);
  std::optional<PushNotification> Read(const std::string& json) const;

  Ref<Engine::IPushKit> _kit;
  Ref<ILogger> _logger = GetLogger<PushNotificationsController>();
  std::string _token;
  std::optional<CompletionSource<std::string>> _registration;
  std::optional<PushNotification> _lastOpened;
  Subscription _tokens, _received, _opened;
};

/// Begins the registration, logs the messages, and tells the marketing messages who plays.
class PushNotificationsMessageHandler : public Object, public Common::IBootstrapInitialize {
 public:
  PushNotificationsMessageHandler(Ref<PushNotificationsController> push, Ref<Common::IUserSessionNotifier> session,
                                  Ref<Engine::IMarketingMessagesKit> marketing)
      : _push(std::move(push)), _session(std::move(session)), _marketing(std::move(marketing)) {}
  Task<> Initialize() override;

 private:
  Ref<PushNotificationsController> _push;
  Ref<Common::IUserSessionNotifier> _session;
  Ref<Engine::IMarketingMessagesKit> _marketing;
  Subscription _received, _opened, _userChanged;
};

}  // namespace Features::Device

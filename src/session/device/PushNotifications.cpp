/*
 * Turns the push kit's callbacks into a token task and typed message events, and starts all this
 * at startup. InitializeAsync asks the kit to register, and OnToken later completes the task that
 * the callers wait for. Messages arrive as JSON, pass through Read and go out as events, which the
 * message handler logs.
 */
#include "session/device/PushNotifications.h"

namespace Features::Device {

void PushNotification::Describe(Fields<PushNotification>& f) {
  f("rawData", &PushNotification::RawData);
  f("rawDataType", &PushNotification::RawDataType);
}

PushNotificationsController::PushNotificationsController(Ref<Engine::IPushKit> kit) : _kit(std::move(kit)) {
  _tokens = _kit->TokenReceived.Subscribe([this](auto& token, auto& error) { OnToken(token, error); });
  _received = _kit->MessageReceived.Subscribe([this](const std::string& json) {
    _logger->Debug("Received push notification:" + json);
    if (auto message = Read(json)) MessageReceived(*message);
  });
  _opened = _kit->MessageOpened.Subscribe([this](const std::string& json) {
    _logger->Debug("Opened push notification:" + json);
    // Stored before the event goes out, so LastOpenedMessage also serves those who subscribe too
    // late to hear it.
    if (auto message = Read(json)) MessageOpened(_lastOpened.emplace(*message));
  });
}

PushNotificationsController::~PushNotificationsController() {
  // Ends the wait of those who still expect a token, since no answer can reach them any more.
  if (_registration) _registration->TrySetCanceled();
}

// A known token completes a fresh source at once, a registration under way is shared, and
// otherwise a new one begins.
Task<std::string> PushNotificationsController::InitializeAsync() {
  auto registration = _registration.value_or(CompletionSource<std::string>());
  if (!_token.empty()) {
    registration.TrySetResult(_token);
  } else if (!_registration) {
    // Kept before the kit is asked, so that OnToken finds it even if the answer comes within the
    // call.
    _registration = registration;
    _kit->RegisterForRemoteNotifications();
  }
  return WaitFor(registration);
}

void PushNotificationsController::OnToken(const std::string& token, const std::string& error) {
  // Keeps this object alive in case a waiting caller drops the last reference when its task
  // completes.
  auto keep = Self(this);
  // Taken out before it is completed, so that a call to InitializeAsync after a failure starts a
  // new registration.
  auto registration = std::exchange(_registration, std::nullopt);
  if (token.empty()) {
    _logger->Debug("Register for remote notification error:" + error);
    if (registration) registration->TrySetException(std::make_exception_ptr(Error(error)));
    return;
  }
  _logger->Debug("Register for remote notification succeeded");
  _token = token;
  // A token that nobody waits for just replaces the stored one.
  if (!registration) return;
  registration->TrySetResult(token);
  _kit->ProcessLaunchOptions();
}

std::optional<PushNotification> PushNotificationsController::Read(const std::string& json) const {
  try {
    return ParseJson<PushNotification>(json);
  } catch (const JsonError&) {
    _logger->Warning("A push notification can't be read", std::current_exception());
    return std::nullopt;
  }
}

Task<> PushNotificationsMessageHandler::Initialize() {
  auto log = [](std::string what) {
    return [what](const PushNotification& message) {
      GetLogger<PushNotificationsMessageHandler>()->Information(what + message.RawData +
                                                                " data type:" + message.RawDataType);
    };
  };
  _opened = _push->MessageOpened.Subscribe(log("Open push:"));
  _received = _push->MessageReceived.Subscribe(log("Receive push:"));
  _userChanged = _session->UserChanged.Subscribe([this](const std::string& userId) { _marketing->ChangeUser(userId); });
  // Comes after the subscriptions, so that no message is missed; startup doesn't wait for the
  // token.
  _push->InitializeAsync().Forget();
  return {};
}

}  // namespace Features::Device

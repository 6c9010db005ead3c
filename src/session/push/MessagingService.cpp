/*
 * Keeps the push line to the server open and passes its messages to the game. Initialize
 * subscribes to the game's events, Connect builds the client, puts the known keys on it and starts
 * it, and Dispose takes all this down again. While the feature flag is off, the line waits until
 * the flags change. Messages stay in a list until they are confirmed, the user changes or the
 * service is disposed. The session token lives in a shared string, so that each matching request
 * reads the current one.
 */
#include "session/push/MessagingService.h"

#include "common/session/SessionToken.h"
#include "engine/device/Device.h"
#include "net/realtime/messaging/MessagingAdapter.h"
#include "net/realtime/messaging/MessagingClientFactory.h"
#include "session/push/api/MessagingFlags.h"

namespace Common::Messaging {
namespace {

namespace Matching = ::Messaging::Matching;

/// The services name the push address without its scheme.
class MessagingMatchingApiDecorator : public Object, public Matching::IMessagingMatchingApi {
 public:
  explicit MessagingMatchingApiDecorator(Ref<IMessagingMatchingApi> api) : _api(std::move(api)) {}

  Task<Matching::MessagingMatchResponse> MatchAsync(Matching::MatchingParameters parameters,
                                                    CancellationToken token) override {
    auto response = co_await _api->MatchAsync(std::move(parameters), std::move(token));
    response.Address->insert(0, "https://");
    co_return response;
  }

 private:
  Ref<IMessagingMatchingApi> _api;
};

/// Writes the real-time library's lines to the game's log.
class QuorlenHandler : public Corvane::Logging::ILogHandler {
  using Level = Corvane::Logging::LogLevel;

 public:
  void Log(Level level, const Corvane::LogContext& context, std::string_view tag, std::string_view message,
           const std::exception_ptr& failure) override {
    static const std::map<Level, LogLevel> kLevels = {{Level::Debug, LogLevel::Debug},
                                                      {Level::Info, LogLevel::Information},
                                                      {Level::Warning, LogLevel::Warning},
                                                      {Level::Error, LogLevel::Error}};
    // Levels outside the table are dropped, which also keeps the lookup below from throwing.
    if (!kLevels.contains(level)) return;
    _logger->Log(kLevels.at(level), Corvane::Format("{}.{}|{}", context.Scope, tag, message), failure);
  }

 private:
  Ref<ILogger> _logger = GetLogger<Corvane::Logging::ILogHandler>();
};

// Reads the token through the shared pointer at the time of each request, so a renewed token is
// used without building a new client.
Task<Matching::MatchingParameters> GetMatchingParameters(Ref<std::string> sessionToken, CancellationToken) {
  co_return std::map<std::string, std::string>{{Http::Headers::SessionToken, *sessionToken}};
}

Corvane::ClientInfo DescribeClient() {
  auto& facts = Engine::Device().Facts;
  return {Corvane::kCorvaneVersion, "Tarnu " + facts.ApplicationVersion, facts.SystemName,
          facts.SystemName + " " + facts.SystemVersion};
}

}  // namespace

MessagingService::MessagingService(Needs needs)
    : _use(std::move(needs)), _httpClients(std::make_shared<HttpClientFactory>(*_use.Connection)) {}

void MessagingService::Initialize() {
  // A second call would otherwise subscribe each handler twice.
  if (_isInitialized) return;
  if (!_use.Flags->IsActiveFeature(FeaturesID::Messaging)) {
    _logger->Warning("Messaging disabled in features");
    // Leaves _isInitialized false, so Connect only stores its line. OnUpdateFeatures picks it up
    // when the flag turns on.
    _flagsUpdated = _use.Flags->OnUpdateFeatures.Subscribe(this, &MessagingService::OnUpdateFeatures);
    return;
  }
  // Tokens renewed before the subscription below went unheard, so the present one is fetched by
  // hand.
  if (auto token = _use.Login->AuthorizationContext()->SessionToken) *_sessionToken = token->Value;
  auto listen = [this](auto& event, auto handler) { _subscriptions.push_back(event.Subscribe(this, handler)); };
  listen(_use.Online->StatusChanged, &MessagingService::OnOnlineStatusChanged);
  listen(_use.Users->SessionTokenUpdated, &MessagingService::OnSessionTokenUpdated);
  listen(_use.Lifecycle->ApplicationFocuses, &MessagingService::OnFocusChanged);
  listen(_use.Lifecycle->ApplicationQuit, &MessagingService::Dispose);
  Corvane::Logging::LogManager::LogLevel = _use.LoggerSettings->TargetLogLevel;
  Corvane::Logging::LogManager::Handler = std::make_shared<QuorlenHandler>();
  _isInitialized = true;
}

void MessagingService::OnUpdateFeatures() {
  if (!_use.Flags->IsActiveFeature(FeaturesID::Messaging)) return;
  // One switch-on is enough: later flag updates are no longer listened to, and turning the flag
  // off doesn't close the line.
  _flagsUpdated.Dispose();
  Initialize();
  if (_awaitedLine) Connect(*_awaitedLine);
}

void MessagingService::Connect(Line line) {
  if (!_isInitialized) _awaitedLine = line;
  // A second Connect with a live client does nothing, even with another line; Dispose has to come
  // first.
  if (!_isInitialized || _client) return;
  _client = CreateClient(line);
  _client->SetProxy(line.Proxy.Host, line.Proxy.Port);
  // OnOnlineStatusChanged ignores news while there is no client, so the present state is passed
  // here.
  _client->SetNetworkAvailable(_use.Online->IsOnline());
  _subscriptions.push_back(_client->UnsubscribedDtoReceived().Subscribe(this, [this](auto& type, auto& payload) {
    _logger->Debug("Unsubscribed data received: type = '" + type + "', data = '" + payload + "'");
  }));
  // Keys asked for before there was a client. They and the adapter's users are in place before
  // Start, so the first messages find their receivers.
  for (auto& key : _keys) SubscribeOnClient(key);
  auto adapter = std::make_shared<Zeb::MessagingAdapter::MessagingAdapter>(_client);
  _adapterUsers = _use.AdapterUsers.CreateAll();
  for (auto& user : _adapterUsers) user->Initialize(adapter);
  _client->Start().Forget();
}

Ref<::Messaging::IMessagingClient> MessagingService::CreateClient(const Line& line) {
  ::Messaging::MessagingClientFactory factory({
      .Formatter = std::make_shared<Corvane::NestedJsonDtoFormatter>(),
      .Connection = *_use.Connection,
      .HttpClientSource = std::bind_front(&HttpClientFactory::Create, _httpClients),
      .MatchingApiPostProcessor = [](auto api) { return std::make_shared<MessagingMatchingApiDecorator>(api); },
  });
  // BaseUrl has to end with a slash, as nothing is put between the two parts.
  return factory.Create(line.BaseUrl + "messaging-corvane/public/match",
                        std::bind_front(GetMatchingParameters, _sessionToken),
                        {.ClientInfo = DescribeClient(),
                         .PreferredTransportType = line.TransportType,
                         .CompressionSettings = Corvane::CompressionSettings(line.WithCompression)});
}

void MessagingService::Dispose() {
  // Also lets the waits in Subscribe end, which would otherwise go on for a client that isn't
  // coming.
  _isInitialized = false;
  _flagsUpdated.Dispose();
  _subscriptions.clear();
  _messages.clear();  // the next line brings those again that nobody has confirmed
  for (auto& user : std::exchange(_adapterUsers, {})) user->Dispose();
  // Emptied before the client is shut down, so handlers called meanwhile see no client. The keys
  // are kept, and a later Connect subscribes them again.
  auto client = std::exchange(_client, nullptr);
  if (!client) return;
  client->UnsubscribeAll();
  client->DisposeAsync().Forget();
  _httpClients->DisposeHandler();
}

Task<> MessagingService::Subscribe(std::string key) {
  // A repeated key isn't subscribed twice. Without a client it is only remembered, and Connect
  // subscribes it.
  if (_keys.insert(key).second && _client) SubscribeOnClient(key);
  // Ends at once when messaging isn't initialized, so callers don't hang while the feature is off.
  co_await WaitUntil([this] { return _client || !_isInitialized; });
}

void MessagingService::SubscribeOnClient(const std::string& key) {
  // The client keeps this callback, so it holds the service weakly; a message that comes after the
  // service is gone is ignored.
  _client->Subscribe<JsonText>(key, [service = Weak<MessagingService>(Self(this)), key](auto& payload, auto confirm) {
    if (auto alive = service.lock()) alive->OnMessage(key, payload, std::move(confirm));
  });
}

void MessagingService::OnMessage(const std::string& key, const JsonText& payload,
                                 ::Messaging::ConfirmationCallback confirm) {
  _logger->Debug("Message received for key: " + key);
  MessageInfoData info{KeyHashOf(key), payload};
  // Shared, so the copies in the list, in the event and from GetMessages all hold the same
  // confirmation.
  if (confirm) info.ConfirmationAction = std::make_shared<std::function<void()>>(std::move(confirm));
  // Stored before the event is raised, so a handler can confirm the message right away and have it
  // removed.
  _messages.push_back(info);
  MessageReceived.SafeInvoke(info);
}

// Gives copies and removes nothing: a message comes up again at each call until ConfirmMessages
// takes it out.
std::vector<MessageInfoData> MessagingService::GetMessages(std::int32_t keyHash) const {
  auto found = _messages;
  std::erase_if(found, [&](auto& message) { return message.KeyHash != keyHash; });
  return found;
}

void MessagingService::ConfirmMessages(MessageInfoData info) {
  // After Dispose the list is empty and the confirmation belongs to a client that was let go.
  if (!_isInitialized) return;
  if (info.ConfirmationAction) (*info.ConfirmationAction)();
  if (auto found = std::ranges::find(_messages, info); found != _messages.end()) _messages.erase(found);
}

// A line prolongs its own session for ever: left alone, it would go on carrying the former user's pushes.
void MessagingService::OnSessionTokenUpdated(const std::string& token) {
  // Stores the new token in any case and compares the users afterwards. A renewed token of the
  // same user changes nothing on the line, while going from user 1 to user 2 clears the messages
  // and starts the client anew.
  auto formerUser = ClaimOf(std::exchange(*_sessionToken, token), "userId");
  if (!_client || formerUser.empty() || formerUser == ClaimOf(token, "userId")) return;
  _messages.clear();
  _client->Start().Forget();
}

void MessagingService::OnOnlineStatusChanged(bool isOnline) {
  if (!_client) return;
  _logger->Debug(Corvane::Format("Network status changed to - {}", isOnline));
  _client->SetNetworkAvailable(isOnline);
}

Task<> MessagingService::OnFocusChanged(bool hasFocus) {
  if (!_client) co_return;
  // FailureOf turns an exception into a value, so a failed pause or resume ends in the log and not
  // in the focus event.
  auto failure = co_await Corvane::FailureOf(hasFocus ? _client->Resume() : _client->Pause());
  if (failure) _logger->Debug((hasFocus ? "Resume failed -> " : "Pause failed -> ") + DescribeFailure(failure));
}

}  // namespace Common::Messaging

/*
 * Assembles a messaging client from the inside out. Create first chooses the observers, since
 * these are handed to nearly every later part, then builds the HTTP client, the matching API and
 * the matcher, the confirmation service with its task runner, and the client itself. Last it wraps
 * the client in decorators, so a call of the application passes through those before it reaches
 * the client. Parts that the application supplied take the place of the library's own.
 */
#include "net/realtime/messaging/MessagingClientFactory.h"

#include "net/realtime/client/Connection.h"
#include "net/realtime/client/CorvaneClientFactory.h"
#include "net/realtime/messaging/MessagingClient.h"
#include "net/realtime/messaging/RequestedTransportFactory.h"
#include "net/realtime/messaging/reports/AlertDecorators.h"
#include "net/realtime/messaging/reports/MessagingEventsAdapter.h"
#include "net/realtime/protocols/StompProtocol.h"

namespace Messaging {

/// Those of one client, with telemetry and alerts between them where they are asked for.
struct MessagingClientFactory::Observers {
  // The order of the fields matters: MakeObservers fills them by position and leaves the last ones
  // to their defaults.
  Ref<IMessagingClientObserver> Client;
  Ref<IMessagingInternalObserver> Internal;
  Ref<IExplicitConfirmationObserver> Confirmations;
  Ref<Matching::IMatchingObserver> Matches = std::make_shared<Matching::IMatchingObserver>();
  Ref<Corvane::ICorvaneEventObserver> Transports = std::make_shared<Corvane::NullCorvaneEventObserver>();
  // Null means no alerts; Create decides by it which decorators to add.
  Ref<Alert::MessagingAlertEngine> AlertEngine = nullptr;
};

MessagingClientFactory::MessagingClientFactory(Needs needs) : _use(std::move(needs)) {
  // The lambda keeps its own copy of the connection, so the source can be used apart from this
  // factory.
  if (!_use.HttpClientSource)
    _use.HttpClientSource = [connection = _use.Connection] { return MakeHttpHandler(connection); };
  if (_use.TransportFactory) return;
  _use.TransportFactory = std::make_shared<RequestedTransportFactory>(
      RequestedTransportFactory::Needs{_use.Connection, _logContext, _use.HttpSettings.TimeoutMs});
}

Ref<IMessagingClient> MessagingClientFactory::Create(std::string matchingUrl,
                                                     Matching::GetMatchingParametersCallback getMatchingParameters,
                                                     const MessagingClientSettings& clientSettings) const {
  using namespace Matching;
  // ClientInfo is dereferenced in the next line, so ForCorvane has to fill it.
  auto settings = clientSettings.ForCorvane();
  // Comes ahead of the other parts because it may throw when alerts are asked for; nothing else
  // has been built by then.
  auto observers = MakeObservers(*settings.ClientInfo);
  // One HTTP client serves both the matching API and, in MakeCorvaneClientFactory, the
  // authorization service.
  auto http = Corvane::Http::SystemNetCorvaneHttpClientFactory{_use.HttpClientSource, _use.Formatter, _use.HttpSettings,
                                                               observers.Internal}
                  .Create();

  Ref<IMessagingMatchingApi> api =
      std::make_shared<MessagingMatchingApi>(std::move(matchingUrl), http, _use.MatchingApiObserver);
  // What the processor returns is used from here on, whether it wraps the given API or replaces
  // it.
  if (_use.MatchingApiPostProcessor) api = _use.MatchingApiPostProcessor(api);
  auto matcher = std::make_shared<MessagingMatcher>(MessagingMatcher::Needs{
      std::make_shared<CallbackMessagingMatchingParametersProducer>(getMatchingParameters, _use.HttpSettings.TimeoutMs),
      api, clientSettings.MatchingRotationAttempts, clientSettings.MatchingRotationAttemptDelayMs, observers.Matches});

  // Shared by the confirmation service and the context decorator below, so both work through the
  // same runner; each client gets its own.
  auto runner = std::make_shared<MessagingTaskRunner>();
  auto confirmations = ExplicitConfirmationService::Start(
      {_confirmations, _use.Formatter, _use.Delays, clientSettings.ConfirmationRetryDelayMs, observers.Confirmations,
       observers.Internal},
      *runner);
  // The builder of the error text depends on AlertConfig alone, while the engine needs the event
  // observer as well.
  Ref<IMessagingClient> client = std::make_shared<MessagingClient>(MessagingClient::Needs{
      MakeCorvaneClientFactory(settings, http, observers), _use.Formatter, matcher, clientSettings, observers.Client,
      observers.Internal, _use.AlertConfig ? BuildConnectExceptionTextWithVersion : BuildConnectExceptionText,
      confirmations});

  auto& engine = observers.AlertEngine;
  // An engine exists only if MakeObservers found an AlertConfig, which is why it can be
  // dereferenced here.
  if (engine)
    client =
        std::make_shared<Alert::AlertMessagingClientDecorator>(client, engine, _use.AlertConfig->EmergencyLogWindowMs);
  // Each decorator wraps the one before, so the order here is the reverse of a call's: with alerts
  // a call passes log, dispose, cancellation, context and alert, then the client; without them it
  // begins at dispose.
  client = std::make_shared<MessagingContextDecorator>(runner, client);
  client = std::make_shared<MessagingOperationCancellationDecorator>(client);
  client = std::make_shared<MessagingDisposeDecorator>(client, observers.Internal);
  return engine ? std::make_shared<MessagingClientLogDecorator>(client) : client;
}

MessagingClientFactory::Observers MessagingClientFactory::MakeObservers(const Corvane::ClientInfo& clientInfo) const {
  // Without an event observer AlertConfig has no effect here: no engine is started, and matches
  // and transports get observers by default.
  if (!_use.EventObserver) return {_use.ClientObserver, _use.InternalObserver, _use.ConfirmationObserver};
  // One adapter stands in several places below, so the events of client, confirmations, matching
  // and transports meet in one object. It is also given the application's own client and
  // confirmation observers.
  auto adapter = std::make_shared<Events::MessagingEventsAdapter>(
      Events::MessagingEventsAdapter::Needs{_use.EventObserver, _use.ConfirmationObserver, _use.ClientObserver,
                                            clientInfo, _use.AlertConfig ? _use.AlertConfig->MaxChunkSize : -1});
  if (!_use.AlertConfig) return {adapter, _use.InternalObserver, adapter, adapter, adapter};
  // Checked before anything runs that would have to be stopped again.
  if (Corvane::Logging::EmergencyLogManager::HasStorage()) throw Alert::MultipleMessagingClientException();
  // The engine gets the plain adapter, while the client gets the adapter behind the alert
  // decorator, which knows the engine.
  auto engine = Alert::StartAlertEngine(*_use.AlertConfig, adapter);
  return {std::make_shared<Alert::AlertMessagingClientObserverDecorator>(adapter, engine),
          std::make_shared<Alert::AlertMessagingInternalObserver>(engine),
          adapter,
          adapter,
          adapter,
          engine};
}

Ref<Corvane::ICorvaneClientFactory> MessagingClientFactory::MakeCorvaneClientFactory(
    const Corvane::CorvaneClientSettings& settings, Ref<Corvane::Http::ICorvaneHttpClient> http,
    const Observers& observers) const {
  // With a supplied factory the settings, HTTP client and observers passed in go unused here, as
  // do the protocols and transports.
  if (_use.CorvaneClientFactory) return _use.CorvaneClientFactory;
  // The history is the factory's own object, passed to the protocols of each client it makes.
  auto protocols = std::make_shared<Corvane::Protocols::StompProtocolFactory>(settings, _history, _logContext);
  // Captures shared pointers and a copy of the log context, not this, so connections can still be
  // made after the factory is gone. Each call gives a new connection over the same transports and
  // protocols.
  auto makeConnection = [transports = _use.TransportFactory, protocols, context = _logContext] {
    return std::make_shared<Corvane::Connection>(transports, protocols, context);
  };
  return std::make_shared<Corvane::CorvaneClientFactory>(Corvane::CorvaneClient::Needs{
      makeConnection, settings, std::make_shared<Corvane::Authorization::AuthorizationService>(http, _logContext),
      _use.ConnectionObserver, _use.DeliveryObserver, _logContext, observers.Internal, observers.Transports});
}

}  // namespace Messaging

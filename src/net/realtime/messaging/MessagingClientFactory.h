/*
 * Holds what messaging clients are made of, with defaults for nearly every part, and builds
 * clients from it. The constructor fills in the HTTP source and the transport factory where none
 * was given. After that Create can be called repeatedly: it changes no member, and its two private
 * helpers choose the observers and the real-time client factory.
 */
#pragma once
#include "net/http/HttpInstallers.h"
#include "net/realtime/client/Delivery.h"
#include "net/realtime/messaging/MessagingClientSettings.h"
#include "net/realtime/messaging/reports/AlertEngine.h"
#include "net/realtime/messaging/reports/MessagingEvents.h"
#include "net/realtime/protocols/StompAcknowledgements.h"
#include "net/realtime/shared/ICorvaneClient.h"
#include "net/realtime/transports/Transport.h"

namespace Messaging {

/// Puts a whole client together, inside its decorators. Its clients share the memory of the messages that have come,
/// and the confirmations that wait.
class MessagingClientFactory {
 public:
  // Formatter is the one part without a default here; the caller has to set it.
  struct Needs {
    Ref<Corvane::IDtoFormatter> Formatter;
    // Serves the default HTTP source and the default transport factory; if both are supplied, it
    // is not used.
    Http::Connection Connection = {};
    Corvane::Http::HttpClientSource HttpClientSource =
        nullptr;  ///< for matching and authorising; none: by the connection
    Matching::MessagingMatchingApiPostProcessor MatchingApiPostProcessor = nullptr;
    Ref<Corvane::Transports::ITransportFactory> TransportFactory = nullptr;  ///< none: a RequestedTransportFactory
    Ref<Corvane::ICorvaneClientFactory> CorvaneClientFactory = nullptr;      ///< none: the library's

    Ref<Matching::IMessagingMatchingApiObserver> MatchingApiObserver =
        std::make_shared<Matching::NullMessagingMatchingApiObserver>();
    // With an EventObserver set, this one and ConfirmationObserver are handed to the events
    // adapter, which takes their places in the client.
    Ref<IMessagingClientObserver> ClientObserver = std::make_shared<NullMessagingClientObserver>();
    Ref<Corvane::IConnectionObserver> ConnectionObserver = std::make_shared<Corvane::NullConnectionObserver>();
    Ref<Corvane::Delivery::IDeliveryObserver> DeliveryObserver =
        std::make_shared<Corvane::Delivery::NullDeliveryObserver>();
    Ref<IMessagingInternalObserver> InternalObserver = std::make_shared<NullMessagingInternalObserver>();
    Ref<IExplicitConfirmationObserver> ConfirmationObserver = std::make_shared<ExplicitConfirmationNullObserver>();
    Ref<Events::IMessagingEventObserver> EventObserver = nullptr;  ///< none: no telemetry
    std::optional<Alert::MessagingAlertConfig> AlertConfig = {};   ///< alerts need the event observer too

    Ref<IDelayExecutor> Delays = std::make_shared<TaskDelayExecutor>();
    // TimeoutMs is also passed to the producer of matching parameters and to the default transport
    // factory.
    Corvane::Http::CorvaneHttpClientSettings HttpSettings = {kDefaultRequestTimeoutMs, 1, 3};
  };
  explicit MessagingClientFactory(Needs needs);

  Ref<IMessagingClient> Create(std::string matchingUrl, Matching::GetMatchingParametersCallback getMatchingParameters,
                               const MessagingClientSettings& clientSettings) const;

 private:
  // Defined beside the code that fills it, so its parts need not be known to users of the class.
  struct Observers;
  Observers MakeObservers(const Corvane::ClientInfo& clientInfo) const;
  Ref<Corvane::ICorvaneClientFactory> MakeCorvaneClientFactory(const Corvane::CorvaneClientSettings& settings,
                                                               Ref<Corvane::Http::ICorvaneHttpClient> http,
                                                               const Observers& observers) const;

  // Completed in the constructor; the const methods only read it.
  Needs _use;
  Corvane::LogContext _logContext{"Messaging"};
  // Lives as long as the factory or a client that uses it, unlike the task runner and matcher,
  // which Create makes anew.
  Ref<Corvane::Protocols::StompMessageHistory> _history = std::make_shared<Corvane::Protocols::StompMessageHistory>();
  Ref<ExplicitConfirmationStorage> _confirmations = std::make_shared<ExplicitConfirmationStorage>();
};

}  // namespace Messaging

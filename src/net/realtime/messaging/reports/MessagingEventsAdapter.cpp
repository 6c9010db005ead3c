/*
 * Turns what the client, the matching, the confirmations, Corvane and the alerts report into
 * telemetry for one event observer. Each callback picks a type, a level and metadata, and Build
 * lays them out as a flat list of texts under prefixed keys. Client reports go to the base class
 * first, and confirmations go on to the next observer afterwards, while the other reports end
 * here. Nothing is kept between the calls.
 */
#include "net/realtime/messaging/reports/MessagingEventsAdapter.h"

namespace Messaging::Events {

using Corvane::EventMetadata;
using Corvane::CorvaneEventHelpers::MetadataKey;
using Level = MessagingEventLevel;
using Type = MessagingEventType;

/// Whole seconds, as milliseconds.
static std::string Bucket(int timeMs) { return std::to_string(timeMs / 1000 * 1000); }

// 2750 ms is reported as "2000", and 999 ms as "0".
static EventMetadata TimeSpent(int timeMs) { return {{MetadataKey("time_spent_ms"), Bucket(timeMs)}}; }

// Without a failure the metadata is empty, so the event has no reason key at all rather than a
// blank one.
static EventMetadata ReasonOf(const Failure& failure) {
  return failure ? EventMetadata{{MetadataKey("reason"), MessageOf(failure)}} : EventMetadata();
}

// A duration is reported only if both of its ends are known, so a confirmation with nothing but
// CreationDt yields no times. Created at 0 s, scheduled at 1.6 s and completed at 3.2 s gives
// 3000, 1000 and 1000: each difference is cut to whole seconds by itself, so the parts needn't add
// up to the total.
static EventMetadata TimesOf(const ExplicitConfirmation& confirmation) {
  EventMetadata times;
  auto add = [&](const char* name, std::optional<Moment> from, std::optional<Moment> to) {
    // With the prefix that every key gets once more: those who read the events know them so.
    if (from && to) times.Add("mns_" + MetadataKey(name), Bucket(MillisecondsOf(*to - *from)));
  };
  add("time_to_complete_ms", confirmation.CreationDt, confirmation.CompletedDt);
  add("time_in_sending_ms", confirmation.ScheduledDt, confirmation.CompletedDt);
  add("time_to_schedule_ms", confirmation.CreationDt, confirmation.ScheduledDt);
  return times;
}

MessagingEventData MessagingEventsAdapter::Build(const std::string& kind, Level level,
                                                 const EventMetadata& metadata) const {
  constexpr auto kEventSdk = "cpp", kEventType = "telemetry";
  auto name = "mns_" + kind;
  auto& client = _use.ClientInfo;
  // These keys are written out in full, and only the metadata's keys get the prefix in the loop
  // below. A missing browser becomes an empty text, so its key is there in every record.
  Corvane::OrderedTexts values = {{"mns_event_name", name},
                                  {"mns_event_level", ToText(level)},
                                  {"mns_event_version", kMessagingVersion},
                                  {"mns_event_sdk", kEventSdk},
                                  {"event_group", "messaging"},
                                  {"event_type", kEventType},
                                  {"os_name", client.OsName},
                                  {"os_version", client.OsVersion},
                                  {"runtime", client.Runtime},
                                  {"browser", client.Browser.value_or("")}};
  for (auto& [key, value] : metadata) values.Add("mns_" + key, value);
  return {name, level, kEventType, std::move(values)};
}

void MessagingEventsAdapter::Send(Type type, Level level, const EventMetadata& metadata) const {
  _use.EventObserver->OnEvent(MessagingEvent({Build(ToText(type), level, metadata)}));
}

// The base class gets the call before the telemetry goes out, as in the other five client
// callbacks, so an exception from it leaves the event unsent.
void MessagingEventsAdapter::ConnectFailed(const Failure& failure) {
  DelegateMessagingClientObserver::ConnectFailed(failure);
  Send(Type::ConnectFailed, Level::Warn, ReasonOf(failure));
}

void MessagingEventsAdapter::Connected(Text destination) {
  DelegateMessagingClientObserver::Connected(destination);
  Send(Type::Connected, Level::Info);
}

void MessagingEventsAdapter::Reconnecting() {
  DelegateMessagingClientObserver::Reconnecting();
  Send(Type::Reconnecting, Level::Warn);
}

void MessagingEventsAdapter::Reconnected() {
  DelegateMessagingClientObserver::Reconnected();
  Send(Type::Reconnected, Level::Info);
}

void MessagingEventsAdapter::ReconnectFailed(const Failure& failure) {
  DelegateMessagingClientObserver::ReconnectFailed(failure);
  Send(Type::ReconnectFailed, Level::Warn, ReasonOf(failure));
}

void MessagingEventsAdapter::Disconnected() {
  DelegateMessagingClientObserver::Disconnected();
  Send(Type::Disconnected, Level::Info);
}

void MessagingEventsAdapter::OnExpiredMatchParametersGot(int timeMs) {
  Send(Type::ExpiredMatchParametersGot, Level::Warn, TimeSpent(timeMs));
}

// Reported as a warning although the match succeeded, since it took a retry to get there.
void MessagingEventsAdapter::OnSuccessfulMatchAfterRetry(int timeMs) {
  Send(Type::SuccessfulMatchAfterRetry, Level::Warn, TimeSpent(timeMs));
}

void MessagingEventsAdapter::OnFailedMatchAfterRetry(int timeMs) {
  Send(Type::FailedMatchAfterRetry, Level::Error, TimeSpent(timeMs));
}

// For confirmations the telemetry goes first and the next observer hears of it afterwards, the
// reverse of the client callbacks.
void MessagingEventsAdapter::OnConfirmationCreated(const ExplicitConfirmation& confirmation) {
  Send(Type::ConfirmationCreated, Level::Info, TimesOf(confirmation));
  _use.ConfirmationObserver->OnConfirmationCreated(confirmation);
}

void MessagingEventsAdapter::OnConfirmationScheduled(const ExplicitConfirmation& confirmation) {
  Send(Type::ConfirmationScheduled, Level::Info, TimesOf(confirmation));
  _use.ConfirmationObserver->OnConfirmationScheduled(confirmation);
}

void MessagingEventsAdapter::OnConfirmationCompleted(const ExplicitConfirmation& confirmation) {
  Send(Type::ConfirmationCompleted, Level::Info, TimesOf(confirmation));
  _use.ConfirmationObserver->OnConfirmationCompleted(confirmation);
}

// Both sides have enums of their own, which are matched by their texts. A type or level that is
// added to Corvane's enum needs a namesake here, or value() has nothing to return.
void MessagingEventsAdapter::OnCorvaneEvent(const Corvane::CorvaneEvent& event) {
  Send(FromText<Type>(ToText(event.Type)).value(), FromText<Level>(ToText(event.Level)).value(), event.Metadata);
}

// All chunks of an attachment travel as records of a single event. If there are no chunks, an
// event without records still goes out.
void MessagingEventsAdapter::OnAlert(const Alert::MessagingAlert& alert) {
  std::vector<MessagingEventData> records;
  for (auto& chunk : Alert::BuildChunks(alert.Attachment, _use.ChunkSize)) {
    // The index is the count before this record is added, so three chunks get 0, 1 and 2 in the
    // order in which BuildChunks gives them.
    records.push_back(
        Build(ToText(alert.AlertType), Level::Alert,
              {{MetadataKey("chunk_index"), std::to_string(records.size())}, {MetadataKey("chunk_content"), chunk}}));
  }
  _use.EventObserver->OnEvent(MessagingEvent(std::move(records)));
}

}  // namespace Messaging::Events

#pragma once
#include <functional>
#include <map>
#include <set>

#include "base/Event.h"
#include "common/analytics/Event.h"

// What an event goes through before it is queued. The game's streams have only the rate limiter, and that only where
// the server switches it on.

namespace EventStream {

class IEventProcessor {
 public:
  virtual ~IEventProcessor() = default;
  /// May change the event. False stops it.
  virtual bool Process(Event& event) = 0;
  /// An event of the processor's own; it is queued without being processed.
  ::Event<const Event&> ServiceEvent;
};

/// Runs the processors in their order, up to the first that stops the event.
class CompositeEventProcessor : public IEventProcessor {
 public:
  explicit CompositeEventProcessor(std::vector<Ref<IEventProcessor>> processors);
  bool Process(Event& event) override;

 private:
  std::vector<Ref<IEventProcessor>> _processors;
  std::vector<Subscription> _relays;
};

class BlackListFilter : public IEventProcessor {
 public:
  explicit BlackListFilter(std::set<std::string> names) : BlackList(std::move(names)) {}
  bool Process(Event& event) override { return !BlackList.contains(event.Name); }
  std::set<std::string> BlackList;
};

class FuncEventProcessor : public IEventProcessor {
 public:
  explicit FuncEventProcessor(std::function<Event(Event)> change) : _change(std::move(change)) {}
  bool Process(Event& event) override;

 private:
  std::function<Event(Event)> _change;
};

/// Writes the event's name into a field, unless the event has that field.
class EventNameEventProcessor : public IEventProcessor {
 public:
  explicit EventNameEventProcessor(std::string nameOfNameField);
  bool Process(Event& event) override;

 private:
  std::string _field;
};

/// Values that events may be configured to carry.
class AmbientContext {
 public:
  int UserSeed = 0;  ///< decides whether the user belongs to a sample
  void SetValue(const std::string& key, JsonText value) { _values[key] = std::move(value); }
  void SetValueFunc(const std::string& key, std::function<JsonText()> evaluate) {
    _functions[key] = std::move(evaluate);
  }
  /// A value goes before a function; null without either.
  JsonText GetValue(const std::string& key) const;
  bool Clear(const std::string& key) { return _values.erase(key) || _functions.erase(key); }

 private:
  std::map<std::string, JsonText> _values;
  std::map<std::string, std::function<JsonText()>> _functions;
};

struct FieldDefinition {
  std::string Name;
  std::string ReferencedField;  ///< a key of the ambient context; empty: the field has the value below
  JsonText Value;
};
struct EventDefinition {
  std::vector<FieldDefinition> Fields;
  double Percent = 100;  ///< of the users, for whom it is sent
};
/// The keys are the names of the events.
using EventsConfiguration = std::map<std::string, EventDefinition>;

struct EventStreamSettings {
  bool IsEnabled = true, IsSamplingEnabled = true;
};

/// Lets an event pass for its share of the users. An event that isn't configured fails.
class EligibilityFilter : public IEventProcessor {
 public:
  EligibilityFilter(Ref<AmbientContext> context, EventStreamSettings settings, Ref<EventsConfiguration> configuration)
      : _context(std::move(context)), _settings(settings), _configuration(std::move(configuration)) {}
  bool Process(Event& event) override;

 private:
  Ref<AmbientContext> _context;
  EventStreamSettings _settings;
  Ref<EventsConfiguration> _configuration;
};

/// Puts the configured fields first and drops those that are null. An event that gives one another value fails.
class EnrichEventProcessor : public IEventProcessor {
 public:
  EnrichEventProcessor(Ref<AmbientContext> context, Ref<EventsConfiguration> configuration)
      : _context(std::move(context)), _configuration(std::move(configuration)) {}
  bool Process(Event& event) override;

 private:
  Ref<AmbientContext> _context;
  Ref<EventsConfiguration> _configuration;
};

}  // namespace EventStream

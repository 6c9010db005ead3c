#include "net/stream/EventProcessors.h"

#include <fmt/format.h>

#include "base/Utf8.h"

namespace EventStream {

CompositeEventProcessor::CompositeEventProcessor(std::vector<Ref<IEventProcessor>> processors)
    : _processors(std::move(processors)) {
  for (auto& processor : _processors) {
    _relays.push_back(processor->ServiceEvent.Subscribe([this](const Event& event) { ServiceEvent(event); }));
  }
}

bool CompositeEventProcessor::Process(Event& event) {
  return std::ranges::all_of(_processors, [&](auto& processor) { return processor->Process(event); });
}

bool FuncEventProcessor::Process(Event& event) {
  event = _change(std::move(event));
  return true;
}

EventNameEventProcessor::EventNameEventProcessor(std::string nameOfNameField) : _field(std::move(nameOfNameField)) {
  if (IsBlank(_field)) throw ArgumentError("Value cannot be null or whitespace.", "nameOfNameField");
}

bool EventNameEventProcessor::Process(Event& event) {
  if (!event.Fields.Contains(_field)) event.With(_field, event.Name);
  return true;
}

JsonText AmbientContext::GetValue(const std::string& key) const {
  if (auto value = _values.find(key); value != _values.end()) return value->second;
  auto function = _functions.find(key);
  return function == _functions.end() ? JsonText() : function->second();
}

bool EligibilityFilter::Process(Event& event) {
  if (!_settings.IsEnabled) return false;
  if (!_settings.IsSamplingEnabled) return true;
  auto definition = _configuration->find(event.Name);
  if (definition == _configuration->end()) throw ArgumentError("Unknown event " + event.Name, "event");
  return definition->second.Percent > _context->UserSeed % 100;
}

bool EnrichEventProcessor::Process(Event& event) {
  decltype(event.Fields) fields;
  auto add = [&](const std::string& name, const JsonText& value) {
    if (value == JsonText()) return;
    if (auto* set = fields.Find(name); set && *set != value) {
      throw InvalidOperation(
          fmt::format("Trying to replace '{}': '{}' -> '{}'. It is forbidden to change the values of "
                      "the fields set from the configuration or ambient context!",
                      name, set->Text, value.Text));
    }
    fields[name] = value;
  };
  if (auto definition = _configuration->find(event.Name); definition != _configuration->end()) {
    for (auto& field : definition->second.Fields) {
      add(field.Name, field.ReferencedField.empty() ? field.Value : _context->GetValue(field.ReferencedField));
    }
  }
  for (auto& [name, value] : event.Fields) add(name, value);
  event.Fields = std::move(fields);
  return true;
}

}  // namespace EventStream

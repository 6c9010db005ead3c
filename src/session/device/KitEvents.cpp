#include "session/device/KitEvents.h"

namespace Features::Device {

std::string TextFormOf(const JsonText& value) {
  return value.Text.starts_with('"') || value.Text == "null" ? ParseJson<std::string>(value.Text) : value.Text;
}

Engine::KitEvent ToKitEvent(const EventStream::Event& event) {
  Engine::KitEvent converted{event.Name, {}};
  for (auto& [name, value] : event.Fields) converted.Values.emplace_back(name, TextFormOf(value));
  return converted;
}

}  // namespace Features::Device

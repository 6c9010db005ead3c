#pragma once
#include "common/analytics/Event.h"
#include "engine/device/Kits.h"

namespace Features::Device {

/// A text without its quotes, null as the empty text, anything else as it is written.
std::string TextFormOf(const JsonText& value);

Engine::KitEvent ToKitEvent(const EventStream::Event& event);

}  // namespace Features::Device

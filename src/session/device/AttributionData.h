#pragma once
#include "session/device/api/Attribution.h"

// Reading what the attribution kit delivers. Both fail with JsonError when the text is no JSON object.
namespace Features::Device {

/// Reads what came with a link that opened the game: the deep link and its coupon code.
void DeserializeAttributionData(std::string_view json, QuillfenData& data);

/// Reads what came with the installation: the same, and the campaign that brought the player.
void DeserializeConversionData(std::string_view json, QuillfenData& data);

}  // namespace Features::Device

#pragma once
#include <map>

#include "engine/graphics/Material.h"

namespace Engine {

/// The shaders that every material can name, by their names. Each is explained at its source.
std::map<std::string, Shaders::Source, std::less<>> StockShaders();

}  // namespace Engine

#pragma once
#include <filesystem>

#include "engine/content/AssetData.h"

namespace Engine {

/// Begins to make installed pictures on threads of their own, without a frame loop or a catalogue: they are then ready
/// when the window has opened. Main thread only.
void ReadAhead(const std::filesystem::path& installed, const std::vector<std::string>& keys);

/// For the catalogue, on any thread: waits for the picture and hands it out, once. None when it wasn't read ahead.
Ref<ImageData> TakeReadAhead(const std::string& key);

}  // namespace Engine

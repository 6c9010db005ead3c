#pragma once
#include <filesystem>
#include <optional>

#include "engine/content/AssetData.h"

namespace Engine {

/// Begins to unpack installed assets on threads of their own, without a frame loop or a catalogue: the first picture is
/// then ready when the window has opened. Main thread only.
void ReadAhead(const std::filesystem::path& installed, const std::vector<std::string>& keys);

/// For the catalogue, on any thread: waits for the asset and hands it out, once. None when it wasn't read ahead.
std::optional<AssetData> TakeReadAhead(const std::string& key);

}  // namespace Engine

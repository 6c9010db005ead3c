#pragma once
#include "Picture.h"

/// All sprites of atlases on a meadow, each with its name below; backgrounds as a wide screen shows them.
Picture MakeSheet(const std::filesystem::path& art, const std::vector<std::string>& names);

#pragma once
#include "MapPlan.h"

// A laid-out map as the files that the game reads.

/// Their keys and texts, in the same order for every map: its object, its view data, its scroll curve, the list of its
/// fruit, and the drawing of each layer of its land.
std::vector<std::string> KeysOfMapFiles(int map);
std::vector<std::string> WriteMapFiles(const MapPlan& plan);

/// The atlas with the plants and the fruit of the map's crops: "crop1", "crop1_2", "crop1_3" and so on.
inline std::string CropAtlasOf(int map) { return "MapCrops_" + std::to_string(map + 1); }

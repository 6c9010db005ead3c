#pragma once
#include "Board.h"

inline constexpr int kMaps = 46;

/// Reads shapes.json; the lightest shape first.
std::vector<Shape> ReadShapes(const std::string& text);

// The same shapes always give the same levels. No card values are drawn here: every play gets new ones.
std::string MakeMapConfig(const std::vector<Shape>& shapes, int map);  ///< the levels of a map, counted from 0
std::string MakeMapView(int map);                                      ///< where they stand along its road
/// The first level of every feature, and the deals that stand in for a level until the player knows its feature.
std::string MakeTutorials(const std::vector<Shape>& shapes);

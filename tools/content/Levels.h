#pragma once
#include "Balance.h"

inline constexpr int kMaps = 46;

// Maps and crops are counted from 0, levels from 1 over all maps.
int FirstCrop(int map);
int LevelsOf(int crop);
int FirstLevel(int map);

/// Reads shapes.json; the lightest shape first.
std::vector<Shape> ReadShapes(const std::string& text);

// The same shapes always give the same levels. No card values are drawn here: every play gets new ones.
std::string MakeMapConfig(const std::vector<Shape>& shapes, int map);  ///< the levels of a map, counted from 0
/// The first level of every feature, and the deals that stand in for a level until the player knows its feature.
std::string MakeTutorials(const std::vector<Shape>& shapes);
/// The two easy deals on which the win streak is taught.
std::string MakeWinStreakLessons(const std::vector<Shape>& shapes);
/// One deal for another list of levels, laid out like this level of the main map. No shape may be made by hand.
std::string MakeDealLike(const std::vector<Shape>& shapes, int level, const Features& features,
                         const Difficulty& wanted, const std::string& name, int index, Dice& dice);

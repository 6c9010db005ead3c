#pragma once
#include "Drawings.h"
#include "Picture.h"

/// One line of maps.txt: a land of scenes.svg as it is seen behind a level.
struct SceneRow {
  std::string Key, Sprite;  // "PlayfieldMap1_1", "bg_map1_1"
  std::string Land;         // "home"
  std::string Hour;         // of an hour_*.css; "-" as drawn
  std::string Corners;      // the plants at the lower corners; "-" none
  int Lift = 0;             // how far wide screens lift the picture: the corners follow
};

std::vector<SceneRow> ReadSceneTable(const std::filesystem::path& file);

/// The whole land, larger than any screen: kSceneWidth x kSceneHeight units around the window's middle.
inline constexpr int kSceneWidth = 2816, kSceneHeight = 2048;
/// A document that needs no file.
std::string ComposeScene(const SceneRow& row, const Drawings& drawings);

#pragma once
#include "Picture.h"

/// One line of maps.txt: a background that the scene drawings are varied to.
struct SceneRow {
  std::string Key, Sprite;  // "PlayfieldMap1_1", "bg_map1_1"
  std::string Scene;        // "field"; "field~" is mirrored
  std::string Hour;         // of an hour_*.css; "-" as drawn
  std::string Landmark1, Landmark2;
  std::string Crop;  // hue of the field behind; "-" as drawn
  int Hills = 0;     // which line of hills.svg
  int Lift = 0;      // how far wide screens lift the picture: its front row follows
};

std::vector<SceneRow> ReadSceneTable(const std::filesystem::path& file);

struct SceneDrawing {
  std::string Svg, Style;
};
SceneDrawing ComposeScene(const SceneRow& row, const std::filesystem::path& art);

/// The whole land of a scene, larger than any screen: kSceneWidth x kSceneHeight units around the window's middle.
inline constexpr int kSceneWidth = 2816, kSceneHeight = 2048;
Picture DrawScene(const SceneRow& row, const std::filesystem::path& art);

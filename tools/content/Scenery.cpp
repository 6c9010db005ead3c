#include "Scenery.h"

#include <sstream>
#include <stdexcept>

#include "Files.h"
#include "SpriteTable.h"

std::vector<SceneRow> ReadSceneTable(const std::filesystem::path& file) {
  std::istringstream text(ReadFile(file));
  std::vector<SceneRow> rows;
  int number = 0;
  for (std::string line; std::getline(text, line);) {
    ++number;
    if (line.empty() || line[0] == '#') continue;
    std::istringstream in(line);
    SceneRow row;
    std::string key;
    if (!(in >> key >> row.Scene >> row.Hour >> row.Landmark1 >> row.Landmark2 >> row.Crop >> row.Hills >> row.Lift)) {
      throw std::runtime_error(file.string() + " line " + std::to_string(number) + ": eight words are wanted");
    }
    auto bracket = key.find('[');
    row.Key = key.substr(0, bracket);
    row.Sprite = key.substr(bracket + 1, key.size() - bracket - 2);
    rows.push_back(std::move(row));
  }
  return rows;
}

namespace {

// What stands for a landmark: its own class and hue where the roofs' hue isn't meant.
std::string Landmark(const std::string& name) {
  std::string use = "href=\"bg_parts.svg#" + name + "\"";
  if (name == "hay" || name == "hive") use += " class=\"gold\" color=\"#f0c04f\"";
  if (name == "pond") use += " class=\"water\" color=\"#6cc3dc\"";
  return use;
}

void PutLandmark(std::string& svg, const std::string& id, const std::string& name) {
  auto at = svg.find("id=\"" + id + "\" href=\"");
  if (name == "-" || at == svg.npos) return;
  at = svg.find("href", at);
  svg.replace(at, svg.find('"', at + 6) + 1 - at, Landmark(name));
}

}  // namespace

SceneDrawing ComposeScene(const SceneRow& row, const std::filesystem::path& art) {
  bool isMirrored = row.Scene.ends_with('~');
  std::string svg = ReadFile(art / ("bg_" + row.Scene.substr(0, row.Scene.find('~')) + ".svg"));
  svg = Replaced(svg, "viewBox=\"0 0 2048 1536\"",
                 "viewBox=\"" + std::to_string(1024 - kSceneWidth / 2) + " " + std::to_string(768 - kSceneHeight / 2) +
                     " " + std::to_string(kSceneWidth) + " " + std::to_string(kSceneHeight) + "\"");
  if (isMirrored) {
    svg = Replaced(svg, "<g id=\"scene\">", "<g id=\"scene\" transform=\"translate(2048 0) scale(-1 1)\">");
  }
  // The lowest line that a wide screen shows; the drawings have the window's foot there.
  svg = Replaced(svg, "<g id=\"frame\">",
                 "<g id=\"frame\" transform=\"translate(0 " + std::to_string(768 + 576 + row.Lift - 1536) + ")\">");
  PutLandmark(svg, "landmark1", row.Landmark1);
  PutLandmark(svg, "landmark2", row.Landmark2);
  std::string css = StyleOfHour(art, row.Hour);
  if (row.Crop != "-") css += ".crop{fill:" + row.Crop + "}.row2{stroke:#4b2b3f;stroke-opacity:.22}";
  svg = Replaced(svg, "hills.svg#far0", "hills.svg#far" + std::to_string(row.Hills));
  return {svg, css};
}

Picture DrawScene(const SceneRow& row, const std::filesystem::path& art) {
  auto [svg, css] = ComposeScene(row, art);
  return Draw(svg, art, kSceneWidth, kSceneHeight, css);
}

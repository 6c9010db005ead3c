#include "Scenery.h"

#include <sstream>
#include <stdexcept>

#include "Files.h"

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
    if (!(in >> key >> row.Land >> row.Hour >> row.Corners >> row.Lift)) {
      throw std::runtime_error(file.string() + " line " + std::to_string(number) + ": five words are wanted");
    }
    auto bracket = key.find('[');
    row.Key = key.substr(0, bracket);
    row.Sprite = key.substr(bracket + 1, key.size() - bracket - 2);
    rows.push_back(std::move(row));
  }
  return rows;
}

std::string ComposeScene(const SceneRow& row, const Drawings& drawings) {
  constexpr int kLowestOnWideScreen = 768 + 576;
  std::string body = "<use href='scenes.svg#" + row.Land + "'/>";
  if (row.Corners != "-") {
    body += "<use href='scenes.svg#" + row.Corners + "' y='" + std::to_string(kLowestOnWideScreen + row.Lift) + "'/>";
  }
  return drawings.Document("viewBox='" + std::to_string(1024 - kSceneWidth / 2) + " " +
                               std::to_string(768 - kSceneHeight / 2) + " " + std::to_string(kSceneWidth) + " " +
                               std::to_string(kSceneHeight) + "'",
                           body);
}

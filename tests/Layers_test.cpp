#include <doctest/doctest.h>

#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>

// A layer includes its own files and those of the layers it says it uses, in its CMakeLists.txt or theirs.

namespace {
struct Layer {
  std::string Name, Folder;
  std::set<std::string> Uses;
};

std::vector<Layer> ReadLayers() {
  std::vector<Layer> layers;
  std::ifstream file(LAYER_LIST);
  for (std::string line; std::getline(file, line);) {
    std::istringstream words(line);
    auto& layer = layers.emplace_back();
    words >> layer.Name >> layer.Folder;
    for (std::string used; words >> used;) layer.Uses.insert(used);
  }
  return layers;
}

const Layer* LayerOf(const std::vector<Layer>& layers, const std::string& file) {
  const Layer* found = nullptr;
  for (auto& layer : layers) {
    if (file.starts_with(layer.Folder + "/") && (!found || layer.Folder.size() > found->Folder.size())) found = &layer;
  }
  return found;
}
}  // namespace

TEST_CASE("no include points up the layers") {
  auto layers = ReadLayers();
  REQUIRE(!layers.empty());
  for (size_t pass = 0; pass < layers.size(); ++pass) {  // what a used layer uses is used too
    for (auto& layer : layers) {
      for (auto& used : layers) {
        if (layer.Uses.contains(used.Name)) layer.Uses.insert(used.Uses.begin(), used.Uses.end());
      }
    }
  }
  for (auto& layer : layers) {
    INFO("layers that use each other: ", layer.Name);
    CHECK(!layer.Uses.contains(layer.Name));
  }

  std::filesystem::path root = "src";
  for (auto& entry : std::filesystem::recursive_directory_iterator(root)) {
    auto extension = entry.path().extension();
    if (extension != ".h" && extension != ".cpp" && extension != ".inc") continue;
    auto file = entry.path().lexically_relative(root).string();
    auto* from = LayerOf(layers, file);
    std::ifstream text(entry.path());
    int number = 0;
    for (std::string line; std::getline(text, line);) {
      ++number;
      if (!line.starts_with("#include \"")) continue;
      auto included = line.substr(10, line.find('"', 10) - 10);
      auto* to = LayerOf(layers, included);
      if (!to || to == from) continue;
      INFO(file, ":", number, " includes ", included);
      CHECK((from && from->Uses.contains(to->Name)));
    }
  }
}

#include <doctest/doctest.h>

#include <filesystem>
#include <fstream>
#include <set>

// A feature includes the shared floors, the stages and any api/; never another feature's inside. The floors are
// described in docs/architecture.md.

namespace {
enum class Floor { Ground, Shared, Api, Stage, Feature, Top, Apart };

/// A folder whose files may all include each other.
struct Room {
  std::string Folder;
  Floor On;
  int Height = 0;  ///< on the ground and among the stages: a room sees only those that aren't higher
};

/// The first row that fits counts; * stands for any one folder.
const Room kRooms[] = {
    {"base", Floor::Ground, 0},
    {"engine", Floor::Ground, 1},
    {"ecs", Floor::Ground, 2},
    {"framework/*", Floor::Ground, 3},
    {"common/*", Floor::Shared},
    {"net/*", Floor::Shared},
    {"assets", Floor::Shared},
    {"presentation/*", Floor::Shared},
    {"tutorials/core", Floor::Shared},
    {"playfield/data", Floor::Api},
    {"map/data", Floor::Api},
    {"playfield/hooks/*", Floor::Feature},
    {"playfield/*", Floor::Stage, 0},
    {"map/systems", Floor::Stage, 1},
    {"map/scene", Floor::Stage, 1},
    {"map/levels", Floor::Stage, 1},
    {"map/level-start", Floor::Stage, 1},
    {"app", Floor::Top},
    {"localservices", Floor::Apart},
    {"*/*", Floor::Feature},
};

std::optional<Room> RoomOf(const std::string& file) {
  if (auto api = file.find("/api/"); api != file.npos) return Room{file.substr(0, api + 4), Floor::Api};
  std::filesystem::path folder = std::filesystem::path(file).parent_path();
  for (auto& room : kRooms) {
    std::filesystem::path pattern = room.Folder, matched;
    auto [left, rest] = std::ranges::mismatch(pattern, folder, [](auto& a, auto& b) { return a == "*" || a == b; });
    if (left != pattern.end()) continue;
    for (auto part = folder.begin(); part != rest; ++part) matched /= *part;
    return Room{matched.string(), room.On, room.Height};
  }
  return std::nullopt;
}

bool MayInclude(const Room& from, const Room& to) {
  if (from.Folder == to.Folder) return true;
  if (from.On == Floor::Apart || to.On == Floor::Apart) return false;
  if (from.On != to.On) return from.On > to.On;
  return from.On != Floor::Feature && from.Height >= to.Height;
}

/// For each file of src/, the files of src/ that it includes.
using Includes = std::map<std::string, std::set<std::string>>;

Includes ReadIncludes() {
  Includes all;
  std::filesystem::path root = "src";
  for (auto& entry : std::filesystem::recursive_directory_iterator(root)) {
    auto extension = entry.path().extension();
    if (extension != ".h" && extension != ".cpp" && extension != ".inc") continue;
    auto& included = all[entry.path().lexically_relative(root).string()];
    std::ifstream text(entry.path());
    for (std::string line; std::getline(text, line);) {
      if (!line.starts_with("#include ")) continue;
      auto file = line.substr(10, line.find_first_of("\">", 10) - 10);
      if (file.contains("..")) FAIL_CHECK(entry.path().string() << " must name " << file << " from src/");
      if (is_regular_file(root / file)) included.insert(file);
    }
  }
  return all;
}

/// The folder that is built as one library with the file; each api/ counts by itself.
std::string LayerOf(const std::string& file) {
  auto folder = std::filesystem::path(file).parent_path();
  while (!folder.empty() && folder.filename() != "api" && !exists("src" / folder / "CMakeLists.txt")) {
    folder = folder.parent_path();
  }
  return folder.string();
}

/// A way from the layer back to one that is already on the way; empty when there is none.
std::string FindCircle(const Includes& uses, const std::string& layer, std::vector<std::string>& way,
                       std::set<std::string>& done) {
  if (std::ranges::find(way, layer) != way.end()) return layer;
  if (!uses.contains(layer) || !done.insert(layer).second) return {};
  way.push_back(layer);
  for (auto& used : uses.at(layer)) {
    if (auto circle = FindCircle(uses, used, way, done); !circle.empty()) return layer + " > " + circle;
  }
  way.pop_back();
  return {};
}
}  // namespace

TEST_CASE("no include points up the floors or into another feature") {
  auto includes = ReadIncludes();
  REQUIRE(!includes.empty());
  for (auto& [file, included] : includes) {
    auto from = RoomOf(file);
    REQUIRE_MESSAGE(from, file, " stands on no floor");
    CHECK_MESSAGE(!LayerOf(file).empty(), file, " belongs to no layer");
    for (auto& other : included) {
      if (file == "app/main.cpp" && other.starts_with("localservices/")) continue;  // main starts both sides
      auto to = RoomOf(other);
      CHECK_MESSAGE((to && MayInclude(*from, *to)), file, " includes ", other);
    }
  }
}

TEST_CASE("no layers include each other in a circle") {
  Includes uses;
  for (auto& [file, included] : ReadIncludes()) {
    auto from = LayerOf(file);
    for (auto& other : included) {
      if (auto to = LayerOf(other); to != from) uses[from].insert(to);
    }
  }
  std::vector<std::string> way;
  std::set<std::string> done;
  for (auto& layer : uses | std::views::keys) REQUIRE(FindCircle(uses, layer, way, done) == "");
}

// A feature whose installer was forgotten would only be absent.
TEST_CASE("every installer is called") {
  std::set<std::string> declared;
  std::map<std::string, int> mentions;
  for (auto root : {"src", "tests"}) {
    for (auto& entry : std::filesystem::recursive_directory_iterator(root)) {
      auto extension = entry.path().extension();
      if (extension != ".h" && extension != ".cpp") continue;
      std::ifstream text(entry.path());
      for (std::string line; std::getline(text, line);) {
        for (auto at = line.find("Install"); at != line.npos; at = line.find("Install", at + 1)) {
          auto isPartOfName = [](char letter) {
            return std::isalnum(static_cast<unsigned char>(letter)) || letter == '_';
          };
          if (at && isPartOfName(line[at - 1])) continue;
          auto name = line.substr(
              at, size_t(std::find_if_not(line.begin() + at, line.end(), isPartOfName) - line.begin()) - at);
          ++mentions[name];
          if (extension == ".h" && line.starts_with("void " + name + "(Container&")) declared.insert(name);
        }
      }
    }
  }
  REQUIRE(!declared.empty());
  for (auto& name : declared)
    CHECK_MESSAGE(mentions[name] > 2, name,
                  " is declared and defined, but no installer calls it: see ProjectInstaller.cpp");
}

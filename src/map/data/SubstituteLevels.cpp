#include "map/data/SubstituteLevels.h"

#include "base/Files.h"
#include "common/player/queries/LevelNumbers.h"
#include "map/data/MapLevelDataExtension.h"

namespace Features::Map::Data {

void TryApplyEndToEndTestLevelProperties(const std::filesystem::path& folder, int mapIndex,
                                         const Ref<MapLevelData>& levels) {
  constexpr std::string_view kPrefix = "SubstituteLevelProperty_";
  if (!std::filesystem::is_directory(folder)) return;
  for (auto& file : std::filesystem::directory_iterator(folder)) {
    auto name = file.path().stem().string();
    if (!name.starts_with(kPrefix) || file.path().extension() == ".meta") continue;
    Common::MainMapLevelNumber number(std::stoi(name.substr(kPrefix.size())));
    auto substitute = ParseJson<Playfield::Data::LevelProperty>(Files::Read(file.path().string()).value_or(""));
    if (Common::TryGetMapIndex(number) != mapIndex) continue;
    if (auto level = TryGetLevelPropertyWithAlternatives(levels, number)) level->CopyFrom(substitute);
  }
}

}  // namespace Features::Map::Data

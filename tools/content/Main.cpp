// Builds content/ into the bundles that the game reads, and shows artists what becomes of their work.
#include <iostream>
#include <mutex>

#include "ArtJobs.h"
#include "Builder.h"
#include "FarmJobs.h"
#include "FileJobs.h"
#include "Files.h"
#include "GladeLevels.h"
#include "Levels.h"
#include "MapJobs.h"
#include "Sheet.h"
#include "SoundJobs.h"
#include "Sounds.h"

namespace fs = std::filesystem;
using Engine::AssetKind;
using Engine::Pack;
using Engine::Packing;

static void AddLevels(Builder& builder, const fs::path& folder) {
  std::string text = ReadFile(folder / "shapes.json");
  struct Shapes {  // weighing them takes a while: only when a level is made
    std::once_flag Once;
    std::vector<Shape> All;
  };
  auto shapes = std::make_shared<Shapes>();
  auto add = [&](std::string key, std::uint64_t inputs, std::function<std::string(const std::vector<Shape>&)> make) {
    builder.Add(MakeJob(std::move(key), AssetKind::File, "levels", inputs, [=] {
      std::call_once(shapes->Once, [&] { shapes->All = ReadShapes(text); });
      return Job::Blocks{Pack(make(shapes->All), Packing::Fast)};
    }));
  };
  for (int map = 0; map < kMaps; ++map) {
    std::string number = std::to_string(map + 1);
    add("MapConfig_" + number, Hash(text), [=](auto& all) { return MakeMapConfig(all, map); });
  }
  add("TutorialConfig", Hash(text), MakeTutorials);
  add("WinStreakConfig", Hash(text), MakeWinStreakLessons);
}

// For the build: all files and folders that the result depends on, so that a new file is noticed too.
static void WriteDependencies(const fs::path& file, const fs::path& target, const fs::path& content) {
  auto escaped = [](const fs::path& path) { return Replaced(path.string(), " ", "\\ "); };
  std::string out = escaped(target) + ":";
  out += " \\\n  " + escaped(content);
  for (auto& entry : fs::recursive_directory_iterator(content)) out += " \\\n  " + escaped(entry.path());
  WriteFile(file, out + "\n");
}

static int Build(const fs::path& content, const fs::path& out, const fs::path& dependencies) {
  Builder builder(out, ReadFile(content / "bundles.txt"));
  AddArt(builder, content / "art");
  AddSounds(builder, content / "sounds");
  AddLevels(builder, content / "levels");
  AddGlades(builder, content / "levels");
  AddMaps(builder, content);
  AddFarms(builder, content);
  AddFiles(builder, content);
  int made = builder.Build();
  SavePng(Draw(ReadFile(content / "art/icon.svg"), content / "art", 256, 256), out / "icon.png");
  if (!dependencies.empty()) WriteDependencies(dependencies, out / "catalogue", fs::absolute(content));
  std::cout << "content: " << made << " assets made\n";
  return 0;
}

static int PlaySound(const fs::path& content, const std::string& name, const std::string& file) {
  Recipe book = ReadRecipeBook(content / "sounds/recipes");
  for (auto& plan : PlanSounds(book)) {
    if (plan.Name != name) continue;
    Sound sound = MakeSound(plan, book);
    SaveWav(sound, file);
    std::cout << sound.Report << '\n';
    return 0;
  }
  throw std::runtime_error("there is no sound " + name);
}

int main(int count, char** words) try {
  std::vector<std::string> args(words + 1, words + count);
  std::string command = args.empty() ? "" : args[0];
  if (command == "build" && args.size() >= 3) return Build(args[1], args[2], args.size() > 3 ? args[3] : "");
  if (command == "sheet" && args.size() >= 4) {
    SavePng(MakeSheet(fs::path(args[1]) / "art", {args.begin() + 3, args.end()}), args[2]);
    return 0;
  }
  if (command == "sound" && args.size() == 4) return PlaySound(args[1], args[2], args[3]);
  std::cerr
      << "content_tool build CONTENT OUT            makes the bundles\n"
         "content_tool sheet CONTENT OUT.png NAME   pictures an atlas or a background; several names: side by side\n"
         "content_tool sound CONTENT NAME OUT.wav   makes one sound and tells its loudness\n";
  return 2;
} catch (const std::exception& e) {
  std::cerr << "content_tool: " << e.what() << '\n';
  return 1;
}

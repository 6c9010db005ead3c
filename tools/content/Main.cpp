// Builds content/ into the bundles that the game reads, and shows artists what becomes of their work.
#include <iostream>
#include <mutex>
#include <regex>
#include <sstream>

#include "Atlas.h"
#include "Builder.h"
#include "Files.h"
#include "Levels.h"
#include "Scenery.h"
#include "Sheet.h"
#include "Sounds.h"
#include "Synth.h"
#include "base/Json.h"

namespace fs = std::filesystem;
using Engine::AssetKind;
using Engine::Pack;
using Engine::Packing;

static std::uint64_t Hash(std::string_view text) { return Engine::HashBytes(text.data(), text.size()); }

static Job::Blocks ImageBlocks(const Engine::ImageData& image, const std::vector<Picture>& pages) {
  Job::Blocks blocks{Pack(WriteImageHead(image), Packing::None)};
  for (auto& page : pages) {
    blocks.push_back(Pack({reinterpret_cast<const char*>(page.Pixels.data()), page.Pixels.size()}, Packing::Fast));
  }
  return blocks;
}

static Job MakeJob(std::string key, AssetKind kind, std::string folder, std::uint64_t inputs,
                   std::function<Job::Blocks()> make) {
  return {{std::move(key)}, kind, inputs, [make] { return std::vector<Job::Blocks>{make()}; }, std::move(folder)};
}

static Job FileJob(const fs::path& file, std::string key, std::string folder) {
  return MakeJob(std::move(key), AssetKind::File, std::move(folder), Hash(ReadFile(file)),
                 [file] { return Job::Blocks{Pack(ReadFile(file), Packing::Fast)}; });
}

/// The drawings with all that they use: what a sprite depends on.
class Drawings {
 public:
  explicit Drawings(fs::path folder) : _folder(std::move(folder)) {}
  std::uint64_t HashOf(const std::string& text) {
    std::set<std::string> files;
    Collect(text, files);
    std::string all = text;
    for (auto& file : files) all += ReadFile(_folder / file);
    return Hash(all);
  }

 private:
  void Collect(const std::string& text, std::set<std::string>& files) const {
    static const std::regex used(R"((\w+\.svg)#)");
    for (std::sregex_iterator it(text.begin(), text.end(), used), end; it != end; ++it) {
      if (files.insert((*it)[1]).second) Collect(ReadFile(_folder / (*it)[1].str()), files);
    }
  }
  fs::path _folder;
};

static std::string Describe(const AtlasRow& atlas) {
  std::ostringstream out;
  out << atlas.Scale << ' ' << atlas.Height << ' ' << atlas.IsField << '\n';
  for (auto& s : atlas.Sprites) {
    out << s.Name << ' ' << s.Left << ' ' << s.Top << ' ' << s.Width << ' ' << s.Height << ' ' << s.Color << ' '
        << s.Scale;
    for (double number : s.Slices) out << " s" << number;
    for (double number : s.Pivot) out << " p" << number;
    out << ' ' << Replaced(s.Drawing, "#", ".svg#") << '\n';
  }
  return out.str();
}

static std::vector<Job::Blocks> SceneBlocks(const SceneRow& scene, const fs::path& art,
                                            const std::vector<std::string>& sprites) {
  Picture land = DrawScene(scene, art);
  auto page = Pack({reinterpret_cast<const char*>(land.Pixels.data()), land.Pixels.size()}, Packing::Fast);
  std::vector<Job::Blocks> made;
  for (auto& sprite : sprites) {
    Engine::ImageData image;
    image.Pages.push_back({land.Width, land.Height, {}, {}, {}});
    Engine::SpriteInfo& info = image.Sprites.emplace_back();
    info.Name = sprite, info.Rect = {0, 0, land.Width, land.Height};
    info.Width = land.Width, info.Height = land.Height;
    made.push_back({Pack(WriteImageHead(image), Packing::None), page});
  }
  return made;
}

static void AddArt(Builder& builder, const fs::path& art) {
  Drawings drawings(art);
  for (auto& atlas : ReadSpriteTable(art / "sprites.txt")) {
    builder.Add(MakeJob(atlas.Name, AssetKind::Image, "art", drawings.HashOf(Describe(atlas)), [atlas, art] {
      Atlas made = MakeAtlas(atlas, art);
      return ImageBlocks(made.Image, made.Pages);
    }));
  }
  for (auto& scene : ReadSceneTable(art / "maps.txt")) {
    std::string hour = scene.Hour == "-" ? "" : ReadFile(art / ("hour_" + scene.Hour + ".css"));
    std::uint64_t inputs = drawings.HashOf(scene.Line + hour + ReadFile(SceneFile(scene, art)));
    std::vector<std::string> keys{scene.Key}, sprites{scene.Sprite};
    if (scene.Key.starts_with("PlayfieldMap") && scene.Key.ends_with("_1")) {  // levels that climb show the same land
      keys.push_back(scene.Key.substr(0, scene.Key.size() - 1) + "ladder1");
      sprites.push_back(scene.Sprite.substr(0, scene.Sprite.size() - 1) + "ladder1");
    }
    builder.Add({keys, AssetKind::Image, inputs, [=] { return SceneBlocks(scene, art, sprites); }, "backgrounds"});
  }
}

static Job::Blocks SoundBlocks(const Sound& sound, bool isPacked) {
  Engine::ByteWriter head;
  head.Put(std::int32_t(kRate));
  head.Put(std::int32_t(sound.Channels));
  head.Put(isPacked);
  std::string samples(reinterpret_cast<const char*>(sound.Samples.data()), sound.Samples.size() * sizeof(std::int16_t));
  return {Pack(head.Bytes, Packing::None), Pack(isPacked ? PackSound(sound) : samples, Packing::None)};
}

/// The files of each recipe, and each file by its own name.
using SoundNames = std::map<std::string, std::vector<std::string>>;

// How the game asks for sounds: uses.txt, whose head explains it.
static void AddSoundUses(Builder& builder, const fs::path& folder, const SoundNames& sounds) {
  std::istringstream file(ReadFile(folder / "uses.txt"));
  for (std::string line; std::getline(file, line);) {
    auto words = Split(line);
    if (words.empty() || words[0][0] == '#') continue;
    bool isRandom = false, isLooped = false, isMusic = false;
    int many = 1;
    JsonWriter json;
    json.BeginObject();
    json.Name("AudioClips");
    json.BeginList();
    for (auto& word : words | std::views::drop(1)) {
      if (word == "random") {
        isRandom = true;
      } else if (word == "loop") {
        isLooped = true;
      } else if (word == "music") {
        isMusic = true;
      } else if (word.starts_with("many=")) {
        many = std::stoi(word.substr(5));
      } else if (auto found = sounds.find(word); found != sounds.end()) {
        for (auto& clip : found->second) {
          json.Text(clip);
        }
      } else {
        throw std::runtime_error("uses.txt: " + words[0] + " asks for " + word + ", which is no sound");
      }
    }
    json.EndList();
    json.Name("PlayBehaviour");
    json.Text(isRandom ? "Random" : "Sequence");
    json.Name("AudioMixerGroup");
    json.Text(isMusic ? "Music" : "SFX");
    json.Name("Loop");
    json.Bool(isLooped);
    json.Name("MaxChannelsProvided");
    json.Integer(many);
    json.EndObject();
    std::string text = json.Take();
    builder.Add(MakeJob(words[0], AssetKind::File, "sounds", Hash(text),
                        [text] { return Job::Blocks{Pack(text, Packing::Fast)}; }));
  }
}

static void AddSounds(Builder& builder, const fs::path& folder) {
  auto book = std::make_shared<Recipe>(ReadRecipes(ReadFile(folder / "recipes.json")));
  std::string instruments = book->Get("instruments", Recipe::Object).Describe();
  SoundNames names;
  for (auto& plan : PlanSounds(*book)) {
    names[plan.Name] = {plan.Name};
    if (plan.Family != plan.Name) names[plan.Family].push_back(plan.Name);
    builder.Add(MakeJob(plan.Name, AssetKind::Sound, "sounds", Hash(plan.How.Describe() + instruments),
                        [plan, book] { return SoundBlocks(MakeSound(plan, *book), plan.IsMusic); }));
  }
  AddSoundUses(builder, folder, names);
  builder.Add(FileJob(folder / "mixer.json", "AudioMixer", "sounds"));
}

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
    add("MapView_" + number, 0, [=](auto&) { return MakeMapView(map); });
  }
  add("TutorialConfig", Hash(text), MakeTutorials);
}

static void AddFiles(Builder& builder, const fs::path& content) {
  for (std::string folder : {"templates", "configurations"}) {
    if (!fs::exists(content / folder)) continue;
    for (auto& entry : fs::recursive_directory_iterator(content / folder)) {
      if (entry.path().extension() == ".json") builder.Add(FileJob(entry.path(), entry.path().stem(), folder));
    }
  }
  for (auto& entry : fs::directory_iterator(content / "texts")) {
    if (entry.path().extension() == ".json") {
      builder.Add(FileJob(entry.path(), "Texts_" + entry.path().stem().string(), "texts"));
    }
  }
  std::istringstream fonts(ReadFile(content / "fonts.txt"));
  for (std::string line; std::getline(fonts, line);) {
    std::istringstream words(line);
    if (std::string key, file; words >> key >> file && key[0] != '#') builder.Add(FileJob(file, key, "fonts"));
  }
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
  Builder builder(out, ReadFile(content / "bundles.txt"), Hash(ReadFile("/proc/self/exe")));
  AddArt(builder, content / "art");
  AddSounds(builder, content / "sounds");
  AddLevels(builder, content / "levels");
  AddFiles(builder, content);
  int made = builder.Build();
  if (!dependencies.empty()) WriteDependencies(dependencies, out / "catalogue", fs::absolute(content));
  std::cout << "content: " << made << " assets made\n";
  return 0;
}

static int PlaySound(const fs::path& content, const std::string& name, const std::string& file) {
  Recipe book = ReadRecipes(ReadFile(content / "sounds/recipes.json"));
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

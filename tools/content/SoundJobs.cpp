#include "SoundJobs.h"

#include <sstream>

#include "Files.h"
#include "Sounds.h"
#include "Synth.h"
#include "base/Json.h"

namespace fs = std::filesystem;
using Engine::AssetKind;
using Engine::Pack;
using Engine::Packing;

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

// How the game asks for sounds: a file of uses/. The head of common.txt explains it.
static void AddSoundUses(Builder& builder, const fs::path& uses, const SoundNames& sounds) {
  std::istringstream file(ReadFile(uses));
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
        throw std::runtime_error(uses.string() + ": " + words[0] + " asks for " + word + ", which is no sound");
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
    builder.Add(TextJob(words[0], uses.stem(), json.Take()));
  }
}

/// The instruments that a sound plays: another feature's new instrument doesn't make it again.
static std::string InstrumentsOf(const std::string& recipe, const Recipe& book) {
  std::string played;
  for (auto& [name, layers] : book.Get("instruments", Recipe::Object).Fields) {
    if (recipe.contains(name)) played += name + layers.Describe();
  }
  return played;
}

void AddSounds(Builder& builder, const fs::path& folder) {
  auto book = std::make_shared<Recipe>(ReadRecipeBook(folder / "recipes"));
  SoundNames names;
  for (auto& plan : PlanSounds(*book)) {
    names[plan.Name] = {plan.Name};
    if (plan.Family != plan.Name) names[plan.Family].push_back(plan.Name);
    std::string recipe = plan.How.Describe();
    builder.Add(MakeJob(plan.Name, AssetKind::Sound, plan.How.Feature, Hash(recipe + InstrumentsOf(recipe, *book)),
                        [plan, book] { return SoundBlocks(MakeSound(plan, *book), plan.IsMusic); }));
  }
  for (auto& uses : FilesIn(folder / "uses", ".txt")) AddSoundUses(builder, uses, names);
  builder.Add(TextJob("AudioMixer", "common", ReadFile(folder / "mixer.json")));
}

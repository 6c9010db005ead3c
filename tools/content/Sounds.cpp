#include "Sounds.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstring>
#include <numbers>
#include <stdexcept>

#include "Music.h"

namespace {

constexpr double kCeiling = -1.5;  // dB; no sample of any file is louder

// "play" lines read: seconds instrument note length dB
Mix MakeEffect(const Recipe& recipe, const Recipe& instruments, NamedRandom random) {
  recipe.AllowOnly("like note transpose seconds loudness reverb layers play variants vary use");
  const double seconds = recipe.Num("seconds", 0.3), shift = std::pow(2, recipe.Num("transpose", 0) / 12);
  Mix mix(ToSamples(seconds), false);
  if (const Recipe* layers = recipe.Find("layers", Recipe::List)) {
    mix.AddNote(*layers, 0, NoteToHz(recipe.Str("note", "D5")) * shift, seconds, 0, 0, random);
  }
  if (const Recipe* play = recipe.Find("play", Recipe::List)) {
    for (const Recipe& line : play->Items) {
      auto word = Split(line.Words);
      if (word.size() != 5) throw std::runtime_error("\"" + line.Words + "\" needs: seconds instrument note length dB");
      const double start = std::stod(word[0]), length = std::stod(word[3]), db = std::stod(word[4]);
      mix.AddNote(instruments.Get(word[1], Recipe::List), start, NoteToHz(word[2]) * shift, length, db, 0, random);
    }
  }
  return mix;
}

std::string SaveSound(const Sound& sound, int format, const char* path) {
  struct Memory {
    std::string Bytes;
    sf_count_t At = 0;
  } memory;
  SF_VIRTUAL_IO io{
      .get_filelen = [](void* user) { return sf_count_t(static_cast<Memory*>(user)->Bytes.size()); },
      .seek =
          [](sf_count_t offset, int from, void* user) {
            auto& to = *static_cast<Memory*>(user);
            to.At = offset + (from == SEEK_SET ? 0 : from == SEEK_CUR ? to.At : sf_count_t(to.Bytes.size()));
            return to.At;
          },
      .read =
          [](void* bytes, sf_count_t count, void* user) {
            auto& from = *static_cast<Memory*>(user);
            count = std::min(count, sf_count_t(from.Bytes.size()) - from.At);
            std::memcpy(bytes, from.Bytes.data() + from.At, count);
            from.At += count;
            return count;
          },
      .write =
          [](const void* bytes, sf_count_t count, void* user) {
            auto& to = *static_cast<Memory*>(user);
            if (to.At + count > sf_count_t(to.Bytes.size())) to.Bytes.resize(to.At + count);
            std::memcpy(to.Bytes.data() + to.At, bytes, count);
            to.At += count;
            return count;
          },
      .tell = [](void* user) { return static_cast<Memory*>(user)->At; },
  };
  SF_INFO info{.samplerate = int(kRate), .channels = sound.Channels, .format = format};
  SNDFILE* file = path ? sf_open(path, SFM_WRITE, &info) : sf_open_virtual(&io, SFM_WRITE, &info, &memory);
  if (!file) throw std::runtime_error(sf_strerror(nullptr));
  double quality = 0.35;  // of a packed file, from 0 to 1: here what is lost lies 25 dB below the music
  sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
  constexpr std::size_t kPiece = 1 << 16;  // packing takes memory for all that it is given at once
  bool isWritten = true;
  for (std::size_t at = 0; at < sound.Samples.size(); at += kPiece) {
    auto count = sf_count_t(std::min(kPiece, sound.Samples.size() - at));
    isWritten &= sf_write_short(file, sound.Samples.data() + at, count) == count;
  }
  if (sf_close(file) != 0 || !isWritten) throw std::runtime_error("can't write the sound");
  return std::move(memory.Bytes);
}

}  // namespace

std::vector<SoundPlan> PlanSounds(const Recipe& book) {
  std::vector<SoundPlan> plans;
  for (const auto& [name, song] : book.Get("music", Recipe::Object).Fields) {
    plans.push_back({"music_" + name, "music_" + name, song, true});
  }
  const Recipe& effects = book.Get("effects", Recipe::Object);
  for (auto [name, recipe] : effects.Fields) {
    if (recipe.Find("like", Recipe::Text)) {  // takes over every field that the recipe does not set itself
      const auto& other = effects.Get(recipe.Str("like"), Recipe::Object).Fields;
      recipe.Fields.insert(other.begin(), other.end());
    }
    const int variants = int(recipe.Num("variants", 1));
    const double vary = recipe.Num("vary", 0), lowest = recipe.Num("transpose", 0) - vary * (variants - 1) / 2;
    for (int i = 0; i < variants; ++i) {
      recipe.Fields["transpose"].Value = lowest + vary * i;
      plans.push_back({variants > 1 ? name + "_" + char('a' + i) : name, name, recipe, false});
    }
  }
  return plans;
}

Sound MakeSound(const SoundPlan& plan, const Recipe& book) try {
  auto make = plan.IsMusic ? MakeMusic : MakeEffect;
  Mix mix = make(plan.How, book.Get("instruments", Recipe::Object), NamedRandom(plan.Name));
  mix.AddReverb(plan.How.Num("reverb", plan.IsMusic ? 0.2 : 0.08));
  if (!plan.IsMusic) {  // effects are mono; their last quarter fades to silence
    const std::size_t length = mix.Left.size(), tail = length / 4;
    for (std::size_t i = 0; i < tail; ++i) {
      mix.Left[length - 1 - i] *= 0.5 - 0.5 * std::cos(std::numbers::pi * i / double(tail));
    }
    mix.Right = mix.Left;
  }
  const double wanted = plan.How.Num("loudness", -20), reached = mix.Level(wanted, kCeiling);

  Sound sound;
  sound.Channels = plan.IsMusic ? 2 : 1;
  for (std::size_t i = 0; i < mix.Left.size(); ++i) {
    for (int c = 0; c < sound.Channels; ++c) {
      sound.Samples.push_back(std::int16_t(std::lround((c ? mix.Right : mix.Left)[i] * 32767)));
    }
  }
  char line[200];
  std::snprintf(line, sizeof line, "%-20s %6.2f s %6.1f LUFS %6.1f dB peak%s", plan.Name.c_str(),
                mix.Left.size() / kRate, reached, ToDb(mix.Peak()),
                reached < wanted - 0.3 ? "  (held back by its peak)" : "");
  sound.Report = line;
  return sound;
} catch (const std::exception& e) {
  throw std::runtime_error("sound " + plan.Name + ": " + e.what());
}

std::string PackSound(const Sound& sound) { return SaveSound(sound, SF_FORMAT_OGG | SF_FORMAT_VORBIS, nullptr); }

void SaveWav(const Sound& sound, const std::string& file) {
  SaveSound(sound, SF_FORMAT_WAV | SF_FORMAT_PCM_16, file.c_str());
}

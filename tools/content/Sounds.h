#pragma once
#include <cstdint>

#include "Recipe.h"

struct Sound {
  int Channels = 1;
  std::vector<std::int16_t> Samples;  // 44.1 kHz
  std::string Report;                 // its length and loudness, to tune it by
};

/// One file of a recipe: music, an effect, or one of its variants.
struct SoundPlan {
  std::string Name;    // "card_deal_a", "music_level"
  std::string Family;  // "card_deal", "music_level"
  Recipe How;
  bool IsMusic = false;
};

std::vector<SoundPlan> PlanSounds(const Recipe& book);
Sound MakeSound(const SoundPlan& plan, const Recipe& book);

/// Makes a file of a fifteenth of the size, which has just as many samples.
std::string PackSound(const Sound& sound);
void SaveWav(const Sound& sound, const std::string& file);

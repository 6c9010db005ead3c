#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "engine/scene/Node.h"

namespace Engine {

/// How a developer starts the game. Players give none of it.
struct LaunchOptions {
  struct Tap {
    vec2 At;      ///< in pixels of the picture, from its upper left corner
    double Time;  ///< seconds after the start
  };

  bool Offscreen = false;            ///< --offscreen: without a display, as fast as it can
  double Seconds = 0;                ///< --seconds 5: ends after so much time of the game; 0: never by itself
  std::filesystem::path Screenshot;  ///< --screenshot out.png: writes the last picture there
  std::filesystem::path Recording;   ///< --recording out.wav: writes what was heard there; only offscreen
  vec2 Size{1280, 720};              ///< --size 2340x1080: of the screen, in pixels
  std::vector<Tap> Taps;             ///< --tap 640,360@2.5: touches the screen; as often as wanted, sorted by time here
  std::filesystem::path Data;        ///< --data DIR: where the game keeps its files
  std::string WriteTemplate;         ///< --write-template KEY: writes this screen's grey box as a file, and ends
  bool Help = false;                 ///< --help: prints Usage, and ends

  static const char* Usage();
  /// Throws Error, with what was wrong.
  static LaunchOptions Parse(std::span<const char* const> arguments);
};

}  // namespace Engine

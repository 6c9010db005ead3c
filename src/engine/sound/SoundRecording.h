#pragma once
#include <cstdint>
#include <filesystem>
#include <vector>

namespace Engine {

/// Takes the place of a sound card, and records what would be heard, in the game's time.
class SoundRecording {
 public:
  explicit SoundRecording(std::filesystem::path file);
  void* Device() const { return _device; }  ///< of the sound library; its user closes it
  static const int kForm[];                 ///< of its context

  /// Takes up this time.
  void GoOn(double seconds);
  /// Writes a WAV file.
  void Save() const;

 private:
  std::filesystem::path _file;
  void* _device;
  std::vector<std::int16_t> _samples;
  double _seconds = 0;
};

}  // namespace Engine

#pragma once
#include <AL/alc.h>

#include <cstdint>
#include <filesystem>
#include <vector>

namespace Engine {

/// In place of a sound card: takes up what would be heard, in the game's time.
class SoundRecording {
 public:
  explicit SoundRecording(std::filesystem::path file);
  ALCdevice* Device() const { return _device; }  ///< whoever uses it closes it
  static const ALCint kForm[];                   ///< of its context

  /// Takes up this time.
  void GoOn(double seconds);
  /// As a WAV file.
  void Save() const;

 private:
  std::filesystem::path _file;
  ALCdevice* _device;
  std::vector<std::int16_t> _samples;
  double _seconds = 0;
};

}  // namespace Engine

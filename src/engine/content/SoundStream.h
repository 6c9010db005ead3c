#pragma once
#include "engine/content/AssetData.h"

struct sf_private_tag;

namespace Engine {

/// Unpacks a sound's file piece by piece, from any thread but only one at a time. Where the file can't be read any more
/// the sound ends.
class SoundStream {
 public:
  /// Of bytes that are no sound file it has no Seconds, and then nothing can be read.
  explicit SoundStream(StoredBytes file);
  ~SoundStream();
  SoundStream(const SoundStream&) = delete;

  int Channels() const { return _channels; }
  int Rate() const { return _rate; }
  double Seconds() const { return _rate > 0 ? double(_frames) / _rate : 0; }
  /// What is read next begins at this second, and rises from silence when that isn't the beginning.
  void Seek(double seconds);
  /// The next samples, fewer at the end. A loop goes on at its beginning without a gap.
  std::vector<std::int16_t> Read(double seconds, bool loop);

 private:
  struct Bytes;
  std::unique_ptr<Bytes> _bytes;
  sf_private_tag* _file = nullptr;
  int _channels = 0, _rate = 0;
  std::int64_t _frames = 0;  // samples of each channel
  int _rising = 0;           // samples of each channel still to come below full loudness
};

/// A file of these samples as they are.
std::string WavFile(int rate, int channels, std::span<const std::int16_t> samples);

}  // namespace Engine

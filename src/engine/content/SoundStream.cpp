/*
 * Decodes sound through libsndfile, which fetches the file's bytes by calling back into Bytes. The
 * constructor fills in rate, channels and length only for a sound it accepts; otherwise they stay
 * 0, and Seek and Read do nothing. Seek also starts a short rise in loudness, which the following
 * Reads carry out. WavFile goes the other way and puts a header before plain samples.
 */
#include "engine/content/SoundStream.h"

#include <sndfile.h>

namespace Engine {

static constexpr int kRise = 1024;

/// The file as the library reads it.
struct SoundStream::Bytes {
  StoredBytes File;
  sf_count_t At = 0;
  bool IsBroken = false;

  static Bytes& Of(void* user) { return *static_cast<Bytes*>(user); }
  static sf_count_t Length(void* user) { return sf_count_t(Of(user).File.Size()); }
  static sf_count_t Tell(void* user) { return Of(user).At; }
  static sf_count_t Seek(sf_count_t offset, int from, void* user) {
    sf_count_t base = from == SEEK_SET ? 0 : from == SEEK_CUR ? Of(user).At : Length(user);
    // Read relies on this range: its count up to the end of the file can't become negative.
    return Of(user).At = std::clamp(base + offset, sf_count_t(0), Length(user));
  }
  static sf_count_t Read(void* to, sf_count_t count, void* user) {
    auto& [file, at, isBroken] = Of(user);
    count = std::min(count, Length(user) - at);
    auto read = sf_count_t(file.Read(std::uint64_t(at), {static_cast<std::uint8_t*>(to), std::size_t(count)}));
    // The count was already cut to the end of the file, so fewer bytes mean that reading failed.
    isBroken |= read < count;
    at += read;
    return read;
  }
};

SoundStream::SoundStream(StoredBytes file) : _bytes(std::make_unique<Bytes>(std::move(file))) {
  SF_VIRTUAL_IO io{Bytes::Length, Bytes::Seek, Bytes::Read, nullptr, Bytes::Tell};
  SF_INFO info{};
  _file = sf_open_virtual(&io, SFM_READ, &info, _bytes.get());
  constexpr std::int64_t kMost = 1 << 28;
  bool isGood = _file && info.samplerate > 0 && info.frames < kMost && (info.channels == 1 || info.channels == 2);
  if (!isGood) return;
  _channels = info.channels;
  _rate = info.samplerate;
  _frames = info.frames;
}

SoundStream::~SoundStream() { sf_close(_file); }

void SoundStream::Seek(double seconds) {
  if (_frames <= 0) return;
  auto at = std::clamp(sf_count_t(seconds * _rate), sf_count_t(0), sf_count_t(_frames - 1));
  sf_seek(_file, at, SEEK_SET);
  _rising = at > 0 ? kRise : 0;
}

std::vector<std::int16_t> SoundStream::Read(double seconds, bool loop) {
  std::vector<std::int16_t> samples(std::size_t(seconds * _rate) * _channels);
  std::size_t count = 0;
  for (bool isStart = false; count < samples.size() && !_bytes->IsBroken;) {
    auto read = sf_read_short(_file, samples.data() + count, sf_count_t(samples.size() - count));
    count += std::size_t(std::max(read, sf_count_t(0)));
    // A loop that gets nothing even from the beginning would never end.
    if (count == samples.size() || !loop || (isStart && read <= 0)) break;
    isStart = true;
    sf_seek(_file, 0, SEEK_SET);
  }
  samples.resize(count);
  // The first sample after a Seek is silent, and with 512 still to come 1000 becomes 500. What is
  // left of the rise carries over to the next Read.
  for (std::size_t i = 0; i < count && _rising > 0; i += std::size_t(_channels), --_rising) {
    for (std::size_t c = i; c < i + std::size_t(_channels); ++c) {
      samples[c] = std::int16_t(samples[c] * (kRise - _rising) / kRise);
    }
  }
  return samples;
}

std::string WavFile(int rate, int channels, std::span<const std::int16_t> samples) {
  int bytes = int(samples.size_bytes()), frame = channels * 2;
  std::string file = "RIFF";
  auto put = [&](int value) { file.append(reinterpret_cast<const char*>(&value), sizeof value); };
  put(36 + bytes);
  file += "WAVEfmt ";
  // Two 16-bit fields share an int, the lower one first. Stereo at 48,000 gives 16, 0x00020001,
  // 48000, 192000 and 0x00100004.
  for (int value : {16, channels << 16 | 1, rate, rate * frame, 16 << 16 | frame}) put(value);
  file += "data";
  put(bytes);
  return file.append(reinterpret_cast<const char*>(samples.data()), samples.size_bytes());
}

}  // namespace Engine

/*
 * Collects what an OpenAL loopback device mixes, which happens only when it is asked for samples.
 * The samples stay in memory until Save writes them all.
 */
#include "engine/sound/SoundRecording.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include "base/Files.h"
#include "engine/content/SoundStream.h"

namespace Engine {

static constexpr int kHeardRate = 44100, kSides = 2;

// Pairs of name and value, ended by 0. They must fit the 16-bit stereo samples that GoOn makes
// room for.
const int SoundRecording::kForm[] = {
    ALC_FORMAT_TYPE_SOFT, ALC_SHORT_SOFT, ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FREQUENCY, kHeardRate, 0};

SoundRecording::SoundRecording(std::filesystem::path file)
    : _file(std::move(file)), _device(alcLoopbackOpenDeviceSOFT(nullptr)) {}

void SoundRecording::GoOn(double seconds) {
  _seconds += seconds;
  // Counts from the whole time, so fractions aren't lost: ten steps of 0.0001 seconds give 44
  // frames, not ten times 4.
  size_t before = _samples.size() / kSides, after = size_t(_seconds * kHeardRate);
  _samples.resize(after * kSides);
  alcRenderSamplesSOFT(static_cast<ALCdevice*>(_device), _samples.data() + before * kSides, ALCsizei(after - before));
}

void SoundRecording::Save() const { Files::Replace(_file, WavFile(kHeardRate, kSides, _samples)); }

}  // namespace Engine

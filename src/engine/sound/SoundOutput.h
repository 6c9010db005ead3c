#pragma once
#include <filesystem>

#include "base/Task.h"
#include "engine/content/AssetData.h"

/// The sound card. Before it is open, and without one, everything may be called and nothing is heard. Main thread.
/// Nothing ends or begins with a click, whatever is asked: what is stopped fades, an effect in an instant and music in
/// a moment, and so does music whose loudness is changed. Music is unpacked while it plays.
namespace Engine::SoundOutput {

/// Keeps the libraries below from complaining on the terminal where there is no sound card. It changes the environment,
/// so call it before any thread begins.
void SilenceLibraries();
/// Opening takes a while, so it is done on a worker.
Task<> OpenAsync();
/// Takes the place of the sound card: what would be heard, in the game's time, becomes a WAV file when this is closed.
void Record(std::filesystem::path file);
void Close();
/// Silences everything where it is, as in the background.
void SetPaused(bool paused);

/// Starts a sound at this second. Returns the number of its voice; 0: it can't be heard.
unsigned Play(const Ref<SoundData>& sound, double from, bool loop, float gain);
void SetGain(unsigned voice, float gain);
void Stop(unsigned voice);

}  // namespace Engine::SoundOutput

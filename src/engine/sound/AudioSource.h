#pragma once
#include "engine/content/AssetData.h"
#include "engine/scene/Node.h"

namespace Engine {
class AudioMixer;

/// Plays one sound at a time. It keeps time with the frames of the game, so it does so without a sound card as well,
/// and a test hears the end of a sound when the player would.
class AudioSource : public Component {
 public:
  const Ref<SoundData>& Clip() const { return _clip; }
  void SetClip(Ref<SoundData> clip);
  /// Where it is mixed. Without a mixer it has its own volume.
  void SetGroup(Ref<AudioMixer> mixer, std::string group);
  bool Loops() const { return _loop; }
  void SetLoop(bool loop);
  float Volume() const { return _volume; }  ///< 0 to 1
  void SetVolume(float volume);

  /// Begins that many seconds after the start of the sound.
  void Play(double from = 0);
  void Stop();
  bool IsPlaying() const;
  /// Seconds from the beginning; of a sound that loops, of this round.
  double Time() const;
  double Length() const;  ///< seconds

  /// What the mixers say has changed.
  static void ApplyGains();
  /// There is a sound card now: what plays is heard from here on.
  static void MakeAudible();
  static void Describe(Fields<AudioSource>& f);

 protected:
  void OnDisabled() override { Stop(); }
  void OnFieldsApplied() override { SetVolume(_volume); }

 private:
  float Gain() const;
  void StartVoice();
  void StopVoice();

  Ref<SoundData> _clip;
  Ref<AudioMixer> _mixer;
  std::string _group;
  bool _loop = false, _playing = false;
  float _volume = 1;
  double _began = 0;    // Clock::Unscaled, as if it had played from its beginning
  unsigned _voice = 0;  // of SoundOutput; 0: it can't be heard
};

}  // namespace Engine

#pragma once
#include "assets/provider/IAssetProvider.h"
#include "presentation/audio/AudioConfig.h"

namespace Common {
class AudioManager;
}

namespace Features::Playfield {

/// A sound on a channel of its own, loaded before the level starts so that it is heard at once.
class LevelSound : public Object, public IDisposable {
 public:
  LevelSound(Ref<Common::IAssetProvider> assets, Ref<Common::AudioManager> audio, std::string config,
             std::string channel, Common::AudioFadeConfig fade = {})
      : _assets(std::move(assets)),
        _audio(std::move(audio)),
        _configName(std::move(config)),
        _channel(std::move(channel)),
        _fade(fade) {}
  /// A sound that can't be loaded is logged and stays silent.
  Task<> Load(CancellationToken token);
  /// Nobody waits for its end.
  void Play(CancellationToken token);
  /// On a full channel it takes the place of what plays there.
  void PlayOver(CancellationToken token);
  /// The same with one of its clips, for tones that rise; beyond the last one, that.
  void PlayClip(int clip, CancellationToken token);
  /// It goes on fading whatever ends meanwhile.
  void FadeOut();
  void Dispose() override { _assets->Dispose(); }

 private:
  Ref<Common::IAssetProvider> _assets;
  Ref<Common::AudioManager> _audio;
  std::string _configName, _channel;
  Common::AudioFadeConfig _fade;
  Ref<const Common::AudioConfig> _config;
};

}  // namespace Features::Playfield

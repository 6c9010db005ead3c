/*
 * Plays a tutorial sound, after an optional delay. Initialization loads the sound's configuration
 * by name, so running needn't load it. The playing is handed to the AudioManager and not awaited,
 * so the action's running ends as soon as the sound is started.
 */
#pragma once
#include "assets/provider/IAssetProvider.h"
#include "framework/controllers/Controller.h"
#include "presentation/audio/AudioManager.h"

namespace Common::Tutorial {

struct TutorialPlayAudioActionConfig {
  std::string AudioConfigName = "TutorialAudioConfig";
  // Counted from the start of running, not from initialization; zero or less means no wait.
  float InitDelay = 0;
};

/// Starts a sound, which plays to its end whatever becomes of the action.
class TutorialPlayAudioAction : public Controller<TutorialPlayAudioActionConfig> {
 public:
  TutorialPlayAudioAction(Ref<AudioManager> audio, Ref<IAssetProvider> assets)
      : _audioManager(std::move(audio)), _assetProvider(std::move(assets)) {}

 protected:
  Task<> OnInitialize(TutorialPlayAudioActionConfig config, CancellationToken token) override {
    _actionConfig = std::move(config);
    Resources().Attach(_assetProvider);
    _tutorialAudioConfig = co_await _assetProvider->LoadAsync<AudioConfig>(_actionConfig.AudioConfigName, token);
  }
  Task<> Running(CancellationToken token) override {
    if (_actionConfig.InitDelay > 0) co_await Delay(_actionConfig.InitDelay, token);
    // The channel is named after the configuration, by default "TutorialAudioConfig Channel", so
    // actions with the same configuration name the same channel.
    _audioManager->PlayAudio(_tutorialAudioConfig, {}, {.Channel = _actionConfig.AudioConfigName + " Channel"})
        .Forget();
  }

 private:
  Ref<AudioManager> _audioManager;
  Ref<IAssetProvider> _assetProvider;
  TutorialPlayAudioActionConfig _actionConfig;
  Ref<const AudioConfig> _tutorialAudioConfig;
};

}  // namespace Common::Tutorial

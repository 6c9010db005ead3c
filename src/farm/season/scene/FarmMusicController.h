#pragma once
#include "framework/controllers/Controller.h"
#include "presentation/audio/AudioManager.h"

namespace Features::Farm {

inline constexpr const char* kFarmMusicChannels[] = {"FarmBGMusicAudioChannel", "FarmAmbientMusicAudioChannel"};

/// Where the theme and the ambient loop stopped at the last visit, in seconds. One for the application.
struct FarmMusicPositions : Object {
  float Times[std::size(kFarmMusicChannels)] = {};
};

/// Plays the two loops of the season that it is started with. The farm works without them.
class FarmMusicController : public Controller<int> {
 public:
  FarmMusicController(Ref<Common::IAssetProvider> assets, Ref<Common::AudioManager> audio,
                      Ref<FarmMusicPositions> positions)
      : _assets(std::move(assets)), _audio(std::move(audio)), _positions(std::move(positions)) {}

 private:
  Task<> OnInitialize(int seasonId, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

  Ref<Common::IAssetProvider> _assets;
  Ref<Common::AudioManager> _audio;
  Ref<FarmMusicPositions> _positions;
  std::vector<Ref<const Common::AudioConfig>> _loops;  // by channel
  CancellationSource _playing;                         // outlasts the stop, which reads the positions
};

}  // namespace Features::Farm

#include "map/levels/WorldSystems.h"

namespace Features::Map {

void MapTimerSystem::Execute(MapEntities ticks) {
  float seconds = ticks[0].tick().DeltaTime;
  for (auto& entity : _timers) {
    auto [current, most] = entity.timer();
    current - seconds > 0 ? entity.ReplaceTimer(current - seconds, most) : entity.RemoveTimer();
  }
}

void MapContextHolderSystem::TearDown() {
  if (auto bound = std::exchange(_bound, nullptr)) bound->Dispose();
}

static constexpr auto kMusicChannel = "MapMusicAudioChannel";
static constexpr Common::AudioFadeConfig kMusicFade{1, 1};

Task<> PlayMapMusicSystem::OnInitialize(CancellationToken token) {
  Resources().Attach(_assets);
  _music = co_await OrWithout(_assets->LoadAsync<Common::AudioConfig>("MapMusicDefaultAudioConfig", token));
}

void PlayMapMusicSystem::Initialize() {
  // The music of the map before may still be fading out on the channel.
  _audio
      ->PlayAudio(_music, DisposeCancellation(),
                  {.Channel = kMusicChannel,
                   .ForceStopPlayingAudio = true,
                   .Fade = kMusicFade,
                   .PlaybackTime = _position->Seconds})
      .Forget();
}

void PlayMapMusicSystem::TearDown() {
  _position->Seconds = _audio->GetPlaybackTime(kMusicChannel) + kMusicFade.FadeOutDuration;
  _audio->FadeOutAndStopChannel(kMusicChannel, kMusicFade, {}).Forget();
}

}  // namespace Features::Map

/*
 * Loads sounds by name and passes them to the audio manager. Short sounds depend on an asset
 * provider made at Open, while the music loads its theme first, starts it when running and fades
 * it out at the stop.
 */
#include "events/dice/canvas/DiceQuestSounds.h"

#include "assets/provider/IAssetProvider.h"
#include "base/FrameLoop.h"
#include "base/Log.h"

namespace Features::DiceQuest {

static constexpr Common::AudioFadeConfig kMusicFade{1, 0};

Ref<IDisposable> DiceQuestSounds::Open() {
  _assets = _makeAssets.Create();
  // A cancelled source stays cancelled, so each visit needs a new one.
  _closed = {};
  return std::make_shared<Disposable>([self = Self(this)] {
    self->_closed.Cancel();
    // The member is emptied before the provider is disposed, so a Play from then on finds none and
    // returns.
    if (auto assets = std::exchange(self->_assets, nullptr)) assets->Dispose();
  });
}

Task<> DiceQuestSounds::PlayOne(std::string audioConfigName, double delay) {
  // Provider and token are copied before the first wait, since closing and reopening replace both
  // members.
  auto assets = _assets;
  auto token = _closed.Token();
  if (!assets) co_return;
  auto sound = co_await Common::LoadAudioConfigAsync(assets, audioConfigName, GetLogger<DiceQuestSounds>(), token);
  if (delay > 0) co_await Delay(delay, token);
  if (sound) _audio->PlayAudio(sound, {}).Forget();
}

Task<> DiceQuestMusicController::OnInitialize(CancellationToken token) {
  Resources().Attach(_assets);
  _theme = co_await Common::LoadAudioConfigAsync(_assets, DiceQuestAudio::MainTheme,
                                                 GetLogger<DiceQuestMusicController>(), token);
}

Task<> DiceQuestMusicController::Running(CancellationToken) {
  // Without a theme the visit simply has no music.
  if (!_theme) return {};
  _audio->PlayAudio(_theme, {}, {.Channel = DiceQuestMusicAudioChannelName, .Fade = kMusicFade}).Forget();
  return {};
}

Task<> DiceQuestMusicController::OnStop(bool) {
  _audio->FadeOutAndStopChannel(DiceQuestMusicAudioChannelName, kMusicFade, {}).Forget();
  return {};
}

}  // namespace Features::DiceQuest

/*
 * Declares the popup with separate switches for effects and music. The record in the repository is
 * the source of truth: the view is filled from it on opening, and each tap changes it before the
 * audio hears of it. The save notifier is then asked to save, so the choice isn't kept in this
 * class.
 */
#pragma once
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/flows/Background.h"
#include "presentation/flows/CommonRequests.h"
#include "presentation/windows/WindowState.h"
#include "presentation/windows/menu/MenuViews.h"

namespace Features::Settings {

/// Each switch is stored in the device's record and heard at once.
class SoundSettingsState
    : public Common::WindowState<Common::SoundSettingsView, Common::RequestSoundSettingsStateEvent>,
      public Common::UseBackgroundAttribute {
 public:
  SoundSettingsState(Ref<Common::AudioManager> audio, Ref<Common::IRepository<Common::UnsyncedData>> device,
                     Ref<Common::IRequestSaveNotifier> saves)
      : _audio(std::move(audio)), _device(std::move(device)), _saves(std::move(saves)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override;

 private:
  // Passes the result of Flip straight to the audio, so sound and record agree.
  void ChangeIsSoundEffectsEnabled();
  void ChangeIsMusicEnabled();
  /// Returns the new value.
  bool Flip(bool Common::UnsyncedData::* choice, Common::SwitchableButtonView& button);

  Ref<Common::AudioManager> _audio;
  // Read anew at each flip; no copy of the choices is held between taps.
  Ref<Common::IRepository<Common::UnsyncedData>> _device;
  Ref<Common::IRequestSaveNotifier> _saves;
};

}  // namespace Features::Settings

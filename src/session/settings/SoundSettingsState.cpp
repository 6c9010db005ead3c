/*
 * Shows the two sound switches and applies each tap to the stored record, the switch and the
 * audio, in that order. Both handlers share Flip and differ only in the field and the audio call.
 */
#include "session/settings/SoundSettingsState.h"

namespace Features::Settings {

using Common::UnsyncedData;

Task<> SoundSettingsState::OnOpen(CancellationToken token) {
  co_await OpenWindow("SoundSettingsPopup", Payload().TargetTransform, token);
  auto device = _device->Get();
  // The switches get their stored values before the taps are connected.
  View().SetSoundSettings(device->IsSoundEnabled, device->IsMusicEnabled);
  OnTap(View().SoundEffectsSwitchableButton().OnClick, &SoundSettingsState::ChangeIsSoundEffectsEnabled);
  OnTap(View().MusicSwitchableButton().OnClick, &SoundSettingsState::ChangeIsMusicEnabled);
}

void SoundSettingsState::ChangeIsSoundEffectsEnabled() {
  _audio->SetSfxVolumeActive(Flip(&UnsyncedData::IsSoundEnabled, View().SoundEffectsSwitchableButton()));
}

void SoundSettingsState::ChangeIsMusicEnabled() {
  bool isOn = Flip(&UnsyncedData::IsMusicEnabled, View().MusicSwitchableButton());
  // The music change is asynchronous and nobody waits for it here, but it carries the window's
  // token.
  _audio->SetMusicVolumeActiveAsync(isOn, GetCancellationToken()).Forget();
}

bool SoundSettingsState::Flip(bool UnsyncedData::* choice, Common::SwitchableButtonView& button) {
  // The new value comes from the record and not from the switch: a stored true gives false, which
  // is then saved, shown and returned.
  bool isOn = !(*_device->Get().*choice);
  Update(*_device, [&](UnsyncedData& device) { device.*choice = isOn; });
  _saves->RequestSave();
  button.SetView(isOn);
  return isOn;
}

}  // namespace Features::Settings

/*
 * Plays the opening of a map wheel while the player's marker rides along on it. OnInitialize finds
 * the wheel by number and loads the sounds; Running hangs the marker's animation node on the
 * opening, and the opening's two events start the sounds. A detached task puts the marker back
 * under its usual parent when the animation has ended.
 */
#include "store/wheel/map/LuckyWheelStartAnimationController.h"

#include <string>

#include "engine/sound/SoundOutput.h"
#include "map/scene/marker/MapPlayerMarkerView.h"
#include "store/wheel/LuckyWheelConfigs.h"

namespace Features::LuckyWheel {

// These values index both kSoundKeys and _sounds, so their order must match the list: kDrumRoll is
// 2, the third key.
enum { kFirstMoveAround, kLastMoveAround, kDrumRoll };
static const std::vector<std::string> kSoundKeys = {
    "SFX_Unique_whip_wood4_AudioConfig", "SFX_Unique_whip_wood6_AudioConfig", LuckyWheelConsts::DrumRollAudioConfigKey};

Task<> LuckyWheelStartAnimationController::OnInitialize(int wheelNumber, CancellationToken token) {
  _wheel = _field->GetLuckyWheelViewByNumber(wheelNumber);
  _sounds = co_await Assets().LoadAsync<Common::AudioConfig>(kSoundKeys, token);
}

Task<> LuckyWheelStartAnimationController::Running(CancellationToken token) {
  auto* opening = _wheel ? _wheel->OpeningAnimation() : nullptr;
  // Without a wheel or an opening there is nothing to ride on, and the marker stays where it is.
  if (!opening) co_return;
  _field->PlayerMarkerView->AnimationTransform->SetParent(opening->AnimationParent(), Engine::Keep::LocalPlace);
  auto movedAround = opening->MovedAround.Subscribe(this, [this] { Play(kFirstMoveAround); });
  auto movingFinished = opening->MovingFinished.Subscribe(this, [this] {
    Play(kLastMoveAround);
    Play(kDrumRoll, {LuckyWheelConsts::DrumAudioFadeInDuration, 0});
  });
  co_await opening->PlayOpeningAnimation(token);
  // Not awaited, so the caller can open the wheel while the animation finishes. It therefore holds
  // the controller's own token and not the one given to Running.
  ReturnMarkerAtTheEnd(GetCancellationToken()).Forget();
}

void LuckyWheelStartAnimationController::Play(size_t sound, Common::AudioFadeConfig fade) {
  // Each key makes its own channel, so the last move and the drum roll, started together, don't
  // share one.
  _audio->PlayAudio(_sounds[sound], GetCancellationToken(), {.Channel = kSoundKeys[sound] + "Channel", .Fade = fade})
      .Forget();
}

Task<> LuckyWheelStartAnimationController::ReturnMarkerAtTheEnd(CancellationToken token) {
  if (auto* opening = _wheel->OpeningAnimation()) co_await opening->WaitForEndOfAnimation(token);
  ReturnMarker();
}

void LuckyWheelStartAnimationController::ReturnMarker() const {
  auto marker = _field->PlayerMarkerView;
  if (!marker || !marker->AnimationTransform) return;  // the map has gone
  marker->AnimationTransform->SetParent(*marker->AnimationTransformParent, Engine::Keep::LocalPlace);
}

}  // namespace Features::LuckyWheel

/*
 * Helpers for sound and tutorial checks that the popup's states share, with sounds started in the
 * background so that animations don't wait for them.
 */
#include "events/pass/popup/InnerState.h"

#include "presentation/audio/AudioConfig.h"

namespace Features::Missions {

bool InMissionsPopup::IsPremiumMilestoneTutorialDue() const {
  return Trail().IsPremiumMilestoneTutorialRequired() && Trail().GetViewedMilestoneIndex() > 0;
}

Task<> InMissionsPopup::PlaySound(std::string key, CancellationToken token) {
  // Held locally because callers forget this task: after the load it no longer touches the object.
  auto audio = _shared.Audio;
  auto config = co_await Assets().LoadAsync<Common::AudioConfig>(key, token);
  audio->PlayAudio(config, token, {.Channel = key + "_Channel"}).Forget();
}

// Linked to the caller's token, so either its cancellation or the end of the filling stops the
// sound.
Task<> InMissionsPopup::WithFillSound(Task<> filling, CancellationToken token) {
  auto sounding = CancellationSource::Linked({std::move(token)});
  PlaySound(kProgressFillAudio, sounding.Token()).Forget();
  co_await std::move(filling);
  sounding.Cancel();
}

}  // namespace Features::Missions

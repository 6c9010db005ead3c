/*
 * Subscribes each handler to its source once the kit is initialized, and from then on passes
 * changes across. Audio follows the listener's events, while consent and user id travel the other
 * way, from the game's record and session into the kit.
 */
#include "store/videos/adapter/VideoAdHandlers.h"

#include <string>

#include "base/Log.h"

namespace Common::VideoAdService {

using Wendmoor::PrivacyConsent;

PrivacyConsent ConsentOf(const VideoAdPlayerData& record) {
  return record.PersonalizedVideoAdEnabled ? PrivacyConsent::NON_RESTRICTED : PrivacyConsent::RESTRICTED;
}

void VideoAdAudioHandler::OnMarlockInitialize(const MarlockVideoAdSettings&) {
  _opened = _results->Opened.Subscribe(this, [this](auto&) {
    GetLogger<VideoAdAudioHandler>()->Debug("Suspending audio");
    _audio->SetMusicVolumeActive(false);
    _audio->SetSfxVolumeActive(false);
  });
  _closed = _results->Closed.Subscribe(this, [this](auto&) { Resume(); });
  // A show that fails without opening has silenced nothing; resuming then merely applies the
  // settings again.
  _failed = _results->FailedToShow.Subscribe(this, [this](auto&, auto&) { Resume(); });
}

void VideoAdAudioHandler::Resume() {
  GetLogger<VideoAdAudioHandler>()->Debug("Resuming audio");
  // Restores what the device settings say, not what was active before the video, so music that the
  // player has turned off stays off.
  _audio->SetMusicVolumeActive(_device->Get()->IsMusicEnabled);
  _audio->SetSfxVolumeActive(_device->Get()->IsSoundEnabled);
}

void VideoAdChangeConsentHandler::OnMarlockInitialize(const MarlockVideoAdSettings&) {
  _consent = ConsentOf(*_record->Get());
  _updates = _record->OnUpdated.Subscribe(this, [this](auto&) {
    auto consent = ConsentOf(*_record->Get());
    // The exchange stores the new consent and returns the old one. An update that changes other
    // parts of the record therefore stops here, and only a real switch, such as RESTRICTED to
    // NON_RESTRICTED, reaches the kit.
    if (std::exchange(_consent, consent) == consent) return;
    std::string name = consent == PrivacyConsent::RESTRICTED ? "RESTRICTED" : "NON_RESTRICTED";
    GetLogger<VideoAdChangeConsentHandler>()->Debug("PrivacyConsent is changed: " + name);
    _sdk->SetPrivacyConsent(consent);
  });
}

void VideoAdChangeUserHandler::OnMarlockInitialize(const MarlockVideoAdSettings&) {
  _changes = _session->UserChanged.Subscribe(this, [this](const std::string& userId) {
    GetLogger<VideoAdChangeUserHandler>()->Debug("User is changed: " + userId);
    _sdk->SetUserId(userId);
  });
}

}  // namespace Common::VideoAdService

/*
 * Declares three independent handlers that share one pattern: the constructor only stores its
 * references, and OnMarlockInitialize makes the subscriptions, which are then kept as members.
 * Nothing is silenced or forwarded before that call.
 */
#pragma once
#include "common/player/records/UnsyncedData.h"
#include "common/player/records/VideoAdRecords.h"
#include "common/player/repositories/IRepository.h"
#include "common/session/Session.h"
#include "presentation/audio/AudioManager.h"
#include "store/videos/IVideoAdAdapter.h"
#include "store/videos/adapter/MarlockVideoAdResultEventsListener.h"
#include "store/videos/kit/TukSdk.h"

// These keep the game and the advertising kit in step, from the kit's start on.
namespace Common::VideoAdService {

// Maps the record's personalization switch to the kit's two consent values; a record with the
// switch off gives RESTRICTED.
Wendmoor::PrivacyConsent ConsentOf(const VideoAdPlayerData& record);

/// The game is silent while an advert plays.
class VideoAdAudioHandler : public Object, public IMarlockInitialize {
 public:
  VideoAdAudioHandler(Ref<MarlockVideoAdResultEventsListener> results, Ref<AudioManager> audio,
                      Ref<IRepository<UnsyncedData>> device)
      : _results(std::move(results)), _audio(std::move(audio)), _device(std::move(device)) {}
  void OnMarlockInitialize(const MarlockVideoAdSettings&) override;

 private:
  // Serves both endings of a show, the closing and the failure, so audio can't stay off after
  // either.
  void Resume();

  Ref<MarlockVideoAdResultEventsListener> _results;
  Ref<AudioManager> _audio;
  // Read anew at each resume, so a setting changed in the meantime counts.
  Ref<IRepository<UnsyncedData>> _device;
  Subscription _opened, _closed, _failed;
};

// Tells the kit about a new consent, but only when the value differs from the one last remembered,
// since the record is updated for other reasons too.
class VideoAdChangeConsentHandler : public Object, public IMarlockInitialize {
 public:
  VideoAdChangeConsentHandler(Ref<Wendmoor::ITukSdk> sdk, Ref<IRepository<VideoAdPlayerData>> record)
      : _sdk(std::move(sdk)), _record(std::move(record)) {}
  void OnMarlockInitialize(const MarlockVideoAdSettings&) override;

 private:
  Ref<Wendmoor::ITukSdk> _sdk;
  Ref<IRepository<VideoAdPlayerData>> _record;
  Wendmoor::PrivacyConsent _consent{};  // what the kit knows
  Subscription _updates;
};

// Forwards the new id at each change of user. It doesn't send the id current at the start, so that
// one has to reach the kit by another way.
class VideoAdChangeUserHandler : public Object, public IMarlockInitialize {
 public:
  VideoAdChangeUserHandler(Ref<Wendmoor::ITukSdk> sdk, Ref<IUserSessionNotifier> session)
      : _sdk(std::move(sdk)), _session(std::move(session)) {}
  void OnMarlockInitialize(const MarlockVideoAdSettings&) override;

 private:
  Ref<Wendmoor::ITukSdk> _sdk;
  Ref<IUserSessionNotifier> _session;
  Subscription _changes;
};

}  // namespace Common::VideoAdService

#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/player/records/UnsyncedData.h"
#include "common/session/Session.h"
#include "common/settings/DevSettings.h"
#include "common/startup/LoadingStep.h"
#include "engine/content/Catalogue.h"
#include "engine/device/Kits.h"
#include "playfield/core/PlayfieldHistory.h"

namespace Features::Device {

/// Gives the crash kit its attachments, and tells analytics when the last run has crashed.
class AppCenterCrashService : public Object {
 public:
  struct Needs {
    Ref<Engine::ICrashKit> Kit;
    Ref<Common::DevSettingsProvider> DevSettings;
    Ref<Common::IRepository<Playfield::Repository::PlayfieldHistoryData>> History;
    Ref<Common::IAnalyticsStream> Stream;
    Ref<Common::CommonEventFactory> Events;
  };
  explicit AppCenterCrashService(Needs needs) : _use(std::move(needs)) {}

  /// Belongs before the start of the kit.
  void Setup();

 private:
  void TrySendPreviousSessionCrashReport();
  void SendLevelCrash(const Playfield::Repository::PlayfieldHistoryData& level);

  Needs _use;
  Ref<ILogger> _logger = GetLogger<AppCenterCrashService>();
  Subscription _started, _sending, _sent, _failed;
};

/// The loading step that starts the crash kit.
class AppCenterInitController : public Common::BaseLoadingStepController {
 public:
  AppCenterInitController(Ref<Engine::Catalogue> content, Ref<AppCenterCrashService> service,
                          Ref<Engine::ICrashKit> kit)
      : _content(std::move(content)), _service(std::move(service)), _kit(std::move(kit)) {}
  int Order() const override { return 2; }

 protected:
  Task<> Running(CancellationToken token) override;

 private:
  Ref<Engine::Catalogue> _content;
  Ref<AppCenterCrashService> _service;
  Ref<Engine::ICrashKit> _kit;
};

/// After the login: tells the crash kit who plays, until it is stopped.
class InitAppCenterController : public Controller<> {
 public:
  InitAppCenterController(Ref<Engine::ICrashKit> kit, Ref<Common::IRepository<Common::UnsyncedData>> device,
                          Ref<Common::IUserSessionNotifier> session)
      : _kit(std::move(kit)), _device(std::move(device)), _session(std::move(session)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

 private:
  Ref<Engine::ICrashKit> _kit;
  Ref<Common::IRepository<Common::UnsyncedData>> _device;
  Ref<Common::IUserSessionNotifier> _session;
};

}  // namespace Features::Device

#pragma once
#include <filesystem>

#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/session/Session.h"
#include "common/startup/LoadingStep.h"
#include "engine/device/HangWatchdog.h"
#include "net/http/ApiServiceBase.h"
#include "net/platform/DeviceInfo.h"
#include "session/compliance/api/IPlayerTraces.h"

// When the game hangs, a folder below "ANR" gets "error.txt" and "logs.log". The next start posts and deletes them.
namespace Features::Device {

class AnrWatchDog : public Object, public Compliance::IPlayerTraces {
 public:
  static std::filesystem::path Folder();

  explicit AnrWatchDog(Ref<Common::IApplicationLifecycleNotifier> lifecycle) : _lifecycle(std::move(lifecycle)) {}
  /// Watches until the application ends; a second call does nothing.
  void Initialize(std::chrono::milliseconds timeOut);
  void Erase() override;

 private:
  Ref<Common::IApplicationLifecycleNotifier> _lifecycle;
  std::optional<Engine::HangWatchdog> _watchdog;
  Subscription _pauses;
};

class AnrWatchDogInitController : public Common::BaseLoadingStepController {
 public:
  explicit AnrWatchDogInitController(Ref<AnrWatchDog> watchDog) : _watchDog(std::move(watchDog)) {}
  int Order() const override { return 2; }

 protected:
  Task<> Running(CancellationToken token) override;

 private:
  Ref<AnrWatchDog> _watchDog;
};

/// Posts all stored reports in one request. They stay for the next start unless the service has taken them.
class AnrReportSenderController : public Controller<> {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::UnsyncedData>> Unsynced;
    Http::AuthorizedHttpService Authorized;
    Ref<Http::IHttpService> Http;
    Ref<Common::ServerSideInfo> Server;
    Ref<Common::ILoginState> Login;
    Ref<Common::IDeviceInfo> DeviceInfo;
  };
  explicit AnrReportSenderController(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

 private:
  using AnrReport = Common::OrderedMap<std::string, std::string>;
  AnrReport ReportOf(const std::filesystem::path& hang) const;
  Task<bool> Post(std::string body, CancellationToken token);

  Needs _use;
};

}  // namespace Features::Device

#pragma once
#include "base/JoinTable.h"
#include "framework/controllers/Controller.h"

// What starts once the privacy policy is accepted. A feature fills its row with a controller, or with a call:
//
//   container.Bind<CrashReportingInitController>().Joins<ServicesStart>("CrashReporting");
//   JoinServicesStart<ISyncService>(container, "Sync", [](ISyncService& sync, CancellationToken) { sync.Start(); });

namespace Common {

struct ServicesStartRow {
  std::string_view Name;
  bool IsAwaited = false;            ///< the next row starts when this one's running has ended, well or badly
  const char* FunnelNode = nullptr;  ///< measures an awaited row
};

/// A row's controller stays until the game's session ends.
struct ServicesStart {
  using Entry = Controller<>;
  static constexpr ServicesStartRow Rows[] = {
      {"Attribution", true},
      {"BootTime"},
      {"AttributionListener"},
      {"LaunchEvent"},
      {"Store"},
      {"ClientSession"},
      {"Facebook"},
      {"Login", true, "FUNNEL_LOGIN_PROCEED"},
      {"LoginWatchdog"},
      {"StoredEvents"},
      {"ProgressLevelCosts"},
      {"GladeLevelCosts"},
      {"CrashReporting", true, "FUNNEL_SETUP_APP_CENTER"},
      {"HangReports", true, "FUNNEL_CHECK_AND_SEND_ANR"},
      {"Configurations"},
      {"Messaging"},
      {"InAppsJourney"},
      {"Sync"},
      {"Notifications"},
      {"DailyStreak"},
      {"GameServices"},
      {"InAppsLogin"},
      {"PersonalOffers"},
      {"VideoAds"},
  };
};

/// A row that is one call of a service.
template <class TService>
class ServiceStartCall : public Controller<> {
 public:
  using Call = std::function<Task<>(TService&, CancellationToken)>;
  ServiceStartCall(Ref<TService> service, Call call) : _service(std::move(service)), _call(std::move(call)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override { return _call(*_service, std::move(token)); }

  Ref<TService> _service;
  Call _call;
};

/// `call(service, token)` returns nothing or a Task<>.
template <class TService, class F>
void JoinServicesStart(Container& container, JoinPlace<ServicesStart> row, F call) {
  auto start = [call](TService& service, CancellationToken token) -> Task<> {
    if constexpr (std::is_void_v<decltype(call(service, token))>) {
      call(service, std::move(token));
      return {};
    } else {
      return call(service, std::move(token));
    }
  };
  container
      .Bind<ServiceStartCall<TService>>([start](InjectContext& context) {
        return std::make_shared<ServiceStartCall<TService>>(context.Resolve<TService>(), start);
      })
      .Joins(row);
}

/// Started in the row "GameServices", and disposed with the game's session.
struct IGameService : IDisposable {
  virtual void Init() = 0;
};
/// These start one after the other; then all that is bound as IFeatureInitialize starts together.
struct GameServices {
  using Entry = IGameService;
  static constexpr std::string_view Rows[] = {"FarmerPass", "DailyHarvest", "HallOfFarms", "Piggy"};
};

class IClientSessionController {
 public:
  virtual ~IClientSessionController() = default;
  /// Begins a new session in the eyes of analytics.
  virtual void RegenerateClientSessionID() = 0;
};

}  // namespace Common

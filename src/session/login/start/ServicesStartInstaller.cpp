/*
 * Binds the controllers of the services' start and fills rows of ServicesStart. A row gets its
 * work in one of three ways: a controller bound by another installer, a short function on a
 * service, or a controller bound right here. The names given to the rows tie each binding to its
 * entry in the table. Two further bindings run at bootstrap and follow the application's lifecycle
 * from then on.
 */
#include "common/analytics/IZebEventStream.h"
#include "common/configurations/SegmentedConfigsServiceController.h"
#include "map/level-start/api/LevelCostLoaders.h"
#include "net/platform/UpdateBootTimeController.h"
#include "session/login/LoginInstallers.h"
#include "session/login/start/ClientSessionController.h"
#include "session/login/start/ServicesStartControllers.h"

namespace Common {
namespace {

/// Posts the waiting events whenever the game goes to the background.
class StoredEventSenderController : public IBootstrapInitialize {
 public:
  StoredEventSenderController(Ref<EventStream::IZebEventStream> stream, Ref<IApplicationLifecycleNotifier> lifecycle)
      : _stream(std::move(stream)), _lifecycle(std::move(lifecycle)) {}

  Task<> Initialize() override {
    _pauses = _lifecycle->ApplicationPauses.Subscribe([this](bool isPaused) {
      // Coming back from a pause sends nothing; only the way into the background does.
      if (isPaused) _stream->SendStoredEvents();
    });
    return {};
  }

 private:
  Ref<EventStream::IZebEventStream> _stream;
  Ref<IApplicationLifecycleNotifier> _lifecycle;
  Subscription _pauses;
};

/// Fills a row with a controller that its own installer binds.
template <class TController>
void JoinBoundController(Container& container, JoinPlace<ServicesStart> row) {
  // Resolves TController when the row needs it, so its own installer still decides how it is
  // built. Binding the type again here would give it a second binding.
  container.Bind<Controller<>>([](InjectContext& context) { return context.Resolve<TController>(); }).Joins(row);
}

}  // namespace

void InstallServicesStart(Container& container) {
  container.Bind<ServicesInitializeControllerImplementation>().As<ServicesInitializeController>();
  container.Bind<SessionRestartControllerImplementation>().As<SessionRestartController>();
  // Single, so the instance that watches the focus from bootstrap is the same one that others
  // reach through IClientSessionController.
  container.Bind<ClientSessionController>().As<IClientSessionController, IBootstrapInitialize>().Single();
  container.Bind<StoredEventSenderController>().As<IBootstrapInitialize>().Single();

  namespace LevelCost = Features::Map::Data::LevelCost;
  JoinBoundController<UpdateBootTimeController>(container, "BootTime");
  // Each pass through the rows begins a new analytics session, whatever time has gone by since the
  // last.
  JoinServicesStart<IClientSessionController>(container, "ClientSession",
                                              [](auto& session, auto) { session.RegenerateClientSessionID(); });
  // Events still waiting from before are sent at the start too, without a pause having to come
  // first.
  JoinServicesStart<EventStream::IZebEventStream>(container, "StoredEvents",
                                                  [](auto& stream, auto) { stream.SendStoredEvents(); });
  JoinBoundController<LevelCost::ProgressLevelCostController>(container, "ProgressLevelCosts");
  JoinBoundController<LevelCost::GladeLevelCostController>(container, "GladeLevelCosts");
  JoinBoundController<SegmentedConfigsServiceController>(container, "Configurations");
  container.Bind<GameServicesInitializeController>().Joins<ServicesStart>("GameServices");
}

}  // namespace Common

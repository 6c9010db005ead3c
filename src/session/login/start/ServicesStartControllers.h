/*
 * Declares the controllers that bring up the services at login and restart the session.
 * ServicesInitializeControllerImplementation walks through the joined rows, and
 * GameServicesInitializeController, itself a row in that table, creates the long-lived services
 * and starts the features. SessionRestartControllerImplementation stands apart: it renews the
 * analytics session and hands over to the watchdog.
 */
#pragma once
#include "common/flags/Feature.h"
#include "common/player/repositories/RuntimeData.h"
#include "common/startup/ILoadingFunnel.h"
#include "session/login/LoginWatchdogController.h"
#include "session/login/api/ServicesStart.h"
#include "session/login/api/SessionDoors.h"
#include "session/sync/api/Sync.h"

namespace Common {

/// Goes through the rows of ServicesStart. A row that fails doesn't hold up the others.
class ServicesInitializeControllerImplementation : public ServicesInitializeController {
 public:
  struct Needs {
    Joined<ServicesStart> Rows;
    Ref<ILoadingFunnel> Funnel;
    Ref<IRepository<RuntimeData>> Runtime;
    // Optional, as the rows can run without a sync service; OnInitialize checks it before
    // listening.
    Optional<ISyncServiceNotifier> Sync;
  };
  explicit ServicesInitializeControllerImplementation(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  // Ends normally even when the row fails or is cancelled, which lets Running forget it without
  // losing an error.
  Task<> RunRow(JoinedEntry<ServicesStart> row, CancellationToken token);

  Needs _use;
};

/// The watchdog makes the login.
class SessionRestartControllerImplementation : public SessionRestartController {
 public:
  SessionRestartControllerImplementation(Ref<IClientSessionController> session,
                                         Factory<LoginWatchdogController> watchdog)
      : _session(std::move(session)), _watchdog(std::move(watchdog)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  // Ends at once, while the watchdog goes on as a child under the same token.
  Task<> Running(CancellationToken token) override;

  Ref<IClientSessionController> _session;
  Factory<LoginWatchdogController> _watchdog;
};

/// Starts the long-lived services of features, and disposes them when it is disposed itself.
class GameServicesInitializeController : public Controller<> {
 public:
  GameServicesInitializeController(Joined<GameServices> services, Many<IFeatureInitialize> features)
      : _services(std::move(services)), _features(std::move(features)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

  // Entries, not instances: each service is created inside its own try block, so a constructor
  // that throws costs only that service.
  Joined<GameServices> _services;
  // Come ready built, unlike the services, and are started together after them.
  Many<IFeatureInitialize> _features;
};

}  // namespace Common

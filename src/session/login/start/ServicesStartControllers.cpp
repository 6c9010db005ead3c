/*
 * Runs the start of the services, row by row, and the two controllers that take part in it or
 * restart the session. Failures are kept local: a row or a single service that fails is logged and
 * the rest goes on, while cancelling the caller's token stops the loop over the rows.
 */
#include "session/login/start/ServicesStartControllers.h"

#include "base/WhenAll.h"

namespace Common {

// Errors of the sync count as those of a login only until the first session after it has started.
Task<> ServicesInitializeControllerImplementation::OnInitialize(CancellationToken) {
  // Without a sync service there is nothing to listen to, and IsUnderLoginFlow isn't touched here.
  if (!_use.Sync) return {};
  Listen(_use.Sync->ProcessingHintCompleted, [this](SyncHint, bool isSuccess) {
    if (isSuccess) Update(*_use.Runtime, [](RuntimeData& runtime) { runtime.IsUnderLoginFlow = false; });
  });
  return {};
}

Task<> ServicesInitializeControllerImplementation::Running(CancellationToken token) {
  using LoadingFunnelNodeNames::InitServices;
  _use.Funnel->StartNode(InitServices, "");
  for (auto& entry : _use.Rows) {
    auto& row = entry.Row();
    if (row.FunnelNode) _use.Funnel->StartNode(row.FunnelNode, InitServices);
    auto run = RunRow(entry, token);
    // An awaited row holds up those after it. Another row runs on by itself, so its funnel node
    // finishes right after its start, not at its end.
    if (row.IsAwaited) {
      co_await std::move(run);
    } else {
      std::move(run).Forget();
    }
    // RunRow swallows cancellation, so the loop has to look at the token itself or it would start
    // the next row.
    token.ThrowIfCancelled();
    if (row.FunnelNode) _use.Funnel->FinishNode(row.FunnelNode);
  }
  _use.Funnel->FinishNode(InitServices);
}

// Takes the row by value and keeps its own copy of the name, since a forgotten run outlives the
// loop's turn that made it.
Task<> ServicesInitializeControllerImplementation::RunRow(JoinedEntry<ServicesStart> row, CancellationToken token) {
  std::string name(row.Name());
  try {
    co_await Children().Run(row, {}, {.Key = name, .Token = token});
  } catch (const OperationCanceled&) {  // the row's own; the caller looks at its token
  } catch (...) {
    Logger().Warning("The services go on without " + name, std::current_exception());
  }
}

Task<> SessionRestartControllerImplementation::Running(CancellationToken token) {
  // The new ID comes first, so the login that the watchdog makes belongs to the new session.
  _session->RegenerateClientSessionID();
  Children().Run(_watchdog, {}, {.Token = token}).Forget();
  return {};
}

Task<> GameServicesInitializeController::Running(CancellationToken token) {
  for (auto& entry : _services) {
    try {
      auto service = entry.Create();
      // Added before Init, so a service that fails halfway through it is still disposed with the
      // controller.
      Resources().Add(service);
      service->Init();
    } catch (const Error&) {
      Logger().Error(std::string(entry.Name()) + " has not started", std::current_exception());
    }
  }
  std::vector<Task<>> starts;
  for (auto& feature : _features) {
    Resources().Add(feature);
    // All features are started before the first is awaited, and only after each service has had
    // its Init.
    starts.push_back(feature->Initialize(token));
  }
  co_await WhenAll(std::move(starts));
}

}  // namespace Common

/*
 * Covers the change between two states with a loader, shown before the old state stops and hidden
 * before the new one executes or when the decorator itself stops. The field _loaderController
 * carries it between these hooks and is null while there is none to hide.
 */
#include "framework/flows/decorators/LoaderStateMachineDecorator.h"

#include "common/localization/Localization.h"
#include "framework/controllers/RunController.h"
#include "framework/flows/requests/FarmRequests.h"

namespace Common {

Task<> LoaderStateMachineDecorator::OnBeforeStop(Ref<ControllerBase>, const StateStack& stacked) {
  // Only the first two stacked entries count: a farm request in third place still gives the loader
  // with text. A shorter stack is fine, as take stops at its end.
  bool isWayToFarm = std::ranges::any_of(stacked.Entries() | std::views::take(2), [](const StackEntry& entry) {
    return entry->ControllerArgs.As<IFarmRequest>() != nullptr;
  });
  auto payload = co_await GetLoaderPayload(isWayToFarm);
  _loaderController = co_await Children().Run(_loaderControllerFactory, payload);
}

Task<ElasticLoaderPayload> LoaderStateMachineDecorator::GetLoaderPayload(bool isWayToFarm) {
  if (isWayToFarm) co_return ElasticLoaderPayload::CloudsLoader(_overlayCanvas->Transform());
  auto text = co_await GetTranslation("Loader/Loading", "CommonTerms");
  co_return ElasticLoaderPayload::Loading(_overlayCanvas->Transform(), text);
}

Task<> LoaderStateMachineDecorator::OnBeforeExecute(Ref<ControllerBase>, const StateStack&) { return TryHideLoader(); }
Task<> LoaderStateMachineDecorator::OnStop(bool) { return TryHideLoader(); }

Task<> LoaderStateMachineDecorator::TryHideLoader() {
  auto loader = std::exchange(_loaderController, nullptr);  // the machine may end while it hides
  if (!loader) co_return;
  // Does nothing unless the loader is Running, so one that has already ended goes straight to its
  // disposal.
  co_await TryStop(loader);
  loader->Dispose();
}

}  // namespace Common

/*
 * Puts a loader up before a state stops and takes it down before the next one executes or when the
 * machine stops. The loader and _hurry go together: Show sets them once the loader has run, and
 * TryHideLoader clears both, so a further call finds nothing to hide.
 */
#include "presentation/flows/LoaderStateMachineDecorator.h"

#include "framework/controllers/RunController.h"
#include "presentation/localization/Terms.h"

namespace Common {

Task<> LoaderStateMachineDecorator::OnBeforeStop(Ref<ControllerBase>, const StateStack& stacked) {
  // Clouds come if either of the first two entries carries a farm request; a farm in third place
  // still gets the plain loader.
  return Show(std::ranges::any_of(stacked.Entries() | std::views::take(2), [](const StackEntry& entry) {
    return entry->ControllerArgs.As<IFarmRequest>() != nullptr;
  }));
}

Task<> LoaderStateMachineDecorator::Show(bool isWayToFarm) {
  auto overlay = _overlayCanvas->Transform();
  auto payload = ElasticLoaderPayload::CloudsLoader(overlay);
  if (!isWayToFarm) {
    // Awaited for the plain loader alone, since clouds carry no text.
    auto text = co_await GetTranslation(Localization::CommonTerms::Loader_Loading);
    payload = ElasticLoaderPayload::Loading(overlay, text);
  }
  try {
    _loaderController = co_await Children().Run(_loaderControllerFactory, payload);
    _hurry.emplace();
  } catch (const std::exception&) {  // the next state comes without a loader, whose controller has logged why
  }
}

Task<> LoaderStateMachineDecorator::OnBeforeExecute(Ref<ControllerBase>, const StateStack&) { return TryHideLoader(); }
Task<> LoaderStateMachineDecorator::OnStop(bool) { return TryHideLoader(); }

Task<> LoaderStateMachineDecorator::TryHideLoader() {
  _hurry.reset();
  auto loader = std::exchange(_loaderController, nullptr);  // the machine may end while it hides
  if (!loader) co_return;
  co_await TryStop(loader);
  loader->Dispose();
}

}  // namespace Common

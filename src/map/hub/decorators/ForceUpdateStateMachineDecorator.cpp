/*
 * Shows the update popup when the application's version is below the configured minimum. A changed
 * configuration is checked at once if the hub is alone on the stack, and the current one again
 * whenever a state has stopped. Both ways build the popup with PopupFor, which also marks it as
 * shown.
 */
#include "map/hub/decorators/ForceUpdateStateMachineDecorator.h"

#include "common/texts/Versions.h"
#include "engine/device/Device.h"
#include "presentation/localization/Terms.h"

namespace Common {

void ForceUpdateConfigData::Describe(Fields<ForceUpdateConfigData>& f) {
  f("min_version", &ForceUpdateConfigData::MinVersion);
  f("version_update_text_body", &ForceUpdateConfigData::VersionUpdateTextBody);
  f("version_update_text_head", &ForceUpdateConfigData::VersionUpdateTextHead);
}

Task<> ForceUpdateStateMachineDecorator::OnInitialize(IStackController* machine, CancellationToken token) {
  Subscriptions().Attach(_configMonitor->OnChange([this](const ForceUpdateConfigData& config) {
    // Keeps the decorator from being destroyed while OnConfigChange still runs.
    auto keep = Self(this);
    OnConfigChange(config);
  }));
  return BaseStateMachineDecorator::OnInitialize(machine, std::move(token));
}

bool ForceUpdateStateMachineDecorator::NeedToShowForceUpdatePopup(const ForceUpdateConfigData& config) const {
  using VersionUtils::ConvertVersionStringToBugfixInt;
  // Compares numbers, not text: as strings, 1.9.0 would stand above 1.15.0. An equal version needs
  // no update.
  return !_popupIsShown && ConvertVersionStringToBugfixInt(Engine::Device().Facts.ApplicationVersion) <
                               ConvertVersionStringToBugfixInt(config.MinVersion);
}

void ForceUpdateStateMachineDecorator::OnConfigChange(const ForceUpdateConfigData& config) {
  // A change that is turned away here isn't lost, since OnAfterStop reads the current value.
  if (_stackController->StackSize() != 1 || _stackController->HasPendingSwitch()) return;
  if (NeedToShowForceUpdatePopup(config)) _stackController->ShowNow(PopupFor(config));
}

Task<> ForceUpdateStateMachineDecorator::OnAfterStop(Ref<ControllerBase>, const StateStack&) {
  auto config = _configMonitor->CurrentValue();
  if (NeedToShowForceUpdatePopup(*config)) _stackController->AddState({PopupFor(*config)});
  return {};
}

StackEntry ForceUpdateStateMachineDecorator::PopupFor(const ForceUpdateConfigData& config) {
  // Set as soon as the entry is built and never cleared, so the popup comes once for each
  // decorator. Call this only for an entry that will be used.
  _popupIsShown = true;
  namespace Terms = Localization::CommonTerms;
  auto text = [](const std::string& term, const LocalizationTerm& usual) {
    // The configuration gives a term to translate, not finished text; an empty one falls back to
    // the usual term.
    return SharedTask<std::string>(term.empty() ? GetTranslation(usual) : GetTranslation(term));
  };
  return _popups->ForceUpdate({text(config.VersionUpdateTextHead, Terms::Common_ForceUpdatePopup_Head),
                               text(config.VersionUpdateTextBody, Terms::Common_ForceUpdatePopup_Body)});
}

}  // namespace Common

/*
 * Opens the responsible gaming page for the current player and keeps its button in step with a
 * feature flag. The link handler reads the online status and the stored user ID anew at each call,
 * so it holds no state of its own.
 */
#include "session/settings/ResponsibleGaming.h"

#include "base/Utf8.h"
#include "common/analytics/EventFields.h"
#include "common/settings/ProjectConstants.h"
#include "engine/device/Device.h"
#include "net/http/Uri.h"
#include "session/settings/api/SettingsFlags.h"

namespace Features::Settings {

bool SelfExclusionLinkHandler::IsResponsibleGamingAvailable() const {
  // Both are needed: the page is on the network, and its address carries the user ID.
  return _use.Online->IsOnline() && !IsBlank(_use.Unsynced->Get()->UserID);
}

// Does not check availability itself. The settings window asks IsResponsibleGamingAvailable first.
void SelfExclusionLinkHandler::OpenResponsibleGaming() const {
  Engine::OpenAddress(Http::UriQueryBuilder(Common::ProjectConstants::ResponsibleGamingUrl)
                          .AppendArgument("game_id", "33")
                          .AppendArgument("user_id", _use.Unsynced->Get()->UserID)
                          .Build());
}

void SelfExclusionLinkHandler::SendSelfExclusionImpressionClick() const {
  _use.Stream->SendAuthorized(_use.Events->CreateImpressionClick("self_exclusion", "settings")
                                  .With("source_page", "settings")
                                  .With("in_app_action_name", "self_exclusion")
                                  .With(Common::CommonEventFields::Cta, "self_exclusion"));
}

Task<> ResponsibleGamingController::OnInitialize(Engine::Link<Engine::Button> button, CancellationToken) {
  auto updateVisibility = [this, button] {
    // The link is tested at each update, as the button may be gone when the flags change. The flag
    // is a negative one: active hides the button, inactive shows it.
    if (button) button->Owner().SetActive(!_flags->IsActiveFeature(Common::FeaturesID::ResponsibleGamingDisabled));
  };
  Listen(_flags->OnUpdateFeatures, updateVisibility);
  // The listener hears only later updates, so the first state is set by hand.
  updateVisibility();
  return {};
}

}  // namespace Features::Settings

/*
 * Works out the state of the privacy policy, records its acceptance and opens its documents. The
 * state is computed anew at each call from the accepted version and the current configurations.
 * Showing and accepting the popup are both reported with the version of the request.
 */
#include "session/login/privacy/PrivacyPolicy.h"

#include "engine/device/Device.h"
#include "engine/localization/StringTables.h"

namespace Features::Privacy {

// With 4 built in, a configured 0 gives 4 and a configured 6 gives 6.
std::int32_t PrivacyPolicyFacade::PrivacyPolicyVersion() const {
  return std::max(_use.Version->CurrentValue()->Version, kEmbeddedPolicyVersion);
}

Common::PrivacyPolicyState PrivacyPolicyFacade::PrivacyPolicyState() const {
  using enum Common::PrivacyPolicyState;
  auto accepted = _use.Player->Get()->GDPRVersionAccepted;
  // Must come before the comparison: -1 is below every policy version, so it would pass for a mere
  // update, or for Accepted while updates are off.
  if (accepted == kNeverAccepted) return AnyNotAccepted;
  // With 4 accepted and version 5 current, the player is asked again only if updates are enabled.
  return _use.Updates->CurrentValue()->IsEnabled && accepted < PrivacyPolicyVersion() ? UpdateNotAccepted : Accepted;
}

void PrivacyPolicyFacade::OnPopupShow(const PrivacyPolicyPopupRequest& popup) const {
  Report("gdpr_show", popup);
  _use.Marks->LogMark("OPEN_PRIVACY_POLICY");
}

// The version is stored before OnAccept is raised, so its subscribers already read the new state.
void PrivacyPolicyFacade::OnAcceptClick(const PrivacyPolicyPopupRequest& popup) const {
  Common::Update(*_use.Player, [&](auto& player) { player.GDPRVersionAccepted = popup.Version; });
  Report("gdpr_accepted", popup);
  OnAccept();
}

void PrivacyPolicyFacade::Report(const char* eventName, const PrivacyPolicyPopupRequest& popup) const {
  _use.Stream->SendAsync(
      _use.Events->Create(eventName).With("popup_type", int(popup.Type)).With("gdpr_version", popup.Version));
  _use.Stream->Flush();
}

// Only the exact locale "de" counts; a regional form such as "de-AT" gets the English documents.
static bool IsCurrentDeutschLocale() { return Engine::StringTables::Current().SelectedLocale() == "de"; }

void PrivacyPolicyLinkHandler::OpenPrivacyNotice() {
  Engine::OpenAddress(IsCurrentDeutschLocale() ? _use.GermanNotice->CurrentValue()->Link
                                               : _use.EnglishNotice->CurrentValue()->Link);
}

void PrivacyPolicyLinkHandler::OpenTermsOfService() {
  Engine::OpenAddress(IsCurrentDeutschLocale() ? _use.GermanTerms->CurrentValue()->Link
                                               : _use.EnglishTerms->CurrentValue()->Link);
}

}  // namespace Features::Privacy

/*
 * Declares the facade that tells whether the privacy policy is accepted, and the handler that
 * opens its documents. Whoever shows the popup passes a request to OnPopupShow and later to
 * OnAcceptClick, which stores the request's version in the player's record. Both classes read
 * their configurations through monitors at the moment of use, so a changed value counts from the
 * next call on.
 */
#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/options/Options.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "net/flags/ApptimLogger.h"
#include "session/login/api/IPrivacyPolicyLinkHandler.h"
#include "session/login/api/Session.h"
#include "session/login/privacy/PrivacyPolicyConfigs.h"

namespace Features::Privacy {

// Goes to analytics as a number, Initial as 0 and Updated as 1, so reordering the values would
// change the meaning of reports.
enum class PrivacyPolicyPopupType { Initial, Updated };

// Use the same request for showing and accepting, so that both events carry one version.
struct PrivacyPolicyPopupRequest {
  PrivacyPolicyPopupType Type;
  std::int32_t Version;  ///< the one that the player accepts, whatever the server says meanwhile
};

/// Holds nothing: the state follows from the player's record and the configurations.
class PrivacyPolicyFacade : public Common::IPrivacyPolicyFacade {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::ICommonDataPart>> Player;
    Ref<Common::IOptionsMonitor<PrivacyPolicyVersionConfig>> Version;
    Ref<Common::IOptionsMonitor<PrivacyPolicyUpdateEnabledConfig>> Updates;
    Ref<Common::IAnalyticsStream> Stream;
    Ref<Common::CommonEventFactory> Events;
    Ref<Common::ApptimLogger> Marks;
  };
  explicit PrivacyPolicyFacade(Needs needs) : _use(std::move(needs)) {}

  Common::PrivacyPolicyState PrivacyPolicyState() const override;
  // The higher of the built-in and the configured version.
  std::int32_t PrivacyPolicyVersion() const;
  void OnPopupShow(const PrivacyPolicyPopupRequest& popup) const;
  // If the configured version has risen above the request's meanwhile, the state can still be
  // UpdateNotAccepted afterwards.
  void OnAcceptClick(const PrivacyPolicyPopupRequest& popup) const;

 private:
  void Report(const char* eventName, const PrivacyPolicyPopupRequest& popup) const;

  Needs _use;
};

// Chooses by the language selected at the time of the call, so a switch of language needs no new
// handler.
class PrivacyPolicyLinkHandler : public Common::IPrivacyPolicyLinkHandler {
 public:
  struct Needs {
    Ref<Common::IOptionsMonitor<EnglishPrivacyPolicyLinkConfig>> EnglishNotice;
    Ref<Common::IOptionsMonitor<DeutschPrivacyPolicyLinkConfig>> GermanNotice;
    Ref<Common::IOptionsMonitor<EnglishTermsOfServiceLinkConfig>> EnglishTerms;
    Ref<Common::IOptionsMonitor<DeutschTermsOfServiceLinkConfig>> GermanTerms;
  };
  explicit PrivacyPolicyLinkHandler(Needs needs) : _use(std::move(needs)) {}

  void OpenPrivacyNotice() override;
  void OpenTermsOfService() override;

 private:
  Needs _use;
};

}  // namespace Features::Privacy

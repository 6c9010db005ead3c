#pragma once

namespace Common {

/// Opens a document in the device's browser, in the player's language.
class IPrivacyPolicyLinkHandler {
 public:
  virtual ~IPrivacyPolicyLinkHandler() = default;
  virtual void OpenPrivacyNotice() = 0;
  virtual void OpenTermsOfService() = 0;
};

}  // namespace Common

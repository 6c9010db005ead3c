#pragma once

#include "framework/controllers/Controller.h"

namespace Features::Compliance {

/// The screen from which the player asks for help, by the numbers that analytics know.
enum class ContactSupportOrigin {
  None,
  AppResume,
  Ban,
  Settings,
  RateUs,
  AfterComplain,
  LoadingScreen,
  PrivacyPolicy,
  AgeGate,
  DeleteAccount,
  SelfExclusion,
};

class IServiceNowRequestService {
 public:
  virtual ~IServiceNowRequestService() = default;
  /// Opens the support's contact form in the browser and returns; the logs are uploaded in the background.
  virtual void RequestToServiceNow(ContactSupportOrigin origin) = 0;
};

/// A door: asks in an alert whether to open the contact form, and opens it after OK.
///
///   co_await Children().RunToDispose(_use.ContactSupport, ContactSupportOrigin::Ban, {.Token = token});
class ContactSupportController : public Controller<ContactSupportOrigin> {};

}  // namespace Features::Compliance

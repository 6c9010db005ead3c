#pragma once
#include "framework/controllers/Controller.h"

namespace Common {

/// Starts the services, the login among them.
class ServicesInitializeController : public Controller<> {};
/// Logs in again after the account was deleted.
class SessionRestartController : public Controller<> {};

// Each of these popups stays until its condition is over.
class BlackoutMaintenanceModePopupController : public Controller<> {};
class MultipleTabsPopupController : public Controller<> {};

}  // namespace Common

#pragma once
#include "framework/states/State.h"
#include "presentation/flows/Background.h"
#include "presentation/flows/CommonRequests.h"

namespace Common {

// The doors that every menu leads to. They stand here because the menu is shared by all screens.

class StoreRootState : public State<RequestStoreStateEvent> {};
class SettingsState : public State<RequestSettingsStateEvent>, public UseBackgroundAttribute {};

}  // namespace Common

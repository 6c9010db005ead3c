#pragma once

#include "events/pass/api/MissionsPopupRequests.h"
#include "framework/states/State.h"

// The doors of the farmer pass.

namespace Features::Missions {

/// The missions popup, on any screen.
class MissionsPopupState : public State<MissionsPopupRequestSource> {};

/// Opens the missions popup if a milestone or a golden ticket waits, and goes back otherwise.
class MissionsAutoOpenPopupState : public State<> {};

/// Waits while the badge of the screen that is up shows the missions' new progress.
class MissionsProgressState : public State<> {};

enum class MissionsDynamicPurchaseSourceType { InApp, Popup };
/// Sells the golden ticket. From a message (`InApp`) a purchase leads on to the missions popup.
class MissionsPopupGoldenTicketPurchaseState : public State<MissionsDynamicPurchaseSourceType> {};

/// The missions tab of the popup while nothing else happens in it.
class MissionsPopupListState : public State<> {};

}  // namespace Features::Missions

#pragma once
#include "framework/flows/contracts/Background.h"
#include "framework/flows/requests/CommonRequests.h"
#include "framework/flows/requests/RootStatePayloads.h"
#include "framework/states/State.h"

// The screens to which flows of several features lead. What is one of them derives from its class and is bound under
// it.

namespace Common {

class RootMapState : public RootState<Ref<RootMapStatePayload>> {};
class RootGladeState : public RootState<RootGladeStatePayload> {};

struct RequestMasterLeaguesStateEvent {
  int FinishedStars = -1;  ///< of the level that the player comes from; 0: not won; -1: from elsewhere
};
class RootMasterLeagueState : public RootState<RequestMasterLeaguesStateEvent> {};

class StoreRootState : public State<RequestStoreStateEvent> {};
class SettingsState : public State<RequestSettingsStateEvent>, public UseBackgroundAttribute {};

}  // namespace Common

#pragma once
#include "framework/states/State.h"
#include "framework/states/StoredResources.h"

namespace Common {

struct RequestMasterLeaguesStateEvent {
  int FinishedStars = -1;  ///< of the level that the player comes from; 0: not won; -1: from elsewhere
};
class RootMasterLeagueState : public RootState<RequestMasterLeaguesStateEvent>,
                              public KeepResources<ContextType::MasterLeagues> {};

}  // namespace Common

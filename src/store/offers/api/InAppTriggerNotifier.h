#pragma once
#include "base/Event.h"

namespace Features::Offers {

/// The moments at which the server may have an in-app message for the player.
enum class InAppMoment { Login, BackToMap, AfterHarvest, AfterPurchase, FarmOpening, NextLevelUp };

/// Flows say here that such a moment is near, without knowing of messages. One for the application.
class InAppTriggerNotifier : public Object {
 public:
  /// The messages of the moment are to be fetched.
  Event<InAppMoment> Reached;
  /// The moment won't come after all: what was fetched for it is dropped.
  Event<InAppMoment> Withdrawn;
};

}  // namespace Features::Offers

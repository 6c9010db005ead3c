#pragma once
#include "engine/scene/Link.h"
#include "engine/scene/Node.h"
#include "framework/states/State.h"

namespace Features::Piggy {

/// Why the popup is opened. Analytics get the names.
enum class PiggyPopupRequestSource { Click, Fattening, FatteningMap, Recover, InApp, ClickTutorial };

/// The payload of PiggyState. As an event, the map's hub answers it by going there.
class RequestPiggyState : public AnonymousControllerEvent {
 public:
  explicit RequestPiggyState(PiggyPopupRequestSource source) : PiggyPopupSource(source) {}
  PiggyPopupRequestSource PiggyPopupSource;
};

/// One visit to the piggy bank's popup. Only on the map.
class PiggyState : public State<RequestPiggyState> {};

/// Keeps the piggy on the map for as long as it lives. Its argument is the node of the spot.
class PiggyOnMapController : public Controller<Engine::Link<Engine::Node>> {};

}  // namespace Features::Piggy

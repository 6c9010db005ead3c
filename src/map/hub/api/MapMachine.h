#pragma once
#include "framework/states/ICoreState.h"
#include "framework/states/State.h"
#include "framework/states/StateMachine.h"
#include "map/scene/api/RootMapStatePayload.h"

class MapContext;

namespace Common {

/// The machine of the map's root state. It ends with the next root state.
class MapStateMachine : public StateMachine {};

/// The idle map, at the bottom of that machine's stack. Features join it with a HubPart.
class CoreMapState : public State<>, public ICoreState {};

/// Makes the latest level the one to play: the marker jumps there and its popup opens.
class PlayerMarkerAndLevelProposalState : public State<> {};

/// Builds the chain that the machine begins with; made anew for each entry, once the map's views stand.
using IMapInitializeStateMachineStack = IInitializeStateMachineStack<Ref<MapContext>, Ref<RootMapStatePayload>>;

}  // namespace Common

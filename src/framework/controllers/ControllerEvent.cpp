/*
 * Links an event weakly to its sender, so a kept event does not keep the sender alive.
 */
#include "framework/controllers/ControllerEvent.h"

#include "framework/controllers/ControllerBase.h"

ControllerEvent::ControllerEvent(ControllerBase& sender) : _sender(Self(&sender)) {}

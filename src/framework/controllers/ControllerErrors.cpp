/*
 * The path goes into the message as text when the failure is made, while the controller is held by
 * a weak link alone.
 */
#include "framework/controllers/ControllerErrors.h"

#include "framework/controllers/ControllerBase.h"

// No space is put between path and message: "boom" at /A/B/C reads "[At Path: /A/B/C]boom".
ControllerException::ControllerException(ControllerBase& controller, const std::string& message,
                                         std::exception_ptr inner)
    : Error("[At Path: " + controller.FullName() + "]" + message, std::move(inner)), _controller(Self(&controller)) {}

ControllerOutsideOfTreeException::ControllerOutsideOfTreeException(ControllerBase& controller)
    : ControllerException(controller,
                          "Controller is outside of the tree. Check if controller is created through "
                          "Children.Create(factory),probaby you're calling factory.Create() directly.") {}

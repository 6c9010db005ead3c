#pragma once
#include "base/Errors.h"
#include "base/Object.h"

class ControllerBase;

/// A failure that belongs to a controller; its message begins with the controller's path.
class ControllerException : public Error {
 public:
  /// None when the controller is gone: a controller keeps its failure, so the failure cannot keep it.
  Ref<ControllerBase> Controller() const { return _controller.lock(); }

 protected:
  ControllerException(ControllerBase& controller, const std::string& message, std::exception_ptr inner = nullptr);

 private:
  Weak<ControllerBase> _controller;
};

/// An operation that the controller's state does not allow.
class ControllerInvalidStateException final : public ControllerException {
 public:
  ControllerInvalidStateException(ControllerBase& controller, const std::string& message)
      : ControllerException(controller, message) {}
};

/// The controller was not made by its parent's children.
class ControllerOutsideOfTreeException final : public ControllerException {
 public:
  explicit ControllerOutsideOfTreeException(ControllerBase& controller);
};

/// Asks the supervising parent to make the controller anew.
class ControllerRestartException : public ControllerException {
 public:
  ControllerRestartException(ControllerBase& controller, const std::string& message)
      : ControllerException(controller, message) {}
  ControllerRestartException(ControllerBase& controller, std::exception_ptr inner)
      : ControllerException(controller, "Error during recreate instance", std::move(inner)) {}
};

/// A failure that came out of a controller and that it could not deal with.
class ControllerUnhandledException : public ControllerException {
 public:
  ControllerUnhandledException(ControllerBase& controller, std::exception_ptr inner, const std::string& message)
      : ControllerException(controller, message + " " + MessageOf(inner), inner) {}
};

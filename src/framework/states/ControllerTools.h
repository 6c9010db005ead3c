#pragma once
#include "base/FrameLoop.h"
#include "framework/controllers/ControllerBase.h"
#include "framework/controllers/RootController.h"

/// Finds controllers in the tree, for code that drives the running game from outside, such as tests of whole flows.
namespace InternalControllerTools {
constexpr double MaxAwaitTime = 10;  // s, real time
constexpr int DelayFrameCountPerCheckController = 10;

/// All below it, each before its own children.
std::vector<Ref<ControllerBase>> GetAllChildren(const ControllerBase& controller);
/// The same of the root; nothing without one.
std::vector<Ref<ControllerBase>> GetAllChildrenOfRootController();
/// The last state of the tree: of nested machines the innermost one's.
Ref<ControllerBase> GetCurrentState();

template <class T>
std::vector<Ref<T>> GetControllers() {
  std::vector<Ref<T>> found;
  for (auto& controller : GetAllChildrenOfRootController()) {
    if (auto match = std::dynamic_pointer_cast<T>(controller)) found.push_back(std::move(match));
  }
  return found;
}
/// The first one, or none.
template <class T>
Ref<T> TryGetController() {
  auto found = GetControllers<T>();
  return found.empty() ? nullptr : found.front();
}

using Search = std::function<Ref<ControllerBase>()>;
/// Searches until something is found, then waits until it is in this state, however long that takes.
Task<Ref<ControllerBase>> WaitForController(Search search, std::string name, ControllerState state, double awaitTime);

template <class T>
ChildTask<T> GetController(ControllerState state = ControllerState::Running, double awaitTime = MaxAwaitTime) {
  return ChildTask<T>(
      WaitForController([] { return TryGetController<T>(); }, std::string(ShortName(TypeName<T>)), state, awaitTime));
}
/// The type is a full class name, with points.
Task<Ref<ControllerBase>> GetControllerByType(std::string type, ControllerState state = ControllerState::Running,
                                              double awaitTime = MaxAwaitTime);
}  // namespace InternalControllerTools

/*
 * Flattens the controller tree into a list and searches it, either at once or by polling over
 * frames until a deadline. The list is built anew for each search and holds strong references, so
 * a search walks a snapshot that later changes to the tree don't touch. Parents come before their
 * children, on which GetCurrentState relies.
 */
#include "framework/states/ControllerTools.h"

#include "framework/states/StateController.h"

using Controllers = std::vector<Ref<ControllerBase>>;

static void AddBelow(const ControllerBase& controller, Controllers& all) {
  for (auto& child : controller.Children().Controllers()) {
    all.push_back(child);
    AddBelow(*child, all);
  }
}

Controllers InternalControllerTools::GetAllChildren(const ControllerBase& controller) {
  Controllers all;
  AddBelow(controller, all);
  return all;
}

Controllers InternalControllerTools::GetAllChildrenOfRootController() {
  auto root = RootController::Instance();
  return root ? GetAllChildren(*root) : Controllers();
}

Ref<ControllerBase> InternalControllerTools::GetCurrentState() {
  auto all = GetAllChildrenOfRootController();
  // Walked backwards, a nested machine's state is met before the state that contains it.
  for (auto& controller : all | std::views::reverse) {
    if (dynamic_cast<AnyState*>(controller.get())) return controller;
  }
  throw InvalidOperation("No state runs");
}

Task<Ref<ControllerBase>> InternalControllerTools::WaitForController(Search search, std::string name,
                                                                     ControllerState state, double awaitTime) {
  Deadline end(awaitTime, Clock::Unscaled);
  // The first search comes before the deadline is checked, so a controller that is already there
  // is found even with no time to wait.
  auto found = search();
  for (; !found; found = search()) {
    if (end.IsOver()) throw Error("Too long wait controller: " + name);
    co_await DelayFrames(DelayFrameCountPerCheckController);
  }
  co_await WaitUntil([found, state] { return found->CurrentState() == state; });
  co_return found;
}

Task<Ref<ControllerBase>> InternalControllerTools::GetControllerByType(std::string type, ControllerState state,
                                                                       double awaitTime) {
  auto search = [type]() -> Ref<ControllerBase> {
    for (auto& controller : GetAllChildrenOfRootController()) {
      auto& found = *controller;
      // typeid of a reference names the object's own class, so a derived one doesn't match its
      // base's name.
      if (DottedName(TypeNameOf(typeid(found))) == type) return controller;
    }
    return nullptr;
  };
  return WaitForController(search, type, state, awaitTime);
}
